/*
 * Turns moments, spans and seconds into short time texts in the player's language. Relative texts
 * measure a moment against Now and go through LargestUnit, which picks a single unit; Roughly then
 * joins count and unit by the spacing rule of TimePartFormat. Unit words and fixed phrases come
 * from DialogString or VLoc templates. Nothing is kept between calls, so a text is right only for
 * the moment it was made.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Pembra;

public partial class LocManager
{
    static ZonedDateTime Now => GameTimeZoneInfo.Current.now();

    /// <summary>
    /// English puts a space before a whole word ("5 minutes") and before a single letter too,
    /// unless Runtime.CombineEnTimeAndUnit asks for "5m". Other languages join number and unit.
    /// </summary>
    public static string TimePartFormat(int time, string unit) =>
        IsEnUsLocalCode && (unit.Length > 1 || !Runtime.CombineEnTimeAndUnit) ? $"{time} {unit}" : $"{time}{unit}";

    /// <summary>How far a moment lies from now, ahead or behind.</summary>
    public static string GetRalativeTimeText(ZonedDateTime zonedTime, bool playerLastLogin = false)
    {
        var span = (Now - zonedTime).Duration();
        return playerLastLogin && span.TotalDays >= 30 ? DialogString("friend_login_month_above") : Roughly(span);
    }

    /// <summary>"5m ago".</summary>
    public static string TimeAgo(ZonedDateTime moment) => VLoc.T2("dialog", "time_before_info", "time", GetRalativeTimeText(moment));

    /// <summary>"Seen 5m ago".</summary>
    public static string LastLoginText(ZonedDateTime? moment) => moment is null
        ? ""
        : VLoc.T2("dialog", "friend_last_login_info", "time", GetRalativeTimeText(moment, playerLastLogin: true));

    public static string GetRelativeTimeText(long nextTime)
    {
        // Keeps the sign and skips TimePartFormat, so number and unit touch in English too.
        var (count, unit) = LargestUnit(GameTimeZoneInfo.Current.fromUnixTime(nextTime) - Now);
        return $"{count}{unit}";
    }

    public static string GetFreeRareGachaTimeText(ZonedDateTime zonedTime)
    {
        var span = (Now - zonedTime).Duration();
        return $"({(span.TotalMinutes < 1 ? DialogString("time_will_start") : Roughly(span) + DialogString("time_after"))})";
    }

    public static string GetEventTimeLeftText(ZonedDateTime zonedTime, string format = "{0}")
    {
        // The clock is read once, so the check for a past moment and the subtraction agree.
        var now = Now;
        if (zonedTime <= now) return DialogString("raid_pass_kill_time");
        var left = zonedTime - now;
        return left.TotalMinutes < 1
            ? DialogString("raid_will_pass_kill_time")
            : DialogString("raid_remain") + string.Format(format, Roughly(left));
    }

    /// <summary>Hours and minutes until a moment, as on a clock.</summary>
    public static string FormatTimeLeft(ZonedDateTime zonedTime)
    {
        var now = Now;
        var left = zonedTime - now;
        return zonedTime <= now ? DialogString("time_over") : $"{(int)left.TotalHours:D2}:{left.Minutes:D2}";
    }

    public static string FormatTimeInterval(TimeSpan interval) => interval.TotalDays >= 1
        ? TimePartFormat(interval.Days, DialogString("day"))
        : $"{interval.Hours}{DialogString("hour")}{interval.Minutes}{DialogString("minute")}{interval.Seconds}{DialogString("second")}";

    /// <summary>
    /// Arms are tried from the top. Exactly one hour fails "&gt; 1" and reads as 60 minutes; a
    /// negative interval ends as 0 seconds.
    /// </summary>
    public static string FormatTimeCountdown(TimeSpan interval) => interval switch
    {
        { TotalDays: >= 1 } => TimePartFormat(interval.Days, DialogString("day")),
        { TotalHours: > 1 } => TimePartFormat((int)interval.TotalHours, DialogString("hour")),
        { TotalMinutes: > 1 } => TimePartFormat((int)interval.TotalMinutes, DialogString("minute")),
        _ => TimePartFormat(Math.Max(0, (int)interval.TotalSeconds), DialogString("second")),
    };

    public static string FormatSeconds(double seconds)
    {
        // Rounding comes first because Milliseconds only cuts off: 59.9996 becomes 60000 ms and
        // shows 01:00.000.
        var span = TimeSpan.FromMilliseconds(Math.Round(seconds * 1000));
        return $"{span.Minutes:D2}:{span.Seconds:D2}.{span.Milliseconds:D3}";
    }

    /// <summary>Rewrites the server times between time tags in the device's zone. One that can't be read stays as it stands.</summary>
    public static string ReplaceTimeFormat(string txt) => TimeElement().Replace(txt, element =>
    {
        // The invariant culture keeps the device's settings from swapping day and month.
        if (!DateTime.TryParse(element.Groups[1].Value, CultureInfo.InvariantCulture, out var written)) return element.Value;
        var time = new ZonedDateTime(written, ZonedDateTime.ServerZone).ConvertToDeviceTime().localDateTime;
        return $"{time.Month}/{time.Day}({DialogString($"day_of_week_{(int)time.DayOfWeek}")})-{time.Hour:D2}:{time.Minute:D2}";
    });

    static string Roughly(TimeSpan span)
    {
        var (count, unit) = LargestUnit(span);
        return TimePartFormat(count, unit);
    }

    /// <summary>
    /// Cuts down to whole units, never up: 59.9 minutes give 59, 90 minutes give 1 hour, 47 hours
    /// give 1 day. Less than a minute gives 0.
    /// </summary>
    static (int Count, string Unit) LargestUnit(TimeSpan span) => span switch
    {
        { TotalHours: < 1 } => ((int)span.TotalMinutes, DialogString("minute")),
        { TotalDays: < 1 } => ((int)span.TotalHours, DialogString("hour")),
        _ => (span.Days, DialogString("day")),
    };

    /// <summary>
    /// The lazy group ends at the nearest closing tag, so two times in one text are matched apart;
    /// Singleline lets one span a line break.
    /// </summary>
    [GeneratedRegex("<time>(.*?)</time>", RegexOptions.Singleline)]
    private static partial Regex TimeElement();
}
