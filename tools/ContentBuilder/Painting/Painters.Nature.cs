/*
 * Draws lamps, plants, stones and houses around the origin, with up as negative y. Lamp, Heap and
 * House take their measures from the box, while the others have fixed coordinates and get their
 * size from the canvas's transform. Layers go on from back to front: a shadow or haze first, then
 * the body, then the light. Tree builds its crown with Heap, and House gets its door and window
 * from Doorway. Colour lists run from the top of a shape to its bottom.
 */
using SkiaSharp;
using static Pembra.Content.Paintbrush;

namespace Pembra.Content;

// Single things of a landscape. They stand on the origin, and are built from soft heaps in three tones so that all places share one hand.
static partial class Painters
{
    /// <summary>A sun, a moon or any other lamp with its haze.</summary>
    public static void Lamp(SKCanvas canvas, SKRect box, SKColor colour, SKColor haze, float reach = 5)
    {
        // The haze goes first so that the disc stays clear on top of it.
        canvas.Haze(0, 0, box.Radius() * reach, haze.Fade(0.9f));
        canvas.Oval(0, 0, box.Radius(), box.Radius(), colour, box.Radius() * 0.04f);
    }

    /// <summary>A cloud or a bush: dark discs below, the middle tone lifted, light on the crowns. No two places give the same.</summary>
    public static void Heap(SKCanvas canvas, SKRect box, Ramp tone, int count = 12, int seed = 1)
    {
        // Only the vertical offset of the canvas is mixed in, so heaps at different heights differ
        // while copies shifted sideways come out alike. Seed 1 at an offset of 240 gives 317.
        var random = new Random(seed * 77 + (int)MathF.Round(canvas.TotalMatrix.TransY));
        // Half the side of a square with the box's area: the crown of a tree, 148 by 124, gives
        // about 68.
        var size = MathF.Sqrt(box.Width * box.Height) / 2;
        var lift = size * 0.09f;
        var discs = new List<Vector3> { new(0, 0, size * 0.62f) };
        for (var i = 1; i < count; i++)
        {
            // Number 0 is the disc in the middle, so the others go round from 1. Right and Bottom
            // serve as half the width and height, which needs a box centred on the origin.
            var spot = Polar(i * MathF.Tau / count, 0.35f + random.NextSingle() * 0.4f);
            discs.Add(new(spot.X * box.Right, spot.Y * box.Bottom, size * (0.34f + random.NextSingle() * 0.2f)));
        }
        // One whole pass for each tone. Disc by disc, the dark of a later one would cover the
        // middle tone of its neighbours.
        foreach (var disc in discs) canvas.Disc(disc.X, disc.Y + lift, disc.Z, tone.Deep);
        foreach (var disc in discs) canvas.Disc(disc.X - lift * 0.5f, disc.Y - lift * 0.6f, disc.Z * 0.9f, tone.Main);

        // All crowns go into one path, so that the translucent light is laid on once and does not
        // add up where they overlap.
        using var crowns = new SKPathBuilder();
        // Leaves out the discs whose centre lies in the lower part, which get no light.
        foreach (var disc in discs.Where(disc => disc.Y <= box.Bottom * 0.1f))
            crowns.AddCircle(disc.X - lift * 1.1f, disc.Y - lift * 1.7f, disc.Z * 0.58f, SKPathDirection.Clockwise);
        using var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, lift * 0.4f);
        using var light = new SKPaint { IsAntialias = true, Color = tone.Light.Fade(0.84f), MaskFilter = soft };
        using var tops = crowns.Detach();
        canvas.DrawPath(tops, light);
    }

    public static void Tree(SKCanvas canvas, SKRect box, Ramp leaves, SKColor? bark = null)
    {
        var wood = Ramp.Named["wood"];
        canvas.Oval(8, 2, 62, 12, leaves.Lip.Mix(Ink, 0.5f).Fade(0.25f), 3);
        // A given bark replaces both shades, the lower one being the same colour mixed with ink.
        canvas.Fill("M-15 6 Q-5 -30 -8 -90 L9 -90 Q6 -30 19 6 Q2 11 -15 6 Z", bark ?? wood.Main, bark?.Mix(Ink, 0.4f) ?? wood.Lip);
        // The crown reaches from about -182 to -58 and hides the trunk's end at -90. Heap sees
        // this shift in its seed, and the canvas keeps it after the return.
        canvas.Translate(0, -120);
        Heap(canvas, new SKRect(-74, -62, 74, 62), leaves, 11);
    }

    public static void Pine(SKCanvas canvas, SKRect box, Ramp leaves)
    {
        canvas.Oval(6, 2, 50, 10, Ink.Fade(0.2f), 3);
        canvas.Box(new SKRect(-9, -40, 9, 4), 4, leaves.Lip);
        // From the bottom up, at -28, -74 and -120 with scales 1, 0.8 and 0.6, so each tier covers
        // the tip of the one below.
        for (var tier = 0; tier < 3; tier++)
        {
            canvas.At(0, -28 - tier * 46, 1 - tier * 0.2f, 0, () =>
            {
                canvas.Fill("M0 -96 Q26 -36 62 -8 Q48 8 30 0 Q0 16 -30 0 Q-48 8 -62 -8 Q-26 -36 0 -96 Z", leaves.Main, leaves.Deep);
                canvas.Fill("M0 -96 Q-2 -50 -16 -14 Q-36 -6 -54 -14 Q-24 -40 0 -96 Z", leaves.Light, leaves.Main);
            });
        }
    }

    public static void Palm(SKCanvas canvas, SKRect box, Ramp leaves)
    {
        var wood = Ramp.Named["wood"];
        canvas.Oval(10, 2, 70, 12, wood.Deep.Fade(0.3f), 4);
        // The trunk leans to the right and ends near (70, -190), where the fronds are attached.
        canvas.Fill("M-14 4 Q4 -110 60 -196 L80 -186 Q30 -100 16 6 Z", wood.Light, wood.Deep);
        // The order is that of painting: four dark fronds at the back, three in the middle tone,
        // then two light ones in front.
        foreach (var (index, turn) in new[] { -18, 52, 128, 196, 8, 84, 162, -48, 228 }.Index())
        {
            const string Frond = "M0 -4 Q60 -44 128 6 Q112 4 104 16 Q92 6 82 18 Q70 4 58 16 Q48 2 34 12 Q20 2 0 8 Z";
            canvas.At(70, -192, 1, turn, () => canvas.Fill(Frond, index < 4 ? leaves.Deep : index < 7 ? leaves.Main : leaves.Light, leaves.Deep));
        }
        // Painted last, to cover the point where the fronds meet.
        canvas.Disc(62, -184, 11, wood.Lip);
        canvas.Disc(82, -180, 11, wood.Deep);
    }

    public static void Crystal(SKCanvas canvas, SKRect box, Ramp tone)
    {
        canvas.Haze(0, -40, 140, tone.Main.Fade(0.5f));
        // Each one leans to the side on which it stands. The tallest comes third, in front of the
        // first two, with a small one before it.
        foreach (var (turn, x, size) in new[] { (-34f, -26f, 0.62f), (30, 28, 0.7f), (-12, -8, 1), (14, 14, 0.55f) })
        {
            canvas.At(x, 0, size, turn, () =>
            {
                canvas.Fill("M-20 6 L-22 -70 L0 -112 L22 -70 L20 6 Z", tone.Main, tone.Lip);
                // Covers only the left part of the body, which then reads as the lit face.
                canvas.Fill("M-20 6 L-22 -70 L0 -112 L-4 -62 L-3 6 Z", White, tone.Light, tone.Main);
            });
        }
    }

    public static void Rock(SKCanvas canvas, SKRect box, Ramp tone)
    {
        canvas.Oval(2, 6, 23, 8, tone.Lip.Fade(0.4f), 1.6f);
        canvas.Fill("M-20 6 Q-21 -6 -11 -12 Q-2 -17 8 -12 Q20 -7 20 6 Q12 10 0 10 Q-14 10 -20 6 Z", tone.Main, tone.Deep);
        canvas.Fill("M-16 0 Q-16 -8 -9 -11 Q-2 -15 6 -11 Q10 -9 10 -6 Q2 -9 -4 -5 Q-12 -1 -16 0 Z", tone.Light, tone.Main);
    }

    public static void Toadstools(SKCanvas canvas, SKRect box, Ramp cap, bool glow = false)
    {
        var stem = Ramp.Named["paper"];
        if (glow) canvas.Haze(0, -14, 52, cap.Main.Fade(0.7f));
        foreach (var (x, size) in new[] { (-15f, 0.62f), (14, 0.72f), (0, 1) })
        {
            // The place is also the turn in degrees, so the one at -15 leans 15 degrees to the
            // left and the large one in the middle stands straight.
            canvas.At(x, 0, size, x, () =>
            {
                canvas.Fill("M-5 0 L-4 -18 L4 -18 L5 0 Q0 3 -5 0 Z", stem.Lip, stem.Main);
                canvas.Fill("M-17 -15 Q-15 -34 0 -35 Q15 -34 17 -15 Q0 -9 -17 -15 Z", cap.Shades);
                canvas.Disc(-5, -25, 3.4f, stem.Main);
                canvas.Disc(6, -21, 2.6f, stem.Main);
            });
        }
    }

    /// <summary>A house or, tall and narrow, a tower: the box is its wall.</summary>
    public static void House(SKCanvas canvas, SKRect box, Ramp wall, Ramp roof, SKColor? windows = null, bool tower = false)
    {
        // Right is half the width and the wall stands on y = 0, so the box has to be centred
        // sideways, and only its height counts.
        var half = box.Right;
        var height = box.Height;
        canvas.Box(new SKRect(-half, -height, half, 0), 4, wall.Main, wall.Deep);
        canvas.Box(new SKRect(half * 0.55f, -height, half, 0), 4, wall.Lip.Fade(0.35f));
        // The roof is drawn for a wall of 50 units to either side: at a half width of 100 it is
        // doubled, and its eaves at 66 reach 132. It sits 3 units low to leave no gap.
        canvas.At(0, -height + 3, half / 50, 0, () =>
        {
            if (tower) canvas.Fill("M-70 0 Q-16 -40 0 -120 Q16 -40 70 0 Q0 16 -70 0 Z", roof.Shades);
            else
            {
                // The chimney comes before the roof, which hides its foot.
                canvas.Box(new SKRect(18, -66, 34, -20), 3, wall.Deep, wall.Lip);
                canvas.Fill("M-66 4 Q-56 -46 -14 -58 L14 -58 Q56 -46 66 4 Q55 14 44 4 Q33 14 22 4 Q11 14 0 4"
                    + " Q-11 14 -22 4 Q-33 14 -44 4 Q-55 14 -66 4 Z", roof.Shades);
            }
        });
        var glass = windows ?? wall.Lip.Mix(Ink, 0.4f);
        // A tower has one window, two thirds up, and no door. A house scales its doorway by width
        // alone, however high the wall is.
        if (tower) canvas.Oval(0, -height * 0.66f, half * 0.26f, half * 0.4f, glass);
        else canvas.At(0, 0, half / 50, 0, () => Doorway(canvas, glass));
    }

    /// <summary>
    /// Drawn for a wall that is 50 units wide to either side of the origin.
    /// </summary>
    static void Doorway(SKCanvas canvas, SKColor glass)
    {
        var wood = Ramp.Named["wood"];
        canvas.Fill("M-34 0 V-28 A13 13 0 0 1 -8 -28 V0 Z", wood.Main, wood.Deep);
        canvas.Disc(-13, -16, 2, Ramp.Named["sun"].Light);
        // The larger dark disc is the frame round the glass. The bars come last and cross at its
        // centre, (20, -28).
        canvas.Disc(20, -28, 13, wood.Deep);
        canvas.Disc(20, -28, 10, glass);
        canvas.Fill("M19 -39 h2 v22 h-2 Z M9 -29 h22 v2 h-22 Z", wood.Deep);
    }
}
