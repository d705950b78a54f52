/*
 * Deals a skill's damage in pieces, at the moments when parts of its attack effect strike. Arm
 * numbers those parts and hands each a callback, and only then is the damage cut. When a part
 * calls back, Strike loads its piece onto a default melee projectile and starts that on the whole
 * target list or on a single target.
 */
namespace Pembra;

/// <summary>A skill whose pieces are dealt by the timed parts of its attack effect; the effect's own carrier deals nothing.</summary>
public class VFXFrameAttackAction : FrameAttackAction
{
    public override void Initialize()
    {
        isAnimFrameFlag = false;
        base.Initialize();
    }

    public override void PostProjectileData(BaseProjectileComponent projectile, MonsterComponent target) => GivePieces(projectile, []);

    public override void PostProjectileData(BaseProjectileComponent projectile, List<MonsterComponent> targets) =>
        GivePieces(projectile, []);

    public override void PostVFXAttackData(SceneObject effect, List<MonsterComponent> targets)
    {
        // Arm goes first because it sets framesCount; without a striking part nothing is cut.
        if (Arm(effect, null, FrameAttackTargetsCallback)) StartCutAttackDamage();
    }

    public override void PostVFXPerAttackInit() => framesDamages.Clear();

    public override void PostVFXAttackData(SceneObject effect, MonsterComponent target)
    {
        if (Arm(effect, target, FrameAttackPerTargetCallback)) StartCutTargetDamageData(target);
    }

    public override void PostVFXPerAttackDone() => ShakeWithLastPiece();

    /// <summary>
    /// Strikes the inherited targets as they stand at that moment, not the list given when the
    /// effect was armed.
    /// </summary>
    public void FrameAttackTargetsCallback(int frame, MonsterComponent? target) => Strike(frame, targets);

    public void FrameAttackPerTargetCallback(int frame, MonsterComponent? target) => Strike(frame, [target!]);

    // True when the effect has parts that strike.
    bool Arm(SceneObject effect, MonsterComponent? target, Action<int, MonsterComponent?> callback)
    {
        // Numbers follow the delay, not the list: striking parts at 0.5 and 0.2 become 1 and 0,
        // and a part without an attack gets none.
        var parts = effect.GetInChildren<VisualEffectComponent>()?.DelayList
            .Where(part => part.HasDelayAttack).OrderBy(part => part.delayTime).ToList();
        if (parts is not { Count: > 0 }) return false;

        foreach (var (index, part) in parts.Index())
        {
            part.attackIndex = index;
            part.target = target;
            part.attackCallback = callback;
        }
        framesCount = parts.Count;
        return true;
    }

    void Strike(int frame, List<MonsterComponent> struck)
    {
        if (!this.IsAlive() || AttackEffectSetting.GetDefaultMeleeProjectile()?.Get<BaseProjectileComponent>() is not { } projectile)
            return;

        BattleManager.AddVFX(projectile.Node);
        projectile.onHitTemplate = hitVFX;
        projectile.PVPSkillActionIndex = SkillActionIndex;
        // GivePieces is not told the frame, so attackIndex has to be set before it.
        attackIndex = frame;
        GivePieces(projectile, struck);
        projectile.InitProjectileTargets(this, struck, Vector3.Zero);
    }
}
