namespace Pembra;

/// <summary>Carries an attack's effect to its targets in a straight line, ever faster, and applies the attack when it arrives.</summary>
public partial class BaseProjectileComponent : BaseComponent
{
    const float Acceleration = 10;

    public float delayTime;
    public float moveSpeed = 8;
    /// <summary>The flight time of a curve.</summary>
    public float duration = 0.5f;
    /// <summary>In radians: how the effect's turning emitters start.</summary>
    public float currentRotate;

    protected List<MonsterComponent> targets = [];
    protected MonsterComponent caster = null!;
    protected AttackAction currentAction = null!;
    protected AttackEffectSetting? setting;
    protected SceneObject? attachedVFX;
    protected Vector3 targetPosition, castPosition;
    protected bool initialized;
    MonsterComponent? mainTarget;
    bool isMainProjectile;
    float currentStepTime;

    public Template? projectileTemplate { get; set; }
    public Template? onHitTemplate { get; set; }
    public int PVPSkillActionIndex { get; set; }
    /// <summary>It brings <see cref="preCalDamages"/> instead of asking its action on arrival.</summary>
    public bool usePreCalDamage { get; set; }
    /// <summary>By the target's seat.</summary>
    public Dictionary<int, DamageData> preCalDamages { get => field ??= []; set; }

    public override void OnUpdate()
    {
        if (!MayAct()) return;

        if (mainTarget.IsAlive() && setting != null) targetPosition = mainTarget.GetAttachPoint(setting.attackPoint);
        moveSpeed += Acceleration * DeltaTime;
        float step = moveSpeed * DeltaTime;
        var way = targetPosition - Node.Position;
        if (way.Length() < step)
        {
            HitTargets();
            DestoryProjectile();
            return;
        }
        Node.Forward = way.Direction();
        Node.Position += way.Direction() * step;
    }

    /// <summary>It follows one target.</summary>
    public void InitProjectileOneTarget(AttackAction action, MonsterComponent? target, AttackEffectSetting effectSetting)
    {
        (setting, mainTarget) = (effectSetting, target);
        Launch(action, target == null ? [] : [target], target?.GetAttachPoint(setting.attackPoint) ?? Node.Position);
    }

    /// <summary>It goes to a point and hits all targets from there.</summary>
    public void InitProjectileTargets(AttackAction action, List<MonsterComponent> units, Vector3 point)
    {
        SetMainProjectile();
        Launch(action, [.. units], point);
    }

    /// <summary>Its arrival ends the flight of the whole skill.</summary>
    public void SetMainProjectile() => isMainProjectile = true;

    public virtual void InitProjectileData() => initialized = true;

    public virtual void InitializeFx()
    {
        if (EntityPool.Instantiate(projectileTemplate) is { } effect)
        {
            attachedVFX = effect;
            effect.SetParent(Node);
            (effect.LocalPosition, effect.LocalRotation, effect.Scale) = (Vector3.Zero, Quaternion.Identity, 1);
            effect.Get<VisualEffectComponent>()?.SetParticleRotation(currentRotate, !caster.IsEnemy);
            VisualEffectComponent.CheckInit(effect);
        }

        string? sound = currentAction.IsSkillAction ? caster.Data.Config.SkillAttackSFX : caster.Data.Config.CommonAttackSFX;
        if (string.IsNullOrEmpty(sound)) return;

        bool flies = setting is { projectileType: not AttackProjectileType.Time_Attack };
        var playing = MusicManager.PlayBattleSFX(sound, flies ? manager.VFXLayer : Node, needClear: false);
        if (flies) (playing as LRSoundEffectComponent)?.SetLRVector(castPosition, targetPosition);
    }

    public virtual void SetLineAttackDirection(Vector3 from, Vector3 to)
    {
        foreach (var line in attachedVFX?.GetAllInChildren<LineRenderer>() ?? []) (line.From, line.To) = (from, to);
    }

    public virtual void ClearProjectile()
    {
        targets.Clear();
        initialized = false;
    }

    /// <summary>False before its launch and while it waits out its delay.</summary>
    protected bool MayAct() => initialized && (currentStepTime += DeltaTime) >= delayTime;

    protected void DestoryProjectile()
    {
        ClearProjectile();
        if (attachedVFX?.Parent == Node) EntityPool.Destory(attachedVFX);
        Node.Destroy();
    }

    void Launch(AttackAction action, List<MonsterComponent> units, Vector3 point)
    {
        (currentAction, caster, targets) = (action, action.ActionCaster, units);
        (castPosition, targetPosition, currentStepTime) = (Node.Position, point, 0);
        InitProjectileData();
        InitializeFx();
    }
}
