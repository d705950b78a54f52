/*
 * Gives each candidate a number, sorts by it and takes from the front; the strategies for the
 * highest values negate theirs to reuse the same ascending sort.
 */
namespace Pembra;

/// <summary>Takes the candidates with the lowest rank.</summary>
public abstract class RankedTargetStrategy(Func<MonsterComponent, float> rank) : TargetStrategy
{
    public override void Execute(List<MonsterComponent> source, List<MonsterComponent> targets)
    {
        if (CheckTargets(source, targets)) return;

        // The rank is stored on the unit's data, so it holds only until another ranking overwrites
        // it.
        foreach (var unit in source) unit.Data.sortData = rank(unit);
        // Sorts the caller's list in place, and List.Sort keeps no fixed order between equal
        // ranks.
        source.Sort(Compare);
        SelectedTargets(source, targets);
    }

    protected static float AttackOf(MonsterComponent unit) => unit.Stat.DoNormalDamageModify((int)unit.Data.Attack);

    protected virtual int Compare(MonsterComponent a, MonsterComponent b) => a.Data.sortData.CompareTo(b.Data.sortData);
}

public class LowHPTargetStrategy() : RankedTargetStrategy(unit => unit.CurrentHP);

public class HighHPTargetStrategy() : RankedTargetStrategy(unit => -unit.CurrentHP);

public class LowHPPercentTargetStrategy() : RankedTargetStrategy(unit => unit.CurrentHPPercent);

public class HighHPPercentTargetStrategy() : RankedTargetStrategy(unit => -unit.CurrentHPPercent);

public class LowAttackTargetStrategy() : RankedTargetStrategy(AttackOf);

public class HighAttackTargetStrategy() : RankedTargetStrategy(unit => -AttackOf(unit));

public class LowSpeedTargetStrategy() : RankedTargetStrategy(unit => unit.Stat.Speed);

public class HighSpeedTargetStrategy() : RankedTargetStrategy(unit => -unit.Stat.Speed);

/// <summary>The weakest, and of two equally weak the more dangerous.</summary>
public class BasicAttackTargetStrategy : LowHPTargetStrategy
{
    /// <summary>
    /// Equal health is settled by the raw attack in descending order: of two units with 50 health,
    /// one with 40 attack comes before one with 30.
    /// </summary>
    protected override int Compare(MonsterComponent a, MonsterComponent b) =>
        a.CurrentHP != b.CurrentHP ? base.Compare(a, b) : b.Data.Attack.CompareTo(a.Data.Attack);
}
