using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>How far a player has come in one tower.</summary>
public sealed class Climb
{
    public string EventId { get; set; } = "";

    /// <summary>The best stars of each episode passed, from the first one up.</summary>
    public List<int> Stars { get; set; } = [];

    /// <summary>How often each trade was made, by its id.</summary>
    public Dictionary<string, int> Trades { get; set; } = [];

    /// <summary>How many prizes for stars have been sent, by the chapter's id.</summary>
    public Dictionary<string, int> StarPrizes { get; set; } = [];
}

public sealed partial class Account
{
    /// <summary>One for each tower until it is cleared away, the last entered at the end; see <see cref="Towers.ClimbOf"/>.</summary>
    public List<Climb> Climbs { get; set; } = [];

    /// <summary>The points that were left when a tower closed, by its event. They are no longer in the wallet, and not yet coins.</summary>
    public Dictionary<string, int> TowerPointsLeft { get; set; } = [];
}

/// <summary>The order of a tower's episodes, and its end: every tower is climbed from the ground, and its points go with it.</summary>
public sealed class Towers(
    Store store, GameTables tables, Calendar calendar, ServerClock clock, Events events, Profiles profiles, Wallets wallets, Mail mail,
    Closings closings) : IRankedEvent, ITurnListener
{
    public const int CoinsPerPoint = 2;

    // By the time that a rival passes a floor, stars and repeats have brought them so many times its points.
    const int RivalRepeats = 3;

    public EventType Type => EventType.Tower;
    public ChangeReason Reason => ChangeReason.TowerEvent;
    public (long Fiftieth, long Third) RivalPoints => (3000, 20_000);

    public int FirstEpisode => tables.TowerChapterToEpisode.Values.Min(range => range.Low);

    /// <summary>Empty for a tower that is new to the player. Only to look at.</summary>
    public static Climb ClimbOf(Account player, Turn turn) =>
        player.Climbs.Find(climb => climb.EventId == turn.Id) ?? new() { EventId = turn.Id };

    /// <summary>The same, to be changed.</summary>
    public static Climb Enter(Account player, Turn turn)
    {
        var climb = ClimbOf(player, turn);
        player.Climbs.Remove(climb);
        player.Climbs.Add(climb);
        return climb;
    }

    /// <summary>Before the first episode, the number below it.</summary>
    public int Highest(Climb climb) => FirstEpisode + climb.Stars.Count - 1;

    /// <summary>-1 for an episode that is not passed.</summary>
    public int Stars(Climb climb, MainEpisodeConfig episode) => Floor(episode) < climb.Stars.Count ? climb.Stars[Floor(episode)] : -1;

    /// <summary>An episode of another type, or one above the next, refuses the call.</summary>
    public MainEpisodeConfig Episode(Climb climb, string id, string type) =>
        tables.TowerEpisodeMap.findById(id) is { } episode && episode.Type == type && Floor(episode) <= climb.Stars.Count
            ? episode
            : throw Battles.OutOfOrder($"no such {type} is open");

    public void Pass(Climb climb, MainEpisodeConfig episode, int stars)
    {
        if (Floor(episode) == climb.Stars.Count) climb.Stars.Add(stars);
        else climb.Stars[Floor(episode)] = Math.Max(stars, Stars(climb, episode));
    }

    public TowerRank Rank(Account player, Turn turn) =>
        new() { RankRewardStat = events.Claimable(player, turn), Ranks = events.Ranks(player, turn), Trade = ClimbOf(player, turn).Trades };

    public long ProgressAt(long points)
    {
        int highest = FirstEpisode - 1;
        foreach (var episode in tables.TowerEpisodeMap.allValue)
        {
            points -= episode.EventPts * RivalRepeats;
            if (points < 0) break;
            highest++;
        }
        return highest;
    }

    /// <summary>Puts the points aside, for the next tower may have begun already.</summary>
    public void Close(Turn turn)
    {
        if (turn.Event?.EventType != Type) return;
        foreach (var profile in profiles.Real())
        {
            var player = store.Find<Account>(profile.Id)!;
            int left = player.Wallet.GetValueOrDefault(Currency.EventSummonPoints);
            if (player.Climbs.LastOrDefault()?.EventId != turn.Id || left == 0) continue;

            wallets.Seize(player, Currency.EventSummonPoints, left, ChangeReason.TowerPtsExchange);
            player.TowerPointsLeft[turn.Id] = left + player.TowerPointsLeft.GetValueOrDefault(turn.Id);
        }
    }

    public void Clear(Turn turn)
    {
        if (turn.Event?.EventType != Type) return;
        foreach (var profile in profiles.Real())
        {
            var player = store.Find<Account>(profile.Id)!;
            player.Climbs.RemoveAll(climb => !closings.Awaits(climb.EventId));
            foreach (var (id, left) in player.TowerPointsLeft)
            {
                if (closings.Awaits(id)) continue;
                player.TowerPointsLeft.Remove(id);
                mail.Send(player, $"coin[{left * CoinsPerPoint}]", ChangeReason.TowerPtsExchange, $"mail_tower_points;{left}");
            }
        }
    }

    /// <summary>After the clock has been set back: a tower that isn't over after all has its points again.</summary>
    public void FollowClock(Account player)
    {
        foreach (var (id, left) in player.TowerPointsLeft)
        {
            if (calendar.FindEvent(id) is not { } turn || clock.Seconds >= turn.Over) continue;
            player.TowerPointsLeft.Remove(id);
            Enter(player, turn);
            wallets.Earn(player, Currency.EventSummonPoints, left, ChangeReason.TowerPtsExchange);
            player.Tell(ClientEventType.SyncWallet, true);
        }
    }

    int Floor(MainEpisodeConfig episode) => ConfigNumber.Parse(episode.DescId) - FirstEpisode;
}
