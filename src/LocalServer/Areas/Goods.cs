namespace Pembra.Server;

/// <summary>Stand-in until the shop is built: no goods are rationed, and only what a revive needs is bought and used.</summary>
sealed class Goods(GameTables tables, Wallets wallets, Rewards rewards)
{
    [Method("goods.filter")]
    public Dictionary<string, int> Filter(Account player) => [];

    [Method("goods.buyV3")]
    public object Buy(Account player, string id, int count)
    {
        if (count is < 1 or > 99 || tables.GoodsMap.findById(id) is not { DailyLimitCount: 0 } goods)
            throw new GameError(GameErrorCodes.BadRequest);
        wallets.Pay(player, Currency.Gold, (long)goods.Price * count, Rpc.ChangeReason.BuyGoods);
        var change = rewards.Grant(player, goods.Contents, Rpc.ChangeReason.BuyGoods, count);
        change.WalletChange = Wallets.Balances(player);
        return new { u = change };
    }

    [Method("item.use")]
    public void Use(Account player, string id, int count)
    {
        if (tables.ItemsMap.findById(id)?.Type != ItemType.ReviveItem) throw new GameError(GameErrorCodes.BadRequest);
        Bags.Take(player.Items, id, count);
        player.Battle?.HasRevived = true;
    }
}
