/*
 * Draws the tower's main tab from the event's phase, the player's TowerStateModel and the story
 * progress. refreshSetting must have taken a state before refreshEventInformation runs, since the
 * rank and trade areas read it. That method fills and shows or hides the areas first, and stacks
 * them after. The favourites load on their own and replace the key art when they arrive.
 */
namespace Pembra;

/// <summary>The tower's main tab: its picture and favourites, the next floor, how the player stands, and what points buy.</summary>
public class TowerEventMainView : BaseEventMainView
{
    public ScrollRect2 RootScroll = null!;
    public TowerBossAbilityItemRender KeyArt = null!;
    public SnapScroll PromosSnap = null!;
    public SceneObject QuickEpisodeRect = null!, TradeRect = null!;
    public AssetRawImage QuickEpisodeBG = null!, RankInfoBG = null!, IntroBG = null!;
    public Text PeriodTxt = null!, ChapterTitleTxt = null!, EpisodeTitleTxt = null!;
    public Text TotalRankValue = null!, TotalPointValue = null!, CurrentRankValue = null!, CurrentPointValue = null!;
    public LocText CurrentRankTxt = null!;
    public TowerEventTradeView tradeView = null!;

    TowerStateModel state = null!;

    protected override EventStateModel Standing => state;

    static TowerEventManager Tower => TowerEventManager.Instance;
    bool IsRunning => eventPhase is EventPhase.Start or EventPhase.Half;
    /// <summary>
    /// Episode ids run on by one, so with 12 as the highest passed this is 13. After the top floor
    /// it names no episode, which renderQuickEpisodeArea has to rule out.
    /// </summary>
    static int nextEpi => Tower.StoryData.LastEpisodeIdRead + 1;

    public override void Init()
    {
        QuickEpisodeBG.SetImageData("events/tower/tower_quick_episode_bg");
        RankInfoBG.SetImageData("events/tower/tower_rank_bg");
        IntroBG.SetImageData("events/tower/tower_intro_bg");
        PromosSnap.SnapParent = RootScroll;
        tradeView.SetParent(RootScroll);
    }

    public void doEnterNextEpisode() => NotificationCenter.RaiseChangeScene(GameState.GAME_TOWER_EVENT, TowerEventSceneType.TOWER_CHAPTER_SCREEN,
        new ChapterScreenModel { chapterDescId = MainEpisodeConfig.GetTowerChapterId(nextEpi) });

    public void doShowIntro() => IntroView.Show(LocManager.DialogString("tower_main_quick_intro"), LocManager.EventRules(eventConfig.AssetsId));

    protected override void refreshSetting()
    {
        base.refreshSetting();
        // TowerModel turns to null once another event has begun; the last state is kept so that
        // the areas still have one to draw.
        state = Tower.TowerModel ?? state;
    }

    protected override void refreshEventInformation(bool start)
    {
        if (isClaimingReward) return;
        // Only the starting refresh loads the favourites and moves the areas in; later ones just
        // renew the figures.
        if (start) renderTopArea();
        // Follow gets a function and not a finished text, so each call reads the phase and the
        // time afresh.
        PeriodTxt.Follow(() => eventPhase == EventPhase.End
            ? VLoc.T2("dialog", "tower_shop_closes", "time", LocManager.GetRelativeTimeText(eventConfig.EventKillTime.toUnixTime()))
            : LocManager.GetEventTimeLeftText(eventConfig.EventEndTime));
        renderQuickEpisodeArea();
        renderRankRewardArea(RootScroll, state);
        renderRankInfoArea();
        TradeRect.SetActive(eventPhase != EventPhase.killed);
        tradeView.Show(state);
        stackAreas();
        if (start) moveInAreas();
    }

    protected override void doClaimRankReward() => TowerEventManager.ClaimRankReward(state, onClaimRankReward);

    protected override void RaiseAlert() => AlertManager.RaiseTowerEventAlert();

    static string RankText(long rank) => (rank < 0 ? "" : "#") + EventStateModel.PlaceText(rank);

    static string PointsText(long points) => VLoc.T2("dialog", "tower_main_points", "num", Numbers.Amount(points));

    // The key art stands alone until the favourites' posters are here, and then becomes the first of their pages.
    void renderTopArea()
    {
        TowerBossAbilityItemRenderModel keyArt = new(null);
        KeyArt.setData(keyArt);
        RaidBossAbilityItemRenderModel.LoadAll(eventConfig.DescId, helpers =>
        {
            // The answer may come after the tab is gone. With no favourites the key art stays as
            // it is.
            if (!this.IsAlive() || helpers is []) return;
            PromosSnap.Node.SetActive(true);
            // Two favourites make three pages, as the key art's model goes in front.
            PromosSnap.setDataProvider([keyArt, .. helpers.Select(helper => new TowerBossAbilityItemRenderModel(helper))]);
            KeyArt.Node.SetActive(false);
        });
    }

    void renderQuickEpisodeArea()
    {
        QuickEpisodeRect.SetActive(IsRunning && nextEpi <= TowerStoryDataModel.GetMaxEpisode());
        // No title may be looked up for a floor that doesn't exist: with a top floor of 40 and 40
        // passed, nextEpi is 41 and the method ends here.
        if (!QuickEpisodeRect.ActiveSelf) return;
        var title = StoryTitle.Parse(EventManager.TowerEpisodeTitle($"{nextEpi}"));
        ChapterTitleTxt.text = $"{TowerEventManager.GetChapterTitleString(nextEpi)} · {title.Label}";
        EpisodeTitleTxt.text = title.Name;
    }

    void renderRankInfoArea()
    {
        // Every phase but Start shows the last half, so its figures stay after the event has
        // ended. The totals above and below don't depend on the phase.
        bool isFirstHalf = eventPhase == EventPhase.Start;
        TotalPointValue.text = PointsText(state.PhaseFullScore);
        TotalRankValue.text = RankText(state.PhaseFullRank);
        CurrentRankTxt.SetLocale(isFirstHalf ? "tower_main_first_rank_info" : "tower_main_last_rank_info");
        CurrentPointValue.text = PointsText(isFirstHalf ? state.PhaseFirstScore : state.PhaseLastScore);
        CurrentRankValue.text = RankText(isFirstHalf ? state.PhaseFirstRank : state.PhaseLastRank);
    }
}
