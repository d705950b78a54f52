namespace Pembra;

/// <summary>An entanglement row that works in a slot: its description and its share of the owner's strength.</summary>
public record SlotConfigDescData(MonsterEntanglementConfig config, bool IsSame)
{
    public static float GetSlotSameTypeRate() => 1 + GameConst.MonsterSlotSameTypeRate;

    public static float WithSameTypeBonus(float value, bool sameType) => sameType ? value * GetSlotSameTypeRate() : value;

    public float GetSlotSTRData(bool isPercent) => WithSameTypeBonus(isPercent ? (float)config.StrPercentage : config.Str, IsSame);

    public string GetSlotDesc()
    {
        var effect = EffectTypeItemData.parseItem(config.DelayEffect);
        string value = SkillModel.Plain(WithSameTypeBonus(effect.GetValue(), IsSame));
        return LocManager.MonsterSlotDesc(config.DescId).Replace("{delay1}", effect.isPercent ? $"{value}%" : value);
    }
}
