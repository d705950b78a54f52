namespace Pembra;

/// <summary>With the main skill's attack frame, or when its main projectile has arrived.</summary>
public enum SubSkillOrder { Same = 1, Back }

/// <summary>The linked second half of a skill: its own targets and effects, but no clip.</summary>
public class SubSkillAttackAction : SkillAttackAction
{
    public SubSkillOrder SubOrder = SubSkillOrder.Back;

    LinkEffectData? subLinkSkill;

    public SubSkillAttackAction() => IsMonsterAutoSkill = false;

    protected override TargetStragetyData Rule => subLinkSkill!.TargetStragety;
    protected override ImmeidateEffectData? Effects => subLinkSkill?.ImmeidateEffect;

    public void SetSubLinkSkillData(LinkEffectData link) => subLinkSkill ??= link;

    public void ApplyLinkSkill()
    {
        if (subLinkSkill == null) return;

        targetStrategy ??= TargetStrategyManager.GetSkillTargetStrategy(caster, Rule);
        GetCastTargets();
        showAttackVFX();
    }

    public override void Execute() { }

    public override void CaucalActionBuff(MonsterComponent target)
    {
        if (subLinkSkill?.DelayEffect is { } effect) ActionBuffHelper.CaucalActionBuff(caster, target, effect);
    }
}
