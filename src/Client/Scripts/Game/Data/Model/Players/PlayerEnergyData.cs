namespace Pembra;

/// <summary>An energy that refills by itself, and the reading of it that screens show.</summary>
public class PlayerEnergyData(Regenerating energy, PlayerEnergyData.PlayerEnergyDataType energyType)
{
    public enum PlayerEnergyDataType { Player, Pvp }

    public RegeneratingData EnergyData { get; set; } = new();

    /// <summary>What the counter holds now; the reading may be up to a second behind.</summary>
    public int Available => energy.getCurrentValue();

    /// <summary>Screens see the new counter at the next tick.</summary>
    public void SetEnergy(Regenerating counter) => energy = counter;

    /// <summary>The counter as it stands now, to build one with another limit from.</summary>
    public Rpc.RegeneratingData ToRecord() => new() { Count = Available, LastUpdatedEpochMillis = energy.lastIncrementTime };

    public void AddEnergy(int delta, bool isPercent, bool isOverflow)
    {
        energy.add(delta, isPercent, isOverflow);
        EnergyData.Count = Available;
        RaiseUpdate();
    }

    public void ExpendEnergy(int delta)
    {
        EnergyData.Count -= delta;
        energy.expend(delta);
        RaiseUpdate();
    }

    public void updateEnergy()
    {
        int count = Available, seconds = energy.getSecondsUntilNextIncrement();
        if (count == EnergyData.Count && seconds == (int)EnergyData.NextUpdateSpan.TotalSeconds) return;

        EnergyData.Count = count;
        EnergyData.NextUpdateSpan = TimeSpan.FromSeconds(seconds);
        RaiseUpdate();
    }

    void RaiseUpdate() => NotificationCenter.RaiseUpdatePlayer(
        energyType == PlayerEnergyDataType.Pvp ? PlayerUpdateType.UPDATE_PVP_ENERGY : PlayerUpdateType.UPDATE_ENERGY);
}
