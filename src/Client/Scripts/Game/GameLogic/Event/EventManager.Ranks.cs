/*
 * Fetches rankings, keeps the player's own standing and claims rank rewards. The public getters
 * choose a server method by ranking and leave the call to GetRanks, which turns the answer into
 * sorted rows. For the two halves and the total it also updates MyRanks and the current kind.
 * ClaimRankReward uses the reward table to name the tier that is being claimed.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Event;

namespace Pembra;

// The rankings of a raid or tower, and what their places are worth. A refused call runs "failed" and nothing else.
public partial class EventManager
{
    /// <summary>The player's standing as the last list of each ranking told it.</summary>
    public Dictionary<EventRankType, MyRankModel> MyRanks { get; } =
        new() { [EventRankType.Half1] = new(), [EventRankType.Half2] = new(), [EventRankType.All] = new() };

    /// <summary>
    /// Any type besides the halves and the total asks for the friends' list.
    /// </summary>
    public static void GetEventRanks(EventRankType rankType, Action<List<EventRankModel>> callback) => GetRanks(rankType, rankType switch
    {
        EventRankType.Half1 => GetFirstHalfRankingList_MethodName,
        EventRankType.Half2 => GetSecondHalfRankingList_MethodName,
        EventRankType.All => GetTotalRankingList_MethodName,
        _ => GetFriendsEventRankInfo_MethodName,
    }, null, callback, null);

    /// <param name="offset">The first place wanted, from 1.</param>
    public static void GetEventRanksByOffset(int offset, EventRankType rankType, Action<List<EventRankModel>> callback, Action? failed = null) =>
        GetRanks(rankType, rankType switch
        {
            EventRankType.Half1 => GetFirstHalfRankingListWithOffset_MethodName,
            EventRankType.Half2 => GetSecondHalfRankingListWithOffset_MethodName,
            _ => GetTotalRankingListWithOffset_MethodName,
        }, new() { [GetTotalRankingListWithOffset_Param_startOffset] = offset }, callback, failed);

    /// <summary>
    /// Fetches the places around the player. It leaves MyRanks alone, and after a refusal the
    /// callback isn't run.
    /// </summary>
    public static void GetEventRankSurrounds(EventRankType rankType, Action<List<EventRankModel>> callback) => JRPC.Call(rankType switch
    {
        EventRankType.Half1 => GetMyFirstHalfRankingSurround_MethodName,
        EventRankType.Half2 => GetMySecondHalfRankingSurround_MethodName,
        _ => GetMyTotalRankingSurround_MethodName,
    }, null, (success, answer) =>
    {
        // An answer without data becomes an empty list.
        if (success) callback([.. Rows(answer.DataAsObject<List<PlayerInRankingList>?>()).OrderBy(row => row.Rank)]);
    });

    /// <summary>
    /// Two different enums are compared by number here, so their members have to keep matching
    /// values. Rows of other events are left out.
    /// </summary>
    public static List<EventRankingsConfig> GetRankRewardConfig(EventRewardType rewardType) =>
        GameConfig.EventRankingsMap.Where(row => (int)row.Name == (int)rewardType && IsCurrent(row.EventId));

    /// <param name="rank">From 1.</param>
    public static EventRankingsConfig? GetEventRankingsConfig(EventRewardType rewardType, long rank) =>
        GetRankRewardConfig(rewardType).Find(row => row.Covers(rank));

    /// <summary>Claims the reward that is due in this state, by its kind's own call, and notes which one is due next.</summary>
    /// <param name="report">Gets the bucket and the tier, for usage tracking.</param>
    public static void ClaimRankReward(
        EventStateModel state, string method, Action<EventRewardType, string?> report, Action<UserPropertiesChange?> callback)
    {
        // Bucket and tier are worked out before the call, because the answer overwrites the state
        // they come from.
        var bucket = EventStateModel.BucketOf(state.RankRewardStat);
        // RankIn counts from 0 and the table from 1, so a stored 0 is looked up as rank 1. The
        // tier is null when no row covers the rank.
        string? tier = GetEventRankingsConfig(bucket, state.RankIn(bucket) + 1)?.Tier;
        JRPC.Call(method, null, (success, answer) =>
        {
            // A refusal leaves the state as it was, so the same reward remains due.
            if (!success) return;
            var claim = answer.DataAsObject<EventRankRewardStat>();
            report(bucket, tier);
            // Updated before the callback, which can then read what is due next.
            state.RankRewardStat = claim.Stat;
            callback(claim.Reward);
        });
    }

    static void GetRanks(
        EventRankType rankType, string method, Dictionary<string, object?>? parameters, Action<List<EventRankModel>> callback, Action? failed) =>
        JRPC.Call(method, parameters, (success, answer) =>
        {
            // The friends' answer is a plain list without the player's standing, so it is sorted
            // by score and leaves MyRanks untouched.
            if (!success) failed?.Invoke();
            else if (rankType == EventRankType.Friend)
                callback([.. Rows(answer.DataAsObject<List<PlayerInRankingList>?>()).OrderByDescending(row => row.Score)]);
            else
            {
                var page = answer.DataAsObject<RankingInfo>();
                // Stored before the callback runs, so a view can read its own standing from
                // MyRanks while it shows the rows.
                Instance.MyRanks[rankType] = new(page.MyRank, page.MyLevel, page.MyScore, page.DeltaScore, page.NextRank);
                Kind.SetMyRank(rankType, page.MyRank);
                callback([.. Rows(page.Ranks).OrderBy(row => row.Rank)]);
            }
        });

    /// <summary>
    /// Null counts as no rows.
    /// </summary>
    static IEnumerable<EventRankModel> Rows(List<PlayerInRankingList>? rows) => (rows ?? []).Select(EventRankModel.Of);
}
