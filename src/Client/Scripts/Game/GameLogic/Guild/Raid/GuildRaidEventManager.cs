using Pembra.Rpc;
using static Pembra.Rpc.Methods.Event;

namespace Pembra;

/// <summary>The monsters that the server sends against the guild's boss.</summary>
/// <param name="Teams">Their ids, the captain first.</param>
/// <param name="Energy">What one attack costs.</param>
/// <param name="Valid">The player has that much.</param>
public record GuildRaidTeam(List<string> Teams, int Energy, int Atk, int Hp, bool Valid)
{
    public static List<MonsterModel> MonstersOf(List<string> ids) => [.. ids.Select(MonsterCache.Get).OfType<MonsterModel>()];
}

/// <summary>Holds the guild's raid and makes its calls. One that is refused changes nothing and doesn't call back.</summary>
public class GuildRaidEventManager : SceneSingleton<GuildRaidEventManager>, IEventKind
{
    /// <summary>None before the first answer, and again once another event has begun.</summary>
    public RaidStateModel? RaidModel { get => EventManager.IsCurrent(field?.EventId) ? field : null; set; }

    public static bool IsOn => EventManager.IsCurrentEventActive(false) && EventManager.GetCurrentEventType() == EventType.GuildRaid;

    public DramaType DramaType => DramaType.GuildRaid_Drama;
    public bool LoadsBundlesItself => true;
    public IEnumerable<string> ExtraBundles => [EventAssetsHelper.GetEventBannerBundleName() + "guildRaidbossSplash"];

    static EventSettingsConfig? Setting => EventManager.GetCurrentEventConfig(true);

    /// <summary>Keeping the state is left to the caller.</summary>
    public void GetGuildRaidEventState(Action<RaidStateModel> callback, bool lockScreen, Action? failed = null, bool isQuiet = false) =>
        JRPC.Request<GuildRaidInfo>(
            GuildRaidInfo_MethodName, null, info => callback(ParseRaidStateModel(info)), lockScreen, failed, isQuiet: isQuiet);

    /// <summary>Without a guild there is nothing to fetch.</summary>
    public void Load(Action loaded, Action failed)
    {
        if (!GameConst.GuildRaidEnabled || string.IsNullOrEmpty(Player.Instance.GuildId)) loaded();
        else GetGuildRaidEventState(state =>
        {
            RaidModel = state;
            loaded();
        }, lockScreen: false, failed);
    }

    public void ShowScreen() => GuildScreen.Show(GuildScreen.ActivityTab);

    public void SyncAndShow() => SyncAndShow(ShowScreen);

    public void SyncAndShow(Action callback) => GetGuildRaidEventState(state =>
    {
        RaidModel = state;
        callback();
    }, lockScreen: true, failed: EventManager.StayOrGoHome);

    public void SyncAndShowWithIntro(Action? callback) => SyncAndShow(() => EventManager.ShowIntroDramaFromTab(_ => (callback ?? ShowScreen)()));

    public void StartSearchBoss(Action callback) => JRPC.Request(LookForGuildRaidBoss_MethodName, [], answer =>
    {
        RaidModel = ParseRaidStateModel(answer.DataAsObject<GuildRaidInfo>());
        callback();
    });

    public static void GetGuildRaidTeam(Action<GuildRaidTeam> callback) => JRPC.Request(GetGuildRaidTeam_MethodName, [], answer =>
        callback(parseGuildRaidTeam(answer.DataAsObject<Rpc.GuildRaidTeam>())));

    public static void DoUseItemAndGetTeam(ItemsConfig config, Action<GuildRaidTeam> callback) => JRPC.Request(
        UseEnergyItemAndGetGuildRaidTeam_MethodName, new() { [UseEnergyItemAndGetGuildRaidTeam_Param_itemId] = config.DescId }, answer =>
        {
            if (config.Recovery(1) is var (amount, isPercent)) Player.Instance.PlayerEnergyData.AddEnergy(amount, isPercent, isOverflow: true);
            callback(parseGuildRaidTeam(answer.DataAsObject<Rpc.GuildRaidTeam>()));
        });

    /// <summary>Calls back either way: with the battle, or with none when it was refused.</summary>
    public void TapBoss(Action<GuildRaidTapBoss?> callback) =>
        JRPC.Call(TapGuildRaidBoss_MethodName, new() { [TapGuildRaidBoss_Param_bossLevel] = RaidModel?.CurrentBossLevel ?? 0 }, (success, answer) =>
        {
            if (!success) answer.ErrorWindowCloseCallback = () => { }; // handled: the panel looks again
            callback(success ? answer.DataAsObject<GuildRaidTapBoss>() : null);
        }, lockScreen: false);

    /// <summary>The drama waits for the guild's page.</summary>
    public void ShowIntroDramaFromBanner(Action<bool> callback) => callback(true);

    public void ShowIntroDramaFromTab(Action<bool> callback) => ShowIntroDrama(callback);

    /// <summary>Plays the opening drama and the closing one, each if it is due.</summary>
    /// <param name="callback">Whether the state was fetched on the way.</param>
    public void ShowIntroDrama(Action<bool> callback)
    {
        if (RaidModel is null) SyncAndShow(() => Play(fetched: true));
        else Play(fetched: false);

        void Play(bool fetched)
        {
            if (IsDue(Setting?.DramaId)) EventManager.OpenIntroDrama(GoOn, fetched);
            else GoOn(fetched);
        }

        void GoOn(bool updated) => ShowEndDrama(again => callback(updated || again));
    }

    /// <summary>It is due once the guild has beaten the last level.</summary>
    public void ShowEndDrama(Action<bool> callback)
    {
        if (IsDue(Setting?.DramaEndId) && RaidModel!.HighestLevelReached >= GuildRaidBossConfig.MaxLevel) EventManager.OpenEndDrama(callback, false);
        else callback(false);
    }

    public bool isDramaIdRead(string dramaId) => RaidModel?.DramaIdRead.Contains(dramaId) == true;

    public void AddDramaRead(string dramaId) => RaidModel?.DramaIdRead.Add(dramaId);

    /// <param name="dismissed">Runs when the player has read why there is none, such as that the guild raid is over.</param>
    public static void GetMemberRanking(Action<Dictionary<string, GuildMemberInRankingList>> callback, Action dismissed) =>
        JRPC.Request(GetGuildMemberRankingInGuildRaid_MethodName, null, callback, dismissed: dismissed);

    public static void GetGuildRanking(Action<WbGuildRankingInfo> callback, Action dismissed) =>
        JRPC.Request(GetGuildTotalRankingList_MethodName, null, callback, dismissed: dismissed);

    static GuildRaidTeam parseGuildRaidTeam(Rpc.GuildRaidTeam teams) =>
        new(teams.Team ?? [], teams.TeamCost, teams.TeamAtk, teams.TeamHp, teams.Valid);

    static RaidStateModel ParseRaidStateModel(GuildRaidInfo raid)
    {
        var state = RaidStateModel.Of(raid.Boss);
        state.EventId = raid.EventId;
        state.HighestLevelReached = raid.HighestLevelPassed;
        state.AccumulatedHp = int.CreateSaturating(raid.AccumulatedHp);
        state.DramaIdRead = [.. raid.WatchedDrama ?? []];
        state.BossAssetID = Setting?.BossId ?? state.BossAssetID;
        state.NextAutoGuildBossTime = GameTimeZoneInfo.Current.fromUnixTime(raid.TimeOfAutoRunBossInSecond);
        state.SetRanks(raid.Ranks);
        return state;
    }

    bool IsDue(string? dramaId) => RaidModel != null && !string.IsNullOrEmpty(dramaId) && !isDramaIdRead(dramaId);
}
