/*
 * Fills one row from an IapItemConfig: setData looks up the promotion for its Sku, then sets the
 * picture, wording, price and badges. Config and Promotion are replaced on each call and IsNews
 * reads both, so it may be asked only after setData.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>A row of the gem shop: one of the store's packs.</summary>
public class CashAndBuyItemRender : OfferItemRender
{
    public Text DescTxt = null!, ValueShadowTxt = null!;
    public SceneObject ItemHolder = null!, AlertGo = null!;

    public IapItemConfig Config { get; private set; } = null!;
    public IapPromotion? Promotion { get; private set; }

    /// <summary>Whether the shop's badge may be lit for this pack.</summary>
    public bool IsNews => Config.DescId == GameConst.DailyGoldItemDescId || Promotion is { Notify: true };

    ShopItemIconItemRender itemRender => field ??= ShopItemIconItemRender.CreateFramed(ItemHolder);

    public override void setData(object? data)
    {
        base.setData(data);
        Config = (IapItemConfig)data!;
        Promotion = IapManager.Instance.ActiveItemPromotions.GetValueOrDefault(Config.Sku);
        itemRender.setData("gold[1]");
        // Comes after setData, which first gives the icon a plain gold reward.
        itemRender.ReloadGoldImage(Config.DescId);

        (string name, DescTxt.text) = IapManager.Instance.Wording(Config);
        ShowTitle(name);
        // A pack the store doesn't know gets an empty price.
        ValueTxt.text = ValueShadowTxt.text = IapManager.Instance.StoreItem(Config.Sku)?.LocalizedPrice ?? "";

        AlertGo.SetActive(IsNews && AlertManager.Instance.NumAlertsForId("cashBuyNumIndicator") > 0);
        PromoGo.SetActive(IsNews || Config.ShowPromo);
        // The card follows the promotion mark just set.
        ShowCard(PromoGo.ActiveSelf);
    }
}
