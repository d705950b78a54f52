/*
 * Draws the gem shop and keeps it current. Show first asks the server for the product ids and
 * creates the screen in the answer. The toggles then choose between the packs, which
 * UpdateBannerView rebuilds, and the log, which is fetched when needed and kept in cashLogSource.
 * A tap on a pack goes to IapHelper, and its success comes back as SkuPurchaseSuccess, which
 * discards the log and reloads the packs. Answers can arrive after the screen has closed, so those
 * that touch it check IsAlive.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>The gem shop: offers and packs on one tab, the log of the player's gems on the other.</summary>
public class CashBuyScreen : TopBannerScreen
{
    /// <summary>
    /// Positions in viewToggles and ToggleImg, which must keep this order.
    /// </summary>
    const int PacksTab = 0, LogTab = 1;

    public Toggle[] viewToggles = null!;
    public SceneObject[] ToggleImg = null!;     // one for each tab, shown while it is off
    public SceneObject Packs = null!;           // holds the banners and the list of packs
    public BaseList LogList = null!;
    public SceneObject EmptyLogTxt = null!, SoldOutTxt = null!;

    /// <summary>
    /// Null means not fetched, or out of date; an empty list means fetched, with nothing to show.
    /// </summary>
    List<PlayLogItemRenderModel?>? cashLogSource;
    bool bannerShowing;
    int currentIndex = -1;

    /// <summary>Does nothing while the store is closed.</summary>
    public static void Show()
    {
        if (IapManager.IsOpen) IapManager.Instance.GetAllConfigIdsFromServer(_ => CreateRoot<CashBuySceneType>(), lockScreen: true);
    }

    public override void Init()
    {
        base.Init();
        SetRoot(true);
        IsContentScreen = true;
        ShowTitleBar(true);
        ItemList.SlideInWhenFilled();
        LogList.SlideInWhenFilled();
        viewToggles.OnChanged(onTabChanged);
        viewToggles[LogTab].Node.SetActive(Runtime.getOrDefaultBool("show.cash.buy.log", false));
        LogList.Node.SetActive(false);
        EmptyLogTxt.SetActive(false);
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        if (IapManager.IsOpen) UpdateBannerView();
    }

    public override void ConfigListeners()
    {
        base.ConfigListeners();
        // Each handler added here must be taken off in RemoveListeners, or NotificationCenter
        // would keep calling a closed screen.
        ItemList.ItemClickedEvent += itemSelected;
        NotificationCenter.RemoveStarterPackBanner += UpdateBannerView;
        NotificationCenter.ResetBanner += UpdateBannerView;
        NotificationCenter.SkuPurchaseSuccess += OnSkuPurchaseSuccess;
    }

    public override void RemoveListeners()
    {
        base.RemoveListeners();
        ItemList.ItemClickedEvent -= itemSelected;
        NotificationCenter.RemoveStarterPackBanner -= UpdateBannerView;
        NotificationCenter.ResetBanner -= UpdateBannerView;
        NotificationCenter.SkuPurchaseSuccess -= OnSkuPurchaseSuccess;
    }

    public override void OnExit()
    {
        if (AlertManager.Exists) AlertManager.ClearDailyGoldAlert();
    }

    public override void OnHardwareBackButtonPressed() => Game.ShowHome();

    static void itemSelected(ItemRender cell)
    {
        var pack = (CashAndBuyItemRender)cell;
        IapHelper.Instance.BuyMarketItem(pack.Config, null);
        // Runs even if BuyMarketItem returned at once because another purchase is under way: the
        // tap alone clears the badge.
        if (pack.IsNews) AlertManager.ClearDailyGoldAlert();
        pack.AlertGo.SetActive(false);
    }

    void UpdateBannerView()
    {
        bannerShowing = BannerView.IsCashBannerEnable();
        renderBanner(Navigation.Cash, bannerShowing);
        renderIapList();
    }

    // After a purchase the list stays where the player had scrolled it.
    void renderIapList()
    {
        List<IapItemConfig> packs = [.. IapManager.Instance.ActiveItemsConfig.Values.Where(row => row.ShowInList)];
        packs.Sort((a, b) => GameUtils.stringIntCompare(a.DescId, b.DescId));
        SoldOutTxt.SetActive(packs.Count == 0);
        // A null or empty list has no scroll position to keep, so it is filled afresh.
        if (ItemList.getDataProvider() is [_, ..]) ItemList.SetDataAndScrollToOriginIndex([.. packs]);
        else ItemList.SetListData(packs);
    }

    void onTabChanged(int idx, bool on)
    {
        ToggleImg[idx].SetActive(!on);
        if (!on) return;

        currentIndex = idx;
        if (idx == PacksTab) renderCashBuy();
        else renderCashLog();
    }

    void renderCashBuy()
    {
        Packs.SetActive(true);
        LogList.Node.SetActive(false);
        EmptyLogTxt.SetActive(false);
    }

    void renderCashLog()
    {
        Packs.SetActive(false);
        if (cashLogSource is null)
        {
            // OnLogFetched stores the rows and calls this method again, which then gets past the
            // null test.
            IapManager.GetGoldLog(OnLogFetched);
            return;
        }
        EmptyLogTxt.SetActive(cashLogSource.Count == 0);
        LogList.Node.SetActive(true);
        LogList.SetListData(cashLogSource);
    }

    void OnLogFetched(List<PlayLog> log)
    {
        if (!this.IsAlive()) return;
        cashLogSource = PlayLogItemRenderModel.Rows(LocManager.DialogString("gold_label"), log);
        // The player may have gone back to the packs meanwhile; the rows are then kept for the
        // next visit.
        if (currentIndex == LogTab) renderCashLog();
    }

    void OnSkuPurchaseSuccess(string sku)
    {
        cashLogSource = null; // it lacks this purchase
        // What is on sale may have changed with the purchase, so the packs wait for a new answer.
        IapManager.Instance.GetAllConfigIdsFromServer(_ =>
        {
            if (this.IsAlive()) UpdateBannerView();
        }, lockScreen: true);
    }
}
