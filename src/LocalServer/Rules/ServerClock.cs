namespace Pembra.Server;

/// <summary>The server's time. The console can move it; it then runs on from there.</summary>
public sealed class ServerClock(Func<DateTimeOffset>? source)
{
    readonly Func<DateTimeOffset> source = source ?? TimeProvider.System.GetUtcNow;
    TimeSpan shift;

    public DateTimeOffset Now
    {
        get => source() + shift;
        set => shift = value - source();
    }

    public long Seconds => Now.ToUnixTimeSeconds();
    public long Milliseconds => Now.ToUnixTimeMilliseconds();

    /// <summary>Now in the server's zone, whose midnight starts the game's day.</summary>
    public ZonedDateTime Zoned => At(Seconds);

    public static ZonedDateTime At(long seconds) => ZonedDateTime.ZonedFromUnixTime(seconds, ZonedDateTime.ServerZone);

    /// <summary>The date on the player's own calendar.</summary>
    public DateOnly DayOf(Account player) => DayOf(player, Seconds);

    public static DateOnly DayOf(Account player, long seconds) =>
        DateOnly.FromDateTime(DateTimeOffset.FromUnixTimeSeconds(seconds).UtcDateTime.AddMinutes(player.UtcOffsetMinutes));

    /// <summary>
    /// Whether what was used up on that day of a calendar still is. Only a later date starts afresh, so hopping between time zones wins no
    /// second helping. One so far ahead that no zone explains it was written under a clock that has been set right since.
    /// </summary>
    public static bool IsStill(DateOnly day, DateOnly today) => today <= day && day <= Latest(today);

    /// <summary>The date that it may be elsewhere.</summary>
    public static DateOnly Latest(DateOnly today) => today.AddDays(2);

    public bool IsToday(long seconds) => Zoned.isTheSameDay(At(seconds));
}
