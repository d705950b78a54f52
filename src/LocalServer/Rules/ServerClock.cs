namespace Pembra.Server;

/// <summary>The latest second that the world has seen, to the minute.</summary>
[Document("time")]
public sealed record TimeSeen(long Seconds);

/// <summary>
/// The server's time, which is the computer's. A computer that has lost its battery starts long before the game's first day: then the
/// world's time goes on from where it was, and nobody else notices. The console can move the clock; it runs on from there.
/// </summary>
public sealed class ServerClock
{
    const string Latest = "latest";
    const int Minute = 60, Correction = 5 * Minute;

    static readonly DateTimeOffset FirstDay = DateTimeOffset.FromUnixTimeSeconds(Rota.Origin);

    // A longer one is no time that passes: somebody is setting the clock.
    static readonly TimeSpan LongestStep = TimeSpan.FromHours(1);

    readonly Lock gate = new();
    readonly Store store;
    readonly Func<DateTimeOffset> source;
    TimeSpan shift;
    DateTimeOffset told, computerTime;

    public ServerClock(Func<DateTimeOffset>? source, Store store)
    {
        this.store = store;
        this.source = source ?? TimeProvider.System.GetUtcNow;
        computerTime = this.source();
        told = DateTimeOffset.FromUnixTimeSeconds(Math.Max(Rota.Origin, store.Transact(() => Seen)));
        store.Changed = Remember;
    }

    public DateTimeOffset Now
    {
        get
        {
            lock (gate)
            {
                var before = computerTime;
                computerTime = source() + shift;
                if (computerTime >= FirstDay) return told = computerTime;

                var step = computerTime - before;
                if (step > TimeSpan.Zero && step <= LongestStep) told += step;
                return told;
            }
        }
        set => shift = value >= FirstDay ? value - source() : throw new ArgumentException($"The game's first day is {FirstDay:yyyy-MM-dd}");
    }

    public long Seconds => Now.ToUnixTimeSeconds();
    public long Milliseconds => Now.ToUnixTimeMilliseconds();

    /// <summary>Now in the server's zone, whose midnight brings the gift of the day.</summary>
    public ZonedDateTime Zoned => At(Seconds);

    public static ZonedDateTime At(long seconds) => ZonedDateTime.ZonedFromUnixTime(seconds, ZonedDateTime.ServerZone);

    /// <summary>Nothing was written later than this. Whoever has corrected all that lies ahead sets it back.</summary>
    internal long Seen
    {
        get => store.Peek<TimeSeen>(Latest)?.Seconds ?? 0;
        set => store.Put(Latest, new TimeSeen(value));
    }

    /// <summary>
    /// Whether this was written under a clock that ran ahead and has been set right since. The small corrections that a computer makes by
    /// itself don't count.
    /// </summary>
    public bool RanAhead(long writtenAt) => writtenAt > Seconds + Correction;

    /// <summary>The player's game day: the date on their own calendar, unless they have had it before.</summary>
    public DateOnly DayOf(Account player) => PeriodOf(player, RefreshableUnit.Daily);

    /// <summary>The first day of the player's week or month, which is new as a day is.</summary>
    public DateOnly PeriodOf(Account player, RefreshableUnit unit)
    {
        player.Days.Begin(DateOf(player, Seconds), GameDays.BetweenZones);
        return player.Days.Latest(unit);
    }

    /// <summary>The date on the player's own calendar.</summary>
    public static DateOnly DateOf(Account player, long seconds) =>
        DateOnly.FromDateTime(DateTimeOffset.FromUnixTimeSeconds(seconds).UtcDateTime.AddMinutes(player.UtcOffsetMinutes));

    // With other changes only, so that a call that reads doesn't write.
    void Remember()
    {
        if (Seconds - Seen >= Minute) Seen = Seconds;
    }
}
