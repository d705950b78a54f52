/*
 * Builds the bundle, picture and music names of an event from one shared asset id.
 * GetEventAssetBundle moves that id to the current event, and SetCurrentEventID sets it directly.
 * The other methods read whatever id was set last, so one of these two has to run before an
 * event's assets are shown.
 */
namespace Pembra;

/// <summary>The names of the current event's pictures and music, which all follow from its asset id.</summary>
public static class EventAssetsHelper
{
    const int FirstAssets = 1;

    static int currentEventID = FirstAssets;

    /// <summary>
    /// The id is static and would otherwise outlive a restart of the game.
    /// </summary>
    static EventAssetsHelper() => GameClient.Restarted += () => currentEventID = FirstAssets;

    public static void SetCurrentEventID(int id) => currentEventID = id;

    /// <summary>
    /// With id 7 this is "events/event7/ui".
    /// </summary>
    public static string GetEventUIBundleName() => $"events/event{currentEventID}/ui";
    public static string GetEventBannerBundleName() => $"events/event{currentEventID}/banner/";
    public static string GetEventHomeMusicName(bool usePath) => Music($"BGM_Event_Home_{currentEventID}", usePath);
    public static string GetEventBattleMusicName(bool usePath) => Music($"BGM_Event_Battle_{currentEventID}", usePath);

    public static void SetEventUI(AssetRawImage image, string imageName) => image.SetImageData(GetEventUIBundleName(), imageName);
    public static void SetBannerUI(AssetRawImage image, string imageName) => image.SetImageData(GetEventBannerBundleName() + imageName);

    public static void SetBnnerLocUI(AssetLocRawImage image, string imageName)
    {
        // Set first, so that it already holds when SetBannerUI hands over the path.
        image.changeLocPath = true;
        SetBannerUI(image, imageName);
    }

    public static void PlayEventHomeMusic(bool forcePlay) => MusicManager.LoadAndPlay(GetEventHomeMusicName(false), loop: true, forcePlay);
    public static void PlayEventBattleMusic() => MusicManager.LoadAndPlay(GetEventBattleMusicName(false));

    /// <summary>The current event's bundles that the device lacks. From here on the names are that event's.</summary>
    public static List<AssetBundleData> GetEventAssetBundle()
    {
        int id = EventManager.GetCurrentEventAssetID();
        // Without an event nothing is missing, and the id stays as it was.
        if (id == -1) return [];

        // Has to precede the names below, which are built from it.
        currentEventID = id;
        string[] names = [GetEventUIBundleName(), GetEventHomeMusicName(true), GetEventBattleMusicName(true), .. EventManager.Kind.ExtraBundles];
        return [.. names.SelectMany(AssetBundleHelper.GetAssetBundleByName)];
    }

    static string Music(string name, bool usePath) => usePath ? MusicManager.MUSIC_PATH + name : name;
}
