/*
 * Draws the boss, its countdowns and the rankings from the cache of WorldBossEventManager, and has
 * that cache renewed when it is out of date. renderWorldBoss draws the whole tab and sets the host
 * that later steps rely on. From then on onRefreshEvent redraws what depends on the clock and
 * decides whether to ask the server. An answer leads through the intro drama to
 * host.ShowWorldBoss. The short and the full rankings hand the choice between players and guilds
 * to each other when the view changes.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>The world boss on the routine screen: how it fares, when it may be attacked, and who has hurt it most.</summary>
public class WorldBossTab : Component
{
    const int ShortList = 3;

    public SceneObject NoWorldBossGo = null!, WorldBossInfoScreen = null!, WorldBossFullRankScreen = null!, SelfRankHolder = null!;
    public SceneObject EmptyRanks = null!;
    public AssetImage WorldBossBundleImg = null!, NameImg = null!;
    public WorldBossHPView WorldBossHp = null!;
    public Text WorldBossLvlTxt = null!, EventTimeLeftTxt = null!, WorldBossStatusTxt = null!, StartWorldBossBattleTxt = null!, CostTxt = null!;
    public Button StartWorldBossBattleBtn = null!, MoreRanksBtn = null!, RewardBtn = null!;
    public Toggle PlayersRanksToggle = null!, GuildRanksToggle = null!, FullPlayersRanksToggle = null!, FullGuildRanksToggle = null!;
    public BaseList RanksList = null!, FullRanksList = null!;
    public WorldBossRankItemRender selfWorldBossRank = null!;
    public OnUpdateComponent OnUpdate = null!;

    readonly PatientQuestion news;
    RoutineEventScreen host = null!;
    Tween? startWorldBossBattleTween;

    public WorldBossTab() => news = new(AskServer);

    static WorldBossEventManager Manager => WorldBossEventManager.Instance;

    static long Now => Player.Instance.timeZoneInfo.now().toUnixTime();

    protected override void Created()
    {
        OnUpdate.OnUpdateAction = onRefreshEvent;
        StartWorldBossBattleBtn.Click += StartWorldBossBattle;
        MoreRanksBtn.Click += showMoreWorldBossRanks;
        RewardBtn.Click += showWorldBossRewards;
        PlayersRanksToggle.Changed += showPlayerRank;
        GuildRanksToggle.Changed += showGuildRank;
        FullPlayersRanksToggle.Changed += showFullPlayerRank;
        FullGuildRanksToggle.Changed += showFullGuildRank;
        RanksList.ItemClickedEvent += showRankDetails;
        FullRanksList.ItemClickedEvent += showRankDetails;
    }

    public void renderWorldBoss(RoutineEventScreen screen)
    {
        host = screen;
        Node.SetActive(true);
        host.ShowBackBtn(false);
        WorldBossFullRankScreen.SetActive(false);
        startWorldBossBattleTween?.Kill();
        // Cleared as well as killed, because renderInBattle starts a tween only when this is null.
        startWorldBossBattleTween = null;
        StartWorldBossBattleTxt.Node.Scale = 1;

        // Both parts are needed: a None status carries no window, and after a reset and a failed
        // sync neither is there.
        if (Manager is not { LastEventStatus: { Config: { } window } status, LastBossInfo: { } boss })
        {
            ShowBoss(false);
            return;
        }
        ShowBoss(true);
        WorldBossBundleImg.SetImageData($"Textures/WorldBoss/wb_{window.BossId}");
        // The art stays but is tinted when the boss is dead or its window has closed.
        WorldBossBundleImg.Color = Manager.IsBossLive() && status.Phase == WorldBossEventPhase.InBattle ? Color.White : new(0.55f, 0.5f, 0.7f);
        NameImg.SetImageData("Textures/WorldBoss/" + LocManager.LocNameFormat($"wb_name_{window.BossId}"));
        WorldBossHp.SetWorldBossHPData(boss.CurBossHp);
        WorldBossLvlTxt.text = $"{WorldBossEventManager.TransformLevelForConfig(window.BossId, boss.CurBossLevel)}";
        CostTxt.text = $"{GameConst.WorldBossCostEnergy}";
        PlayersRanksToggle.Choose();
        // The result is dropped, since the tab has just been drawn from the cache. The call also
        // hides the status text if an attack is possible, so the next refresh doesn't take it for
        // the end of a wait.
        renderState(status, boss);
    }

    public void LeaveFullRanks()
    {
        WorldBossFullRankScreen.SetActive(false);
        WorldBossInfoScreen.SetActive(true);
        // Carries the choice made in the full rankings back to the short ones.
        if (FullGuildRanksToggle.IsOn) GuildRanksToggle.Choose();
        else PlayersRanksToggle.Choose();
    }

    static void StartWorldBossBattle() => Manager.DoWorldBossBattle();

    static void showWorldBossRewards()
    {
        if (Manager.LastBossInfo?.EventId is { } eventId) WorldBossRewardView.Show(eventId);
    }

    void ShowBoss(bool show)
    {
        WorldBossInfoScreen.SetActive(show);
        NoWorldBossGo.SetActive(!show);
    }

    void onRefreshEvent()
    {
        var status = Manager.GetCurrentWorldBossConfig();
        // Outside every window there is nothing to ask the server.
        if (status.Phase == WorldBossEventPhase.None) ShowBoss(false);
        else if (status != Manager.LastEventStatus || Manager.LastBossInfo is not { } boss) news.AskWhile(true);
        else news.AskWhile(renderState(status, boss));
    }

    /// <summary>
    /// Runs ended on success and on failure alike, so that news learns that the question is over.
    /// If the tab was destroyed or hidden meanwhile, the answer is cached but no drama opens over
    /// whatever the player is doing now.
    /// </summary>
    void AskServer(Action ended) => Manager.SyncBossStatus(() =>
    {
        ended();
        if (this.IsAlive() && Node.IsActive) WorldBossIntro.Instance.ShowIntroDrama(host.ShowWorldBoss);
    }, ended, isQuiet: true);

    // True when the server has something new to tell.
    bool renderState(WorldBossEventStatus status, WorldBossInfo boss)
    {
        // Callers come here only with a status that has a window; None is dealt with before.
        var window = status.Config!;
        bool isOpen = status.Phase == WorldBossEventPhase.InBattle;
        EventTimeLeftTxt.text = isOpen
            ? LocManager.GetEventTimeLeftText(window.OpenTime.end, "<color=#c5ffb7>{0}</color>")
            : LocManager.DialogString("raid_pass_kill_time");
        if (isOpen) return renderInBattle(boss);

        // Counts down to the next window or, after the last, to the end of the balance time, by
        // the same sum as in GetWorldBossConfig. False is enough here, as onRefreshEvent notices
        // the change of phase by itself.
        renderBalance((status.NextComingConfig?.OpenTime.start ?? window.OpenTime.end.AddMinutes(GameConst.WorldBossDefaultBalanceTime)).toUnixTime());
        return false;
    }

    bool renderInBattle(WorldBossInfo boss)
    {
        if (!Manager.IsBossLive())
        {
            // The next boss is due WorldBossWaitTime minutes after the last one fell. A wait of 10
            // minutes from second 1,000 would end at 1,600, and from then on the result is true,
            // so the server is asked for the new boss.
            long rises = boss.CurBossLoseTime + GameConst.WorldBossWaitTime * TimeSpan.SecondsPerMinute;
            renderBalance(rises);
            return GameTimeZoneInfo.HasPassed(rises);
        }

        // The player's own cooldown, counted from their last battle.
        long ready = boss.LastBattleTime + GameConst.WorldBossBattleCDTime * TimeSpan.SecondsPerMinute;
        if (!GameTimeZoneInfo.HasPassed(ready))
        {
            ShowWait(ready, "worldboss_cd_time_info", "worldboss_cd_time_will_over");
            return false;
        }

        // Read before the text is hidden below. It is still visible only on the first pass after a
        // wait, so the end of a cooldown asks for news once and later passes return false.
        bool wasWaiting = WorldBossStatusTxt.Node.ActiveSelf;
        StartWorldBossBattleBtn.Node.SetActive(true);
        WorldBossStatusTxt.Node.SetActive(false);
        // This runs on each refresh, and ??= keeps a single endless tween instead of stacking new
        // ones.
        startWorldBossBattleTween ??= StartWorldBossBattleTxt.TweenAlpha(0.6f, 0.8f).Looped(Tween.Endless, LoopKind.Yoyo);
        return wasWaiting;
    }

    void renderBalance(long nextBoss) => ShowWait(nextBoss, "worldboss_balance_time_info", "worldboss_balance_time_will_over");

    void ShowWait(long until, string countdownKey, string soonKey)
    {
        StartWorldBossBattleBtn.Node.SetActive(false);
        WorldBossStatusTxt.Node.SetActive(true);
        var left = TimeSpan.FromSeconds(until - Now);
        // With 60 seconds left the countdown still shows; with 59, or once the time is past, the
        // text only says that it will be soon.
        WorldBossStatusTxt.text = left.TotalMinutes >= 1
            ? VLoc.T2("dialog", countdownKey, "time", LocManager.FormatTimeCountdown(left))
            : LocManager.DialogString(soonKey);
    }

    void showMoreWorldBossRanks()
    {
        WorldBossInfoScreen.SetActive(false);
        WorldBossFullRankScreen.SetActive(true);
        host.ShowBackBtn(true);
        if (GuildRanksToggle.IsOn) FullGuildRanksToggle.Choose();
        else FullPlayersRanksToggle.Choose();
    }

    void showPlayerRank(bool isOn)
    {
        // A toggle that is switched off is ignored, because players and guilds share one list and
        // the other toggle fills it.
        if (isOn) ShowBest(Manager.LastBossInfo?.RanksList);
    }

    void showGuildRank(bool isOn)
    {
        if (isOn) WithGuildRanks(guilds => ShowBest(guilds.Ranks));
    }

    void showFullPlayerRank(bool isOn)
    {
        if (isOn) ShowAll(Manager.LastBossInfo?.RanksList, Manager.LastBossInfo?.Rank);
    }

    void showFullGuildRank(bool isOn)
    {
        if (isOn) WithGuildRanks(guilds => ShowAll(guilds.Ranks, guilds.MyGuild));
    }

    /// <summary>
    /// Cached rankings are shown at once, but a server answer may arrive after the tab has been
    /// destroyed.
    /// </summary>
    void WithGuildRanks(Action<WbGuildRankingInfo> show) => Manager.GetGuildRanks(guilds =>
    {
        if (this.IsAlive()) show(guilds);
    });

    void ShowBest<T>(List<T>? rows)
    {
        EmptyRanks.SetActive(rows is null or []);
        RanksList.SetListData((rows ?? []).Take(ShortList));
    }

    void ShowAll<T>(List<T>? rows, T? own)
    {
        bool hasOwn = own != null;
        // Makes room for the player's own row above the list, and only when that row appears or
        // disappears. At a height of 80 the list's top edge moves by -80 on showing and +80 on
        // hiding; without the check, showing twice would shrink the list twice.
        if (SelfRankHolder.ActiveSelf != hasOwn) FullRanksList.Node.OffsetMax += new Vector2(0, SelfRankHolder.Height * (hasOwn ? -1 : 1));
        SelfRankHolder.SetActive(hasOwn);
        if (hasOwn) selfWorldBossRank.setData(own);
        FullRanksList.SetListData(rows ?? []);
    }

    void showRankDetails(ItemRender cell)
    {
        var row = (WorldBossRankItemRender)cell;
        if (row.IsOwn) return;
        // The lists hold only players and guilds, so a row without a player has a guild.
        if (row.Model is { } player) FriendDetailScreen.Show(new() { PlayerId = player.UserId! }, PVPFrom.Friend)?.RankMode = true;
        else GuildDetailsScreen.Push(host, row.GuildModel!.Id);
    }
}
