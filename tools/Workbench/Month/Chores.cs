/*
 * Plays the housekeeping part of a simulated player's day through the keeper's calls to the
 * server. Collect takes in rewards and mail; Spend buys, trades, summons and then trains with what
 * came of it. Both begin with MakeRoom, which may itself train and sell. What to do is decided
 * from the keeper's account, so the order of the steps matters: each acts on what the last one
 * left.
 */
using Pembra.Rpc;
using Pembra.Server;
using static Pembra.Rpc.Methods;

namespace Pembra.Bench;

/// <summary>Collecting what has come, and spending it as a sensible player would.</summary>
sealed class Chores(Keeper keeper)
{
    const int LeastRoom = 10;
    // Coins buy what they can only while so many times its price stay for merging.
    const int CoinReserve = 4;

    static readonly string[] RankClaims =
    [
        Event.ClaimRaidFirstHalfRankReward_MethodName, Event.ClaimRaidSecondHalfRankReward_MethodName, Event.ClaimRaidTotalRankReward_MethodName,
        Event.ClaimTowerFirstHalfRankReward_MethodName, Event.ClaimTowerSecondHalfRankReward_MethodName, Event.ClaimTowerTotalRankReward_MethodName,
    ];

    static GameTables Tables => GameConfig.Tables;

    Account Account => keeper.Account;

    public void Collect()
    {
        MakeRoom();
        foreach (string claim in RankClaims) keeper.Try(claim);
        // Claims every message by its key, and makes no call for an empty box.
        if (Account.Mail.Count > 0) keeper.Call(Methods.Inbox.Claim_MethodName, new() { ["msgIds"] = Account.Mail.Keys });
        keeper.ClaimTrophies();
    }

    public void Spend()
    {
        MakeRoom();
        // One of each offer that is renewed daily.
        foreach (var bargain in Tables.GoodsMap.Where(goods => goods.DailyReset))
            keeper.Try(Methods.Goods.BuyV3_MethodName, new() { ["id"] = bargain.DescId, ["count"] = 1 });
        Trade();
        Summon();
        Train();
    }

    public void Train()
    {
        keeper.Merge();
        // Magas of this kind are turned into coins once the merging is done, so that they are
        // there for it.
        var coinMagas = Account.Magas.Where(stack => Coach.Kind(stack.Key).IsProNone()).ToDictionary();
        if (coinMagas.Count > 0) Sell([], coinMagas);
        // No call is made before some card has reached the level for the main slot.
        if (Account.Cards.Values.Any(card => Coach.Level(card) >= Tables.Const.MonsterMainSlotLV))
            keeper.Try(Card.AutoSetEntanglementsForAllMainTeam_MethodName);

        // The avatar follows the first card of the best team, and is sent just when it changes.
        string best = new Coach(Account).Team(bossId: null)[0];
        if (best != Account.AvatarCardId) keeper.Call(Methods.User.UpdateAvatar_MethodName, new() { ["avatarMonsterId"] = best });
    }

    /// <summary>By merging, then by selling what nobody would eat, then with gems, and at last by parting with the weakest.</summary>
    public void MakeRoom()
    {
        // Starts below 5 free places but then works towards 10, so that it need not run again
        // after a card or two.
        if (keeper.Room >= LeastRoom / 2) return;

        Train();
        if (keeper.Room < LeastRoom && Account.Magas.Count > 0) Sell([], Account.Magas);
        // Buys places until there is room enough or a purchase fails.
        while (keeper.Room < LeastRoom && keeper.Try(Card.ImproveCardBagCapacity_MethodName)) { }
        // Takes as many spare cards as places are missing, the weakest first; with room enough the
        // count is zero or less, and none are taken.
        var weakest = Account.Cards.Values.Where(card => Bags.IsSpare(Account, card)).OrderBy(Coach.Might).Take(LeastRoom - keeper.Room).ToList();
        if (weakest.Count > 0) Sell(weakest.ConvertAll(card => card.Id!), []);
    }

    // Apples are saved for a monster that the album lacks. All else goes into what is of use, the cheapest first.
    void Trade()
    {
        var now = ServerClock.At(keeper.Now.ToUnixTimeSeconds());
        var wishes = Tables.GachaTradeMap.Where(trade => trade.IsOpen(now) && !Account.Album.ContainsKey(trade.MonsterId));
        foreach (var wish in wishes) keeper.Try(Gacha.GachaTrade_MethodName, new() { ["tradeId"] = wish.DescId });
        // Looks at the album again, because a trade just made may have brought the monster.
        bool savesApples = wishes.Exists(wish => wish.CurrencyType == Currency.GoldApple && !Account.Album.ContainsKey(wish.MonsterId));

        var bought = keeper.Call<GachaState>(Gacha.State_MethodName).GachaTradeItemTimes!;
        // Turns each trade into one offer per purchase still left today, at its rising price. With
        // a limit of 3, one already made, a price of 100 and an increase of 50, the offers cost
        // 150 and 200.
        var offers = Tables.GachaTradeItemMap.Where(trade => IsOfUse(BattleReward.Parse(trade.MonsterId)!))
            .SelectMany(trade => Enumerable.Range(0, trade.Limit).Skip(bought.GetValueOrDefault(trade.DescId))
                .Select(made => (trade.DescId, Currency: Wallet.CurrencyConvertMap[trade.Currency], Price: trade.Price + made * trade.PriceAdd)));
        foreach (var (id, currency, price) in offers.OrderBy(offer => offer.Price))
        {
            if (currency == Currency.GoldApple && savesApples) continue;
            // A price of 100 coins needs a purse of 500; in other currencies the bare price will
            // do.
            if (keeper.Has(currency) >= (currency == Currency.Coin ? price * (1 + CoinReserve) : price))
                keeper.Try(Gacha.TradeItem_MethodName, new() { ["tradeId"] = id });
        }
    }

    /// <summary>
    /// An item is of use while the player has none. Of the magas, an exceed card needs a member of
    /// the first party with its rarity who is still below the limit; the others count unless they
    /// are of the kind that Train sells.
    /// </summary>
    bool IsOfUse(BattleReward goods)
    {
        if (goods.Type == RewardType.Item) return Account.Items.GetValueOrDefault(goods.RewardItem) == 0;

        var maga = Coach.Kind(goods.RewardItem);
        if (!maga.IsExceedCard()) return !maga.IsProNone();
        return Account.Parties[0].Select(id => Account.Cards[id])
            .Any(card => Coach.Kind(card.DescId!).Rarity == maga.Rarity && card.ExceedTime < MonsterModel.ExceedTimeLimit);
    }

    void Summon()
    {
        keeper.Try(Gacha.GachaV2_MethodName, new() { ["gachaId"] = Keeper.RareSummon.DescId, ["multi"] = 1, ["free"] = true });
        keeper.Summon();
        var price = Newcomers.FreeSummonPrice(Tables);
        // As many as the purse pays for, up to the limit for one call: 35 points at a price of 10
        // make 3.
        int count = Math.Min(keeper.Has(price.Type) / price.Count, Tables.Const.GachaFreePointSummonMultiLimit);
        if (count > 0)
            keeper.Try(Gacha.GachaV2_MethodName, new() { ["gachaId"] = Tables.Const.FreeGachaDescId, ["multi"] = count, ["free"] = false });
    }

    void Sell(List<string> cards, Dictionary<string, int> magas) =>
        keeper.Call(Card.Sell_MethodName, new() { ["monsters"] = cards, ["magas"] = magas });
}
