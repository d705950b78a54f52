/*
 * Keeps the two prices of a skill and rates a cast for automatic play. Casting raises
 * needCastPoint through addCastCost and restarts a timer; CaucalMinusCastCost advances that timer
 * and lets the cost fall a point at a time back to 1. Energy fills up to Data.CastEnergy and is
 * emptied when the skill is cast. CalculSkillEffectPoints multiplies the targets hit by a base
 * value that shrinks as the cost rises.
 */
namespace Pembra;

// What a skill costs and what it is worth: the side's points for the player, the unit's own energy for an enemy.
public partial class MonsterComponent
{
    public const int HighestCastPoint = 3;
    const float CostWarningTime = 3;

    public int CurrentEnergy => currentEnergy;
    /// <summary>Multiplies every gain of energy.</summary>
    public float EnergyAddRate { get; set; } = 1;
    public int CurrentCastPoint => needCastPoint;
    public bool CostMinusFlag => minusCastCostFlag;
    public int CostMinustime => (int)minusCastCostTime;
    /// <summary>The raised cost is about to fall.</summary>
    public bool MinusCastCostPrepare { get; set; }
    public float CurrentSkillEffectPoints { get; set; }

    public void AddEnergy(int energy)
    {
        // The gain is cut to a whole number, so 5 at a rate of 1.5 adds 7, and whatever goes
        // beyond CastEnergy is lost.
        if (HasSkill) currentEnergy = Math.Min(currentEnergy + (int)(EnergyAddRate * energy), Data.CastEnergy);
    }

    public void ReduceEnergy(int energy)
    {
        if (HasSkill) currentEnergy = Math.Max(0, currentEnergy - energy);
    }

    public void InitEnergy(int energy) => currentEnergy = energy;

    public void ResetEnergy() => currentEnergy = 0;

    public void ResetMaxEnergy() => currentEnergy = Data.CastEnergy;

    public void CalculateAttackEnergy() => AddEnergy(BattleDamageHelper.CalculateAttackEnergy());

    public void StartMinusCastCost()
    {
        minusCastCostFlag = true;
        MinusCastCostPrepare = false;
        minusCastCostTime = 0;
    }

    public void ClearMinusCastCost()
    {
        minusCastCostFlag = false;
        MinusCastCostPrepare = false;
        minusCastCostTime = 0;
    }

    /// <summary>What casting now would be worth to the automatic caster; 0 or less is not worth it.</summary>
    public float CalculSkillEffectPoints() =>
        skillAction is SkillAttackAction skill ? CountTargets(skill) * GetSkillEffectBasePoint() : 0;

    public float GetSkillEffectBasePoint()
    {
        if (GetCurrentSkill()?.Config is not { } row) return 0;

        // Level 1 earns the bare base: with a base of 10 and 2 per level, level 4 gives 10 + 2 * 3
        // = 16.
        float points = row.SkillBasePoint + row.SkillPointPerLevel * (Data.SkillLevel - 1);
        if (Data.IsCaptain) points *= 1 + (float)Data.TeamBonus;
        if (CurrentHPPercent <= GameConst.HP_Danger && CurrentCastPoint == 1) points *= GameConst.SkillEffectSelfDanger;
        if (skillAction?.IsHealSkill() == true) points *= SkillPointHelper.GetHealActionPoint(this);
        // Value per point spent: 12 is worth 12 at cost 1 but 4 at cost 3.
        return points / CurrentCastPoint;
    }

    int CountTargets(SkillAttackAction skill)
    {
        // Turns the -1 for no target into 0, so that a melee skill counts one target or none.
        if (skill.IsSkillMeleeTarget()) return Math.Max(0, CheckSlotTargetIsInAttackRange());
        return skill.IsRangeAttack ? skill.GetPreRangeAttackCount() : skill.GetPreAttackCount();
    }

    void addCastCost()
    {
        if (Data.IsStrangerMonster) return;

        // Casts in quick succession cost 1, 2, 3 and 3 again; at the top the timer still restarts.
        needCastPoint = Math.Min(CurrentCastPoint + 1, HighestCastPoint);
        StartMinusCastCost();
    }

    void CaucalMinusCastCost()
    {
        if (CurrentCastPoint < 2) return;

        minusCastCostTime += DeltaTime;
        // Once on, the warning stays until the timer is restarted or cleared. With a period of 10
        // it would come on at 7.
        MinusCastCostPrepare |= minusCastCostTime >= GameConst.SkillMinusCostCD - CostWarningTime;
        if (minusCastCostTime >= GameConst.SkillMinusCostCD) DoMinusCastCost();
    }

    void DoMinusCastCost()
    {
        needCastPoint = CurrentCastPoint - 1;
        // Each further point takes a full period of its own, so falling from 3 to 1 takes two.
        if (CurrentCastPoint > 1) StartMinusCastCost();
        else ClearMinusCastCost();
        manager.PlayerController?.UpdateMonsterSkillPointState();
    }
}
