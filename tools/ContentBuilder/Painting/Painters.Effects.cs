/*
 * Draws effects around the origin, with lengths taken from the box's radius, so the box is
 * expected to be centred there. Spark and Slash look up their shape by frame, which must be 0 to
 * 3, while Orbit works out its angles from it. Runes has no frames and draws a single still
 * picture. Outlines come from Polar, Polygon and StarPath, and Fill disposes of them.
 */
using SkiaSharp;
using static Pembra.Content.Paintbrush;

namespace Pembra.Content;

// Flip books of four frames, and the summon circle.
static partial class Painters
{
    public static void Spark(SKCanvas canvas, SKRect box, Ramp tone, int frame)
    {
        var r = box.Radius();
        // The star's tips move out with this radius while its notches draw in, from 0.36 to 0.26
        // of r, so it gets more pointed until a ring replaces it in the last frame.
        var grown = r * new[] { 0.5f, 0.82f, 0.92f, 0.98f }[frame];
        canvas.Haze(0, 0, grown, tone.Main.Fade(0.6f - frame * 0.12f));
        if (frame < 3)
        {
            canvas.Fill(StarPath(grown * 0.9f, r * (0.36f - frame * 0.05f), 8), [tone.Light], tone.Deep, 2.5f);
            canvas.Fill(StarPath(grown * 0.68f, r * (0.3f - frame * 0.05f), 8), [White]);
        }
        else Rim(canvas, box.Inset(r * 0.3f), tone.Light.Fade(0.6f), r * 0.1f);
        for (var i = 0; i < 10; i++)
        {
            // The step of 0.628 is a tenth of a turn. In frame 3 the farthest disc lies at 0.96 r
            // with a radius of 0.039 r, so it just stays inside the box.
            var spot = Polar(i * 0.628f + 0.3f, r * (0.26f + frame * 0.2f + i % 3 * 0.05f));
            canvas.Disc(spot.X, spot.Y, r * (0.075f - frame * 0.012f), i % 2 == 0 ? White : tone.Main);
        }
    }

    /// <summary>A crescent that runs from the upper left to the lower right and thins out.</summary>
    public static void Slash(SKCanvas canvas, SKRect box, Ramp tone, int frame)
    {
        // Angles in degrees, clockwise from the right and running on past 360, then the thickness
        // as a share of the radius.
        var (from, to, thick) = new[] { (200f, 275f, 0.3f), (200, 350, 0.5f), (235, 385, 0.42f), (290, 395, 0.16f) }[frame];
        var r = box.Radius() * 0.9f;
        // The shift stays on the canvas after the return.
        canvas.Translate(-r * 0.06f, r * 0.16f);
        foreach (var (grown, colour) in new[] { (1.5f, tone.Main.Fade(0.35f)), (1.05f, tone.Light), (0.6f, White) })
        {
            // Runs along the inner edge to the tip at i = 0, then back along the outer edge, as
            // the sign of i picks the side.
            var edge = Enumerable.Range(-24, 49).Select(i =>
            {
                var part = 1 - Math.Abs(i) / 24f;
                // The sine's angle stays between 0.06 and 3.08, just under half a turn. A negative
                // sine would make Pow return NaN.
                var width = thick * grown * MathF.Pow(MathF.Sin(part * MathF.PI * 0.96f + 0.06f), 1.2f) * r / 2;
                return Polar(float.DegreesToRadians(float.Lerp(from, to, part)), r * 0.72f + Math.Sign(i) * width);
            });
            canvas.Fill(Polygon(edge), [colour]);
        }
    }

    /// <summary>Three small drawings that run round a head.</summary>
    public static void Orbit(SKCanvas canvas, SKRect box, Drawing drawing, int frame)
    {
        var r = box.Radius();
        using var pen = Pen(White.Fade(0.45f), 3);
        canvas.DrawOval(0, 0, r * 0.72f, r * 0.24f, pen);
        // A frame is a quarter of the gap between two drawings, 30 degrees, so after four frames
        // the picture repeats. Sorting by sine paints the far ones first.
        foreach (var angle in Enumerable.Range(0, 3).Select(i => (i + frame / 4f) * MathF.Tau / 3).OrderBy(MathF.Sin))
        {
            var spot = Polar(angle, r * 0.72f);
            // A third of the height matches the oval, 0.24 to 0.72, and the nearer ones are
            // larger.
            canvas.At(spot.X, spot.Y / 3, r * (0.23f + 0.05f * MathF.Sin(angle)), 0, () => Use(canvas, new SKRect(-1, -1, 1, 1), drawing));
        }
    }

    /// <summary>Two rings with signs between them, around a woven star.</summary>
    public static void Runes(SKCanvas canvas, SKRect box, SKColor colour)
    {
        var r = box.Radius();
        foreach (var (inset, width) in new[] { (0.03f, 0.028f), (0.11f, 0.012f), (0.33f, 0.02f), (0.7f, 0.016f) })
            Rim(canvas, box.Inset(r * inset), colour, r * width);
        using var pen = Pen(colour.Mix(White, 0.6f), r * 0.018f);
        for (var i = 0; i < 12; i++)
        {
            // Joining every corner of twelve to the third after it gives three squares, turned by
            // 30 degrees from one another.
            canvas.DrawLine(Polar(i * MathF.PI / 6, r * 0.65f), Polar((i + 3) * MathF.PI / 6, r * 0.65f), pen);
            var spot = Polar(i * MathF.PI / 6, r * 0.77f);
            // A new path each time round, because Fill disposes of it.
            var sign = (i % 3) switch
            {
                0 => StarPath(1.25f, 0.65f, 8),
                1 => SKPath.ParseSvgPathData("M.3 -1 A1 1 0 1 0 1 .4 A.9 .9 0 0 1 .3 -1 Z"),
                _ => SKPath.ParseSvgPathData("M0 -1.2 Q1.2 0 0 1.2 Q-1.2 0 0 -1.2 Z"),
            };
            canvas.At(spot.X, spot.Y, r * 0.065f, i * 30, () => canvas.Fill(sign, [White]));
        }
    }
}
