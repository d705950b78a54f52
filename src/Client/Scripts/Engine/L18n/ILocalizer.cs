/*
 * The contract for text lookup that DefaultLocalizer fulfils: Translate turns a package name, key
 * and replacements into text, and the Create methods build tokens for use among those
 * replacements.
 */
namespace Pembra;

public interface ILocalizer
{
    ILocale? Locale { get; }
    string? LocaleCode { get; }
    string? Language { get; }
    bool LocaleIsRtl { get; }

    string Translate(string pkg, string? key, Dictionary<string, object?>? replacements = null);
    LocalizerToken CreateToken(string pkg, string key, string? attributes, int count);
    LocalizerToken CreateName(object name, string gender);
    LocalizerToken CreateSilent(string gender);
    bool Exists(string pkg, string? key);
    ILocalizerContext Context(string value);
    ICollection<string> KeysOfPackage(string pkg);
}
