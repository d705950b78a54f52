using System.Text;
using SkiaSharp;
using static Pembra.Content.Paintbrush;

namespace Pembra.Content;

// Words that are pictures: logos and banners.
static partial class Painters
{
    /// <summary>Kept free round the words: what touches the edge of its picture looks cut off.</summary>
    const float Spare = 1;

    /// <summary>
    /// One line, as large as fits, in the middle or on the left. Line is the outline's share of the height.
    /// Even phrases get western letters of one size, whether or not any of them reaches below the line.
    /// </summary>
    public static void Words(SKCanvas canvas, SKRect box, string text, SKColor[] colours, SKColor? edge = null, float line = 0.11f,
        string face = "Rounded", bool left = false, bool even = false)
    {
        using var font = FontBaker.FontOf(face);
        var path = font.GetTextPath(text);
        var bounds = path.TightBounds;
        var height = bounds.Height;
        if (even && text.Any(char.IsAsciiLetter)) height = MathF.Max(height, font.GetTextPath("Ag").TightBounds.Height);
        box = box.Inset(Spare);
        var outline = box.Height * line;
        var scale = MathF.Min((box.Width - 2 * outline) / bounds.Width, (box.Height - 2.6f * outline) / height);
        path.Transform(SKMatrix.CreateTranslation(-bounds.MidX, -bounds.MidY).PostConcat(SKMatrix.CreateScale(scale, scale)));
        if (left) canvas.Translate(box.Left + outline + bounds.Width * scale / 2, 0);
        outline = MathF.Min(outline, 18 * scale);
        canvas.At(0, outline * 0.3f, 1, 0, () => canvas.Fill(new SKPath(path), [edge ?? Ink], edge ?? Ink, outline));
        canvas.Translate(0, -outline * 0.3f);
        canvas.Fill(path, colours, edge ?? Ink, outline);
    }

    /// <summary>Plump toy letters that dance, each in the next tone, on a white sticker.</summary>
    public static void Letters(SKCanvas canvas, SKRect box, string text, Ramp[] tones, string face = "Rounded")
    {
        const float Gap = 2, Sticker = 11.5f, Drop = 4, UsualHeight = 124;
        var (swell, lip) = Ascii.IsValid(text) ? (3f, 4f) : (0.3f, 2f); // eastern letters would clog
        using var font = FontBaker.FontOf(face);
        var widths = text.Select(letter => font.MeasureText($"{letter}") + Gap).ToArray();

        // A picture of one letter stands beside its neighbours, so all are of one size unless they reach further than usual.
        var drawn = SKRect.Create(0, -UsualHeight / 2, 0, UsualHeight);
        for (var i = 0; i < text.Length; i++)
        {
            using var path = LetterPath(i);
            path.Transform(PlaceOf(i));
            var reach = SKRect.Inflate(path.TightBounds, Sticker, Sticker);
            drawn = SKRect.Union(drawn, reach with { Bottom = reach.Bottom + Drop });
        }
        box = box.Inset(Spare);
        canvas.Scale(MathF.Min(box.Width / drawn.Width, box.Height / drawn.Height));
        canvas.Translate(-drawn.MidX, -drawn.MidY);

        EachLetter((path, _) => Plump(path, Drop, [White], Sticker));
        EachLetter((path, _) => Plump(path, 0, [White], Sticker));
        EachLetter((path, _) => Plump(path, 4.5f, [Ink], 7));
        EachLetter((path, tone) =>
        {
            Plump(path, 0, [Ink], 7);
            Plump(path, lip, [tone.Lip], swell);
            Plump(path, 0, tone.Shades, swell);
            using var inside = new SKPath(path);
            canvas.ClipPath(inside, antialias: true);
            canvas.Oval(-8, path.TightBounds.Top, 44, 17, White.Fade(0.4f));
        });

        SKPath LetterPath(int index) => font.GetTextPath($"{text[index]}", new SKPoint(-widths[index] / 2, 34));

        SKMatrix PlaceOf(int index)
        {
            var x = widths[..index].Sum() + widths[index] / 2 - widths.Sum() / 2;
            return SKMatrix.CreateRotationDegrees(index % 2 * 9 - 5).PostConcat(SKMatrix.CreateTranslation(x, index % 2 * 5 - 3));
        }

        void EachLetter(Action<SKPath, Ramp> paint)
        {
            for (var i = 0; i < text.Length; i++)
            {
                using var path = LetterPath(i);
                using var letter = new SKAutoCanvasRestore(canvas);
                canvas.Concat(PlaceOf(i));
                paint(path, tones[i % tones.Length]);
            }
        }

        void Plump(SKPath path, float drop, SKColor[] colours, float grown)
        {
            using var shader = Down(path.TightBounds.Top, path.TightBounds.Bottom, colours);
            using var pen = Pen(White, 2 * grown);
            pen.Shader = shader;
            pen.Style = SKPaintStyle.StrokeAndFill;
            canvas.At(0, drop, 1, 0, () => canvas.DrawPath(path, pen));
        }
    }
}
