namespace Pembra;

/// <summary>Names the price of one monster and asks whether it shall go.</summary>
public class MonsterConfirmSaleDialog : QuestionDialog
{
    const float BelowModelY = -320;

    public Text CoinTxt = null!, AppleCoinTxt = null!;
    public Button ConfirmBtn = null!, CancelBtn = null!;
    public SceneObject CoinGO = null!, AppleCoinGO = null!, ContentRect = null!;
    public ClickCell Card = null!;

    int coinPrice, appleCoinPrice;

    protected override void Created()
    {
        ConfirmBtn.Click += Confirm;
        CancelBtn.Click += CancelDialog;
    }

    /// <summary>Fills it and shows it.</summary>
    /// <param name="is3D">The dialog then stands lower, so that the model stays in sight.</param>
    public void SetData(MonsterModel monster, bool is3D, Action<bool> callback)
    {
        ContentRect.AnchoredPosition = new(0, is3D ? BelowModelY : 0);
        Card.setData(monster);
        monster.GetSellPrice(out coinPrice, out appleCoinPrice);
        CoinTxt.text = Numbers.Amount(coinPrice);
        AppleCoinTxt.text = Numbers.Amount(appleCoinPrice);
        AppleCoinGO.SetActive(appleCoinPrice > 0);
        Ask(() => callback(true), () => callback(false));
    }
}
