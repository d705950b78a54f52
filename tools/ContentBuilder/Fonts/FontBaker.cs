using System.Collections.Concurrent;
using System.Text;
using SkiaSharp;

namespace Pembra.Content;

/// <summary>Takes the game's four faces from their packages, cut down to what it draws with.</summary>
public sealed class FontBaker : Baker
{
    static readonly Dictionary<string, (string Package, string File)> Faces = new()
    {
        ["Rounded"] = ("m-plus-rounded-1c", "800ExtraBold/MPLUSRounded1c_800ExtraBold.ttf"),
        ["Korean"] = ("jua", "400Regular/Jua_400Regular.ttf"),
        ["Simplified"] = ("noto-sans-sc", "700Bold/NotoSansSC_700Bold.ttf"),
        ["Traditional"] = ("noto-sans-tc", "700Bold/NotoSansTC_700Bold.ttf"),
    };

    static readonly ConcurrentDictionary<string, SKTypeface> Typefaces = [];
    static readonly ConcurrentDictionary<Rune, bool> Drawn = [];

    /// <summary>The standard set of simplified ideographs; it has no bytes for any other.</summary>
    static readonly Encoding Mainland =
        CodePagesEncodingProvider.Instance.GetEncoding(20936, new EncoderReplacementFallback(""), DecoderFallback.ReplacementFallback)!;

    public override Phase Phase => Phase.Art;

    public static IEnumerable<(string Font, string File)> Licences =>
        Faces.Select(face => (face.Value.Package, InPackage(face.Key, "LICENSE_FONT")));

    /// <summary>The source of a face, for bakers that paint words.</summary>
    public static string FileOf(string face) => InPackage(face, Faces[face].File);

    public static SKFont FontOf(string face) => new(Typefaces.GetOrAdd(face, name => SKTypeface.FromFile(FileOf(name))), 100);

    /// <summary>Whether the game can show a character: one of the faces has it, or it needs none.</summary>
    public static bool Draws(Rune character) =>
        Drawn.GetOrAdd(character, _ => TextLayout.IsUnseen(character) || Faces.Keys.Any(face => Has(face, character.Value)));

    public override IEnumerable<Job> Jobs(Workshop shop) =>
        from face in Faces.Keys
        select new Job(face, output => output.Write($"builtin/Fonts/{face}.ttf", Cut(face)))
        {
            Files = [.. Faces.Keys.Select(FileOf)],
        };

    static byte[] Cut(string face)
    {
        using var font = FontOf(face);
        var kept = Enumerable.Range(0, 0x32000).Where(character => Rune.IsValid(character) && font.ContainsGlyph(character) && Has(face, character));
        return new FontCutter(File.ReadAllBytes(FileOf(face))).Keep([.. kept.Select(character => (character, font.GetGlyph(character)))]);
    }

    // The Chinese faces hold thousands of ideographs that no keyboard offers, and the simplified one all traditional forms again.
    static bool Has(string face, int character) => Contains(face, character) && (face, character) switch
    {
        ("Simplified" or "Traditional", >= 0x3400 and <= 0x4DBF or > 0xFFFF) => false,
        ("Simplified", >= 0x4E00 and <= 0x9FFF) => Mainland.GetByteCount([(char)character]) > 0 || !Contains("Traditional", character),
        _ => true,
    };

    static bool Contains(string face, int character)
    {
        using var font = FontOf(face);
        return font.ContainsGlyph(character);
    }

    static string InPackage(string face, string file) => NpmPackages.PathOf($"@expo-google-fonts/{Faces[face].Package}/{file}");
}
