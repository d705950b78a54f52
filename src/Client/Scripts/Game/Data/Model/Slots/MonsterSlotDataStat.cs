/*
 * Adds up what the filled slots of a card give: modifiers by kind of number, and a list of
 * abilities. CreateSlotStat, or InitStat, must run before anything else, because the totals are
 * null until then.
 */
namespace Pembra;

/// <summary>The sum of all slots of one card.</summary>
public class MonsterSlotDataStat
{
    public StatModifers AttackModifer { get; private set; } = null!;
    public StatModifers HPModifer { get; private set; } = null!;
    public StatModifers SkillDamageModifer { get; private set; } = null!;
    public StatModifers NormDamageModifer { get; private set; } = null!;
    public List<AbilitySlotData> BattleAbilityList { get; private set; } = null!;

    public static MonsterSlotDataStat CreateSlotStat()
    {
        var stat = new MonsterSlotDataStat();
        stat.InitStat();
        return stat;
    }

    public void InitStat()
    {
        AttackModifer = new();
        HPModifer = new();
        SkillDamageModifer = new();
        NormDamageModifer = new();
        BattleAbilityList = [];
    }

    public void AddSlotData(MonsterSlotModel slot)
    {
        foreach (var effect in slot.slotEffectList)
        {
            BattleAbilityList.Add(effect.abilityData);
            if (effect.modify != null) ModifiersOf(effect.type).AddModify(effect.modify);
        }
    }

    /// <summary>
    /// Finds each ability by object identity, so the slot must still hold the effects it was added
    /// with: call this before the slot is filled anew or disposed.
    /// </summary>
    public void RemoveSlotData(MonsterSlotModel slot)
    {
        foreach (var effect in slot.slotEffectList)
        {
            BattleAbilityList.Remove(effect.abilityData);
            if (effect.modify != null) ModifiersOf(effect.type).RemoveModify(effect.modify);
        }
    }

    /// <summary>
    /// The attack modifiers come first, and the skill modifiers work on their result.
    /// </summary>
    public float GetSkillModifyData(float data) =>
        SkillDamageModifer.ChangeBaseValueAndModify(AttackModifer.ChangeBaseValueAndModify(data));

    /// <summary>
    /// SlotModify.CreateModify gives modifiers to ATK, HP, SKILL_ATK and NORM_ATK effects, so the
    /// fallback stands for NORM_ATK.
    /// </summary>
    StatModifers ModifiersOf(DelayEffectType type) => type switch
    {
        DelayEffectType.ATK => AttackModifer,
        DelayEffectType.HP => HPModifer,
        DelayEffectType.SKILL_ATK => SkillDamageModifer,
        _ => NormDamageModifer,
    };
}
