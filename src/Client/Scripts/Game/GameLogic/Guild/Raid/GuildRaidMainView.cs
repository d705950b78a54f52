/*
 * Draws the raid panel from the manager's state and keeps it current by three routes: a clock
 * tick, notifications and the player's button. Render redraws everything and drops the loaded
 * team, so attacking takes two presses: one fetches the team, the next starts the battle. A
 * synchronisation fetches the state and plays the dramas that are due before it redraws, while the
 * quiet question in AskServer only stores the fresh state. Answers can come after the panel has
 * closed, so the callbacks that draw check IsAlive first. Init must come before any drawing,
 * because the phase and the countdowns read eventConfig.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>The raid on the guild's page: the boss or the wait for one, the one action that fits, and the team or the next prize.</summary>
public class GuildRaidMainView : BaseView
{
    const int CardsInARow = 4;
    const float ButtonOverReward = 172, ButtonUnderTeam = 46, SecondLine = -40, FirstLine = -15;

    static readonly Color Lurking = Color.Parse("#2A2050") with { A = 0.75f };

    public AssetRawImage BossBG = null!, BossImg = null!;
    public SceneObject LivingArea = null!, TeamArea = null!, RewardArea = null!, Arrival = null!;
    public Slider BossHpProgressBar = null!;
    public Text BossNameTxt = null!, BossHpHpTxt = null!, BossLvTxt = null!, BossTimeLeft = null!;
    public Text EventTimeLeft = null!, NextAutoBossTimeLeft = null!, AtkTxt = null!, HpTxt = null!, EnergyTxt = null!;
    public LocText GuildRaidButtonTxt = null!, PrizeTitleTxt = null!;
    public Text PrizeNameTxt = null!;
    public RewardSlot Prize = null!;
    public TileList TeamsList = null!;
    public Button GuildRaidButton = null!, AddEnergyBtn = null!, RankBtn = null!, IntroBtn = null!, RewardBtn = null!, BackBtn = null!;
    public OnUpdateComponent Updater = null!;

    readonly PatientQuestion news;
    /// <summary>
    /// Taken once in Init and kept, so phase and end time go on describing this event after another
    /// one has become current.
    /// </summary>
    EventSettingsConfig eventConfig = null!;
    /// <summary>
    /// Null means that no team is on show, and the button then fetches one instead of attacking.
    /// Render clears it and renderTeam fills it.
    /// </summary>
    GuildRaidTeam? raidTeam;
    /// <summary>
    /// The first flag is down from the use of an energy item until the dialog closes. The other two
    /// let the end and the kill of the event be drawn once each, since the tick goes on finding the
    /// same phase.
    /// </summary>
    bool canUpdateEnergyWork = true, bEndPhaseUpdate, bKillPhaseUpdate;
    /// <summary>
    /// The -1 differs from any real count, so the first rise that pays for the team gets through.
    /// The counter allows one repeat: a doubtful answer at 0 makes it 1 and asks again, and a
    /// second doubtful answer finds 1, stops and sets it back to 0.
    /// </summary>
    int savedLastEnergy = -1, teamRefreshCount;
    string? shownBossId;

    /// <summary>
    /// While it is null the player counts as no officer, so the search button stays hidden.
    /// </summary>
    public GuildDetailsModel? GuildDetails { get; set; }

    /// <summary>The panel stays with the event that it was opened for.</summary>
    public bool IsOutdated => !EventManager.IsCurrent(eventConfig.DescId);

    static GuildRaidEventManager Raid => GuildRaidEventManager.Instance;
    static int Energy => Player.Instance.PlayerEnergyData.EnergyData.Count;

    /// <summary>
    /// The manager's model turns null once another event begins. The last one seen is then kept,
    /// and before any answer an empty state without a boss stands in, so callers need no null
    /// check.
    /// </summary>
    RaidStateModel State => field = Raid.RaidModel ?? field ?? new() { BossState = RaidBossState.Clear };
    /// <summary>
    /// Null when the configuration has no row for the level, and the callers bring their own
    /// fallback.
    /// </summary>
    GuildRaidBossConfig? BossRow => GameConfig.GuildRaidBossMap.findById($"{State.CurrentBossLevel}");
    EventPhase Phase => EventManager.PhaseOf(eventConfig);
    bool IsRunning => Phase is EventPhase.Start or EventPhase.Half;
    bool IsBossAlive => State.BossState is RaidBossState.Living or RaidBossState.Dying;
    /// <summary>
    /// A time of zero or less means that none is set. Without that test it would count as long past
    /// and the server would be asked on each tick.
    /// </summary>
    bool IsAnotherBossDue =>
        !IsBossAlive && State.NextAutoGuildBossTime.toUnixTime() > 0 && GameTimeZoneInfo.HasPassed(State.NextAutoGuildBossTime);

    public GuildRaidMainView() => news = new(AskServer);

    public override void Init()
    {
        eventConfig = EventManager.GetCurrentEventConfig(true)!;
        EventAssetsHelper.SetEventUI(BossBG, "guildRaidBossMainViewBG");
        EventAssetsHelper.SetEventUI(BossImg, "guildBoss");
        BossNameTxt.text = LocManager.MonsterName(eventConfig.BossId);
        GuildRaidButton.Click += doGuildRaid;
        AddEnergyBtn.Click += addEnergy;
        BackBtn.Click += doRefreshBoss;
        RankBtn.Click += goRank;
        RewardBtn.Click += goReward;
        IntroBtn.Click += goIntro;
        // The tick is hooked up last, when eventConfig and the boss's name are already there for
        // it to read.
        Updater.OnUpdateAction = onRefreshEvent;
    }

    public override void CreateChildren()
    {
        // Comes before drawing, as the living boss's id has to be noted for a later notice even if
        // the player does nothing here.
        handleEscapeKillState();
        Render();
    }

    public override void ConfigListeners()
    {
        NotificationCenter.UpdateEnergy += updateEnergy;
        NotificationCenter.RefreshGuildRaidScreen += onRefreshEventState;
        JRPC.UnhandledRPCError += onRPCError;
    }

    /// <summary>
    /// Mirrors ConfigListeners. A handler left behind would keep a closed panel answering
    /// notifications.
    /// </summary>
    public override void RemoveListeners()
    {
        NotificationCenter.UpdateEnergy -= updateEnergy;
        NotificationCenter.RefreshGuildRaidScreen -= onRefreshEventState;
        JRPC.UnhandledRPCError -= onRPCError;
    }

    public void doRefreshBoss() => Sync(Render);

    public void onRefreshEventState() => Sync(() =>
    {
        handleEscapeKillState();
        Render();
    });

    /// <summary>
    /// The fetch and the dramas take time, so the panel may be gone when the callback runs. The
    /// redraw is passed in because only a notified refresh also tells the boss's fate.
    /// </summary>
    void Sync(Action redraw) => Raid.SyncAndShowWithIntro(() =>
    {
        if (!this.IsAlive()) return;
        MusicManager.PlayMusic(MusicManager.BGM_Home); // the closing drama ends it
        redraw();
    });

    void onRPCError(RawResponse answer)
    {
        // The server's event has moved on from the page shown here, so the state is fetched anew.
        // Other errors are left alone.
        if (answer.errCode == (int)GameErrorCodes.DeprecatedEventPage) doRefreshBoss();
    }

    /// <summary>
    /// Runs on each update of the Updater. While the event runs only the texts change, and a full
    /// redraw comes just once on reaching the end or the killed phase.
    /// </summary>
    void onRefreshEvent()
    {
        if (IsRunning)
        {
            if (IsBossAlive) renderEscapeTime();
            else renderAutoBossTime();
            renderEventLeftTime();
            // Asked after the countdown, which may just have marked the boss as escaped and so
            // made another one due.
            news.AskWhile(IsAnotherBossDue);
        }
        else if (Phase == EventPhase.End && !bEndPhaseUpdate)
        {
            bEndPhaseUpdate = true;
            Render();
        }
        else if (Phase == EventPhase.killed && !bKillPhaseUpdate)
        {
            bKillPhaseUpdate = true;
            Render();
        }
    }

    void AskServer(Action ended) => Raid.GetGuildRaidEventState(fresh =>
    {
        // Called first and also passed as the failure action, so the question ends on either
        // outcome, even when the panel has closed.
        ended();
        // Stored before the check for a closed panel, because the manager's state outlives this
        // view.
        Raid.RaidModel = fresh;
        if (!this.IsAlive()) return;
        handleEscapeKillState();
        Render();
    }, lockScreen: false, ended, isQuiet: true);

    // The player is told once what became of the boss that they last saw alive.
    void handleEscapeKillState()
    {
        // The saved id is the memory of a boss seen alive. It is in local data, so the notice can
        // still come when the panel is opened again later.
        if (IsBossAlive) LocalData.SaveData(LocalDataType.Guild_Raid_Boss_Id, State.BossId ?? "");
        if (State.BossState is not (RaidBossState.Escaped or RaidBossState.Killed) || !LocalData.HasKey(LocalDataType.Guild_Raid_Boss_Id)) return;

        string message = State.BossState == RaidBossState.Killed ? "raid_boss_is_killed_label" : "raid_boss_is_escaped_label";
        // The notice needs the same boss: if boss A was saved and the state now tells of a killed
        // B, nothing is said. The id is deleted either way, which keeps the notice from coming
        // twice.
        if (LocalData.Get<string>(LocalDataType.Guild_Raid_Boss_Id) == State.BossId)
            Notices.Insistent("title_notice", message, "btn_ok")
                .SetLocReplacements(new() { ["level"] = State.CurrentBossLevel, ["boss"] = LocManager.DialogString("boss") });
        LocalData.Delete(LocalDataType.Guild_Raid_Boss_Id);
    }

    // The team is put away with every redrawing, so the button never attacks while it reads otherwise.
    void Render()
    {
        if (!this.IsAlive()) return;
        // An old team may no longer fit the boss or the energy, so the next press has to fetch it
        // again.
        raidTeam = null;
        renderTopArea();
        renderGuildRaidBtn();
        renderRewardArea();
    }

    void renderTopArea()
    {
        bool isLiving = IsRunning && IsBossAlive;
        LivingArea.SetActive(isLiving);
        NextAutoBossTimeLeft.Node.SetActive(!isLiving);
        renderEventLeftTime();
        if (isLiving) renderTopLiving();
        else renderTopClear();
    }

    void renderTopClear()
    {
        EventTimeLeft.Node.AnchoredY = FirstLine;
        BossImg.Color = Lurking;
        renderAutoBossTime();
    }

    void renderTopLiving()
    {
        EventTimeLeft.Node.AnchoredY = SecondLine;
        BossImg.Color = Color.White;
        setHpLvl(State.CurrentBossLevel, State.CurrentBossHp, BossRow?.Hp ?? State.CurrentBossHp);
        // The arrival plays when the id differs from the last one drawn, not at each redraw of the
        // same boss.
        if (shownBossId != State.BossId) Arrival.Replay();
        shownBossId = State.BossId;
        renderEscapeTime();
    }

    void setHpLvl(int level, int hp, int fullHp)
    {
        BossLvTxt.text = Numbers.Level(level);
        BossHpHpTxt.text = Numbers.Amount(hp);
        // The cast keeps the fraction, so 1500 of 6000 gives 0.25 instead of 0. The lower bound of
        // 1 avoids dividing by zero. Without a configuration row the current health serves as the
        // full one and the bar is full.
        BossHpProgressBar.Value = (float)hp / Math.Max(1, fullHp);
    }

    /// <summary>
    /// The boss stays for the row's duration from the moment it was found: found at 12:00 with 60
    /// minutes, it is gone at 13:00.
    /// </summary>
    void renderEscapeTime()
    {
        var escape = State.BossSearchedTime.AddMinutes(BossRow?.DurationInMinute ?? 0);
        if (GameTimeZoneInfo.HasPassed(escape))
        {
            // The escape is entered in the shared state without waiting for the server. It must
            // precede Render, which would otherwise find the boss alive and come straight back
            // here.
            State.BossState = RaidBossState.Escaped;
            Render();
            return;
        }
        var left = escape - GameTimeZoneInfo.Current.now();
        BossTimeLeft.text = VLoc.T2("dialog", "guild_raid_boss_left_time", "time", Numbers.Time((long)left.TotalSeconds));
    }

    void renderAutoBossTime()
    {
        var left = State.NextAutoGuildBossTime - GameTimeZoneInfo.Current.now();
        // Blank once the time has passed or the event has stopped, so no negative countdown is
        // shown.
        NextAutoBossTimeLeft.text = left > TimeSpan.Zero && IsRunning
            ? VLoc.T2("dialog", "next_auto_guildraid_boss_info", "name", BossNameTxt.text, "left", LocManager.FormatTimeCountdown(left))
            : "";
    }

    void renderEventLeftTime() => EventTimeLeft.text = LocManager.GetEventTimeLeftText(eventConfig.EventEndTime);

    // Only the leader and the elder search.
    void renderGuildRaidBtn()
    {
        bool isOfficer = GuildDetails?.Self?.Role is GuildRole.LEADER or GuildRole.ELDER;
        // Officers have the button throughout the running event, to search or to fight. Other
        // members get it only for a boss in the Living state, not for a Dying one.
        GuildRaidButton.Node.SetActive(IsRunning && (isOfficer || State.BossState == RaidBossState.Living));
        GuildRaidButton.Node.AnchoredY = ButtonOverReward;
        GuildRaidButtonTxt.SetLocale(IsBossAlive ? "select_battle_team_label" : "search_label");
    }

    void renderRewardArea()
    {
        // Undoes what renderTeam has switched, as the prize and the team take turns in the same
        // place.
        RewardArea.SetActive(true);
        TeamArea.SetActive(false);
        int level = State.HighestLevelReached + 1;
        // The level is checked before RewardOf, which needs a row for it. With 3 levels beaten the
        // prize of level 4 is shown; after the last level, or outside the running event, the share
        // of beaten levels takes its place.
        var prize = IsRunning && level <= GuildRaidBossConfig.MaxLevel ? GuildRaidRewardScreen.RewardOf(level) : null;
        Prize.Show(prize);
        if (prize is null)
        {
            PrizeTitleTxt.SetLocale("guild_raid_levels_beaten");
            PrizeNameTxt.text = Numbers.Share(State.HighestLevelReached, GuildRaidBossConfig.MaxLevel);
            return;
        }
        PrizeTitleTxt.SetLocale("guild_raid_next_prize", "level", level);
        PrizeNameTxt.text = Numbers.Counted(prize.GetItemLocName(), prize.RewardCount);
    }

    /// <summary>
    /// The press is read in order: without a living boss it searches, without a team it fetches
    /// one, with a valid team it goes on to the battle's assets, and otherwise it offers to add
    /// energy.
    /// </summary>
    void doGuildRaid()
    {
        if (!IsBossAlive) Raid.StartSearchBoss(() =>
        {
            // The new boss is noted at once, because this path redraws without
            // handleEscapeKillState.
            LocalData.SaveData(LocalDataType.Guild_Raid_Boss_Id, Raid.RaidModel?.BossId ?? "");
            MusicManager.PlayUISound("SE_Guild_Player_Hit");
            Render();
        });
        else if (raidTeam is null) refreshGuildTeam();
        else if (raidTeam.Valid) GuildRaidBattleLoadUI.CheckGuildRaidBattleAssetsDownload(
            [.. GuildRaidTeam.MonstersOf(raidTeam.Teams).Select(monster => monster.DescId), State.BossAssetID]);
        else Notices.Insistent("error_label", "energy_not_enough_dialog_label", "confirm_label").AskedBy(this).SetButtonCallbacks(addEnergy);
    }

    void refreshGuildTeam() => GuildRaidEventManager.GetGuildRaidTeam(renderTeam);

    void renderTeam(GuildRaidTeam team)
    {
        // The answer may come after the boss or the event has gone, and a team set now would turn
        // the button into an attack on nothing.
        if (!this.IsAlive() || !IsRunning || !IsBossAlive) return;
        raidTeam = team;
        GuildRaidButton.Node.AnchoredY = ButtonUnderTeam;
        GuildRaidButtonTxt.SetLocale("raid_boss_label");
        TeamArea.SetActive(true);
        RewardArea.SetActive(false);
        AtkTxt.text = Numbers.Amount(team.Atk);
        HpTxt.text = Numbers.Amount(team.Hp);
        EnergyTxt.text = $"<color={(team.Valid ? "#88DD85" : "#f37373")}>{team.Energy}/{Energy}</color>";
        // Sized by the ids: 4 fit in one row, 5 need two.
        TeamsList.Node.Height = TeamsList.CellItemSize.Y * (team.Teams.Count > CardsInARow ? 2 : 1);
        TeamsList.SetListData(GuildRaidTeam.MonstersOf(team.Teams));

        // The two clocks may disagree about a point of energy that has just grown: ask again, but only once.
        if (!team.Valid && Energy >= team.Energy && teamRefreshCount++ == 0) refreshGuildTeam();
        else teamRefreshCount = 0;
    }

    /// <summary>
    /// Fetches again only when the energy now covers the shown team and differs from the count last
    /// asked about. With a cost of 10, a rise from 9 to 10 asks once, and a repeated notice at 10
    /// does nothing.
    /// </summary>
    void updateEnergy()
    {
        if (raidTeam is null || !canUpdateEnergyWork || Energy < raidTeam.Energy || Energy == savedLastEnergy) return;
        savedLastEnergy = Energy;
        refreshGuildTeam();
    }

    void addEnergy()
    {
        var dialog = EnergyAddDialog.Show();
        dialog.DoItemUseCallback = doItemUse;
        dialog.CloseDelegate += () => canUpdateEnergyWork = true;
    }

    void doItemUse(ItemsConfig config, Action next)
    {
        // The item's answer brings the team itself, so energy notices must not fetch another one
        // meanwhile. Closing the dialog lifts this.
        canUpdateEnergyWork = false;
        GuildRaidEventManager.DoUseItemAndGetTeam(config, team =>
        {
            StatNotification.SendConsumeItem(config.DescId, 1);
            // Taken from the local store only in the answer, so a refused use costs the player
            // nothing here.
            ItemCache.RemoveItem(config.DescId, 1);
            next();
            renderTeam(team);
        });
    }

    void goRank() => Node.GetInParents<UIScreen>()!.PushScreen(GuildScreenType.GUILD_RAID_RANK_SCREEN);

    void goReward() => Node.GetInParents<UIScreen>()!.PushScreen(GuildScreenType.GUILD_RAID_REWARD_SCREEN);

    static void goIntro() => IntroView.Show(LocManager.DialogString("guildraid_intro_title"), LocManager.DialogString("guildraid_intro_desc"));
}
