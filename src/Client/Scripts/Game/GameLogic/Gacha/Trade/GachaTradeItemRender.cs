/*
 * Draws one monster trade as a card with price, time and limit, and runs its purchase. The list
 * sets ParentScroll and ShowTradeResult and then calls setData, which fills the card; after that
 * updateTime alone keeps the texts and the button current. Buying goes from capacity check to
 * confirmation to server call. The answer is booked first, then shown in a claim dialog, and
 * ShowTradeResult is told when that closes, or at once if there is nothing to animate.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>A monster that can be bought outright, with what is left of its time and its limit.</summary>
public class GachaTradeItemRender : ItemRender
{
    public LocImage TitleImg = null!;
    public SceneObject GachaCardHolder = null!;
    public Text TradeLeftTime = null!, TradeBtnTxt = null!, PriceTxt = null!;
    public Image CurrencyImg = null!;
    public Button TradeBtn = null!;

    GachaCardItemRender itemRender = null!;

    public GachaTradeConfig Config { get; private set; } = null!;
    public Action<RawResponse>? ShowTradeResult { get; set; }
    /// <summary>
    /// Must be set before setData, which hands it to the card's skill scroll.
    /// </summary>
    public ScrollRect2? ParentScroll { get; set; }

    bool IsForPvpPoints => Config.CurrencyType == Currency.PvpPoint;

    /// <summary>
    /// Also decides the row height in the trade list, so the title shown by renderTrade and the
    /// space kept for it follow the same rule.
    /// </summary>
    public static bool HasTitle(GachaTradeConfig trade) => trade.CurrencyType == Currency.PvpPoint || trade.End != "";

    protected override void Created()
    {
        base.Created();
        TradeBtn.Click += doTrade;
    }

    public override void setData(object? d)
    {
        base.setData(d);
        Config = (GachaTradeConfig)d!;
        // The card is created once and refilled when setData is called again.
        itemRender ??= SceneObjectHelper.CreateStretchUI<GachaCardItemRender>("UI/Gacha/GachaCardItemRender", GachaCardHolder)!;
        itemRender.CanDoClickShowNext = true;
        itemRender.SkillSnap.SnapParent = ParentScroll;
        renderTrade();
    }

    public void updateTime()
    {
        string price = Numbers.Amount(Config.GetCurrentPrice());
        PriceTxt.text = Config.ReachBuyLimit() ? Numbers.Amount(Config.Price) : price; // sold out, it shows what the next will cost
        if (IsForPvpPoints) TradeBtnTxt.text = VLoc.T2("dialog", "pvppoint_trade_btn_label", "amount", price);
        var now = GameTimeZoneInfo.Current.now();
        if (!Config.IsOpen(now))
        {
            TradeLeftTime.text = VLoc.T("dialog", "time_over");
            return;
        }
        // With a limit of 3 and 1 bought, 2 are left. A limit of 0 means unlimited; left is then
        // zero or negative and is ignored below.
        int left = Config.Limit - Config.GetBuyCount();
        List<string> notes = [];
        if (Config.End != "") notes.Add(RareGachaEnsureItemRender.TimeLeftText(Config));
        // A unit without a label key gives null, so the limit goes unmentioned although it still
        // governs the button.
        if (Config.Limit > 0 && LimitKey(Config.RefreshableUnit) is { } key)
            notes.Add(VLoc.T2("dialog", key, "left", left, "limit", Config.Limit));
        // The renewal is announced only if the trade will still be open at the next mid-month.
        bool returns = Config.RefreshableUnit == RefreshableUnit.Monthly15 && Config.IsOpen(now.NextMidMonth());
        if (returns) notes.Add(VLoc.T("dialog", "refresh_Monthly15_label"));
        TradeLeftTime.text = string.Join("; ", notes);
        TradeBtn.Interactable = Config.Limit <= 0 || left > 0;
    }

    /// <summary>
    /// Both monthly kinds share one label; null stands for no note.
    /// </summary>
    static string? LimitKey(RefreshableUnit unit) => unit switch
    {
        RefreshableUnit.Daily => "max_trade_limit_day_label",
        RefreshableUnit.Weekly => "max_trade_limit_week_label",
        RefreshableUnit.Monthly or RefreshableUnit.Monthly15 => "max_trade_limit_month_label",
        _ => null,
    };

    void renderTrade()
    {
        string kind = Config.MonsterId;
        // A monster missing from the map leaves the card unfilled, while title, currency and times
        // are still drawn.
        if (GameConfig.MonsterMap.HasID(kind))
            itemRender.setData(
                MonsterModel.CreateMaxLevelMonsterModel(kind, "tradeGacha" + kind, fullExceed: false, MonsterOwnerType.Monster));
        if (IsForPvpPoints) TitleImg.SetLocaleKey("PvpPointTradeGachaTitle");
        TitleImg.SetNativeSize();
        TitleImg.Node.SetActive(HasTitle(Config));
        CurrencyImg.Sprite = ItemIconItemRender.GetCurrencySprite(Config.CurrencyType);
        updateTime();
    }

    /// <summary>
    /// Passes itself along with the next step, so the capacity check can start the purchase over as
    /// well as carry on with it.
    /// </summary>
    void doTrade() => new CardbagCapacityCheckLogic(showCloseBtn: false, doTrade, showConfirmDialog).CheckCapacity();

    void showConfirmDialog()
    {
        if (IsForPvpPoints) GachaConfirmView.Ask<PvpPointTradeGachaConfirmView>(view => view.setData(Config), doTradeWithServer);
        else if (Config.CurrencyType == Currency.GoldApple)
            GachaConfirmView.Ask<TradeGachaConfirmView>(view => view.setData(Config), doTradeWithServer);
    }

    void doTradeWithServer() => GachaCalls.Trade(Config, answer =>
    {
        var change = answer.DataAsObject<UserPropertiesChange>();
        var cards = GachaCalls.Book(change);
        var claim = new FirstTimeRewardModel { FirstReward = BattleReward.FirstOf(change), MonsterReward = cards.FirstOrDefault() };
        // Without a reward to show, or with the row already gone, the result is reported directly;
        // the goods were booked above either way.
        if (claim.FirstReward is null || !this.IsAlive())
        {
            ShowTradeResult?.Invoke(answer);
            return;
        }
        // A second card is laid over the row's own and given to the claim dialog, so the row keeps
        // its card while this one moves; closing the dialog destroys it.
        var itemAnimRender = SceneObjectHelper.CreateScaleToParentUI<MonsterSDItemRender3>(
            "UI/Monster/MonsterSDItemRender3", itemRender.HDCardHolder)!;
        itemAnimRender.Node.Name = "animation card";
        itemAnimRender.setData(GameConfig.MonsterMap.findById(Config.MonsterId));
        var view = RewardClaimView.OpenDialog();
        view.CloseDelegate = () =>
        {
            itemAnimRender.Node.Destroy();
            ShowTradeResult?.Invoke(answer);
        };
        view.MoveRewardItem(itemAnimRender.Node, claim, duplicate: false, showDetail: false);
    });
}
