/*
 * Shows the coins and golden apples from a sale; Show opens the dialog and fills it through
 * setData, and the hardware back button closes it by pressing CloseBtn.
 */
namespace Pembra;

/// <summary>What the surplus of a summon has fetched.</summary>
public class MonsterSaleRewardsView : BaseDialog, IHardwareBackButtonHandler
{
    public Text CoinValueTxt = null!, GoldAppleValue = null!;
    public SceneObject GoldAppleGo = null!;
    public Button CloseBtn = null!;

    public static void Show(int coins, int goldApples) =>
        PopupManager.Open<MonsterSaleRewardsView>("UI/Gacha/MonsterSaleRewardsView", view => view.setData(coins, goldApples));

    protected override void Created() => CloseBtn.Click += () => PopupManager.RemoveDialog(this);

    public void setData(int sCoin, int sGoldApple)
    {
        CoinValueTxt.text = Numbers.Count(sCoin);
        GoldAppleValue.text = Numbers.Count(sGoldApple);
        // Coins are shown even at 0, golden apples only from 1 up.
        GoldAppleGo.SetActive(sGoldApple > 0);
    }

    public void OnHardwareBackButtonPressed() => CloseBtn.Press();
}
