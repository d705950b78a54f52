/*
 * Builds the compound widgets of a screen by stacking simple shapes, often a dark Ink one first
 * and then smaller ones on top, so that whatever stays uncovered reads as outline, lip or rim. The
 * order of the calls is therefore the layering. Where a box is inset its corner mostly shrinks
 * too, which keeps the curves parallel. Button, Medal and Frame leave a clip, a shift and an open
 * layer on the canvas, so their caller has to save it before and restore it after.
 */
using SkiaSharp;
using static Pembra.Content.Paintbrush;

namespace Pembra.Content;

// The pieces that screens are built from.
static partial class Painters
{
    const float Outline = 3;

    static readonly SKColor[] Prism = Array.ConvertAll(["#FFE58A", "#FF9EC4", "#A99BFF", "#7FE3FF", "#B9F59A", "#FFE58A"], SKColor.Parse);

    /// <summary>Pressed, it sinks by its lip and darkens a little.</summary>
    public static void Button(SKCanvas canvas, SKRect box, Ramp tone, float corner = 18, float lip = 6, bool pressed = false)
    {
        // With a lip of 6 the top drops by 5, and below only 1 of the lip is left instead of 6.
        // The face is thus 12 lower than the full box in both states: it moves without changing
        // its height, and the lower edge stays put.
        if (pressed) box.Top += lip - 1;
        canvas.Box(box, corner, Ink);
        var body = box.Inset(Outline);
        canvas.Box(body, corner - Outline, tone.Lip);
        body.Bottom -= pressed ? 1 : lip;
        canvas.Box(body, corner - Outline, pressed ? [tone.Deep, tone.Main] : tone.Shades);

        // The highlight is a plain rectangle over the upper half, so this clip gives it the face's
        // round corners and keeps it 3 away from the edge.
        using var face = new SKRoundRect(body.Inset(3), MathF.Min(corner - 6, body.Radius() - 3));
        canvas.ClipRoundRect(face, antialias: true);
        canvas.Box(body with { Bottom = body.Top + body.Height * 0.5f }, 0, White.Fade(pressed ? 0.1f : 0.45f), White.Fade(0.03f));
    }

    /// <summary>The tone's first and last steps make the rim, its middle ones the face.</summary>
    public static void Panel(SKCanvas canvas, SKRect box, Ramp tone, float corner = 22, float rim = 4)
    {
        canvas.Box(box, corner, Ink);
        canvas.Box(box.Inset(Outline), corner - Outline, tone.Light, tone.Lip.Mix(tone.Light, 0.2f));
        // By default the corners run 22, 19, 15 for outline, rim and face.
        canvas.Box(box.Inset(Outline + rim), corner - Outline - rim, tone.Main, tone.Deep);
    }

    /// <summary>A hollow in a panel, shaded under its upper edge.</summary>
    public static void Well(SKCanvas canvas, SKRect box, SKColor floor, float corner = 14)
    {
        canvas.Box(box, corner, floor.Mix(White, 0.35f));
        // Ending 1.5 higher, this layer leaves a light strip along the lower edge; the floor
        // starts 3 lower and leaves a dark one along the upper.
        canvas.Box(box with { Bottom = box.Bottom - 1.5f }, corner, floor.Mix(Ink, 0.2f));
        canvas.Box(new SKRect(box.Left + 1, box.Top + 3, box.Right - 1, box.Bottom - 1.5f), corner - 1, floor);
    }

    /// <summary>A title band with folded tails.</summary>
    public static void Ribbon(SKCanvas canvas, SKRect box, Ramp tone)
    {
        var top = box.Top + 13;
        var bottom = box.Bottom - Outline;
        foreach (var side in (int[])[-1, 1])
        {
            // Multiplying by side mirrors the right tail to the left, which fits only a box
            // centred on the origin. With Right at 200 the tail runs from 150 to 197 and its notch
            // reaches in to 183.
            var end = side * (box.Right - Outline);
            var fold = side * (box.Right - 50);
            var tail = Polygon([new(fold, top), new(end, top), new(end - side * 14, (top + bottom) / 2), new(end, bottom), new(fold, bottom)]);
            canvas.Fill(tail, [tone.Deep, tone.Lip], Ink, Outline);
        }
        // Painted after the tails to hide their inner ends: with Right at 200 it reaches 174, past
        // the fold at 150.
        var band = new SKRect(box.Left + 26, box.Top, box.Right - 26, box.Bottom - 10);
        Box(canvas, band, tone.Shades, 11, Outline);
        Rim(canvas, band.Inset(6), White.Fade(0.4f), 1.5f, 5);
    }

    /// <summary>The glossy filling of a bar.</summary>
    public static void Gloss(SKCanvas canvas, SKRect box, Ramp tone)
    {
        canvas.Box(box, box.Height, tone.Shades);
        var margin = box.Height * 0.3f;
        var shine = new SKRect(box.Left + margin, box.Top + box.Height * 0.14f, box.Right - margin, box.Top + box.Height * 0.4f);
        canvas.Box(shine, box.Height, White.Fade(0.55f));
    }

    /// <summary>A round or square token, with a sign on it if one is named.</summary>
    public static void Medal(SKCanvas canvas, SKRect box, Ramp tone, Silhouette? sign = null, float corner = 999)
    {
        // A radius of 30 gives 3.3; very small and very large tokens are held at 2 and 4.
        var line = Math.Clamp(box.Radius() * 0.11f, 2, 4);
        canvas.Box(box, corner, Ink);
        var body = box.Inset(line);
        canvas.Box(body, corner - line, tone.Lip);
        body.Bottom -= line * 0.8f;
        canvas.Box(body, corner - line, tone.Shades);
        Rim(canvas, body.Inset(line * 0.3f), White.Fade(0.35f), line * 0.45f, MathF.Min(corner - line * 1.4f, body.Radius()));
        // The face lost 0.8 of a line at its lower edge, so its middle lies 0.4 higher, and the
        // sign follows it.
        canvas.Translate(0, -line * 0.4f);
        if (sign != null) Icon(canvas, box.Inset(box.Radius() * 0.27f), sign, [White, White, tone.Light], tone.Lip, line * 0.65f);
    }

    /// <summary>A card's frame with a clear middle.</summary>
    public static void Frame(SKCanvas canvas, SKRect box, Ramp tone, float band = 5, float corner = 16)
    {
        // Ramps compare by value, so a tone with the same four colours gets the Prism gradient
        // too.
        var rare = tone == Ramp.Named["rarity"];
        var line = MathF.Min(Outline, band * 0.42f);
        // Hole erases with the Clear blend mode. On a layer of its own it removes only the frame's
        // middle and not what was painted beneath.
        canvas.SaveLayer();
        canvas.Box(box, corner, Ink);
        if (rare)
        {
            using var shine = SKShader.CreateLinearGradient(box.Location, new SKPoint(box.Right, box.Bottom), Prism, SKShaderTileMode.Clamp);
            using var paint = new SKPaint { IsAntialias = true, Shader = shine };
            canvas.DrawRoundRect(box.Inset(line), corner - line, corner - line, paint);
        }
        else canvas.Box(box.Inset(line), corner - line, tone.Shades);
        Rim(canvas, box.Inset(line + band * 0.1f), White.Fade(0.65f), band * 0.2f, corner - line - band * 0.2f);
        canvas.Box(box.Inset(line + band), corner - line - band, Ink);
        // Starts 0.7 of a line further in than the Ink above, which leaves a thin inner outline:
        // about 1.5 for a band of 5.
        Hole(canvas, box.Inset(line * 1.7f + band), MathF.Max(2, corner - line * 1.7f - band));
    }
}
