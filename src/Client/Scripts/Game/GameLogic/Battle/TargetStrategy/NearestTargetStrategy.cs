namespace Pembra;

/// <summary>One unit: the nearest, and of two equally near the weaker.</summary>
public class NearestTargetStrategy : TargetStrategy
{
    const float DepthFactor = 0.9396926f; // cos 20°, the camera's pitch

    public override void Execute(List<MonsterComponent> source, List<MonsterComponent> targets)
    {
        if (!CheckTargets(source, targets)) CalcaulateNearestTarget(source, targets);
    }

    /// <summary>A choice by seat instead: the back row, starting opposite the caster.</summary>
    public void CompareTargetBySeq(List<MonsterComponent> source, List<MonsterComponent> targets)
    {
        int[] seats = Caster.Seq switch { 0 or 3 => [3, 2, 4], 2 => [2, 3, 4], _ => [4, 2, 3] };
        targets.AddRange(source.Count == 1 ? source
            : seats.Select(seat => source.Find(unit => unit.Seq == seat)).OfType<MonsterComponent>());
    }

    void CalcaulateNearestTarget(List<MonsterComponent> source, List<MonsterComponent> targets)
    {
        foreach (var unit in source)
        {
            var way = unit.Position - Caster.Position;
            unit.DynamicDistance = new Vector2(way.X, way.Z * DepthFactor).Length();
        }
        source.Sort(static (a, b) => (a.DynamicDistance, a.CurrentHP).CompareTo((b.DynamicDistance, b.CurrentHP)));
        targets.Add(source[0]);
    }
}
