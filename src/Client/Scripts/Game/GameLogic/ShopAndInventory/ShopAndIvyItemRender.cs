/*
 * Fills one row of the shop list from either of two models, goods on sale or an item the player
 * owns, and carries out the row's action. setData tries the data as both kinds, so at most one
 * model is set, and the later branches go by which one it is. doBuyOrUse then leads to a purchase,
 * a question before use, or the gacha. Lists are not touched from here: once something is bought
 * or used, an event of NotificationCenter has them rebuilt.
 */
namespace Pembra;

public record GoodsItemModel(GoodsConfig Config);

public record InventoryItemModel(ItemsConfig Config, int Count)
{
    public string DescId => Config.DescId;
}

/// <summary>A row of the shop: goods to buy, or an item that the player owns.</summary>
public class ShopAndIvyItemRender : OfferItemRender
{
    const int LargestBatch = 10;

    public Text DescriptionTxt = null!;
    public SceneObject ShopItemHolder = null!, BuyGroup = null!, IvyGroup = null!, UseGo = null!, ReqGo = null!;

    bool canBuyOrUse;

    public GoodsItemModel? goodsModel { get; private set; }
    public InventoryItemModel? inventoryModel { get; private set; }

    ShopItemIconItemRender itemRender =>
        field ??= SceneObjectHelper.CreateStretchUI<ShopItemIconItemRender>(ShopItemIconItemRender.TemplatePath, ShopItemHolder)!;

    bool IsDailyOffer => goodsModel?.Config.DescId == GameConst.HalfPriceDailyItem;

    public override void setData(object? data)
    {
        base.setData(data);
        goodsModel = data as GoodsItemModel;
        inventoryModel = data as InventoryItemModel;
        // Without an inventory model the type is null and matches neither kind, so a row with no
        // model at all cannot be used. doBuyOrUse relies on this: if there are no goods, the item
        // is there and is of one of these two types.
        canBuyOrUse = goodsModel != null || inventoryModel?.Config.Type is ItemType.GutsRecovery or ItemType.GachaTicket;

        ShowCard(IsDailyOffer);
        ReqGo.SetActive(IsDailyOffer && AlertManager.Instance.NumAlertsForId(AlertManager.HalfPriceItemAlertKey) > 0);
        PromoGo.SetActive(goodsModel is { Config.ShowPromotion: true });
        BuyGroup.SetActive(goodsModel != null);
        IvyGroup.SetActive(inventoryModel != null);
        UseGo.SetActive(canBuyOrUse);
        if (goodsModel?.Config is { } goods)
            Show(LocManager.GoodsName(goods.DescId), LocManager.GoodsDescription(goods.DescId), goods.Contents, goods.Price);
        else if (inventoryModel is { DescId: var id } owned)
            Show(LocManager.ItemName(id), LocManager.ItemDescription(id), $"item_{id}", owned.Count);
    }

    public void doBuyOrUse()
    {
        if (!canBuyOrUse) return;

        if (goodsModel != null) Buy(goodsModel.Config);
        else if (inventoryModel!.Config.Type == ItemType.GutsRecovery) AskToUse(inventoryModel);
        else Game.ShowGacha();
    }

    void Show(string title, string description, string reward, int value)
    {
        ShowTitle(title);
        // The text may hold a backslash followed by an n as two characters, which become a real
        // line break here.
        DescriptionTxt.text = description.Replace(@"\n", "\n");
        itemRender.setData(reward);
        ValueTxt.text = Numbers.Amount(value);
    }

    // What follows the purchase holds on to the goods, not to the cell: that shows another row by then.
    void Buy(GoodsConfig goods)
    {
        GoodsPurchase.Offer(goods, itemId =>
        {
            GoodsPurchase.Announce(goods, use: () => UseBought(itemId));
            NotificationCenter.RaiseRefreshShop();
        });
        // This runs once Offer returns and does not depend on its callback, so the mark goes even
        // if nothing is bought.
        if (IsDailyOffer) AlertManager.ClearHalfPriceItemAlert(); // or the cell would show its mark again with the next refresh
        ReqGo.SetActive(false);
    }

    static void UseBought(string? itemId)
    {
        if (GameConfig.ItemsMap.findById(itemId) is { } item) new ItemUseOrBuyLogic(item).DoUse();
    }

    static void AskToUse(InventoryItemModel item)
    {
        const string Confirm = "cofirm_with_one_space_label";
        void Use(int count) => ShopAndIvyManager.Instance.UseRecoveryItem(item.DescId, NotificationCenter.RaiseRefreshInventory, count);

        // Of a batch item, 4 owned give a batch of 4, 25 owned give 10, and a single one gives 1,
        // which leaves only the plain confirm button.
        int batch = GameConst.BatchUseRecoveryItemIds.Contains(item.DescId) ? Math.Min(item.Count, LargestBatch) : 1;
        string[] buttons = batch > 1 ? ["use_one_recovery_item_label", "batch_use_recovery_item_label"] : [Confirm];
        // With one button only the first callback has a button to run it; batch is 1 then, so both
        // would use the same count.
        Notices.Closable(Confirm, "use_item_notice_label", buttons)
            .SetLocReplacements(new() { ["item"] = LocManager.ItemName(item.DescId), ["time"] = batch })
            .SetButtonCallbacks(() => Use(1), () => Use(batch));
    }
}
