using System.Globalization;

namespace Pembra;

/// <summary>A wall-clock time with its offset from UTC. Comparisons go by whole seconds, differences are exact.</summary>
public sealed class ZonedDateTime
{
    public static readonly TimeSpan ServerZone = TimeSpan.FromHours(8);
    public static readonly ZonedDateTime Min = new(new DateTime(1970, 1, 1), ServerZone);
    public static readonly ZonedDateTime Max = new(new DateTime(2099, 1, 1), ServerZone);

    public readonly DateTime localDateTime;
    public readonly TimeSpan zoneOffset;

    public ZonedDateTime(DateTime localDateTime, TimeSpan zoneOffset)
    {
        if (zoneOffset.Duration() > TimeSpan.FromHours(19))
            throw new ArgumentException(zoneOffset.ToString(), "is not valid offset for timeZone");
        this.localDateTime = DateTime.SpecifyKind(localDateTime, DateTimeKind.Unspecified);
        this.zoneOffset = zoneOffset;
    }

    DateTime Utc => localDateTime - zoneOffset;

    public static ZonedDateTime UtcFromUnixTime(long seconds) => new(DateTimeUtils.FromUnixTime(seconds), TimeSpan.Zero);
    public static ZonedDateTime ZonedFromUnixTime(long seconds, TimeSpan zone) => UtcFromUnixTime(seconds).convertTo(zone);
    public static ZonedDateTime UtcNow() => new(Clock.UtcNow, TimeSpan.Zero);
    public static ZonedDateTime now(TimeSpan zone) => UtcNow().convertTo(zone);
    public static ZonedDateTime Parse(string text, TimeSpan zone) => new(DateTime.Parse(text, CultureInfo.InvariantCulture), zone);
    public static ZonedDateTime ParseWithServerZone(string text) => Parse(text, ServerZone);

    public ZonedDateTime convertTo(TimeSpan zone) => zone == zoneOffset ? this : new(Utc + zone, zone);
    public ZonedDateTime ConvertToUtcTime() => convertTo(TimeSpan.Zero);
    public ZonedDateTime ConvertToDeviceTime() => convertTo(TimeSpan.FromMinutes(DateTimeUtils.DeviceOffsetAt(Utc)));
    public long toUnixTime() => DateTimeUtils.ToUnixTime(Utc);

    public ZonedDateTime Add(TimeSpan span) => At(localDateTime + span);
    public ZonedDateTime AddDays(double days) => At(localDateTime.AddDays(days));
    public ZonedDateTime AddMinutes(double minutes) => At(localDateTime.AddMinutes(minutes));
    public ZonedDateTime AddMonths(int months) => At(localDateTime.AddMonths(months));

    public ZonedDateTime StartOfDay() => At(localDateTime.Date);
    public ZonedDateTime EndOfDay() => TimeMomentOfDay(23, 59, 59, 999);
    public ZonedDateTime TimeMomentOfDay(int hour, int min, int sec, int msec) =>
        At(localDateTime.Date + new TimeSpan(0, hour, min, sec, msec));

    /// <summary>The next such weekday after today, at the same time of day.</summary>
    public ZonedDateTime NextDayOfWeek(DayOfWeek dayOfWeek) => AddDays((dayOfWeek - localDateTime.DayOfWeek + 6) % 7 + 1);

    public ZonedDateTime StartOfNextMonth() => At(new DateTime(localDateTime.Year, localDateTime.Month, 1).AddMonths(1));

    public ZonedDateTime NextMidMonth() =>
        At(new DateTime(localDateTime.Year, localDateTime.Month, 15).AddMonths(localDateTime.Day < 15 ? 0 : 1));

    public bool isTheSameDay(ZonedDateTime another) => (another.Utc + zoneOffset).Date == localDateTime.Date;

    public bool isTheSameMonth(ZonedDateTime another)
    {
        var other = another.Utc + zoneOffset;
        return other.Year == localDateTime.Year && other.Month == localDateTime.Month;
    }

    public static TimeSpan operator -(ZonedDateTime a, ZonedDateTime b) => a.Utc - b.Utc;
    public static bool operator <(ZonedDateTime a, ZonedDateTime b) => a.toUnixTime() < b.toUnixTime();
    public static bool operator >(ZonedDateTime a, ZonedDateTime b) => a.toUnixTime() > b.toUnixTime();
    public static bool operator <=(ZonedDateTime a, ZonedDateTime b) => a.toUnixTime() <= b.toUnixTime();
    public static bool operator >=(ZonedDateTime a, ZonedDateTime b) => a.toUnixTime() >= b.toUnixTime();

    public override string ToString() =>
        string.Create(CultureInfo.InvariantCulture,
            $"{localDateTime:yyyy-MM-dd HH:mm:ss} {(zoneOffset.Ticks < 0 ? '-' : '+')}{zoneOffset:hh\\:mm}");

    ZonedDateTime At(DateTime local) => new(local, zoneOffset);
}
