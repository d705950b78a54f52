namespace Pembra;

/// <summary>A stretch of time, both ends included.</summary>
public class Interval(ZonedDateTime start, ZonedDateTime end)
{
    public readonly ZonedDateTime start = start, end = end;

    public bool contains(ZonedDateTime time) => start <= time && time <= end;

    /// <summary>A text of less than two characters leaves that end open.</summary>
    public static Interval ParseWithServerZone(string? startText, string? endText) => new(
        startText is { Length: > 1 } ? ZonedDateTime.ParseWithServerZone(startText) : ZonedDateTime.Min,
        endText is { Length: > 1 } ? ZonedDateTime.ParseWithServerZone(endText) : ZonedDateTime.Max);
}
