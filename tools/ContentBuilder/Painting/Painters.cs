using SkiaSharp;
using static Pembra.Content.Paintbrush;

namespace Pembra.Content;

/// <summary>
/// What a stroke can call: each public method by its name in lower case, with the parameters after the box.
/// The box lies around the origin. This file has the plain shapes.
/// </summary>
static partial class Painters
{
    static readonly SKColor Ink = Ramp.Ink, White = SKColors.White;

    /// <summary>Another drawing, stretched over the box.</summary>
    public static void Use(SKCanvas canvas, SKRect box, Drawing drawing)
    {
        canvas.ClipRect(box);
        canvas.SaveLayer();
        canvas.Translate(box.Left, box.Top);
        canvas.Scale(box.Width / drawing.Size.Width, box.Height / drawing.Size.Height);
        drawing.Paint(canvas);
    }

    public static void Box(SKCanvas canvas, SKRect box, SKColor[] colours, float corner = 0, float line = 0, SKColor? edge = null)
    {
        if (line > 0) canvas.Box(box, corner, edge ?? Ink);
        canvas.Box(box.Inset(line), MathF.Max(0, corner - line), colours);
    }

    public static void Oval(SKCanvas canvas, SKRect box, SKColor[] colours, float line = 0, SKColor? edge = null)
    {
        using var oval = new SKPathBuilder();
        oval.AddOval(box.Inset(line), SKPathDirection.Clockwise);
        canvas.Fill(oval.Detach(), colours, edge ?? Ink, line);
    }

    /// <summary>Only the rim of a box; a large corner makes it a ring.</summary>
    public static void Rim(SKCanvas canvas, SKRect box, SKColor colour, float width = 3, float corner = 999, float dash = 0)
    {
        using var pen = Pen(colour, width);
        using var dashes = dash > 0 ? SKPathEffect.CreateDash([dash, dash], 0) : null;
        pen.PathEffect = dashes;
        canvas.DrawRoundRect(box.Inset(width / 2), corner, corner, pen);
    }

    /// <summary>A filled SVG path, measured from the box's upper left corner.</summary>
    public static void Shape(SKCanvas canvas, SKRect box, SKPath path, SKColor[] colours, float line = 0, SKColor? edge = null)
    {
        canvas.Translate(box.Left, box.Top);
        canvas.Fill(new SKPath(path), colours, edge ?? Ink, line);
    }

    public static void Line(SKCanvas canvas, SKRect box, SKPath path, SKColor colour, float width = 3)
    {
        using var pen = Pen(colour, width);
        canvas.Translate(box.Left, box.Top);
        canvas.DrawPath(path, pen);
    }

    public static void Star(SKCanvas canvas, SKRect box, SKColor[] colours, int points = 5, float waist = 0.54f, float line = 0, SKColor? edge = null)
    {
        var radius = box.Radius() - line;
        canvas.Translate(0, points == 5 ? radius * 0.08f : 0);
        canvas.Fill(StarPath(radius, radius * waist, points), colours, edge ?? Ink, line);
    }

    public static void Glow(SKCanvas canvas, SKRect box, SKColor colour)
    {
        canvas.Scale(1, box.Height / box.Width);
        canvas.Haze(0, 0, box.Width / 2, colour);
    }

    /// <summary>A box with blurred edges that stay inside it.</summary>
    public static void Soft(SKCanvas canvas, SKRect box, SKColor colour, float corner = 16, float blur = 5)
    {
        using var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur);
        using var paint = new SKPaint { IsAntialias = true, Color = colour, MaskFilter = soft };
        canvas.DrawRoundRect(box.Inset(blur * 2.5f), corner, corner, paint);
    }

    /// <summary>Colours from the middle outwards.</summary>
    public static void Radial(SKCanvas canvas, SKRect box, SKColor[] colours, float reach = 1.3f)
    {
        var stretch = SKMatrix.CreateScale(box.Width / 2, box.Height / 2);
        using var shader = SKShader.CreateRadialGradient(default, reach, colours, null, SKShaderTileMode.Clamp, stretch);
        using var paint = new SKPaint { Shader = shader };
        canvas.DrawRect(box, paint);
    }

    /// <summary>Colours from left to right.</summary>
    public static void Across(SKCanvas canvas, SKRect box, SKColor[] colours, float corner = 0)
    {
        using var shader = SKShader.CreateLinearGradient(new SKPoint(box.Left, 0), new SKPoint(box.Right, 0), colours, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsAntialias = true, Shader = shader };
        canvas.DrawRoundRect(box, corner, corner, paint);
    }

    public static void Rays(SKCanvas canvas, SKRect box, SKColor colour, int count = 12, float share = 0.5f)
    {
        var reach = MathF.Max(box.Width, box.Height) / 2;
        using var shader = SKShader.CreateRadialGradient(default, reach, [colour, colour.Fade(0.6f), colour.Fade(0)], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsAntialias = true, Shader = shader };
        for (var i = 0; i < count; i++)
        {
            using var ray = Polygon([default, Polar(MathF.Tau * i / count, reach * 1.1f), Polar(MathF.Tau * (i + share) / count, reach * 1.1f)]);
            canvas.DrawPath(ray, paint);
        }
    }

    /// <summary>Most of a ring, fading towards its tail.</summary>
    public static void Arc(SKCanvas canvas, SKRect box, SKColor colour, float width = 8)
    {
        using var shader = SKShader.CreateSweepGradient(default, [colour.Fade(0), colour.Fade(0.5f), colour, colour]);
        using var pen = Pen(White, width);
        pen.Shader = shader;
        canvas.DrawArc(box.Inset(width / 2), 20, 290, false, pen);
    }

    /// <summary>Removes all that lies outside the box.</summary>
    public static void Cut(SKCanvas canvas, SKRect box, float corner = 16)
    {
        using var window = new SKRoundRect(box, corner);
        canvas.ClipRoundRect(window, SKClipOperation.Difference, antialias: true);
        canvas.Clear();
    }

    /// <summary>Removes all that lies inside the box.</summary>
    public static void Hole(SKCanvas canvas, SKRect box, float corner = 16)
    {
        using var eraser = new SKPaint { IsAntialias = true, BlendMode = SKBlendMode.Clear };
        canvas.DrawRoundRect(box, corner, corner, eraser);
    }

    /// <summary>Lets all that is painted so far fade towards the left and right.</summary>
    public static void Feather(SKCanvas canvas, SKRect box, float part = 0.2f)
    {
        SKColor[] colours = [SKColors.Transparent, White, White, SKColors.Transparent];
        float[] stops = [0, part, 1 - part, 1];
        using var shader = SKShader.CreateLinearGradient(new(box.Left, 0), new(box.Right, 0), colours, stops, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader, BlendMode = SKBlendMode.DstIn };
        canvas.DrawRect(box, paint);
    }

    /// <summary>Paint over all that is painted so far, and nothing beside it: a flash, a silhouette.</summary>
    public static void Dye(SKCanvas canvas, SKRect box, SKColor[] colours)
    {
        using var shader = Down(box.Top, box.Bottom, colours);
        using var paint = new SKPaint { Shader = shader, BlendMode = SKBlendMode.SrcATop };
        canvas.DrawRect(box, paint);
    }

    /// <summary>Coloured light over all that is painted so far: dusk, night, a storm.</summary>
    public static void Tint(SKCanvas canvas, SKRect box, SKColor[] colours)
    {
        using var shader = Down(box.Top, box.Bottom, colours);
        using var paint = new SKPaint { Shader = shader, BlendMode = SKBlendMode.Modulate };
        canvas.DrawRect(box, paint);
    }

    /// <summary>Swells all that is painted so far into a glossy toy, lit from the upper left like the monsters.</summary>
    public static void Vinyl(SKCanvas canvas, SKRect box)
    {
        float round = box.Radius() * 0.15f;
        using var swelling = SKImageFilter.CreateBlur(round, round, SKShaderTileMode.Decal);
        using var light = SKImageFilter.CreateDistantLitDiffuse(new(-0.45f, -0.6f, 0.66f), White, round * 2.4f, 1.5f, swelling);
        using var dusk = SKColorFilter.CreateBlendMode(new SKColor(0x88, 0x60, 0x98), SKBlendMode.Screen);
        using var even = SKImageFilter.CreateBlur(1, 1, light); // the swelling has only 256 steps
        using var shade = SKImageFilter.CreateColorFilter(dusk, even);
        using var shine = SKImageFilter.CreateDistantLitSpecular(new(-0.55f, -0.72f, 0.42f), White, round * 2.4f, 0.95f, 36, swelling);
        using var shaded = SKImageFilter.CreateBlendMode(SKBlendMode.Modulate, null, shade);
        using var sheen = SKImageFilter.CreateBlur(0.7f, 0.7f, shine);
        using var toy = SKImageFilter.CreateBlendMode(SKBlendMode.SrcATop, shaded, sheen);
        using var replace = new SKPaint { BlendMode = SKBlendMode.Src };
        canvas.SaveLayer(new SKCanvasSaveLayerRec { Backdrop = toy, Paint = replace });
        canvas.Restore();
    }

    /// <summary>A silhouette with a thick outline that hangs a little below it; line=0 leaves it flat.</summary>
    public static void Icon(SKCanvas canvas, SKRect box, Silhouette shape, SKColor[]? colours = null, SKColor? edge = null, float? line = null)
    {
        var outline = line ?? box.Radius() * 0.1f;
        var size = 2 * box.Radius() - 2.6f * outline;
        if (outline > 0)
        {
            canvas.At(0, outline * 0.3f, 1, 0, () => shape.Paint(canvas, size, outline, [edge ?? Ink]));
            canvas.Translate(0, -outline * 0.2f);
            shape.Paint(canvas, size, outline, [edge ?? Ink]);
        }
        shape.Paint(canvas, size, 0, colours ?? Ramp.Named["paper"].Shades);
    }

    /// <summary>A silhouette in even rows, like wrapping paper.</summary>
    public static void Pattern(SKCanvas canvas, SKRect box, Silhouette shape, SKColor colour, float step = 96, float side = 36, float shift = 0)
    {
        using var veil = new SKPaint { Color = colour };
        canvas.ClipRect(box);
        canvas.SaveLayer(veil);
        for (var row = 0; row * step / 2 < box.Height + step; row++)
        {
            for (var x = box.Left + (row % 2 / 2f + shift - 1) * step; x < box.Right + step; x += step)
                canvas.At(x, box.Top + row * step / 2, 1, row % 2 * 36 - 18, () => shape.Paint(canvas, side, 0, [colour.WithAlpha(255)]));
        }
    }
}
