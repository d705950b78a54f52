namespace Pembra;

/// <summary>The strip of banners that are on for one place of the game.</summary>
public class BannerView : BaseView
{
    const float CheckPeriod = 30;

    public SnapScroll PromosSnap = null!;
    public SceneObject Buttons = null!;

    /// <summary>Whether the cash shop has a banner whose item is on sale.</summary>
    public static bool IsCashBannerEnable() =>
        Listed(Navigation.Cash).Any(row => IapManager.Instance.ActiveItemsConfig.ContainsKey(row.ToPageParam));

    // An hour may strike while the player looks on.
    public override void Init() => CallEvery(CheckPeriod, CheckPeriod, () => BannerManager.Instance.RefreshIfStale());

    /// <param name="callback">Runs at once when there is no banner to show.</param>
    public void Create(Navigation shownLocation, Action? callback)
    {
        var pages = getPromosSource(shownLocation);
        Node.SetActive(pages.Count > 0);
        Buttons.SetActive(pages.Count > 1);
        PromosSnap.AutoPlay = pages.Count > 1;
        PromosSnap.setDataProvider([.. pages]);
        if (pages.Count == 0) callback?.Invoke();
        if (BannerManager.Exists) BannerManager.Instance.RefreshIfStale();
    }

    static IEnumerable<BannerConfig> Listed(Navigation location) => GameConfig.BannerMap.Where(row =>
        row.ShownLocation.Contains(location) && row.IsOpen(Player.Instance.timeZoneInfo.now()) && Player.Instance.BannerIds.Contains(row.DescId));

    static bool LeadsToCurrentEvent(BannerConfig row) => EventManager.IsCurrentEventActive(fromSave: true)
        && (row.ToPageParam == "" || row.ToPageParam == EventManager.GetCurrentEventConfig(fromSave: false)?.DescId);

    static List<BannerItemRenderModel> getPromosSource(Navigation location) =>
    [
        .. from row in Listed(location)
           where row.ToPage != Navigation.Raid || LeadsToCurrentEvent(row)
           let picture = BannerManager.GetBannerImg(row)
           where picture != null
           orderby row.Order descending
           select new BannerItemRenderModel(picture, row),
    ];
}
