/*
 * Keeps a battle unit's changeable numbers, each a StatModifers that combines a base value with
 * modifiers added from outside. InitStat has to run first, because it creates the modifiers that
 * the getters and Do methods read. Critical and speed take their base from the card, while a Do
 * method stores the number it is handed as the new base and returns the changed result. The limits
 * on damage and shield percents are callbacks into this object, hooked up in InitStat and released
 * in Dispose.
 */
namespace Pembra;

/// <summary>The kinds of effect whose durations a caster can stretch.</summary>
public static class TimeModifyType
{
    public const int BUFF = 1;
    public const int DEBUFF = 2;
    public const int CONTROL = 3;
}

/// <summary>The stats of one battle unit that buffs and abilities change.</summary>
public class MonsterStat
{
    /// <summary>
    /// A percent sum of -120 is raised to -80, so a hit of 100 still deals 20 before fixed amounts
    /// are added.
    /// </summary>
    const float LowestDamagePercent = -80;

    Dictionary<int, StatModifers>? SkillTimeModifer;

    public bool IsPVPMode { get; private set; }
    public StatModifers CritModifer { get; private set; } = null!;
    public StatModifers SpeedModifer { get; private set; } = null!;
    public StatModifers DamageModifer { get; private set; } = null!;
    /// <summary>Changes the damage this unit takes.</summary>
    public StatModifers ShieldModifer { get; private set; } = null!;
    /// <summary>The extra critical chance of those who attack this unit.</summary>
    public StatModifers HitCritModifer { get; private set; } = null!;
    public StatModifers HPModifer { get; private set; } = null!;
    public StatModifers DefenseModifer { get; private set; } = null!;
    public StatModifers CHitDamageModifer { get; private set; } = null!;
    public StatModifers SkillDamageModifer { get; private set; } = null!;
    public StatModifers NomrDamageModifer { get; private set; } = null!;

    public float Critical => CritModifer.Value;
    public float HitCritical => HitCritModifer.Value;
    public float Speed => SpeedModifer.Value;

    public void InitStat(MonsterModel data, bool isPVP)
    {
        IsPVPMode = isPVP;
        CritModifer = Stat(data.Critical);
        // Makes PvP clamp the summed amounts too; without the flag only percent sums are clamped
        // there.
        CritModifer.UseABSLimit = true;
        SpeedModifer = Stat(data.Speed);
        DamageModifer = Limited(CheckDamageModifyLimit);
        ShieldModifer = Limited(CheckShieldModifyLimit);
        HitCritModifer = Stat();
        HPModifer = Stat((int)data.HP);
        DefenseModifer = Stat();
        CHitDamageModifer = Stat();
        SkillDamageModifer = Stat();
        NomrDamageModifer = Stat();

        StatModifers Stat(float baseValue = 0) => new() { IsPVPMode = isPVP, BaseValue = baseValue };

        StatModifers Limited(StatModifers.LimitCheck limit)
        {
            var stat = Stat();
            // The callback is asked only outside PvP, because GetModifyData returns its PvP result
            // before reaching it.
            stat.UseLimitCallback = true;
            stat.LimitCheckCallback += limit;
            return stat;
        }
    }

    public void Dispose()
    {
        DamageModifer.LimitCheckCallback -= CheckDamageModifyLimit;
        ShieldModifer.LimitCheckCallback -= CheckShieldModifyLimit;
    }

    public float GetTargetHitCHIT(MonsterComponent? target)
    {
        // The sum of two chances can pass the PvP bound even when each lies within it, hence the
        // clamp below. No target adds 0.
        float chance = Critical + (target?.Stat.HitCritical ?? 0);
        return IsPVPMode ? StatModifers.LimitPVPBUFFData(chance) : chance;
    }

    public float DoDamageModify(float baseDamage) => DamageModifer.ChangeBaseValueAndModify(baseDamage);

    public float DoShieldModify(float baseDamage) => ShieldModifer.ChangeBaseValueAndModify(baseDamage);

    public float DoDefenseModify(float baseDamage) => DefenseModifer.ChangeBaseValueAndModify(baseDamage);

    public float DoChitDamageModify(float baseDamage) => CHitDamageModifer.ChangeBaseValueAndModify(baseDamage);

    public float DoSkillDamageModify(float baseDamage) => SkillDamageModifer.ChangeBaseValueAndModify(baseDamage);

    public float DoNormalDamageModify(float baseDamage) => NomrDamageModifer.ChangeBaseValueAndModify(baseDamage);

    /// <summary>
    /// A type without an entry returns baseTime as it came; with +50 percent, 4 becomes 6.
    /// </summary>
    public float DoTimeModifer(int type, float baseTime) =>
        SkillTimeModifer?.GetValueOrDefault(type)?.ChangeBaseValueAndModify(baseTime) ?? baseTime;

    public void AddTimeModifyer(int type, StatModify modify)
    {
        SkillTimeModifer ??= [];
        // A new entry starts with base 0, which does not matter because DoTimeModifer sets the
        // base before each read.
        SkillTimeModifer.TryAdd(type, new());
        SkillTimeModifer[type].AddModify(modify);
    }

    public void RemoveTimeModifyer(int type, StatModify modify) => SkillTimeModifer?.GetValueOrDefault(type)?.RemoveModify(modify);

    public float CheckDamageModifyLimit(float percent) => MathF.Max(percent, LowestDamagePercent);

    // Shield_Min is the weakest shield, so it bounds the extra damage taken; Shield_Max bounds the damage saved.
    public float CheckShieldModifyLimit(float percent)
    {
        if (percent <= 0) return MathF.Max(percent, GameConst.Shield_Max);

        // The flag lifts only the bound on extra damage taken; the bound on damage saved has
        // already been applied above.
        return ShieldModifer.IgnoreShieldMaxLitmitFlag ? percent : MathF.Min(percent, GameConst.Shield_Min);
    }
}
