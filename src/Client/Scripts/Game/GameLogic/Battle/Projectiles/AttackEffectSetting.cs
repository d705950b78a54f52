namespace Pembra;

/// <summary>Lines and curves fly from the caster, a drop falls on the target, a timed attack stays where it is put.</summary>
public enum AttackProjectileType { Line_Projectile, Curve_Projectile, Time_Attack, Drop_Projectile }

public enum SingleAttackProjectileType { Attack_Row_Center = 1, Attack_Row_Top, Attack_Row_Bottom, Attack_Center }

/// <summary>On an attack effect: which carrier brings it to its targets, and from where.</summary>
public class AttackEffectSetting : ObjectPoolSetting
{
    public const string Line_Proj = "VFX/AttackTemplate/BaseProjectileTemplate";
    public const string Curve_Proj = "VFX/AttackTemplate/CurveProjectileTemplate";
    public const string Time_Proj = "VFX/AttackTemplate/TimeProjectileTemplate";

    public AttachmentPoint attackPoint = AttachmentPoint.Attach_Center;
    public AttackProjectileType projectileType;
    /// <summary>One carrier for all targets.</summary>
    public bool useSingleEffect;
    /// <summary>An effect that doesn't move stands on the caster, not on the target.</summary>
    public bool useCasterPosition;
    public SingleAttackProjectileType singlePoint = SingleAttackProjectileType.Attack_Center;
    /// <summary>Where a drop starts: degrees above the ground, and how far from the target.</summary>
    public float angle = 10, distance = 6;
    /// <summary>The arc of a curve.</summary>
    public float height = 1, heightPerDistance = 0.03f;
    /// <summary>When a timed attack hits.</summary>
    public float timeAttack = 0.5f;
    /// <summary>The effect is a line from the caster to the target.</summary>
    public bool isLineAttack;
    /// <summary>A timed effect faces away from the caster.</summary>
    public bool hasDirect;

    public static SceneObject? GetProjectile(string key) => Assets.Load<Template>(key)?.Instantiate();

    public static SceneObject? GetDefaultProjectile() => GetProjectile(Time_Proj);

    public static SceneObject? GetDefaultMeleeProjectile()
    {
        var carrier = GetDefaultProjectile();
        carrier?.Get<TimeProjecticleComponent>()?.useDefaultAttackVFX = true;
        return carrier;
    }

    public bool IsMoveProjecticle() => projectileType < AttackProjectileType.Time_Attack;

    public bool IsDropProjectile() => projectileType == AttackProjectileType.Drop_Projectile;

    public SceneObject? GetAttackProjecticle()
    {
        var carrier = GetProjectile(projectileType switch
        {
            AttackProjectileType.Line_Projectile or AttackProjectileType.Drop_Projectile => Line_Proj,
            AttackProjectileType.Curve_Projectile => Curve_Proj,
            _ => Time_Proj,
        });
        if (carrier?.Get<CurveProjectileComponent>() is { } curve)
        {
            curve.height = height;
            curve.heightPerDistance = heightPerDistance;
        }
        carrier?.Get<TimeProjecticleComponent>()?.hitTime = timeAttack;
        return carrier;
    }

    public Vector3 GetSingleAttackPoint(MonsterComponent caster)
    {
        if (singlePoint != SingleAttackProjectileType.Attack_Row_Center) return caster.Spot.Position;

        float ahead = caster.IsMeleeRowIn90() ? 0.2f : MeleeRowTargetStrategy.RowWidth;
        return new(caster.Spot.Position.X + (caster.Forward.X < 0 ? -ahead : ahead), 0, BattlePositionHelper.InitZ);
    }

    public Vector3 GetDropStartPoint(Vector3 casterPosition, Vector3 targetPosition)
    {
        if (angle == 90) return targetPosition + Vector3.UnitY * distance;

        var back = casterPosition - targetPosition;
        back.Y = back.Length() * MathF.Tan(angle * Geometry.ToRadians) - targetPosition.Y;
        return targetPosition + back.Direction() * distance;
    }
}
