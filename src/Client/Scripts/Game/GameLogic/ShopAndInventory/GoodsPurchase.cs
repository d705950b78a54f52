namespace Pembra;

/// <summary>The dialogs around buying one of some goods, alike in the shop and in the energy dialogs.</summary>
public static class GoodsPurchase
{
    /// <summary>Asks the player and buys, or tells them that the gold is short.</summary>
    /// <param name="bought">Gets the id of the item that was bought, if the goods held one.</param>
    /// <param name="leaving">Runs before the player is taken to the gold shop.</param>
    public static void Offer(GoodsConfig goods, Action<string?> bought, Action? leaving = null)
    {
        if (Player.Instance.Wallet.Gold < goods.Price)
        {
            Notices.Closable("title_notice", "not_enough_money", "recharge").SetButtonCallbacks(leaving + Game.ShowShop);
            StatNotification.SendSingerEvent(StatsEventNames.DLG_NO_GOLD);
            return;
        }
        ConfirmBuyDialog.Ask(goods, () => ShopAndIvyManager.Instance.BuyGoodsNew(goods.DescId, 1, goods.Price, bought, showReward: false));
    }

    /// <summary>Tells of the purchase and, where the goods say so, offers to use it at once.</summary>
    public static void Announce(GoodsConfig goods, Action use)
    {
        if (goods.AskUse) Notices.Closable("title_notice", "buy_success_ask_use", "no_label", "yes_label").SetButtonCallbacks(null, use);
        else Notices.Closable("title_notice", "buy_success_desc", "confirm_label");
    }
}
