using System.Text;
using SkiaSharp;
using static Pembra.Content.Paintbrush;

namespace Pembra.Content;

// Words that are pictures: logos and banners.
static partial class Painters
{
    /// <summary>One line, as large as fits, in the middle or on the left. Line is the outline's share of the height.</summary>
    public static void Words(SKCanvas canvas, SKRect box, string text, SKColor[] colours, SKColor? edge = null, float line = 0.11f,
        string face = "Rounded", bool left = false)
    {
        using var font = FontBaker.FontOf(face);
        var path = font.GetTextPath(text);
        var bounds = path.TightBounds;
        var outline = box.Height * line;
        var scale = MathF.Min((box.Width - 2 * outline) / bounds.Width, (box.Height - 2.6f * outline) / bounds.Height);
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
        const float Gap = 2, Margin = 14;
        var (swell, lip, height) = Ascii.IsValid(text) ? (3f, 4f, 124) : (0.3f, 2f, 140); // eastern letters are taller and would clog
        using var font = FontBaker.FontOf(face);
        var widths = text.Select(letter => font.MeasureText($"{letter}") + Gap).ToArray();
        canvas.Scale(MathF.Min(box.Width / (widths.Sum() + 2 * Margin), box.Height / height));

        EachLetter((path, _) => Plump(path, 4, [White], 11.5f));
        EachLetter((path, _) => Plump(path, 0, [White], 11.5f));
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

        void EachLetter(Action<SKPath, Ramp> paint)
        {
            for (var i = 0; i < text.Length; i++)
            {
                using var path = font.GetTextPath($"{text[i]}", new SKPoint(-widths[i] / 2, 34));
                var x = widths[..i].Sum() + widths[i] / 2 - widths.Sum() / 2;
                canvas.At(x, i % 2 * 5 - 3, 1, i % 2 * 9 - 5, () => paint(path, tones[i % tones.Length]));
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
