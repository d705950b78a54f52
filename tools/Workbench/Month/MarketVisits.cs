/*
 * Does a player's business at the auction, one visit at a time. Visit first settles what earlier
 * visits left open, sales as well as bids, and only then puts up new twins and places at most one
 * bid. The stalls are listed before Sell runs, so what the player offers in this visit can't turn
 * up among them.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Card;

namespace Pembra.Bench;

/// <summary>At the auction a player sells the twins that their team has no use for, and bids for a cheap kind that the album lacks.</summary>
sealed class MarketVisits(Keeper keeper)
{
    const int MostShareOfPurse = 5; // a fifth

    static GameTables Tables => GameConfig.Tables;

    public void Visit()
    {
        if (keeper.Level < Tables.Const.AuctionLevelLimit) return;

        var stalls = keeper.Call<List<AuctionSummaryInList>>(GetAuctionsSummary_MethodName);
        foreach (var sale in keeper.Call<List<AuctionItem>>(GetSales_MethodName).Where(sale => sale.SyncedOver))
            keeper.Call(sale.State == AuctionState.Success ? SaleOver_MethodName : Revoke_MethodName,
                new() { ["auctionId"] = sale.Id, ["fee"] = 0 });
        // Bids are tried without checking whether they are over, hence Try and not Call.
        foreach (var bid in keeper.Call<List<BidItem>>(GetBiddings_MethodName)) keeper.Try(BidOver_MethodName, new() { ["auctionId"] = bid.Id });
        Sell();
        Bid(stalls);
    }

    void Sell()
    {
        var player = keeper.Account;
        var fielded = player.Parties[0].ConvertAll(id => player.Cards[id].DescId);
        // Kinds in the first party are left out altogether. Of any other, the card with the most
        // experience stays: of 900, 300 and 0, the last two are for sale.
        var twins = player.Cards.Values.Where(card => Tables.TradeMonsterMap.HasID(card.DescId!) && !fielded.Contains(card.DescId))
            .GroupBy(card => card.DescId).SelectMany(kind => kind.OrderByDescending(card => card.Experience).Skip(1));
        // Slots are few, so the rarest go first.
        foreach (var twin in twins.OrderByDescending(card => Coach.Kind(card.DescId!).Rarity).Take(TradeMonsterConfig.SaleSlots))
            keeper.Try(AuctionMonsterV2_MethodName, new() { ["monsterId"] = twin.Id, ["price"] = Terms(twin.DescId!).PriceInit });
    }

    void Bid(List<AuctionSummaryInList> stalls)
    {
        // With 1000 in the purse, the highest price may be at most 200.
        var wanted = stalls.Where(stall => stall.Count > 0 && !keeper.Account.Album.ContainsKey(stall.DescId!))
            .Select(stall => Terms(stall.DescId!))
            .FirstOrDefault(terms => terms.PriceMax <= keeper.Has(terms.TradeCurrency) / MostShareOfPurse);
        if (wanted is null) return;

        var lot = keeper.Call<AuctionsByDescId>(GetAuctionsByDescId_MethodName, new() { ["descId"] = wanted.DescId }).Auctions![0];
        keeper.Call(Bid_MethodName, new() { ["auctionId"] = lot.Id, ["price"] = wanted.PriceMax }); // nobody can outbid that while they are away
    }

    static TradeMonsterConfig Terms(string kind) => Tables.TradeMonsterMap.findById(kind)!;
}
