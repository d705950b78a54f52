namespace Pembra.Server;

/// <summary>The designer's rota laid along all of time. It knows no clock: the same moment always gives the same turns.</summary>
public sealed class Rota
{
    /// <summary>When every track began its first turn: a Monday, at five in the morning.</summary>
    public static readonly long Origin = new DateTimeOffset(2026, 1, 5, 5, 0, 0, ZonedDateTime.ServerZone).ToUnixTimeSeconds();

    readonly GameConfigData undated;
    readonly Rota? former;
    readonly Dictionary<string, Track> tracks = [];

    /// <param name="text">The file of the baked rota.</param>
    /// <param name="former">The rota of the release before.</param>
    /// <param name="from">When each track takes over from the former one's. One that isn't named has always been.</param>
    public Rota(string text, Rota? former = null, Dictionary<string, long>? from = null)
    {
        Text = text;
        undated = Json.Read<GameConfigData>(text)!;
        this.former = former;
        if (former != null)
        {
            // The first rotas that were saved held no levels.
            former.undated.WbLv ??= undated.WbLv;
            former.undated.GuildRaidBoss ??= undated.GuildRaidBoss;
        }
        var rows = (undated.Rota ?? []).ToLookup(row => row.Track);
        from ??= [];
        foreach (string name in from.Keys.Union(rows.Select(track => track.Key)))
        {
            var before = former?.tracks.GetValueOrDefault(name);
            tracks[name] = new Track([.. rows[name]], undated, before, from.GetValueOrDefault(name, long.MinValue));
        }
    }

    public string Text { get; }

    /// <summary>One turn of each track.</summary>
    public IEnumerable<Turn> At(long seconds) => tracks.Values.Select(track => track.At(seconds)).OfType<Turn>();

    /// <summary>The turn of the raid, tower or guild raid that is current, be it running or resting. There always is one.</summary>
    public Turn Event(long seconds) => At(seconds).First(turn => turn.Event is not null);

    /// <summary>The turn of the world boss, awake or asleep. There always is one.</summary>
    public Turn WorldBoss(long seconds) => At(seconds).First(turn => turn.WorldBoss is not null);

    public Turn? FindEvent(string? id) => Find(id, Event);

    public Turn? FindWorldBoss(string? id) => Find(id, WorldBoss);

    /// <summary>All turns that touch this stretch, track by track.</summary>
    public IEnumerable<Turn> Between(long from, long until)
    {
        foreach (var track in tracks.Values)
            for (var turn = track.At(from); turn?.Start < until; turn = track.At(turn.Over))
                yield return turn;
    }

    /// <summary>When the turns that are running then will be over, by the names of their tracks.</summary>
    public Dictionary<string, long> EndsAfter(long seconds) =>
        (from track in tracks
         let turn = track.Value.At(seconds)
         where turn != null
         select KeyValuePair.Create(track.Key, turn.Over)).ToDictionary();

    /// <summary>Whether the banner shows only in the turns that name it.</summary>
    public bool Governs(BannerConfig banner) => undated.Rota?.Exists(row => row.BannerIds.Contains(banner.DescId)) == true;

    public bool HasIntro(string dramaId) =>
        undated.GachaIntro?.Exists(intro => intro.DescId == dramaId) == true || former?.HasIntro(dramaId) == true;

    static Turn? Find(string? id, Func<long, Turn> at)
    {
        if (Turn.StartOf(id) is not { } start) return null;
        var turn = at(start);
        return turn.Id == id ? turn : null;
    }
}
