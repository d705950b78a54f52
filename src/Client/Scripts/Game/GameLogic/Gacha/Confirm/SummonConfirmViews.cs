/*
 * Fills the confirm dialogs for summons with the price, the balance and the matching texts. Each
 * setData serves as the fill step of GachaConfirmView.Ask, which reads IsEnough after the player
 * agrees and picks the callback by it. Compare has to run before Write and ShowsShortNote, because
 * both choose by IsEnough.
 */
namespace Pembra;

/// <summary>Asks before a rare summon for gems.</summary>
public class RareGachaConfirmView : GachaConfirmView
{
    public Text NeededTxt = null!, OwnedTxt = null!, CashNotEnoughTxt = null!;

    public bool IsCashEnough => IsEnough;

    public void setData(bool isTenRareGacha)
    {
        var summon = GameConfig.GachaMap.findById(GameConst.RareGachaDescId)!;
        // Amount and currency both come from the config, so the balance compared below follows the
        // currency set there.
        var price = isTenRareGacha ? summon.PriceMultiCurrency! : summon.PriceCurrency!;
        Compare(price.Count, Player.Instance.Wallet[price.Type]);
        Write(TitleTxt, "gacha_confirm_label", "cash_not_enough_label");
        Write(NeededTxt, "rare_gacha_point_needed_label");
        Write(OwnedTxt, "rare_gacha_point_owned_label", "rare_gacha_point_owned_not_enough_label");
        // When gems fall short the same button offers to buy some, and pressing it leads to the
        // fellShort callback of Ask.
        Write(GachaButtonTxt, isTenRareGacha ? "ten_rare_gacha_label" : "rare_gacha_label", "buy_cash_label");
        CashNotEnoughTxt.Node.SetActive(ShowsShortNote);
    }
}

/// <summary>Asks before a rare summon for tickets.</summary>
public class InvokerGachaConfirmView : GachaConfirmView
{
    public Text NeededTxt = null!, OwnedTxt = null!, CashNotEnoughTxt = null!;

    public bool IsInvokerEnough => IsEnough;

    public void setData(bool isTenTicketGacha)
    {
        // A summon costs one ticket, a fixed rate that is not read from the config.
        Compare(isTenTicketGacha ? 10 : 1, ItemCache.GetItemCountByType(ItemType.GachaTicket));
        Write(TitleTxt, "gacha_confirm_label", "invoker_not_enough_label");
        Write(NeededTxt, "invoker_needed_label");
        Write(OwnedTxt, "invoker_owned_label", "invoker_owned_not_enough_label");
        Write(GachaButtonTxt, isTenTicketGacha ? "ten_ticket_rare_gacha_label" : "ticket_rare_gacha_label", "buy_cash_label");
        CashNotEnoughTxt.Node.SetActive(ShowsShortNote);
    }
}

/// <summary>Offers as many summons as the player's friend points pay for.</summary>
public class FreeGachaConfirmView : GachaConfirmView
{
    public Text FreePointNeededTxt = null!, FreePointOwndedTxt = null!;

    public bool IsPointEnough => IsEnough;
    public int GachaTimes { get; private set; }

    public void setData()
    {
        var price = GameConfig.GachaMap.findById(GameConst.FreeGachaDescId)!.PriceCurrency!;
        int owned = Player.Instance.Wallet[price.Type];
        // Whole summons that the points cover, up to the limit: 250 points at 100 each give 2. A
        // price of zero gives 0 instead of a division by zero.
        GachaTimes = price.Count > 0 ? Math.Min(owned / price.Count, GameConst.GachaFreePointSummonMultiLimit) : 0;
        // With 30 points at a price of 100 the count is 0, yet the dialog still names 100, the
        // price of one summon, as needed.
        Compare(Math.Max(1, GachaTimes) * price.Count, owned);
        // Compare takes a price of zero as affordable, so the count decides instead. This must
        // come before the Write calls.
        IsEnough = GachaTimes > 0;
        Write(TitleTxt, "free_gacha_title");
        Write(FreePointNeededTxt, "free_gacha_point_needed_label");
        Write(FreePointOwndedTxt, "free_gacha_point_owned_label", "free_gacha_point_owned_not_enough_label");
        Write(GachaButtonTxt, "multi_time_gacha_label", "close_label", "time", GachaTimes);
    }

    protected override void afterTweenIn()
    {
        SetGuideModuleKey(GuideConst.M_GACHA_FREE_CONFIRM);
        AddGuide(GuideConst.T_GACHA_CONFIRM, GachaBtn);
        IsModuleReady = true;
    }
}
