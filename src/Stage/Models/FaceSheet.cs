/*
 * Draws a monster's facial features as vector shapes into one transparent bitmap, from which a
 * face can be picked by mood and feature. Paint sets up clip, origin and scale for a cell, and
 * Feature sends it on to the eye, mouth or cheek painter. These share the canvas and the style,
 * and work in a square from -1 to 1 with y growing downwards. Changes to the canvas add up within
 * a cell, so the order of scaling, clipping and restoring decides where a shape lands and which
 * way it faces.
 */
using SkiaSharp;

namespace Stage;

/// <summary>
/// Glow, Wide, Bead and Button have eyeballs of their own; Star, Ring and Bar vary the inside of
/// Gem. Keen, Sleepy, Lash and Shut differ by lid, lashes or a closed line, and Slit and Almond by
/// their slanted outline.
/// </summary>
public enum EyeKind { Gem, Wide, Glow, Bead, Keen, Lash, Sleepy, Slit, Almond, Star, Ring, Bar, Shut, Button }

public enum MouthKind { Smile, Cat, Fang, None }

/// <summary>Moves use the first four; the others are for portraits.</summary>
public enum Mood { Calm, Fierce, Happy, Hurt, Surprised, Sad, Puzzled, Shy, Wink }

/// <summary>The rows of a face sheet.</summary>
public enum FaceFeature { LeftEye, RightEye, Mouth, Cheek }

/// <summary>
/// Iris and Cheek are colours: red, green and blue from 0 to 1.
/// </summary>
public sealed record FaceStyle(EyeKind Eye, Vector3 Iris, MouthKind Mouth, Vector3 Cheek);

/// <summary>Paints the eyes, mouths and cheeks of one monster: a column for each mood, a row for each feature.</summary>
public sealed class FaceSheet
{
    /// <summary>
    /// Must match the number of face features, since Paint casts the row number to FaceFeature.
    /// </summary>
    public const int Rows = 4;

    static readonly SKColor Ink = new(0x2a, 0x1a, 0x38), White = SKColors.White;

    readonly SKCanvas canvas;
    readonly FaceStyle style;

    FaceSheet(SKCanvas canvas, FaceStyle style)
    {
        this.canvas = canvas;
        this.style = style;
    }

    // Glowing eyes sit in dark visors and hollows, where ink would be lost.
    SKColor Line => style.Eye == EyeKind.Glow ? Iris(1.15f) : Ink;

    /// <summary>
    /// Columns follow the order of the moods passed in, not the order of the enum. The caller owns
    /// the bitmap.
    /// </summary>
    public static SKBitmap Paint(FaceStyle style, int cell, params ReadOnlySpan<Mood> moods)
    {
        var sheet = new SKBitmap(new SKImageInfo(cell * moods.Length, cell * Rows, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(sheet);
        canvas.Clear();
        var painter = new FaceSheet(canvas, style);
        for (int column = 0; column < moods.Length; column++)
            for (int row = 0; row < Rows; row++)
            {
                canvas.Save();
                // Leaves a clear pixel along each edge, so that neighbouring cells do not bleed
                // into each other when the sheet is sampled. With a cell of 64, paint reaches 31
                // pixels from the centre, or about 0.97 units.
                canvas.ClipRect(SKRect.Create(column * cell + 1, row * cell + 1, cell - 2, cell - 2));
                canvas.Translate((column + 0.5f) * cell, (row + 0.5f) * cell);
                canvas.Scale(cell / 2f); // every feature is painted between -1 and 1
                painter.Feature((FaceFeature)row, moods[column]);
                canvas.Restore();
            }
        return sheet;
    }

    /// <summary>
    /// The left eye is side 1, which is why only that one winks or narrows when puzzled.
    /// </summary>
    void Feature(FaceFeature feature, Mood mood)
    {
        if (feature == FaceFeature.Mouth) Mouth(mood);
        else if (feature == FaceFeature.Cheek) Cheek(mood);
        else Eye(mood, feature == FaceFeature.LeftEye ? 1 : -1);
    }

    /// <summary>Shapes are written for the eye whose nose lies towards -x, and mirrored for the other; highlights are not.</summary>
    void Eye(Mood mood, int side)
    {
        // Not undone here: Paint restores the canvas after the cell.
        canvas.Scale(side, 1);
        if (mood is Mood.Happy or Mood.Hurt || mood == Mood.Wink && side == 1)
        {
            Stroke(mood == Mood.Hurt ? "M.5 -.46 L-.4 0 L.5 .46" : "M-.66 .2 Q0 -.72 .66 .2", Line, 0.2f);
            return;
        }

        if (style.Eye == EyeKind.Shut && mood is Mood.Calm or Mood.Shy)
        {
            Stroke("M-.7 -.05 Q0 .62 .72 -.1 M.5 .14 L.74 .36", Line, 0.19f);
            return;
        }
        // A wink gets here only for the eye that stays open; the other has returned above. The
        // remaining moods use the common lids and eyeball below.
        if (style.Eye is EyeKind.Slit or EyeKind.Almond && mood is Mood.Calm or Mood.Fierce or Mood.Wink)
        {
            SlantedEye(mood, side);
            return;
        }

        (float Inner, float Outer)? lid = (mood, style.Eye) switch
        {
            (Mood.Fierce, _) => (-0.12f, -0.72f),
            (Mood.Sad, _) => (-0.72f, -0.15f),
            (Mood.Shy, _) => (-0.6f, -0.4f),
            (Mood.Puzzled, _) when side == 1 => (-0.3f, -0.3f),
            (Mood.Surprised or Mood.Puzzled, _) => null,
            (_, EyeKind.Keen or EyeKind.Glow) => (-0.34f, -0.85f),
            (_, EyeKind.Sleepy or EyeKind.Shut) => (-0.22f, -0.16f),
            _ => null,
        };
        // The lid heights hold at the nose (x = -1) and the temple (x = 1). Arms for a mood come
        // before those for an eye kind, so a fierce Sleepy eye slants like any other, and a
        // puzzled one is fully open on side -1.
        canvas.Save();
        if (lid is var (inner, outer))
        {
            // Keeps what lies below the lid line. Invariant formatting matters, because path data
            // needs a point as decimal sign in any culture.
            using var open = SKPath.ParseSvgPathData(FormattableString.Invariant($"M-1 {inner} L1 {outer} V1 H-1 Z"));
            canvas.ClipPath(open, antialias: true);
        }
        // Cancels the mirroring, so highlights fall on the same side in both eyes. The clip set
        // before it stays mirrored.
        canvas.Scale(side, 1);
        Eyeball(mood, side);
        canvas.Restore();

        // Drawn after the restore, so the clip does not cut the line and it is mirrored again. A
        // lid line takes the place of the lashes.
        if (lid is var (from, to) && style.Eye != EyeKind.Glow) Stroke(FormattableString.Invariant($"M-.84 {from} L.84 {to}"), Ink, 0.18f);
        else if (style.Eye == EyeKind.Lash) Stroke("M-.66 -.42 Q-.1 -1.2 .62 -.52 L.88 -.66 M.7 -.28 L.9 -.3", Ink, 0.15f);
        if (mood != Mood.Sad) return;
        Oval(0.62f, 0.72f, 0.25f, 0.24f, new(0x8f, 0xe6, 0xff));
        Oval(0.56f, 0.66f, 0.08f, 0.08f, White);
    }

    /// <summary>
    /// Expects an unmirrored canvas: only offsets multiplied by side turn towards the nose. It may
    /// leave the canvas moved and scaled, which the caller's restore undoes. Glow is tested first
    /// and so looks the same when surprised.
    /// </summary>
    void Eyeball(Mood mood, int side)
    {
        if (style.Eye == EyeKind.Glow)
        {
            Oval(0, 0.05f, 0.84f, 0.78f, Iris(0.55f));
            Oval(0, 0.05f, 0.7f, 0.64f, Iris(1));
            Oval(0, 0.12f, 0.44f, 0.4f, Iris(1.5f));
        }
        else if (style.Eye == EyeKind.Wide || mood == Mood.Surprised)
        {
            Oval(0, 0, 0.86f, 0.96f, Ink);
            Oval(0, 0.03f, 0.76f, 0.86f, White);
            canvas.Translate(-0.1f * side, 0.06f);
            // A smaller iris shows more white: the gem's half width of 0.8 shrinks to 0.44 when
            // surprised, and to about 0.61 otherwise.
            canvas.Scale(mood == Mood.Surprised ? 0.55f : 0.76f);
            Gem();
        }
        else if (style.Eye == EyeKind.Bead)
        {
            Oval(0, 0, 0.72f, 0.86f, Ink);
            Oval(-0.22f, -0.34f, 0.24f, 0.26f, White);
            Oval(0.24f, 0.38f, 0.12f, 0.12f, White.WithAlpha(190));
        }
        else if (style.Eye == EyeKind.Button)
        {
            Oval(0, 0, 0.8f, 0.84f, Ink);
            Oval(0, 0.02f, 0.69f, 0.73f, White);
            Oval(-0.14f * side, 0.04f, 0.33f, 0.37f, Ink);
            Oval(-0.14f * side - 0.1f, -0.1f, 0.1f, 0.11f, White);
        }
        else Gem();
    }

    /// <summary>An eye that tapers towards the temple: all iris for hunters, with white and a long lash for beauties.</summary>
    void SlantedEye(Mood mood, int side)
    {
        bool hunts = style.Eye == EyeKind.Slit;
        string upper = hunts || mood == Mood.Fierce ? "M-.82 .22 Q-.3 -.56 .86 -.66" : "M-.82 .3 C-.7 -.7 .3 -.8 .86 -.36";
        // Continues from the temple end of the upper lid back to the nose, so both variants of
        // that lid must start and end near the same x.
        string whole = upper + " C.9 .7 -.3 .98 -.82 .26 Z";
        using var outline = SKPath.ParseSvgPathData(whole);
        canvas.Save();
        canvas.ClipPath(outline, antialias: true);
        canvas.Scale(side, 1);
        Oval(0, 0, 1.4f, 1.4f, hunts ? Iris(0.95f) : White);
        if (hunts)
        {
            Oval(0, 0.6f, 0.8f, 0.5f, Iris(1.5f));
            Oval(0, 0.05f, 0.17f, 0.6f, Ink);
            Oval(-0.26f, -0.08f, 0.16f, 0.16f, White);
        }
        else
        {
            // Shrinks the gem to about 0.59 by 0.76, so that white shows around it within the
            // outline.
            canvas.Scale(0.74f, 0.8f);
            canvas.Translate(0, 0.1f);
            Gem();
        }
        canvas.Restore();
        // Stroked after the restore, as the clip would cut off the outer half of the line.
        Stroke(whole, Ink, 0.09f);
        Stroke(hunts ? upper : upper + " L.9 -.66", Ink, 0.19f);
    }

    /// <summary>
    /// Paints at whatever scale the caller has set. The iris runs from dark at the top to pale at
    /// the bottom; Star, Ring and Bar then add their own centre and return before the common pupil
    /// and highlights.
    /// </summary>
    void Gem()
    {
        Oval(0, 0, 0.8f, 0.95f, Ink);
        using var shader = SKShader.CreateLinearGradient(
            new(0, -0.8f), new(0, 0.85f), [Iris(0.35f), Iris(0.95f), Iris(1.7f)], [0, 0.55f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsAntialias = true, Shader = shader };
        canvas.DrawOval(0, 0.06f, 0.66f, 0.8f, paint);
        if (style.Eye == EyeKind.Star)
        {
            Oval(0, 0.02f, 0.46f, 0.58f, Iris(0.3f));
            Stroke("M0 -.5 Q.04 -.04 .38 0 Q.04 .04 0 .5 Q-.04 .04 -.38 0 Q-.04 -.04 0 -.5 Z", White, 0.15f);
            Oval(0.32f, 0.52f, 0.1f, 0.11f, White);
            return;
        }
        if (style.Eye == EyeKind.Ring)
        {
            Oval(0, 0.04f, 0.52f, 0.63f, Ink);
            Oval(0, 0.04f, 0.43f, 0.52f, Iris(1.5f));
            Oval(0, 0.04f, 0.26f, 0.32f, Ink);
            Oval(-0.26f, -0.36f, 0.16f, 0.18f, White);
            return;
        }
        if (style.Eye == EyeKind.Bar)
        {
            Oval(0, 0.06f, 0.66f, 0.8f, Iris(1.15f));
            Stroke("M-.3 .12 H.3", Ink, 0.36f);
            Oval(-0.26f, -0.36f, 0.18f, 0.19f, White);
            return;
        }
        Oval(0, 0.02f, 0.34f, 0.46f, Ink);
        Oval(0, 0.62f, 0.3f, 0.13f, White.WithAlpha(110));
        Oval(-0.24f, -0.36f, 0.28f, 0.31f, White);
        Oval(0.3f, 0.34f, 0.13f, 0.15f, White.WithAlpha(235));
    }

    void Mouth(Mood mood)
    {
        if (style.Mouth == MouthKind.None) return;
        // Null means an open mouth. A calm Fang matches no arm, so it stays slightly open and
        // shows its teeth.
        string? closed = (mood, style.Mouth) switch
        {
            (Mood.Hurt or Mood.Shy, _) => "M-.5 .12 Q-.25 -.25 0 .08 Q.25 .4 .5 .05",
            (Mood.Sad, _) => "M-.5 .3 Q0 -.3 .5 .3",
            (Mood.Puzzled, _) => "M-.35 .2 L.4 -.05",
            (Mood.Calm, MouthKind.Cat) => "M-.7 -.15 Q-.5 .45 0 -.02 Q.5 .45 .7 -.15",
            (Mood.Calm, MouthKind.Smile) => "M-.6 -.12 Q0 .55 .6 -.12",
            _ => null,
        };
        if (closed != null)
        {
            Stroke(closed, Ink, 0.16f);
            return;
        }

        // How far down the open mouth reaches. The tongue is centred on that edge and the clip
        // hides its lower half: at 0.5 its tip is at 0.08, at 0.9 at 0.48.
        float drop = mood switch { Mood.Calm => 0.5f, Mood.Happy or Mood.Wink => 0.8f, _ => 0.9f };
        string shape = mood == Mood.Surprised
            ? "M0 -.6 C.6 -.6 .6 .9 0 .9 C-.6 .9 -.6 -.6 0 -.6 Z"
            : FormattableString.Invariant($"M-.78 -.35 Q0 -.12 .78 -.35 Q.66 {drop} 0 {drop} Q-.66 {drop} -.78 -.35 Z");
        using var outline = SKPath.ParseSvgPathData(shape);
        canvas.Save();
        canvas.ClipPath(outline, antialias: true);
        canvas.DrawColor(new SKColor(0x7a, 0x1f, 0x3d), SKBlendMode.SrcOver);
        Oval(0, drop, 0.46f, 0.42f, new(0xff, 0x7d, 0x8e));
        // Cat mouths have fangs too, but only when open.
        if (style.Mouth != MouthKind.Smile) Stroke("M.52 -.4 L.38 .05 L.28 -.4 M-.52 -.4 L-.38 .05 L-.28 -.4", White, 0.16f);
        canvas.Restore();
        Stroke(shape, Ink, 0.11f);
    }

    void Cheek(Mood mood)
    {
        var color = mood == Mood.Shy ? new SKColor(0xff, 0x4f, 0x78) : Tint(style.Cheek, 1);
        // The last stop keeps the colour at zero alpha and lies just inside the circle's rim, so
        // no edge shows.
        SKColor[] fading = [color.WithAlpha(215), color.WithAlpha(150), color.WithAlpha(0)];
        using var shader = SKShader.CreateRadialGradient(SKPoint.Empty, 0.95f, fading, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsAntialias = true, Shader = shader };
        canvas.DrawCircle(0, 0, 0.96f, paint);
        if (mood == Mood.Shy) Stroke("M-.35 -.35 L-.55 .35 M.1 -.35 L-.1 .35 M.55 -.35 L.35 .35", new(0xc8, 0x28, 0x58), 0.12f);
    }

    void Oval(float x, float y, float halfWidth, float halfHeight, SKColor color)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = color };
        canvas.DrawOval(x, y, halfWidth, halfHeight, paint);
    }

    void Stroke(string path, SKColor color, float width)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = color, IsStroke = true, StrokeWidth = width };
        paint.StrokeCap = SKStrokeCap.Round;
        paint.StrokeJoin = SKStrokeJoin.Round;
        using var line = SKPath.ParseSvgPathData(path);
        canvas.DrawPath(line, paint);
    }

    SKColor Iris(float light) => Tint(style.Iris, light);

    /// <summary>Darker below 1, whiter above.</summary>
    static SKColor Tint(Vector3 color, float light)
    {
        // Up to 1 it multiplies, so 0.4 at light 0.5 becomes 0.2; above 1 it blends towards white,
        // so 0.4 at 1.5 becomes 0.7. At 2 the result is pure white, so light should not go beyond
        // that.
        color = light <= 1 ? color * light : Vector3.Lerp(color, Vector3.One, light - 1);
        return (SKColor)new SKColorF(color.X, color.Y, color.Z);
    }
}
