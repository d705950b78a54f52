/*
 * Answers the ranking lists of the current event and notes which dramas a player has watched. The
 * public ranking calls differ in the board they read and in where they start; Page, Surround and
 * Friends do the work, and Rows turns standings into what the client shows. Two ways of counting
 * meet here: callers name places from 1, while the standings count ranks from 0, so a rank of -1
 * means no place.
 */
using Pembra.Rpc;
using static Pembra.EventRankingName;
using static Pembra.Rpc.Methods.Event;

namespace Pembra.Server;

/// <summary>The calls that are the same for every event: its rankings, and its dramas watched.</summary>
sealed class EventRankings(Calendar calendar, Rankings rankings, Profiles profiles, Friendships friendships)
{
    const int PageLength = 100, Neighbours = 10;
    const int LongestDramaId = 16, MostDramas = 200; // watching pays nothing, so only the room that it takes is checked

    [Method(RecordWatchedDrama_MethodName)]
    public void RecordWatchedDrama(Account player, string dramaId)
    {
        // The list belongs to the player's visit to the current event, and a drama already in it
        // is not added again.
        var watched = Events.Visit(player, calendar.Event()).Watched;
        if (dramaId.Length is 0 or > LongestDramaId || watched.Count >= MostDramas) throw new GameError(GameErrorCodes.BadRequest, "no such drama");
        if (!watched.Contains(dramaId)) watched.Add(dramaId);
    }

    [Method(GetFirstHalfRankingList_MethodName)]
    public RankingInfo FirstHalf(Account player) => Page(player, Half1, 1);

    [Method(GetSecondHalfRankingList_MethodName)]
    public RankingInfo SecondHalf(Account player) => Page(player, Half2, 1);

    [Method(GetTotalRankingList_MethodName)]
    public RankingInfo Total(Account player) => Page(player, All, 1);

    [Method(GetFirstHalfRankingListWithOffset_MethodName)]
    public RankingInfo FirstHalfFrom(Account player, int startOffset) => Page(player, Half1, startOffset);

    [Method(GetSecondHalfRankingListWithOffset_MethodName)]
    public RankingInfo SecondHalfFrom(Account player, int startOffset) => Page(player, Half2, startOffset);

    [Method(GetTotalRankingListWithOffset_MethodName)]
    public RankingInfo TotalFrom(Account player, int startOffset) => Page(player, All, startOffset);

    [Method(GetMyFirstHalfRankingSurround_MethodName)]
    public List<PlayerInRankingList> FirstHalfSurround(Account player) => Surround(player, Half1);

    [Method(GetMySecondHalfRankingSurround_MethodName)]
    public List<PlayerInRankingList> SecondHalfSurround(Account player) => Surround(player, Half2);

    [Method(GetMyTotalRankingSurround_MethodName)]
    public List<PlayerInRankingList> TotalSurround(Account player) => Surround(player, All);

    /// <summary>
    /// The player comes first, then the friends in the order of their friendships. Whoever has no
    /// standing on the total board is still listed, with rank -1 and no points.
    /// </summary>
    [Method(GetFriendsEventRankInfo_MethodName)]
    public List<PlayerInRankingList> Friends(Account player) =>
        Rows(friendships.Of(player.Id).Select(friendship => friendship.FriendId).Prepend(player.Id)
            .Select(id => rankings.Find(Board(All), id) ?? new(id, -1, 0, 0)), HelperType.Friend);

    string Board(EventRankingName bucket) => Events.Board(calendar.Event().Id, bucket);

    RankingInfo Page(Account player, EventRankingName bucket, int firstPlace)
    {
        if (firstPlace < 1) throw new GameError(GameErrorCodes.BadRequest, "places start at 1");
        string board = Board(bucket);
        // Null when the player has no place on this board; the answer then carries rank -1 and
        // score 0.
        var own = rankings.Find(board, player.Id);
        long progress = own?.Detail ?? rankings.ScoreOf(Board(All), player.Id).Detail; // made in the other half, it still holds
        // The one directly ahead is at index Rank - 1. The leader, with rank 0, and a player
        // without a place have nobody ahead, so NextRank and DeltaScore are 0. With 450 points
        // behind somebody of rank 4 with 500, NextRank is 5 and DeltaScore 51, one point more than
        // a tie.
        var ahead = own is { Rank: > 0 } ? rankings.Page(board, own.Rank - 1, 1)[0] : null;
        return new()
        {
            Ranks = Rows(rankings.Page(board, firstPlace - 1, PageLength)),
            MyRank = own?.Rank ?? -1,
            MyScore = own?.Points ?? 0,
            MyLevel = (int)progress,
            NextRank = ahead is null ? 0 : ahead.Rank + 1,
            DeltaScore = ahead is null ? 0 : ahead.Points - own!.Points + 1,
        };
    }

    // One who has no place yet sees the foot of the list.
    List<PlayerInRankingList> Surround(Account player, EventRankingName bucket)
    {
        string board = Board(bucket);
        // The page starts ten ranks above: rank 50 gives ranks 40 to 60, the player in the middle.
        // Without a place on a board of 200, the count stands in for the rank and ranks 190 to 199
        // are shown.
        int rank = rankings.Find(board, player.Id)?.Rank ?? rankings.Count(board);
        return Rows(rankings.Page(board, rank - Neighbours, 2 * Neighbours + 1));
    }

    /// <summary>
    /// A standing whose profile is gone is left out, so a list can be shorter than the page that
    /// was read.
    /// </summary>
    List<PlayerInRankingList> Rows(IEnumerable<Standing> standings, HelperType relation = HelperType.Stranger) =>
    [
        .. from standing in standings
        let profile = profiles.Find(standing.Id)
        where profile != null
        select new PlayerInRankingList
        {
            UserId = standing.Id,
            Name = profile.Name,
            Level = profile.Level,
            Avatar2 = profile.Avatar,
            PlayerType = relation,
            Rank = standing.Rank,
            Score = standing.Points,
            BossLevel = (int)standing.Detail,
        },
    ];
}
