/*
 * Fills the confirm dialogs for trades, one class for each way of paying. Each setData runs as the
 * fill step of GachaConfirmView.Ask: it compares the current price with the wallet, then writes
 * the texts. Compare comes before everything that depends on IsEnough. When the balance is short
 * the button reads as a close button, though it still confirms and so reaches the fellShort
 * callback.
 */
namespace Pembra;

/// <summary>Asks before a trade for golden apples, and says where more come from.</summary>
public class TradeGachaConfirmView : GachaConfirmView
{
    public Text GoldAppleNeededTxt = null!, GoldAppleOwndedTxt = null!, GoldAppleNotEnoughTxt = null!, NoticeTxt = null!;

    public bool IsGoldAppleEnough => IsEnough;

    public void setData(GachaTradeConfig trade) => Show(trade.GetCurrentPrice(), trade.PriceAdd > 0);

    public void setTradeConfigItemData(GachaTradeItemConfig trade) => Show(trade.GetCurrentPrice(), trade.PriceAdd > 0);

    /// <summary>
    /// Both kinds of trade config end up here, reduced to the price now and whether PriceAdd raises
    /// it with further trades.
    /// </summary>
    void Show(int price, bool rises)
    {
        Compare(price, Player.Instance.Wallet.GoldApple);
        Write(TitleTxt, "gacha_trade_configm_label", "goldapple_not_enough_label");
        Write(GoldAppleNeededTxt, "gold_apple_gacha_point_needed_label");
        Write(GoldAppleOwndedTxt, "gold_apple_gacha_point_owned_label", "gold_apple_gacha_point_owned_not_enough_label");
        Write(GachaButtonTxt, "trade_label", "close_label");
        // The hint on rising prices and the notice for a short balance exclude each other: the
        // hint needs IsEnough, the notice its opposite.
        HintTxt.Node.SetActive(IsEnough && rises);
        NoticeTxt.Node.SetActive(!IsEnough);
        GoldAppleNotEnoughTxt.Node.SetActive(ShowsShortNote);
    }
}

/// <summary>Asks before a trade for duel points.</summary>
public class PvpPointTradeGachaConfirmView : GachaConfirmView
{
    public Text PvpPointNeededTxt = null!, PvpPointOwndedTxt = null!;

    public bool IsPvpPointEnough => IsEnough;

    public void setData(GachaTradeConfig trade)
    {
        Compare(trade.GetCurrentPrice(), Player.Instance.Wallet.PvpPoints);
        // Depends on the price alone, so the hint also shows when the points fall short.
        HintTxt.Node.SetActive(trade.PriceAdd > 0);
        Write(TitleTxt, "gacha_trade_configm_label", "pvppoint_not_enough_label");
        Write(PvpPointNeededTxt, "pvppoint_gacha_point_needed_label");
        Write(PvpPointOwndedTxt, "pvppoint_gacha_point_owned_label", "pvppoint_gacha_point_owned_not_enough_label");
        Write(GachaButtonTxt, "trade_label", "close_label");
    }
}

/// <summary>Asks before a trade for any other currency.</summary>
public class CurrencyTradeGachaConfirmView : GachaConfirmView
{
    public Text CurrencyNeededTxt = null!, CurrencyOwndedTxt = null!;
    public Image CurrencyImg = null!;

    public bool IsCurrencyEnough => IsEnough;

    /// <summary>
    /// The caller works out the price, so it also has to pass rises as false for a price that stays
    /// the same, or the hint appears.
    /// </summary>
    public void setData(int needed, Currency currency, bool rises = true)
    {
        string name = LocManager.CurrencyName(currency);
        Compare(needed, Player.Instance.Wallet[currency]);
        CurrencyImg.Sprite = ItemIconItemRender.GetCurrencySprite(currency);
        HintTxt.Node.SetActive(rises);
        // Without a key for the short case the title stays the same, and the owned line and the
        // button tell the player.
        Write(TitleTxt, "gacha_trade_configm_label");
        Write(CurrencyNeededTxt, "currency_gacha_point_needed_label", null, "currency", name);
        Write(CurrencyOwndedTxt, "currency_owned_label", "currency_owned_not_enough_label", "currency", name);
        Write(GachaButtonTxt, "trade_label", "close_label");
    }
}
