using System.Collections.Concurrent;
using System.Text;
using SkiaSharp;

namespace Pembra.Content;

/// <summary>Takes the game's four faces from their packages.</summary>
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

    public override Phase Phase => Phase.Art;

    public static IEnumerable<(string Font, string File)> Licences =>
        Faces.Select(face => (face.Value.Package, InPackage(face.Key, "LICENSE_FONT")));

    /// <summary>The source of a face, for bakers that paint words.</summary>
    public static string FileOf(string face) => InPackage(face, Faces[face].File);

    public static SKFont FontOf(string face) => new(Typefaces.GetOrAdd(face, name => SKTypeface.FromFile(FileOf(name))), 100);

    /// <summary>Whether the game can show a character: one of the faces has it, or it needs none.</summary>
    public static bool Draws(Rune character) =>
        Drawn.GetOrAdd(character, _ => TextLayout.IsUnseen(character) || Faces.Keys.Any(face => Has(face, character)));

    public override IEnumerable<Job> Jobs(Workshop shop) => Faces.Keys.Select(face => Job.Copy(FileOf(face), $"builtin/Fonts/{face}.ttf"));

    static bool Has(string face, Rune character)
    {
        using var font = FontOf(face);
        return font.ContainsGlyph(character.Value);
    }

    static string InPackage(string face, string file) => NpmPackages.PathOf($"@expo-google-fonts/{Faces[face].Package}/{file}");
}
