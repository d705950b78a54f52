/*
 * Hooks the strike and the end of the cast to the attack clip, then hits the first unit that the
 * nearest-target strategy found. Execute only reads targets, so a search has to fill the list
 * before it runs.
 */
namespace Pembra;

/// <summary>The plain attack on the nearest enemy.</summary>
public class CommonAttackAction : AttackAction
{
    public CommonAttackAction() => actionType = ActionType.COMMON_ACTION;

    public MonsterComponent? NearestTarget { get; private set; }

    public override void Initialize()
    {
        base.Initialize();
        targetStrategy = TargetStrategyManager.GetNearestTargetStrategy(caster);
        caster.SetCommonAttackAction(this);
        monsterAnim.AddEventListener(MonsterAnimationState.Attack, attackFrame, ActionHandler);
        monsterAnim.AddEventListener(MonsterAnimationState.Attack, MonsterAnimationController.ClipEnd, DoActionCastDone);
    }

    public virtual bool IsHPAttackAction() => false;

    public MonsterComponent? SearchNearestTarget()
    {
        GetCastTargets();
        return NearestTarget = targets.Count > 0 ? targets[0] : null;
    }

    public override void Execute()
    {
        if (targets.Count == 0)
        {
            // No attack starts here, so the cast has to be completed by hand.
            CastComplete();
            return;
        }
        caster.ForwardTarget(targets[0]);
        Attack();
    }
}
