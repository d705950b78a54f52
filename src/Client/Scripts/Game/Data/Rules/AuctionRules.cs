namespace Pembra;

/// <summary>What client and server both reckon at the auction.</summary>
public static class AuctionRules
{
    /// <summary>What the house keeps of a sale, and takes from a seller who wants a card back that somebody has bid for.</summary>
    public static int Tax(Tunables tunables, int price) => (int)(tunables.AuctionTax * price);

    /// <summary>One step up. The highest price buys at once.</summary>
    public static int NextBid(TradeMonsterConfig terms, int price) => Math.Min(terms.PriceMax, price + terms.PriceStep);
}
