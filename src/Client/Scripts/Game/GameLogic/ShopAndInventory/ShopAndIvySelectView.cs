/*
 * Switches between the tabs of the shop and fills the two lists behind them. A change of toggle
 * reaches OnTabChanged, which swaps the visible parts and then loads or rebuilds the rows of the
 * chosen tab. Goods and log may arrive later through callbacks, so these check that the view still
 * lives and that their tab is still chosen. Purchases and uses come back as events that rebuild
 * the rows, and a routine reloads the goods when the day changes.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>The three tabs of the shop: goods, the player's items, and the log of golden apples.</summary>
public class ShopAndIvySelectView : BaseView
{
    const int GoodsTab = 0, InventoryTab = 1, LogTab = 2;
    const int Unlisted = -1;
    const float DayCheckPeriod = 60;

    public Toggle[] viewToggles = null!;
    public SceneObject[] StoryToggleImg = null!;    // one for each tab, shown while it is off
    public SceneObject[] Greetings = null!;         // what Marlo says on each tab
    public BaseList ItemList = null!, LogList = null!;
    public SceneObject EmptyLabel = null!, EmptyLogTxt = null!;

    List<GoodsItemModel> goodsListSource = [];
    List<InventoryItemModel> inventoryListSource = [];
    List<PlayLogItemRenderModel?>? cashLogSource;
    ZonedDateTime nextDayTime0 = null!;

    /// <summary>
    /// Starts at -1, which equals no tab, so the first call of ChooseTab always gets past its
    /// comparison.
    /// </summary>
    public int currentIndex { get; private set; } = -1;

    public override void Init()
    {
        viewToggles.OnChanged(OnTabChanged);
        viewToggles[LogTab].Node.SetActive(Runtime.getOrDefaultBool("show.goldapple.log", false));
        LogList.Node.SetActive(false);
        EmptyLogTxt.SetActive(false);
        ItemList.SlideInWhenFilled();
        nextDayTime0 = ShopAndIvyManager.Today.AddDays(1);
    }

    public override void CreateChildren() => StartRoutine(WatchTheDay());

    public override void ConfigListeners()
    {
        NotificationCenter.RefreshShop += RefreshGoods;
        NotificationCenter.RefreshInventory += RefreshInventory;
    }

    public override void RemoveListeners()
    {
        NotificationCenter.RefreshShop -= RefreshGoods;
        NotificationCenter.RefreshInventory -= RefreshInventory;
    }

    public void ChooseTab(bool ivyView)
    {
        int index = ivyView ? InventoryTab : GoodsTab;
        if (index != currentIndex) viewToggles[index].Choose();
    }

    /// <summary>
    /// Handles a tab going off as well as one coming on; the first case only resets that tab's
    /// picture and greeting.
    /// </summary>
    void OnTabChanged(int index, bool on)
    {
        StoryToggleImg[index].SetActive(!on);
        Greetings[index].SetActive(on);
        if (!on) return;

        currentIndex = index;
        // Both empty notes are hidden first, because only the inventory and log branches decide
        // about them again; the goods tab would otherwise keep a note from the tab before.
        EmptyLabel.SetActive(false);
        EmptyLogTxt.SetActive(false);
        LogList.Node.SetActive(index == LogTab);
        ItemList.Node.SetActive(index != LogTab);
        // The log is requested only until one answer has been kept in cashLogSource; after that
        // its rows are shown again without a request.
        if (index == GoodsTab) RefreshGoods();
        else if (index == InventoryTab) RefreshInventory();
        else if (cashLogSource != null) ShowLog(cashLogSource);
        else ShopAndIvyManager.Instance.GetMochiLog(OnLogFetched);
    }

    /// <summary>
    /// FilterGoods calls back at once if today's goods are known, and not at all after a failure,
    /// in which case the old rows stay.
    /// </summary>
    void RefreshGoods() => ShopAndIvyManager.Instance.FilterGoods(_ =>
    {
        if (!this.IsAlive()) return;
        // The manager stores the new counts before it calls back, so IsAvailable already sees
        // them: 0 left drops the goods, while goods without an entry stay.
        goodsListSource = [.. GameConfig.GoodsMap.allValue
            .Where(goods => goods.Order != Unlisted && ShopAndIvyManager.Instance.IsAvailable(goods))
            .OrderBy(goods => goods.Order)
            .Select(goods => new GoodsItemModel(goods))];
        if (currentIndex == GoodsTab) ShowRows(goodsListSource);
    }, lockScreen: true);

    void RefreshInventory()
    {
        // Nothing is lost by skipping a hidden tab, since choosing it builds the rows afresh from
        // ItemCache.
        if (currentIndex != InventoryTab) return;
        inventoryListSource = [.. GameConfig.ItemsMap.allValue
            .Where(item => item.Order != Unlisted && ItemCache.ContainsKey(item.DescId))
            .OrderBy(item => item.Order)
            .Select(item => new InventoryItemModel(item, ItemCache.Get(item.DescId)!.Count))];
        ShowRows(inventoryListSource);
        EmptyLabel.SetActive(inventoryListSource.Count == 0);
    }

    // After a purchase or a use the list stays where the player had scrolled it.
    void ShowRows<T>(List<T> rows) where T : class
    {
        // The type of the first row tells whose rows the list holds. Only rows of the same kind
        // keep the scroll position; an empty list, or one with the other tab's rows, is filled
        // from scratch.
        if (ItemList.getDataProvider() is [T, ..]) ItemList.SetDataAndScrollToOriginIndex([.. rows]);
        else ItemList.SetListData(rows);
    }

    void OnLogFetched(List<PlayLog> log)
    {
        if (!this.IsAlive()) return;
        cashLogSource = PlayLogItemRenderModel.Rows(LocManager.CurrencyName(Currency.GoldApple), log);
        if (currentIndex == LogTab) ShowLog(cashLogSource);
    }

    void ShowLog(List<PlayLogItemRenderModel?> rows)
    {
        EmptyLogTxt.SetActive(rows.Count == 0);
        LogList.SetListData(rows);
    }

    IEnumerator WatchTheDay()
    {
        var pause = Wait.Seconds(DayCheckPeriod);
        while (true)
        {
            // If nextDayTime0 is the start of the 6th, Today stays below it throughout the 5th and
            // equals it on the 6th. The limit then moves to the 7th, so each new day reloads once,
            // up to one period late.
            if (nextDayTime0 <= ShopAndIvyManager.Today)
            {
                nextDayTime0 = ShopAndIvyManager.Today.AddDays(1);
                RefreshGoods();
            }
            yield return pause;
        }
    }
}
