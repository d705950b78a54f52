/*
 * Gives callers a view of one bundle, so that they needn't name it with each lookup.
 * LocalizerContext builds the full key in get and leaves translation and tokens to the ILocalizer
 * it was created with. Prefix, suffix and separator are mutable state that affects later get calls
 * until reset.
 */
namespace Pembra;

public interface ILocalizerContext
{
    string separator { get; set; }
    string? suffix { get; set; }
    string? prefix { get; set; }

    string get(string key, Dictionary<string, object?>? replacements = null);
    LocalizerToken token(string key, string? attributes, int count);
    LocalizerToken pluralize(string key, int count);
    LocalizerToken name(object value, string gender);
    void reset();
}

/// <summary>Looks up keys of one bundle that share a prefix or a suffix.</summary>
public class LocalizerContext(ILocalizer localizer, string context) : ILocalizerContext
{
    public string separator { get; set; } = "_";
    public string? suffix { get; set; }
    public string? prefix { get; set; }

    public string get(string key, Dictionary<string, object?>? replacements = null)
    {
        // With prefix "btn" and suffix "short", "ok" becomes "btn_ok_short". An empty part adds no
        // separator.
        if (!string.IsNullOrEmpty(prefix)) key = prefix + separator + key;
        if (!string.IsNullOrEmpty(suffix)) key += separator + suffix;
        return localizer.Translate(context, key, replacements);
    }

    /// <summary>
    /// Takes the key as given: prefix and suffix apply to get alone.
    /// </summary>
    public LocalizerToken token(string key, string? attributes, int count) => localizer.CreateToken(context, key, attributes, count);

    public LocalizerToken pluralize(string key, int count) => token(key, "", count);

    public LocalizerToken name(object value, string gender) => localizer.CreateName(value, gender);

    public void reset()
    {
        // Restores the starting values, separator included.
        prefix = suffix = null;
        separator = "_";
    }
}
