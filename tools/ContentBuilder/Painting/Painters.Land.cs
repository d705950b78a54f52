/*
 * Paints ground, light and scattered details across a box. Hills and Bands take their wavy edges
 * from Along, with whole numbers of waves, so that the height at the left end equals that at the
 * right. Grass, Flowers, Ripples, Twinkle and Scatter only say how one thing looks and leave
 * number, place and size to Strew. Chance comes from seeded generators, so the same arguments give
 * the same picture, and one draw more or less changes what follows it. Trodden and Paving measure
 * from y = 0 and expect it halfway down the box.
 */
using SkiaSharp;
using static Pembra.Content.Paintbrush;

namespace Pembra.Content;

// What covers a whole stretch of a landscape. Waves are counted over the box's width, so that both its ends meet.
static partial class Painters
{
    /// <summary>Fills the box below a wavy upper edge.</summary>
    public static void Hills(SKCanvas canvas, SKRect box, SKColor[] colours, float swing = 24, int waves = 2, float phase = 0, float depth = 170)
    {
        // The second wave, weaker and with an odd count, makes the crests uneven. For 2 waves it
        // has 5, still a whole number, so the ends meet.
        var crest = Along(box, part => box.Top - swing
            * (MathF.Sin(part * MathF.Tau * waves + phase) + 0.45f * MathF.Sin(part * MathF.Tau * (2 * waves + 1) + phase * 2)));
        using var hill = Polygon([new(box.Left, box.Bottom), .. crest, new(box.Right, box.Bottom)]);
        // The shade ends at a fixed depth below the box's top, however tall the box is. The last
        // colour fills what lies deeper.
        using var shade = Down(box.Top - swing * 1.4f, box.Top + depth, colours);
        using var paint = new SKPaint { IsAntialias = true, Shader = shade };
        canvas.DrawPath(hill, paint);

        // Left open, so that no light line runs down the sides or along the bottom.
        using var rim = Polygon(crest, closed: false);
        using var pen = Pen(White.Fade(0.24f), 5);
        // Cuts off the upper half of the pen's width, so the light lies inside the hill. The clip
        // stays on the canvas, so a caller that paints on must save and restore around this.
        canvas.ClipPath(hill, antialias: true);
        canvas.DrawPath(rim, pen);
    }

    /// <summary>Lighter bands on open land, widening towards the viewer.</summary>
    public static void Bands(SKCanvas canvas, SKRect box, SKColor colour)
    {
        for (var i = 0; i < 8; i++)
        {
            // The power crowds the bands at the top: the fifth of the eight starts at 35 percent
            // of the height, not at half.
            var y = box.Top + box.Height * MathF.Pow(i / 8f, 1.5f);
            var upper = Along(box, part => y + (3 + i) * MathF.Sin(part * MathF.Tau * 3 + i * 1.7f));
            // The gap to the upper edge grows from about 9 units in the first band to 58 in the
            // last. The different wave count makes the thickness vary along it.
            var lower = Along(box, part => y + 9 + i * 7 + (3 + i) * MathF.Sin(part * MathF.Tau * 2 + i * 2.3f));
            // The lower edge is taken backwards so that the outline goes round the band instead of
            // crossing itself.
            canvas.Fill(Polygon([.. upper, .. Enumerable.Reverse(lower)]), [colour]);
        }
    }

    /// <summary>A way trodden bare, with pebbles along its edges.</summary>
    public static void Trodden(SKCanvas canvas, SKRect box, SKColor colour, SKColor pebbles)
    {
        var random = new Random(7);
        // Ovals at least 240 wide stand 80 apart, so the faint colour builds up where they overlap
        // and no gap shows between them.
        for (var x = box.Left; x < box.Right; x += 80)
            canvas.Oval(x + random.Next(30), random.Next(-20, 20), 120 + random.Next(50), 66 + random.Next(26), colour.Fade(0.18f), 12);
        for (var i = 0; i < box.Width / 18; i++)
        {
            // Gives -1 for even and 1 for odd numbers, so the pebbles alternate between the upper
            // and the lower edge. Those below come out larger, as they are nearer.
            var side = i % 2 * 2 - 1;
            var x = box.Left + random.NextSingle() * box.Width;
            var y = side * (box.Bottom - random.Next(34));
            var radius = 3.3f + random.NextSingle() * 4 + side * 0.8f;
            canvas.Oval(x + 1, y + radius * 0.4f, radius * 1.1f, radius * 0.6f, pebbles);
            canvas.Oval(x, y, radius, radius * 0.5f, White.Fade(0.66f));
        }
    }

    /// <summary>Worn paving, with more stones missing towards its edges.</summary>
    public static void Paving(SKCanvas canvas, SKRect box, Ramp tone)
    {
        var random = new Random(5);
        // Rows get taller towards the viewer: 17, 18.6, 20.2 and so on.
        for (float y = box.Top, height = 17; y < box.Bottom; y += height, height += 1.6f)
        {
            // A stone is about 2.7 times as wide as its row is high: 1000 units at height 17 give
            // 21. The width is then worked out again so that a whole number of stones fills the
            // row.
            var stones = (int)(box.Width / height / 2.7f);
            var width = box.Width / stones;
            // Moves the row by up to one stone, so that joints do not line up. The last stone may
            // hang over the right side.
            var shift = random.NextSingle();
            for (var i = 0; i < stones; i++)
            {
                // The chance that a stone is missing rises from 20 percent at y = 0 to 75 percent
                // at the box's lower edge.
                if (random.NextSingle() < 0.2f + 0.55f * MathF.Abs(y) / box.Bottom) continue;
                var left = box.Left + (i + shift) * width;
                var slab = SKRect.Create(left, y + random.Next(5), width * (0.74f + random.NextSingle() * 0.16f), height - 5);
                // The same shape, 3 units longer, shows below the slab as its thickness.
                canvas.Box(slab with { Bottom = slab.Bottom + 3 }, height * 0.42f, tone.Lip.Fade(0.55f));
                canvas.Box(slab, height * 0.42f, random.Next(3) == 0 ? tone.Main : tone.Light, tone.Main);
            }
        }
    }

    /// <summary>Dripstones along the box's upper edge.</summary>
    public static void Drips(SKCanvas canvas, SKRect box, SKColor[] colours, int count = 12, int seed = 1)
    {
        var random = new Random(seed);
        var shift = random.NextSingle();
        for (var i = 0; i < count; i++)
        {
            var before = canvas.Save();
            canvas.Translate(box.Left + (i + shift) * box.Width / count, box.Top - 6);
            // The path is about 100 units long, so the drips reach from half to the whole of the
            // box's height. Width and height scale apart, which At cannot do.
            canvas.Scale(0.7f + random.NextSingle() * 0.6f, box.Height / 100 * (0.5f + random.NextSingle() * 0.5f));
            canvas.Fill("M-64 0 Q-24 44 -7 97 Q0 103 7 97 Q28 44 64 0 Z", colours);
            canvas.RestoreToCount(before);
        }
    }

    /// <summary>Long slanted light from the origin.</summary>
    public static void Beams(SKCanvas canvas, SKRect box, SKColor colour)
    {
        using var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 14);
        // The light is gone at 860, short of the rays' ends at 960, so those ends are not seen.
        using var light = SKShader.CreateRadialGradient(default, 860, [colour.Fade(0.28f), colour.Fade(0)], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = light, MaskFilter = soft, BlendMode = SKBlendMode.Screen };
        for (var i = 0; i < 6; i++)
        {
            // Each ray is 0.14 radians wide, and the last ends at 2.74, less than half a turn, so
            // they all point downwards.
            using var ray = Polygon([default, Polar(0.5f + i * 0.42f, 960), Polar(0.64f + i * 0.42f, 960)]);
            canvas.DrawPath(ray, paint);
        }
    }

    public static void Grass(SKCanvas canvas, SKRect box, SKColor[] colours, int count = 200, int seed = 1) =>
        Strew(canvas, box, count, seed, random =>
        {
            using var pen = Pen(colours[random.Next(colours.Length)].Fade(0.5f), 2.4f);
            // Three blades from one root, with tips at (-5, -6), (0, -9) and (5, -6).
            for (var blade = -1; blade <= 1; blade++) canvas.DrawLine(0, 0, blade * 5, Math.Abs(blade) * 3 - 9, pen);
        });

    public static void Flowers(SKCanvas canvas, SKRect box, SKColor[] colours, int count = 70, int seed = 2) =>
        Strew(canvas, box, count, seed, random =>
        {
            var colour = colours[random.Next(colours.Length)];
            // The step of 1.257 is a fifth of a turn, and the smaller reach in y makes the flower
            // look tilted.
            for (var petal = 0; petal < 5; petal++) canvas.Disc(4.2f * MathF.Cos(petal * 1.257f), 3.4f * MathF.Sin(petal * 1.257f), 3, colour);
            canvas.Disc(0, 0, 2.3f, Ramp.Named["sun"].Deep);
        });

    /// <summary>Glints on water, or ripples in sand.</summary>
    public static void Ripples(SKCanvas canvas, SKRect box, SKColor colour, int count = 80, int seed = 3) =>
        Strew(canvas, box, count, seed, random => canvas.Oval(0, 0, 14 + random.Next(22), 1.5f, colour.Fade(0.3f + random.NextSingle() * 0.5f)));

    /// <summary>Stars, sparkles or, with a glow, fireflies.</summary>
    public static void Twinkle(SKCanvas canvas, SKRect box, SKColor colour, int count = 100, float side = 2, int seed = 4, bool glow = false) =>
        Strew(canvas, box, count, seed, random =>
        {
            var radius = side * (0.5f + random.NextSingle() * 0.7f);
            if (glow) canvas.Haze(0, 0, radius * 7, colour.Fade(0.7f));
            // Without a glow, about one in five is a four-pointed star.
            if (!glow && random.Next(5) == 0) canvas.Fill(StarPath(radius * 3.6f, radius * 0.9f, 4), [colour]);
            else canvas.Disc(0, 0, radius * 0.8f, colour.Fade(0.45f + random.NextSingle() * 0.55f));
        }, perspective: false);

    /// <summary>Another drawing, many times over.</summary>
    public static void Scatter(SKCanvas canvas, SKRect box, int count, Drawing drawing, int seed = 5)
    {
        // Centred on the origin, which Strew moves to each place, and in the drawing's own size.
        var own = SKRect.Create(-drawing.Size.Width / 2, -drawing.Size.Height / 2, drawing.Size.Width, drawing.Size.Height);
        Strew(canvas, box, count, seed, _ => Use(canvas, own, drawing));
    }

    /// <summary>Paints something at places all over the box, from the back to the front, where it is larger.</summary>
    static void Strew(SKCanvas canvas, SKRect box, int count, int seed, Action<Random> paint, bool perspective = true)
    {
        var random = new Random(seed);
        for (var i = 0; i < count; i++)
        {
            // Only x is left to chance. The depth goes down in even steps, so later things lie in
            // front: a count of 4 gives 0.125 to 0.875, and scales from 0.675 to 1.425.
            var near = (i + 0.5f) / count;
            var x = box.Left + random.NextSingle() * box.Width;
            canvas.At(x, box.Top + near * box.Height, perspective ? 0.55f + near : 1, 0, () => paint(random));
        }
    }

    /// <summary>
    /// 201 points, both ends included, so the height is asked for at exactly 0 and 1.
    /// </summary>
    static SKPoint[] Along(SKRect box, Func<float, float> height) =>
        [.. Enumerable.Range(0, 201).Select(i => new SKPoint(box.Left + box.Width * i / 200, height(i / 200f)))];
}
