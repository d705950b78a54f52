namespace Pembra;

/// <summary>The texts of one subject, by key. Keys are case-sensitive, the bundle's name is not.</summary>
public class StringBundle(string name, Dictionary<string, string>? strings = null)
{
    public readonly string name = name.ToLowerInvariant();
    public readonly Dictionary<string, string> strings = strings ?? [];
}

/// <summary>All texts of one language.</summary>
public class StringPackage
{
    public ILocale? locale;
    public readonly Dictionary<string, StringBundle> bundles = new(StringComparer.OrdinalIgnoreCase);

    public StringBundle? GetBundle(string? bundleName) => bundleName is null ? null : bundles.GetValueOrDefault(bundleName);
}
