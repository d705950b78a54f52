/*
 * Runs one cast of a unit, from choosing targets to reporting the end. CastAction marks the cast
 * as running, fills targets and calls Execute, which is empty here and left to derived actions;
 * Attack plays the clip and shows the wind-up. ActionHandler is the attack frame: it launches the
 * carriers, whose projectiles ask CaucalActionValue for the damage. DoActionCastDone or
 * InterruptAction then leads to CastComplete, which frees the action for its next cast. The
 * targets, the wind-up setting and the projectile counters are kept in fields between these steps,
 * so the order of calls matters.
 */
namespace Pembra;

public enum ActionType { COMMON_ACTION = 1, SKILL_ACTION }

/// <summary>The base of common attacks and skills: chooses targets, plays the clip, and launches its effects at the attack frame.</summary>
public class AttackAction : BaseComponent, IPooledObjectWithDependencies
{
    public delegate void CastActionComplete();

    const float NumbFailChance = 50;
    static readonly Vector3 NewModelHandOffset = new(-0.15f, 0, 0.03f);

    /// <summary>Shown on the caster while it winds up.</summary>
    public Template? preAttackVFX;
    /// <summary>What flies or falls; without one the hit lands at once.</summary>
    public Template? attackVFX;
    public Template? hitVFX;
    /// <summary>
    /// With this default the attack frame is the end of the clip, and ActionHandler then completes
    /// the cast itself.
    /// </summary>
    public int attackFrame = MonsterAnimationController.ClipEnd;

    /// <summary>
    /// Has to be assigned before GetCastTargets runs, which uses it without a null check.
    /// </summary>
    protected TargetStrategy targetStrategy = null!;
    protected ActionType actionType = ActionType.SKILL_ACTION;
    protected MonsterComponent caster = null!;
    protected MonsterAnimationController monsterAnim = null!;
    /// <summary>
    /// Both stay set from one cast to the next, until replaced or cleared.
    /// </summary>
    protected CastActionComplete? castCompleteCallBack, castAttackCallback;
    /// <summary>
    /// Read once, in Initialize, so a derived class has to set it before calling the base method.
    /// </summary>
    protected bool needUpdateLogic;
    protected List<MonsterComponent> targets = [];
    /// <summary>
    /// Outlives the effect it describes: RemovePreAttackVFX leaves it alone, so CastPoint can still
    /// use its attach point after the wind-up is gone.
    /// </summary>
    protected PreAttackEffectSetting? preAttackSetting;
    /// <summary>
    /// A buffer for searches, kept apart from targets so that a search such as CheckTargets doesn't
    /// disturb the targets of a running cast.
    /// </summary>
    readonly List<MonsterComponent> candidates = [];
    /// <summary>
    /// Projectiles loaded for this launch, and how many of them have reported damage so far.
    /// </summary>
    int skillProjectileNum, currentProjectileNum;
    float totalSkillDamage;

    public bool IsActionCasting { get; protected set; }
    /// <summary>The number of this cast in a duel's log.</summary>
    public int SkillActionIndex { get; protected set; }
    public bool IsSkillAction => actionType == ActionType.SKILL_ACTION;
    public bool IsPVPSkill => IsSkillAction && IsPVPFlag;
    public MonsterComponent ActionCaster => caster;
    public List<MonsterComponent> ActionTargets => targets;

    public override void Initialize()
    {
        caster = Node.Get<MonsterComponent>()!;
        monsterAnim = caster.MonsterAnim;
        if (!needUpdateLogic) IsEnabled = false;
    }

    public virtual int GetTargetCount() => 1;

    public virtual bool IsActionForEnemy() => true;

    public virtual bool IsMoveAttackSkill() => false;

    public virtual bool IsSkillMeleeTarget() => false;

    public virtual bool IsHealSkill() => false;

    public virtual bool CheckTargets() => Candidates(IsActionForEnemy()).Count > 0;

    public virtual void GetCastTargets()
    {
        // Emptied in place, so whoever holds ActionTargets sees the new targets in the same list.
        targets.Clear();
        targetStrategy.Count = GetTargetCount();
        targetStrategy.FindTargets(Candidates(IsActionForEnemy()), targets);
    }

    /// <summary>
    /// Gives a fresh list that the caller may keep, and leaves this action's own targets as they
    /// are. The strategy's Count is used as the caller set it.
    /// </summary>
    public List<MonsterComponent> GetTargetsByStrategy(TargetStrategy strategy, bool isActionEnemy)
    {
        List<MonsterComponent> found = [];
        strategy.FindTargets(Candidates(isActionEnemy), found);
        return found;
    }

    /// <summary>Casts at the targets of its strategy. During a cast, either form only completes that cast.</summary>
    public void CastAction()
    {
        // When this is false, BeginCast has already completed the running cast and called its
        // callbacks.
        if (!BeginCast()) return;

        GetCastTargets();
        Execute();
    }

    public void CastAction(MonsterComponent? target)
    {
        if (!BeginCast()) return;

        targets.Clear();
        // A null target leaves the list empty, but Execute still runs; the strategy is not asked
        // for a replacement.
        if (target != null) targets.Add(target);
        Execute();
    }

    public virtual void Execute() { }

    public virtual void Attack()
    {
        if (IsSkillAction) CastSkillAction();
        else caster.Play(MonsterAnimationState.Attack);
        ShowAttackPreView();
        // Also loads preAttackSetting, which the attack frame depends on. An override that skips
        // this leaves the setting of an earlier cast in place.
        ShowPreAttackVFX();
    }

    public virtual void CastSkillAction() => caster.Play(MonsterAnimationState.SpecialAttack);

    public virtual void ShowAttackPreView() { }

    /// <summary>The attack frame.</summary>
    public virtual void ActionHandler()
    {
        // Comes before the numb check, so a fumbled attack reports its attack frame too.
        castAttackCallback?.Invoke();
        if (IsNumbActive()) return;

        // Must precede the launch: it raises SkillActionIndex, and Load stamps that number on each
        // projectile to tie it to this cast in the log.
        LogPVPSkillStats();
        ShowAttackPreVFX();
        showAttackVFX();
        // With an earlier attack frame the clip goes on, and the cast stays open until
        // DoActionCastDone is called.
        if (attackFrame == MonsterAnimationController.ClipEnd) DoActionCastDone();
    }

    /// <summary>A numb unit fumbles every other common attack; true when this was one.</summary>
    public virtual bool IsNumbActive()
    {
        // The roll comes last, so it is made only for a living, numb unit's common attack. Each
        // attack rolls anew at 50 percent, so two in a row may both fail.
        if (caster.Dead || IsSkillAction || !caster.IsNumbState || !RandomUtil.Percent(NumbFailChance)) return false;

        caster.Play(MonsterAnimationState.Push_Back);
        // The cast is closed here because ActionHandler returns at once on true and would not
        // reach its own completion.
        DoActionCastDone();
        caster.ResetCommonAttack();
        return true;
    }

    /// <summary>The clip's end.</summary>
    public virtual void DoActionCastDone()
    {
        RemovePreAttackVFX();
        CastComplete();
    }

    public virtual void CastComplete()
    {
        // Called here as well, so a cast cut short before its attack frame still gets the call. A
        // cast that reached the frame gets it a second time, and a callback has to allow for that.
        castAttackCallback?.Invoke();
        IsActionCasting = false; // first, as the unit may begin its next cast from the callback
        castCompleteCallBack?.Invoke();
    }

    /// <summary>
    /// Takes the same steps as DoActionCastDone but does not go through it, so what a derived
    /// action adds to its normal end is not run on an interruption.
    /// </summary>
    public void InterruptAction()
    {
        RemovePreAttackVFX();
        CastComplete();
    }

    /// <summary>
    /// Goes through the virtual method, so a derived action's own ending does run.
    /// </summary>
    public void ForceActionDone() => DoActionCastDone();

    public void DoChangeTarget() => GetCastTargets();

    /// <summary>
    /// Replaces the earlier callback instead of adding to it, so there is one listener at a time.
    /// </summary>
    public void AddCastActionCompleteCallback(CastActionComplete callback) => castCompleteCallBack = callback;

    public void AddCastAttackEffectCallback(CastActionComplete callback) => castAttackCallback = callback;

    /// <summary>
    /// Drops the completion callback as well as the attack one.
    /// </summary>
    public void ClearCastAttackCallback() => castCompleteCallBack = castAttackCallback = null;

    /// <summary>What a projectile brings to a target it has reached; null when it is neither a hit nor a heal.</summary>
    public DamageData? CaucalActionValue(MonsterComponent target) => DoAttackActionValue(target);

    /// <summary>
    /// The factor 1 means the full attack value. Overrides may return null for an action that
    /// neither hits nor heals.
    /// </summary>
    public virtual DamageData? DoAttackActionValue(MonsterComponent target) => DoCalActionDamage(caster, target, 1);

    public virtual void CaucalActionBuff(MonsterComponent target) =>
        AbilityActionHelper.CaucalateAbilityActionBuff(caster, target, AbilityType.attack_normal);

    public virtual void FinishAttackProjectile() { }

    public virtual void ClearSkillDamage()
    {
        skillProjectileNum = 0;
        currentProjectileNum = 0;
        totalSkillDamage = 0;
    }

    public virtual void AddProjectileCount() => skillProjectileNum++;

    /// <summary>A skill shakes the camera once, when its last projectile has reported.</summary>
    public virtual void AddSkillDamage(float damage)
    {
        // With three projectiles dealing 10, 20 and 30, the first two return early and the third
        // shakes the camera with 60. If none was loaded, the first report shakes at once. Common
        // attacks only add to the sum, which the next launch clears.
        totalSkillDamage += damage;
        if (!IsSkillAction) return;
        currentProjectileNum++;
        if (currentProjectileNum < skillProjectileNum) return;

        manager.ShakeDamage(totalSkillDamage, isSkill: true);
        ClearSkillDamage();
    }

    public virtual void PreloadDependentAssets()
    {
        // Uses the same list as ReleaseDependentAssets, so the two stay paired as long as
        // EffectTemplates gives the same templates both times.
        foreach (var effect in EffectTemplates()) ObjectPoolManager.Instance.CheckPoolableAndDependent(effect, false);
    }

    public virtual void ReleaseDependentAssets()
    {
        foreach (var effect in EffectTemplates()) ObjectPoolManager.Instance.ReleasePoolAndDependent(effect);
    }

    /// <summary>
    /// A derived action with more effects extends this, and both preloading and release then cover
    /// them. Entries can be null.
    /// </summary>
    protected virtual IEnumerable<Template?> EffectTemplates() => [preAttackVFX, attackVFX, hitVFX];

    protected void LogPVPSkillStats()
    {
        // Raised before it is passed on, so the first logged cast is number 1. Casts that are not
        // PVP skills leave it unchanged.
        if (IsPVPSkill) PVPManager.Instance.CreatePVPCastSkillLog(manager.GetBattleTime(), caster, ++SkillActionIndex);
    }

    /// <summary>The targetable units of one side, in a list that the next search uses again.</summary>
    protected List<MonsterComponent> Candidates(bool enemies) =>
        MonsterManager.Instance.GetMonsterList(enemies ? MonsterManager.Opposite(caster.Side) : caster.Side, doTarget: true, candidates);

    // What an action shows: the effect on the caster while it winds up, and the carriers that bring the hit to the targets.
    public virtual void ShowPreAttackVFX()
    {
        // Hides the attack projectile model too, which a main wind-up effect shows again.
        RemovePreAttackVFX();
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

        // Starts the count anew for this launch; reports still due from an earlier one are then
        // counted with it.
        ClearSkillDamage();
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
            // Skipped targets don't set launched, so when all are dead or no effect is to be had,
            // the result is false.
            if (target.Dead || setting.GetAttackProjecticle() is not { } effect) continue;

            var hitPoint = target.GetProjectileAttackPoint(setting.attackPoint);
            // A dropping projectile starts from a point worked out from both units' positions, so
            // the cast point and the caster options of PlaceCarrier don't apply.
            if (setting.IsDropProjectile())
                Place(effect, manager.VFXLayer, setting.GetDropStartPoint(caster.Spot.Position, target.Spot.Position));
            else PlaceCarrier(effect, setting, castPoint, hitPoint, setting.useSingleEffect ? manager.VFXLayer : target.Spot.Node);

            // A carrier without a projectile is still placed and counts as launched, but it gets
            // no target and no damage report is expected from it.
            if (Load(effect, attackVFX) is { } projectile)
            {
                if (!launched) projectile.SetMainProjectile();
                PostProjectileData(projectile, target);
                projectile.InitProjectileOneTarget(this, target, setting);
                if (setting.isLineAttack) projectile.SetLineAttackDirection(castPoint, hitPoint);
            }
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
        // If the effect is to end here, it goes before a new one is made, since the removal clears
        // the caster's effects as a whole.
        if (preAttackSetting?.removeType == PreVFXRemoveType.Attack) RemovePreAttackVFX();
        if (preAttackSetting?.createType == PreVFXCreateType.Attack) ShowPreVFX(preAttackVFX, isMain: true);
    }

    protected VisualEffectComponent? ShowPreVFX(Template? template, bool isMain)
    {
        // Also ends the nested call below when the setting has no static template.
        if (template?.Prototype.Get<PreAttackEffectSetting>() is not { } setting) return null;

        if (setting.isAllHands) Attach(template, setting, AttachmentPoint.Attach_Left_Hand);
        var effect = Attach(template, setting, setting.isAllHands ? AttachmentPoint.Attach_Right_Hand : setting.attachPoint);
        if (isMain)
        {
            caster.ModelComponent.ShowAttackProj();
            ShowPreVFX(setting.staticEffectTemplate, isMain: false);
        }
        return effect?.Get<VisualEffectComponent>();
    }

    protected void ShowDefaultMeleeAttack()
    {
        // With no default projectile nothing is shown, though showAttackVFX still returns true.
        if (AttackEffectSetting.GetDefaultMeleeProjectile() is not { } effect) return;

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
        if (effect == null) return;

        // The carrier is placed before the projectile is initialized, so that it already stands at
        // its start when it gets its targets.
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

    // The arithmetic of a hit or heal, in floats until the end.
    public static DamageData DoCalActionDamage(MonsterComponent caster, MonsterComponent target, float damageArg)
    {
        // Order matters: rounding, the caster's modifiers, luck, and only then the target's shield
        // and defense.
        var (value, type) = WithLuck(caster, target, CommonValue(caster, MathF.Floor(AttackOf(caster) * damageArg)));
        return Hit(target, value, type, GameConst.Max_Normal_Attack);
    }

    public static DamageData DoCalSkillActionDamage(MonsterComponent caster, MonsterComponent target, float damage)
    {
        // Starts from the given damage, not the attack value, and skips the modifier for normal
        // damage. The skill modifier acts on the value after any critical.
        var (value, type) = WithLuck(caster, target, caster.Stat.DoDamageModify(damage));
        return Hit(target, caster.Stat.DoSkillDamageModify(value), type, GameConst.Max_Skill_Attack);
    }

    public static DamageData DoCalHealActionHP(MonsterComponent caster)
    {
        // With no target, the critical chance is the caster's own.
        var (value, type) = WithLuck(caster, null, CommonValue(caster, AttackOf(caster)));
        return Heal(value, type, GameConst.Max_Normal_Attack);
    }

    public static DamageData DoCalSkillHealActionHP(MonsterComponent caster, float baseHP)
    {
        var (value, type) = WithLuck(caster, null, caster.Stat.DoDamageModify(baseHP));
        return Heal(caster.Stat.DoSkillDamageModify(value), type, GameConst.Max_Skill_Attack);
    }

    /// <summary>Each exceed adds a random share, here rounded down to a tenth of a percent.</summary>
    public static ExceedRandomData CalculateExceedValue(MonsterComponent caster, float damage)
    {
        // Rounded to match the percent that is returned: a roll of 7.89 gives 7.8, and 1000 damage
        // becomes 1078.
        float percent = MathF.Floor(RollExceedBonus(caster.Data.GetExceedTime()) * 10) / 10;
        return new(damage * (1 + percent / 100), percent);
    }

    public static float CalculateExceedRandomValue(MonsterComponent caster, float damage) =>
        CalculateExceedRandomValueByTimes(caster.Data.GetExceedTime(), damage);

    /// <summary>
    /// Rolls for itself and doesn't round, so its result need not match CalculateExceedValue for
    /// the same caster.
    /// </summary>
    public static float CalculateExceedRandomValueByTimes(int exceedTimes, float damage) =>
        damage * (1 + RollExceedBonus(exceedTimes) / 100);

    /// <summary>
    /// The chance is capped at BattleMaxChit before the roll, so raising it further has no effect.
    /// </summary>
    public static CriticleType CalculateCHIT(float chance) =>
        RandomUtil.Percent(MathF.Min(chance, GameConst.BattleMaxChit)) ? CriticleType.CRITICLE : CriticleType.NONE;

    bool BeginCast()
    {
        if (IsActionCasting)
        {
            // Clears IsActionCasting, so the next request can start a cast; this one starts
            // nothing.
            CastComplete();
            return false;
        }
        IsActionCasting = true;
        return true;
    }

    static void Place(SceneObject effect, SceneObject parent, Vector3 position)
    {
        // Parented first, so that the position set next is the one that holds.
        BattleManager.AddVFX(effect, parent);
        effect.Position = position;
    }

    void PlaceCarrier(SceneObject effect, AttackEffectSetting setting, Vector3 castPoint, Vector3 targetPoint, SceneObject targetParent)
    {
        // The target's parent and point matter only when the projectile neither moves nor uses the
        // caster's position.
        if (setting.IsMoveProjecticle()) Place(effect, manager.VFXLayer, castPoint);
        else if (setting.useCasterPosition) Place(effect, caster.Spot.Node, caster.GetAttachPoint(setting.attackPoint));
        else Place(effect, targetParent, targetPoint);
    }

    BaseProjectileComponent? Load(SceneObject carrier, Template? carried)
    {
        if (carrier.Get<BaseProjectileComponent>() is not { } projectile) return null;

        // Each count needs one later AddSkillDamage from this projectile, or a skill's camera
        // shake doesn't come.
        AddProjectileCount();
        projectile.projectileTemplate = carried;
        projectile.onHitTemplate = hitVFX;
        projectile.PVPSkillActionIndex = SkillActionIndex;
        return projectile;
    }

    SceneObject? Attach(Template template, PreAttackEffectSetting setting, AttachmentPoint point)
    {
        // Null when no instance could be had; ShowPreVFX passes this on to its caller.
        if (EntityPool.Instantiate(template) is not { } effect) return null;

        var model = caster.ModelComponent;
        bool inHand = point is AttachmentPoint.Attach_Left_Hand or AttachmentPoint.Attach_Right_Hand;
        var offset = inHand && model.isNewModel ? setting.offset + NewModelHandOffset : setting.offset;
        if (model.AddVFX(point, effect, autoClear: true)) effect.Position += offset;
        else effect.LocalPosition = offset;
        // The component is expected here because ShowPreVFX has found it on the prototype.
        effect.Get<PreAttackEffectSetting>()!.SetTempRotate();
        VisualEffectComponent.CheckInit(effect);
        return effect;
    }

    /// <summary>
    /// Without exceeds no random number is drawn and the value stays as it is.
    /// </summary>
    static float RollExceedBonus(int exceedTimes) => exceedTimes > 0 ? RandomUtil.Range(0, GameConst.DamageExceedRate * exceedTimes) : 0;

    static int AttackOf(MonsterComponent caster) => caster.Data.GetAttackWithFlag(caster.IsPVPFlag);

    static float CommonValue(MonsterComponent caster, float attack) => caster.Stat.DoNormalDamageModify(caster.Stat.DoDamageModify(attack));

    // The exceed bonus and the critical roll; a heal has no target. The tutorial is kind: it boosts every heal.
    static (float Value, CriticleType Type) WithLuck(MonsterComponent caster, MonsterComponent? target, float value)
    {
        value = CalculateExceedValue(caster, value).damage;
        var type = CalculateCHIT(target == null ? caster.Stat.Critical : caster.Stat.GetTargetHitCHIT(target));
        bool critical = type == CriticleType.CRITICLE;
        // A new user's hit that isn't critical keeps just its exceed bonus, while a heal is raised
        // whatever the roll.
        if (FTUEManager.IsNewUser) return (critical || target == null ? value * GameConst.FtueCritArg : value, type);

        return (critical ? caster.Stat.DoChitDamageModify(value * GameConst.CommonCritArg) : value, type);
    }

    static DamageData Hit(MonsterComponent target, float value, CriticleType type, float limit)
    {
        // The limit is applied last, so neither the critical nor the target's modifiers can push a
        // hit past it.
        value = target.Stat.DoDefenseModify(target.Stat.DoShieldModify(value));
        return new() { Damage = (int)MathF.Min(MathF.Max(value, 1), limit), Type = type, hitType = HitType.DAMAGE };
    }

    /// <summary>
    /// Cut, not rounded: 99.9 heals 99. The target's shield and defense play no part.
    /// </summary>
    static DamageData Heal(float value, CriticleType type, float limit) =>
        new() { Damage = (int)MathF.Min(value, limit), Type = type, hitType = HitType.ADD_HP };
}
