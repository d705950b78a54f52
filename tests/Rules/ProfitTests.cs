using System.Globalization;
using Pembra.Server;

namespace Pembra.Tests;

/// <summary>
/// No round of buying, selling, trading, summoning or buying back leaves a player with more than they began with. Every deal is taken at
/// its best for the player: at its first price, without limits, and a summon at its average.
/// </summary>
public sealed class ProfitTests : ServerTest
{
    /// <summary>Goods go by their names in reward texts.</summary>
    sealed record Deal(string Name, string Paid, double Price, List<(string Goods, double Count)> Got);

    GameTables Tables => server.Get<GameTables>();

    [Fact]
    public void No_round_of_deals_makes_a_profit() => Assert.Empty(Profits([.. Deals()]));

    [Theory]
    [InlineData("gApple", 15, "monster_59[1]")] // the auction pays more for it
    [InlineData("gApple", 2, "item_101[1]")] // its summon fetches more, in gems and apples together
    [InlineData("coin", 1000, "monster_30042[1]")] // it sells for more
    public void A_trade_that_is_too_cheap_is_found(string currency, int price, string goods) =>
        Assert.Contains(Profits([.. Deals(), Purchase("bargain", currency, price, goods)]), profit => profit.StartsWith("bargain"));

    // What is one of each of the goods worth in a currency, by the best way to it? No deal may then give more of it than it takes.
    static IEnumerable<string> Profits(List<Deal> deals)
    {
        const int LongestRound = 12;
        foreach (string currency in Wallet.CurrencyConvertMap.Keys)
        {
            Dictionary<string, double> worth = new() { [currency] = 1 };
            double Yield(Deal deal) => deal.Got.Sum(got => got.Count * worth.GetValueOrDefault(got.Goods)) / deal.Price;

            for (int step = 0; step < LongestRound; step++)
                foreach (var deal in deals.Where(deal => deal.Paid != currency))
                    worth[deal.Paid] = Math.Max(worth.GetValueOrDefault(deal.Paid), Yield(deal));
            foreach (var deal in deals.Where(deal => deal.Paid == currency && Yield(deal) > 1 + 1e-9))
                yield return $"{deal.Name}: 1 {currency} comes back as {Yield(deal):0.00}";
        }
    }

    IEnumerable<Deal> Deals() =>
    [
        .. Tables.GoodsMap.allValue.Select(goods => Purchase($"goods {goods.DescId}", "gold", goods.Price, goods.Contents)),
        .. Tables.GachaTradeMap.allValue.Select(row => Purchase($"trade {row.DescId}", row.Currency, row.Price, $"monster_{row.MonsterId}[1]")),
        .. Tables.GachaTradeItemMap.allValue.Select(row => Purchase($"item trade {row.DescId}", row.Currency, row.Price, row.MonsterId)),
        .. Tables.TowerTradeMap.allValue
            .Select(row => Purchase($"tower trade {row.DescId}", "eventSummonPt", row.Price, $"monster_{row.MonsterId}[1]")),
        Purchase("the tower's end", "eventSummonPt", 1, $"coin[{Towers.CoinsPerPoint}]"),
        Purchase("donation", "coin", GuildRules.DonationPrice(Tables.Const, madeToday: 0), Tables.Const.GuildDonateRewardString),
        .. Tables.GachaMap.allValue.SelectMany(Summons),
        .. Tables.TradeMonsterMap.allValue.SelectMany(Auctions),
        .. Tables.MonsterMap.allValue.SelectMany(CardDeals),
    ];

    IEnumerable<Deal> Summons(GachaConfig summon)
    {
        var groups = Tables.GachaProbabilityMap.Where(row => row.GachaId == summon.DescId).ConvertAll(row => row.SubGroupId);
        var pool = Tables.GachaContentsMap.Where(row => groups.Contains(row.SubGroupId)).Select(row => Kind(row.MonsterId)).Distinct().ToList();
        var guarantee = server.Get<Server.Calendar>().Guarantee(summon.DescId);
        var ticket = Tables.ItemsMap.allValue.First(item => item.Type == ItemType.GachaTicket);
        double promised = guarantee is null ? 0 : 1.0 / guarantee.Step;
        List<(string, double)> drawn =
        [
            .. pool.Select(kind => ($"monster_{kind.DescId}", (1 - promised) * Share(kind.Rarity) / Peers(kind))),
            .. guarantee?.MonsterIds.Select(kind => ($"monster_{kind}", promised / guarantee.MonsterIds.Count)) ?? [],
        ];
        yield return new($"summon {summon.DescId}", NameOf(summon.PriceCurrency!.Type), summon.PriceCurrency.Count, drawn);
        if (summon.PriceMultiCurrency is { } ten) yield return new($"ten of summon {summon.DescId}", NameOf(ten.Type), ten.Count / 10.0, drawn);
        if (summon.DescId == Tables.Const.RareGachaDescId) yield return new("ticket", $"item_{ticket.DescId}", 1, drawn);

        int Peers(MonsterConfig kind) => pool.Count(other => other.Rarity == kind.Rarity);
        double Share(int rarity) => double.Parse(summon.MonsterSummonRates[rarity].TrimEnd('%'), CultureInfo.InvariantCulture) / 100;
    }

    IEnumerable<Deal> Auctions(TradeMonsterConfig terms)
    {
        int paid = Traders.MostPaid(terms), tax = AuctionRules.Tax(Tables.Const, paid);
        yield return Purchase($"bid for {terms.DescId}", terms.Currency, Traders.LeastAsked(terms), $"monster_{terms.DescId}[1]");
        yield return Purchase($"auction of {terms.DescId}", $"monster_{terms.DescId}", 1, $"{terms.Currency}[{paid - tax}]");
    }

    IEnumerable<Deal> CardDeals(MonsterConfig kind)
    {
        string card = $"monster_{kind.DescId}";
        var (coins, apples) = CardRules.SellPrice(kind, level: 1, exceedTime: 0, Tables);
        yield return new($"sale of {kind.DescId}", card, 1, [("coin", coins), ("gApple", apples)]);

        if (MergeRules.IsEnhanceable(kind) && MergeRules.NextMaga(Tables, kind) is { } better)
            yield return Purchase($"enhancing {kind.DescId}", card, 1 + MergeRules.MagaMaterials, $"monster_{better.DescId}[1]");
        if (kind.IsMaga()) yield break;

        // The same card can be sold and bought back for ever, however far it has been raised.
        int steps = MonsterModel.ExceedTimeLimit;
        (coins, apples) = CardRules.SellPrice(kind, MonsterModel.GetCardLevelLimit(kind.MaxLevel, steps), steps, Tables);
        yield return new($"buying back {kind.DescId}", "gApple", CardRules.Ransom(kind), [("coin", coins), ("gApple", apples)]);
    }

    static Deal Purchase(string name, string paid, int price, string rewards) =>
        new(name, paid, price, Pembra.BattleReward.ParseList(rewards).ConvertAll(reward => (reward.FullName, (double)reward.RewardCount)));

    static string NameOf(Currency currency) => Wallet.CurrencyConvertMap.First(entry => entry.Value == currency).Key;

    MonsterConfig Kind(string id) => Tables.MonsterMap.findById(id)!;
}
