namespace Pembra;

/// <summary>The unit is a statue: it gains no energy, and blows against it are critical ten points more often.</summary>
public class StoneDebuffAction : ControlDebuffAction
{
    readonly StatModify modify = StatModify.Create(ModifyType.MODIFY_ABS, 10);

    protected override void Seize()
    {
        Owner.Stat.HitCritModifer.AddModify(modify);
        Owner.EnergyAddRate = 0;
        Owner.CanDoAction = false;
        Owner.SetMonsterStoneState(true);
        StopAttacks();
    }

    protected override void Release()
    {
        Owner.Stat.HitCritModifer.RemoveModify(modify);
        Owner.EnergyAddRate = 1;
        Owner.SetMonsterStoneState(false);
        ResumeAttacks();
    }
}
