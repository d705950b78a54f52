namespace Pembra.Server;

public sealed partial class Account
{
    /// <summary>By the player's own calendar, for all that comes once a day, a week or a month.</summary>
    public GameDays Days { get; set; } = [];
}

/// <summary>
/// The dates that a player has had, in the order in which they came. Each comes once, however often the clock is set ahead and back; so do
/// the weeks and months.
/// </summary>
public sealed class GameDays : List<DateOnly>
{
    /// <summary>By so many days one zone's date may be behind another's.</summary>
    public const int BetweenZones = 2;

    const int Kept = 60; // so that a clock that once ran ahead is forgotten before those dates come
    const int MidMonth = 15;

    /// <summary>False for a date that has come before.</summary>
    /// <param name="tolerance">One that lies up to so many days before a known one counts as known: it is had again by moving west.</param>
    public bool Begin(DateOnly date, int tolerance = 0)
    {
        if (Exists(known => date <= known && known <= date.AddDays(tolerance))) return false;
        Add(date);
        if (Count > Kept) RemoveAt(0);
        return true;
    }

    /// <summary>The first day of the period that was the last to be new.</summary>
    public DateOnly Latest(RefreshableUnit unit) => this.Select(day => FirstOf(unit, day)).Distinct().Last();

    public static DateOnly FirstOf(RefreshableUnit unit, DateOnly day) => unit switch
    {
        RefreshableUnit.Daily => day,
        RefreshableUnit.Weekly => day.AddDays(-((day.DayOfWeek - DayOfWeek.Monday + 7) % 7)),
        RefreshableUnit.Monthly => new(day.Year, day.Month, 1),
        RefreshableUnit.Monthly15 => new DateOnly(day.Year, day.Month, MidMonth).AddMonths(day.Day < MidMonth ? -1 : 0),
        _ => DateOnly.MinValue,
    };
}
