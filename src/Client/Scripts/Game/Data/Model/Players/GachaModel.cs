namespace Pembra;

/// <summary>The free chances of one summon that are used today, each by the second its period starts.</summary>
public class GachaFreeChance(ZonedDateTime refreshTime, HashSet<int> usedChance)
{
    public GachaFreeChance() : this(ZonedDateTime.Min, []) { }

    public void refresh(ZonedDateTime now)
    {
        if (!now.isTheSameDay(refreshTime)) usedChance.Clear();
        refreshTime = now;
    }

    public bool ifUsed(int key) => usedChance.Contains(key);

    public bool useIfNot(int key) => usedChance.Add(key);
}

/// <summary>The player's summon state between server calls: free chances and trade counts.</summary>
public class GachaModel(Dictionary<int, RefreshableCounter> tradeHistory, Dictionary<int, GachaFreeChance> freeChances)
{
    /// <summary>Despite its name: true when the chance of that period has been used today.</summary>
    public bool isFreeChanceUnused(int gachaId, ZonedDateTime now, PeriodInADay fc)
    {
        if (!freeChances.TryGetValue(gachaId, out var chances)) freeChances[gachaId] = chances = new();
        chances.refresh(now);
        return chances.ifUsed(fc.start);
    }

    public bool useFreeChance(int gachaId, PeriodInADay fc) =>
        freeChances.TryGetValue(gachaId, out var chances) && chances.useIfNot(fc.start);

    /// <summary>Counts a use, whatever the answer.</summary>
    public bool isTradeGachaAvailable(int gachaTradeId, int limit, RefreshableUnit tUnit, ZonedDateTime now)
    {
        if (!tradeHistory.TryGetValue(gachaTradeId, out var counter)) tradeHistory[gachaTradeId] = counter = new(now, 0);
        counter.refresh(now, tUnit);
        return counter.Increase() < limit;
    }
}
