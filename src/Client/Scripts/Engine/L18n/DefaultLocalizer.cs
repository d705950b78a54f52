/*
 * Turns a bundle name and a key into finished text from one string package. The public Translate
 * calls the private one at depth 0, which hands any text with a brace to Substitute. That fills
 * placeholders through ValueOf and follows references through Referenced, which calls Translate
 * again one level deeper. The Create methods build tokens that can serve as replacement values.
 */
using System.Globalization;
using System.Text;

namespace Pembra;

/// <summary>Looks texts up in a package and fills <c>{name}</c> placeholders and <c>{#bundle#key}</c> references.</summary>
public class DefaultLocalizer(StringPackage strings) : ILocalizer
{
    /// <summary>
    /// References are followed from depths 0 to 7; one met at depth 8 becomes empty text, which
    /// ends a circle.
    /// </summary>
    const int DeepestReference = 8; // texts may refer to each other in a circle
    static readonly string[] kArticles = ["indefinite", "definite"];
    static readonly string[] kGenders = ["masc", "fem", "common", "neuter"];

    public StringPackage Strings => strings;
    public ILocale? Locale => strings.locale;
    public string? LocaleCode => Locale?.Code;
    public string? Language => Locale?.Language;
    public bool LocaleIsRtl => Locale?.IsRtl ?? false;

    public string Translate(string pkg, string? key, Dictionary<string, object?>? replacements = null)
    {
        string text = Translate(pkg, key, replacements, 0);
        // A debug build shows the key in brackets in place of an empty text, so gaps can be seen
        // on screen.
        return text == "" && Debug.isDebugBuild ? $"[{key}]" : text;
    }

    public bool Exists(string pkg, string? key) => key != null && strings.GetBundle(pkg)?.strings.ContainsKey(key) == true;

    public ICollection<string> KeysOfPackage(string pkg) =>
        strings.GetBundle(pkg) is { } bundle ? bundle.strings.Keys : Array.Empty<string>();

    public ILocalizerContext Context(string value) => new LocalizerContext(this, value);

    public LocalizerToken CreateToken(string pkg, string key, string? attributes, int count)
    {
        var token = new LocalizerToken { context = pkg, key = key, count = count };
        // Items must match exactly, without spaces, and unknown ones are ignored: "definite,fem"
        // sets article and gender. A written singular or plural counts only when no count was
        // given.
        foreach (string item in attributes?.Split(',') ?? [])
        {
            if (kArticles.Contains(item)) token.article = item;
            else if (kGenders.Contains(item)) token.gender = item;
            else if (item is "singular" or "plural" && count == VLoc.NO_COUNT) token.plural = item;
        }
        return token;
    }

    public LocalizerToken CreateName(object name, string gender)
    {
        // A token passed in is changed and returned itself, not copied.
        var token = name as LocalizerToken ?? new LocalizerToken { val = name };
        token.gender = gender;
        token.isName = true;
        return token;
    }

    public LocalizerToken CreateSilent(string gender) => CreateName("", gender);

    string Translate(string pkg, string? key, Dictionary<string, object?>? replacements, int depth)
    {
        if (!string.IsNullOrEmpty(key) && !Exists(pkg, key)) Log.Warning($"Text \"{key}\" of the package {pkg} is missing");
        // A missing bundle gives the key back, while a key missing from an existing bundle gives
        // empty text below.
        if (key is null || strings.GetBundle(pkg) is not { } bundle) return key ?? "";
        string text = bundle.strings.GetValueOrDefault(key, "");
        return text.Contains('{') ? Substitute(text, replacements, key, depth) : text;
    }

    /// <summary>
    /// With name = "anna" and n = 3, "{name} won {n}" becomes "Anna won 3": only a value at the
    /// very start of the text gets a capital. Inserted values are not searched for braces again,
    /// and an opening brace that is never closed is copied as it stands.
    /// </summary>
    string Substitute(string text, Dictionary<string, object?>? replacements, string messageKey, int depth)
    {
        var output = new StringBuilder();
        int cursor = 0;
        while (text.IndexOf('{', cursor) is >= 0 and var open && text.IndexOf('}', open) is >= 0 and var close)
        {
            output.Append(text, cursor, open - cursor);
            string name = text[(open + 1)..close].Trim();
            if (name is ['#', _, ..]) output.Append(Referenced(name, messageKey, depth));
            else if (ValueOf(name, replacements) is not { } value) output.Append('{').Append(name).Append('}'); // someone fills it later
            else if (open == 0 && value.Length > 1) output.Append(char.ToUpperInvariant(value[0])).Append(value.AsSpan(1));
            else output.Append(value);
            cursor = close + 1;
        }
        return output.Append(text.AsSpan(cursor)).ToString();
    }

    /// <summary>
    /// "#Items#id" splits into the bundle Items and the word id, which stands for the key of the
    /// text being filled. Replacements are not handed down, so placeholders inside the referenced
    /// text stay in braces.
    /// </summary>
    string Referenced(string name, string messageKey, int depth) =>
        depth < DeepestReference && name.Split('#', StringSplitOptions.RemoveEmptyEntries) is [var bundle, var key]
            ? Translate(bundle, key == "id" ? messageKey : key, null, depth + 1)
            : "";

    /// <summary>
    /// Null means that nobody supplied the name, and the placeholder is kept; a name supplied with
    /// a null value becomes empty text. The two built-in names come first, so replacements can't
    /// override them.
    /// </summary>
    static string? ValueOf(string name, Dictionary<string, object?>? replacements)
    {
        if (name == "nl") return "\n";
        if (name == "zwsp") return "\u200B";
        if (replacements is null || !replacements.TryGetValue(name, out object? value)) return null;
        return value is LocalizerToken token
            ? token.ToString()?.Replace("{nl}", "\n") : Convert.ToString(value, CultureInfo.InvariantCulture);
    }
}
