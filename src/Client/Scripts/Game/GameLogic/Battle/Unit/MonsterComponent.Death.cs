/*
 * Takes a unit from its last hit to its removal or its return. Fall, reached from DoMonsterDamage,
 * and ForceDead both go through BeginFall and EndFall; Fall also tells the others, and then either
 * keeps the unit for a respawn or drops its rewards and takes it off the field. When the clip is
 * over, monsterDeathHandler lets the battle end or, if CanRespawn is set, calls RespawnMonster.
 */
namespace Pembra;

// Falling, what a fall leaves behind, and getting up again.
public partial class MonsterComponent
{
    /// <summary>Set by a respawn buff when it hears of this unit's death.</summary>
    public bool CanRespawn { get; set; }
    public float RespanHP { get; set; }

    /// <summary>Falls without a hit: nothing drops and nobody is told but the battle.</summary>
    public void ForceDead()
    {
        BeginFall();
        LeaveField();
        EndFall();
    }

    /// <summary>A raid boss takes its followers with it.</summary>
    public virtual void CheckRaidBossDead()
    {
        if (!IsRaidBoss) return;

        foreach (var follower in MonsterManager.Instance.GetMonsterList(BattleSide.RIGHT, doTarget: false))
        {
            // ForceDead doesn't come back to this method, so one fall can't set off another round.
            if (follower != this && !follower.Dead) follower.ForceDead();
        }
    }

    public virtual void ShowDeadEffect() => SetMonsterActive(false);

    /// <summary>The end of the fall's clip; only now may the battle end.</summary>
    public void monsterDeathHandler()
    {
        // A unit that will get up doesn't end the battle. While the battle's flag is up, the check
        // is left to the unit that carries the flag itself; otherwise whichever unit finishes its
        // fall makes it.
        if (!CanRespawn && (LastDeadFlag || !manager.LastDeadFlag))
        {
            MonsterManager.Instance.CheckBattleIsEnd(Side);
            LastDeadFlag = manager.LastDeadFlag = false;
        }
        // Hides the unit before the respawn, which shows it again; the other way round it would
        // stay hidden.
        ShowDeadEffect();
        MonsterDiedAction?.Invoke();
        if (CanRespawn) RespawnMonster();
    }

    public void RespawnMonster()
    {
        Dead = false;
        CanTarget = true;
        currentAction = null;
        // The fraction is cut off, but at least 1 HP is left: 0.6 gives 1, 250.7 gives 250.
        currentHP = Math.Max(1, (int)RespanHP);
        SetMonsterActive(true);
        if (isMoveIn || isMoveOut) SetMoveState(); // the others set off while it lay
        else SetStandBy();
        // Also clears CanRespawn, so this return is used up and the next death is final unless the
        // flag is set again.
        ResetInitAttack();
        ResetEnergy();
        RaiseHpChange(isDead: false);
    }

    public void MonsterDeadActionHandler(string casterKey, MonsterComponent target)
    {
        // The fallen unit is marked Dead before the news goes out, so it passes over its own death
        // here.
        if (Dead) return;

        if (Key == casterKey) AddEnergy(BattleDamageHelper.CalculateDeadEnergy());
        EndBuffs(buff => buff.CasterKey == target.Key && buff.DeathClear && !buff.IsRespawnAura());
    }

    public void AddPVPMonsterDeadEnergy()
    {
        if (!IsPVPFlag) return;

        var defenders = MonsterManager.Instance.RightMonsters.Values;
        // The right side's units share the amount whichever side lost the unit; the side of the
        // fallen decides which amount it is. With nobody left the loop doesn't run, so there is no
        // division by zero.
        foreach (var unit in defenders) unit.AddEnergy((IsEnemy ? GameConst.PVPDeadEnergy : GameConst.PVPKillEnergy) / defenders.Count);
    }

    public void DropSkillPoint(bool initWave)
    {
        if (BattleManager.playType == PlayType.ENERGY) return;

        SkillPointDroper.CreateMonsterDroper(GetAttachPoint(AttachmentPoint.Attach_Center),
            GetAttachPoint(AttachmentPoint.Attach_FOOT), initWave);
    }

    void Fall(DamageData hit, int damage, bool wasUnhurt)
    {
        // Comes while the boss isn't marked Dead yet, so its followers leave the field before it
        // does.
        CheckRaidBossDead();
        BeginFall();
        PostDamageData(damage);
        if (wasUnhurt && IsEnemy && !hit.isSkillAttack)
            AchievementManager.GetAchievement(AchievementClient.BattleKillFullHPEnemy)?.TriggerFix(true);

        // Only after this is it known whether the unit gets up again.
        NotificationCenter.RaiseMonsterDead(hit.CasterKey, this);
        // The unit stays in the battle without rewards or removal, but can't be targeted until
        // RespawnMonster allows it again.
        if (CanRespawn) CanTarget = false;
        else
        {
            DropRewards(hit, damage);
            if (IsPVPFlag) PVPManager.Instance.AddMonsterDeadLog(manager.GetBattleTime(), this);
            LeaveField();
        }
        EndFall();
        AddPVPMonsterDeadEnergy();
        MonsterManager.Instance.CheckMonsterMoveOut(Side);
    }

    void DropRewards(DamageData hit, int damage)
    {
        if (LeavesSkillPoint(hit, damage)) DropSkillPoint(initWave: false);
        if (IsEnemy)
            NotificationCenter.RaiseBattleDropReward(this, hit.CasterKey, hit.isSkillAttack, GetAttachPoint(AttachmentPoint.Attach_Center));
    }

    bool LeavesSkillPoint(DamageData hit, int damage)
    {
        // Outside PVP a fallen unit of the player's side leaves a point each time; in PVP chance
        // decides for both what it leaves and whether.
        if (!IsEnemy) return !IsPVPFlag || RandomUtil.Percent(GameConst.PVPDeadPointDropRate);
        // Made a float before the division, or the share would be cut to a whole number: 300
        // damage on 1000 HP gives 0.3.
        float damageShare = (float)Math.Abs(damage) / MaxHP;
        return SkillPointHelper.MonsterDeadCanDropSkillPoint(hit.CasterRarity - Data.Rarity, damageShare, hit.isSkillAttack);
    }

    void BeginFall()
    {
        // Must come before the rest: a frozen controller refuses to play the fall's clip, and
        // SetMonsterFrozen does nothing once Dead is set.
        if (IsFrozen) SetMonsterFrozen(false);
        Enter(MonsterActionState.Dead_Action, MonsterAnimationState.Dead);
        currentHP = 0;
        Dead = true;
        ModelComponent.SetMonsterHitColor();
    }

    void LeaveField()
    {
        DisposeHpBar();
        MonsterManager.Instance.RemoveMonster(this);
        NotificationCenter.RaiseCheckBattleEnd();
    }

    void EndFall()
    {
        FreeBoundaryMeleeTarget();
        CastSkillDeadHandler();
        ClearBuffs();
        attackSlots.Clear();
    }
}
