/*
 * Turns the JSON text of a package into a StringPackage with its locale and bundles. Deserialize
 * skips tables it can't use but throws on a bad locale code or a repeated bundle, so callers get a
 * whole package or an exception.
 */
using System.Globalization;

namespace Pembra;

public interface IStringPackageSerializer
{
    object? Serialize(StringPackage inputPackage);
    StringPackage? Deserialize(object? input);
}

/// <summary>Reads a package file: <c>{"locale": "en_US", "bundles": {"dialog": {"strings": {"btn_ok": "OK"}}}}</c>.</summary>
public class StringJSONSerializer : IStringPackageSerializer
{
    /// <summary>The client writes no packages.</summary>
    public object? Serialize(StringPackage inputPackage) => null;

    public StringPackage? Deserialize(object? input)
    {
        // Anything but a string gives null, which a merge treats as nothing to add.
        if (input is not string text) return null;

        var file = JsonUtils.JsonToDictionary(text);
        var package = new StringPackage();
        // The locale is optional. Only its first five characters count, so "en_US_x" gives
        // "en_US"; a shorter code throws.
        if (file.GetValueOrDefault("locale") is string code)
            package.locale = new StringLocale(code.Length >= 5 ? code[..5] : throw new FormatException($"\"{code}\" is no locale code."));

        // Without a bundles table the package is simply empty.
        foreach (var (name, value) in DictionaryUtils.ConvertToDictionary(file.GetValueOrDefault("bundles")) ?? [])
        {
            if (value is not Dictionary<string, object?> table) continue;
            if (table.GetValueOrDefault("strings") is not Dictionary<string, object?> strings)
            {
                Log.Warning("Junk bundle table: " + name);
                continue;
            }
            var bundle = new StringBundle(name, strings.ToDictionary(entry => entry.Key, entry => TextOf(entry.Value)));
            // Compares the name the bundle itself holds.
            if (!package.bundles.TryAdd(bundle.name, bundle)) throw new FormatException($"The bundle \"{name}\" comes twice.");
        }
        return package;
    }

    /// <summary>
    /// Numbers keep their decimal point on every device, and null becomes an empty text.
    /// </summary>
    static string TextOf(object? value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
}

/// <summary>The serializer for packages that are objects already: there is nothing to convert.</summary>
public class StringObjectSerializer : IStringPackageSerializer
{
    public object? Serialize(StringPackage inputPackage) => null;
    public StringPackage? Deserialize(object? input) => null;
}
