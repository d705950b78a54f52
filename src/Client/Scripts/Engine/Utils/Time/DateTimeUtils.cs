namespace Pembra;

/// <summary>The device's clock and unix time. The game's own "now" is <see cref="GameTimeZoneInfo"/>.</summary>
public static class DateTimeUtils
{
    static readonly DateTime Epoch = new(1970, 1, 1);

    public static DateTime FromUnixTime(long seconds) => Epoch.AddTicks(checked(seconds * TimeSpan.TicksPerSecond));

    public static long ToUnixTime(DateTime time) => (time - Epoch).Ticks / TimeSpan.TicksPerSecond;

    public static long CurrentTimeSeconds() => ToUnixTime(Clock.UtcNow);

    public static long CurrentTimeMilliseconds() => (Clock.UtcNow - Epoch).Ticks / TimeSpan.TicksPerMillisecond;

    public static int getLocalAndUtcOffsetInMinutes() => DeviceOffsetAt(Clock.UtcNow);

    /// <summary>In minutes. A moment beyond a change to or from summer time has another than now.</summary>
    public static int DeviceOffsetAt(DateTime utc) =>
        ToQuarterHours(Platform.Zone.GetUtcOffset(DateTime.SpecifyKind(utc, DateTimeKind.Utc)));

    /// <summary>An offset in minutes, rounded to the nearest quarter of an hour.</summary>
    public static int ToQuarterHours(TimeSpan offset)
    {
        int minutes = (int)Math.Round(offset.TotalMinutes);
        return Math.Sign(minutes) * ((Math.Abs(minutes) + 7) / 15 * 15);
    }
}
