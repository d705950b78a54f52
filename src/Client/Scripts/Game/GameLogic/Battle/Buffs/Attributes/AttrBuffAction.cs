/*
 * Changes a stat of its owner while the buff stands. OnEnter builds a StatModify, adds it to the
 * list that buffType selects and refreshes speed and signs; OnExit takes the same object out, so
 * modify has to survive between the two. A permanent buff removes itself at once and leaves its
 * change behind. An event's attack aura bypasses the stat lists: it raises the owner's card data
 * and later subtracts the stored amounts.
 */
namespace Pembra;

public enum AttrBuffType { ATTACK_BUFF = 1, SHIELD_BUFF, CRIT_BUFF, SPEED_BUFF, DEFENSE_BUFF }

public enum AttrBuffState { BUFF = 1, DEBUFF, CLEAR }

/// <summary>Raises or lowers one of five stats. Every application is a buff of its own, so they stack.</summary>
public class AttrBuffAction : TimedBuffAction
{
    public AttrBuffType buffType = AttrBuffType.ATTACK_BUFF;
    public Template? debuffTemplate;

    protected StatModify modify = null!;
    protected bool isDebuff;

    // What an event's attack aura has added to the card itself.
    SafeInt commonADDATK;
    /// <summary>
    /// Kept from entry so that exit subtracts exactly what was added, even if the card's numbers
    /// have changed since.
    /// </summary>
    SafeFloat skillAddATK, skilllvADDATK;
    EffectTypeItemData? mainSkillAttack;

    /// <summary>Set while a unit ends many buffs at once: they leave its signs alone.</summary>
    public static bool ClearAllBuffFlag { get; set; }

    // These three stats are the better the lower they are.
    bool IsNegated => buffType is AttrBuffType.SHIELD_BUFF or AttrBuffType.SPEED_BUFF or AttrBuffType.DEFENSE_BUFF;

    StatModifers Stat => buffType switch
    {
        AttrBuffType.ATTACK_BUFF => Owner.Stat.DamageModifer,
        AttrBuffType.SHIELD_BUFF => Owner.Stat.ShieldModifer,
        AttrBuffType.CRIT_BUFF => Owner.Stat.CritModifer,
        AttrBuffType.SPEED_BUFF => Owner.Stat.SpeedModifer,
        _ => Owner.Stat.DefenseModifer,
    };

    /// <summary>
    /// Relies on the enum order: every type placed between ATK and DEFENSE counts as a stat buff.
    /// </summary>
    public static bool CheckAttrBuff(DelayEffectType type) => type is >= DelayEffectType.ATK and <= DelayEffectType.DEFENSE;

    /// <summary>The types that stack.</summary>
    public static bool CheckAttrBuffType(DelayEffectType type) =>
        CheckAttrBuff(type) || type is DelayEffectType.HEAL or DelayEffectType.HEAL_DOT
        or (>= DelayEffectType.HP and <= DelayEffectType.SKILLPTS_CD) or DelayEffectType.NORM_ATK or DelayEffectType.SKILL_TIME;

    /// <summary>The types that the caster's exceed count strengthens.</summary>
    public static bool CheckExceedRandomBuff(DelayEffectType type) =>
        CheckAttrBuff(type) || type is DelayEffectType.POISON or DelayEffectType.BURN;

    public override bool IsAttrBuff() => true;

    public override bool CanCrossWave() => true;

    public override bool IsDebuff() => isDebuff;

    public bool IsEventATKAura() => BuffData.isEventAura && buffType == AttrBuffType.ATTACK_BUFF;

    public bool CanRemoveApplyArua() => IsPermanent;

    /// <summary>
    /// An aura shows no sign unless it hangs on an ability's condition.
    /// </summary>
    public bool CanShowBuffEffect() => !IsAura || BuffData.abilityChecker;

    public override void OnEnter()
    {
        // Read from the raw value, before the sign is turned below; a speed buff of 20 is thus no
        // debuff although it is stored as -20.
        isDebuff = BattleValue < 0;
        if (IsEventATKAura())
        {
            OnEventAttackAuraEnter();
            return;
        }
        LastFor(BuffData.timeBase && !IsAura ? BuffData.time : Forever, isDebuff ? TimeModifyType.DEBUFF : TimeModifyType.BUFF);
        modify = CreateModify();
        modify.isAura = !CanShowBuffEffect();
        if (IsNegated) modify.value = -(float)modify.value;
        // Crit is changed in absolute terms, whatever type CreateModify chose from isPercent.
        if (buffType == AttrBuffType.CRIT_BUFF) modify.type = ModifyType.MODIFY_ABS;
        Stat.AddModify(modify);
        FollowStat();
        if (CanShowBuffEffect()) AddBuffEffect();
        // Leaves the buff list right away; OnExit sees IsPermanent and keeps the modifier.
        if (CanRemoveApplyArua()) Remove();
    }

    public override void OnExit()
    {
        if (IsEventATKAura()) OnEventAttackAuraExit();
        else if (!IsPermanent && !IsTornDown)
        {
            Stat.RemoveModify(modify);
            FollowStat();
        }
    }

    /// <summary>
    /// An aura counts with its plain value, while other buffs include the caster's exceed bonus.
    /// </summary>
    public StatModify CreateModify() => StatModify.Create(BuffData.isPercent, IsAura ? BattleValue : BuffData.GetExceedValue(IsPVPFlag));

    public void AddBuffEffect()
    {
        if (TakePicture(AttrBuffViewComponent.PictureName(buffType, isDebuff)) is not { } effect) return;

        // Without a placement setting the effect goes to the battle's common effects instead of to
        // an attach point.
        if (effect.Get<HitEffectSetting>() is not { } place) BattleManager.AddVFX(effect);
        else Show(effect, place.useSingleEffect ? manager.VFXLayer : Owner.Spot.Node, Owner.GetAttachPoint(place.attachPoint));
    }

    public void UpdateOwnerAttrBuffView()
    {
        if (ClearAllBuffFlag) return;

        // The sign shows the sum of the stat, not this buff: +20 and -20 cancel out and clear it.
        // For a negated stat a sum of -20 is a gain.
        float sum = Stat.GetTimeBuffData(isPercent: buffType is not (AttrBuffType.CRIT_BUFF or AttrBuffType.DEFENSE_BUFF));
        bool isGain = IsNegated ? sum < 0 : sum > 0;
        if (sum == 0) Owner.UpdateAttrBuffView(buffType, AttrBuffState.CLEAR);
        else Owner.UpdateAttrBuffView(buffType, isGain ? AttrBuffState.BUFF : AttrBuffState.DEBUFF);
    }

    /// <summary>The damage or heal of the owner's skill.</summary>
    public EffectTypeItemData? GetAttackSkill() => Owner.Data.Skill?.ImmeidateEffect?.Values
        .FirstOrDefault(item => (ImmediateEffectType)item.type is ImmediateEffectType.ATK or ImmediateEffectType.HEAL);

    void FollowStat()
    {
        // The unit's speed has to be worked out again whenever its modifiers change, on entry and
        // on exit.
        if (buffType == AttrBuffType.SPEED_BUFF) Owner.ChangeSpeed();
        if (CanShowBuffEffect()) UpdateOwnerAttrBuffView();
    }

    // It raises the card's own numbers, so that later percentages count on top of it.
    void OnEventAttackAuraEnter()
    {
        duration = Forever;
        mainSkillAttack = GetAttackSkill();
        bool isShare = BuffData.isPercent;
        float share = BattleValue / 100;
        // With 10 percent, an attack of 250 gains 25 and a skill base of 80 gains 8. A flat 10
        // adds 10 to both and nothing to the value per level.
        commonADDATK = (int)MathF.Round(isShare ? share * (int)Owner.Data.Attack : BattleValue);
        skillAddATK = isShare ? share * (mainSkillAttack?.baseValue ?? 0) : BattleValue;
        skilllvADDATK = isShare ? share * (mainSkillAttack?.lvValue ?? 0) : 0;
        RaiseCard(1);
    }

    void OnEventAttackAuraExit()
    {
        // Has to come before the skill item is let go, or the skill would keep its raise.
        RaiseCard(-1);
        mainSkillAttack = null;
    }

    void RaiseCard(int sign)
    {
        Owner.Data.Attack = (int)Owner.Data.Attack + sign * (int)commonADDATK;
        mainSkillAttack?.baseValue += sign * (float)skillAddATK;
        mainSkillAttack?.lvValue += sign * (float)skilllvADDATK;
    }
}
