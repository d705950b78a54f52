namespace Pembra;

/// <summary>Where an attacker stands beside its target.</summary>
public class AttackSlot
{
    public required MonsterComponent caster { get; set; }
    public required MonsterComponent target { get; set; }
    /// <summary>From the target, for an attacker on its right.</summary>
    public Vector3 offset { get; set; }
    public bool isMelee { get; set; }
    /// <summary>The attacker's seat.</summary>
    public int seq { get; set; }
    /// <summary>0 to 4 around the target; -1 for a ranged attacker.</summary>
    public int slotIndex { get; set; }

    public static AttackSlot Create(MonsterComponent caster, MonsterComponent target, Vector3 offset, bool melee, int index = 0) =>
        new() { caster = caster, target = target, offset = offset, isMelee = melee, seq = caster.Seq, slotIndex = melee ? index : -1 };

    public Vector3 GetMoveTarget() => target.Position + (caster.Position.X >= target.Position.X ? offset : offset with { X = -offset.X });
}
