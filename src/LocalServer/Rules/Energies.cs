namespace Pembra.Server;

/// <summary>The energy that battles cost. It refills by the client's own rule, and every change is told to the client.</summary>
public sealed class Energies(GameTables tables, ServerClock clock)
{
    public int Max(Account player) => tables.UserExpLevelMap.findById($"{tables.UserLevels.LevelOf(player.Xp)}")!.MaxHealth;

    public int Current(Account player) => Counter(player).getCurrentValue();

    /// <summary>Refuses the call when the player has too little.</summary>
    public void Spend(Account player, int cost)
    {
        var counter = Counter(player);
        if (counter.getCurrentValue() < cost) throw new GameError(GameErrorCodes.NoEnoughEnergy);
        counter.expend(cost);
        Keep(player, counter.lastValue, counter.lastIncrementTime);
    }

    /// <summary>May go above the maximum. Adding 0 books what has grown so far, as is due before the maximum changes.</summary>
    public void Add(Account player, int amount, bool isPercent = false)
    {
        var counter = Counter(player);
        counter.getCurrentValue();
        counter.add(amount, isPercent, isOverflow: true);
        Keep(player, counter.lastValue, counter.lastIncrementTime);
    }

    public void Set(Account player, int count) => Keep(player, count, clock.Milliseconds);

    /// <summary>After the clock has been set back, both energies grow from now, instead of waiting for it to catch up.</summary>
    public void FollowClock(Account player)
    {
        long now = clock.Milliseconds;
        if (player.Energy.LastUpdatedEpochMillis > now) Keep(player, player.Energy.Count, now);
        if (player.PvpEnergy.LastUpdatedEpochMillis <= now) return;

        player.PvpEnergy = new() { Count = player.PvpEnergy.Count, LastUpdatedEpochMillis = now };
        player.Tell(ClientEventType.SyncPvpEnergy, player.PvpEnergy);
    }

    Regenerating Counter(Account player) => new(
        Max(player), TimeSpan.FromSeconds(tables.Const.EnergyRecoveryTime), 1,
        player.Energy.Count, player.Energy.LastUpdatedEpochMillis, () => clock.Milliseconds);

    static void Keep(Account player, int count, long time)
    {
        player.Energy = new() { Count = count, LastUpdatedEpochMillis = time };
        player.Tell(ClientEventType.SyncEnergy, player.Energy);
    }
}
