/*
 * Sells goods for gold: the ration is taken first, then the price is paid, the contents granted
 * and the deed told.
 */
using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>The shop: goods for gold, at the table's prices and within its limits.</summary>
sealed class Goods(GameTables tables, Wallets wallets, Rewards rewards, Rations rations, Deeds deeds)
{
    [Method(Methods.Goods.Filter_MethodName, IsQuiet = true)]
    public Dictionary<string, int> Filter(Account player) => rations.Left(player);

    [Method(Methods.Goods.BuyV3_MethodName)]
    public GoodsBuy BuyV3(Account player, string id, int count)
    {
        var goods = tables.GoodsMap.findById(id) ?? throw new GameError(GameErrorCodes.BadRequest, "no such goods");
        Items.CheckCount(count);

        rations.Take(player, goods, count);
        // Widened before multiplying, as 3,000,000 times 1,000 would not fit an int.
        wallets.Pay(player, Currency.Gold, (long)goods.Price * count, ChangeReason.BuyGoods);
        var change = rewards.Grant(player, goods.Contents, ChangeReason.BuyGoods, count);
        deeds.Tell(player, Deed.GoodsBought, count);
        // Read after paying and granting, so the balances include both.
        change.WalletChange = Wallets.Balances(player);
        return new() { UserChange = change, GoodsFilter = rations.Left(player) };
    }
}
