namespace Pembra;

/// <summary>Holds a price against the player's purse. With too few coins it can still be confirmed, so ask <see cref="IsCoinEnough"/>.</summary>
public abstract class CoinConfirmView : QuestionDialog
{
    public LocText TitleTxt = null!, CoinNeededTxt = null!, CoinOwndedTxt = null!;
    public Color ShortColor;

    public bool IsCoinEnough { get; private set; }

    protected void ShowPrice(int price, string titleKey, string priceKey)
    {
        int coins = Player.Instance.Wallet.Coin;
        object[] sums = ["needed", Numbers.Amount(price), "owned", Numbers.Amount(coins)];
        IsCoinEnough = coins >= price;
        TitleTxt.SetLocale(IsCoinEnough ? titleKey : "coin_not_enough_label");
        CoinNeededTxt.SetLocale(priceKey, sums);
        CoinOwndedTxt.SetLocale(IsCoinEnough ? "create_guild_coin_owned_label" : "create_guild_coin_owned_not_enough_label", sums);
        if (!IsCoinEnough) CoinOwndedTxt.Color = ShortColor;
    }
}
