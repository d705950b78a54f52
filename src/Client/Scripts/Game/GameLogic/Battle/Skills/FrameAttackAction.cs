/*
 * Deals one skill hit over several frames of a clip. Initialize replaces the base class's single
 * attack event with one FrameAttackHandler call per frame. The first call works out each target's
 * hit, cuts it into framesDamages and launches; later calls only raise attackIndex and launch
 * again. Each projectile receives the pieces for the current attackIndex through
 * PostProjectileData.
 */
namespace Pembra;

/// <summary>A skill that strikes at several frames of its clip. Each target's hit is worked out once and dealt in rising pieces.</summary>
public class FrameAttackAction : SkillAttackAction
{
    const int NeverFrame = 999;

    /// <summary>Such as "22,27,32".</summary>
    public string attackFrames = "";
    /// <summary>Only the first strike shows the attack effect.</summary>
    public bool UseAttackVFXOnce;

    protected bool isAnimFrameFlag = true;
    /// <summary>One piece shakes the camera for the whole cast, instead of the projectiles' reports.</summary>
    protected bool useCutSkillShake = true;
    protected int framesCount, attackIndex = -1;
    /// <summary>The pieces by the target's seat.</summary>
    protected readonly Dictionary<int, List<DamageData>> framesDamages = [];

    public override void Initialize()
    {
        base.Initialize();
        if (!isAnimFrameFlag || Skill == null) return;

        // Entries of 0 or less are dropped, while one that is not a number throws.
        var framesList =
            attackFrames.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse).Where(frame => frame > 0).ToList();
        framesCount = framesList.Count;
        if (framesCount == 0) return;

        attackFrame = NeverFrame;
        // Removes the attack and end events the base has just registered; otherwise ActionHandler
        // would also run on its own frame.
        monsterAnim.ClearEventListener(skillActionState);
        foreach (int frame in framesList) monsterAnim.AddEventListener(skillActionState, frame, FrameAttackHandler);
        // The end is added last, so that a long frame skips no strike.
        monsterAnim.AddEventListener(skillActionState, MonsterAnimationController.ClipEnd, DoActionCastDone);
    }

    public void FrameAttackHandler()
    {
        if (!IsActionCasting) return;

        attackIndex++;
        // An empty target list counts as all dead, so such a cast ends at its first strike.
        if (attackIndex >= framesCount || targets.TrueForAll(static target => target.Dead)) DoActionCastDone();
        else if (attackIndex == 0)
        {
            // The pieces must exist before ActionHandler launches the projectiles that collect
            // them.
            StartCutAttackDamage();
            ActionHandler();
        }
        else if (!UseAttackVFXOnce)
        {
            if (!showAttackVFX()) DoActionCastDone();
        }
        else if (!caster.Dead) ShowDefaultMeleeAttack();
    }

    public override void CastComplete()
    {
        // The next cast's first strike raises this to 0 again.
        attackIndex = -1;
        base.CastComplete();
    }

    public override void PostProjectileData(BaseProjectileComponent projectile, MonsterComponent target) =>
        GivePieces(projectile, [target]);

    public override void PostProjectileData(BaseProjectileComponent projectile, List<MonsterComponent> targets) =>
        GivePieces(projectile, targets);

    public override void ClearSkillDamage()
    {
        if (!useCutSkillShake) base.ClearSkillDamage();
    }

    public override void AddProjectileCount()
    {
        if (!useCutSkillShake) base.AddProjectileCount();
    }

    public override void AddSkillDamage(float damage)
    {
        if (!useCutSkillShake) base.AddSkillDamage(damage);
    }

    protected void StartCutAttackDamage()
    {
        framesDamages.Clear();
        foreach (var target in targets) StartCutTargetDamageData(target);
        ShakeWithLastPiece();
    }

    protected void StartCutTargetDamageData(MonsterComponent target)
    {
        // A target without a value gets no entry, and a projectile later passes it over.
        if (CaucalActionValue(target) is not { } value) return;

        value.isSkillAttack = true;
        var pieces = framesDamages[target.Seq] = BaseProjectileComponent.CutDamage(value, framesCount);
        // Buffs ride on the first and smallest piece, so they are applied once and not at every
        // strike.
        pieces[0].needCalBuff = true;
    }

    protected void ShakeWithLastPiece()
    {
        if (framesDamages.Values.FirstOrDefault() is not [.., var last]) return;

        last.useShakeDamge = true;
        // Two targets hit for 100 each give one shake of 200, carried by the last strike on one of
        // them.
        last.shakeDamage = framesDamages.Values.Sum(pieces => pieces.Sum(piece => piece.Damage));
    }

    protected void GivePieces(BaseProjectileComponent projectile, List<MonsterComponent> receivers)
    {
        // Set even when no piece is found, so the projectile does not work out a second whole hit.
        projectile.usePreCalDamage = true;
        foreach (var target in receivers)
        {
            if (framesDamages.GetValueOrDefault(target.Seq)?.ElementAtOrDefault(attackIndex) is { } piece)
                projectile.preCalDamages[target.Seq] = piece;
        }
    }
}
