namespace Pembra;

/// <summary>How numbers are written on the screen, alike in every language.</summary>
public static class Numbers
{
    /// <summary>"12,345": prices, points, damage.</summary>
    public static string Amount(long amount) => $"{amount:N0}";

    /// <summary>"x2,000": how many of the thing pictured.</summary>
    public static string Count(long count) => $"x{count:N0}";

    /// <summary>"Coins x2,000", or the name alone for one.</summary>
    public static string Counted(string name, long count) => count > 1 ? $"{name} {Count(count)}" : name;

    /// <summary>"Lv5".</summary>
    public static string Level(int level) => $"Lv{level}";

    /// <summary>"3/20": so many of so many.</summary>
    public static string Share(long part, long whole) => $"{part:N0}/{whole:N0}";

    /// <summary>"26:03:04": a count-down or a stopwatch, with the days among the hours.</summary>
    public static string Time(long seconds) => $"{seconds / 3600:D2}:{seconds / 60 % 60:D2}:{seconds % 60:D2}";
}
