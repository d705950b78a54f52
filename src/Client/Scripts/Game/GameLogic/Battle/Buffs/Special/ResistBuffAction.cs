namespace Pembra;

/// <summary>RESIST&lt;type, percent, percent a level, seconds&gt;: unlike immunities, resistances add up.</summary>
public class ResistBuffAction : TimedBuffAction
{
    int resistID;
    float resisData;

    public static bool IsResistDebuff(DelayEffectType type) => ControlDebuffAction.IsControlType(type);

    /// <summary>In a duel, lowered stats can be resisted too.</summary>
    public static bool IsPVPResistDebuff(EffectTypeItemData item) =>
        IsResistDebuff((DelayEffectType)item.type) || (AttrBuffAction.CheckAttrBuff((DelayEffectType)item.type) && item.GetValue() < 0);

    public override bool CanCrossWave() => true;

    public override void OnEnter()
    {
        duration = IsAura || BuffData.exValue == 0 ? Forever : BuffData.exValue;
        resistID = (int)BuffData.baseValue;
        resisData = BuffData.Get2ndValue();
        Owner.AddResistData(resistID, resisData);
    }

    public override void OnExit()
    {
        if (duration != Forever) Owner.RemoveResistData(resistID, resisData);
    }
}
