namespace Pembra;

/// <summary>Hands hits to units, and says how much energy they bring.</summary>
public static class BattleDamageHelper
{
    public static void DoBattleAction(MonsterComponent target, string casterKey, int casterRarity, DamageData record)
    {
        record.CasterKey = casterKey;
        record.CasterRarity = casterRarity;
        target.DoMonsterDamage(record, DamageColorType.Common);
    }

    /// <param name="text">"caster key;damage;caster rarity;is a skill;is critical", the last two 0 or 1.</param>
    public static void DoBattleAction(MonsterComponent target, string? text, DamageColorType damageColor)
    {
        if (text?.Split(';') is not [var key, var damage, var rarity, var skill, var critical, ..]) return;

        target.DoMonsterDamage(new()
        {
            CasterKey = key,
            Damage = int.Parse(damage),
            CasterRarity = int.Parse(rarity),
            isSkillAttack = skill == "1",
            Type = critical == "1" ? CriticleType.CRITICLE : CriticleType.NONE,
        }, damageColor);
    }

    /// <param name="currenthp">What the unit has left after the hit.</param>
    public static int CalculateDamageEnergy(int damage, int currenthp)
    {
        float energy = GameConst.SkillEnergyDamageConst + MathF.Truncate((float)damage / currenthp * GameConst.SkillEnergyDamage);
        return (int)(energy < GameConst.SkillEnergyMin ? GameConst.SkillEnergyMin : MathF.Min(energy, GameConst.SkillEnergyMax));
    }

    public static int CalculateAttackEnergy() => GameConst.SkillEnergyAttack;

    public static int CalculateDeadEnergy() => GameConst.SkillEnergyKill;
}
