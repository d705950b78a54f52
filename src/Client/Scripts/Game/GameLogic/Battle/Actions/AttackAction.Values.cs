/*
 * Turns a caster's attack or a skill's base value into the DamageData of one hit or heal. The four
 * DoCal methods run the same chain: the caster's modifiers, then WithLuck for the exceed bonus and
 * critical roll, then Hit or Heal to limit the value and cut it to a whole number. Skills apply
 * one more modifier after the luck and have their own limit. Since the rolls are made on each
 * call, two calls with equal input can differ.
 */
namespace Pembra;

// The arithmetic of a hit or heal, in floats until the end.
public partial class AttackAction
{
    public static DamageData DoCalActionDamage(MonsterComponent caster, MonsterComponent target, float damageArg)
    {
        // Rounded down before the modifiers: attack 105 with damageArg 0.5 gives 52, not 52.5.
        var (value, type) = WithLuck(caster, target, CommonValue(caster, MathF.Floor(AttackOf(caster) * damageArg)));
        return Hit(target, value, type, GameConst.Max_Normal_Attack);
    }

    public static DamageData DoCalSkillActionDamage(MonsterComponent caster, MonsterComponent target, float damage)
    {
        var (value, type) = WithLuck(caster, target, caster.Stat.DoDamageModify(damage));
        return Hit(target, caster.Stat.DoSkillDamageModify(value), type, GameConst.Max_Skill_Attack);
    }

    public static DamageData DoCalHealActionHP(MonsterComponent caster)
    {
        var (value, type) = WithLuck(caster, null, CommonValue(caster, AttackOf(caster)));
        return Heal(value, type, GameConst.Max_Normal_Attack);
    }

    public static DamageData DoCalSkillHealActionHP(MonsterComponent caster, float baseHP)
    {
        var (value, type) = WithLuck(caster, null, caster.Stat.DoDamageModify(baseHP));
        return Heal(caster.Stat.DoSkillDamageModify(value), type, GameConst.Max_Skill_Attack);
    }

    /// <summary>Each exceed adds a random share, here rounded down to a tenth of a percent.</summary>
    public static ExceedRandomData CalculateExceedValue(MonsterComponent caster, float damage)
    {
        // A roll of 12.37 becomes 12.3, so 200 damage gives 224.6. The percent returned is the one
        // applied.
        float percent = MathF.Floor(RollExceedBonus(caster.Data.GetExceedTime()) * 10) / 10;
        return new(damage * (1 + percent / 100), percent);
    }

    public static float CalculateExceedRandomValue(MonsterComponent caster, float damage) =>
        CalculateExceedRandomValueByTimes(caster.Data.GetExceedTime(), damage);

    /// <summary>
    /// Keeps the full roll: 12.37 percent on 200 gives 224.74.
    /// </summary>
    public static float CalculateExceedRandomValueByTimes(int exceedTimes, float damage) =>
        damage * (1 + RollExceedBonus(exceedTimes) / 100);

    public static CriticleType CalculateCHIT(float chance) =>
        RandomUtil.Percent(MathF.Min(chance, GameConst.BattleMaxChit)) ? CriticleType.CRITICLE : CriticleType.NONE;

    /// <summary>
    /// One roll over a range that widens with the count, not one roll per exceed.
    /// </summary>
    static float RollExceedBonus(int exceedTimes) => exceedTimes > 0 ? RandomUtil.Range(0, GameConst.DamageExceedRate * exceedTimes) : 0;

    static int AttackOf(MonsterComponent caster) => caster.Data.GetAttackWithFlag(caster.IsPVPFlag);

    static float CommonValue(MonsterComponent caster, float attack) => caster.Stat.DoNormalDamageModify(caster.Stat.DoDamageModify(attack));

    // The exceed bonus and the critical roll; a heal has no target. The tutorial is kind: it boosts every heal.
    static (float Value, CriticleType Type) WithLuck(MonsterComponent caster, MonsterComponent? target, float value)
    {
        value = CalculateExceedValue(caster, value).damage;
        var type = CalculateCHIT(target == null ? caster.Stat.Critical : caster.Stat.GetTargetHitCHIT(target));
        bool critical = type == CriticleType.CRITICLE;
        // For a new user FtueCritArg replaces both the common critical factor and the caster's
        // critical modifier. The type still tells the true roll, so a boosted heal can be NONE.
        if (FTUEManager.IsNewUser) return (critical || target == null ? value * GameConst.FtueCritArg : value, type);

        return (critical ? caster.Stat.DoChitDamageModify(value * GameConst.CommonCritArg) : value, type);
    }

    static DamageData Hit(MonsterComponent target, float value, CriticleType type, float limit)
    {
        // Shield is applied before defense, and the floor of 1 after both: a hit reduced to 0.4
        // still deals 1, while 37.9 is cut to 37.
        value = target.Stat.DoDefenseModify(target.Stat.DoShieldModify(value));
        return new() { Damage = (int)MathF.Min(MathF.Max(value, 1), limit), Type = type, hitType = HitType.DAMAGE };
    }

    /// <summary>
    /// There is no floor of 1 here, so a heal of 0.6 becomes 0.
    /// </summary>
    static DamageData Heal(float value, CriticleType type, float limit) =>
        new() { Damage = (int)MathF.Min(value, limit), Type = type, hitType = HitType.ADD_HP };
}
