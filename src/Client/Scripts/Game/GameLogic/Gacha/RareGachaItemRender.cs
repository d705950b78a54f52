/*
 * Offers the rare summon beside a poster that keeps changing, and turns a button press into a call
 * of RareGachaAction. After each poster showButtons picks one of three button groups: free, ticket
 * or currency. A press goes through callRareGachaAction, which remembers it for repeating and
 * checks the card bag's room, and then showConfirmDialog, which asks the player where that is
 * needed. Init must run first, since the config it loads is read by the buttons, the prices and
 * the summon itself.
 */
namespace Pembra;

/// <summary>
/// freeChance and rareTicketId are never both set; when both are null, the summon is paid in
/// currency.
/// </summary>
public delegate void RareGachaHandler(string descId, int multi, PeriodInADay? freeChance, string? rareTicketId);

/// <summary>The rare summon: its poster, and the buttons for the cheapest way in which the player can pay.</summary>
public class RareGachaItemRender : BaseView
{
    const int Ten = 10;

    public GachaPoster GachaCardHolder = null!;
    public SceneObject RareGachaGo = null!, FreeRareGachaGo = null!, TicketRareGachaGo = null!;
    public MButton OneRareGachaBtn = null!, TenRareGachaBtn = null!, FreeRareGachaBtn = null!;
    public MButton TicketRareGachaBtn = null!, TicketOneRareGachaBtn = null!, TicketTenRareGachaBtn = null!;
    public Button CheckMoreBtn = null!;
    public Text FreeGachaTimeTxt = null!, TicketRareCountTxt = null!, OnePriceTxt = null!, TenPriceTxt = null!;

    GachaConfig rareGachaConfig = null!;

    public RareGachaHandler? RareGachaAction { get; set; }
    /// <summary>
    /// Must be set before CreateChildren, which hands it to the poster's card.
    /// </summary>
    public ScrollRect2? ParentScroll { get; set; }

    /// <summary>What the button did that was pressed last.</summary>
    public Action? RareGachaAgainAction { get; private set; }

    public bool TenTicketRareGacha { get; private set; }

    static int rareTicketCount => ItemCache.GetItemCountByType(ItemType.GachaTicket);
    static string rareTicketDescId => GachaCalls.TicketId;
    static ZonedDateTime Now => GameTimeZoneInfo.Current.now();

    /// <summary>
    /// Looks at the clock on each read, so two reads can differ; null means that no free summon is
    /// offered now.
    /// </summary>
    PeriodInADay? OpenFreeChance
    {
        get
        {
            if (rareGachaConfig.findAnyFreeChance(Now) is not { } period) return null;
            bool isUsed = Player.Instance.Gacha.isFreeChanceUnused(int.Parse(rareGachaConfig.DescId), Now, period);
            return isUsed ? null : period;
        }
    }

    public override void Init()
    {
        rareGachaConfig = GameConfig.GachaMap.findById(GameConst.RareGachaDescId)!;
        OnePriceTxt.text = Numbers.Amount(rareGachaConfig.PriceCurrency?.Count ?? 0);
        TenPriceTxt.text = Numbers.Amount(rareGachaConfig.PriceMultiCurrency?.Count ?? 0);
        foreach (var single in (MButton[])[OneRareGachaBtn, TicketRareGachaBtn, TicketOneRareGachaBtn])
            Bind(single, onOneRareGacha);
        Bind(FreeRareGachaBtn, onFreeRareGacha);
        Bind(TenRareGachaBtn, onTenRareGacha);
        Bind(TicketTenRareGachaBtn, onTenTicketRareGacha);
        CheckMoreBtn.Click += () => Node.GetInParents<UIScreen>()!.PushScreen(GachaSceneType.Gacha_Rarity_SCREEN);
        renderPoster();

        // The rest is only for the guide's rare summon step; setup that every player needs must
        // stand above this return.
        if (FTUEManager.GetStepData()?.FtueAction != FtueAction.GachaRareOne) return;
        SetGuideModuleKey(GuideConst.M_GACHA_RARE);
        AddGuide(GuideConst.T_GACHA_RARE_ONE, TicketRareGachaBtn);
        IsModuleReady = true;
    }

    public override void CreateChildren() => GachaCardHolder.Card.SkillSnap.SnapParent = ParentScroll;

    /// <summary>Runs again after each poster, so the buttons follow the clock and the tickets.</summary>
    public void renderPoster()
    {
        GachaCardHolder.ShowNext(then: renderPoster);
        showButtons();
    }

    public void onOneRareGacha()
    {
        // The order of payment is free chance, ticket, currency. The guide skips the free chance
        // and asks for a ticket without looking at the count.
        var freeChance = FTUEManager.IsInGuide ? null : OpenFreeChance;
        bool isTicket = FTUEManager.IsInGuide || (freeChance == null && rareTicketCount > 0);
        callRareGachaAction(onOneRareGacha, 1, freeChance, isTicket ? rareTicketDescId : null);
        StatNotification.SendSingerEvent("rare_summon_do");
    }

    public void onTenRareGacha()
    {
        callRareGachaAction(onTenRareGacha, Ten, null, null);
        StatNotification.SendSingerEvent("rare_summon_do_multi");
    }

    public void onTenTicketRareGacha() => callRareGachaAction(onTenTicketRareGacha, Ten, null, rareTicketDescId);

    static void Bind(MButton button, Action summon)
    {
        button.Click += summon;
        button.ResetHackJPFont();
    }

    // The free time may have ended since the button came up, and nobody has agreed to pay.
    void onFreeRareGacha()
    {
        if (OpenFreeChance != null) onOneRareGacha();
        else showButtons();
    }

    /// <summary>
    /// Exactly one group is shown. A new user with a ticket sees the ticket group even during a
    /// free period; for others the free group comes first. Without a free chance, 3 tickets give
    /// the ticket group and 0 tickets the currency group.
    /// </summary>
    void showButtons()
    {
        bool isBeginner = FTUEManager.IsNewUser && rareTicketCount > 0;
        bool isFree = !isBeginner && OpenFreeChance != null;
        bool isTicket = !isFree && rareTicketCount > 0;
        FreeRareGachaGo.SetActive(isFree);
        TicketRareGachaGo.SetActive(isTicket);
        RareGachaGo.SetActive(!isFree && !isTicket);
        // A new user's tickets count as 1 here, so even with 12 of them TicketRareGachaBtn, at
        // which the guide points, is shown in place of the buttons for one and ten.
        if (isTicket) showRareTicket(isBeginner ? 1 : rareTicketCount);
        else updateFreeGachaTime(isFree);
    }

    void showRareTicket(int count)
    {
        FreeGachaTimeTxt.Node.SetActive(false);
        TicketRareGachaBtn.Node.SetActive(count < Ten);
        TicketOneRareGachaBtn.Node.SetActive(count >= Ten);
        TicketTenRareGachaBtn.Node.SetActive(count >= Ten);
        TicketRareCountTxt.text = VLoc.T2("dialog", "rare_gacha_ticket_count_label", "num", Numbers.Amount(rareTicketCount));
    }

    void updateFreeGachaTime(bool inFree)
    {
        var periods = rareGachaConfig.FreeChancePeriods.periods;
        FreeGachaTimeTxt.Node.SetActive(periods.Count > 0);
        if (periods is not [var first, ..]) return;

        // Periods are offsets from midnight in the game's time zone; only the shown hours are
        // turned into device time.
        var start = Now.StartOfDay().Add(first.startTime.spanFromZero);
        var end = Now.StartOfDay().Add(first.endTime.spanFromZero);
        string hours = VLoc.T2("dialog", "free_rare_gacha_time", "startTime", OnDevice(start), "endTime", OnDevice(end));
        // Once today's start has passed, the countdown aims at tomorrow's: with a start of 12:00,
        // it aims at 12:00 today when it is 10:00, and at 12:00 tomorrow when it is 15:00.
        FreeGachaTimeTxt.text = inFree ? hours : $"{hours} {LocManager.GetFreeRareGachaTimeText(Now < start ? start : start.AddDays(1))}";

        static string OnDevice(ZonedDateTime time) => $"{time.ConvertToDeviceTime().localDateTime:HH':'mm}";
    }

    void callRareGachaAction(Action handler, int multi, PeriodInADay? freeChance, string? ticketId)
    {
        // Kept before the checks, so it names the last press even when no summon follows.
        RareGachaAgainAction = handler;
        TenTicketRareGacha = multi == Ten && ticketId != null;
        new CardbagCapacityCheckLogic(showCloseBtn: false, handler, () => showConfirmDialog(multi, freeChance, ticketId)).CheckCapacity();
    }

    void showConfirmDialog(int multi, PeriodInADay? freeChance, string? ticketId)
    {
        // Free and single ticket summons go ahead unasked; ten by ticket and payments in currency,
        // even for one card, need consent.
        if (freeChance != null || (ticketId != null && multi != Ten)) Summon();
        else if (ticketId != null) GachaConfirmView.Ask<InvokerGachaConfirmView>(view => view.setData(true), Summon, Game.ShowShop);
        else GachaConfirmView.Ask<RareGachaConfirmView>(view => view.setData(multi == Ten), Summon, Game.ShowShop);

        void Summon() => RareGachaAction?.Invoke(rareGachaConfig.DescId, multi, freeChance, ticketId);
    }
}
