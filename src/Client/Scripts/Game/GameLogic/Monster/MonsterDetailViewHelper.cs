/*
 * Keeps the viewed kinds in memory and in a JSON file. A load has to come first, because saving
 * does nothing until one has set viewPath, and HasMonsterDetailViewed changes memory only, so a
 * save has to follow it.
 */
using System.Text.Json;

namespace Pembra;

/// <summary>Remembers on this device which kinds of monster the player has looked at: only the first look opens the description.</summary>
public static class MonsterDetailViewHelper
{
    static Dictionary<int, int> viewedDic = [];
    static string viewPath = "";
    static bool hasChange;

    static string PlayersPath => Path.Join(Folders.Persistent, "view", "viewhelper.json");
    /// <summary>
    /// Comparing paths instead of keeping a flag means that a changed folder leads to a new load.
    /// </summary>
    static bool hasLoaded => viewPath == PlayersPath;

    public static void LoadViewedDataFromDisk()
    {
        if (hasLoaded) return;

        // Set before reading, so a file that fails to load isn't tried again on the next call.
        viewPath = PlayersPath;
        viewedDic = [];
        hasChange = false;
        try
        {
            if (File.Exists(viewPath)) viewedDic = Json.Read<Dictionary<int, int>>(File.ReadAllBytes(viewPath)) ?? [];
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or JsonException)
        {
            Log.Warning($"The list of viewed monsters can't be read and starts anew: {error.Message}");
        }
    }

    /// <summary>Asking counts as looking.</summary>
    public static bool HasMonsterDetailViewed(string desID)
    {
        // The first call for "12" adds it and returns false, the second returns true. Only the
        // first marks a change to save.
        bool isNew = viewedDic.TryAdd(ConfigNumber.Parse(desID), 1);
        hasChange |= isNew;
        return !isNew;
    }

    public static void SaveViewedDataToDisk()
    {
        if (!hasChange || !hasLoaded) return;

        SafeFiles.Write(viewPath, Json.Bytes(viewedDic));
        hasChange = false;
    }
}
