/*
 * Shows an action in two stages that share preAttackSetting. ShowPreAttackVFX reads that setting
 * as the wind-up starts, and ShowAttackPreVFX uses it again at the attack frame to end or begin
 * the caster's effect. Then showAttackVFX launches the hit: a default melee projectile when there
 * is no attackVFX, otherwise one carrier for all targets or one for each living target. Carriers
 * pass through Load, which counts those with a projectile, so the counters have to be cleared
 * before the first is loaded. The empty virtual methods let a derived action add to each launch.
 */
namespace Pembra;

// What an action shows: the effect on the caster while it winds up, and the carriers that bring the hit to the targets.
public partial class AttackAction
{
    static readonly Vector3 NewModelHandOffset = new(-0.15f, 0, 0.03f);

    public virtual void ShowPreAttackVFX()
    {
        // Clears the last wind-up first, so effects don't pile up on the caster when casts follow
        // closely.
        RemovePreAttackVFX();
        // Read from the prototype, so the create type is known before anything is instantiated.
        // Without a template this becomes null, and CastPoint then falls back to its argument.
        preAttackSetting = preAttackVFX?.Prototype.Get<PreAttackEffectSetting>();
        if (preAttackSetting?.createType == PreVFXCreateType.Start) ShowPreVFX(preAttackVFX, isMain: true);
    }

    public virtual void RemovePreAttackVFX()
    {
        caster.ModelComponent.ClearVFX();
        caster.ModelComponent.HideAttackProj();
    }

    /// <summary>True when something was launched.</summary>
    public virtual bool showAttackVFX()
    {
        if (caster.Dead) return false;

        // Must come before any Load, which adds to the count that this resets.
        ClearSkillDamage();
        // A template without an AttackEffectSetting launches nothing and gives false; it does not
        // fall back to the melee hit.
        if (attackVFX != null) return attackVFX.Prototype.Get<AttackEffectSetting>() is { } setting && DoShowAttackVFX(setting);

        ShowDefaultMeleeAttack();
        return true;
    }

    public virtual bool DoShowAttackVFX(AttackEffectSetting setting) =>
        setting.useSingleEffect ? ShowSingleAttackVFX(setting) : ShowPerTargetAttackVFX(setting);

    public virtual bool ShowPerTargetAttackVFX(AttackEffectSetting setting)
    {
        if (targets.Count == 0) return false;

        PostVFXPerAttackInit();
        var castPoint = CastPoint(AttachmentPoint.Attach_Right_Hand);
        bool launched = false;
        foreach (var target in targets)
        {
            // The dead check comes first, so no carrier is fetched for a target that died during
            // the wind-up.
            if (target.Dead || setting.GetAttackProjecticle() is not { } effect) continue;

            var hitPoint = target.GetProjectileAttackPoint(setting.attackPoint);
            if (setting.IsDropProjectile())
                Place(effect, manager.VFXLayer, setting.GetDropStartPoint(caster.Spot.Position, target.Spot.Position));
            else PlaceCarrier(effect, setting, castPoint, hitPoint, setting.useSingleEffect ? manager.VFXLayer : target.Spot.Node);

            if (Load(effect, attackVFX) is { } projectile)
            {
                // The flag is set at the end of each pass that had an effect, so at most one
                // projectile is made the main one, and only on the first carrier launched.
                if (!launched) projectile.SetMainProjectile();
                PostProjectileData(projectile, target);
                projectile.InitProjectileOneTarget(this, target, setting);
                if (setting.isLineAttack) projectile.SetLineAttackDirection(castPoint, hitPoint);
            }
            // Runs for carriers without a projectile component too, unlike PostProjectileData.
            PostVFXAttackData(effect, target);
            launched = true;
        }
        PostVFXPerAttackDone();
        return launched;
    }

    // Where skills that split their hits hang the pieces on carriers and effects.
    public virtual void PostVFXAttackData(SceneObject effect, MonsterComponent target) { }

    public virtual void PostVFXAttackData(SceneObject effect, List<MonsterComponent> targets) { }

    public virtual void PostVFXPerAttackInit() { }

    public virtual void PostVFXPerAttackDone() { }

    public virtual void PostProjectileData(BaseProjectileComponent projectile, MonsterComponent target) { }

    public virtual void PostProjectileData(BaseProjectileComponent projectile, List<MonsterComponent> targets) { }

    /// <summary>The wind-up effect at the attack frame: it ends here, or only begins.</summary>
    protected void ShowAttackPreVFX()
    {
        // Removal comes before creation: with both types set to Attack, the new effect stays,
        // whereas the other order would wipe it at once.
        if (preAttackSetting?.removeType == PreVFXRemoveType.Attack) RemovePreAttackVFX();
        if (preAttackSetting?.createType == PreVFXCreateType.Attack) ShowPreVFX(preAttackVFX, isMain: true);
    }

    protected VisualEffectComponent? ShowPreVFX(Template? template, bool isMain)
    {
        if (template?.Prototype.Get<PreAttackEffectSetting>() is not { } setting) return null;

        // With isAllHands the setting's own attachPoint is ignored. Both hands get an effect, but
        // the right one alone is returned to the caller.
        if (setting.isAllHands) Attach(template, setting, AttachmentPoint.Attach_Left_Hand);
        var effect = Attach(template, setting, setting.isAllHands ? AttachmentPoint.Attach_Right_Hand : setting.attachPoint);
        if (isMain)
        {
            caster.ModelComponent.ShowAttackProj();
            // Passing false stops the chain after one step: the static effect's own static
            // template is not shown.
            ShowPreVFX(setting.staticEffectTemplate, isMain: false);
        }
        return effect?.Get<VisualEffectComponent>();
    }

    protected void ShowDefaultMeleeAttack()
    {
        if (AttackEffectSetting.GetDefaultMeleeProjectile() is not { } effect) return;

        // Only this path loads a carrier with no carried template, as attackVFX is null here. The
        // projectile gets the whole target list and a zero target point.
        BattleManager.AddVFX(effect);
        if (Load(effect, null) is not { } projectile) return;

        PostProjectileData(projectile, targets);
        projectile.InitProjectileTargets(this, targets, Vector3.Zero);
    }

    /// <summary>One carrier for all targets.</summary>
    protected bool ShowSingleAttackVFX(AttackEffectSetting setting)
    {
        if (targets.Count == 0) return false;

        DoShowSingleAttackVFX(setting, setting.GetAttackProjecticle(), CastPoint(AttachmentPoint.Attach_Right_Hand),
            setting.GetSingleAttackPoint(caster));
        return true;
    }

    protected void DoShowSingleAttackVFX(AttackEffectSetting setting, SceneObject? effect, Vector3 castPoint, Vector3 targetPoint)
    {
        // ShowSingleAttackVFX still returns true in this case, since it looks only at the target
        // count.
        if (effect == null) return;

        PlaceCarrier(effect, setting, castPoint, targetPoint, manager.VFXLayer);
        if (Load(effect, attackVFX) is { } projectile)
        {
            PostProjectileData(projectile, targets);
            projectile.InitProjectileTargets(this, targets, targetPoint);
            if (setting.isLineAttack) projectile.SetLineAttackDirection(castPoint, targetPoint);
        }
        PostVFXAttackData(effect, targets);
    }

    /// <summary>Shots leave from where the wind-up effect was.</summary>
    protected Vector3 CastPoint(AttachmentPoint otherwise) => caster.GetAttachPoint(preAttackSetting?.attachPoint ?? otherwise);

    static void Place(SceneObject effect, SceneObject parent, Vector3 position)
    {
        BattleManager.AddVFX(effect, parent);
        effect.Position = position;
    }

    void PlaceCarrier(SceneObject effect, AttackEffectSetting setting, Vector3 castPoint, Vector3 targetPoint, SceneObject targetParent)
    {
        // The first match wins: a moving projectile starts at the cast point even if
        // useCasterPosition is set. What doesn't move appears on the caster or straight at the
        // target point.
        if (setting.IsMoveProjecticle()) Place(effect, manager.VFXLayer, castPoint);
        else if (setting.useCasterPosition) Place(effect, caster.Spot.Node, caster.GetAttachPoint(setting.attackPoint));
        else Place(effect, targetParent, targetPoint);
    }

    BaseProjectileComponent? Load(SceneObject carrier, Template? carried)
    {
        // A carrier without a projectile is not counted, so AddSkillDamage won't wait for a report
        // from it.
        if (carrier.Get<BaseProjectileComponent>() is not { } projectile) return null;

        AddProjectileCount();
        (projectile.projectileTemplate, projectile.onHitTemplate, projectile.PVPSkillActionIndex) = (carried, hitVFX, SkillActionIndex);
        return projectile;
    }

    SceneObject? Attach(Template template, PreAttackEffectSetting setting, AttachmentPoint point)
    {
        if (EntityPool.Instantiate(template) is not { } effect) return null;

        var model = caster.ModelComponent;
        bool inHand = point is AttachmentPoint.Attach_Left_Hand or AttachmentPoint.Attach_Right_Hand;
        // For a new model, a hand offset of (0.1, 0, 0) becomes (-0.05, 0, 0.03). Other attachment
        // points keep the offset of the setting.
        var offset = inHand && model.isNewModel ? setting.offset + NewModelHandOffset : setting.offset;
        // The result of AddVFX decides how the offset is used: added to the position the effect
        // now has, or set as its local position.
        if (model.AddVFX(point, effect, autoClear: true)) effect.Position += offset;
        else effect.LocalPosition = offset;
        effect.Get<PreAttackEffectSetting>()!.SetTempRotate();
        VisualEffectComponent.CheckInit(effect);
        return effect;
    }
}
