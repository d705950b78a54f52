namespace Pembra;

/// <summary>A unit as it entered a duel, kept for the team lists of the log.</summary>
public class PVPMonsterInfo(MonsterComponent unit)
{
    public readonly string key = unit.Key, desID = unit.Data.DescId;
    public readonly int level = unit.Data.Level, exceed = unit.Data.ExceedTime;

    /// <summary>In percent.</summary>
    public int hp => unit.IsAlive() && !unit.Dead ? (int)MathF.Floor(unit.CurrentHPPercent * 100) : 0;

    public static PVPMonsterInfo CreateInfo(MonsterComponent unit) => new(unit);

    public string ToData() => $"{new LoggedMember(desID, level, exceed, hp)}";
}
