/*
 * Hosts the summon and trade tabs and carries a summon from the tap to its result. The panels call
 * OnRareSummon or OnFreeSummon, which choose between the guide's call and the normal one, and the
 * answer goes through LoadGachaDataResult to showGachaResult. From there it either plays the
 * animation first or opens the result at once, as trades do. Purchases arrive as the screen's data
 * and join at LoadGachaDataResult. The cost type and the loading overlay are fields that an
 * earlier step sets for a later one.
 */
using Pembra.Rpc;

namespace Pembra;

public enum RareGachaCostType { free, gold, ticket }

/// <summary>The summons and the trades. It leads every summon from the call through the animation to its result.</summary>
public class GachaScreen : SceneScreen
{
    /// <summary>
    /// These match the positions in GachaToggles, whose index onTabChanged receives.
    /// </summary>
    const int TradeTab = 0, SummonTab = 1;
    const float HeightWithBanner = 815, HeightWithoutBanner = 700, PosterHeight = 500;

    public Toggle[] GachaToggles = [];
    public Image[] GachaToggleImg = [];
    public ScrollRect2 SummonContent = null!;
    public SceneObject RareHolder = null!, FreeHolder = null!, EnsuranceHolder = null!;
    public OnUpdateComponent EnsuranceOnUpdate = null!;
    public GachaTradeList TradeContent = null!;

    RareGachaItemRender rarePanel = null!;
    FreeGachaItemRender freePanel = null!;
    RareGachaEnsureItemRender? ensureItemRender;
    /// <summary>
    /// Set by NoteCost and read when the cards of a rare summon are reported.
    /// </summary>
    RareGachaCostType rareGachaCostType = RareGachaCostType.gold;
    /// <summary>
    /// Exists from ShowPurchase until the animation starts, and doubles as the mark that the summon
    /// was bought.
    /// </summary>
    LoadingUI? cashGachaLoading;

    public override void Init()
    {
        base.Init();
        SetTitle(VLoc.T("dialog", VLoc.Exists("dialog", "summon_screen_title") ? "summon_screen_title" : "main_story_label"));
        // Scrolling is off during the guide.
        SummonContent.IsEnabled = !FTUEManager.IsInGuide;
        rarePanel = SceneObjectHelper.CreateStretchUI<RareGachaItemRender>("UI/Gacha/RareGachaItemRender", RareHolder)!;
        rarePanel.ParentScroll = SummonContent;
        rarePanel.RareGachaAction = OnRareSummon;
        freePanel = SceneObjectHelper.CreateStretchUI<FreeGachaItemRender>("UI/Gacha/FreeGachaItemRender", FreeHolder)!;
        freePanel.FreeGachaAction = OnFreeSummon;
        StatNotification.SendSingerEvent("entry_summon");

        GachaToggles.OnChanged(onTabChanged);
        // Called by hand to put the summon tab in place, whether or not the toggles raise a change
        // at the start.
        onTabChanged(SummonTab, true);
        EnsuranceOnUpdate.OnUpdateAction = updateGachaEnsurance;
        // The trade's change counts as applied already, so its cards are looked up and not booked
        // a second time.
        TradeContent.ShowTradeResult = answer =>
            LoadGachaDataResult(answer.DataAsObject<UserPropertiesChange>(), skipAnimate: true, needHandleChange: false);
        TradeContent.Listed = any => GachaToggles[TradeTab].Node.SetActive(any);
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        updateGachaEnsurance();
        TradeContent.renderGachaTrades();
        ShowPurchase();
    }

    public override void ReSetData(object? data)
    {
        base.ReSetData(data);
        // Before creation the data is left alone, since CreateChildren shows the purchase itself.
        if (isCreated) ShowPurchase();
    }

    public override void OnRefresh()
    {
        rarePanel.renderPoster();
        updateGachaEnsurance();
        TradeContent.UpdateTimes();
    }

    public override void OnExit() => SpritesCache.RemoveSpriteFramesFromAtlas(SceneAtlasKey);

    public override void OnHardwareBackButtonPressed() => Game.ShowHome();

    public void onTabChanged(int idx, bool toggled)
    {
        // This image marks the unselected state. The tab that is switched off updates its image
        // and stops, and the one switched on changes the contents.
        GachaToggleImg[idx].Node.SetActive(!toggled);
        if (!toggled) return;

        SummonContent.Node.SetActive(idx == SummonTab);
        TradeContent.Node.SetActive(idx == TradeTab);
        if (idx == TradeTab) TradeContent.updateGradeInfo();
        else if (isCreated) OnRefresh(); // a trade may have brought tickets
    }

    public void updateGachaEnsurance()
    {
        bool shows = RareGachaEnsureItemRender.ShowIn(EnsuranceHolder, ref ensureItemRender);
        // The difference between the visible height and the banner layout: a view of 900 gives 85,
        // one of 800 gives -15.
        float tallScreenExtra = SummonContent.Node.Height - HeightWithBanner;
        // With the banner the content is as high as the view, without it 115 less. The poster
        // takes up the whole difference: in a view of 900 it gets 585.
        SummonContent.m_Content!.Height = (shows ? HeightWithBanner : HeightWithoutBanner) + tallScreenExtra;
        RareHolder.Height = PosterHeight + tallScreenExtra;
    }

    public void handleGacha(string descId, int multi, PeriodInADay? freeChance, string? rareTicketId, bool isRare)
    {
        // Taken before the call, in the player's time zone, to compare with the day on which the
        // answer arrives.
        var askedAt = Player.Instance.timeZoneInfo.now();
        // A ticket id decides first, so a free chance passed along with it would not reach the
        // server.
        if (rareTicketId != null) GachaCalls.SummonWithTickets(rareTicketId, multi, Summoned);
        else GachaCalls.Summon(descId, multi, free: freeChance != null, Summoned);

        void Summoned(GachaResult result)
        {
            var change = result.GachaContent ?? new();
            bool isOfToday = Player.Instance.timeZoneInfo.now().isTheSameDay(askedAt); // a retry may bring yesterday's
            // Has to come before the result is loaded, because the report of the cards reads the
            // cost type set here.
            if (isRare) NoteCost(descId, multi, isFree: freeChance != null, isTicket: rareTicketId != null);
            // An answer from another day passes no free chance on, so today's chance is not marked
            // as used.
            LoadGachaDataResult(change, descId, isOfToday ? freeChance : null, isRare, gachaResult: result);
        }
    }

    public void handleFtueRareGacha() => GachaCalls.FirstRareSummon(change => LoadGachaDataResult(change, isRare: true));

    public void handleFtueFreeGacha() => GachaCalls.FirstFreeSummon(change => LoadGachaDataResult(change));

    /// <param name="needHandleChange">False when the caller has applied the change to the player already.</param>
    public void LoadGachaDataResult(
        UserPropertiesChange userPropertieChange, string descId = "", PeriodInADay? freeChance = null, bool isRare = false,
        bool skipAnimate = false, GachaResult? gachaResult = null, bool needHandleChange = true)
    {
        // Book applies the change and returns its cards, while Booked finds cards that are already
        // there. A wrong flag either adds the goods twice or leaves them out.
        var cards = needHandleChange ? GachaCalls.Book(userPropertieChange) : GachaCalls.Booked(userPropertieChange);
        // The id has to be a number here. Calls without a free chance may leave it empty, as the
        // parse is skipped.
        if (freeChance is { } period) Player.Instance.Gacha.useFreeChance(int.Parse(descId), period);

        // The banner would give a guaranteed card away, so its count waits until the animation covers it.
        showGachaResult(cards, isRare, () => GachaCalls.StoreGuarantee(gachaResult?.GaranteeId, gachaResult?.GaranteeCount ?? 0),
            skipAnimate);
    }

    public void showGachaResult(List<MonsterModel> cards, bool isRare, Action syncDataAction, bool skipAnimate)
    {
        var model = new GachaResultModel
        {
            MonsterRewards = cards.ConvertAll(card => card.Id),
            monsters = cards.ConvertAll(card => card.DescId),
            GachaAgainAction = isRare ? rarePanel.RareGachaAgainAction : freePanel.FreeGachaAgainAction,
            isRareGacha = isRare,
            isTenTicketRareGacha = isRare && rarePanel.TenTicketRareGacha,
        };
        foreach (var card in cards)
        {
            if (skipAnimate) StatNotification.SendTradeSummonResult(card.DescId, card.Rarity);
            else if (isRare) StatNotification.SendRareSummonResult(card.DescId, card.Rarity, rareGachaCostType);
            else StatNotification.SendFreeSummonResult(card.DescId, card.Rarity);
        }
        // Without an animation there is nothing to give away, so the guarantee is stored at once
        // and the result opens directly.
        if (skipAnimate)
        {
            syncDataAction();
            popupResultScreen(model, cards.Count > 1);
            return;
        }
        // The loader sits on the game's node and is reused, so it does not belong to this screen,
        // which may close while assets load.
        Game.Instance.Node.GetOrAdd<GachaAnimationPreload>().LoadAssets(model.monsters, () =>
        {
            Animate(model);
            syncDataAction();
        });
    }

    public void popupResultScreen(GachaResultModel resultModel, bool isMulti)
    {
        // The animation or the loading can outlast the screen, and then there is nowhere to push
        // the result.
        if (!this.IsAlive()) return;
        if (isMulti)
        {
            PushScreen(GachaSceneType.Gacha_Result_SCREEN, resultModel);
            return;
        }
        // A single summon made again from the result screen would otherwise open its details on
        // top of the old result.
        if (Scene.CurrentScreen is GachaResultScreen) Scene.PopScreen();
        if (MonsterCache.Get(resultModel.MonsterRewards.FirstOrDefault()) is not { } monster) return;
        // Closing the details refreshes this screen, unless it is gone by then.
        MonsterDetailsView.ShowDetails(monster, isCollect: false, isInitSelect: false).CloseDelegate += this.WhileAlive(OnRefresh);
    }

    void OnRareSummon(string descId, int multi, PeriodInADay? freeChance, string? rareTicketId)
    {
        if (FTUEManager.IsInGuide) handleFtueRareGacha();
        else handleGacha(descId, multi, freeChance, rareTicketId, isRare: true);
    }

    void OnFreeSummon(string descId, int multi)
    {
        if (FTUEManager.IsInGuide) handleFtueFreeGacha();
        else handleGacha(descId, multi, null, null, isRare: false);
    }

    void NoteCost(string descId, int multi, bool isFree, bool isTicket)
    {
        // Free is checked before tickets, and only the last case reports gems as spent. That case
        // needs a price for this number of summons in the config.
        if (isFree)
        {
            rareGachaCostType = RareGachaCostType.free;
            AlertManager.Instance.RemoveAlertById(AlertManager.GachaCategory, 1);
        }
        else if (isTicket) rareGachaCostType = RareGachaCostType.ticket;
        else
        {
            rareGachaCostType = RareGachaCostType.gold;
            StatNotification.SendConsumeGoldGacha(GameConfig.GachaMap.findById(descId)!.PriceOf(multi)!.Count);
        }
    }

    void ShowPurchase()
    {
        // Data of another type, or none, means the screen was opened without a purchase.
        if (m_data is not UserPropertiesChange change) return;
        // Covers the screen while the assets load, and has to exist before the next call because
        // Animate reads it.
        cashGachaLoading = LoadingUI.Create(LoadingUIType.Drama);
        // The purchase has been applied to the player before this screen opens, so the cards are
        // only looked up.
        LoadGachaDataResult(change, needHandleChange: false);
    }

    void Animate(GachaResultModel model)
    {
        // Read before the overlay is cleared below. Clearing it keeps the next summon from
        // counting as bought.
        model.isCashGacha = cashGachaLoading != null;
        cashGachaLoading?.Node.Destroy();
        cashGachaLoading = null;

        // Kept in a local so that ShowResult restarts the same music after the animation, if it
        // still exists.
        var music = MusicManager.Instance.CurrentMusic;
        if (music.IsAlive()) music.Stop();
        var animation = PopupManager.Open<GachaAnimationView>(
            GachaAnimationView.TemplatePath, view => view.SetData(model, model.isRareGacha, ShowResult));
        if (FTUEManager.IsInGuide) animation.dialogContainer!.Add(new Canvas { Order = 1 }); // its taps must get past the guide's lock

        void ShowResult(bool isMulti)
        {
            popupResultScreen(model, isMulti);
            if (music.IsAlive()) music.Play();
        }
    }
}
