namespace Pembra.Server;

/// <summary>What is on, now or at any time given in unix seconds. The server's tables hold no dated rows: ask here.</summary>
public sealed class Calendar(Timeline timeline, GameTables tables, ServerClock clock)
{
    Rota Rota => timeline.Rota;

    public Turn Event(long? at = null) => Rota.Event(at ?? clock.Seconds);

    public Turn WorldBoss(long? at = null) => Rota.WorldBoss(at ?? clock.Seconds);

    /// <summary>The first event of this kind that starts later than now.</summary>
    public Turn NextEvent(EventType type)
    {
        long now = clock.Seconds;
        return Rota.Between(now, now + 365 * TimeSpan.SecondsPerDay).First(turn => turn.Start > now && turn.Event?.EventType == type);
    }

    /// <summary>A past or future event by its id.</summary>
    public Turn? FindEvent(string? id) => Rota.FindEvent(id);

    public Turn? FindWorldBoss(string? id) => Rota.FindWorldBoss(id);

    public List<GachaPromoConfig> Promos(long? at = null) => [.. Running(at).SelectMany(turn => turn.Promos)];

    public GachaGuaranteeConfig? Guarantee(string gachaId, long? at = null) =>
        Running(at).Select(turn => turn.Guarantee).FirstOrDefault(row => row?.GachaId == gachaId);

    public bool IsIntro(string dramaId) => Rota.HasIntro(dramaId);

    /// <summary>A banner that the rota names shows in those turns; any other between its own dates.</summary>
    public List<BannerConfig> Banners(long? at = null)
    {
        long time = at ?? clock.Seconds;
        var named = Rota.At(time).SelectMany(turn => turn.BannerIds).ToList();
        return tables.BannerMap.Where(row => row.IsOpen(ServerClock.At(time)) && (named.Contains(row.DescId) || !Rota.Governs(row)));
    }

    /// <summary>A kind with a time limit may be auctioned only in the turns that name it, any other always.</summary>
    public bool IsTraded(TradeMonsterConfig terms) =>
        !terms.TimeLimit || Running(clock.Seconds).Any(turn => turn.TradeIds.Contains(terms.DescId));

    /// <summary>Whether a row holds now, whose dates return every year.</summary>
    public bool IsInSeason(ScheduledConfig row) => Seasons.At(row, clock.Seconds).contains(clock.Zoned);

    /// <summary>Routines go by weekday and hour, in the zone of the time given; the player's level is not looked at.</summary>
    public List<RoutinesTimeConfig> Routines(ZonedDateTime time) => tables.RoutinesTimeMap.Where(row => row.IsOpen(time));

    IEnumerable<Turn> Running(long? at)
    {
        long time = at ?? clock.Seconds;
        return Rota.At(time).Where(turn => turn.IsRunning(time));
    }
}
