/*
 * Turns each LocalDataType into a text key and passes the value to Settings, which has ints,
 * floats and strings. A long is split over two int entries, the upper one under the key with
 * HighHalf added.
 */
namespace Pembra;

/// <summary>The choices that this device remembers, by number. They reach the disk with <see cref="SaveToDisk"/>.</summary>
public static class LocalData
{
    const string HighHalf = "_1";

    /// <summary>
    /// The number of the enum member is the key, 7 giving "k7", so renumbering members would cut
    /// off the values already stored.
    /// </summary>
    public static string GetKey(LocalDataType type) => $"k{(int)type}";

    public static void SaveData(LocalDataType type, int value) => SaveData(GetKey(type), value);
    public static void SaveData(LocalDataType type, long value) => SaveData(GetKey(type), value);
    public static void SaveData(LocalDataType type, float value) => SaveData(GetKey(type), value);
    public static void SaveData(LocalDataType type, string value) => SaveData(GetKey(type), value);

    public static void SaveData(string key, int value) => Settings.SetInt(key, value);
    public static void SaveData(string key, float value) => Settings.SetFloat(key, value);
    public static void SaveData(string key, string value) => Settings.SetString(key, value);

    public static void SaveData(string key, long value)
    {
        Settings.SetInt(key, (int)value);
        // 4294967301 is stored as low 5 and high 1. A high half of 0 is deleted, lest a small
        // value be read with the upper half of an older, larger one.
        int high = (int)(value >> 32);
        if (high != 0) Settings.SetInt(key + HighHalf, high);
        else Settings.DeleteKey(key + HighHalf);
    }

    /// <summary>Reads an int, a float or a string; 0 or the empty text when the entry is missing or of another kind.</summary>
    public static T Get<T>(LocalDataType type) => Get<T>(GetKey(type));

    public static T Get<T>(string key)
    {
        if (typeof(T) == typeof(int)) return (T)(object)Settings.GetInt(key);
        if (typeof(T) == typeof(float)) return (T)(object)Settings.GetFloat(key);
        if (typeof(T) == typeof(string)) return (T)(object)Settings.GetString(key);
        throw new NotSupportedException($"Local data holds int, float and string, not {typeof(T).Name}.");
    }

    /// <summary>
    /// The cast to uint keeps a negative low half from filling the upper bits: low -1 with no high
    /// half gives 4294967295, not -1.
    /// </summary>
    public static long GetLongValue(LocalDataType type) => (uint)Get<int>(type) | (long)Get<int>(GetKey(type) + HighHalf) << 32;

    public static bool HasKey(LocalDataType type) => Settings.HasKey(GetKey(type));

    public static void Delete(LocalDataType type)
    {
        Delete(GetKey(type));
        // A long may have left its upper half here; the overload for a text key removes just that
        // one entry.
        Delete(GetKey(type) + HighHalf);
    }

    public static void Delete(string key) => Settings.DeleteKey(key);

    public static void SaveToDisk() => Settings.Save();
}
