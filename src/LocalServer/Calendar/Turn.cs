using System.Globalization;

namespace Pembra.Server;

/// <summary>One row of the rota on its dates, with dated copies of all that it names. Times are unix seconds.</summary>
public sealed class Turn
{
    const string IdFormat = "yyMMddHH";

    internal Turn(RotaConfig row, long start, long over, GameConfigData undated)
    {
        Id = ServerClock.At(start).localDateTime.ToString(IdFormat, CultureInfo.InvariantCulture);
        Start = start;
        Over = over;
        End = Over - row.RestHours * TimeSpan.SecondsPerHour;
        Half = (Start + End) / 2;
        BannerIds = row.BannerIds;
        TradeIds = row.TradeIds;

        Event = Copies(undated.EventSettings, each => each.DescId == row.EventId, Date).SingleOrDefault();
        EventRankings = Copies(undated.EventRankings, each => Names(each.EventId, row.EventId), Date);
        EventHelpers = Copies(undated.EventHelpers, each => Names(each.EventId, row.EventId), Date);
        WorldBoss = Copies(undated.WbSettings, each => each.DescId == row.WorldBossId, copy => Open(copy).DescId = Id).SingleOrDefault();
        WorldBossRankings = Copies(undated.WbRanking, each => Names(each.EventId, row.WorldBossId), Date);
        WorldBossLevels = [.. (undated.WbLv ?? []).Where(level => level.BossId == WorldBoss?.BossId)];
        GuildRaidLevels = Event?.EventType == EventType.GuildRaid ? undated.GuildRaidBoss ?? [] : [];
        Promos = Copies(undated.GachaPromo, each => row.PromoIds.Contains(each.DescId), copy => Open(copy).DescId = Own(copy));
        Intro = Copies(undated.GachaIntro, each => each.DescId == row.IntroId, copy => Open(copy)).SingleOrDefault();
        Guarantee = Copies(undated.GachaGuarentee, each => each.DescId == row.GuaranteeId, copy => Open(copy).DescId = Id).SingleOrDefault();
    }

    /// <summary>The hour of its start, as in 27031005: a number that rises and never comes again. Its event or boss has this id.</summary>
    public string Id { get; }

    public long Start { get; }
    public long Half { get; }

    /// <summary>From here on it rests: nothing is scored, and an event's ranks are claimed.</summary>
    public long End { get; }

    /// <summary>The start of the next turn, one second after an event's kill time.</summary>
    public long Over { get; }

    public EventSettingsConfig? Event { get; }
    public List<EventRankingsConfig> EventRankings { get; }
    public List<EventHelpersConfig> EventHelpers { get; }
    public WbSettingsConfig? WorldBoss { get; }
    public List<WbRankingConfig> WorldBossRankings { get; }

    /// <summary>The levels of its boss, or of its guild raid, as they were when it began.</summary>
    public List<WbLvConfig> WorldBossLevels { get; }
    public List<GuildRaidBossConfig> GuildRaidLevels { get; }

    public List<GachaPromoConfig> Promos { get; }
    public GachaGuaranteeConfig? Guarantee { get; }

    /// <summary>It keeps its id, which is that of its drama: a player sees it once, however often the turn comes round.</summary>
    public GachaIntroConfig? Intro { get; }

    public IReadOnlyList<string> BannerIds { get; }

    /// <summary>The monsters that may be auctioned only now.</summary>
    public IReadOnlyList<string> TradeIds { get; }

    public List<TradeMonsterConfig> Trades(GameTables tables) =>
        Copies(tables.TradeMonsterMap.allValue, each => TradeIds.Contains(each.DescId), copy => Open(copy));

    public bool IsRunning(long seconds) => Start <= seconds && seconds < End;

    /// <summary>Whether the points and levels of this one hold in a turn of the same id from another rota.</summary>
    public bool GoesOnAs(Turn? other) =>
        other != null && other.Event?.EventType == Event?.EventType && other.WorldBoss?.BossId == WorldBoss?.BossId;

    internal static long? StartOf(string? id) =>
        DateTime.TryParseExact("20" + id, "yy" + IdFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out var start)
            ? new ZonedDateTime(start, ZonedDateTime.ServerZone).toUnixTime()
            : null;

    string Own(Discriptive row) => $"{Id}-{row.DescId}";

    void Date(EventSettingsConfig row)
    {
        row.DescId = Id;
        row.Start = Text(Start);
        row.Half = Text(Half);
        row.End = Text(End - 1);
        row.Kill = Text(Over - 1);
    }

    void Date(EventRankingsConfig row)
    {
        row.DescId = Own(row);
        row.EventId = Id;
    }

    void Date(WbRankingConfig row)
    {
        row.DescId = Own(row);
        row.EventId = Id;
    }

    void Date(EventHelpersConfig row)
    {
        row.AbilityDescription = row.DescId;
        row.DescId = Own(row);
        row.EventId = Id;
    }

    T Open<T>(T row) where T : ScheduledConfig
    {
        row.Start = Text(Start);
        row.End = Text(End - 1); // the game counts a window's last second in
        return row;
    }

    static bool Names(string ids, string id) => id != "" && ids.Split(';').Contains(id);

    internal static string Text(long seconds) => ServerClock.At(seconds).localDateTime.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);

    internal static List<T> Copies<T>(IEnumerable<T>? rows, Func<T, bool> named, Action<T> date)
    {
        var copies = Json.Read<List<T>>(Json.Bytes((rows ?? []).Where(named)))!;
        foreach (var copy in copies)
        {
            date(copy);
            (copy as IExtensisbleConfig)?.postLoad();
        }
        return copies;
    }
}
