using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>Selling cards, looking back at those that came and went, and buying back what was sold in haste.</summary>
sealed class Sales(GameTables tables, Bags bags, Wallets wallets, CardHistory history, ServerClock clock, Deeds deeds)
{
    static readonly TimeSpan RansomTime = TimeSpan.FromDays(7);

    /// <summary>The answer's wallet holds differences.</summary>
    [Method(Methods.Card.Sell_MethodName)]
    public UserPropertiesChange Sell(Account player, List<string> monsters, Dictionary<string, int> magas)
    {
        long coins = 0, apples = 0;
        foreach (var card in Bags.SpareCards(player, monsters))
        {
            Price(card.DescId!, bags.Level(card), card.ExceedTime, count: 1);
            bags.RemoveCard(player, card, ChangeReason.SellCard);
        }
        foreach (var (kind, count) in magas)
        {
            Bags.Take(player.Magas, kind, count);
            Price(kind, level: 1, exceedTime: 0, count);
        }

        var before = Wallets.Balances(player);
        wallets.Earn(player, Currency.Coin, coins, ChangeReason.SellCard);
        wallets.Earn(player, Currency.GoldApple, apples, ChangeReason.SellCard);
        deeds.Tell(player, Deed.CardSold, monsters.Count + magas.Values.Sum());
        return new() { Reason = ChangeReason.SellCard, WalletChange = Wallets.Differences(player, before), WalletChangeDelta = true };

        void Price(string kind, int level, int exceedTime, long count)
        {
            var price = CardRules.SellPrice(bags.Kind(kind), level, exceedTime, tables);
            coins += price.Coins * count;
            apples += price.GoldApples * count;
        }
    }

    [Method(Methods.Card.GetRecentComingMonsters_MethodName)]
    public RecentMonsters GetRecentComingMonsters(Account player) => Listed(player, player.CardsCome);

    [Method(Methods.Card.GetRecentAwayMonsters_MethodName)]
    public RecentMonsters GetRecentAwayMonsters(Account player) => Listed(player, LatelyGone(player));

    /// <summary>The card comes back as it left, under its old id. The answer's wallet holds the new balance.</summary>
    [Method(Methods.Card.RansomMonster_MethodName)]
    public UserPropertiesChange RansomMonster(Account player, string id)
    {
        var card = LatelyGone(player).FirstOrDefault(entry => entry.MonsterId == id && entry.AwayReason == ChangeReason.SellCard)?.Monster
            ?? throw new GameError(GameErrorCodes.PleaseReturnToMainPage, "no such sale");
        Bags.RequireRoom(player);

        wallets.Pay(player, Currency.GoldApple, Ransom(card), ChangeReason.Ransom);
        player.Cards[id] = card;
        history.Came(player, card, ChangeReason.Ransom);
        return new()
        {
            Reason = ChangeReason.Ransom,
            Monsters = [card],
            WalletChange = new() { [(int)Currency.GoldApple] = player.Wallet[Currency.GoldApple] },
        };
    }

    int Ransom(Monster card) => CardRules.Ransom(bags.Kind(card.DescId!));

    // Older ones are left out of the list too, so that it offers nothing that can't be had.
    IEnumerable<RecentMonster> LatelyGone(Account player) =>
        player.CardsGone.Where(entry => clock.Seconds - entry.Time <= RansomTime.TotalSeconds);

    RecentMonsters Listed(Account player, IEnumerable<RecentMonster> entries) => new()
    {
        List =
        [
            .. entries.Select(entry => new RecentMonster
            {
                MonsterId = entry.MonsterId,
                Monster = entry.Monster, // only of one that has left: the client knows its own better
                Time = entry.Time,
                ComingReason = entry.ComingReason,
                AwayReason = entry.AwayReason,
                Ransom = entry is { AwayReason: ChangeReason.SellCard, Monster: { } sold } ? Ransom(sold) : 0,
            }),
        ],
    };
}
