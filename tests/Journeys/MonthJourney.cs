using Pembra.Bench;

namespace Pembra.Tests;

public class MonthJourney
{
    // The short run lives through the first day only.
    [Fact]
    public void Half_an_hour_a_day_makes_a_full_month()
    {
        using var play = Play.Start();
        var diary = Month.Live(play, seed: 1, days: Runs.Count(1, Month.Days));

        Assert.Empty(diary.Days.Count == Month.Days ? diary.Faults() : diary.DullDays());
    }
}
