using Pembra.Rpc;

namespace Pembra;

/// <summary>A row of the gold shop: a pack of gold for real money.</summary>
public class CashAndBuyItemRender : OfferItemRender
{
    public Text DescTxt = null!, ValueShadowTxt = null!;
    public SceneObject ItemHolder = null!, AlertGo = null!;

    public IapItemConfig Config { get; private set; } = null!;
    public IapPromotion? Promotion { get; private set; }

    ShopItemIconItemRender itemRender => field ??= ShopItemIconItemRender.CreateFramed(ItemHolder);

    public override void setData(object? data)
    {
        base.setData(data);
        Config = (IapItemConfig)data!;
        Promotion = IapManager.Instance.ActiveItemPromotions.GetValueOrDefault(Config.Sku);
        itemRender.setData("gold[1]");
        itemRender.ReloadGoldImage(Config.DescId);

        ShowTitle(Promotion is null ? VLoc.T("iapitem_name", Config.DescId) : VLoc.T("iapitem_promotion", Promotion.DescId));
        DescTxt.text = Promotion is null ? VLoc.T("iapitem_discription", Config.DescId) : VLoc.T("iapitem_promotion_desc", Promotion.DescId);
        ValueTxt.text = ValueShadowTxt.text = IapManager.Instance.StoreItem(Config.Sku)?.LocalizedPrice ?? "";

        bool isNews = Config.DescId == GameConst.DailyGoldItemDescId || Promotion is { Notify: true };
        AlertGo.SetActive(isNews && AlertManager.Instance.NumAlertsForId("cashBuyNumIndicator") > 0);
        PromoGo.SetActive(isNews || Config.ShowPromo);
        ShowCard(PromoGo.ActiveSelf);
    }
}
