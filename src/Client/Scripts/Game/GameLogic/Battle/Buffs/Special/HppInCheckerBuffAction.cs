namespace Pembra;

/// <summary>HPP_IN&lt;lowest, highest&gt;: its effects hold while the unit's HP, in percent, lies between the two.</summary>
public class HppInCheckerBuffAction : CheckerApplyBuffAction
{
    public override void OnEnter() => Owner.MonsterHpChange += OnMonsterHpChange;

    public override void OnExit() => Owner.MonsterHpChange -= OnMonsterHpChange;

    public void OnMonsterHpChange()
    {
        if (isRemoved) return;

        float percent = Owner.CurrentHPPercent * 100;
        if (percent >= BuffData.baseValue && percent <= BuffData.lvValue) ApplyBuff();
        else RemoveBuff();
    }
}
