using SkiaSharp;

namespace Stage;

/// <summary>A character as one face draws it. The advance is a share of the font size.</summary>
public readonly record struct Letter(Face Face, ushort Glyph, float Advance)
{
    public bool IsMissing => Glyph == 0;
}

/// <summary>One font file. It is mapped into memory when the first letter is asked of it.</summary>
public sealed class Face(string name)
{
    const float ProbeSize = 256;

    readonly Dictionary<int, Letter> letters = [];
    SKFont? probe;

    /// <summary>Added all round its letters, as a share of their size, where they would look thin beside the others.</summary>
    public float ExtraWeight { get; init; }

    /// <summary>The same for its bold letters. A heavy face has little room left inside them.</summary>
    public float BoldWeight { get; init; } = 0.025f;

    /// <summary>How much of a text's outline its letters take; many strokes clog under a whole one.</summary>
    public float OutlineShare { get; init; } = 1;

    public SKTypeface Typeface => field ??= Open();

    public Letter Find(int character)
    {
        if (letters.TryGetValue(character, out var letter)) return letter;
        probe ??= NewFont(ProbeSize);
        ushort glyph = probe.GetGlyph(character);
        float advance = 0;
        probe.GetGlyphWidths(new ReadOnlySpan<ushort>(in glyph), new Span<float>(ref advance), default);
        return letters[character] = new(this, glyph, advance / ProbeSize);
    }

    /// <summary>Unhinted, so that a text is equally wide on every screen and on none.</summary>
    public SKFont NewFont(float size) => new(Typeface, size) { Subpixel = true, LinearMetrics = true, Hinting = SKFontHinting.None };

    SKTypeface Open()
    {
        string file = Path.Join(Folders.BuiltIn, "Fonts", name + ".ttf");
        return SKTypeface.FromFile(file) ?? throw new FileNotFoundException($"Expected a font at {file}: bake the content again");
    }
}
