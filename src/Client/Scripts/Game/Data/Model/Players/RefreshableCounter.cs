/*
 * Keeps a use count that falls back to zero once the player's clock has entered a new period. Call
 * refresh before Increase, since Increase doesn't look at the time and would add to a count from
 * an old period.
 */
namespace Pembra;

public enum RefreshableUnit { Never, Daily, Weekly, Monthly, Monthly15 }

public static class RefreshableUnitExtension
{
    public static RefreshableUnit Parse(string s) => s.ToLowerInvariant() switch
    {
        "daily" => RefreshableUnit.Daily,
        "weekly" => RefreshableUnit.Weekly,
        "monthly" => RefreshableUnit.Monthly,
        _ => RefreshableUnit.Never,
    };
}

/// <summary>Counts uses and starts again with a new day or month.</summary>
public class RefreshableCounter(ZonedDateTime lastRefreshTime, int counter)
{
    public int refresh(ZonedDateTime playerTime, RefreshableUnit refreshableUnit)
    {
        bool samePeriod = refreshableUnit switch
        {
            RefreshableUnit.Daily => playerTime.isTheSameDay(lastRefreshTime),
            RefreshableUnit.Weekly or RefreshableUnit.Monthly => playerTime.isTheSameMonth(lastRefreshTime),
            _ => true,
        };
        if (!samePeriod) counter = 0;
        // Stored even without a reset, so the next call compares with this one.
        lastRefreshTime = playerTime;
        return counter;
    }

    /// <summary>Returns the count before this use.</summary>
    public int Increase() => counter++;
}
