namespace Pembra;

/// <summary>Takes a unit out of the fight for the seconds of its first number. A unit bears one at most.</summary>
public class ControlDebuffAction : TimedBuffAction
{
    VisualEffectComponent? DebuffView;

    /// <summary>What immunity and resistance guard against: the controls, poison and burn.</summary>
    public static bool IsControlType(DelayEffectType type) =>
        type is DelayEffectType.POISON or DelayEffectType.BURN || GetControlDebuffLevel(type) > 0;

    public static bool IsControlType(int type) => IsControlType((DelayEffectType)type);

    /// <summary>A control gives way only to one of its own level or above.</summary>
    public static int GetControlDebuffLevel(DelayEffectType type) => type switch
    {
        DelayEffectType.STUN or DelayEffectType.SILENCE or DelayEffectType.SLEEP or DelayEffectType.NUMB => 1,
        DelayEffectType.FROZEN or DelayEffectType.STONE => 2,
        DelayEffectType.DISAPPEAR => 3,
        _ => 0,
    };

    public override bool IsControlDebuff() => true;

    public override bool IsDebuff() => true;

    public override bool CanNotEarse() => false;

    public sealed override void OnEnter()
    {
        DebuffView = CreateDebuffObject();
        BuffData.timeBase = true;
        LastFor(MathF.Max(0, BuffData.GetValue()), TimeModifyType.CONTROL);
        Seize();
    }

    public sealed override void OnExit()
    {
        ClearDebuffView();
        if (!IsTornDown) Release();
    }

    public void ClearDebuffView() => FinishView(ref DebuffView);

    protected virtual void Seize() { }

    protected virtual void Release() { }

    protected void StopAttacks()
    {
        Owner.DisableCommonAction();
        Owner.DisableSkillAction();
    }

    /// <summary>One that has fallen stays down, and one that is leaving the field walks on.</summary>
    protected void ResumeAttacks(bool fromDaze = false)
    {
        Owner.CanDoAction = true;
        Owner.EnableCommonAction();
        Owner.EnableSkillAction();
        if (Owner.Dead) return;

        if (Owner.InBattle) Owner.SetActionState();
        if (fromDaze)
            Owner.Play(Owner.CurrentState == MonsterActionState.Move_Action ? MonsterAnimationState.Move : MonsterAnimationState.Idle);
    }

    protected void Daze()
    {
        Owner.CanDoAction = false;
        StopAttacks();
        if (Owner.MonsterAnim.CurrentAnimState != MonsterAnimationState.Stun) Owner.Play(MonsterAnimationState.Stun);
    }
}
