/*
 * Picks a picture for now and prepares others for later starts; the two halves meet in the list
 * kept in LocalData. GetLoadingCardData draws an entry from that list and opens its downloaded
 * bundle, or draws a default card if this gives null. CheckLoadingCard rebuilds the list from the
 * seasonal cards on the device and queues the missing ones. They download one at a time, and the
 * component destroys itself when the queue is empty.
 */
namespace Pembra;

/// <summary>A picture as it lies in its file, and the bundles that were opened for it.</summary>
public record TextAssetData(TextAsset? assetData, List<AssetBundle> bundles);

/// <summary>Chooses the picture behind the title, and fetches the seasonal ones in the background for later starts.</summary>
public class GameInitCardManager : SceneSingleton<GameInitCardManager>
{
    const string assetsPath = "textures/loadingcard/{0}";
    const string defaultCards = "13;14;15";
    const int AttemptsPerCard = 3;

    readonly List<AssetBundleData> downloadList = [];
    /// <summary>
    /// File names joined by semicolons. It starts empty in a new component, so cards out of season
    /// drop out when the list is saved.
    /// </summary>
    string ShowCardData = "";
    int attempts;

    public static TextAssetData GetLoadingCardData() =>
        GetRandomCardData(LocalData.Get<string>(LocalDataType.Game_Init_Card), downloaded: true)
            ?? GetRandomCardData(defaultCards, downloaded: false)!;

    /// <summary>Remembers the cards in season that are on the device, and starts on the others.</summary>
    public void CheckLoadingCard()
    {
        var now = GameTimeZoneInfo.Current.now();
        foreach (var row in GameConfig.CardInitMap.allValue.Where(row => InSeason(row, now)))
        {
            if (AssetsManifestManager.Instance.GetAssetBundle(GetPathName(row.DescId)) is not { } bundle) continue;
            if (bundle.IsFileExitsAndCorrectSize) AddShowCardData(bundle.asset);
            else downloadList.Add(bundle);
        }
        LocalData.SaveData(LocalDataType.Game_Init_Card, ShowCardData);
        StartDownloadInitCard();
    }

    static TextAssetData? GetRandomCardData(string list, bool downloaded)
    {
        if (RandomUtil.GetRandomInArray(list.Split(';', StringSplitOptions.RemoveEmptyEntries)) is not { } entry) return null;
        if (!downloaded) return CreateData(AssetManager.Load<TextAsset>(GetPathName(entry)), null);

        // A bundle deleted since the list was saved gives null, and the caller falls back on a
        // default card.
        if (!SafeFiles.TryResolve(GetBundlePath(), GetPathName(entry), out string file) || !File.Exists(file)) return null;
        var bundle = AssetBundle.Open(File.ReadAllBytes(file));
        // The asset is named by what stands before the first underscore: the entry "13_abc" loads
        // "13".
        return bundle is null ? null : CreateData(bundle.LoadAsset<TextAsset>(entry.Split('_')[0]), bundle);
    }

    static TextAssetData CreateData(TextAsset? picture, AssetBundle? bundle) => new(picture, bundle is null ? [] : [bundle]);

    static string GetBundlePath() => AssetsManifestManager.CachePath;

    static string GetPathName(string id) => string.Format(assetsPath, id);

    static bool InSeason(CardInitConfig row, ZonedDateTime now)
    {
        if (row.Start == "") return false;
        var season = Interval.ParseWithServerZone(row.Start, row.End);
        // The start belongs to the season and the end doesn't, so seasons that touch don't
        // overlap.
        return season.start <= now && now < season.end;
    }

    /// <summary>
    /// With "13" in the list, "a/b/14" makes it "13;14".
    /// </summary>
    void AddShowCardData(string bundleName) => ShowCardData += (ShowCardData == "" ? "" : ";") + Path.GetFileName(bundleName);

    void StartDownloadInitCard()
    {
        if (downloadList.Count == 0) DestroyComponent();
        else AssetBundleDownloadManager.Create([downloadList[0]], DownloadComplete, null, true);
    }

    void DownloadComplete(bool success)
    {
        // The download can outlast this component.
        if (!this.IsAlive()) return;
        if (success)
        {
            AddShowCardData(downloadList[0].asset);
            LocalData.SaveToDisk();
        }
        // Failures one and two leave the card at the head of the queue to be tried again. The
        // third drops it, and the count starts anew for the next card.
        if (success || ++attempts == AttemptsPerCard)
        {
            downloadList.RemoveAt(0);
            attempts = 0;
        }
        StartDownloadInitCard();
    }
}
