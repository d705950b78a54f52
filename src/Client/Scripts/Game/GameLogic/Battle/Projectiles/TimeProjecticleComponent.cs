namespace Pembra;

/// <summary>A carrier that stays where it is put, hits at a set time and goes when its effect is over.</summary>
public class TimeProjecticleComponent : BaseProjectileComponent
{
    public float hitTime = 0.5f;
    /// <summary>It shows nothing, hits in its first frame and goes.</summary>
    public bool useDefaultAttackVFX;

    float currentTime, effectDuration;
    bool hasHit;

    public override void InitializeFx()
    {
        base.InitializeFx();
        currentTime = 0;
        effectDuration = MathF.Max(hitTime, attachedVFX?.Get<VisualEffectComponent>()?.duration ?? 0);
        if (attachedVFX?.Get<AttackEffectSetting>()?.hasDirect == true)
            Node.Forward = ((Node.Position - caster.Spot.Position) with { Y = 0 }).Direction();
    }

    public override void OnUpdate()
    {
        if (useDefaultAttackVFX)
        {
            HitTargets();
            DestoryProjectile();
            return;
        }
        if (!MayAct()) return;

        if (!hasHit && currentTime >= hitTime)
        {
            hasHit = true;
            HitTargets();
        }
        else if (currentTime < effectDuration) currentTime += DeltaTime;
        else DestoryProjectile();
    }
}
