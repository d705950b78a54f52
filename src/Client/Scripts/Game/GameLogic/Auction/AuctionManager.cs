/*
 * Turns the auction's server calls into models that the tabs can use. The loading methods go
 * straight to JRPC.Request and convert the items; Bid, RevokeMyAuction, SaleOverMyAuction and
 * ClaimMyBidding share Deal, which passes on the auction, the state and the change to the player.
 * A deal books nothing by itself: the caller looks at the state and hands the change to Apply. The
 * static helpers serve the tabs with dialogs, times and the check whether a kind is traded.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Card;

namespace Pembra;

/// <summary>The calls of the auction. A failed one calls back only where it is given a second callback for that.</summary>
public class AuctionManager
{
    /// <summary>Stands in a list of auctions between the player's own and the others.</summary>
    public static readonly object Separator = new();

    public static AuctionManager Instance { get; } = new();

    public void LoadMyAuctions(Action<List<MyAuctionModel>> callback, Action? failed = null, bool isQuiet = false) =>
        JRPC.Request<List<AuctionItem>>(GetSales_MethodName, null, items => callback(Models(items)), failed: failed, isQuiet: isQuiet);

    /// <summary>
    /// An empty answer is filled from the game's own table: each kind that is traded now appears
    /// with count 0 and average 0, so the market shows kinds and not a bare list.
    /// </summary>
    public void LoadAuctionMarket(Action<List<MarketItem>> callback, Action? failed = null) =>
        JRPC.Request<List<AuctionSummaryInList>>(GetAuctionsSummary_MethodName, null, kinds => callback(kinds.Count > 0
            ? kinds.ConvertAll(kind => new MarketItem(kind.DescId ?? "", kind.Count, kind.Avg))
            : GameConfig.TradeMonsterMap.Where(IsTraded).ConvertAll(terms => new MarketItem(terms.DescId, 0, 0))), failed: failed);

    public void LoadAuctionMarketItemDetails(string descId, Action<List<object>> callback, Action? failed = null, bool isQuiet = false) =>
        JRPC.Request<AuctionsByDescId>(GetAuctionsByDescId_MethodName, new() { [GetAuctionsByDescId_Param_descId] = descId }, answer =>
        {
            var own = Models(answer.MyBidding);
            // An auction found in both lists is kept among the player's own. With A and B in
            // MyBidding and B and C in Auctions the rows are A, B, Separator, C; without own bids
            // there is no Separator.
            var others = Models(answer.Auctions).Where(auction => !own.Exists(mine => mine.AuctionId == auction.AuctionId));
            callback(own.Count > 0 ? [.. own, Separator, .. others] : [.. others]);
        }, failed: failed, isQuiet: isQuiet);

    /// <summary>
    /// Passes the page on as it came; the market tab sorts out by id what it already shows.
    /// </summary>
    public void GetMoreMarketItemDetails(string descId, int pageNo, Action<List<MyAuctionModel>> callback, Action? failed = null) =>
        JRPC.Request<List<AuctionItem>>(GetMoreAuctionsByDescId_MethodName,
            new() { [GetMoreAuctionsByDescId_Param_descId] = descId, [GetMoreAuctionsByDescId_Param_page] = pageNo },
            items => callback(Models(items)), failed: failed);

    /// <summary>-1 when the kind has no known price.</summary>
    public void GetAvgPrice(string descId, Action<int> callback) =>
        JRPC.Request(GetPriceInit_MethodName, new() { [GetPriceInit_Param_descId] = descId }, callback);

    /// <summary>A card that is taken leaves the collection.</summary>
    public void AuctionMonster(MonsterModel monster, int price, Action<MyAuctionModelWithPrices> callback) =>
        JRPC.Request<AuctionMonster>(AuctionMonsterV2_MethodName,
            new() { [AuctionMonsterV2_Param_monsterId] = monster.Id, [AuctionMonsterV2_Param_price] = price }, answer =>
            {
                // Normal means that the card was taken. In any other state it must stay in the
                // collection with its slots, so nothing is touched.
                if (answer.State == AuctionItemState.Normal)
                {
                    monster.ClearAllSlot();
                    MonsterCache.Instance.Remove(monster);
                }
                callback(new(Model(answer.AuctionItemView), answer.State, answer.P is { } band ? new(band.Min, band.Max, band.Avg) : null));
            });

    /// <summary>
    /// The answer comes back whatever its state; the wallet moves when the caller gives the change
    /// to Apply.
    /// </summary>
    public void Bid(MyAuctionModel auctionModel, int price, Action<MyAuctionModelWithState> callback) =>
        Deal(Bid_MethodName, new() { [Bid_Param_auctionId] = auctionModel.AuctionId, [Bid_Param_price] = price }, callback);

    /// <summary>
    /// The fee is the one the caller has worked out, 0 for an auction without a bidder.
    /// </summary>
    public void RevokeMyAuction(MyAuctionModel myAuction, int fee, Action<MyAuctionModelWithState> callback) =>
        Deal(Revoke_MethodName, new() { [Revoke_Param_auctionId] = myAuction.AuctionId, [Revoke_Param_fee] = fee }, callback);

    public void SaleOverMyAuction(MyAuctionModel myAuction, Action<MyAuctionModelWithState> callback) =>
        Deal(SaleOver_MethodName, new() { [SaleOver_Param_auctionId] = myAuction.AuctionId }, callback);

    public void GetMyBiddingSummary(Action<List<MyBiddingItemModel>> callback, Action? failed = null, bool isQuiet = false) =>
        JRPC.Request<List<BidItem>>(GetBiddings_MethodName, null,
            bids => callback(bids.ConvertAll(bid => new MyBiddingItemModel(bid))), failed: failed, isQuiet: isQuiet);

    /// <summary>An answer that gives nothing counts as failed.</summary>
    public void ClaimMyBidding(string auctionId, Action<UserPropertiesChange> callback, Action failed) =>
        Deal(BidOver_MethodName, new() { [BidOver_Param_auctionId] = auctionId }, answer =>
        {
            // A refusal by state and a Normal answer without a change both end in failed, as does
            // a request that breaks down, since failed is also given to Deal. The caller thus
            // needs one way back.
            if (answer is { State: AuctionItemState.Normal, PropertiesChange: { } change }) callback(change);
            else failed();
        }, failed);

    /// <summary>Books what a deal has moved. Its money comes as differences, unless it names rewards.</summary>
    public static void Apply(UserPropertiesChange? change)
    {
        // Call this once for an answer: the wallet takes differences, so a second call would add
        // them again. A change of +50 without rewards raises the wallet by 50 here; with rewards
        // this step is left out and the change goes to HandlerRewards alone.
        if (change is null) return;
        if (change.Reward is null or []) Player.Instance.Wallet.UpdateWalletChanges(change.WalletChange, isDelta: true);
        Player.Instance.HandlerRewards(change, null, $"{change.Reason}", isFree: true);
    }

    /// <summary>
    /// Missing terms count as not traded, since null does not equal true. The result holds for the
    /// moment of asking.
    /// </summary>
    public static bool IsTraded(TradeMonsterConfig? terms) => terms?.IsOpen(GameTimeZoneInfo.Current.now()) == true;

    /// <summary>
    /// Negative once the end has passed: with the end at 1000 and now at 940 it gives 60 seconds,
    /// at 1010 minus 10.
    /// </summary>
    public static TimeSpan TimeLeftUntil(ZonedDateTime end) =>
        TimeSpan.FromSeconds(end.toUnixTime() - GameTimeZoneInfo.Current.now().toUnixTime());

    public static void DiaplayErrorDialog(string message, Action? okAction, string? title = null) =>
        Insist(title ?? LocManager.DialogString("title_notice"), message, "btn_ok").SetButtonCallbacks(okAction);

    /// <summary>
    /// The callbacks follow the order of the button keys, cancel first and then ok, so a change to
    /// one order needs the same in the other.
    /// </summary>
    public static void DisplayStringDialog(string message, Action okAction, Action? cancelAction = null) =>
        Insist(LocManager.DialogString("title_notice"), message, "btn_cancel", "btn_ok").SetButtonCallbacks(cancelAction, okAction);

    public static void RePosY(SceneObject rect, float y) => rect.AnchoredPosition = rect.AnchoredPosition with { Y = y };

    static GenericDialog Insist(string title, string message, params string[] buttonKeys) =>
        GenericDialog.OpenDialog(title, message, [.. buttonKeys.Select(key => LocManager.DialogString(key))]).Insist();

    static MyAuctionModel? Model(AuctionItem? item) => item is null ? null : new(item);

    /// <summary>
    /// No list counts as an empty one, so callers need no check for null.
    /// </summary>
    static List<MyAuctionModel> Models(List<AuctionItem>? items) => items?.ConvertAll(item => new MyAuctionModel(item)) ?? [];

    /// <summary>
    /// The state is not judged here: failed is for a request that fails, while a refusal reaches
    /// callback just as a success does.
    /// </summary>
    static void Deal(string method, Dictionary<string, object?> parameters, Action<MyAuctionModelWithState> callback, Action? failed = null) =>
        JRPC.Request<AuctionItemContainer>(method, parameters,
            answer => callback(new(Model(answer.AuctionItemView), answer.State, answer.Change)), failed: failed);

    /// <summary>One auction.</summary>
    public class MyAuctionModel
    {
        Currency tradeType = Currency.PvpPoint; // not looked up yet

        public MyAuctionModel(AuctionItem item)
        {
            var zone = GameTimeZoneInfo.Current;
            AuctionId = item.Id ?? "";
            DescId = item.DescId ?? "";
            CreatedPlayerId = item.SellerId ?? "";
            StartPrice = item.InitPrice;
            CurrentPrice = item.CurPrice;
            Over = item.SyncedOver;
            CurrentPriceBidPlayerId = item.CurBidder ?? "";
            CurrentPriceBidName = item.CurBidderName ?? "";
            CreatedTime = zone.fromUnixTime(item.InitTimeInSec);
            EndBidTime = zone.fromUnixTime(item.EndTimeInSec);
            // The bid time is read just for an auction with a bidder; HasBidder works from the id
            // set above.
            if (HasBidder) CurrentPriceBidTime = zone.fromUnixTime(item.BidTimeInSec);
        }

        public string AuctionId { get; }
        public string DescId { get; }
        public int StartPrice { get; }
        public int CurrentPrice { get; }
        public string CurrentPriceBidPlayerId { get; }
        public string CurrentPriceBidName { get; }
        public string CreatedPlayerId { get; }
        public ZonedDateTime CreatedTime { get; }
        public ZonedDateTime? CurrentPriceBidTime { get; }
        public ZonedDateTime EndBidTime { get; }
        public bool Over { get; }

        public bool HasBidder => CurrentPriceBidPlayerId != "";
        public TimeSpan TimeLeft => TimeLeftUntil(EndBidTime);
        /// <summary>
        /// True as soon as the flag was set at loading or the clock has passed EndBidTime.
        /// AuctionSales compares the two to see when to ask the server again.
        /// </summary>
        public bool HasEnded => Over || GameTimeZoneInfo.HasPassed(EndBidTime);
        public TradeMonsterConfig? Terms => GameConfig.TradeMonsterMap.findById(DescId);

        public Currency TradeCurrency
        {
            get
            {
                // PvpPoint doubles as the mark for a currency still to be sought, so a result of
                // PvpPoint is sought again at the next read, which costs a lookup and changes
                // nothing else.
                if (tradeType == Currency.PvpPoint) tradeType = Terms?.TradeCurrency ?? Currency.GoldApple;
                return tradeType;
            }
        }
    }

    /// <summary>An auction that the player has bid on.</summary>
    public class MyBiddingItemModel(BidItem item) : MyAuctionModel(item)
    {
        public AuctionState State => item.State;
        public bool BidFail => item.BidFail;
        public int MyPrice => item.MyPrice;
    }

    /// <summary>What a kind usually goes for.</summary>
    public record AuctionPrices(int MinPrice, int MaxPrice, int AvgPrice);

    public record MyAuctionModelWithPrices(MyAuctionModel? AuctionModel, AuctionItemState State, AuctionPrices? Prices);

    public record MyAuctionModelWithState(MyAuctionModel? AuctionModel, AuctionItemState State, UserPropertiesChange? PropertiesChange);

    /// <summary>A row among the player's bids.</summary>
    public class MyAuctionModelWithItemRemoveStatus(MyBiddingItemModel bidding)
    {
        public MyBiddingItemModel BiddingModel => bidding;
        /// <summary>
        /// Set when the fade has ended; AuctionBids then gives the row height 0 and leaves it in
        /// the list.
        /// </summary>
        public bool ItemRemoved { get; set; }
        public bool CanDoCountdown { get; set; }

        /// <summary>It is given the row, as the cell may show another by then.</summary>
        public Action<MyAuctionModelWithItemRemoveStatus>? AfterFadeAction { get; init; }
    }

    /// <summary>A kind of monster on the market. The average is 0 until one has been sold.</summary>
    public record MarketItem(string DescId, int Count, int AvgPrice);
}
