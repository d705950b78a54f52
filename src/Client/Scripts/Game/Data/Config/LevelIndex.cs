namespace Pembra;

/// <summary>The levels of players, monsters or guilds, built from the experience that leads from each to the next.</summary>
/// <param name="openTop">Whether experience goes on growing at the top level.</param>
public sealed class LevelIndex(bool openTop)
{
    int rangeAbsExpTo;

    /// <summary>The total experience that belongs to each level, both ends included.</summary>
    public Dictionary<int, (int First, int Last)> Ranges { get; } = [];

    public int MaxLevel { get; private set; }

    /// <summary>Where the top level starts.</summary>
    public int MaxExperience { get; private set; }

    /// <summary>Adds the next level; a negative <paramref name="exp2Next"/> marks the top one.</summary>
    public void Add(string id, int exp2Next)
    {
        int level = ConfigNumber.Parse(id), first = rangeAbsExpTo;
        int last = openTop ? int.MaxValue : first;
        if (exp2Next >= 0) last = checked(first + exp2Next) - 1;
        if (!Ranges.TryAdd(level, (first, last))) throw new FormatException($"level {level} is given twice");

        if (exp2Next >= 0) rangeAbsExpTo += exp2Next;
        else
        {
            MaxLevel = level;
            MaxExperience = first;
        }
    }

    /// <summary>Makes the limits cover the last level, for a table that may end without marking a top.</summary>
    public void CoverAll(int level)
    {
        MaxLevel = Math.Max(MaxLevel, level);
        MaxExperience = Math.Max(MaxExperience, rangeAbsExpTo - 1);
    }

    public int LevelOf(long exp)
    {
        if (exp >= MaxExperience) return MaxLevel;
        foreach (var (level, range) in Ranges)
            if (range.First <= exp && exp <= range.Last) return level;
        return MaxLevel;
    }

    /// <summary>How full the bar of a level is at this total experience; 0 for an unknown level.</summary>
    public float Progress(int level, long exp) =>
        Ranges.TryGetValue(level, out var range) ? (exp - range.First) / (float)Math.Max(1, (long)range.Last - range.First + 1) : 0;
}
