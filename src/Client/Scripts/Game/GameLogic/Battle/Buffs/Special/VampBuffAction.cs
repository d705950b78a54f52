/*
 * Heals its unit by the battle value, or by that share of the hit, whenever the unit is the caster
 * of an attack.
 */
namespace Pembra;

/// <summary>The unit heals with every blow that it lands.</summary>
public class VampBuffAction : BuffAction
{
    public override void OnEnter() => NotificationCenter.MonsterAttackDamage += VampAttackHandler;

    public override void OnExit() => NotificationCenter.MonsterAttackDamage -= VampAttackHandler;

    public void VampAttackHandler(MonsterComponent caster, MonsterComponent target, DamageData hit)
    {
        // At 10 percent a hit of 250 heals 25; a negative value heals as much.
        if (caster == Owner) Owner.AddHp((int)MathF.Abs(ValueOrShareOf(hit.Damage)), CriticleType.NONE, useSFX: true);
    }
}
