using static Pembra.Rpc.Methods.User;

namespace Pembra;

/// <summary>Finds the banners' pictures, and asks the server again which banners are on.</summary>
public class BannerManager : SceneSingleton<BannerManager>
{
    public const string BannerPathFormat = "Textures/Banners/{0}_{1}";
    const string CdnKind = "Banner";

    (long Hour, int Level, string? Chapter) askedAt;

    public static string BannerCdnPath => CdnPictures.FolderOf(CdnKind);

    static Player Me => Player.Instance;

    // All that the server's choice depends on, purchases aside. The calendar turns on the hour.
    static (long Hour, int Level, string? Chapter) Situation =>
        (Me.timeZoneInfo.now().toUnixTime() / TimeSpan.SecondsPerHour, Me.Level, ChapterAhead);

    // None once the story is over.
    static string? ChapterAhead => GameConfig.MainSectionMap.findById(Me.StoryData.GetLastReadSectionId())?.ChapDescId;

    protected override void AfterAwake()
    {
        askedAt = Situation;
        NotificationCenter.LevelUp += RefreshIfStale; // so that a screen which opens later has the new level's banners at once
    }

    protected override void BeforeDestroy() => NotificationCenter.LevelUp -= RefreshIfStale;

    /// <summary>None while the picture is still on its way; it is there for the next one who asks.</summary>
    public static Texture? GetBannerImg(BannerConfig bannerConfig)
    {
        Texture? picture = null;
        Load(bannerConfig, found => picture = found);
        return picture;
    }

    /// <summary>Calls back at once or after a download, with none when there is no such banner or picture.</summary>
    public static void GetLoginRewardBanner(string id, Action<Texture?> callback)
    {
        if (GameConfig.BannerMap.findById(id) is { } row) Load(row, callback);
        else callback(null);
    }

    /// <summary>After a purchase: a banner that offered it may have to go.</summary>
    public void CheckRefresh(string paramId, Navigation checker)
    {
        // A banner of the store names its product as the store does.
        string? target = checker == Navigation.Iap ? GameConfig.IapItemMap.findById(paramId)?.Sku : paramId;
        if (GameConfig.BannerMap.allValue.Any(row => row.ToPage == checker && row.ToPageParam == target && Me.BannerIds.Contains(row.DescId)))
            Calculate(lockScreen: true, NotificationCenter.RaiseResetBanner);
    }

    /// <summary>After a purchase that came late, while the player was doing something else.</summary>
    public void CheckLatePurchase(string sku)
    {
        if (GameConfig.BannerMap.allValue.Any(row => row.ToPageParam == sku && Me.BannerIds.Contains(row.DescId)))
            Calculate(lockScreen: false, NotificationCenter.RaiseResetBanner);
    }

    /// <summary>Asks in the background, and in silence, when time or the player have moved on since the last answer.</summary>
    public void RefreshIfStale()
    {
        if (askedAt == Situation) return;

        HashSet<string> before = [.. Me.BannerIds];
        Calculate(lockScreen: false, () =>
        {
            if (before.SetEquals(Me.BannerIds)) return;

            // A new banner of the store sells only what the client knows to be on sale.
            if (IapManager.IsOpen) IapManager.Instance.GetAllConfigIdsFromServer(_ => NotificationCenter.RaiseResetBanner(), lockScreen: false);
            else NotificationCenter.RaiseResetBanner();
        });
    }

    static string getLocalPath(BannerConfig row) =>
        string.Format(BannerPathFormat, row.DescId, LocManager.DefaultLocale) + (row.PicVersion > 0 ? $"_{row.PicVersion}" : "");

    static void Load(BannerConfig row, Action<Texture?> callback)
    {
        string path = getLocalPath(row);
        if (Assets.Optional<Texture>(path) is { } builtIn) callback(builtIn);
        else CdnPictures.Load(CdnKind, $"{path}.png", picture => callback(picture.Texture), failed: () => callback(null));
    }

    void Calculate(bool lockScreen, Action then)
    {
        askedAt = Situation;
        Dictionary<string, object?> call = new()
        {
            [CalculateBanners_Param_locale] = (int)LocManager.DefaultLocaleCode,
            [CalculateBanners_Param_platform] = (int)PlatformSku.GooglePlay,
        };
        JRPC.Request<List<string>>(CalculateBanners_MethodName, call, ids =>
        {
            Me.BannerIds = [.. ids];
            then();
        }, lockScreen, failed: () =>
        {
            askedAt = default;
            then();
        }, isQuiet: !lockScreen);
    }
}
