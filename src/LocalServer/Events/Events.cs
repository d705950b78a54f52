using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>
/// A kind of event in which players are ranked by their points. A class that implements this gets rivals in its rankings and its
/// unclaimed rewards paid; it needs no registering.
/// </summary>
public interface IRankedEvent
{
    EventType Type { get; }

    /// <summary>Why its rank rewards are paid.</summary>
    ChangeReason Reason { get; }

    /// <summary>What the fiftieth and the third end the event with: half an hour a day shall beat the one, only real effort the other.</summary>
    (long Fiftieth, long Third) RivalPoints { get; }

    /// <summary>What a ranking shows beside a rival's points: their highest boss, their highest episode.</summary>
    long ProgressAt(long points);
}

/// <summary>What a player has done with one event, whatever its kind.</summary>
public sealed class EventVisit
{
    public string EventId { get; set; } = "";
    public List<string> Watched { get; set; } = [];
}

public sealed partial class Account
{
    /// <summary>The last event that they took part in; read it through <see cref="Events.VisitOf"/>.</summary>
    public EventVisit EventVisit { get; set; } = new();
}

/// <summary>What raid, tower and guild raid have in common: who may take part when, the three rankings, and what their places pay.</summary>
public sealed class Events(Calendar calendar, ServerClock clock, Rankings rankings, Levels levels, Rewards rewards, Mail mail)
{
    public static readonly IReadOnlyList<EventRankingName> Buckets = [EventRankingName.Half1, EventRankingName.Half2, EventRankingName.All];

    public static string Board(string eventId, EventRankingName bucket) => $"event {eventId} {bucket}";

    /// <summary>Empty for an event that is new to the player. Only to look at.</summary>
    public static EventVisit VisitOf(Account player, Turn turn) =>
        player.EventVisit.EventId == turn.Id ? player.EventVisit : new() { EventId = turn.Id };

    /// <summary>The same, to be changed.</summary>
    public static EventVisit Visit(Account player, Turn turn) => player.EventVisit = VisitOf(player, turn);

    /// <summary>The best levels of the monsters that help from this player's album.</summary>
    public static Dictionary<string, int> AlbumFavourites(Account player, Turn turn) => turn.EventHelpers
        .Where(row => row.AbilityRange == EventHelpersConfig.FromAlbum && player.Album.ContainsKey(row.MonsterId))
        .Select(row => row.MonsterId).Distinct().ToDictionary(kind => kind, kind => player.Album[kind].Level);

    public bool IsFirstHalf(Turn turn) => clock.Seconds < turn.Half;

    public bool Admits(Account player, Turn turn, EventType type) =>
        turn.Event!.EventType == type && levels.Of(player) >= turn.Event.MinUserLevel;

    /// <summary>The current event, also in its last hours. When it is another kind, the one that was asked for is over.</summary>
    public Turn Current(Account player, EventType type)
    {
        var turn = calendar.Event();
        if (turn.Event!.EventType != type) throw new GameError(GameErrorCodes.EventHasBeenOver);
        return Admits(player, turn, type) ? turn : throw new GameError(GameErrorCodes.EventIsNotActive, "the player's level is too low");
    }

    /// <summary>The same, but only until its end.</summary>
    public Turn Running(Account player, EventType type)
    {
        var turn = Current(player, type);
        return turn.IsRunning(clock.Seconds) ? turn : throw new GameError(GameErrorCodes.EventHasBeenOver);
    }

    /// <summary>Adds to the present half and to the total. After the end the ranks stand, and nothing is added.</summary>
    /// <param name="progress">What the rankings show beside the points; it only rises.</param>
    public void Score(Account player, Turn turn, long points, long progress)
    {
        if (points <= 0 || player.IsSimulated || !turn.IsRunning(clock.Seconds)) return;
        foreach (string board in PresentBoards(turn)) rankings.Add(board, player.Id, points, progress);
    }

    /// <summary>For progress that came without points: it shows wherever the player has some.</summary>
    public void ShowProgress(Account player, Turn turn, long progress)
    {
        if (player.IsSimulated) return;
        foreach (string board in PresentBoards(turn))
            if (rankings.ScoreOf(board, player.Id).Points > 0) rankings.Add(board, player.Id, points: 0, progress);
    }

    public EventScoreAndRank Ranks(Account player, Turn turn)
    {
        var first = Standing(player, turn, EventRankingName.Half1);
        var second = Standing(player, turn, EventRankingName.Half2);
        return new()
        {
            ScoreFirst = first?.Points ?? 0,
            RankFirst = first?.Rank ?? -1,
            ScoreSecond = second?.Points ?? 0,
            RankSecond = second?.Rank ?? -1,
            RankTotal = Standing(player, turn, EventRankingName.All)?.Rank ?? -1,
        };
    }

    /// <summary>The first of the rank rewards that wait for the player.</summary>
    public EventRankRewardGrantedStat Claimable(Account player, Turn turn) =>
        Owed(player, turn).Select(prize => prize.Bucket switch
        {
            EventRankingName.Half1 => EventRankRewardGrantedStat.CanClaimFirst,
            EventRankingName.Half2 => EventRankRewardGrantedStat.CanClaimSecond,
            _ => EventRankRewardGrantedStat.CanClaimTotal,
        }).FirstOrDefault();

    /// <summary>Answers any of a kind's three claim calls.</summary>
    public EventRankRewardStat Claim(Account player, IRankedEvent kind, EventRankingName bucket)
    {
        var turn = Current(player, kind.Type);
        var prize = Owed(player, turn).FirstOrDefault(prize => prize.Bucket == bucket)
            ?? throw new GameError(GameErrorCodes.InvalidEvent, "no such rank reward waits");

        rankings.SetPaid(Board(turn.Id, bucket), player.Id, prize.Place);
        return new() { Reward = rewards.Grant(player, prize.Reward, kind.Reason), Stat = Claimable(player, turn) };
    }

    /// <summary>For an event that is closed now, whatever its dates said.</summary>
    internal void MailUnclaimed(Account player, Turn turn, ChangeReason reason)
    {
        foreach (var prize in Unclaimed(player, turn))
        {
            rankings.SetPaid(Board(turn.Id, prize.Bucket), player.Id, prize.Place);
            mail.Send(player, prize.Reward, reason, $"mail_event_rank_{(int)prize.Bucket};{prize.Place}");
        }
    }

    string[] PresentBoards(Turn turn) =>
        [Board(turn.Id, IsFirstHalf(turn) ? EventRankingName.Half1 : EventRankingName.Half2), Board(turn.Id, EventRankingName.All)];

    sealed record Prize(EventRankingName Bucket, int Place, string Reward);

    Standing? Standing(Account player, Turn turn, EventRankingName bucket) => rankings.Find(Board(turn.Id, bucket), player.Id);

    // Those whose ranking is decided.
    IEnumerable<Prize> Owed(Account player, Turn turn) =>
        Unclaimed(player, turn).Where(prize => clock.Seconds >= (prize.Bucket == EventRankingName.Half1 ? turn.Half : turn.End));

    IEnumerable<Prize> Unclaimed(Account player, Turn turn)
    {
        foreach (var bucket in Buckets)
        {
            if (Standing(player, turn, bucket) is not { } own) continue;
            var prize = turn.EventRankings.Find(row => row.Name == bucket && row.Covers(own.Place));
            if (prize != null && !own.WasPaid(prize.To)) yield return new(bucket, own.Place, prize.Reward);
        }
    }
}
