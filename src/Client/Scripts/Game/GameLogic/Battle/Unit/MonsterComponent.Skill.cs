/*
 * Carries a skill from the decision to cast through to the return to fighting. CastSkillAction
 * charges the cost, then either starts the skill at once or shows a cut-in, whose callback
 * PostSplashAction starts it. The action reports back through the two callbacks set in
 * SetSkillAttackAction: CastInitAttackEffectHandler at the attack moment and
 * CastSkillActionComplete at the end. While skillEffectFlag is set, a cut-in holds the battle;
 * clearing it makes the release happen once. interuptActionBySkill remembers a common attack that
 * the skill cut short, so that it can be taken up again.
 */
namespace Pembra;

// Casting. A player's skill stops and locks the battle from its cut-in to its attack moment; every way out releases it.
public partial class MonsterComponent
{
    const float ShortCutInTime = 0.25f;

    public bool HasSkill => skillAction != null;
    public bool IsSkillAnimPlaying => anim.CurrentAnimState == MonsterAnimationState.SpecialAttack;
    public bool CanCastSkill => IsSkillReady && currentEnergy >= Data.CastEnergy;
    public bool CanClickCastSkill => !Dead && !IsSkillAnimPlaying && isInBattle;
    public bool IsPlayerCastSkill => HasSkill && !IsEnemy && currentAction == skillAction;

    /// <summary>
    /// The conditions shared by both ways of paying; CanCastSkill adds energy and CanCastPointSkill
    /// adds points.
    /// </summary>
    bool IsSkillReady => HasSkill && SkillActionEnabled && CanClickCastSkill && currentState != MonsterActionState.Cast_SkillAction;

    public virtual SkillModel? GetCurrentSkill() => Data.Skill;

    /// <summary>
    /// A cost of 3 is refused with 2 points in hand, and also with 5 points when the rules allow at
    /// most 2.
    /// </summary>
    public bool CanCastPointSkill(int skillPoints) =>
        IsSkillReady && skillPoints >= CurrentCastPoint && CurrentCastPoint <= manager.Rules.MostCastPoints;

    /// <summary>1 when its target is within a melee skill's reach, 0 when not, -1 without a target.</summary>
    public int CheckSlotTargetIsInAttackRange()
    {
        if (LiveTarget is not { } target) return -1;
        // Distance matters to a melee unit alone; a ranged one gets 1 for whatever live target it
        // has.
        bool isInReach = !isMeleeAttack || Vector3.Distance(target.Position, Position) <= multiRange;
        return isInReach ? 1 : 0;
    }

    public void SetSkillAttackAction(AttackAction action)
    {
        skillAction = action;
        action.AddCastActionCompleteCallback(CastSkillActionComplete);
        action.AddCastAttackEffectCallback(CastInitAttackEffectHandler);
    }

    public void CastAutoSkillAction() => CastSkillAction(null);

    public void CastPlayerSkillAction()
    {
        if (CanCastSkill) CastSkillAction(null);
    }

    public void CastBossSkill()
    {
        if (IsDreamBattleBoss) CastSkillAction(null);
    }

    public void CastSkillAction(ActionData? action)
    {
        // Read before addCastCost raises it: a first cast at cost 1 spends 1 point, and 2 is the
        // price of the next.
        int cost = CurrentCastPoint;
        currentState = MonsterActionState.Cast_SkillAction;
        addCastCost();
        manager.UseSkillPoint(cost, Side);
        // Each cast makes an enemy's next one dearer until the maximum: with a step of 5 and a
        // maximum of 100, 90 becomes 95, then 100, and stays there.
        if (IsEnemy && BattleManager.playType == PlayType.POINT_ENERGY)
            Data.CastEnergy = Data.CastEnergy < Data.Config.MaxEnergy ? Data.CastEnergy + Data.Config.AddEnergy : Data.Config.MaxEnergy;

        // These casts have no cut-in, so they neither stop nor lock the battle.
        if (IsEnemy || !HasSkill || manager.testVFXFlag)
        {
            CastSkillActionImpl();
            return;
        }
        if (manager.GetSpeedType() == SpeedType.SPEEDX4 || manager.Rules.CastsByItself) ShowHighSpeedAction();
        else ShowSplashAction();
        AchievementManager.GetAchievement(AchievementClient.BattleNoSkillWin)?.TriggerFix(false);
        (AchievementManager.GetAchievement(AchievementClient.BattleSameSkill) as AchievementBattleSameSkill)?.TriggerSkill(Data.DescId);
    }

    /// <summary>The skill's attack moment: the battle goes on.</summary>
    public void CastInitAttackEffectHandler()
    {
        ClearSplash();
        // Without a cut-in of its own, or after it has been released, the unit must not resume a
        // battle that something else has stopped.
        if (!skillEffectFlag) return;

        skillEffectFlag = false;
        DoForcePlay(false);
        ResetBrightness();
        ResetMonstersColor(inSkillTip: false);
        if (manager.IsBattleEnd || manager.LastDeadFlag) return; // the battle's end has taken over the pause and the lock

        manager.ResumeBattle();
        manager.BattleLocked = isMoveOut;
    }

    public void CastSkillActionComplete()
    {
        currentAction = null;
        SwellTo(1, 0.1f);
        // The cast had set the energy to 0; an interrupted one gets it back in full.
        if (currentState == MonsterActionState.Interrupt_Damage_Action) ResetMaxEnergy();
        // A unit that has left the casting state meanwhile, to walk out for example, keeps its new
        // state.
        if (currentState != MonsterActionState.Cast_SkillAction) return;

        SetActionState();
        bool resumesAttack = interuptActionBySkill;
        // Cleared before the common attack starts, so that the mark cannot carry over into a later
        // cast.
        interuptActionBySkill = false;
        if (resumesAttack) CastCommonAction(null);
    }

    /// <summary>Ends whatever the unit was casting when it fell, a cut-in too.</summary>
    public void CastSkillDeadHandler()
    {
        // Cleared ahead of the interruption: if that leads to CastSkillActionComplete, the fallen
        // unit must not take up its common attack again.
        interuptActionBySkill = false;
        ClearLockEnemySkill(canCast: false);
        InterruptCurrentAction();
        // During the cut-in the skill is not yet the current action, so interrupting alone would
        // leave the battle stopped.
        if (skillEffectFlag) AbandonCutIn();
    }

    public void DisableSkillAction()
    {
        ClearLockEnemySkill(canCast: false);
        SkillActionEnabled = false;
        // The null check matters for a unit without a skill: when idle, both fields are null and
        // would compare as equal.
        if (currentAction == null || currentAction != skillAction) return;

        interuptActionBySkill = false;
        InterruptCurrentAction();
        SetStandBy();
    }

    public void EnableSkillAction() => SkillActionEnabled = true;

    void ShowSplashAction()
    {
        PreSplashAction(useSplash: true);
        ClearSplash();
        currentSplash = SplashActionUI.Create();
        currentSplash.StartSplash(this, () => PostSplashAction(useSplash: true));
    }

    void ShowHighSpeedAction()
    {
        PreSplashAction(useSplash: false);
        MusicManager.PlayMonsterVoice(Data.DescId, MonsterVoiceType.Skill, null);
        HideSplashActionUI.Create().StartSplash(ShortCutInTime, () => PostSplashAction(useSplash: false));
    }

    void PreSplashAction(bool useSplash)
    {
        // What is held from here on is let go in CastInitAttackEffectHandler, which does so only
        // while this flag is set.
        skillEffectFlag = true;
        manager.StopBattle();
        manager.BattleLocked = true;
        ResetEnergy();
        HightLightSkillCaster(inSkillTip: false);
        SetLoopBrightness();
        if (useSplash) manager.LookAtMonster(this, null);
        DamageLabel.HideAllDamage();
    }

    void PostSplashAction(bool useSplash)
    {
        // The callback comes later: the unit may be gone by now, or its fall may have released the
        // battle already.
        if (!this.IsAlive() || !skillEffectFlag) return;

        // A shot that left in the cut-in's first frame flies on, and may have silenced or frozen the caster, or ended the wave.
        if (!SkillActionEnabled || IsFrozen || isMoveOut)
        {
            AbandonCutIn();
            return;
        }
        if (useSplash) manager.LookAtCenter();
        // Set again because the state may have changed during the cut-in, and
        // CastSkillActionComplete returns to the fight from this state alone.
        currentState = MonsterActionState.Cast_SkillAction;
        // Comes before the cast because the attack moment switches it off; the other way round, a
        // skill that strikes at once would leave it on.
        DoForcePlay(true);
        CastSkillActionImpl();
        foreach (var target in skillAction?.ActionTargets ?? [])
        {
            if (!target.IsStoneState) target.ModelComponent.SetMonsterHitColor();
        }
    }

    void AbandonCutIn()
    {
        manager.LookAtCenter();
        CastInitAttackEffectHandler();
        if (currentState == MonsterActionState.Cast_SkillAction) SetActionState();
    }

    void CastSkillActionImpl()
    {
        // Noted while currentAction still points to the common attack, before it is interrupted.
        interuptActionBySkill |= currentAction != null && currentAction == commonAction;
        if (currentAction != skillAction) InterruptCurrentAction();
        currentAction = skillAction;
        SwellTo(1.1f, 0.15f);
        ResetEnergy();
        if (skillAction == null)
        {
            // No action exists to call back, so both steps are run by hand to release the battle
            // and end the cast.
            CastInitAttackEffectHandler();
            CastSkillActionComplete();
        }
        else if (skillAction.IsSkillMeleeTarget()) skillAction.CastAction(CheckSlotTargetIsInAttackRange() == 1 ? Target : null);
        else skillAction.CastAction();
    }

    void SwellTo(float scale, float seconds)
    {
        // Stops a growth still running, or it would go on changing the scale against the new one.
        swelling?.Kill();
        swelling = Node.TweenScale(scale, seconds);
    }

    void DoForcePlay(bool force)
    {
        foreach (var part in Node.GetAllInChildren<ILogicUpdateComponent>()) part.DoForceUpdate(force);
    }

    void ClearSplash()
    {
        if (currentSplash.IsAlive()) currentSplash.Node.Destroy();
        currentSplash = null;
    }
}
