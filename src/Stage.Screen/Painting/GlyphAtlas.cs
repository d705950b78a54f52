using SkiaSharp;

namespace Stage.Screen;

/// <summary>Where a glyph lies on the atlas, and its top left corner seen from the pen, in pixels.</summary>
readonly record struct Glyph(SKRect Part, Vector2 Offset);

/// <summary>The glyphs in use, each drawn when first asked for. A full atlas starts afresh, the first time at twice the height.</summary>
sealed class GlyphAtlas(Batch batch) : IDisposable
{
    const int Width = 2048, Least = 1024, Most = 2048;

    /// <summary>Small glyphs are kept for this many pen positions within a pixel, which makes them both sharp and evenly spaced.</summary>
    public const int Phases = 3;

    readonly Dictionary<(Face Face, long Look), Glyph> glyphs = [];
    readonly SKPaint paint = new() { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round };
    int x, y, rowHeight;

    public GpuTexture Texture { get; private set; } = new(batch.GL, Width, Least, grey: true);

    /// <param name="size">The font size in pixels.</param>
    /// <param name="swell">Pixels added all round: the outline that is laid beneath the glyph, or boldness.</param>
    public Glyph Get(Letter letter, float size, float swell, int phase)
    {
        int sizeQuarters = (int)(size * 4 + 0.5f), swellQuarters = (int)(swell * 4 + 0.5f);
        var key = (letter.Face, letter.Glyph | (long)sizeQuarters << 16 | (long)swellQuarters << 32 | (long)phase << 48);
        if (glyphs.TryGetValue(key, out var glyph)) return glyph;
        glyph = Draw(letter, sizeQuarters / 4f, swellQuarters / 4f, (float)phase / Phases);
        return glyphs[key] = glyph;
    }

    public void Dispose()
    {
        Texture.Dispose();
        paint.Dispose();
    }

    Glyph Draw(Letter letter, float size, float swell, float shift)
    {
        using var font = letter.Face.NewFont(size);
        using var path = font.GetGlyphPath(letter.Glyph);
        if (path is null || path.IsEmpty) return default;

        // The clear margin keeps neighbours, and what the atlas held before, from showing at the edges.
        var box = SKRectI.Ceiling(SKRect.Inflate(path.Bounds, swell + 2, swell + 1), outwards: true);
        using var pixels = new SKBitmap(new SKImageInfo(box.Width, box.Height, SKColorType.Alpha8, SKAlphaType.Premul));
        using var canvas = new SKCanvas(pixels);
        canvas.Clear();
        canvas.Translate(shift - box.Left, -box.Top);
        paint.Style = SKPaintStyle.Fill;
        canvas.DrawPath(path, paint);
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = 2 * swell;
        if (swell > 0) canvas.DrawPath(path, paint);

        MakeRoom(box.Width, box.Height);
        Texture.Write(pixels, x, y);
        var part = SKRect.Create(x + 0.5f, y + 0.5f, box.Width - 1, box.Height - 1);
        x += box.Width;
        rowHeight = Math.Max(rowHeight, box.Height);
        return new(part, new(box.Left + 0.5f, box.Top + 0.5f));
    }

    void MakeRoom(int width, int height)
    {
        if (x + width > Width)
        {
            x = 0;
            y += rowHeight;
            rowHeight = 0;
        }
        if (y + height <= Texture.Height) return;
        batch.Flush();
        if (Texture.Height < Most)
        {
            Texture.Dispose();
            Texture = new(batch.GL, Width, Most, grey: true);
        }
        glyphs.Clear();
        x = 0;
        y = 0;
        rowHeight = 0;
    }
}
