/*
 * Decides in each update whether the unit's skill is due. UpdateEnemySkill first moves the warning
 * on, then takes one path: the dream boss's, the clock's or the energy's. The last two ask
 * CanCastEnemySkill, which starts a warning and gives leave once it has run out, and then
 * CheckAutoCastSkill, which looks at the reach and casts. The state, the lock time and the prepare
 * effect change together in LockEnemySkill and ClearLockEnemySkill.
 */
namespace Pembra;

// When an enemy casts: by energy, a boss by its clock, and always after a warning.
public partial class MonsterComponent
{
    /// <summary>
    /// Goes from Prepare to Lock when a cast is wanted, to Cast after the lock time, and back to
    /// Prepare when the leave is used.
    /// </summary>
    enum EnemySkillState { Prepare, Lock, Cast }

    const float enemySkillTotalLockTime = 2;

    /// <summary>It casts by itself when its energy is full.</summary>
    public bool AutoCastSkill { get; set; } = true;
    public bool IsDreamBattleBoss { get; private set; }

    public void SetDreamBattleBossState(float skillCD, float percent)
    {
        skillCoolDown = skillCD;
        dreamBossHpPercent = percent;
        IsDreamBattleBoss = true;
        nextSkillAttackTime = 0;
    }

    /// <summary>
    /// The order matters: CanCastEnemySkill starts or uses up a warning, so it is asked after the
    /// plain conditions and before the cast.
    /// </summary>
    public virtual bool CheckAutoCastEnergySkill() => AutoCastSkill && CanCastSkill && CanCastEnemySkill() && CheckAutoCastSkill();

    public virtual bool CheckAutoCastTimeSkill()
    {
        if (!IsSkillReady) return false;
        nextSkillAttackTime += DeltaTime;
        // The clock runs on during the warning. With a cooldown of 10 s an enemy starts its
        // warning at 10 s and can cast at about 12 s, and then the clock starts again from 0.
        if (nextSkillAttackTime < skillCoolDown || !CanCastEnemySkill() || !CheckAutoCastSkill()) return false;

        nextSkillAttackTime = 0;
        return true;
    }

    /// <summary>The dream's boss doesn't cast here: when it is hurt or its time has come, it hands over to its scene.</summary>
    public virtual bool CheckDreamBossCastTimeSkill()
    {
        // Once the handover has set dreamBossCastOnce, no second one follows while it stays set.
        if (!HasSkill || !SkillActionEnabled || IsSkillAnimPlaying || dreamBossCastOnce) return false;

        nextSkillAttackTime += DeltaTime;
        // Both sides are fractions of full HP, so 0.5 means below half.
        bool isDue = CurrentHPPercent < dreamBossHpPercent || nextSkillAttackTime >= skillCoolDown;
        if (!isDue || !CheckAutoCastSkill()) return false;

        waitForBossDrama();
        return true;
    }

    public virtual bool CheckAutoCastSkill()
    {
        if (skillAction?.IsSkillMeleeTarget() == true)
        {
            if (isMeleeAttack && currentState == MonsterActionState.Move_Action) return false;

            int reach = CheckSlotTargetIsInAttackRange();
            // Looks for another target now, but the cast has to wait for a later check, as the
            // reach just measured is still below 1.
            if (reach < 0 && CanAction) SearchNearestTarget();
            if (reach < 1) return false;
        }
        // For the dream's boss the true result means no more than that it could cast; the caller
        // then starts the drama.
        if (!IsDreamBattleBoss) CastSkillAction(null);
        return true;
    }

    public void LockEnemySkill()
    {
        enemySkillState = EnemySkillState.Lock;
        enemySkillLockTime = 0;
        CreateSkillPrepareEffect();
    }

    public void ClearLockEnemySkill(bool canCast)
    {
        // Without leave to cast, the state falls back to Prepare and the next attempt needs a
        // whole new warning.
        enemySkillState = canCast ? EnemySkillState.Cast : EnemySkillState.Prepare;
        enemySkillLockTime = 0;
        ClearSkillPrepareEffect();
    }

    public void CreateSkillPrepareEffect()
    {
        if (prepareEffect != null) return;

        prepareEffect = Model.Add<MonsterSkillPrepareEffect>();
        prepareEffect.StartPrepareEffect();
    }

    public void ClearSkillPrepareEffect()
    {
        prepareEffect?.EndPrepareEffect();
        prepareEffect = null;
    }

    // True when it cast.
    bool UpdateEnemySkill()
    {
        if (enemySkillState == EnemySkillState.Lock)
        {
            enemySkillLockTime += DeltaTime;
            // Done before the checks below, so that a warning which ends in this update can lead
            // to a cast in the same one.
            if (enemySkillLockTime >= enemySkillTotalLockTime) ClearLockEnemySkill(canCast: true);
        }

        // Asked before the play type, so that the dream's boss doesn't come to the paths that cast
        // directly.
        if (IsDreamBattleBoss) return CheckDreamBossCastTimeSkill();
        if (IsRaidBoss || BattleManager.playType == PlayType.POINT_TIME) return CheckAutoCastTimeSkill();

        return BattleManager.playType == PlayType.POINT_ENERGY && CheckAutoCastEnergySkill();
    }

    // Starts the warning when there has been none yet.
    bool CanCastEnemySkill()
    {
        if (!IsEnemy) return true;

        bool warned = enemySkillState == EnemySkillState.Cast;
        // The leave holds for one attempt, even if CheckAutoCastSkill then finds no one within
        // reach.
        if (warned) enemySkillState = EnemySkillState.Prepare;
        else if (enemySkillState == EnemySkillState.Prepare) LockEnemySkill();
        return warned;
    }

    void waitForBossDrama()
    {
        dreamBossCastOnce = true;
        nextSkillAttackTime = 0;
        manager.GetDreamBattle()?.WaitForBossDrama();
    }
}
