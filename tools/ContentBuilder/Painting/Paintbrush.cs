/*
 * Wraps SkiaSharp's shaders, paints and paths into short calls that draw in the canvas's current
 * coordinates. Colour lists go through Down, which makes a flat or a graded shader of them, and
 * shapes built from Polar and Polygon go to Fill. Fill takes ownership of its path, while shaders,
 * pens and paths that are returned belong to the caller. Nothing is kept between calls, and At
 * puts the canvas's transform back when its action returns.
 */
using SkiaSharp;

namespace Pembra.Content;

/// <summary>The small strokes that all painters are made of. Several colours shade a thing from top to bottom.</summary>
static class Paintbrush
{
    /// <summary>
    /// Scales the alpha that is there instead of replacing it, so fades add up: 255 faded by 0.5
    /// twice gives 127, then 63.
    /// </summary>
    public static SKColor Fade(this SKColor colour, float alpha) => colour.WithAlpha((byte)(colour.Alpha * Math.Clamp(alpha, 0, 1)));

    /// <summary>
    /// Keeps the alpha of the first colour. The part is not clamped and belongs between 0 and 1:
    /// 100 and 200 at 0.5 give 150.
    /// </summary>
    public static SKColor Mix(this SKColor from, SKColor to, float part)
    {
        return new(Between(from.Red, to.Red), Between(from.Green, to.Green), Between(from.Blue, to.Blue), from.Alpha);

        byte Between(byte a, byte b) => (byte)float.Lerp(a, b, part);
    }

    /// <summary>
    /// Moves all four sides, so the width shrinks by twice the amount.
    /// </summary>
    public static SKRect Inset(this SKRect box, float by) => SKRect.Inflate(box, -by, -by);

    /// <summary>Half of the shorter side.</summary>
    public static float Radius(this SKRect box) => MathF.Min(box.Width, box.Height) / 2;

    /// <summary>
    /// Several colours are spread evenly between top and bottom, and the end ones go on beyond.
    /// </summary>
    public static SKShader Down(float top, float bottom, params SKColor[] colours) => colours.Length == 1
        ? SKShader.CreateColor(colours[0])
        : SKShader.CreateLinearGradient(new SKPoint(0, top), new SKPoint(0, bottom), colours, SKShaderTileMode.Clamp);

    public static void Box(this SKCanvas canvas, SKRect box, float corner, params SKColor[] colours)
    {
        using var shader = Down(box.Top, box.Bottom, colours);
        using var paint = new SKPaint { IsAntialias = true, Shader = shader };
        // Capped at half the shorter side, so that a large corner gives a pill.
        corner = MathF.Min(corner, box.Radius());
        canvas.DrawRoundRect(box, corner, corner, paint);
    }

    /// <summary>
    /// Across and down are radii, not full widths.
    /// </summary>
    public static void Oval(this SKCanvas canvas, float x, float y, float across, float down, SKColor colour, float blur = 0)
    {
        using var soft = blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur) : null;
        using var paint = new SKPaint { IsAntialias = true, Color = colour, MaskFilter = soft };
        canvas.DrawOval(x, y, across, down, paint);
    }

    public static void Disc(this SKCanvas canvas, float x, float y, float radius, SKColor colour) => canvas.Oval(x, y, radius, radius, colour);

    /// <summary>Light that thins out to nothing.</summary>
    public static void Haze(this SKCanvas canvas, float x, float y, float radius, SKColor colour)
    {
        // The steps lie at 0, 25, 50, 75 and 100 percent of the radius. The last is clear, so the
        // circle shows no edge.
        SKColor[] steps = [colour, colour.Fade(0.74f), colour.Fade(0.36f), colour.Fade(0.1f), colour.Fade(0)];
        using var shader = SKShader.CreateRadialGradient(new SKPoint(x, y), radius, steps, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        canvas.DrawCircle(x, y, radius, paint);
    }

    /// <summary>Fills a path over an optional outline, and disposes of it.</summary>
    public static void Fill(this SKCanvas canvas, SKPath path, SKColor[] colours, SKColor outline = default, float width = 0)
    {
        using (path)
        {
            // A stroke is centred on the path and the filling covers its inner half, so twice the
            // width leaves the width wanted outside.
            using var pen = Pen(outline, 2 * width);
            if (width > 0) canvas.DrawPath(path, pen);
            using var shader = Down(path.TightBounds.Top, path.TightBounds.Bottom, colours);
            using var paint = new SKPaint { IsAntialias = true, Shader = shader };
            canvas.DrawPath(path, paint);
        }
    }

    public static void Fill(this SKCanvas canvas, string path, params SKColor[] colours) => canvas.Fill(SKPath.ParseSvgPathData(path), colours);

    /// <summary>Paints something around another origin, turned by degrees and scaled.</summary>
    public static void At(this SKCanvas canvas, float x, float y, float scale, float turn, Action paint)
    {
        // What is painted is scaled first, then turned, then moved. Going back to the count also
        // drops any save that the action left open.
        var before = canvas.Save();
        canvas.Translate(x, y);
        canvas.RotateDegrees(turn);
        canvas.Scale(scale);
        paint();
        canvas.RestoreToCount(before);
    }

    public static SKPaint Pen(SKColor colour, float width) => new()
    {
        IsAntialias = true,
        IsStroke = true,
        Color = colour,
        StrokeWidth = width,
        StrokeJoin = SKStrokeJoin.Round,
        StrokeCap = SKStrokeCap.Round,
    };

    /// <summary>
    /// The angle is in radians. As y points down, it grows clockwise, and a quarter turn back from
    /// 0 is up.
    /// </summary>
    public static SKPoint Polar(float angle, float radius) => new(radius * MathF.Cos(angle), radius * MathF.Sin(angle));

    /// <summary>
    /// Corners alternate between the two radii, starting with an outer one at the top: 4 points
    /// make 8 corners, 45 degrees apart.
    /// </summary>
    public static SKPath StarPath(float outer, float inner, int points) =>
        Polygon(Enumerable.Range(0, points * 2).Select(i => Polar(MathF.PI * i / points - MathF.PI / 2, i % 2 == 0 ? outer : inner)));

    public static SKPath Polygon(IEnumerable<SKPoint> corners, bool closed = true)
    {
        using var path = new SKPathBuilder();
        foreach (var (index, corner) in corners.Index())
        {
            if (index == 0) path.MoveTo(corner);
            else path.LineTo(corner);
        }
        if (closed) path.Close();
        return path.Detach();
    }
}
