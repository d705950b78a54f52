namespace Pembra;

/// <summary>The texts of the player's language, by bundle and key.</summary>
public static class VLoc
{
    public const string MASC = "masc", FEM = "fem", DEFAULT_GENDER = MASC;
    public const int NO_COUNT = int.MinValue;

    static readonly DefaultLocalizer withoutTexts = new(new StringPackage());

    public static ILocalizer? instance;
    public static Action? LocaleChanged;

    public static ILocale? Locale => Localizer.Locale;

    static ILocalizer Localizer => instance ?? withoutTexts;

    /// <summary>The text with its placeholders filled. A missing key gives the empty text, a missing bundle the key.</summary>
    public static string T(string pkg, string? key, Dictionary<string, object?>? replacements = null) =>
        Localizer.Translate(pkg, key, replacements);

    /// <summary>Like <see cref="T"/>, with the replacements as name, value, name, value.</summary>
    public static string T2(string pkg, string? key, params object?[]? replacements)
    {
        if (replacements is not { Length: > 0 }) return T(pkg, key);
        if (replacements.Length % 2 != 0)
            throw new ArgumentException("'replacements' parameter should contain an even number of elements.");

        var map = new Dictionary<string, object?>();
        for (int i = 0; i < replacements.Length; i += 2)
        {
            if (replacements[i] is not string name) throw new ArgumentException("'replacements' parameter contains an invalid key type.");
            map[name] = replacements[i + 1];
        }
        return T(pkg, key, map);
    }

    public static ICollection<string> KeysOfPackage(string pkg) => Localizer.KeysOfPackage(pkg);

    public static bool Exists(string pkg, string? key) => Localizer.Exists(pkg, key);

    public static LocalizerToken TK(string pkg, string key, string? attributes = null, int count = NO_COUNT) =>
        Localizer.CreateToken(pkg, key, attributes, count);

    public static LocalizerToken TN(object name, string gender = DEFAULT_GENDER) => Localizer.CreateName(name, gender);

    public static LocalizerToken TS(string gender = DEFAULT_GENDER) => Localizer.CreateSilent(gender);
}
