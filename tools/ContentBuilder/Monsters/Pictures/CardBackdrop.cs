/*
 * Paints the layers that go behind a monster's picture. The first Paint draws a glow, rays, rings,
 * hills and scattered shapes from the monster's kind; the second fits a scene of its own into the
 * picture instead. Portraits calls one of them first, then Shadow where the monster stands, then
 * Aura, and lays the monster on top.
 */
using SkiaSharp;

namespace Pembra.Content;

/// <summary>What lies behind a monster on its card: the light of its attribute, grander with every star.</summary>
static class CardBackdrop
{
    static readonly SKColor Shine = new(0xFF, 0xFB, 0xE8);

    /// <summary>
    /// One row for each attribute from 1 to 5, with the glow's colours from the middle outwards.
    /// The third also tints the hills.
    /// </summary>
    static readonly uint[][] Lights =
    [
        [0xFFFFF9DE, 0xFFFFDC8F, 0xFF6DBDF2],
        [0xFFFFFAF0, 0xFFFFD3E6, 0xFF7C66DC],
        [0xFFFFFFE4, 0xFFC8EE9A, 0xFF2E9B72],
        [0xFFFFFBEA, 0xFFFFC9A3, 0xFFE8698A],
        [0xFFF0FDFF, 0xFF8FD8FF, 0xFF5A5FD8],
    ];

    /// <param name="ground">The height at which the monster stands.</param>
    public static void Paint(SKCanvas canvas, SKSizeI size, MonsterKind kind, float ground)
    {
        SKColor[] light = [.. Lights[kind.Attribute - 1].Select(color => new SKColor(color))];
        SKPoint middle = new(size.Width / 2f, size.Height * 0.45f);
        using var paint = new SKPaint { IsAntialias = true, IsDither = true };
        using (var glow = SKShader.CreateRadialGradient(middle, size.Height * 0.66f, light, SKShaderTileMode.Clamp))
        {
            paint.Shader = glow;
            canvas.DrawPaint(paint);
            // The paint is used on below, where a shader left in place would override its colour.
            paint.Shader = null;
        }

        // Three stars give 12 rays, one every 30 degrees and each 12.5 degrees wide. One star
        // gives none.
        int rays = kind.Rarity * 4;
        paint.Color = SKColors.White.WithAlpha(36);
        for (int ray = 0; ray < rays && kind.Rarity > 1; ray++)
            canvas.DrawArc(Square(middle, size.Height), ray * 360f / rays + 8, 150f / rays, useCenter: true, paint);
        // Rings begin at four stars, with a radius of 0.43 of the width; five stars add a thinner
        // one at 0.48.
        for (int ring = 3; ring < kind.Rarity; ring++)
        {
            paint.IsStroke = true;
            paint.StrokeWidth = size.Width * 0.05f / ring / (ring - 2);
            paint.Color = SKColors.White.WithAlpha(130);
            canvas.DrawCircle(middle, size.Width * (0.28f + 0.05f * ring), paint);
        }
        // The rings may have left the paint on strokes, but hills and scattered shapes must be
        // filled.
        paint.IsStroke = false;

        for (int hill = 0; hill < 3; hill++)
        {
            paint.Color = light[2].WithAlpha(95);
            // The centres lie below the ground, but each hill is 0.48 of the width high from its
            // centre, so the outer tops rise 0.18 of the width above the ground and the middle one
            // 0.13.
            float x = size.Width * (0.05f + hill * 0.45f), y = ground + size.Width * (0.3f + hill % 2 * 0.05f);
            canvas.DrawOval(x, y, size.Width * 0.8f, size.Width * 0.48f, paint);
        }
        Scatter(canvas, size, kind, paint);
    }

    /// <summary>A place of the monster's own. Pictures of another shape show its middle; small ones pale it, or the monster would be lost.</summary>
    public static void Paint(SKCanvas canvas, SKSizeI size, Drawing scene)
    {
        canvas.Save();
        canvas.Translate(size.Width / 2f, size.Height / 2f);
        // The larger ratio fills the picture and lets the rest hang over. A scene of 1000 by 1400
        // in a picture of 256 by 256 is scaled by 0.256 and loses about 51 pixels at the top and
        // bottom.
        canvas.Scale(MathF.Max(size.Width / scene.Size.Width, size.Height / scene.Size.Height));
        canvas.Translate(-scene.Size.Width / 2, -scene.Size.Height / 2);
        scene.Paint(canvas);
        canvas.Restore();
        if (size.Width >= scene.Size.Width) return;

        SKColor[] haze = [Shine.WithAlpha(235), Shine.WithAlpha(150), Shine.WithAlpha(20)];
        using var glow = SKShader.CreateRadialGradient(new(size.Width / 2f, size.Height / 2f), size.Height * 0.66f, haze, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = glow };
        canvas.DrawPaint(paint);
    }

    /// <summary>Light around a monster, which lifts it off a ground of its own colour.</summary>
    public static void Aura(SKCanvas canvas, SKImage monster, float line)
    {
        // It is so soft that it can be made small and stretched, for a fraction of the work.
        int step = line > 4 ? 4 : 2;
        using var small = SKSurface.Create(monster.Info.WithSize(monster.Width / step, monster.Height / step));
        // Draws only the blurred shape, without the monster. The blur shrinks with the step, so
        // stretching restores its width: a line of 4.2 gives 6.72 / 4 = 1.68 here.
        using var glow = SKImageFilter.CreateDropShadowOnly(0, 0, line * 1.6f / step, line * 1.6f / step, Shine);
        using var paint = new SKPaint { ImageFilter = glow };
        var smooth = new SKSamplingOptions(SKFilterMode.Linear);
        small.Canvas.DrawImage(monster, small.Canvas.DeviceClipBounds, smooth, paint);
        using var light = small.Snapshot();
        canvas.DrawImage(light, monster.Info.Rect, smooth);
    }

    /// <summary>The soft dark patch that a monster stands on.</summary>
    public static void Shadow(SKCanvas canvas, float x, float y, float radius)
    {
        using var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, radius * 0.08f);
        using var paint = new SKPaint { Color = new(0x2A, 0x1A, 0x48, 90), MaskFilter = soft };
        canvas.DrawOval(x, y, radius, radius * 0.2f, paint);
    }

    // Leaves for Anima, sparks for the others.
    static void Scatter(SKCanvas canvas, SKSizeI size, MonsterKind kind, SKPaint paint)
    {
        using var shape = SKPath.ParseSvgPathData(kind.Attribute == 3
            ? "M-1 .6 Q-.7 -.7 1 -.6 Q.7 .7 -1 .6 Z"
            : "M0 -1.2 Q.1 -.1 1 0 Q.1 .1 0 1.2 Q-.1 .1 -1 0 Q-.1 -.1 0 -1.2 Z");
        // Seeded by the kind, so a monster gets the same pattern at every bake. One more or one
        // fewer draw from it in the loop shifts all that follow.
        var chance = new Random(kind.Id);
        for (int i = 0; i < 6 + kind.Rarity * 5; i++)
        {
            canvas.Save();
            // Centres stay out of the lowest 15 percent of the picture.
            canvas.Translate(chance.NextSingle() * size.Width, chance.NextSingle() * size.Height * 0.85f);
            canvas.Scale(size.Width * (0.012f + chance.NextSingle() * 0.028f));
            if (kind.Attribute == 3) canvas.RotateDegrees(chance.Next(360));
            paint.Color = SKColors.White.WithAlpha((byte)chance.Next(110, 240));
            canvas.DrawPath(shape, paint);
            canvas.Restore();
        }
    }

    static SKRect Square(SKPoint middle, float reach) => new(middle.X - reach, middle.Y - reach, middle.X + reach, middle.Y + reach);
}
