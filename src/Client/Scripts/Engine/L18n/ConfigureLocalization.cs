/*
 * Writes text overrides into a string package and makes a localizer over it the current one. The
 * package itself is changed, and overrides for a bundle it lacks are skipped.
 */
namespace Pembra;

/// <summary>Installs a package as the one that <see cref="VLoc"/> reads.</summary>
public static class ConfigureLocalization
{
    public static ILocalizer? Execute(string? localeCode, StringPackage? stringData,
        Dictionary<string, Dictionary<string, string>>? overrides = null)
    {
        if (string.IsNullOrEmpty(localeCode))
            throw new ArgumentException("Could not configure localization strings, localeCode must be provided.");
        // Without a package the localizer installed earlier stays in use.
        if (stringData is null) return null;

        foreach (var (name, texts) in overrides ?? [])
        {
            if (stringData.GetBundle(name) is not { } bundle) continue;
            foreach (var (key, text) in texts) bundle.strings[key] = text;
        }
        return VLoc.instance = new DefaultLocalizer(stringData);
    }
}
