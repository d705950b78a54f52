/*
 * Draws the raid's main tab from the state that RaidEventManager holds, and passes the player's
 * taps on to that manager. refreshSetting takes over the newest state, refreshEventInformation
 * redraws the areas by boss state and event phase, and after an entrance Arrived gives the tip or
 * reward that is due. Searches, claims and final hits come back through callbacks that end in a
 * Refresh. While the page moves in or pays a reward it counts as busy, and Frame asks for no news.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>The raid's main tab: the boss or the search for one, what it is worth, and how the player stands.</summary>
public class RaidBossEventMainView : BaseEventMainView
{
    const int searchCost = 1;
    const float RewardFrame = 66;
    const float PageHeight = 715, MostGrowth = 250; // what a tall screen has beyond the page goes to the boss

    public ScrollRect2 RootScroll = null!;
    public AssetRawImage MainCard = null!, LiveCard = null!, Lurker = null!, MainBorder = null!, RewardBG = null!, ProgressBG = null!;
    public AssetLocRawImage EventNameField = null!;
    public SceneObject TopRect = null!, ClearArea = null!, LivingArea = null!, EventNameRect = null!, SearchBG = null!;
    public Button SearchBtn = null!, RaidBtn = null!, FinalHitBtn = null!, HelperBtn = null!;
    public LocText SearchTxt = null!, CurDamageTxt = null!, BossEscapeTitleTxt = null!, BossEscapeDescTxt = null!;
    public Text PeriodTxt = null!, LvTxt = null!, HPTxt = null!, BossNameTxt = null!, CurrentLvTxt = null!;
    public ProgressPercentBar HpBar = null!;
    public CountDownLabel TimeValue = null!;
    public SceneObject LevelRewardRect = null!, RewardArea = null!, EscapeArea = null!;
    public RaidBossMainViewReward levelReward = null!;
    public Text TotalDamageValue = null!, TotalRankValue = null!, CurDamageValue = null!, CurRankValue = null!;

    readonly PatientQuestion news = new(ended => Raid.FetchStanding(ended));

    /// <summary>
    /// Read by nearly everything here, so refreshSetting has to run before any drawing.
    /// </summary>
    RaidStateModel state = null!;
    RaidBossConfig? bossConfig;     // none before the first search
    SceneObject? rewardItem;
    /// <summary>
    /// Starts true and is only ever cleared, by Arrived, so later entrances don't make the page
    /// busy.
    /// </summary>
    bool moving = true;
    bool wasBeatenByMate;   // on this very page
    /// <summary>
    /// The height before any change, kept by Init because ShowLevelPart overwrites it.
    /// </summary>
    float plainRewardHeight;

    static RaidEventManager Raid => RaidEventManager.Instance;
    static PlayerEnergyData Energy => Player.Instance.PlayerEnergyData;

    protected override bool IsBusy => moving || isClaimingReward;
    protected override EventStateModel Standing => state;

    // Others may still have beaten the boss in time.
    bool HasTimeRunOut => IsRunning && state.BossState is RaidBossState.Living or RaidBossState.Dying && GameTimeZoneInfo.HasPassed(escapeTime);
    bool IsRunning => eventPhase is EventPhase.Start or EventPhase.Half;
    /// <summary>
    /// A boss without a killer doesn't count as killed by another.
    /// </summary>
    bool IsKilledByAnother => !string.IsNullOrEmpty(state.KillerId) && state.KillerId != Player.Instance.PlayerId;
    /// <summary>
    /// The search time plus the level's minutes: found at 12:00 with 60 minutes, the boss escapes
    /// at 13:00. Without a table row it is the search time itself.
    /// </summary>
    ZonedDateTime escapeTime => state.BossSearchedTime.AddMinutes(bossConfig?.DurationInMinute ?? 0);

    public override void Init()
    {
        MainBorder.SetImageData("events/raid/raid_main_view_border");
        EventAssetsHelper.SetEventUI(MainCard, "raid_main_view_monster");
        EventAssetsHelper.SetEventUI(LiveCard, "raid_main_view_live_monster");
        EventAssetsHelper.SetEventUI(Lurker, "raid_main_view_live_monster");
        EventAssetsHelper.SetEventUI(RewardBG, "raid_main_view_bg1");
        EventAssetsHelper.SetEventUI(ProgressBG, "raid_main_view_bg2");
        EventAssetsHelper.SetBnnerLocUI(EventNameField, "raid_name");
        // A page height of 800 adds 85, one of 1000 adds the full 250, and one below 715 nothing.
        // It adds to the present height, so a second Init would make the area grow again.
        TopRect.Height += Math.Clamp(Node.Height - PageHeight, 0, MostGrowth);
        plainRewardHeight = LevelRewardRect.Height;
        levelReward.SkillSnap.SnapParent = RootScroll;
        SearchBtn.Click += () => AskToSearch("raid_search_title", "raid_search_desc");
        RaidBtn.Click += Raid.DoRaidBoss;
        FinalHitBtn.Click += () => Raid.FinalHitBoss(ShowFinalHit);
        HelperBtn.Click += RaidBossHelperView.Show;
    }

    public override void ConfigListeners()
    {
        base.ConfigListeners();
        ChatManager.Instance.MessageEvent += Follow;
    }

    public override void RemoveListeners()
    {
        base.RemoveListeners();
        // Exists is asked first, as the manager may be gone when the page closes.
        if (ChatManager.Exists) ChatManager.Instance.MessageEvent -= Follow;
    }

    protected override void Frame()
    {
        base.Frame();
        // A mate's kill and an escape both change the boss without a tap on this page, so these
        // are the times to ask.
        if (eventConfig != null && !IsBusy) news.AskWhile(wasBeatenByMate || HasTimeRunOut);
    }

    protected override void refreshSetting()
    {
        base.refreshSetting();
        // Keeps the last known state if the manager has none. bossConfig must be looked up after
        // it, since the health bar and the escape time combine the two.
        state = Raid.RaidModel ?? state;
        bossConfig = GameConfig.GetRaidBossConfig($"{state.CurrentBossLevel}");
    }

    protected override void refreshEventInformation(bool start)
    {
        // The reward animation uses the picture in rewardItem, which a redraw would replace.
        // ClaimLevelReward refreshes by itself when the animation is over.
        if (isClaimingReward) return;
        renderTopArea();
        renderRankRewardArea(RootScroll, state);
        renderLevelRewardArea();
        renderProgressArea();
        // Comes after the render calls, which show, hide and resize the areas to be stacked.
        stackAreas();
        if (start) moveInAreas(Arrived);
    }

    protected override void doClaimRankReward() => RaidEventManager.ClaimRankReward(state, onClaimRankReward);

    protected override void RaiseAlert() => AlertManager.RaiseRaidEventAlert();

    protected override void ShowNews()
    {
        // The new fate is compared with the state the page still holds, before Refresh takes over
        // the new one. A change from Living to Killed moves the areas in and so reaches Arrived,
        // which claims the reward; a change to Escaped just redraws.
        var fate = Raid.RaidModel!.BossState;
        wasBeatenByMate = false;
        Refresh(start: fate != state.BossState && fate != RaidBossState.Escaped);
    }

    void Follow(Whisper.Message push)
    {
        if (push.Channel != GuildManager.raidEventChannel) return;
        // Adds to what was heard before, so a later message of another type doesn't wipe out a
        // kill. ShowNews clears it.
        wasBeatenByMate |= push.GetPayloadAs<GuildNotification>() is { Type: GuildNotificationType.KillRaidBoss };
    }

    void renderTopArea()
    {
        // The pattern joins the two states, so IsRunning applies to both. A dying boss keeps the
        // living area, where its final hit button is.
        bool isLiving = IsRunning && state.BossState is RaidBossState.Living or RaidBossState.Dying;
        LivingArea.SetActive(isLiving);
        ClearArea.SetActive(!isLiving);
        if (isLiving)
        {
            renderLiving();
            return;
        }
        PeriodTxt.Follow(() => LocManager.GetEventTimeLeftText(eventConfig.EventEndTime));
        if (EventManager.IsCurrent(eventConfig.DescId)) EventNameRect.AnchoredPosition = EventManager.GetEventNamePos();
        // A killed boss offers no search yet: claiming its reward sets the state to Clear, and
        // that brings the button.
        SearchBG.SetActive(IsRunning && state.BossState is RaidBossState.Escaped or RaidBossState.Clear);
        SearchTxt.SetLocale(state.BossState == RaidBossState.Escaped ? "search_boss_again_label" : "search_boss_label");
    }

    void renderLiving()
    {
        RaidBtn.Node.SetActive(state.BossState != RaidBossState.Dying);
        FinalHitBtn.Node.SetActive(state.BossState == RaidBossState.Dying);
        BossNameTxt.text = EventManager.GetBossName();
        LvTxt.text = $"{state.CurrentBossLevel}";
        HPTxt.text = Numbers.Amount(state.CurrentBossHp);
        // Without a table row the divisor is 1; otherwise 500 of 2000 gives 0.25.
        HpBar.Set((float)state.CurrentBossHp / (bossConfig?.Hp ?? 1));
        TimeValue.CountDownTime = escapeTime;
    }

    void renderLevelRewardArea()
    {
        bool isLiving = state.BossState == RaidBossState.Living;
        // When the event has ended, a killed boss still shows its reward, which is yet to be
        // claimed.
        bool isOver = eventPhase == EventPhase.killed || (eventPhase == EventPhase.End && state.BossState != RaidBossState.Killed);
        // Also hidden while the player fights with the highest level already reached, as no new
        // level is left to show.
        LevelRewardRect.SetActive(!isOver && !(isLiving && state.HighestLevelReached == RaidEventManager.GetMaxLevelBoss()));
        if (!LevelRewardRect.ActiveSelf) return;

        // An escaped boss shows its own escape. A living one below the highest level shows the
        // escape before it: with 12 reached, a boss of level 9 does so, while one of level 13
        // shows its reward.
        if (state.BossState == RaidBossState.Escaped) renderEscape(state.CurrentBossLevel, escapeTime);
        else if (isLiving && state.CurrentBossLevel < state.HighestLevelReached) renderEscape(state.LastBossEscapedLevel, state.LastBossEscapedTime);
        else renderReward();
    }

    void renderEscape(int level, ZonedDateTime time)
    {
        ShowLevelPart(EscapeArea, plainRewardHeight);
        string boss = EventManager.GetBossName();
        // Given as a function so that the time since the escape can be worked out again while the
        // page is open.
        BossEscapeTitleTxt.Follow(() => VLoc.T2("dialog", "boss_escape_info_label", "level", level, "time", LocManager.TimeAgo(time), "boss", boss));
        BossEscapeDescTxt.SetLocale("boss_escape_desc_label", "level", level, "boss", boss);
    }

    // A level pays once, so one that is fought again shows what the next new one brings.
    void renderReward()
    {
        // A killed boss shows its own level, whose reward is about to be claimed; otherwise the
        // next one counts, so 12 reached gives 13. Past the last row, or with no reward in it, the
        // area is hidden.
        int level = state.BossState == RaidBossState.Killed ? state.CurrentBossLevel : state.HighestLevelReached + 1;
        if (GameConfig.GetRaidBossConfig($"{level}") is not { } row || BattleReward.Parse(row.LevelReward) is not { } reward)
        {
            LevelRewardRect.SetActive(false);
            return;
        }
        ShowLevelPart(RewardArea, RewardFrame + RaidBossMainViewReward.HeightOf(reward));
        // Keeps the reward's picture for the animation in ClaimLevelReward.
        levelReward.SetData(reward, picture => rewardItem = picture, showCount: true);
        CurrentLvTxt.text = $"lv {row.DescId}";
    }

    void ShowLevelPart(SceneObject part, float height)
    {
        RewardArea.SetActive(part == RewardArea);
        EscapeArea.SetActive(part == EscapeArea);
        LevelRewardRect.Height = height;
    }

    void renderProgressArea()
    {
        // Each phase other than Start shows the second half's numbers, also after the event has
        // ended.
        bool isFirstHalf = eventPhase == EventPhase.Start;
        TotalDamageValue.text = Numbers.Amount(state.PhaseFullScore);
        TotalRankValue.text = EventStateModel.PlaceText(state.PhaseFullRank);
        CurDamageTxt.SetLocale(isFirstHalf ? "raid_battle_end_first_damage" : "raid_battle_end_last_damage");
        CurDamageValue.text = Numbers.Amount(isFirstHalf ? state.PhaseFirstScore : state.PhaseLastScore);
        CurRankValue.text = EventStateModel.PlaceText(isFirstHalf ? state.PhaseFirstRank : state.PhaseLastRank);
    }

    void Arrived()
    {
        moving = false;
        // At most one of these runs. A mate's kill of a boss below the highest level brings a tip
        // alone. If a reward is due, a mate's kill shows the tip first and claims when it closes,
        // while any other kill claims at once.
        if (state.BossState == RaidBossState.Dying && IsRunning) Tip("raid_boss_dying_tip", state.CurrentBossLevel);
        else if (state.BossState == RaidBossState.Clear && IsKilledByAnother && state.CurrentBossLevel < state.HighestLevelReached)
            Tip("raid_boss_killed", state.CurrentBossLevel);
        else if (state.BossState == RaidBossState.Killed && IsKilledByAnother) Tip("raid_boss_killed", state.HighestLevelReached, ClaimLevelReward);
        else if (state.BossState == RaidBossState.Killed) ClaimLevelReward();
    }

    static void Tip(string key, int level, Action? then = null) =>
        MessageTip.Show(VLoc.T2("dialog", key, "level", level, "boss", EventManager.GetBossName()), then, lockScreen: true);

    void ClaimLevelReward() => Raid.ClaimLevelReward(change =>
    {
        // From here to the end of the animation refreshEventInformation returns early.
        isClaimingReward = true;
        var won = Player.Instance.HandlerRewards(change, null, "", isFree: true);
        // Without this the Refresh below would still draw a killed boss, with neither a search
        // button nor the next level's reward.
        Raid.SetRaidBossState(RaidBossState.Clear);
        RaiseAlert();
        playClaimRewardAnim(won, change, rewardItem, () =>
        {
            // Must be cleared before Refresh, which would otherwise draw nothing.
            isClaimingReward = false;
            if (state.CurrentBossLevel >= RaidEventManager.GetMaxLevelBoss()) Tip("raid_claimed_all_level_reward", state.CurrentBossLevel);
            Refresh(start: false);
        });
    });

    void AskToSearch(string titleKey, string messageKey) => Notices.Insistent(titleKey, messageKey, "cancel_label", "confirm_label")
        .SetLocReplacements(new() { ["boss"] = EventManager.GetBossName(), ["energy"] = searchCost, ["xp"] = GameConst.RaidSearchGainXP })
        .SetButtonCallbacks(null, () => EnergyNotEnoughDialog.Require(searchCost, Search));

    void Search()
    {
        // The energy dialog may answer after the page has gone, and then no energy must be taken.
        if (!this.IsAlive()) return;
        // Taken before the server answers. A search that finds nothing keeps it and asks whether
        // to try again; Refund returns it when the answer is an old boss.
        Energy.ExpendEnergy(searchCost);
        Raid.StartSearchBoss(state.BossState == RaidBossState.Clear, found =>
        {
            if (!this.IsAlive()) return;
            if (found) ShowFound();
            else AskToSearch("raid_search_fail_title", "raid_search_fail_desc");
        }, Refund);
    }

    // The server answers with the old boss, and takes nothing, when that one still has a reward to give.
    void ShowFound()
    {
        // Refresh comes first, so that the state tested next is the one from the answer.
        Refresh(start: true);
        if (state.BossState == RaidBossState.Living) AriseRaidBossView.Show(state, null);
        else Refund();
    }

    static void Refund() => Energy.AddEnergy(searchCost, isPercent: false, isOverflow: true);

    void ShowFinalHit(RaidBossFinalHit hit)
    {
        if (hit.Reward is null) return;
        var prizes = Player.Instance.HandlerRewards(hit.Reward, null, "", isFree: true);
        PopupManager.Open<FinalHitRewardDialog>("UI/Event/Raid/FinalHitRewardDialog", dialog => dialog.SetData(prizes, () =>
        {
            // The prizes are booked before the card is shown, but the new state is kept only when
            // it closes, so the page behind doesn't move on too early.
            Raid.Keep(hit.NewState);
            Refresh(start: true);
        }));
    }
}
