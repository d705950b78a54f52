/*
 * Moves a carrier's node from where it was launched to its target and applies the attack there.
 * InitProjectileOneTarget or InitProjectileTargets has to run first: both end in Launch, which
 * fills the shared fields, opens OnUpdate through initialized and shows the effect. OnUpdate then
 * moves the node frame by frame until the rest of the way is shorter than a step, when HitTargets
 * deals the attack and DestoryProjectile clears up. A subclass can replace the movement and still
 * end with those same two calls.
 */
namespace Pembra;

/// <summary>Carries an attack's effect to its targets in a straight line, ever faster, and applies the attack when it arrives.</summary>
public class BaseProjectileComponent : BaseComponent
{
    const float Acceleration = 10;
    public static readonly Vector3 HitEffectOffset = new(0, 0.6f, -1); // a little above the point, and in front of the unit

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

        // A living main target is followed. Once it is gone, the carrier flies on to the last
        // point it had.
        if (mainTarget.IsAlive() && setting != null) targetPosition = mainTarget.GetAttachPoint(setting.attackPoint);
        // With 0.1 seconds a frame, the first frame raises a speed of 8 to 9 and allows a step of
        // 0.9.
        moveSpeed += Acceleration * DeltaTime;
        float step = moveSpeed * DeltaTime;
        var way = targetPosition - Node.Position;
        // The last stretch is not flown, which keeps the node from overshooting and turning back.
        // At exactly one step's distance it moves onto the point and hits a frame later.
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
        // Set before Launch, because InitializeFx reads it to choose where the sound plays.
        setting = effectSetting;
        mainTarget = target;
        // Without a target the point is the carrier's own position, so it arrives in its first
        // acting frame with nobody to hit.
        Launch(action, target == null ? [] : [target], target?.GetAttachPoint(setting.attackPoint) ?? Node.Position);
    }

    /// <summary>It goes to a point and hits all targets from there.</summary>
    public void InitProjectileTargets(AttackAction action, List<MonsterComponent> units, Vector3 point)
    {
        SetMainProjectile();
        // The list is copied, because ClearProjectile empties the carrier's list and would
        // otherwise empty the caller's too. No main target is set here, so the point stays fixed.
        Launch(action, [.. units], point);
    }

    /// <summary>Its arrival ends the flight of the whole skill.</summary>
    public void SetMainProjectile() => isMainProjectile = true;

    public virtual void InitProjectileData() => initialized = true;

    public virtual void InitializeFx()
    {
        if (EntityPool.Instantiate(projectileTemplate) is { } effect)
        {
            // Kept so that subclasses can read the effect's components and DestoryProjectile can
            // give it back.
            attachedVFX = effect;
            effect.SetParent(Node);
            effect.LocalPosition = Vector3.Zero;
            effect.LocalRotation = Quaternion.Identity;
            effect.Scale = 1;
            effect.Get<VisualEffectComponent>()?.SetParticleRotation(currentRotate, !caster.IsEnemy);
            VisualEffectComponent.CheckInit(effect);
        }

        string? sound = currentAction.IsSkillAction ? caster.Data.Config.SkillAttackSFX : caster.Data.Config.CommonAttackSFX;
        if (string.IsNullOrEmpty(sound)) return;

        bool flies = setting is { projectileType: not AttackProjectileType.Time_Attack };
        // A flying carrier's sound sits on the common layer, so it does not hang on a node that is
        // destroyed on arrival. A Time_Attack, or a carrier without a setting, plays it on its own
        // node.
        var playing = MusicManager.PlayBattleSFX(sound, flies ? manager.VFXLayer : Node, needClear: false);
        if (flies) (playing as LRSoundEffectComponent)?.SetLRVector(castPosition, targetPosition);
    }

    public virtual void SetLineAttackDirection(Vector3 from, Vector3 to)
    {
        foreach (var line in attachedVFX?.GetAllInChildren<LineRenderer>() ?? [])
        {
            line.From = from;
            line.To = to;
        }
    }

    public virtual void ClearProjectile()
    {
        targets.Clear();
        initialized = false;
    }

    /// <summary>False before its launch and while it waits out its delay.</summary>
    protected bool MayAct()
    {
        if (!initialized) return false;
        // Time is counted here, so this must be called just once per frame, or the delay runs out
        // too early.
        currentStepTime += DeltaTime;
        return currentStepTime >= delayTime;
    }

    protected void DestoryProjectile()
    {
        ClearProjectile();
        // The effect leaves before the node is destroyed, as it would otherwise go down with its
        // parent. One that has been moved to another parent is left alone.
        if (attachedVFX?.Parent == Node) EntityPool.Destory(attachedVFX);
        Node.Destroy();
    }

    /// <summary>Splits a hit into uneven pieces that add up to it, the smallest first.</summary>
    public static List<DamageData> CutDamage(DamageData hit, int count)
    {
        // A single piece is the hit itself, so whoever changes the piece changes the hit.
        if (count <= 1) return [hit];

        // At least 1 is shared out, so a hit of 0 becomes pieces that add up to 1.
        int share = 100 / count, whole = Math.Max(hit.Damage, 1);
        // An odd count starts with one plain share and the rest comes in pairs. Each pair averages
        // the share, so the percentages never exceed 100 in total: three pieces make 3 times 33,
        // or 99.
        List<int> percents = count % 2 == 1 ? [share] : [];
        while (percents.Count < count) percents.AddRange(CutData(share));

        var pieces = RandomUtil.GetRandomList(percents).ConvertAll(percent => hit.CutDamage((int)(percent / 100f * whole)));
        pieces[^1].Damage += whole - pieces.Sum(piece => piece.Damage);
        pieces.Sort((a, b) => a.Damage.CompareTo(b.Damage));
        return pieces;
    }

    /// <summary>Two values equally far below and above this one.</summary>
    public static int[] CutData(int value)
    {
        // The distance stays at or below two thirds of the value, so the lower one does not fall
        // under zero. For 50 the bounds are 14 and 33, which gives pairs from 36 and 64 to about
        // 17 and 83.
        int apart = RandomUtil.Range((int)(value / 3.5f), (int)(value / 1.5f));
        return [value - apart, value + apart];
    }

    public virtual void ShowHitTargetEffect(MonsterComponent target)
    {
        if (EntityPool.Instantiate(onHitTemplate) is { } effect)
        {
            var place = effect.Get<HitEffectSetting>();
            // Only a setting with useSingleEffect off ties the effect to the target's own node.
            BattleManager.AddVFX(effect, place is { useSingleEffect: false } ? target.Spot.Node : manager.VFXLayer);
            if (place != null) effect.Position = target.GetAttachPoint(place.attachPoint) + HitEffectOffset;
            if (place?.hasDirection == true) effect.Forward = new(target.SidePValue, 0, 0);
        }

        string? sound = currentAction.IsSkillAction ? caster.Data.Config.SkillHitSFX : caster.Data.Config.CommonHitSFX;
        if (!string.IsNullOrEmpty(sound)) MusicManager.PlayBattleSFX(sound, manager.VFXLayer, needClear: true);
    }

    /// <summary>The action's value for a target, which is left to the caller to apply.</summary>
    public virtual DamageData? HitTarget(MonsterComponent target, bool withBuffs)
    {
        // Buffs come first here, so they may already count in the value, unlike in DealValues,
        // where they come last.
        if (withBuffs) currentAction.CaucalActionBuff(target);
        return currentAction.CaucalActionValue(target);
    }

    public virtual void TargetDamage(MonsterComponent target, DamageData? value, bool isCombo = false)
    {
        // The caster's key is stamped on the value before it reaches the target or the listeners.
        value?.CasterKey = caster.Key;
        if (value?.hitType == HitType.ADD_HP) target.AddHp(value, useSFX: true);
        else if (value?.hitType == HitType.DAMAGE)
        {
            BattleDamageHelper.DoBattleAction(target, caster.Key, caster.Data.Rarity, value);
            NotificationCenter.RaiseAttackDamage(caster, target, value);
        }
        if (value != null && currentAction.IsPVPSkill)
            PVPManager.Instance.SetSkillDamageTime(caster, PVPSkillActionIndex, value.Type == CriticleType.CRITICLE);
        ShowHitTargetEffect(target);
    }

    protected void HitTargets()
    {
        if (usePreCalDamage) DealPieces();
        else DealValues();
        // Reported after the targets were dealt with, since a skill may release its linked skill
        // at this moment. Carriers not marked as main stay silent.
        if (currentAction.IsSkillAction && isMainProjectile) currentAction.FinishAttackProjectile();
    }

    void Launch(AttackAction action, List<MonsterComponent> units, Vector3 point)
    {
        currentAction = action;
        caster = action.ActionCaster;
        targets = units;
        // The start, the point and the caster must be known before InitializeFx, which uses them
        // for the sound and the effect's rotation.
        castPosition = Node.Position;
        targetPosition = point;
        currentStepTime = 0;
        InitProjectileData();
        InitializeFx();
    }

    static bool CanBeHit(MonsterComponent target) => target.IsAlive() && !target.Dead && target.CanTarget;

    // Only the player's blows shake the camera: skills, and common attacks when they are critical.
    void DealValues()
    {
        int totalDamage = 0;
        bool hasHit = false;
        foreach (var target in targets)
        {
            if (!CanBeHit(target)) continue;

            hasHit = true;
            var value = currentAction.CaucalActionValue(target);
            TargetDamage(target, value);
            if (value?.hitType == HitType.DAMAGE && (value.isSkillAttack || value.Type == CriticleType.CRITICLE))
                totalDamage += value.Damage;
            currentAction.CaucalActionBuff(target);
        }
        // A skill gets its total even when it is 0, so the action hears of an arrival that hit
        // nobody.
        if (!caster.IsEnemy && currentAction.IsSkillAction) currentAction.AddSkillDamage(totalDamage);
        else if (!caster.IsEnemy) manager.ShakeDamage(totalDamage, isSkill: false);

        if (hasHit && !currentAction.IsSkillAction && !caster.Dead) caster.CalculateAttackEnergy();
    }

    void DealPieces()
    {
        foreach (var target in targets)
        {
            if (!CanBeHit(target) || !preCalDamages.TryGetValue(target.Seq, out var piece)) continue;

            TargetDamage(target, piece);
            // The shake uses the sum stored in the piece, not the piece's own damage, so one piece
            // can stand for a whole cast.
            if (piece.useShakeDamge && !caster.IsEnemy) manager.ShakeDamage(piece.shakeDamage, isSkill: true);
            if (piece.needCalBuff) currentAction.CaucalActionBuff(target);
        }
    }
}
