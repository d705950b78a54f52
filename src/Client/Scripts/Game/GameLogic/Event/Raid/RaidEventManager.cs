/*
 * Turns the server's raid answers into one held state and starts what depends on it. A RaidInfo
 * passes through ParseRaidStateModel, and the caller then stores the result in RaidModel, whose
 * getter hides it once its event isn't current, so readers must expect null. DoRaidBoss fills the
 * battle data that ReportAttack later reads to choose its call. Dramas are placed before or after
 * these steps and skipped when not due. Chat messages only set alerts and leave the state alone.
 */
using Pembra.Rpc;
using Pembra.Whisper;
using static Pembra.Rpc.Methods.Event;

namespace Pembra;

/// <summary>Holds the player's raid and makes its calls. One that is refused changes nothing and doesn't call back.</summary>
public class RaidEventManager : SceneSingleton<RaidEventManager>, IEventKind
{
    /// <summary>None before the first answer, and again once another event has begun.</summary>
    public RaidStateModel? RaidModel { get => EventManager.IsCurrent(field?.EventId) ? field : null; set; }

    public int LastSelectedTeam { get; set; }
    /// <summary>
    /// Replaced whole by GetGuildSharedState. The bosses are filtered when the answer comes, so one
    /// can run out while it is still listed here.
    /// </summary>
    public List<SharedRaidModel> SharedRaidList { get; private set; } = [];
    public List<RaidBossHelperModel> HelperList { get; private set; } = [];

    /// <summary>The guild's bosses were reached from the raid screen, so their battles lead back there and not to the guild.</summary>
    public bool IsSharedFromEventPage { get; set; }

    /// <summary>A raid is on, and its end is still to come.</summary>
    public static bool IsRunning => EventManager.GetCurrentEventType() == EventType.Raid && EventManager.IsCurrentEventBeforeEnd(false);

    /// <summary>The player's boss is neither beaten nor gone.</summary>
    public bool IsBossAlive => RaidModel is { BossState: RaidBossState.Living } raid && CurrentBoss is { } boss
        && !GameTimeZoneInfo.HasPassed(raid.BossSearchedTime.AddMinutes(boss.DurationInMinute));

    public EventStateModel? Standing => RaidModel;
    public DramaType DramaType => DramaType.Raid_Drama;

    /// <summary>
    /// The row's DescId serves as the boss level, and its LevelReward text is parsed into the same
    /// model.
    /// </summary>
    public IEnumerable<RaidBossRewardModel> ProgressRewards => GetLevelMonsterRewardConfig().Select(row =>
        new RaidBossRewardModel { BossLv = ConfigNumber.Parse(row.DescId) }.ParseReward(row.LevelReward));

    static string? IntroDrama => EventManager.GetCurrentEventConfig(true)?.DramaId;

    /// <summary>
    /// Config rows are keyed by the level as text, so level 12 looks up "12". It is null when no
    /// row matches.
    /// </summary>
    RaidBossConfig? CurrentBoss => GameConfig.GetRaidBossConfig($"{RaidModel?.CurrentBossLevel}");

    protected override void AfterAwake()
    {
        if (ChatManager.Exists) ChatManager.Instance.MessageEvent += OnMessage;
    }

    protected override void BeforeDestroy()
    {
        // The chat manager may be gone before this object is, so its instance is asked for only
        // while it exists.
        if (ChatManager.Exists) ChatManager.Instance.MessageEvent -= OnMessage;
    }

    /// <summary>
    /// Ids are compared as numbers, so "10" beats "9". An empty map gives -1, where Max alone would
    /// throw.
    /// </summary>
    public static int GetMaxLevelBoss() => GameConfig.RaidBossMap.allIds.Select(id => ConfigNumber.Parse(id)).DefaultIfEmpty(-1).Max();

    /// <summary>The levels whose reward is a monster to fight with.</summary>
    public static List<RaidBossConfig> GetLevelMonsterRewardConfig() => GameConfig.RaidBossMap.Where(row =>
        BattleReward.Parse(row.LevelReward) is { Type: RewardType.Monster } reward
        && GameConfig.GetMonster(reward.RewardItem) is { Type: not CardType.Magatama });

    public void Load(Action loaded, Action failed) => GetRaidEventState(state =>
    {
        // Only fills a gap: a state already held for the current event stays, even though the
        // answer is newer. HelperList has been replaced by then in either case.
        RaidModel ??= state;
        RaiseAlert();
        loaded();
    }, lockScreen: false, failed);

    public void FetchStanding(Action ended) => GetRaidEventState(state =>
    {
        // Runs before the new state is stored, so code in it still reads the previous standing.
        // The same action is passed for failure, so the caller hears of both outcomes.
        ended();
        RaidModel = state;
        RaiseAlert();
    }, lockScreen: false, ended, isQuiet: true);

    public void RaiseAlert() => AlertManager.RaiseRaidEventAlert();

    public void ShowScreen() => RaidBossEventScreen.Show(RaidBossEventToggleView.MAIN_VIEW);

    /// <summary>Leads home when the raid has made way for another event.</summary>
    public void SyncAndShow()
    {
        // Whether a raid is on is settled before the request, so no raid state is asked for during
        // another event.
        if (EventManager.GetCurrentEventConfig(false) is null || EventManager.GetCurrentEventType() != EventType.Raid) Game.ShowHome();
        else GetRaidEventState(state => EventAssetsLoadingUI.CheckEventAssetsDownload(_ =>
        {
            // The state is stored only after the asset check calls back, and before ShowScreen,
            // which would lead home if it found no raid.
            RaidModel = state;
            ShowScreen();
        }), lockScreen: true, failed: EventManager.StayOrGoHome);
    }

    /// <summary>Keeping the state is left to the caller.</summary>
    public void GetRaidEventState(Action<RaidStateModel> callback, bool lockScreen, Action? failed = null, bool isQuiet = false) =>
        JRPC.Request<RaidInfo>(RaidInfo_MethodName, null, info => callback(ParseRaidStateModel(info)), lockScreen, failed, isQuiet: isQuiet);

    /// <summary>Also replaces <see cref="HelperList"/>.</summary>
    public RaidStateModel ParseRaidStateModel(RaidInfo raid)
    {
        // Happens at parsing, so the helpers change even if the caller throws the returned state
        // away. A missing boss or fighter list gives an empty list.
        HelperList =
            [.. (raid.Boss?.Fighter ?? []).Select(fighter => new RaidBossHelperModel(UserBlobParser.NameOrDefault(fighter.Name), fighter.Hurt))];
        // Without a boss this is a state marked Clear; the lines below add what belongs to the
        // event and not to the boss.
        var state = RaidStateModel.Of(raid.Boss);
        state.EventId = raid.EventId;
        state.RankRewardStat = raid.RankRewardStat;
        state.HighestLevelReached = raid.HighestLevelPassed;
        // Clamps instead of wrapping: 3,000,000,000 would become 2,147,483,647 and not a negative
        // number.
        state.AccumulatedHp = int.CreateSaturating(raid.AccumulatedHp);
        // A missing list becomes an empty one, so AddDramaRead can add to it.
        state.DramaIdRead = [.. raid.WatchedDrama ?? []];
        state.SetRanks(raid.Ranks);
        return state;
    }

    /// <summary>Makes the state that an answer carries, if any, the player's, and gives what holds now.</summary>
    public RaidStateModel? Keep(RaidInfo? raid)
    {
        if (raid != null)
        {
            RaidModel = ParseRaidStateModel(raid);
            RaiseAlert();
        }
        // Read through the getter, so it is null when nothing is held or the held state belongs to
        // another event.
        return RaidModel;
    }

    /// <summary>
    /// Edits the held state in place and does nothing without one, as do the two methods below. The
    /// next stored answer replaces the edit.
    /// </summary>
    public void SetRaidBossState(RaidBossState state) => RaidModel?.BossState = state;

    public void SetMyRank(EventRankType rankType, int rank) => RaidModel?.SetMyRank(rankType, rank);

    public void AddDramaRead(string dramaId) => RaidModel?.DramaIdRead.Add(dramaId);

    /// <param name="clear">The last boss was beaten, so the next one is sure to be found.</param>
    /// <param name="callback">Whether a boss was found.</param>
    public void StartSearchBoss(bool clear, Action<bool> callback, Action? failed = null) =>
        JRPC.Call(LookForRaidBoss_MethodName, new() { [LookForRaidBoss_Param_isExact] = clear }, (success, answer) =>
        {
            // A refused call and an answer without data both count as failure.
            var search = success ? answer.DataAsObject<RaidSearching>() : null;
            if (search is null) failed?.Invoke();
            else if (search.RaidInfo is { } found)
            {
                // Kept before the callback, so the caller finds the new boss in RaidModel.
                Keep(found);
                callback(true);
            }
            else if (search.PropertiesChange is { } comfort)
            {
                // No boss, but a consolation: it is added to the player first, and the callback
                // waits for the level-up view.
                PlayerLevelUpView.ShowAfter(Player.Instance.HandlerRewards(comfort, null, "", isFree: true), () => callback(false));
            }
        });

    /// <summary>
    /// Comparing null with a number is false, so multi-attack stays closed while no raid is held.
    /// </summary>
    public bool CanOpenMultiAttack() => RaidModel?.HighestLevelReached >= GameConst.EventOpenMultiAttackLevel;

    /// <summary>
    /// The saved choice counts only while the feature is open; a stored 1 is ignored below the
    /// needed level.
    /// </summary>
    public bool IsMultiAtk() => CanOpenMultiAttack() && LocalData.Get<int>(LocalDataType.Raid_Multi_Energy) == 1;

    public int GetAttackCost(int teamNo) => Player.Instance.Team.GetTeamEnergyCost(teamNo, TeamType.pve, IsMultiAtk());

    public void DoRaidBoss()
    {
        if (RaidModel is { } raid) DoRaidBoss(raid.CurrentBossLevel, raid.BossId, "");
    }

    /// <param name="ownerID">Empty for the player's own boss.</param>
    public void DoRaidBoss(int bossLV, string? bossServerID, string ownerID)
    {
        // Without a current event or battle data for this level, nothing is started and the caller
        // isn't told.
        if (EventManager.GetCurrentEventConfig(true) is not { } row || RaidBossBattleData.Create(bossLV, row.BossId) is not { } data) return;

        // The flag is derived from the owner before the blank is filled: "" gives false and the
        // player's own id, while "p7" gives true and "p7". ReportAttack relies on both.
        data.IsGuildShareBoss = ownerID != "";
        data.BossOwnerID = data.IsGuildShareBoss ? ownerID : Player.Instance.PlayerId;
        data.BossServerID = bossServerID;
        data.EventID = row.DescId;
        data.BossScale = GameConst.RaidBossScale;
        TeamsViewType.Raid.Enter(data);
    }

    public static void ReportAttack(RaidBossBattleData data, int damage, int restHp, string helperId, RPCResponse callback)
    {
        // Only the shared call names the boss's owner. The other keys come from the own-boss
        // constants for both calls, so changing one affects both.
        Dictionary<string, object?> report = data.IsGuildShareBoss ? new() { [SecureEndTapSharedRaidBoss_Param_oid] = data.BossOwnerID } : [];
        report[SecureEndTapRaidBoss_Param_bossId] = data.BossServerID;
        // The data must have its Boss by the time an attack is reported.
        report[SecureEndTapRaidBoss_Param_secretKey] = data.Boss!.secrectKey;
        report[SecureEndTapRaidBoss_Param_hurtPoint] = damage;
        report[SecureEndTapRaidBoss_Param_restPoint] = restHp;
        report[SecureEndTapRaidBoss_Param_helperUId] = helperId;
        JRPC.Call(data.IsGuildShareBoss ? SecureEndTapSharedRaidBoss_MethodName : SecureEndTapRaidBoss_MethodName, report, callback);
    }

    public static void RetryAttack(RaidBossBattleData data, RPCResponse callback) =>
        JRPC.Call(RetryTap_MethodName, new() { [RetryTap_Param_bossHashId] = data.BossServerID }, callback);

    public void FinalHitBoss(Action<RaidBossFinalHit> callback) => JRPC.Request(FinalHit_MethodName, null, callback);

    /// <summary>
    /// The closing drama comes first and the claim is its continuation. When the drama isn't due or
    /// can't be loaded, the claim is made straight away.
    /// </summary>
    public void ClaimLevelReward(Action<UserPropertiesChange> callback) => OpenBattleAfterDrama(() =>
        JRPC.Request(ClaimRaidLevelReward_MethodName, null, answer =>
        {
            StatNotification.SendRaidLevelReward(RaidModel?.CurrentBossLevel ?? 0);
            callback(answer.DataAsObject<UserPropertiesChange>());
        }));

    public static void ClaimRankReward(RaidStateModel state, Action<UserPropertiesChange?> callback) =>
        EventManager.ClaimRankReward(state, state.RankRewardStat switch
        {
            EventRankRewardGrantedStat.CanClaimFirst => ClaimRaidFirstHalfRankReward_MethodName,
            EventRankRewardGrantedStat.CanClaimSecond => ClaimRaidSecondHalfRankReward_MethodName,
            _ => ClaimRaidTotalRankReward_MethodName,
        }, StatNotification.SendRaidRankReward, callback);

    /// <summary>Calls back once the player has read how it went, either way.</summary>
    public void ShareRaidBossToGuild(Action callback) => JRPC.Request(ShareRaidBoss2Guild_MethodName, [], answer =>
    {
        StatNotification.SendRaidBossShare(RaidModel?.CurrentBossLevel ?? 0);
        // Marked as shared whatever the answer says; its bool only picks the message.
        RaidModel?.BossShareState = RaidBossShareState.Shared;
        string message = answer.DataAsObject<bool>() ? "share_raid_boss_succ_label" : "share_raid_boss_alone_label";
        Notices.Closable("title_notice", message, "btn_ok").CloseDelegate = callback;
    }, dismissed: callback);

    public void GetGuildSharedState(Action callback, Action? failed = null, bool isQuiet = false) =>
        JRPC.Request<GuildSharedEventData>(Methods.Guild.GetGuildSharedEventData_MethodName, null, shared =>
        {
            // An answer without a raid part is treated as a failure, and the old list stays.
            if (shared.Raid is not { } bosses)
            {
                failed?.Invoke();
                return;
            }
            SharedRaidList = [.. bosses.Select(entry => new SharedRaidModel(entry)).Where(boss => boss.Filter())];
            callback();
        }, failed: failed, isQuiet: isQuiet);

    public void ShowIntroDramaFromBanner(Action<bool> callback)
    {
        // When no drama is due, the callback gets false from a held raid but true after a fetch.
        if (RaidModel is { } held) PlayIntro(held, callback, updated: false, otherwise: false);
        else PlayLatestIntro(callback, otherwise: true);
    }

    public void ShowIntroDramaFromMenu(Action<bool> callback)
    {
        // With no raid held the comparison is null == false, which isn't true, so the state is
        // fetched. A drama that seems due is checked again on a fresh state before it plays.
        if (RaidModel?.IsDramaDue(IntroDrama) == false) callback(false);
        else PlayLatestIntro(callback, otherwise: false);
    }

    public void OpenBattleBeforeDrama(Action callback)
    {
        // CurrentBoss is looked up by RaidModel's level, so a found row is taken to mean that a
        // raid is held. The drama starts only when the fade to black has ended.
        if (CurrentBoss is not { } boss || !RaidModel!.IsDramaDue(boss.BeforeDrama)) callback();
        else BlackOutUI.Create().setData(EventManager.BlackTime, 0, 1, () => PlayBattleDrama(boss, boss.BeforeDrama, callback, null), null);
    }

    public void OpenBattleAfterDrama(Action callback)
    {
        if (CurrentBoss is not { } boss || !RaidModel!.IsDramaDue(boss.AfterDrama))
        {
            callback();
            return;
        }
        BlackOutUI.Create().SetFadeOut(EventManager.BlackTime, null);
        PlayBattleDrama(boss, boss.AfterDrama, callback, unavailable: callback);
    }

    void PlayLatestIntro(Action<bool> callback, bool otherwise) => GetRaidEventState(state =>
    {
        // Stored before the drama opens, so what follows works on the fresh state.
        RaidModel = state;
        PlayIntro(state, callback, updated: true, otherwise);
    }, lockScreen: true);

    static void PlayIntro(RaidStateModel state, Action<bool> callback, bool updated, bool otherwise)
    {
        if (state.IsDramaDue(IntroDrama)) EventManager.OpenIntroDrama(callback, updated);
        else callback(otherwise);
    }

    // A drama that can't be fetched stays unread. No battle starts without it, but one that is won still leads on.
    static void PlayBattleDrama(RaidBossConfig boss, string dramaId, Action next, Action? unavailable) =>
        DramaLoader.CheckRaidBattleDrama(EventManager.GetCurrentEventConfig(true)!.AssetsId, boss, loaded =>
        {
            if (loaded) EventManager.OpenDrama(dramaId, _ => EventManager.FinishDrama(dramaId, next));
            else unavailable?.Invoke();
        });

    static void OnMessage(Message message)
    {
        if (message.Channel != GuildManager.raidEventChannel) return;
        // The player's own deeds come back over the channel too and need no alert.
        if (message.GetPayloadAs<GuildNotification>() is not { } news || news.Id == Player.Instance.PlayerId) return;
        // A kill marks the event icon, while a shared boss sets the guild alert that the shared
        // boss tab clears when its list is empty.
        if (news.Type == GuildNotificationType.KillRaidBoss)
            AlertManager.Instance.SetAlert(EventManager.RaidBossKilledAlertKey, EventManager.EventIconAlertCategory, 1);
        else if (news.Type == GuildNotificationType.ShareRaidBoss) AlertManager.Instance.SetAlert(GuildManager.activeAlertKey, "", 1);
    }
}
