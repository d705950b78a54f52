/*
 * Shows one offer of the tower's shop and carries a trade through from the tap to the reward. Both
 * buttons lead to Offer, which checks the card bag, then asks in a TowerTradeConfirmView, then
 * sends the trade to the server. When the answer comes, the goods go to the player first, then the
 * counts are raised and the page is redrawn, and last the reward is shown. The TowerTradeItemModel
 * is shared with whoever made it, so its TradeTimes is changed in place and its Callback tells the
 * maker.
 */
namespace Pembra;

/// <summary>An offer of the tower as it stands for the player.</summary>
public class TowerTradeItemModel(TowerTradeConfig config)
{
    /// <summary>
    /// Kept apart from 0, which means that a limited offer is used up.
    /// </summary>
    public const int Unlimited = -1;

    public TowerTradeConfig Config => config;
    public bool CanTrade { get; init; }
    public int TradeTimes { get; set; }

    /// <summary>Runs after a trade.</summary>
    public Action? Callback { get; init; }
    public object? SkillSnapParent { get; init; }

    /// <summary>
    /// With a limit of 5, 3 trades leave 2, and 7 trades leave 0 rather than -2, which keeps the
    /// result clear of Unlimited. A limit of 0 or less means no limit.
    /// </summary>
    public int TradeLeftTimes => config.Limit > 0 ? Math.Max(0, config.Limit - TradeTimes) : Unlimited;
    public int CurrentPrice => config.PriceOf(TradeTimes, isTen: false);
}

/// <summary>The page of an offer: the monster, its price, and buttons for one and for ten.</summary>
public class TowerTradeItemRender : ItemRender
{
    public AssetRawImage SceneBG = null!, BorderBG = null!;
    public GachaCardItemRender Card = null!;
    public Text PriceTxt = null!, TradeTimesTxt = null!;
    public Image EventPointImg = null!;
    public Button TradeBtn = null!, TradeTenBtn = null!;

    TowerTradeItemModel model = null!;

    // The shop outlasts the climb.
    static string LockedKey =>
        EventManager.IsCurrentEventBeforeEnd(fromSave: true) ? "tower_main_trade_uncomplete" : "tower_main_trade_missed";

    public override void setData(object? d)
    {
        base.setData(d);
        // The cell needs a TowerTradeItemModel. Later redraws read this field, while a running
        // trade keeps the offer that it began with.
        model = (TowerTradeItemModel)d!;
        EventAssetsHelper.SetEventUI(SceneBG, $"trade_bg_{model.Config.Bg_img}");
        BorderBG.SetImageData("events/tower/trade_border_bg");
        Card.SkillSnap.SnapParent = model.SkillSnapParent;
        Card.setData(MonsterModel.CreateMaxLevelMonsterModel(model.Config.MonsterId, $"trade{idx}", fullExceed: false, MonsterOwnerType.Monster));
        TradeTenBtn.Node.SetActive(model.Config.Ten);
        TowerEventIconDownloader.ShowOn(EventPointImg);
        updateInfo();
    }

    public void doTrade() => Offer(model, isTen: false);

    public void doTradeTen() => Offer(model, isTen: true);

    void updateInfo()
    {
        PriceTxt.text = Numbers.Amount(model.CurrentPrice);
        // A locked offer names the chapter to finish, whatever its limit. Unlimited has to be
        // tested before the last branch, which would print -1 as the number left.
        if (!model.CanTrade) TradeTimesTxt.text = VLoc.T2("dialog", LockedKey, "chapter", model.Config.FinishChapter);
        else if (model.TradeLeftTimes == TowerTradeItemModel.Unlimited) TradeTimesTxt.text = VLoc.T("dialog", "tower_main_trade_unlimit");
        else TradeTimesTxt.text = VLoc.T2("dialog", "tower_main_trade_left_times", "num", model.TradeLeftTimes);
        TradeBtn.Interactable = model.CanTrade && model.Config.Allows(model.TradeTimes, isTen: false);
        TradeTenBtn.Interactable = model.CanTrade && model.Config.Allows(model.TradeTimes, isTen: true);
    }

    // The offer is handed along, for this cell may show another by the time that the dialogs have closed.
    void Offer(TowerTradeItemModel offer, bool isTen) =>
        new CardbagCapacityCheckLogic(showCloseBtn: false, () => Offer(offer, isTen), () => showConfirmDialog(offer, isTen)).CheckCapacity();

    /// <summary>
    /// The server is asked only from the second callback, so closing the dialog without a yes costs
    /// nothing.
    /// </summary>
    void showConfirmDialog(TowerTradeItemModel offer, bool isTen) =>
        GachaConfirmView.Ask<TowerTradeConfirmView>(
            view => view.setData(offer, isTen), () => doTradeWithServer(offer, isTen), folder: "UI/Event/Tower/");

    void doTradeWithServer(TowerTradeItemModel offer, bool isTen) => TowerEventManager.Trade(offer.Config.DescId, isTen, change =>
    {
        Player.Instance.TakeGoods(change);
        onTradeFinished(offer, isTen);
        CustomRewardView.Show(change, "tower_trade_success_title");
    });

    void onTradeFinished(TowerTradeItemModel offer, bool isTen)
    {
        // The count has to rise before updateInfo, which reads the price, the trades left and both
        // buttons from it. The manager is told separately, by the offer's id.
        offer.TradeTimes += TowerTradeConfig.Count(isTen);
        TowerEventManager.Instance.UpdateTowerTradeTimes(offer.Config.DescId, isTen);
        // The page may be gone when the server answers. The counts and the callback do not depend
        // on it, so only the redraw is skipped.
        if (this.IsAlive()) updateInfo();
        offer.Callback?.Invoke();
    }
}
