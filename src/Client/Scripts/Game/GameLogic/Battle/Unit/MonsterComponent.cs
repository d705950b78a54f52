namespace Pembra;

/// <summary>Stand-in until battles are built: a unit is only its stats.</summary>
public class MonsterComponent : Component
{
    public MonsterStat Stat { get; set; } = new();
}
