namespace Pembra;

/// <summary>Takes every candidate that matches, however many are wanted.</summary>
public abstract class MatchingTargetStrategy : TargetStrategy
{
    public override void Execute(List<MonsterComponent> source, List<MonsterComponent> targets)
    {
        targets.Clear();
        foreach (var unit in source)
        {
            if (Matches(unit, targets)) targets.Add(unit);
        }
    }

    protected abstract bool Matches(MonsterComponent unit, List<MonsterComponent> chosen);
}

public class LeaderTargetStrategy : MatchingTargetStrategy
{
    protected override bool Matches(MonsterComponent unit, List<MonsterComponent> chosen) => chosen.Count == 0 && unit.Data.IsCaptain;
}

/// <summary>The units of certain kinds.</summary>
public class MonsterTargetStrategy(List<string>? MonsterTargetList) : MatchingTargetStrategy
{
    protected override bool Matches(MonsterComponent unit, List<MonsterComponent> chosen) =>
        MonsterTargetList?.Contains(unit.Data.DescId) == true;
}

/// <summary>The units within the skill's range as the screen shows it, around the caster or a point ahead of it.</summary>
public class MeleeRangeTargetStrategy : MatchingTargetStrategy
{
    const float DepthFactor = 0.34202015f; // sin 20°, the camera's pitch
    const float Ahead = 1.5f;

    protected override bool Matches(MonsterComponent unit, List<MonsterComponent> chosen)
    {
        if (Caster.GetCurrentSkill()?.TargetStragety is not { } reach) return false;

        var way = Caster.Position + Caster.Forward * (reach.IsFrontRange ? Ahead : 0) - unit.Position;
        return new Vector2(way.X, way.Z * DepthFactor).Length() <= reach.AttackRange;
    }
}

/// <summary>The units in the row that the caster faces.</summary>
public class MeleeRowTargetStrategy : MatchingTargetStrategy
{
    public const float RowWidth = 1.4f;

    protected override bool Matches(MonsterComponent unit, List<MonsterComponent> chosen)
    {
        float ahead = Caster.Forward.X >= 0 ? RowWidth : -RowWidth;
        float centre = Caster.Position.X + (Caster.IsMeleeRowIn90() ? 0 : ahead);
        return unit.Position.X >= centre - RowWidth / 2 && unit.Position.X <= centre + RowWidth / 2;
    }
}
