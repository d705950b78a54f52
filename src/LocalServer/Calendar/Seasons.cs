namespace Pembra.Server;

/// <summary>Rows that are written with the dates of their first season, and return on the same days every year.</summary>
public static class Seasons
{
    /// <summary>Copies of those that have dates, for the season that is on at this time or comes next.</summary>
    public static List<T> Dated<T>(IEnumerable<T> rows, long seconds) where T : ScheduledConfig =>
        Turn.Copies(rows, row => row.End != "", copy =>
        {
            var season = At(copy, seconds);
            copy.Start = Turn.Text(season.start.toUnixTime());
            copy.End = Turn.Text(season.end.toUnixTime());
        });

    public static Interval At(ScheduledConfig row, long seconds)
    {
        var first = Interval.ParseWithServerZone(row.Start, row.End);
        var now = ServerClock.At(seconds);
        if (row.End == "") return first;

        int months = 12 * (now.localDateTime.Year - first.end.localDateTime.Year);
        if (first.end.AddMonths(months) < now) months += 12;
        return new(first.start.AddMonths(months), first.end.AddMonths(months));
    }
}
