/*
 * Shows the friend points and the price of a summon, and turns a tap into a confirmed count of
 * summons. The tap opens FreeGachaConfirmView, then the card bag is checked, then FreeGachaAction
 * gets the config id and the count. The owner has to set FreeGachaAction, or the summon ends there
 * without a call.
 */
namespace Pembra;

/// <summary>The summon for friend points, which spends as many as it can at once.</summary>
public class FreeGachaItemRender : BaseView
{
    public Button GachaBtn = null!;
    public Text PointsTxt = null!, PriceTxt = null!;

    GachaConfig freeGachaConfig = null!;

    public Action<string, int>? FreeGachaAction { get; set; }
    public Action? FreeGachaAgainAction { get; private set; }

    public override void Init()
    {
        freeGachaConfig = GameConfig.GachaMap.findById(GameConst.FreeGachaDescId)!;
        PriceTxt.text = Numbers.Amount(freeGachaConfig.PriceCurrency?.Count ?? 0);
        GachaBtn.Click += onFreeGacha;

        if (FTUEManager.GetStepData()?.FtueAction != FtueAction.GachaFreeOne) return;
        SetGuideModuleKey(GuideConst.M_GACHA_FREE);
        AddGuide(GuideConst.T_GACHA_FREE_ONE, GachaBtn);
        IsModuleReady = true;
    }

    public override void ConfigListeners()
    {
        NotificationCenter.UpdateFreeGacha += ShowPoints;
        ShowPoints();
    }

    public override void RemoveListeners() => NotificationCenter.UpdateFreeGacha -= ShowPoints;

    public void onFreeGacha()
    {
        // Filled while the dialog is set up, which Ask does before it can call the agreed
        // callback, so the count matches what the player saw.
        int times = 0;
        GachaConfirmView.Ask<FreeGachaConfirmView>(view =>
        {
            view.setData();
            times = view.GachaTimes;
        }, () => onFreeGachas(times));
    }

    void onFreeGachas(int times)
    {
        // Summoning again starts from the dialog, so the count is worked out anew from the points
        // left.
        FreeGachaAgainAction = onFreeGacha;
        new CardbagCapacityCheckLogic(showCloseBtn: false, () => onFreeGachas(times), Summon).CheckCapacity();
        StatNotification.SendSingerEvent("free_summon_do");

        void Summon() => FreeGachaAction?.Invoke(freeGachaConfig.DescId, times);
    }

    void ShowPoints() => PointsTxt.text = Numbers.Amount(Player.Instance.Wallet.FreeSummonPoints);
}
