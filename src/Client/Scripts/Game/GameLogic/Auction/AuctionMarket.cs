/*
 * Runs the market tab in two views: the kinds on offer, and the auctions of one kind. LoadKinds
 * keeps the full list, from which the filter draws without a new call; a click on a kind leads
 * through LoadAuctions to ShowAuctions, and loadingMoreDetails adds further pages. A bid is
 * confirmed in a dialog, sent, and its answer handled by state in handleBidMarketItem. ShowKind
 * switches the views, and the back button's visibility tells which one is up. Two PatientQuestions
 * load the views again when their cells ask for it.
 */
using Pembra.Rpc;
using static Pembra.AuctionManager;

namespace Pembra;

/// <summary>The market tab: the kinds on offer, then the auctions of one kind to bid on.</summary>
public class AuctionMarket : Component
{
    const float AuctionHeight = 100, SeparatorHeight = 23;
    const int MostExceedsStillWanted = 3;

    public TileList AuctionMarketList = null!;
    public SceneObject RarityFilterHolder = null!, AuctionCardDetailsArea = null!, NoKindsGo = null!;
    public MonsterAuctionFilterSelectorView filterSelector = null!;
    public Button FilterMaskBtn = null!, BackBtn = null!;
    public MarketCardItemRender CardItem = null!;
    public BaseList MarketItemDetailsList = null!;
    public OnUpdateComponent AuctionMarketUpdator = null!, AuctionMarketDetailsUpdator = null!;

    readonly HashSet<string> currentAuctionItemDetailsAuctionIds = [];
    readonly PatientQuestion newsOfKinds, newsOfAuctions;
    List<MarketItem> marketFullSource = [];
    string currentAuctionMonsterDescId = "";
    int currentAuctionMarketItemDetailsPageNo;
    /// <summary>
    /// Each gate closes when a load starts on demand and opens when it ends, so a second press
    /// meanwhile does nothing. The PatientQuestions go around the gates.
    /// </summary>
    bool marketCanRefresh = true, canRefreshAuctionMarketItemDetails = true;

    public AuctionMarket()
    {
        newsOfKinds = new(LoadKinds);
        newsOfAuctions = new(ended => LoadAuctions(ended, isQuiet: true));
    }

    protected override void Created()
    {
        filterSelector.SetSelectorData(new(), doSelectorFilter);
        AuctionMarketList.ItemClickedEvent += onMarketItemSelected;
        // Separator is one shared object, so comparing the reference is enough to tell it from an
        // auction.
        MarketItemDetailsList.CellSizeCallback = (row, size, _) => size with { Y = row == Separator ? SeparatorHeight : AuctionHeight };
        MarketItemDetailsList.CellRenderCallback = cell =>
        {
            var auction = (AuctionMarketItemItemRender)cell;
            auction.BidMarketItemAction = goBidMarketItem;
            auction.BidMarketItemWithFixedPriceAction = goBidMarketItemWithFixed;
        };
        MarketItemDetailsList.LoadingMoreAction = loadingMoreDetails;
        AuctionMarketUpdator.OnUpdateAction = refreshAuctionMarket;
        AuctionMarketDetailsUpdator.OnUpdateAction = refreshAuctionMarketDetails;
    }

    public void renderMarket()
    {
        if (!marketCanRefresh) return;
        marketCanRefresh = false;
        LoadKinds(() => marketCanRefresh = true);
    }

    public void backToMarketList()
    {
        ShowKind(false);
        renderMarket();
    }

    public void onRefreshMarket()
    {
        if (BackBtn.Node.ActiveSelf) fetchAndRenderAuctionItemDetails();
        else renderMarket();
    }

    public void onSelectorMask()
    {
        FilterMaskBtn.Node.SetActive(false);
        filterSelector.Collapse();
    }

    static string Words(string key) => LocManager.DialogString(key);

    void LoadKinds(Action ended) => AuctionManager.Instance.LoadAuctionMarket(kinds =>
    {
        // Comes before the check for life, so that the gate opens or the question ends even when
        // the tab is gone.
        ended();
        if (!this.IsAlive()) return;
        ShowKind(false);
        // A kind in the answer may be closed for trade by now or have no terms here; such kinds
        // are left out.
        marketFullSource = kinds.FindAll(kind => IsTraded(GameConfig.TradeMonsterMap.findById(kind.DescId)));
        ShowFiltered();
    }, ended);

    void ShowKind(bool oneKind)
    {
        AuctionMarketList.Node.SetActive(!oneKind);
        RarityFilterHolder.SetActive(!oneKind);
        BackBtn.Node.SetActive(oneKind);
        AuctionCardDetailsArea.SetActive(oneKind);
    }

    void ShowFiltered()
    {
        var kinds = getNewFilteredSource();
        AuctionMarketList.SetListData(kinds);
        NoKindsGo.SetActive(kinds.Count == 0);
    }

    /// <summary>
    /// Choices 1 to 3 stand for rarities 5, 4 and 3, as 6 - index. A kind missing from the monster
    /// table has a null rarity and matches none of them; likewise a missing exceed time is not
    /// &lt;= 3, so choice 5 drops the kind.
    /// </summary>
    List<MarketItem> getNewFilteredSource() => marketFullSource.FindAll(kind => filterSelector.SelectedIndex switch
    {
        0 => true,
        >= 1 and <= 3 and var index => GameConfig.MonsterMap.findById(kind.DescId)?.Rarity == 6 - index,
        4 => !MonsterCache.Instance.HasCollected(kind.DescId),
        5 => MonsterCache.Instance.HasCollected(kind.DescId)
            && MonsterCache.Instance.AllConfigMonsters.GetValueOrDefault(kind.DescId)?.GetExceedTime() <= MostExceedsStillWanted,
        _ => false,
    });

    void doSelectorFilter(SelectorActionType action)
    {
        FilterMaskBtn.Node.SetActive(action == SelectorActionType.ExpandInited);
        if (action == SelectorActionType.NewSelectorValue) ShowFiltered();
    }

    void onMarketItemSelected(ItemRender cell)
    {
        // Kinds without auctions, such as those filled in for an empty market, do not open.
        if (((MonsterAuctionMarketItemRender)cell).Model is not { Count: > 0 } kind) return;
        currentAuctionMonsterDescId = kind.DescId;
        fetchAndRenderAuctionItemDetails();
    }

    void fetchAndRenderAuctionItemDetails()
    {
        if (!canRefreshAuctionMarketItemDetails) return;
        canRefreshAuctionMarketItemDetails = false;
        LoadAuctions(() => canRefreshAuctionMarketItemDetails = true, isQuiet: false);
    }

    void LoadAuctions(Action ended, bool isQuiet)
    {
        // Kept for the answer, so that its rows are shown under the kind they were asked for.
        string kind = currentAuctionMonsterDescId;
        AuctionManager.Instance.LoadAuctionMarketItemDetails(kind, rows =>
        {
            ended();
            // Without the second check a quiet answer would bring the auctions back up, as
            // ShowAuctions calls ShowKind(true).
            if (!this.IsAlive() || (isQuiet && !BackBtn.Node.ActiveSelf)) return; // the player has gone back to all kinds
            ShowAuctions(kind, rows);
        }, ended, isQuiet);
    }

    void ShowAuctions(string kind, List<object> rows)
    {
        var monster = MonsterModel.CreateMaxLevelMonsterModel(kind, $"auc_de_{kind}", fullExceed: false, MonsterOwnerType.Monster);
        // A kind that yields no monster has no card to show, so the tab returns to the kinds.
        if (!monster.IsMonsterExsit)
        {
            backToMarketList();
            return;
        }
        ShowKind(true);
        CardItem.setData(monster);
        MarketItemDetailsList.setDataProvider(rows);
        // Page number and ids start over together with the rows: page 1 is the next to ask for,
        // and the ids are those just listed.
        currentAuctionMarketItemDetailsPageNo = 1;
        currentAuctionItemDetailsAuctionIds.Clear();
        currentAuctionItemDetailsAuctionIds.UnionWith(rows.OfType<MyAuctionModel>().Select(auction => auction.AuctionId));
        if (rows.Count == 0) DiaplayErrorDialog(Words("no_auction_items_label"), this.WhileAlive(backToMarketList));
    }

    /// <summary>
    /// On failure the list still gets its answer, an empty one.
    /// </summary>
    void loadingMoreDetails(Action<List<object>> add) =>
        AuctionManager.Instance.GetMoreMarketItemDetails(currentAuctionMonsterDescId, currentAuctionMarketItemDetailsPageNo, page =>
        {
            // The number rises after a page with content, so an empty or failed page is asked for
            // again. Below, Add returns false for a known id: with A and B listed, a page of B and
            // C adds just C.
            if (page.Count > 0) currentAuctionMarketItemDetailsPageNo++;
            if (this.IsAlive()) add([.. page.Where(auction => currentAuctionItemDetailsAuctionIds.Add(auction.AuctionId))]);
        }, failed: this.WhileAlive(() => add([])));

    void goBidMarketItem(AuctionMarketItemItemRender cell)
    {
        if (cell.Model is not { Terms: { } terms } auction) return;
        int price = AuctionRules.NextBid(terms, auction.CurrentPrice);
        // A next bid that comes to PriceMax is a purchase: with PriceMax 500 and a next bid of 500
        // the player is asked about the fixed price.
        if (price == terms.PriceMax) goBidMarketItemWithFixed(cell);
        else AskToBid("if_bid_auction_with_gapple_label", auction, price, isBuyOut: false);
    }

    void goBidMarketItemWithFixed(AuctionMarketItemItemRender cell)
    {
        if (cell.Model is { Terms: { } terms } auction) AskToBid("if_bid_auction_with_fixed_gapple_label", auction, terms.PriceMax, isBuyOut: true);
    }

    /// <summary>
    /// The price in the question is the price sent, even if the auction moves on while the dialog
    /// is open; the state in the answer then tells.
    /// </summary>
    void AskToBid(string key, MyAuctionModel auction, int price, bool isBuyOut) => DisplayStringDialog(
        AuctionTypeIconComponent.Priced(key, price, auction.TradeCurrency),
        () => AuctionManager.Instance.Bid(auction, price, answer => handleBidMarketItem(auction, answer, isBuyOut)));

    void handleBidMarketItem(MyAuctionModel auction, MyAuctionModelWithState answer, bool isBuyOut)
    {
        var reload = this.WhileAlive(fetchAndRenderAuctionItemDetails);
        // The change is booked even if the tab has gone, while the reloads below run just while it
        // lives.
        if (answer.State == AuctionItemState.Normal) Apply(answer.PropertiesChange);
        switch (answer.State)
        {
            // A purchase is announced and the list reloads after the dialog; a plain bid reloads
            // at once.
            case AuctionItemState.Normal when isBuyOut:
                string bought = VLoc.T2("dialog", "bid_success_message_label", "name", LocManager.MonsterName(auction.DescId));
                DiaplayErrorDialog(bought, reload, Words("bid_success_label"));
                break;
            case AuctionItemState.Normal:
                reload();
                break;
            // The answer carries the auction as it stands now, so its row is replaced without a
            // load. Without an auction this state falls to the default case.
            case AuctionItemState.ErrNeedRefresh when answer.AuctionModel is { } now:
                string higher = VLoc.T2("dialog", "bid_price_shoule_gt_value_label", "price", now.CurrentPrice);
                DiaplayErrorDialog(higher, this.WhileAlive(() => Replace(now)), Words("bid_lose_label"));
                break;
            case AuctionItemState.ErrEnded:
                DiaplayErrorDialog(Words("auction_ended_label"), reload);
                break;
            case AuctionItemState.ErrOrderRaceFail:
                DiaplayErrorDialog(Words("ErrOrderRaceFail_label"), reload, Words("bid_lose_label"));
                break;
            default:
                DiaplayErrorDialog(Words("auction_changed_label"), reload);
                break;
        }
    }

    void Replace(MyAuctionModel now)
    {
        // Rows other than this auction, Separator included, pass through unchanged and in order.
        var rows = MarketItemDetailsList.getDataProvider()
            .ConvertAll(row => row is MyAuctionModel old && old.AuctionId == now.AuctionId ? now : row);
        MarketItemDetailsList.SetDataAndScrollToOriginIndex(rows);
    }

    /// <summary>
    /// Count calls OnRefresh on every cell in use, as Any would not; a single true is enough to
    /// ask.
    /// </summary>
    void refreshAuctionMarket() =>
        newsOfKinds.AskWhile(AuctionMarketList.UsedItems().Count(cell => ((MonsterAuctionMarketItemRender)cell).OnRefresh()) > 0);

    void refreshAuctionMarketDetails() =>
        newsOfAuctions.AskWhile(MarketItemDetailsList.UsedItems().Count(cell => ((AuctionMarketItemItemRender)cell).OnRefresh()) > 0);
}
