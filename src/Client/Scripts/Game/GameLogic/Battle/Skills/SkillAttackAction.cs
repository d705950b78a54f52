/*
 * Runs a unit's skill from its data. SetSkillData reads the rule, picks the target strategy,
 * prepares the linked skill and hooks ActionHandler and the end of the cast to the clip.
 * GetCastTargets fills the targets, CastSkillAction plays the clip, and its attack frame launches
 * the attack. The value and buff methods then work out the effects on a target, and
 * FinishAttackProjectile releases a linked skill that waits for the arrival.
 */
using static Pembra.TargetStragetyData;

namespace Pembra;

/// <summary>Casts a unit's skill: its effects at once, its lasting ones, and the linked second skill.</summary>
public class SkillAttackAction : AttackAction
{
    /// <summary>
    /// SAME starts the linked skill at the attack frame, NOEFFECT and BACK when the main projectile
    /// arrives.
    /// </summary>
    public enum SubLinkState { NONE, NOEFFECT, SAME, BACK }

    const string DreamHero = "47";

    /// <summary>It takes the unit's own skill when it starts.</summary>
    public bool IsMonsterAutoSkill = true;
    public MonsterAnimationState skillActionState = MonsterAnimationState.SpecialAttack;

    protected MonsterModel monster = null!;
    bool IsHealAction, IsMeleeAttackTarget, canApplyLinkSkill;
    SubSkillAttackAction? subLinkSkill;
    SubLinkState linkState;

    public SkillModel? Skill { get; private set; }
    public bool IsRangeAttack { get; private set; }

    protected virtual TargetStragetyData Rule => Skill!.TargetStragety;
    protected virtual ImmeidateEffectData? Effects => Skill?.ImmeidateEffect;

    public override void Initialize()
    {
        base.Initialize();
        monster = caster.Data;
        if (IsMonsterAutoSkill) SetSkillData(monster.Skill);
    }

    public void SetSkillData(SkillModel? skill)
    {
        // Stored first, because Rule and Effects read it.
        Skill = skill;
        if (skill == null)
        {
            DestroyComponent();
            return;
        }
        IsHealAction |= Effects?.GetData(ImmediateEffectType.HEAL) != null;
        IsMeleeAttackTarget = Rule.IsMeleeTarget;
        IsRangeAttack = Rule.IsRangeAttack;
        targetStrategy = TargetStrategyManager.GetSkillTargetStrategy(caster, Rule);
        caster.SetSkillAttackAction(this);
        linkState = Link(skill.LinkEffect);
        // Frame 1 is the earliest on which the attack can be hooked.
        attackFrame = Math.Max(attackFrame, 1);
        monsterAnim.AddEventListener(skillActionState, attackFrame, ActionHandler);
        monsterAnim.AddEventListener(skillActionState, MonsterAnimationController.ClipEnd, DoActionCastDone);
    }

    public SkillModel? GetSkillData() => Skill;

    /// <summary>
    /// To be called before SetSkillData, which hooks its events to the state held at that time; a
    /// state set later would play without them.
    /// </summary>
    public void SetSkillActionState(MonsterAnimationState state) => skillActionState = state;

    public override bool IsSkillMeleeTarget() => IsMeleeAttackTarget;

    public override bool IsHealSkill() => IsHealAction;

    /// <summary>How many units a cast would reach just now.</summary>
    public int GetPreAttackCount() =>
        Rule.Target == TargetSide.SELF_ONLY ? 1 : Math.Min(Rule.Count, Candidates(Rule.Target == TargetSide.ENEMY).Count);

    public int GetPreRangeAttackCount() => GetTargetsByStrategy(targetStrategy, isActionEnemy: true).Count;

    public override void GetCastTargets()
    {
        targets.Clear();
        // The strategy keeps its own count, so the rule's is written back before each search.
        targetStrategy.Count = Rule.Count;
        if (Rule.Target == TargetSide.SELF_ONLY) targets.Add(caster);
        else targetStrategy.FindTargets(Candidates(Rule.Target == TargetSide.ENEMY), targets);
    }

    public override void Execute() => Attack();

    public override void CastSkillAction() => caster.Play(skillActionState);

    public override void ActionHandler()
    {
        // Comes before the launch, so that a projectile arriving at once already finds the linked
        // skill armed.
        StartApplySubLinkSkill();
        base.ActionHandler();
    }

    public void StartApplySubLinkSkill()
    {
        canApplyLinkSkill = true;
        if (linkState == SubLinkState.SAME) subLinkSkill?.ApplyLinkSkill();
    }

    public override void FinishAttackProjectile()
    {
        if (!canApplyLinkSkill) return;

        // Disarmed before use, so several arrivals in one cast release the linked skill only once.
        canApplyLinkSkill = false;
        // The action itself may be gone by the time a projectile arrives.
        if (linkState is SubLinkState.NOEFFECT or SubLinkState.BACK && this.IsAlive()) subLinkSkill?.ApplyLinkSkill();
    }

    public override bool DoShowAttackVFX(AttackEffectSetting setting) =>
        targets.Count == 0 && (IsRangeAttack || IsMeleeAttackTarget) ? ShowEmptyTargetAttackVFX(setting) : base.DoShowAttackVFX(setting);

    /// <summary>All effects in their order; the result is the last hit or heal among them.</summary>
    public override DamageData? DoAttackActionValue(MonsterComponent target)
    {
        if (Effects == null) return null;

        DamageData? value = null;
        foreach (var item in Effects.Values)
        {
            // Attack and heal only produce a value for the caller to apply, while energy, vamp and
            // erasing take effect right here. A skill that has just those returns null, and a
            // projectile then shows its hit effect alone.
            switch ((ImmediateEffectType)item.type)
            {
                case ImmediateEffectType.ATK: value = DoAttackActionValue(target, item); break;
                case ImmediateEffectType.HEAL: value = DoAddHPActionValue(item); break;
                case ImmediateEffectType.ENERGY: DoEnergyActionValue(target, item); break;
                case ImmediateEffectType.VAMP: DoVampActionValue(target, item); break;
                case ImmediateEffectType.ERASE_BUFF: Erase(target, item, debuffs: false); break;
                case ImmediateEffectType.ERASE_DEBUFF: Erase(target, item, debuffs: true); break;
            }
        }
        return value;
    }

    public virtual DamageData DoAttackActionValue(MonsterComponent target, EffectTypeItemData item)
    {
        var hit = DoCalSkillActionDamage(caster, target, item.GetBattleValue(IsPVPFlag));
        // Marks the hit so that a projectile adds it to the cast's total even when it is not
        // critical.
        hit.isSkillAttack = true;
        return hit;
    }

    public virtual DamageData DoAddHPActionValue(EffectTypeItemData item) => DoCalSkillHealActionHP(caster, item.GetBattleValue(IsPVPFlag));

    /// <summary>Only enemies are ever drained.</summary>
    public virtual void DoEnergyActionValue(MonsterComponent target, EffectTypeItemData item)
    {
        int energy = (int)item.GetValue();
        // A value of -20 takes 20 from the target of an enemy skill but gives 20 to any other, and
        // a positive value gives energy to either.
        if (energy <= 0 && Rule.Target == TargetSide.ENEMY) target.ReduceEnergy(-energy);
        else target.AddEnergy(Math.Abs(energy));
    }

    /// <summary>The caster heals by the item's own value, or pays it in HP when that is negative.</summary>
    public virtual void DoVampActionValue(MonsterComponent target, EffectTypeItemData item)
    {
        // The fraction is cut off towards zero. As the price is paid at once, the caster may die
        // while the values are still being worked out.
        int value = (int)CalculateExceedRandomValue(caster, item.GetBattleValue(IsPVPFlag));
        if (value > 0) caster.AddHp(value, CriticleType.NONE, useSFX: true);
        else ActionBuffHelper.Hurt(caster, caster.Key, monster.Rarity, -value, isSkill: true);
    }

    public override void CaucalActionBuff(MonsterComponent target)
    {
        // In a dream battle the buffs are left out for units other than DreamHero.
        if (Skill == null || (manager.IsDreamBattle() && monster.DescId != DreamHero)) return;

        foreach (var effect in Skill.DelayEffects) ActionBuffHelper.CaucalActionBuff(caster, target, effect);
        AbilityActionHelper.CaucalateAbilityActionBuff(caster, target, AbilityType.attack_skill);
    }

    // The item's number names the type to erase; 0 is any.
    static void Erase(MonsterComponent target, EffectTypeItemData item, bool debuffs)
    {
        var type = (DelayEffectType)(int)item.baseValue;
        // Works on a copy, since removing a buff may change the collection being walked.
        foreach (var buff in target.GetBuffs().Values.ToList())
        {
            bool isMeant = type == DelayEffectType.NONE || buff.EffectType == type;
            // The side must match even when the type is any, and buffs marked as not erasable
            // stay.
            if (isMeant && buff.IsDebuff() == debuffs && !buff.CanNotEarse()) buff.Remove();
        }
    }

    SubLinkState Link(LinkEffectData? link)
    {
        if (link == null) return SubLinkState.NONE;

        // Looked up before one is added, because the timing depends on whether the node already
        // had its own. An added one waits for the arrival; an existing one follows its SubOrder.
        var own = Node.Get<SubSkillAttackAction>();
        subLinkSkill = own ?? Node.Add<SubSkillAttackAction>();
        subLinkSkill.SetSubLinkSkillData(link);
        if (own == null) return SubLinkState.NOEFFECT;
        return own.SubOrder == SubSkillOrder.Same ? SubLinkState.SAME : SubLinkState.BACK;
    }

    // A swing at thin air is still shown.
    bool ShowEmptyTargetAttackVFX(AttackEffectSetting setting)
    {
        // The swing aims at a point casterRange ahead of the caster's spot, as there is no target
        // to give one.
        var ahead = caster.Spot.Position + caster.Forward * caster.casterRange;
        DoShowSingleAttackVFX(setting, setting.GetAttackProjecticle(), CastPoint(AttachmentPoint.Attach_Left_Hand), ahead);
        return true;
    }
}
