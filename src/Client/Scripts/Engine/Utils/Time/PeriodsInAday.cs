/*
 * Reads daily time windows from a text and finds one by a moment. Parse fills the list, and both
 * searches walk it through First.
 */
using System.Text.RegularExpressions;

namespace Pembra;

/// <summary>The daily windows of a table cell such as <c>[1200,1400],[1800,2000]</c>, in the order written.</summary>
public partial class PeriodsInAday
{
    /// <summary>
    /// Groups 2 and 3 hold the start and end digits. Text that doesn't fit is passed over without
    /// an error.
    /// </summary>
    const string pattern = @"((?:^|,)\[([0-9]{4}),([0-9]{4})\])";

    public readonly List<PeriodInADay> periods = [];

    public static PeriodsInAday Parse(string? text)
    {
        var result = new PeriodsInAday();
        foreach (Match match in Brackets().Matches(text ?? ""))
            result.periods.Add(new(TimeOf(match.Groups[2].Value), TimeOf(match.Groups[3].Value)));
        return result;
    }

    public PeriodInADay? find(ZonedDateTime time) => First(time, 0);

    /// <summary>
    /// Takes the first window ahead in written order, which is the soonest only if they are written
    /// ascending.
    /// </summary>
    public PeriodInADay? findNextAvailablePeriod(ZonedDateTime time) => First(time, 1);

    PeriodInADay? First(ZonedDateTime time, int comparison)
    {
        foreach (var period in periods)
            if (period.comepareToTime(time) == comparison) return period;
        return null;
    }

    /// <summary>
    /// "1230" splits into 12 and 30.
    /// </summary>
    static LocalTime TimeOf(string digits) => LocalTime.Of(int.Parse(digits[..2]), int.Parse(digits[2..]));

    [GeneratedRegex(pattern)]
    private static partial Regex Brackets();
}
