namespace Pembra;

// The common attack and its timer, which runs from the end of the last attack.
public partial class MonsterComponent
{
    public void SetCommonAttackAction(CommonAttackAction action)
    {
        commonAction = action;
        action.AddCastActionCompleteCallback(CastCommonActionComplete);
    }

    public void CastCommonAction(ActionData? action)
    {
        if (!CanAction || !CommonActionEnabled || commonAction == null) return;
        if ((isMeleeAttack ? GetMomerTarget() : GetRangeTarget()) is not { } target) return;

        currentState = MonsterActionState.Cast_Action;
        currentAction = commonAction;
        commonAction.CastAction(target);
    }

    public void CastCommonActionComplete()
    {
        currentAction = null;
        if (!CommonActionEnabled || currentState != MonsterActionState.Cast_Action) return;

        SetActionState();
        ResetCommonAttack();
    }

    public void DisableCommonAction()
    {
        CommonActionEnabled = false;
        ResetCommonAttack();
        if (currentAction == null || currentAction != commonAction) return;

        InterruptCurrentAction();
        if (currentState == MonsterActionState.Cast_Action) SetStandBy();
    }

    public void EnableCommonAction()
    {
        CommonActionEnabled = true;
        ResetCommonAttack();
    }

    public void ResetCommonAttack() => nextAttackTime = 0;

    /// <summary>The first attack comes after one to two seconds, so that a row doesn't strike as one.</summary>
    public void ResetInitAttack()
    {
        CanRespawn = false;
        nextAttackTime = attackSpeed - RandomUtil.Range(1f, 2f);
    }

    /// <summary>Follows the speed stat: the interval exactly, the clips and the walk in three steps each way.</summary>
    public void ChangeSpeed()
    {
        if (manager.BattleEndFlag) return;

        float haste = Math.Clamp(Stat.SpeedModifer.GetModifyPercent(), -1, 1);
        float interval = Data.Speed;
        attackSpeed = haste >= 0 ? interval - interval * haste / 2 : interval * (1 - haste);
        float tier = MathF.Abs(haste) switch { < 0.3f => 0.2f, < 0.6f => 0.3f, _ => 0.4f };
        MonsterSpeedPercent = haste >= 0 ? tier : -tier;
        anim.ChangeAttackSpeed(MonsterSpeedPercent);
    }

    /// <summary>For test battles: it never attacks by itself.</summary>
    public void ChangeAttackSpeed()
    {
        attackSpeed = 9_000_000;
        nextAttackTime = 0;
    }

    public void SetAttackTarget(MonsterComponent? unit)
    {
        if (currentAction == commonAction) commonAction?.DoChangeTarget();
    }
}
