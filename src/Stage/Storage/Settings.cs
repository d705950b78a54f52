using System.Text.Json;

namespace Stage;

/// <summary>The device's key-value store: an int, a float or a text for each key. Only <see cref="Save"/> writes it to the disk.</summary>
public static class Settings
{
    sealed record Document(Dictionary<string, int>? Ints, Dictionary<string, float>? Floats, Dictionary<string, string>? Texts);

    static readonly JsonSerializerOptions Indented = new() { WriteIndented = true };
    static readonly Dictionary<string, object> values = [];
    static string? folder;
    static bool changed;

    static string FilePath => Path.Join(folder, "preferences.json");

    static Dictionary<string, object> Values
    {
        get
        {
            if (folder != Folders.Persistent) Reload();
            return values;
        }
    }

    public static int GetInt(string key, int fallback = 0) => Values.GetValueOrDefault(key) as int? ?? fallback;
    public static float GetFloat(string key, float fallback = 0) => Values.GetValueOrDefault(key) as float? ?? fallback;
    public static string GetString(string key, string fallback = "") => Values.GetValueOrDefault(key) as string ?? fallback;

    public static void SetInt(string key, int value) => Set(key, value);
    public static void SetFloat(string key, float value) => Set(key, float.IsFinite(value) ? value : 0f);
    public static void SetString(string key, string? value) => Set(key, value ?? "");

    public static bool HasKey(string key) => Values.ContainsKey(key);

    public static void DeleteKey(string key) => changed |= Values.Remove(key);

    public static void DeleteAll()
    {
        Values.Clear();
        changed = true;
    }

    public static void Save()
    {
        if (folder != Folders.Persistent || !changed) return;
        try
        {
            SafeFiles.Write(FilePath, JsonSerializer.SerializeToUtf8Bytes(new Document(All<int>(), All<float>(), All<string>()), Indented));
            changed = false;
        }
        catch (IOException) when (Platform.IsDiskFull)
        {
            Log.Warning($"The disk is full: {FilePath} waits for the next save");
        }
    }

    /// <summary>Drops what was not saved and reads the file again, as a new process does.</summary>
    public static void Reload()
    {
        folder = Folders.Persistent;
        changed = false;
        values.Clear();
        if (!File.Exists(FilePath)) return;
        try
        {
            var document = JsonSerializer.Deserialize<Document>(File.ReadAllBytes(FilePath));
            foreach (var (key, value) in document?.Ints ?? []) values[key] = value;
            foreach (var (key, value) in document?.Floats ?? []) values[key] = value;
            foreach (var (key, value) in document?.Texts ?? []) values[key] = value;
        }
        catch (JsonException)
        {
            File.Move(FilePath, FilePath + ".damaged", overwrite: true);
            Log.Warning($"{FilePath} is damaged: put aside, starting with the default settings");
        }
    }

    static void Set(string key, object value)
    {
        if (value.Equals(Values.GetValueOrDefault(key))) return;
        values[key] = value;
        changed = true;
    }

    static Dictionary<string, T> All<T>() =>
        values.Where(entry => entry.Value is T).ToDictionary(entry => entry.Key, entry => (T)entry.Value);
}
