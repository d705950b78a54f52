/*
 * Puts a modifier on its holder's stat under the time type in exValue; TimedBuffAction.LastFor
 * asks the caster's stat for it.
 */
namespace Pembra;

/// <summary>Stretches or shortens the buffs, debuffs or controls that its holder casts.</summary>
public class SkillTimeBuffAction : AttrBuffAction
{
    int timeType;

    public override void OnEnter()
    {
        float value = BuffData.GetValue();
        timeType = (int)BuffData.exValue;
        isDebuff = timeType == TimeModifyType.BUFF ? value <= 0 : value > 0;
        LastFor(IsAura ? Forever : BuffData.time, TimeModifyType.BUFF);
        modify = StatModify.Create(BuffData.isPercent, value);
        Owner.Stat.AddTimeModifyer(timeType, modify);
        // An aura leaves at once but its modifier stays, since OnExit takes back only those of
        // other buffs.
        if (IsAura) Remove();
    }

    public override void OnExit()
    {
        if (!IsAura) Owner.Stat.RemoveTimeModifyer(timeType, modify);
    }
}
