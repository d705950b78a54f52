/*
 * Freezes its unit in Seize and undoes that in Release, which the base class skips when the unit
 * itself is torn down.
 */
namespace Pembra;

/// <summary>The unit stands in ice and takes a tenth more damage.</summary>
public class FrozenDebuffAction : ControlDebuffAction
{
    /// <summary>
    /// Held in a field because Release must hand back what Seize added.
    /// </summary>
    readonly StatModify modify = StatModify.Create(ModifyType.MOFIFY_PERCENT, 10);

    protected override void Seize()
    {
        Owner.Stat.ShieldModifer.AddModify(modify);
        Owner.CanDoAction = false;
        Owner.Play(MonsterAnimationState.Idle);
        Owner.SetMonsterFrozen(true);
        StopAttacks();
    }

    protected override void Release()
    {
        Owner.Stat.ShieldModifer.RemoveModify(modify);
        Owner.SetMonsterFrozen(false);
        ResumeAttacks();
    }
}
