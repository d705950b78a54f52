namespace Pembra;

/// <summary>The picture of an auction's currency: gems, or else golden apples.</summary>
public class AuctionTypeIconComponent : Component
{
    Image AuctionIcon => field ??= Node.Get<Image>()!;

    /// <summary>"gems", or "gem" when there is but one.</summary>
    public static string GetAcutionLocText(Currency currency, int amount = 0) => LocManager.DialogString((currency, amount) switch
    {
        (Currency.Gold, 1) => "currency_cash_one_label",
        (Currency.Gold, _) => "currency_cash_label",
        (_, 1) => "currency_goldapple_one_label",
        _ => "currency_goldapple_label",
    });

    /// <summary>A text about an amount; <paramref name="tax"/> is what the house has kept of it.</summary>
    public static string Priced(string key, int amount, Currency currency, int tax = 0) =>
        VLoc.T("dialog", key, new()
        {
            ["num"] = Numbers.Amount(amount), ["disc"] = Numbers.Amount(tax), ["currency"] = GetAcutionLocText(currency, amount),
        });

    public void SetIconType(Currency currency) =>
        AuctionIcon.Sprite = SpritesCache.GetSpriteFrame(currency == Currency.Gold ? "Share3_icon_CashBig" : "Share3_icon_goldapple");
}
