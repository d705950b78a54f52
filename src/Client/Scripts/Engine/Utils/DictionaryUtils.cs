using System.Globalization;
using System.Text.Json;

namespace Pembra;

/// <summary>Reads values out of the maps that <see cref="JsonUtils"/> makes.</summary>
public static class DictionaryUtils
{
    public static object? GetOrDefault(Dictionary<string, object?> dictionary, string key, object? defaultValue) =>
        dictionary.GetValueOrDefault(key, defaultValue);

    public static string? GetOrDefaultString(Dictionary<string, object?> dictionary, string key, string? defaultValue)
    {
        if (!dictionary.TryGetValue(key, out object? value)) return defaultValue;
        return value is null ? null : Convert.ToString(value, CultureInfo.InvariantCulture);
    }

    public static List<object?>? GetList(Dictionary<string, object?>? dictionary, string key) => dictionary?.GetList<object?>(key);

    public static Dictionary<string, object?>? ConvertToDictionary(object? o) => o switch
    {
        Dictionary<string, object?> map => map,
        JsonElement { ValueKind: JsonValueKind.Object } => Json.Convert<Dictionary<string, object?>>(o),
        _ => null,
    };

    /// <summary>The present moment when the key holds a text; what the text says is not looked at.</summary>
    public static DateTime GetDateTime(Dictionary<string, object?> dictionary, string key) =>
        dictionary.GetValueOrDefault(key) is string ? ZonedDateTime.UtcNow().ConvertToDeviceTime().localDateTime : DateTime.MinValue;
}
