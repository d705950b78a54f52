namespace Pembra;

public enum ActionType { COMMON_ACTION = 1, SKILL_ACTION }

/// <summary>The base of common attacks and skills: chooses targets, plays the clip, and launches its effects at the attack frame.</summary>
public partial class AttackAction : BaseComponent, IPooledObjectWithDependencies
{
    public delegate void CastActionComplete();

    const float NumbFailChance = 50;

    /// <summary>Shown on the caster while it winds up.</summary>
    public Template? preAttackVFX;
    /// <summary>What flies or falls; without one the hit lands at once.</summary>
    public Template? attackVFX;
    public Template? hitVFX;
    public int attackFrame = MonsterAnimationController.ClipEnd;

    protected TargetStrategy targetStrategy = null!;
    protected ActionType actionType = ActionType.SKILL_ACTION;
    protected MonsterComponent caster = null!;
    protected MonsterAnimationController monsterAnim = null!;
    protected CastActionComplete? castCompleteCallBack, castAttackCallback;
    protected bool needUpdateLogic;
    protected List<MonsterComponent> targets = [];
    protected PreAttackEffectSetting? preAttackSetting;
    readonly List<MonsterComponent> candidates = [];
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
        targets.Clear();
        targetStrategy.Count = GetTargetCount();
        targetStrategy.FindTargets(Candidates(IsActionForEnemy()), targets);
    }

    public List<MonsterComponent> GetTargetsByStrategy(TargetStrategy strategy, bool isActionEnemy)
    {
        List<MonsterComponent> found = [];
        strategy.FindTargets(Candidates(isActionEnemy), found);
        return found;
    }

    /// <summary>Casts at the targets of its strategy. During a cast, either form only completes that cast.</summary>
    public void CastAction()
    {
        if (!BeginCast()) return;

        GetCastTargets();
        Execute();
    }

    public void CastAction(MonsterComponent? target)
    {
        if (!BeginCast()) return;

        targets.Clear();
        if (target != null) targets.Add(target);
        Execute();
    }

    public virtual void Execute() { }

    public virtual void Attack()
    {
        if (IsSkillAction) CastSkillAction();
        else caster.Play(MonsterAnimationState.Attack);
        ShowAttackPreView();
        ShowPreAttackVFX();
    }

    public virtual void CastSkillAction() => caster.Play(MonsterAnimationState.SpecialAttack);

    public virtual void ShowAttackPreView() { }

    /// <summary>The attack frame.</summary>
    public virtual void ActionHandler()
    {
        castAttackCallback?.Invoke();
        if (IsNumbActive()) return;

        LogPVPSkillStats();
        ShowAttackPreVFX();
        showAttackVFX();
        if (attackFrame == MonsterAnimationController.ClipEnd) DoActionCastDone();
    }

    /// <summary>A numb unit fumbles every other common attack; true when this was one.</summary>
    public virtual bool IsNumbActive()
    {
        if (caster.Dead || IsSkillAction || !caster.IsNumbState || !RandomUtil.Percent(NumbFailChance)) return false;

        caster.Play(MonsterAnimationState.Push_Back);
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
        castAttackCallback?.Invoke();
        IsActionCasting = false; // first, as the unit may begin its next cast from the callback
        castCompleteCallBack?.Invoke();
    }

    public void InterruptAction()
    {
        RemovePreAttackVFX();
        CastComplete();
    }

    public void ForceActionDone() => DoActionCastDone();

    public void DoChangeTarget() => GetCastTargets();

    public void AddCastActionCompleteCallback(CastActionComplete callback) => castCompleteCallBack = callback;

    public void AddCastAttackEffectCallback(CastActionComplete callback) => castAttackCallback = callback;

    public void ClearCastAttackCallback() => castCompleteCallBack = castAttackCallback = null;

    /// <summary>What a projectile brings to a target it has reached; null when it is neither a hit nor a heal.</summary>
    public DamageData? CaucalActionValue(MonsterComponent target) => DoAttackActionValue(target);

    public virtual DamageData? DoAttackActionValue(MonsterComponent target) => DoCalActionDamage(caster, target, 1);

    public virtual void CaucalActionBuff(MonsterComponent target) =>
        AbilityActionHelper.CaucalateAbilityActionBuff(caster, target, AbilityType.attack_normal);

    public virtual void FinishAttackProjectile() { }

    public virtual void ClearSkillDamage() => (skillProjectileNum, currentProjectileNum, totalSkillDamage) = (0, 0, 0);

    public virtual void AddProjectileCount() => skillProjectileNum++;

    /// <summary>A skill shakes the camera once, when its last projectile has reported.</summary>
    public virtual void AddSkillDamage(float damage)
    {
        totalSkillDamage += damage;
        if (!IsSkillAction || ++currentProjectileNum < skillProjectileNum) return;

        manager.ShakeDamage(totalSkillDamage, isSkill: true);
        ClearSkillDamage();
    }

    public virtual void PreloadDependentAssets()
    {
        foreach (var effect in EffectTemplates()) ObjectPoolManager.Instance.CheckPoolableAndDependent(effect, false);
    }

    public virtual void ReleaseDependentAssets()
    {
        foreach (var effect in EffectTemplates()) ObjectPoolManager.Instance.ReleasePoolAndDependent(effect);
    }

    protected virtual IEnumerable<Template?> EffectTemplates() => [preAttackVFX, attackVFX, hitVFX];

    protected void LogPVPSkillStats()
    {
        if (IsPVPSkill) PVPManager.Instance.CreatePVPCastSkillLog(manager.GetBattleTime(), caster, ++SkillActionIndex);
    }

    /// <summary>The targetable units of one side, in a list that the next search uses again.</summary>
    protected List<MonsterComponent> Candidates(bool enemies) =>
        MonsterManager.Instance.GetMonsterList(enemies ? MonsterManager.Opposite(caster.Side) : caster.Side, doTarget: true, candidates);

    bool BeginCast()
    {
        if (!IsActionCasting) return IsActionCasting = true;

        CastComplete();
        return false;
    }
}
