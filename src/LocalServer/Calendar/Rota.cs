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

    public Rota(GameConfigData undated)
    {
        this.undated = undated;
        tracks = [.. (undated.Rota ?? []).GroupBy(row => row.Track).Select(track => track.ToArray())];
    }

    public static Rota Load(string baked) => new(Json.Read<GameConfigData>(File.ReadAllBytes(Path.Join(baked, RotaConfig.File)))!);

    /// <summary>One turn of each track.</summary>
    public IEnumerable<Turn> At(long seconds) => tracks.Select(track => At(track, seconds));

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
