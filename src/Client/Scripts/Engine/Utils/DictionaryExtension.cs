/*
 * Reads loosely typed maps, such as those parsed from JSON, and turns a missing key into a default
 * or null.
 */
using System.Globalization;
using System.Text.Json;

namespace Pembra;

public static class DictionaryExtension
{
    /// <summary>
    /// A value of another type also gives the default: a stored int asked for as long does.
    /// </summary>
    public static T GetOrDefault<T>(this IDictionary obj, string key, T defaultValue) => obj[key] is T value ? value : defaultValue;

    /// <summary>
    /// Returns the value now in the map, so an existing one wins.
    /// </summary>
    public static TValue AddIfAbsent<TKey, TValue>(this IDictionary<TKey, TValue> dict, TKey key, TValue newValue) =>
        dict.TryAdd(key, newValue) ? newValue : dict[key];

    public static bool? GetNullableBoolean(this Dictionary<string, object?> dict, string key) =>
        dict.TryGetValue(key, out object? value) ? Convert.ToBoolean(value, CultureInfo.InvariantCulture) : null;

    /// <summary>
    /// Null means the key is absent; a key that holds null gives 0.
    /// </summary>
    public static int? GetNullableInt32(this Dictionary<string, object?> dict, string key) =>
        dict.TryGetValue(key, out object? value) ? Convert.ToInt32(value, CultureInfo.InvariantCulture) : null;

    /// <summary>
    /// A List&lt;T&gt; is returned itself, so changes reach the map; the other forms give a new
    /// list.
    /// </summary>
    public static List<T>? GetList<T>(this Dictionary<string, object?> dict, string key) => dict.GetValueOrDefault(key) switch
    {
        List<T> list => list,
        JsonElement { ValueKind: JsonValueKind.Array } array => Json.Convert<List<T>>(array),
        IList boxed => [.. boxed.Cast<T>()],
        _ => null,
    };
}
