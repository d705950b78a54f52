/*
 * Turns the client's auction calls into steps of the AuctionHouse, which holds the lots, stakes
 * and stalls, and shapes the results for the screen. The reading calls map lots through Item.
 * Bidding, taking down and collecting run through Deal, which performs one step of the house and
 * reports what it changed in the player's wallet and cards. Listing a card goes to the house
 * directly, and a listing or a successful bid is also passed on to the traders.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Card;

namespace Pembra.Server;

/// <summary>The auction as its screen asks for it. The wallets in these answers hold differences.</summary>
sealed class Auctions(GameTables tables, ServerClock clock, Calendar calendar, Levels levels, AuctionHouse house, Traders traders)
{
    /// <summary>
    /// NoPrice marks a stall without any recorded price. GetPriceInit sends it to the client as it
    /// is, while the summary shows 0 in its place.
    /// </summary>
    const int PageLength = 50, NoPrice = -1;

    /// <summary>Those that are traded only for a while come first, and of each sort those that are on sale now.</summary>
    [Method(GetAuctionsSummary_MethodName)]
    public List<AuctionSummaryInList> GetAuctionsSummary(Account player)
    {
        Admit(player);
        traders.Open();
        house.TellNews(player);
        // False sorts before true, so !TimeLimit puts the limited kinds first, and OpenLots == 0
        // puts empty stalls behind those with lots. Order settles the rest.
        return
        [
            .. from terms in tables.TradeMonsterMap.allValue
               where calendar.IsTraded(terms)
               let stall = house.StallOf(terms.DescId)
               orderby !terms.TimeLimit, stall.OpenLots == 0, terms.Order
               select new AuctionSummaryInList { DescId = terms.DescId, Count = stall.OpenLots, Avg = Math.Max(0, Average(stall)) },
        ];
    }

    [Method(GetAuctionsByDescId_MethodName, IsQuiet = true)]
    public AuctionsByDescId GetAuctionsByDescId(Account player, string descId)
    {
        // A player's own bidding here means the lots they sell and those they lead at present; a
        // stake that was outbid appears only in GetBiddings.
        var led = house.StakesOf(player.Id).Select(stake => house.Find(stake.LotId)!).Where(lot => lot.IsLedBy(player.Id));
        return new()
        {
            MyBidding = [.. house.SalesOf(player.Id).Concat(led).Where(lot => lot.IsOpen && lot.Kind == descId).Select(Item)],
            Auctions = GetMoreAuctionsByDescId(player, descId, page: 0),
        };
    }

    /// <summary>
    /// Pages count from 0, and a negative one is read as 0. The upper bound keeps the offset within
    /// an int: 42949672 * 50 = 2147483600.
    /// </summary>
    [Method(GetMoreAuctionsByDescId_MethodName)]
    public List<AuctionItem> GetMoreAuctionsByDescId(Account player, string descId, int page) =>
        house.OpenLots(descId, Math.Clamp(page, 0, int.MaxValue / PageLength) * PageLength, PageLength).ConvertAll(Item);

    [Method(GetPriceInit_MethodName)]
    public int GetPriceInit(Account player, string descId) => Average(house.StallOf(descId));

    [Method(GetSales_MethodName, IsQuiet = true)]
    public List<AuctionItem> GetSales(Account player) => house.SalesOf(player.Id).ConvertAll(Item);

    [Method(GetBiddings_MethodName, IsQuiet = true)]
    public List<BidItem> GetBiddings(Account player) => house.StakesOf(player.Id).ConvertAll(stake =>
    {
        var lot = house.Find(stake.LotId)!;
        // The conversion through JSON carries the fields of the plain item over into a BidItem, so
        // that only the two that concern this player remain to be set.
        var bid = Json.Convert<BidItem>(Item(lot))!;
        bid.MyPrice = stake.Amount;
        bid.BidFail = !lot.IsLedBy(player.Id);
        return bid;
    });

    [Method(AuctionMonsterV2_MethodName)]
    public AuctionMonster AuctionMonsterV2(Account player, string monsterId, int price)
    {
        Admit(player);
        var state = house.List(player, monsterId, price, out var lot);
        // Without a lot nothing was listed, and the state alone tells the client why.
        if (lot is null) return new() { State = state };

        traders.Notice(lot);
        return new() { State = state, AuctionItemView = Item(lot), P = Usual(house.Terms(lot.Kind)!) };
    }

    [Method(Bid_MethodName)]
    public AuctionItemContainer Bid(Account player, string auctionId, int price)
    {
        Admit(player);
        var answer = Deal(player, auctionId, ChangeReason.Bid, lot => (house.Bid(player, lot, price, clock.Seconds), null));
        if (answer.State == AuctionItemState.Normal) traders.Notice(house.Find(auctionId)!);
        return answer;
    }

    [Method(Revoke_MethodName)]
    public AuctionItemContainer Revoke(Account player, string auctionId, int fee) =>
        Deal(player, auctionId, ChangeReason.AuctionRevoke, lot => (house.TakeDown(player, lot, fee, out var card), card));

    [Method(SaleOver_MethodName)]
    public AuctionItemContainer SaleOver(Account player, string auctionId) =>
        Deal(player, auctionId, ChangeReason.Auction, lot => (house.CollectProceeds(player, lot), null));

    [Method(BidOver_MethodName)]
    public AuctionItemContainer BidOver(Account player, string auctionId)
    {
        // Whether the player won or lost is read before the stake is collected. An unknown lot
        // counts as lost.
        var reason = house.Find(auctionId)?.IsLedBy(player.Id) == true ? ChangeReason.BidSuccess : ChangeReason.BidFail;
        return Deal(player, auctionId, reason, lot => (house.CollectStake(player, lot, out var card), card));
    }

    /// <summary>
    /// The cast drops the fraction: prices of 100 and 101 give 100.
    /// </summary>
    static int Average(Stall stall) => stall.Prices is [] ? NoPrice : (int)stall.Prices.Average();

    /// <summary>Around the price that the seller was advised to ask.</summary>
    AuctionPrices Usual(TradeMonsterConfig terms)
    {
        // With an average of 100 and a PriceStep of 20 this gives Min 66, Avg 100 and Max 120. A
        // stall without prices starts from PriceInit instead.
        int average = Average(house.StallOf(terms.DescId));
        int price = average == NoPrice ? terms.PriceInit : average;
        return new() { Min = price * 2 / 3, Avg = price, Max = price + terms.PriceStep };
    }

    static AuctionItem Item(Lot lot) => new()
    {
        Id = lot.Id,
        DescId = lot.Kind,
        SellerId = lot.SellerId,
        InitPrice = lot.FirstPrice,
        CurPrice = lot.Price,
        CurBidder = lot.BidderId,
        CurBidderName = lot.BidderName,
        InitTimeInSec = lot.ListedAt,
        BidTimeInSec = lot.BidAt,
        EndTimeInSec = lot.EndsAt,
        State = lot.State,
        SyncedOver = !lot.IsOpen,
    };

    /// <summary>
    /// Called for the summary, for listing and for bidding. Collecting and taking down do not ask
    /// for the level.
    /// </summary>
    void Admit(Account player)
    {
        if (levels.Of(player) < tables.Const.AuctionLevelLimit) throw Battles.OutOfOrder("the auction is still locked");
    }

    /// <summary>
    /// The step receives null when the id is unknown, so it must cope with that and answer with a
    /// fitting state.
    /// </summary>
    AuctionItemContainer Deal(Account player, string lotId, ChangeReason reason, Func<Lot?, (AuctionItemState, Monster?)> step)
    {
        var lot = house.Find(lotId);
        // Taken before the step, since the change sent to the client is the difference between
        // these balances and those after it.
        var before = Wallets.Balances(player);
        var (state, card) = step(lot);
        // Built after the step, so that the client sees the lot as the step left it. Any state but
        // Normal goes back without a Change.
        AuctionItemContainer answer = new() { State = state, AuctionItemView = lot is null ? null : Item(lot) };
        if (state != AuctionItemState.Normal) return answer;

        house.TellNews(player);
        answer.Change = new()
        {
            Reason = reason,
            WalletChange = Wallets.Differences(player, before),
            WalletChangeDelta = true,
            Monsters = card is null ? [] : [card],
        };
        return answer;
    }
}
