namespace Pembra;

/// <summary>
/// The player's clock: the server's time, as far as the device can know it, in the player's zone. It lags by little more than a second
/// and never runs ahead, so what has passed here has passed on the server too.
/// </summary>
public class GameTimeZoneInfo
{
    const long LongestWait = 2000, LongestDrift = 2000;

    // All in milliseconds.
    long serverOffset;
    long zeroHour;      // as it was when the server named its time
    bool wasToldLate;

    public long ServerOffsetInSecond
    {
        get => serverOffset / 1000;
        set => serverOffset = value * 1000;
    }

    public TimeSpan ZoneOffset { get; set; }

    /// <summary>The loaded player's clock; before that, the device's own.</summary>
    public static GameTimeZoneInfo Current => Player.Exists && Player.Instance.timeZoneInfo is { } known
        ? known
        : new() { ZoneOffset = TimeSpan.FromMinutes(DateTimeUtils.getLocalAndUtcOffsetInMinutes()) };

    /// <summary>The server should name its time again: the last answer was long on its way, or the device has slept or had its clock set.</summary>
    public bool IsInDoubt => wasToldLate || Math.Abs(ZeroHour - zeroHour) > LongestDrift;

    // The date at which the game's real time began. It changes only when the device's clock is changed.
    static long ZeroHour => DateTimeUtils.CurrentTimeMilliseconds() - (long)(Clock.RealTime * 1000);

    /// <summary>Whether the moment has come, on the server too.</summary>
    public static bool HasPassed(ZonedDateTime moment) => HasPassed(moment.toUnixTime());

    /// <param name="moment">In unix seconds.</param>
    public static bool HasPassed(long moment) => moment * 1000 <= Current.unixTimeNowMilli();

    /// <summary>Sets the clock by an answer. The server cuts the fraction off its time before that travels, so it can only be later there.</summary>
    /// <param name="askedAt">By the device's clock, in unix milliseconds.</param>
    public void SetByServer(long seconds, long askedAt)
    {
        long now = DateTimeUtils.CurrentTimeMilliseconds();
        long told = seconds * 1000;
        long waited = Math.Abs(now - askedAt);
        bool isFirst = zeroHour == 0;
        zeroHour = ZeroHour;
        wasToldLate = waited > LongestWait;

        // The device may have slept since it asked: a clock that can be right stays, or the same hours would pass twice.
        bool canBeRight = told <= unixTimeNowMilli() && unixTimeNowMilli() <= told + 1000 + waited;
        if (isFirst || !wasToldLate || !canBeRight) serverOffset = told - now;
    }

    public ZonedDateTime fromUnixTime(long seconds) => ZonedDateTime.ZonedFromUnixTime(seconds, ZoneOffset);

    public ZonedDateTime now() => new(Clock.UtcNow + ZoneOffset + TimeSpan.FromMilliseconds(serverOffset), ZoneOffset);

    public long unixTimeNowMilli() => DateTimeUtils.CurrentTimeMilliseconds() + serverOffset;

    public static long systemUnixTimeNow() => DateTimeUtils.CurrentTimeSeconds();
}
