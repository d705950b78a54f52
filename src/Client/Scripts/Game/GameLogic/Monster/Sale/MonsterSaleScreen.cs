/*
 * Runs the sale screen around a MonstersSelectView, whose selection is the one record of what is
 * chosen. ShowBag sets the picker up afresh, and ShowSelection redraws label and prices from the
 * selection. With monsters chosen, the sale button leads through the slot check and the warning
 * about precious ones to MonsterSale.Sell, and a cancel at either stops the chain. A successful
 * sale shows the bag anew.
 */
using static Pembra.NotificationCenter;

namespace Pembra;

/// <summary>Sells many monsters at once. While none is chosen, the sale button chooses the spare ones.</summary>
public class MonsterSaleScreen : SceneScreen
{
    const int MonstersOnShortBackground = 20;
    const float RollSeconds = 0.25f;

    public SceneObject SelectViewParent = null!, SaleDoubleBG = null!, GoldApplePill = null!;
    public Button SaleBtn = null!, ResetBtn = null!;
    public LocText SaleTxt = null!;
    public Text CoinValueTxt = null!, GoldAppleValue = null!;

    /// <summary>
    /// The amount on display at this moment, fractions included. A new roll starts from it, so a
    /// change in mid-roll doesn't jump.
    /// </summary>
    float shownCoins;
    Tween? roll;

    public MonstersSelectView SelectView { get; private set; } = null!;

    /// <summary>The picker's own dictionary.</summary>
    public Dictionary<string, MonsterModel> SelectedMonsters => SelectView.GetSelectResult();

    public static void Show() => CreateRootByKey<MonsterSceneType>((int)MonsterSceneType.Monster_Sale_SCREEN);

    public override void Init()
    {
        base.Init();
        SaleBtn.Click += Sale;
        ResetBtn.Click += onBack;
        StatNotification.SendSingerEvent(StatsEventNames.ENTRY_CARD_SELL);
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        SaleDoubleBG.SetActive(MonsterCache.Count > MonstersOnShortBackground);
        SelectView = MonstersSelectView.Create(SelectViewParent);
        MonsterChangedFromDetailsView += FollowDetails;     // after the picker, which lets go of what was sold or locked there
        ShowBag();
    }

    /// <summary>
    /// Pairs with CreateChildren: the event is static and would otherwise keep this screen and go
    /// on calling it.
    /// </summary>
    public override void OnExit() => MonsterChangedFromDetailsView -= FollowDetails;

    public override void OnRefresh() => ShowBag();

    public override void onBack()
    {
        SelectView.Reset();
        ShowSelection();
        base.onBack();
    }

    void ShowBag()
    {
        var model = MonstersSelectViewModel.ForSpares();
        model.SelectCount = MonsterCache.Count;
        model.RenderType = MonsterViewRenderType.SALE_SELECT_TYPE;
        model.SortDataType = LocalDataType.Monsters_SaleSort;
        model.MonsterSelected = _ => ShowSelection();
        // The old selection must go before the new model is set up, since it can hold monsters
        // that were just sold.
        SelectView.Reset();
        SelectView.Setup(model);
        ShowSelection();
    }

    void FollowDetails(MonsterChangedFromDetailsType change, string? id) => ShowSelection();

    void ShowSelection()
    {
        var (coins, apples) = MonsterSale.PriceOf(SelectedMonsters.Values);
        SaleTxt.SetLocale(SelectedMonsters.Count > 0 ? "monster_sell_label" : "auto_label");
        GoldAppleValue.text = Numbers.Amount(apples);
        GoldApplePill.SetActive(apples > 0);
        // Without this, the old roll and the new one would both write shownCoins.
        roll?.Kill();
        roll = Tween.To(this, () => shownCoins, ShowCoins, coins, RollSeconds);
    }

    void ShowCoins(float coins)
    {
        shownCoins = coins;
        CoinValueTxt.text = Numbers.Amount((long)MathF.Round(coins));
    }

    void Sale()
    {
        if (SelectedMonsters.Count == 0)
        {
            // Spare joins magas with monsters that are none, so its two groups can't bring the
            // same one twice; ToDictionary throws on a repeated key.
            SelectView.PresetSelectMonsters(MonsterSale.Spare(SelectView.Listed).ToDictionary(monster => monster.Id));
            // FollowDetails hears this too and redraws the label and prices for the preset.
            RaiseMonsterChangedFromDetailsView(MonsterChangedFromDetailsType.Refresh, null);
            if (SelectedMonsters.Count == 0) SaleTxt.Node.ShakePosition(RollSeconds, new(8, 0, 0));     // nobody is spare
            return;
        }

        MonsterSlotChecker.CheckSlotDic(SelectedMonsters, UnlessCancelled(CheckPrecious));
    }

    void CheckPrecious()
    {
        var (rare, trained) = MonsterSale.Precious(SelectedMonsters.Values);
        if (rare.Count + trained.Count == 0) Sell();
        else MonsterSaleNoticeDialog.Ask(rare, trained, UnlessCancelled(Sell));
    }

    /// <summary>
    /// The selection is copied because it is the picker's own dictionary and can change before the
    /// answer comes, while the booking must cover just what was sent.
    /// </summary>
    void Sell() => MonsterSale.Sell([.. SelectedMonsters.Values], sold =>
    {
        // The answer can arrive after the screen has gone. A failed sale leaves the selection as
        // it is.
        if (sold && this.IsAlive()) ShowBag();
    });

    /// <summary>
    /// The dialogs report true for a cancel, so the sense is turned here, once for both steps.
    /// </summary>
    static Action<bool> UnlessCancelled(Action next) => cancelled =>
    {
        if (!cancelled) next();
    };
}
