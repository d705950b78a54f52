/*
 * Sells monsters and items at prices that rise with each purchase. Both trade methods find the
 * row, read the count for the current period, check season and limit, raise the count and leave
 * payment and goods to Exchange. The counts live on the account by trade id, and MonstersBought
 * and ItemsBought report them for the summon screen's state.
 */
using Pembra.Rpc;

namespace Pembra.Server;

public sealed partial class Account
{
    // By trade id.
    public Dictionary<string, Ration> MonsterTrades { get; set; } = [];
    public Dictionary<string, Ration> ItemTrades { get; set; } = [];
}

/// <summary>Monsters and items bought outright, each dearer than the last until its period ends. The answers hold balances.</summary>
sealed class SummonTrades(GameTables tables, ServerClock clock, Calendar calendar, Wallets wallets, Rewards rewards, Deeds deeds)
{
    [Method(Methods.Gacha.GachaTrade_MethodName)]
    public UserPropertiesChange GachaTrade(Account player, string tradeId)
    {
        var trade = tables.GachaTradeMap.findById(tradeId) ?? throw NoSuchTrade();
        // A monster trade names its own period in its row, whereas item trades below are always
        // counted by the day.
        var bought = Bought(player, player.MonsterTrades, tradeId, trade.RefreshableUnit);
        RequireOnOffer(trade, trade.Limit, bought);

        player.MonsterTrades[tradeId] = bought with { Bought = bought.Bought + 1 };
        // The count from before this purchase sets the price: with Price 100, PriceAdd 50 and two
        // bought, it is 100 + 50 * 2 = 200. The cast makes the multiplication run in 64 bits.
        return Exchange(player, trade.CurrencyType, trade.Price + (long)trade.PriceAdd * bought.Bought, $"monster_{trade.MonsterId}[1]");
    }

    [Method(Methods.Gacha.TradeItem_MethodName)]
    public UserPropertiesChange TradeItemV2(Account player, string tradeId)
    {
        var trade = tables.GachaTradeItemMap.findById(tradeId) ?? throw NoSuchTrade();
        // The row names its currency as text. One that the map doesn't know is answered like an
        // unknown trade.
        if (!Wallet.CurrencyConvertMap.TryGetValue(trade.Currency, out var currency)) throw NoSuchTrade();
        var bought = Bought(player, player.ItemTrades, tradeId, RefreshableUnit.Daily);
        RequireOnOffer(trade, trade.Limit, bought);

        player.ItemTrades[tradeId] = bought with { Bought = bought.Bought + 1 };
        return Exchange(player, currency, trade.Price + (long)trade.PriceAdd * bought.Bought, trade.MonsterId);
    }

    /// <summary>
    /// Goes through the table, not the account, because the period stands in the row. Counts of
    /// trades that have left the table are therefore passed over.
    /// </summary>
    public Dictionary<string, int> MonstersBought(Account player) => tables.GachaTradeMap
        .Where(trade => player.MonsterTrades.ContainsKey(trade.DescId))
        .ToDictionary(trade => trade.DescId, trade => Bought(player, player.MonsterTrades, trade.DescId, trade.RefreshableUnit).Bought);

    public Dictionary<string, int> ItemsBought(Account player) =>
        player.ItemTrades.Keys.ToDictionary(id => id, id => Bought(player, player.ItemTrades, id, RefreshableUnit.Daily).Bought);

    UserPropertiesChange Exchange(Account player, Currency currency, long price, string reward)
    {
        // Room is checked before the wallet is touched, so a full bag is refused without a
        // payment.
        Bags.RequireRoomFor(player, reward);
        wallets.Pay(player, currency, price, ChangeReason.GachaTrade);
        var change = rewards.Grant(player, reward, ChangeReason.GachaTrade);
        deeds.Tell(player, Deed.SummonTraded);
        change.WalletChange = Wallets.Balances(player);
        return change;
    }

    void RequireOnOffer(ScheduledConfig trade, int limit, Ration bought)
    {
        if (!calendar.IsInSeason(trade)) throw new GameError(GameErrorCodes.IapPromotionNotAvailable, "the trade is not open");
        // A limit of 0 or less means no limit. With a limit of 3, the purchase is refused once
        // three are counted.
        if (limit > 0 && bought.Bought >= limit) throw new GameError(GameErrorCodes.CanNotBuyAgain);
    }

    /// <summary>
    /// A trade never made starts from a count of 0. The result is only returned, so a buyer's new
    /// count must be written back by the caller.
    /// </summary>
    Ration Bought(Account player, Dictionary<string, Ration> counts, string tradeId, RefreshableUnit unit) =>
        (counts.GetValueOrDefault(tradeId) ?? new(0, default)).On(clock.PeriodOf(player, unit));

    static GameError NoSuchTrade() => new(GameErrorCodes.BadRequest, "no such trade");
}
