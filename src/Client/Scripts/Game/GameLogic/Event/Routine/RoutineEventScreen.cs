/*
 * Runs a screen with three tabs: a list of routines, the world boss and the endless run. ReSetData
 * keeps the model and chooses a tab; ShowTab switches the parts and loads what the tab needs.
 * After a first pass the steps are: load the rows, slide them in, scroll to the row, fly the
 * prize, count the pass, fold the row if it is used up, show the raid. TweenEffectCallback and
 * pendingFirstRewardRoutineDescId carry the state between these steps. Loads can answer when the
 * screen is gone, so their callbacks test IsAlive first.
 */
namespace Pembra;

/// <summary>
/// The values serve as indexes into viewToggles and as the number passed as the screen's data, so
/// their order must match the toggles.
/// </summary>
public enum RoutineScreenType { ROUTINE, WORLD_BOSS, ENDLESS }

/// <summary>What a won routine brings back to the list.</summary>
public class RoutineScreenModel
{
    public string RoutineDescId { get; set; } = "";
    public FirstTimeRewardModel? FirstTimeReward { get; set; }
    public RaidStateModel? RaidState { get; set; }
    public RoutineBattleData? BattleData { get; set; }
}

/// <summary>What there is to do every day: routines, the world boss and the endless run. Its data is a tab's number or a model.</summary>
public class RoutineEventScreen : TopBannerScreen
{
    const float SlideTime = 0.2f, CellDelay = 0.02f, FadeTime = 0.5f, AmbushDelay = 1, DayCheckPeriod = 60;

    public Toggle[] viewToggles = null!;
    public SceneObject RoutineGo = null!, EndlessGo = null!, EmptyNote = null!;
    public WorldBossTab WorldBossGo = null!;
    public Button WorldBossTipsBtn = null!;

    RoutineScreenModel? Model;
    /// <summary>
    /// Waits for the end of the slide-in and runs once; PresentFirstReward clears it.
    /// </summary>
    Action? TweenEffectCallback;
    bool TableNeedEffect;
    string? pendingFirstRewardRoutineDescId;    // its row is listed only until its prize has flown
    EndlessMainView? EndlessView;
    RoutineScreenType currentType;
    Tween? slide;

    bool IsPassOfYesterday => Model?.BattleData is { } played && RoutineManager.HasReopened(played);

    public static void Show(RoutineScreenType tab) => Game.ShowActivity((int)tab);

    public override void Init()
    {
        base.Init();
        SetRoot(true);
        IsContentScreen = true;
        // A claimed row stays in the data with height 0, so the rows below it close up.
        ItemList.CellSizeCallback = (row, size, _) => ((RoutineBattleData)row).ItemRemoved ? size with { Y = 0 } : size;
        ItemList.ListInitedAction = SlideCellsIn;
        ItemList.ItemClickedEvent += handleRoutineClicked;
        WorldBossTipsBtn.Click += ShowTips;
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        renderBanner(Navigation.Event, show: true);
        int level = Player.Instance.Level;
        viewToggles[(int)RoutineScreenType.WORLD_BOSS].Node.SetActive(
            WorldBossEventManager.IsWorldBossEnabled() && level >= GameConst.WorldBossUserMinLevel);
        viewToggles[(int)RoutineScreenType.ENDLESS].Node.SetActive(level >= GameConst.EndlessOpenLevel);
        // Connected before ReSetData below, whose Choose is to open the first tab through it.
        viewToggles.OnChosen(index => ShowTab((RoutineScreenType)index));
        WorldBossEventManager.Instance.Reset();
        CallEvery(DayCheckPeriod, DayCheckPeriod, TurnToNewDay);
        ReSetData(m_data);
    }

    public override void ReSetData(object? data)
    {
        base.ReSetData(data);
        // A tab number leaves the last model in place; other data replaces it, and what isn't a
        // RoutineScreenModel clears it.
        if (data is not int) Model = data as RoutineScreenModel;
        if (data is RoutineScreenModel { FirstTimeReward: not null } won)
        {
            // Without battle data there is no row to keep for the prize, so nothing is pending.
            pendingFirstRewardRoutineDescId = won.BattleData is null ? null : won.RoutineDescId;
            TweenEffectCallback = PresentFirstReward;
        }
        else if (data is RoutineScreenModel { RaidState: not null })
        {
            // Without a first prize there is no pop-up to wait for, so the raid comes after one
            // second, with touches locked until then.
            TouchHold.Lock(Node).ReleaseAfter(AmbushDelay);
            CallAfter(AmbushDelay, ShowAmbush);
        }

        // 1 opens the world boss and 2 the endless run; 0, other numbers, a model or null open the
        // routines.
        var tab = data is int number and (1 or 2) ? (RoutineScreenType)number : RoutineScreenType.ROUTINE;
        viewToggles[(int)tab].Choose();
    }

    public override void PlayBGM() => MusicManager.LoadAndPlay(MusicManager.BGM_Home);

    public override void onBack()
    {
        ShowBackBtn(false);
        if (currentType == RoutineScreenType.ENDLESS) EndlessView?.ShowMainView(true);
        else if (currentType == RoutineScreenType.WORLD_BOSS) WorldBossGo.LeaveFullRanks();
    }

    public override void OnHardwareBackButtonPressed() => Game.ShowHome();

    public void doTableEffect() => renderTable(slides: true);

    public void doNoneTableEffect() => renderTable(slides: false);

    public void afterTweenEffect() => TweenEffectCallback?.Invoke();

    public void SyncWorldBoss() => WorldBossEventManager.Instance.ResetAndSyncWithDrama(ShowWorldBoss);

    public void ShowWorldBoss()
    {
        // The sync may answer after the player has changed tabs or left.
        if (this.IsAlive() && currentType == RoutineScreenType.WORLD_BOSS) WorldBossGo.renderWorldBoss(this);
    }

    void ShowTab(RoutineScreenType tab)
    {
        currentType = tab;
        ShowBackBtn(false);
        RoutineGo.SetActive(tab == RoutineScreenType.ROUTINE);
        EndlessGo.SetActive(tab == RoutineScreenType.ENDLESS);
        WorldBossGo.Node.SetActive(false);
        WorldBossTipsBtn.Node.SetActive(tab != RoutineScreenType.ROUTINE);

        if (tab == RoutineScreenType.ROUTINE) doTableEffect();
        else if (tab == RoutineScreenType.WORLD_BOSS) SyncWorldBoss();
        else ShowEndless();
    }

    // Whoever comes back in the morning finds what is open, and not yesterday's closed rows.
    void TurnToNewDay()
    {
        // TrueForAll is true for an empty list, so the pattern asks for at least one row first.
        bool areAllClosed = ItemList.getDataProvider() is [_, ..] rows
            && rows.TrueForAll(row => GameTimeZoneInfo.HasPassed(((RoutineBattleData)row).Info.EndTime));
        // Waits while another tab or a dialog is open, so that a claim isn't disturbed; the next
        // check comes 60 seconds later.
        if (areAllClosed && RoutineGo.IsActive && !PopupManager.Instance.AnyOpenDialogs()) doTableEffect();
    }

    void ShowEndless()
    {
        EndlessView?.ShowMainView(true);
        EndlessEventManager.Instance.LoadEndlessData(page =>
        {
            if (!this.IsAlive()) return;
            // Made with the first answer and kept, so later visits just update it.
            EndlessView ??= EndlessMainView.CreateView(EndlessGo);
            EndlessView.UpdateEndlessData(page, this);
        });
    }

    void ShowTips()
    {
        bool isEndless = currentType == RoutineScreenType.ENDLESS;
        IntroView.ShowWbIntro(LocManager.DialogString(isEndless ? "endless_tips_title" : "worldboss_tips_title"),
            LocManager.DialogString(isEndless ? "endless_tips_label" : "worldboss_tips_label2"));
    }

    public void GoToStory() => Game.ShowDrama();

    void renderTable(bool slides) => RoutineManager.LoadRoutine(() =>
    {
        if (!this.IsAlive()) return;
        // A copy, because the passed row may be inserted below and must not enter the manager's
        // own list.
        List<RoutineBattleData> rows = [.. RoutineManager.GetModels()];
        if (pendingFirstRewardRoutineDescId != null && Model?.BattleData is { } passed)
        {
            // Rows are in order of BattleNumber. With 3 and 8 listed and 5 just passed, place is 1
            // and the row goes back between them.
            int place = rows.FindIndex(row => row.BattleNumber >= passed.BattleNumber);
            // A passed row that is still listed stays pending, to be folded after the claim, if
            // one pass uses it up and it hasn't opened anew. Otherwise the mark is dropped and the
            // row remains.
            if (place >= 0 && rows[place].BattleNumber != passed.BattleNumber) rows.Insert(place, passed);
            else if (place < 0 || !passed.MainConfig.IsUsedUp(passes: 1) || IsPassOfYesterday) pendingFirstRewardRoutineDescId = null;
        }
        // Set before the list is filled, since SlideCellsIn reads it when the list reports itself
        // ready.
        TableNeedEffect = slides;
        EmptyNote.SetActive(rows.Count == 0);
        ItemList.SetListData(rows);
    }, lockScreen: true);

    void SlideCellsIn()
    {
        if (!TableNeedEffect) return;
        slide?.Kill();
        // Touches stay locked for the slide: with 6 cells, 0.2 + 0.02 × 6 = 0.32 seconds.
        TouchHold.Lock(Node).ReleaseAfter(SlideTime + CellDelay * ItemList.UsedItems().Count);
        ItemList.MoveOutOfScreenNoTween(left: false);
        slide = ItemList.MoveInItems(0, SlideTime, CellDelay, sort: true).OnComplete(afterTweenEffect);
    }

    void handleRoutineClicked(ItemRender cell) => ((RoutineItemRender)cell).onClick(doTableEffect);

    void PresentFirstReward()
    {
        // Cleared first, so the next slide-in doesn't present the prize again.
        TweenEffectCallback = null;
        var rows = ItemList.getDataProvider();
        int index = rows.FindIndex(row => ((RoutineBattleData)row).MainConfig.DescId == Model!.RoutineDescId);
        // With no row to fly from, the pass is still counted and the raid still shown.
        if (index < 0)
        {
            CountFirstPass(null);
            ShowAmbush();
            return;
        }

        var routine = (RoutineBattleData)rows[index];
        TouchHold.Lock(Node).ReleaseAfter(FadeTime);
        ItemList.ScrollToItemWithEffect(index, top: false, () => FlyReward(routine));
    }

    void FlyReward(RoutineBattleData routine)
    {
        if (ItemList.CellOf(routine) is not RoutineItemRender cell)
        {
            CountFirstPass(routine);
            ShowAmbush();
            return;
        }

        bool hasArrived = false;
        var view = RewardClaimView.OpenDialog();
        view.BeforeItemMoveToPositionCallback = () =>
        {
            // Fades the row if it is about to be folded; one with passes left stays visible.
            if (pendingFirstRewardRoutineDescId != null && cell.IsAlive()) cell.Whole.TweenAlpha(0, FadeTime);
        };
        view.RewardItemMovedToPositionCallback = () =>
        {
            if (hasArrived) return; // a monster arrives a second time, after its details
            hasArrived = true;
            CountFirstPass(routine);
        };
        view.CloseCompleteCallback = ShowAmbush;

        // A row whose pass the server has told already promises nothing any more, so the prize starts from where it lay.
        cell.BonusPart.SetActive(true);
        // RewardGroup is null for a row drawn with a pass, and then a new icon is made as the
        // starting point.
        var prize = cell.RewardGroup ?? RewardIcon.Show(routine.MainConfig.BattleReward, cell.MonsterBonus, cell.ItemBonusHolder)!;
        view.MoveRewardItem(prize, Model!.FirstTimeReward!, duplicate: false, showDetail: true);
    }

    // A load from the server since the battle has counted it already.
    void CountFirstPass(RoutineBattleData? routine)
    {
        bool isCounted = routine is { Info.Passed: > 0 } || IsPassOfYesterday;
        // UpdateEventPassTimes raises the count of a listed routine and returns false for one that
        // isn't, such as a row put back by renderTable; then the row's own count is raised.
        if (!isCounted && !RoutineManager.UpdateEventPassTimes(Model!.RoutineDescId)) routine?.Info.Passed += 1;
        // Counted after the pass above, or the alert would still include this routine.
        AlertManager.RaiseRoutineEventAlert(RoutineManager.GetNonPassedModelCount(), overrideNum: true);
        // The pass and the alert count even when the screen is gone; the drawing below needs it
        // alive.
        if (routine is null || !this.IsAlive()) return;

        // Read from the pending mark before the next line clears it.
        routine.ItemRemoved = pendingFirstRewardRoutineDescId != null;
        pendingFirstRewardRoutineDescId = null;
        ItemList.Redraw(routine);
        if (routine.ItemRemoved) ItemList.FoldRow(routine);
    }

    /// <summary>
    /// Each way the prize can end leads here, so a missing raid is normal and does nothing. Once
    /// the callback has cleared RaidState, later calls find none.
    /// </summary>
    void ShowAmbush()
    {
        if (this.IsAlive() && Model?.RaidState is { } raid) AriseRaidBossView.Show(raid, () => Model.RaidState = null);
    }
}
