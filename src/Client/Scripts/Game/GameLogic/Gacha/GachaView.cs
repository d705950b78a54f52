namespace Pembra;

/// <summary>A plain price list of all summons, for the home HUD that has no summon screen.</summary>
public class GachaView : BaseDialog
{
    public BaseList GachaTable = null!;

    protected override void Started() => GachaTable.SetListData(GameConfig.GachaMap.allValue);
}

public class GachaPriceItemRender : ItemRender
{
    public Text NameTxt = null!, PriceTxt = null!;
    public Image CurrencyImg = null!;

    public override void setData(object? d)
    {
        base.setData(d);
        var summon = (GachaConfig)d!;
        NameTxt.text = VLoc.T("dialog", summon.DescId == GameConst.FreeGachaDescId ? "free_gacha_title" : "rare_gacha_title");
        PriceTxt.text = Numbers.Amount(summon.PriceCurrency?.Count ?? 0);
        CurrencyImg.Sprite = ItemIconItemRender.GetCurrencySprite(summon.PriceCurrency?.Type ?? Currency.Gold);
    }
}
