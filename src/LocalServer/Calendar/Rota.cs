using System.Collections.Concurrent;

namespace Pembra.Server;

/// <summary>The designer's rota laid along all of time. It knows no clock: the same moment always gives the same turns.</summary>
public sealed class Rota
{
    /// <summary>When every track began its first turn: a Monday, at five in the morning.</summary>
    public static readonly long Origin = new DateTimeOffset(2026, 1, 5, 5, 0, 0, ZonedDateTime.ServerZone).ToUnixTimeSeconds();

    readonly GameConfigData undated;
    readonly List<RotaConfig[]> tracks;
    readonly ConcurrentDictionary<(RotaConfig, long), Turn> known = [];

    /// <param name="text">The file of the baked rota.</param>
    public Rota(string text)
    {
        (Text, undated) = (text, Json.Read<GameConfigData>(text)!);
        tracks = [.. (undated.Rota ?? []).GroupBy(row => row.Track).Select(track => track.ToArray())];
    }

    public string Text { get; }

    /// <summary>One turn of each track.</summary>
    public IEnumerable<Turn> At(long seconds) => tracks.Select(track => At(track, seconds));

    /// <summary>The turn of the raid, tower or guild raid that is current, be it running or resting. There always is one.</summary>
    public Turn Event(long seconds) => At(seconds).First(turn => turn.Event is not null);

    /// <summary>The turn of the world boss, awake or asleep. There always is one.</summary>
    public Turn WorldBoss(long seconds) => At(seconds).First(turn => turn.WorldBoss is not null);

    public Turn? FindEvent(string? id) => Turn.StartOf(id) is { } start && Event(start) is var turn && turn.Id == id ? turn : null;

    public Turn? FindWorldBoss(string? id) => Turn.StartOf(id) is { } start && WorldBoss(start) is var turn && turn.Id == id ? turn : null;

    /// <summary>All turns that touch this stretch, track by track.</summary>
    public IEnumerable<Turn> Between(long from, long until)
    {
        foreach (var track in tracks)
            for (var turn = At(track, from); turn.Start < until; turn = At(track, turn.Over))
                yield return turn;
    }

    /// <summary>Whether the banner shows only in the turns that name it.</summary>
    public bool Governs(BannerConfig banner) => tracks.Exists(track => track.Any(row => row.BannerIds.Contains(banner.DescId)));

    public bool HasIntro(string dramaId) => undated.GachaIntro?.Exists(intro => intro.DescId == dramaId) == true;

    Turn At(RotaConfig[] track, long seconds)
    {
        long round = track.Sum(row => row.Hours) * TimeSpan.SecondsPerHour;
        long start = seconds - ((seconds - Origin) % round + round) % round;
        int index = 0;
        while (start + track[index].Hours * TimeSpan.SecondsPerHour <= seconds) start += track[index++].Hours * TimeSpan.SecondsPerHour;
        return known.GetOrAdd((track[index], start), _ => new Turn(track[index], start, undated));
    }
}
