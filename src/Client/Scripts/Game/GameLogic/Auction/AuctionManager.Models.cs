/*
 * Holds the data that the auction calls hand to the screens, nested in AuctionManager.
 * MyAuctionModel copies a server item once and adds what depends on the clock or the game's
 * tables, worked out when read; MyBiddingItemModel extends it with the player's own bid. Two
 * records join an auction to the state of an answer, and MyAuctionModelWithItemRemoveStatus wraps
 * a bid as a list row that can be taken away.
 */
using Pembra.Rpc;

namespace Pembra;

public partial class AuctionManager
{
    /// <summary>One auction.</summary>
    public class MyAuctionModel
    {
        Currency tradeType = Currency.PvpPoint; // not looked up yet

        public MyAuctionModel(AuctionItem item)
        {
            var zone = GameTimeZoneInfo.Current;
            (AuctionId, DescId, CreatedPlayerId) = (item.Id ?? "", item.DescId ?? "", item.SellerId ?? "");
            (StartPrice, CurrentPrice, Over) = (item.InitPrice, item.CurPrice, item.SyncedOver);
            (CurrentPriceBidPlayerId, CurrentPriceBidName) = (item.CurBidder ?? "", item.CurBidderName ?? "");
            (CreatedTime, EndBidTime) = (zone.fromUnixTime(item.InitTimeInSec), zone.fromUnixTime(item.EndTimeInSec));
            // HasBidder reads CurrentPriceBidPlayerId, so this must come after that is set.
            // Without a bidder the time stays null.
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
        /// Over is fixed when the model is made, while TimeLeft runs on with the clock. An auction
        /// loaded 60 seconds before its end turns to HasEnded 60 seconds later, with Over still
        /// false.
        /// </summary>
        public bool HasEnded => Over || TimeLeft <= TimeSpan.Zero;
        public TradeMonsterConfig? Terms => GameConfig.TradeMonsterMap.findById(DescId);

        /// <summary>
        /// Looked up at the first read and kept. Terms missing from the table give GoldApple; terms
        /// that name PvpPoint are looked up again at the next read, with the same result.
        /// </summary>
        public Currency TradeCurrency => tradeType == Currency.PvpPoint ? tradeType = Terms?.TradeCurrency ?? Currency.GoldApple : tradeType;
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

    /// <summary>
    /// AuctionModel is null when the answer carried no auction, so check it as well as State.
    /// </summary>
    public record MyAuctionModelWithPrices(MyAuctionModel? AuctionModel, AuctionItemState State, AuctionPrices? Prices);

    public record MyAuctionModelWithState(MyAuctionModel? AuctionModel, AuctionItemState State, UserPropertiesChange? PropertiesChange);

    /// <summary>A row among the player's bids.</summary>
    public class MyAuctionModelWithItemRemoveStatus(MyBiddingItemModel bidding)
    {
        public MyBiddingItemModel BiddingModel => bidding;
        public bool ItemRemoved { get; set; }
        public bool CanDoCountdown { get; set; }

        /// <summary>It is given the row, as the cell may show another by then.</summary>
        public Action<MyAuctionModelWithItemRemoveStatus>? AfterFadeAction { get; init; }
    }

    /// <summary>A kind of monster on the market. The average is 0 until one has been sold.</summary>
    public record MarketItem(string DescId, int Count, int AvgPrice);
}
