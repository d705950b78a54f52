namespace Pembra;

/// <summary>One item as things stand now: how many the player owns, which goods sell it, and the ways to buy and to use it.</summary>
public class ItemUseOrBuyLogic(ItemsConfig item)
{
    public ItemUseOrBuyLogic(string itemId) : this(GameConfig.GetItemsConfig(itemId)!) { }

    public ItemsConfig ItemConfig => item;
    public int ItemsOwnded { get; } = ItemCache.Get(item.DescId)?.Count ?? 0;

    /// <summary>The first in the table that is still to be had, so the bargain of the day before the ordinary price.</summary>
    public GoodsConfig? BuyGoodsConfig { get; } =
        GameConfig.GoodsMap.allValue.FirstOrDefault(goods => goods.SellsOne(item.DescId) && ShopAndIvyManager.Instance.IsAvailable(goods));

    /// <summary>Told whether an item was used, or only bought.</summary>
    public Action<bool>? AfterItemBuyCallback { get; set; }

    /// <summary>Runs before the player is taken to the gold shop.</summary>
    public Action? LeavingCallback { get; set; }

    public void DoBuy()
    {
        if (BuyGoodsConfig is not { } goods) return;
        GoodsPurchase.Offer(goods, _ =>
        {
            // Told before the question: should the use fail, the item must not be offered for sale a second time.
            AfterItemBuyCallback?.Invoke(false);
            GoodsPurchase.Announce(goods, DoUse);
        }, LeavingCallback);
    }

    public void DoUse()
    {
        if (item.Type == ItemType.GachaTicket) Game.ShowGacha();
        else if (item.Type == ItemType.GutsRecovery)
            ShopAndIvyManager.Instance.UseRecoveryItem(item.DescId, () => AfterItemBuyCallback?.Invoke(true));
    }
}
