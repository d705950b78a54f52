/*
 * Loads and keeps the player's standing (TowerModel) and floor progress (StoryData), and sends the
 * tower's claims and trades. GetTowerEventState is the way in: it asks for the base info only when
 * StoryData belongs to another event, then for the ranks, and hands the parsed state to its
 * callback. Callers store that state in TowerModel themselves. Between loads, watched dramas and
 * trade counts are added here without asking the server again.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Event;

namespace Pembra;

/// <summary>Holds the player's climb and makes its calls. One that is refused changes nothing and doesn't call back.</summary>
public class TowerEventManager : SceneSingleton<TowerEventManager>, IEventKind
{
    /// <summary>None before the first answer, and again once another event has begun.</summary>
    public TowerStateModel? TowerModel { get => EventManager.IsCurrent(field?.EventId) ? field : null; set; }

    /// <summary>Fetched once for each tower; from then on it moves with what the player does here.</summary>
    public TowerStoryDataModel StoryData { get; private set; } = new();

    public EventStateModel? Standing => TowerModel;
    public DramaType DramaType => DramaType.Tower_Drama;
    public bool RanksByBoss => false;
    public string ProgressRewardsTitle => "tower_tag_chapter";
    public PVPFrom RankPage => PVPFrom.TowerEventRank;

    /// <summary>
    /// The raid's reward model serves here with the chapter's number in BossLv. A chapter's rewards
    /// are those that its last episode lists in RewardF.
    /// </summary>
    public IEnumerable<RaidBossRewardModel> ProgressRewards => GameConfig.GetTowerChapters().Select(row =>
        new RaidBossRewardModel { IsTower = true, BossLv = ConfigNumber.Parse(row.DescId) }
            .ParseReward(GameConfig.GetLastTowerEpisodeConfigByChapterId(row.DescId)?.RewardF ?? ""));

    /// <summary>
    /// Tells the truth only after a load, since blank progress holds no watched dramas and would
    /// make any intro look due. That is why both intro methods test TowerModel first.
    /// </summary>
    bool IsIntroDue => EventManager.GetCurrentEventConfig(true)?.DramaId is { Length: > 0 } intro && !StoryData.DramaIdRead.Contains(intro);

    /// <summary>"Chapter 2", which the tower says as the story does.</summary>
    public static string GetChapterTitleString(int episodeId) =>
        LocManager.ChapterTitle(MainEpisodeConfig.GetTowerChapterId(episodeId)).Split("<br/>", 2, StringSplitOptions.RemoveEmptyEntries)[0];

    /// <summary>How far a ranking's row has climbed.</summary>
    public static string GetProgressText(int highestEpisode) => highestEpisode >= TowerStoryDataModel.GetMaxEpisode()
        ? $"{GetChapterTitleString(highestEpisode)} 100%"
        : $"{GetChapterTitleString(highestEpisode + 1)} {GameConfig.GetTowerChapterProgress(highestEpisode + 1)}";

    /// <summary>
    /// The state is stamped with the event that is current when the answer is parsed. TowerModel's
    /// getter compares that id later to drop a state whose event has passed.
    /// </summary>
    public static TowerStateModel ParseTowerRankModel(TowerRank rank)
    {
        var state = new TowerStateModel
        {
            EventId = EventManager.GetCurrentEventConfig(true)?.DescId,
            RankRewardStat = rank.RankRewardStat,
            TowerTradeTimes = rank.Trade ?? [],
        };
        state.SetRanks(rank.Ranks);
        return state;
    }

    public static void GetTowerRankInfo(Action<TowerStateModel> callback, bool lockScreen, Action? failed = null, bool isQuiet = false) =>
        JRPC.Request<TowerRank>(TowerRankInfo_MethodName, null, rank => callback(ParseTowerRankModel(rank)), lockScreen, failed, isQuiet: isQuiet);

    /// <summary>
    /// The grant state alone picks the call: the two halves have their own, and every other state
    /// falls to the total reward.
    /// </summary>
    public static void ClaimRankReward(TowerStateModel state, Action<UserPropertiesChange?> callback) =>
        EventManager.ClaimRankReward(state, state.RankRewardStat switch
        {
            EventRankRewardGrantedStat.CanClaimFirst => ClaimTowerFirstHalfRankReward_MethodName,
            EventRankRewardGrantedStat.CanClaimSecond => ClaimTowerSecondHalfRankReward_MethodName,
            _ => ClaimTowerTotalRankReward_MethodName,
        }, StatNotification.SendRaidRankReward, callback);

    /// <summary>Nothing is applied yet: the player sees the goods first.</summary>
    public static void Trade(string tradeId, bool isTen, Action<UserPropertiesChange> callback) =>
        JRPC.Request(EventTrade_MethodName, new() { [EventTrade_Param_tradeId] = tradeId, [EventTrade_Param_isTen] = isTen }, callback);

    public void Load(Action loaded, Action failed) => GetTowerEventState(state =>
    {
        // The ??= goes through the getter, so a former event's state counts as none and is
        // replaced, while one that another call stored during the wait is kept.
        TowerModel ??= state;
        RaiseAlert();
        loaded();
    }, lockScreen: false, failed);

    public void FetchStanding(Action ended) => GetTowerRankInfo(state =>
    {
        // Runs before the new state is stored, so the callback still sees the old one. It is also
        // passed as the failure handler, so a refused call ends the wait too.
        ended();
        TowerModel = state;
        RaiseAlert();
    }, lockScreen: false, ended, isQuiet: true);

    public void RaiseAlert() => AlertManager.RaiseTowerEventAlert();

    public string ProgressText(int reached) => GetProgressText(reached);

    public void ShowScreen() => TowerEventScreen.Show(TowerEventToggleView.MAIN_VIEW);

    /// <summary>Leads home when the tower has made way for another event.</summary>
    public void SyncAndShow()
    {
        if (EventManager.GetCurrentEventConfig(false)?.EventType != EventType.Tower) Game.ShowHome();
        else GetTowerEventState(state => EventAssetsLoadingUI.CheckEventAssetsDownload(_ =>
        {
            // Stored only when the asset check calls back, just before the screen that reads it is
            // shown.
            TowerModel = state;
            ShowScreen();
        }), lockScreen: true, failed: EventManager.StayOrGoHome);
    }

    /// <summary>Keeping the state is left to the caller.</summary>
    public void GetTowerEventState(Action<TowerStateModel> callback, bool lockScreen, Action? failed = null)
    {
        // Progress of the current event isn't fetched again, because StoryData has followed what
        // the player did since. Only the ranks can have moved without it.
        if (EventManager.IsCurrent(StoryData.EventId)) GetTowerRankInfo(callback, lockScreen, failed);
        else JRPC.Request<TowerBaseInfo>(TowerBaseInfo_MethodName, null,
            info => ParseTowerStoryData(info, callback, lockScreen, failed), lockScreen, failed);
    }

    /// <summary>Of two loads that overlap, the later one keeps the progress that the earlier one built.</summary>
    public void ParseTowerStoryData(TowerBaseInfo info, Action<TowerStateModel> callback, bool lockScreen, Action? failed = null)
    {
        if (StoryData.EventId != info.EventId)
        {
            // Blank progress has no event id, so the first load leaves the points alone: they may
            // already belong to this tower. Only a change from one known event to another clears
            // them.
            if (StoryData.EventId != null) Player.Instance.Wallet.EventSummonPoints = 0; // the last tower's are gone with it
            StoryData = new(info);
        }
        GetTowerRankInfo(callback, lockScreen, failed);
    }

    public void ShowIntroDramaFromBanner(Action<bool> callback)
    {
        // Without a state the callback gets true after the load if no intro is due; with one it
        // gets false at once. A due intro passes the callback on to the drama.
        if (TowerModel is null) LoadAndIntroduce(callback, whenWatched: true);
        else if (IsIntroDue) EventManager.OpenIntroDrama(callback, updated: false);
        else callback(false);
    }

    public void ShowIntroDramaFromMenu(Action<bool> callback)
    {
        // Unlike the banner, the menu loads afresh for a due intro even when a state is held, and
        // it passes false whenever none is due.
        if (TowerModel is null || IsIntroDue) LoadAndIntroduce(callback, whenWatched: false);
        else callback(false);
    }

    public void AddDramaRead(string dramaId) => StoryData.DramaIdRead.Add(dramaId);

    public void SetMyRank(EventRankType rankType, int rank) => TowerModel?.SetMyRank(rankType, rank);

    public void UpdateTowerTradeTimes(string tradeId, bool isTen)
    {
        // An id not traded before counts from 0. Without a current state nothing is counted.
        if (TowerModel?.TowerTradeTimes is { } times) times[tradeId] = times.GetValueOrDefault(tradeId) + TowerTradeConfig.Count(isTen);
    }

    void LoadAndIntroduce(Action<bool> callback, bool whenWatched) => GetTowerEventState(state =>
    {
        TowerModel = state;
        // Asked only now, as the load may have replaced StoryData and with it the list of watched
        // dramas.
        if (IsIntroDue) EventManager.OpenIntroDrama(callback, updated: true);
        else callback(whenWatched);
    }, lockScreen: true);
}
