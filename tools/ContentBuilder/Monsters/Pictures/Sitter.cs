/*
 * Draws a posed monster in software and returns each picture as an SKImage. The constructor does
 * the work that pictures share: it bends skin and face by the rig, turns them to the view,
 * measures them and stores the lamp's shadow at each skin corner. For a picture, Shoot lays the
 * skin and its ink hull into a DepthMap, whose Marks tell which triangle each sample shows, with 0
 * for none. Shade then overwrites those marks with packed colours, DrawFace blends the face into
 * them, and Shrunk averages them into pixels. That order is fixed, because the same array holds
 * triangle numbers before Shade and colours after it.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
using SkiaSharp;

namespace Pembra.Content;

/// <summary>A monster holding still for its pictures. They are drawn without a graphics card, so every core can take some.</summary>
sealed class Sitter
{
    const int Fineness = 2; // edges are found this much finer than the picture, so that they are smooth
    const int FaceCell = 320;
    const uint InkMark = 1 << 24; // marks from here on are triangles of the ink line

    /// <summary>
    /// Both directions are in view space, so the lamp stays put relative to the viewer, who looks
    /// from +Z, whatever the yaw and pitch. Halfway is computed from Lamp and must stay after it,
    /// as static fields are set in the order they are written.
    /// </summary>
    static readonly Vector3 Lamp = Vector3.Normalize(new(-0.5f, 0.75f, 0.85f)), Halfway = Vector3.Normalize(Lamp + Vector3.UnitZ);
    static readonly Vector3 Ink = new(0.05f, 0.03f, 0.08f), InkTint = new(0.2f, 0.14f, 0.22f);

    readonly Figure figure;
    readonly Surface skin, face;
    /// <summary>
    /// Keeps the painted sheet of each mood, so that further pictures in that mood need no
    /// repainting.
    /// </summary>
    readonly Dictionary<Mood, uint[]> sheets = [];

    /// <summary>The whole monster, in its own units with y downwards.</summary>
    public SKRect Bounds { get; }

    public SKRect FaceBounds { get; }

    /// <summary>
    /// The pose has to change the rig before Solve, and Posed reads the rig's matrices after it.
    /// Yaw is applied before pitch, so the monster turns about its own upright axis and is then
    /// tilted towards or away from the viewer.
    /// </summary>
    public Sitter(Figure figure, Surface skin, Surface face, float yaw, Action<Rig>? pose, float pitch)
    {
        var rig = new Rig(figure);
        pose?.Invoke(rig);
        rig.Solve();
        var view = Matrix4x4.CreateRotationY(float.DegreesToRadians(yaw)) * Matrix4x4.CreateRotationX(float.DegreesToRadians(pitch));
        this.figure = figure;
        this.skin = Posed(skin, rig, view);
        this.face = Posed(face, rig, view);
        Bounds = Around(this.skin);
        FaceBounds = Around(this.face);
        CastShadows();
    }

    /// <summary>Draws the monster on a clear ground.</summary>
    /// <param name="frame">What the picture shows, in the units of <see cref="Bounds"/>.</param>
    /// <param name="line">The width of the ink line in pixels.</param>
    public SKImage Shoot(SKRect frame, SKSizeI size, float line, Mood mood = Mood.Calm)
    {
        // Only the widths set the scale, so a frame with other proportions than the size shows
        // more or less at the bottom. A frame 2 units wide on 200 pixels gives 100 pixels and 200
        // samples to the unit.
        float pixels = size.Width / frame.Width, zoom = pixels * Fineness;
        var taken = SKMatrix.CreateTranslation(-frame.Left, -frame.Top).PostConcat(SKMatrix.CreateScale(pixels, pixels)).MapRect(SKRect.Union(Bounds, FaceBounds));
        // Work is limited to the part of the picture that the monster can touch, widened for the
        // ink line and rounded out to whole pixels. Sample positions are therefore relative to
        // this box, which Place and Shrunk both allow for.
        var box = SKRectI.Intersect(SKRectI.Ceiling(SKRect.Inflate(taken, line + 2, line + 2), outwards: true), SKRectI.Create(size));
        using var depths = new DepthMap(box.Width * Fineness, box.Height * Fineness);
        var points = Array.ConvertAll(skin.Corners, corner => Place(corner.Position));
        depths.Lay(points, skin.Triangles);

        // The far side of a slightly larger skin makes the ink line; set back, it keeps off shallow creases.
        var hull = Array.ConvertAll(skin.Corners, corner => Place(corner.Position + Outwards(corner.Normal) * (line * Fineness / zoom)));
        depths.Lay(hull, skin.Triangles, InkMark, fromBehind: true);

        Shade(depths, points, box.Size, zoom);
        DrawFace(depths, Array.ConvertAll(face.Corners, corner => Place(corner.Position)), mood);
        return Shrunk(depths.Marks, box, size);

        Vector3 Place(Vector3 point) =>
            new((point.X - frame.Left) * zoom - box.Left * Fineness, (-point.Y - frame.Top) * zoom - box.Top * Fineness, point.Z);
    }

    /// <summary>Turns the marks into colours. The four samples of a pixel share one where they show the same stretch of skin.</summary>
    void Shade(DepthMap depths, Vector3[] points, SKSizeI size, float zoom)
    {
        var samples = depths.Marks;
        // Length of one row of samples; the sample below another is this many entries further on.
        int width = size.Width * Fineness;
        for (int top = 0; top < size.Height * Fineness; top += Fineness)
            for (int left = 0; left < width; left += Fineness)
            {
                int first = top * width + left;
                if ((samples[first] | samples[first + 1] | samples[first + width] | samples[first + width + 1]) == 0) continue;

                uint shaded = 0;
                uint color = 0;
                for (int sample = 0; sample < 4; sample++)
                {
                    int x = sample & 1, y = sample >> 1;
                    ref uint mark = ref samples[first + y * width + x];
                    if (mark == 0) continue;
                    // Samples of the same triangle that follow each other reuse one colour, taken
                    // at the middle of the pixel; only a change of triangle costs another call.
                    // The mark is compared before it is overwritten with the colour, and clear
                    // samples stay 0.
                    if (mark != shaded)
                    {
                        shaded = mark;
                        color = Pack(new(ColorOf(mark, left + 1, top + 1), 1));
                    }
                    mark = color;
                }
            }

        Vector3 ColorOf(uint mark, float x, float y)
        {
            // Ink marks count triangles from InkMark, skin marks from 1, which leaves 0 for clear
            // ground.
            if (mark >= InkMark) return Ink + skin.Corners[skin.Triangles[(mark - InkMark) * 3]].Color.AsVector3() * InkTint;

            uint index = (mark - 1) * 3;
            int a = skin.Triangles[index], b = skin.Triangles[index + 1], c = skin.Triangles[index + 2];
            // The middle of the pixel can lie just outside a triangle that covers only some of its
            // samples. Negative shares are cut to 0 and the rest scaled to add up to 1, so the
            // colour is not extrapolated past the corners.
            var shares = Vector3.MaxNative(new Facet(points[a], points[b], points[c]).Shares(x, y), Vector3.Zero);
            var corner = Mix(skin.Corners[a], skin.Corners[b], skin.Corners[c], shares / Vector3.Sum(shares));
            // Dividing zoom by 1.5 makes a painted edge fade over 1.5 samples, or 0.75 pixels, to
            // either side.
            return Light(corner, Painted(corner, zoom / 1.5f), shines: true);
        }
    }

    void DrawFace(DepthMap depths, Vector3[] points, Mood mood)
    {
        uint[] sheet = sheets.GetValueOrDefault(mood) ?? (sheets[mood] = PaintFace(mood)), samples = depths.Marks;
        for (int i = 0; i < face.Triangles.Length; i += 3)
        {
            if (Facet.Of(points, face.Triangles, i) is not { } facet) continue;
            SkinCorner a = face.Corners[face.Triangles[i]], b = face.Corners[face.Triangles[i + 1]], c = face.Corners[face.Triangles[i + 2]];
            depths.Cover(facet, (sample, shares) =>
            {
                var corner = Mix(a, b, c, shares);
                var ink = Sample(sheet, corner.Uv);
                // Leaves out samples with next to no ink, which also keeps the division by ink.W
                // below away from zero. That division undoes the premultiplied alpha, so that the
                // light works on the plain colour.
                if (ink.W < 0.004f) return;
                var lit = new Vector4(Light(corner, ink.AsVector3() / ink.W, shines: false), 1);
                samples[sample] = Pack(Vector4.Lerp(Unpack(samples[sample]), lit, ink.W));
            });
        }
    }

    uint[] PaintFace(Mood mood)
    {
        using var painted = FaceSheet.Paint(figure.Face, FaceCell, mood);
        // The pixels are copied because the painted picture is disposed on return. Sample relies
        // on rows of exactly FaceCell pixels.
        return MemoryMarshal.Cast<byte, uint>(painted.GetPixelSpan()).ToArray();
    }

    static SKImage Shrunk(uint[] samples, SKRectI box, SKSizeI size)
    {
        using var picture = new SKBitmap(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        var pixels = MemoryMarshal.Cast<byte, uint>(picture.GetPixelSpan());
        // Pixels outside the box are not written below, so they must be clear from the start.
        pixels.Clear();
        int width = box.Width * Fineness;
        for (int y = box.Top; y < box.Bottom; y++)
            for (int x = box.Left, first = (y - box.Top) * Fineness * width; x < box.Right; x++, first += Fineness)
                pixels[y * size.Width + x] = Between(Between(samples[first], samples[first + 1]), Between(samples[first + width], samples[first + width + 1]));
        picture.SetImmutable();
        return SKImage.FromBitmap(picture);

        // The mean of each of the four bytes.
        static uint Between(uint a, uint b) => (a & b) + ((a ^ b) >> 1 & 0x7F7F7F7F);
    }

    /// <summary>
    /// Pushes a hull corner sideways by one line width where the normal leans at least 0.3 from the
    /// viewer, and by less where it faces them: a lean of 0.15 gives half a width. The -6 sets it
    /// back by six line widths, as larger z is nearer.
    /// </summary>
    static Vector3 Outwards(Vector3 normal) => new(normal.AsVector2() / MathF.Max(normal.AsVector2().Length(), 0.3f), -6);

    static Surface Posed(Surface surface, Rig rig, Matrix4x4 view) => surface with
    {
        Corners = Array.ConvertAll(surface.Corners, corner =>
        {
            Matrix4x4 bend = default;
            // Bones and Weights each hold four bytes, one per influence, lowest byte first.
            // Weights that add up to 255 give a true average of the matrices. The normal may come
            // out with another length than 1, so Light normalizes it.
            for (int shift = 0; shift < 32; shift += 8) bend += rig.Matrices[corner.Bones >> shift & 255] * ((corner.Weights >> shift & 255) / 255f);
            bend *= view;
            return corner with { Position = Vector3.Transform(corner.Position, bend), Normal = Vector3.TransformNormal(corner.Normal, bend) };
        }),
    };

    static SKRect Around(Surface surface)
    {
        var points = surface.Corners.Select(corner => corner.Position);
        Vector3 min = points.Aggregate(Vector3.Min), max = points.Aggregate(Vector3.Max);
        // Turns y over, so a monster that stands from 0 to 2 gets a top of -2 and a bottom of 0.
        // Aggregate throws if the surface has no corners.
        return new(min.X, -max.Y, max.X, -min.Y);
    }

    /// <summary>Notes at every corner how much of the lamp is hidden from it. The skin has no other use for its Uv.</summary>
    void CastShadows()
    {
        const int size = 384;
        // Looks along the lamp's light at a square 6 units wide around a point 1.4 above the
        // origin, at 64 samples to the unit.
        var toLamp = Matrix4x4.CreateLookTo(Vector3.UnitY * 1.4f, -Lamp, Vector3.UnitY)
            * Matrix4x4.CreateScale(size / 6f, -size / 6f, 1)
            * Matrix4x4.CreateTranslation(size / 2f, size / 2f, 0);
        using var seen = new DepthMap(size, size);
        seen.Lay(Array.ConvertAll(skin.Corners, corner => Vector3.Transform(corner.Position, toLamp)), skin.Triangles);
        foreach (ref var corner in skin.Corners.AsSpan())
        {
            // The shift along the normal and the margin of 0.07 below keep a surface from shading
            // itself. The 49 taps form a 7 by 7 square, and the hidden part of them gives a soft
            // edge. Posed made this corner array, so writing to it leaves the caller's surface
            // alone.
            var at = Vector3.Transform(corner.Position + corner.Normal * 0.05f, toLamp);
            int hidden = 0;
            for (int tap = 0; tap < 49; tap++)
                if (seen[(int)at.X + tap % 7 - 3, (int)at.Y + tap / 7 - 3] > at.Z + 0.07f) hidden++;
            corner.Uv = new(hidden / 49f);
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static SkinCorner Mix(in SkinCorner a, in SkinCorner b, in SkinCorner c, Vector3 shares) => new()
    {
        Normal = a.Normal * shares.X + b.Normal * shares.Y + c.Normal * shares.Z,
        Color = a.Color * shares.X + b.Color * shares.Y + c.Color * shares.Z,
        Paint = a.Paint * shares.X + b.Paint * shares.Y + c.Paint * shares.Z,
        Uv = a.Uv * shares.X + b.Uv * shares.Y + c.Uv * shares.Z,
    };

    /// <summary>
    /// Paint.W is the distance to the painted area, negative inside it, so the paint shows below
    /// zero and the skin's own colour above.
    /// </summary>
    static Vector3 Painted(in SkinCorner corner, float zoom) =>
        Vector3.Lerp(corner.Paint.AsVector3(), corner.Color.AsVector3(), Step(-1 / zoom, 1 / zoom, corner.Paint.W));

    /// <summary>The toon light of the live models, with the shadows that they cannot afford.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    Vector3 Light(in SkinCorner corner, Vector3 color, bool shines)
    {
        // A normal square to the lamp gives lit 0.5, and Step makes that about 0.26 of full light.
        // A corner wholly hidden from the lamp keeps a quarter of its full light.
        var normal = Vector3.Normalize(corner.Normal);
        float lit = Vector3.Dot(normal, Lamp) * 0.5f + 0.5f, open = corner.Color.W;
        float full = Step(0.46f, 0.58f, lit) * (shines ? 1 - 0.75f * Step(0.2f, 0.8f, corner.Uv.X) : 1);
        var shade = Vector3.Lerp(new(0.62f, 0.54f, 0.78f), new(0.82f, 0.74f, 0.88f), Step(0.16f, 0.34f, lit));
        var result = color * Vector3.Lerp(shade, new Vector3(0.97f, 0.95f, 0.93f) + new Vector3(0.1f * lit), full);
        if (!shines) return result;

        float edge = 1 - float.MaxNative(normal.Z, 0), glint = float.MaxNative(Vector3.Dot(normal, Halfway), 0);
        result *= Vector3.Lerp(new(0.56f, 0.44f, 0.62f), Vector3.One, Step(0.05f, 0.85f, open));
        result = Vector3.Lerp(result, color * 1.1f + new Vector3(0.08f), figure.Jelly * (0.3f + 0.5f * edge) * (1 - 0.35f * full));
        result += figure.Rim * (Step(0.58f, 0.82f, edge) * Step(-0.3f, 0.6f, normal.Y + 0.5f * normal.X) * 0.3f * open);
        return result + new Vector3((Step(0.984f, 0.991f, glint) * 0.55f + Step(0.8f, 1.05f, glint) * 0.14f) * figure.Gloss * full);
    }

    static Vector4 Sample(uint[] pixels, Vector2 uv)
    {
        // Stops two short of the far edges, because the blend also reads the next pixel and the
        // next row.
        var at = Vector2.Clamp(uv * new Vector2(FaceCell, FaceCell * FaceSheet.Rows), Vector2.Zero, new(FaceCell - 2, FaceCell * FaceSheet.Rows - 2));
        int first = (int)at.Y * FaceCell + (int)at.X;
        var share = at - Vector2.Truncate(at);
        return Vector4.Lerp(
            Vector4.Lerp(Unpack(pixels[first]), Unpack(pixels[first + 1]), share.X),
            Vector4.Lerp(Unpack(pixels[first + FaceCell]), Unpack(pixels[first + FaceCell + 1]), share.X),
            share.Y);
    }

    /// <summary>
    /// Eases from 0 to 1 between the two limits, flat at both ends; a quarter of the way gives
    /// about 0.16. The limits must differ.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static float Step(float from, float to, float value)
    {
        float share = float.ClampNative((value - from) * (1 / (to - from)), 0, 1);
        return share * share * (3 - 2 * share);
    }

    static Vector4 Unpack(uint pixel) =>
        Vector128.ConvertToSingle(Vector128.WidenLower(Vector128.WidenLower(Vector128.Create(pixel).AsByte())).AsInt32()).AsVector4() / 255;

    static uint Pack(Vector4 color)
    {
        // Adding 0.5 before the cut to whole numbers rounds to the nearest level. Narrow keeps the
        // low bits, so levels above 127 survive the signed types in between.
        var levels = Vector128.ConvertToInt32Native((Vector4.ClampNative(color, Vector4.Zero, Vector4.One) * 255 + new Vector4(0.5f)).AsVector128());
        var halves = Vector128.Narrow(levels, levels);
        return Vector128.Narrow(halves, halves).AsUInt32()[0];
    }
}
