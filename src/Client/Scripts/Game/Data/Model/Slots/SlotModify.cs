namespace Pembra;

/// <summary>What a filled slot gives its owner in a fight, written as an effect text.</summary>
public class AbilitySlotData
{
    public required string DelayEffect { get; init; }
    public bool IsSameType { get; init; }
}

/// <summary>One effect of a slot; those that change the owner's own numbers carry a modifier for the screens.</summary>
public class SlotModify
{
    public StatModify? modify;
    public DelayEffectType type;
    public required AbilitySlotData abilityData;

    public static SlotModify CreateModify(string item, bool sameType)
    {
        var effect = EffectTypeItemData.parseItem(item);
        effect.SetDelayItemType();
        var ability = new AbilitySlotData { DelayEffect = item, IsSameType = sameType };
        var result = new SlotModify { type = (DelayEffectType)effect.type, abilityData = ability };
        if (result.type is DelayEffectType.ATK or DelayEffectType.HP or DelayEffectType.SKILL_ATK or DelayEffectType.NORM_ATK)
            result.modify = StatModify.Create(effect.isPercent, SlotConfigDescData.WithSameTypeBonus(effect.GetValue(), sameType));
        return result;
    }
}
