/*
 * Changes how a unit looks and stops or restarts its parts to match the battle. The highlight
 * works over the whole field: HightLightSkillCaster hides the bars and darkens each unit in
 * MonsterManager, then colours the caster, and ResetMonstersColor undoes it. Both the skill
 * explanation and the casting cut-in use that pair, told apart by inSkillTip. The glow is separate
 * state: SetLoopBrightness switches it on, StepBrightness swings brightNess, and ResetBrightness
 * ends it.
 */
namespace Pembra;

// How the unit shows itself: clips, size, glow, the selection ring and the victory pose.
public partial class MonsterComponent
{
    public void SetMonsterActive(bool active) => Node.SetActive(active);

    /// <param name="lscale">0.5 makes it half as large again.</param>
    public void AddMonsterScale(float lscale)
    {
        // Factors multiply and stay: 0.5 twice gives 2.25 times the size, and 0.5 followed by -0.5
        // gives 0.75, not 1.
        monsterScale *= 1 + lscale;
        Model.Scale = monsterScale;
    }

    public Vector3 GetAttackPoint(EffectAttachPoint point) => Spot.Position + Vector3.UnitY * point switch
    {
        EffectAttachPoint.CENTER => 0.4f,
        EffectAttachPoint.HEAD => 1,
        EffectAttachPoint.HEAD_UP => 1.8f,
        _ => 0,
    };

    public Vector3 GetAttachPoint(AttachmentPoint point)
    {
        Spot.Hold();
        return ModelComponent.GetAttachPosition(point);
    }

    public Vector3 GetProjectileAttackPoint(AttachmentPoint point) => GetAttachPoint(point);

    public void Play(MonsterAnimationState state)
    {
        // A dead or frozen unit keeps the clip it has, so callers need not check first.
        if (!Dead && !IsFrozen) anim.Play(state);
    }

    public virtual void PlayHit()
    {
        if (!Dead && !IsFrozen) anim.PlayHit();
    }

    public void ForwardPlayer()
    {
        Node.Forward = -Vector3.UnitZ;
        Model.LocalAngles = new(-10, 20, 0);
    }

    public void WinBattle()
    {
        hpBar?.HideBar();
        IsEnabled = false;
        ModelComponent.ClearVFX();
        ForwardPlayer();
        Spot.Cheer();
        ClearBuffs();
        // Play still makes its own check, so a unit that is dead or frozen at this point turns to
        // the player without the Win clip.
        Play(MonsterAnimationState.Win);
    }

    /// <summary>It stands at ease, rid of all effects.</summary>
    public void StopFighting()
    {
        hpBar?.HideBar();
        InterruptCurrentAction();
        PlayMonsterLogic(false);
        ModelComponent.ClearVFX();
        ClearBuffs();
        ResetBrightness();
        ModelComponent.ResetMonsterColor();
        SetStandBy();
    }

    /// <summary>Slow motion for this unit alone.</summary>
    public void ChangeForceSpeed(float speed)
    {
        // Reaches the components under Node at the time of the call; one added later is not told.
        foreach (var part in Node.GetAllInChildren<BaseComponent>()) part.ChangeBattleSpeed(speed);
    }

    public void PlayMonsterLogic(bool value)
    {
        foreach (var action in Node.GetAllInChildren<AttackAction>()) action.IsEnabled = value;
    }

    public void ClickMonster()
    {
        if (manager.BattleLocked) return;

        foreach (var unit in MonsterManager.Instance.Monsters.Values)
        {
            // A click on the unit that already has the ring takes it away, as Selected toggles,
            // but the order to attack it below is given all the same.
            if (unit == this) Selected();
            else unit.UnSelected();
        }
        foreach (var unit in MonsterManager.Instance.LeftMonsters.Values) unit.SetAttackTarget(this);
    }

    /// <summary>Shows the ring, or takes it away when it is there.</summary>
    public void Selected()
    {
        if (selectedEffect != null) UnSelected();
        else selectedEffect = Assets.Load<Template>("VFX/SelectState")?.Instantiate(Spot.Node);
    }

    public void UnSelected()
    {
        selectedEffect?.Destroy();
        // Selected reads this field to decide between showing and removing, so it must be emptied
        // along with the effect.
        selectedEffect = null;
    }

    public virtual void DrawDebug()
    {
        info = Template.Load("UI/Battle/BuffDebugInfo").Instantiate<BuffDebugInfo>();
        info.Info.text = Data.DescId;
        BattleUIHelper.AddTipsToUI(info.Node, GetAttachPoint(AttachmentPoint.Attach_Center));
    }

    public void SetLoopBrightness()
    {
        canLoopBrightness = true;
        brightNess = 1;
    }

    public void ResetBrightness()
    {
        canLoopBrightness = false;
        ModelComponent.ResetMonsterBrightness();
    }

    public void SetDamageColor()
    {
        if (!IsStoneState) ModelComponent.SetDamageColor();
    }

    /// <summary>Lights this unit and dims the others while its skill is explained.</summary>
    public void ShowHighLight()
    {
        HightLightSkillCaster(inSkillTip: true);
        SetLoopBrightness();
    }

    public void HideHighLight()
    {
        ResetBrightness();
        ResetMonstersColor(inSkillTip: true);
    }

    public void HideSkillHpBar()
    {
        // The |= keeps the memory through a second hide: the bar is hidden by then, and a plain
        // assignment would forget that it had been showing.
        skillbarShowed |= hpBar?.isShow == true;
        hpBar?.HideBar();
    }

    public void ShowSkillHpBar()
    {
        // A bar that was not showing before the highlight stays hidden after it.
        if (skillbarShowed) hpBar?.ShowBar(false);
        skillbarShowed = false;
    }

    static void ResetMonstersColor(bool inSkillTip)
    {
        foreach (var unit in MonsterManager.Instance.Monsters.Values)
        {
            if (inSkillTip) unit.ModelComponent.IsInSkillTipMode = false;
            unit.ShowSkillHpBar();
            if (!unit.IsStoneState) unit.ModelComponent.ResetMonsterColor();
        }
        manager.battleBGController.SetBattleBGColor(0);
    }

    void HightLightSkillCaster(bool inSkillTip)
    {
        foreach (var unit in MonsterManager.Instance.Monsters.Values)
        {
            if (inSkillTip) unit.ModelComponent.IsInSkillTipMode = true;
            unit.HideSkillHpBar();
            unit.ModelComponent.SetMonsterDark();
        }
        // Must follow the loop, which darkens the caster too.
        ModelComponent.SetMonsterHitColor();
        manager.battleBGController.SetBattleBGColor(0.5f);
    }

    void StepBrightness()
    {
        brightNess += brightStep * Clock.Thirtieths;
        // The sign is set by the limit passed, not flipped, so a value still above 1.1 on the next
        // step, say 1.12 then 1.11, keeps falling instead of turning back. The value can overshoot
        // either limit by a step.
        if (brightNess > 1.1f) brightStep = -MathF.Abs(brightStep);
        else if (brightNess <= 0.6f) brightStep = MathF.Abs(brightStep);
        ModelComponent.SetMonsterBrightness(brightNess);
    }
}
