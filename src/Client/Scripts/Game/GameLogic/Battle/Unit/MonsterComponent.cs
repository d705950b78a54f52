/*
 * Builds a monster from its template, sets it up for the battle mode, and decides each frame
 * whether it walks, casts or attacks. Creation makes the spot, model and animation; Initialize
 * then fills the stats and leaves the unit waiting to move in. From there currentState steers
 * OnUpdate, while animation events, notifications and the state setters change it from outside. In
 * a replay none of these decisions run: Frame only advances the clock and lets the recorder
 * trigger the stored actions. MonsterKey must be set before creation, and Data before Initialize.
 */
namespace Pembra;

public enum MonsterActionState
{
    /// <summary>Ready: faces its target and counts towards its next attack.</summary>
    Update_Action = 1,
    /// <summary>
    /// In the two casting states OnUpdate still runs the skill checks and the boundary check, but
    /// the attack counter stands still.
    /// </summary>
    Cast_Action,
    Cast_SkillAction,
    /// <summary>Knocked back by a skill.</summary>
    Interrupt_Damage_Action,
    Dead_Action,
    Move_Action,
    /// <summary>Stands so that its melee opponent can walk up to it.</summary>
    Melee_Wait_Action,
    Wave_Action,
    /// <summary>
    /// Walks like Move_Action, but OnUpdate neither recalculates its target nor lets it go on while
    /// the battle is locked.
    /// </summary>
    Force_Move_Action,
    /// <summary>
    /// OnUpdate skips a unit in this state, so something else must set another state before it can
    /// act.
    /// </summary>
    MoveIn_Wait_Action,
}

public enum EffectAttachPoint { NONE, FOOT, CENTER, HEAD, HEAD_UP }

/// <summary>One monster on the battle field. This file holds its fields, its life cycle and what it decides each frame.</summary>
public partial class MonsterComponent : BaseComponent
{
    public delegate void MonsterDamageHandler();

    const float Tiny = 1e-5f;

    /// <summary>The template of its model.</summary>
    public Template MonsterKey = null!;
    public float monsterScale = 1;
    public bool isMeleeAttack;
    public float moveSpeed = 3.4f, moveInSpeed = 3.4f, moveOutSpeed = 4.2f;
    /// <summary>The reach of a melee skill.</summary>
    public float multiRange = 1.8f;

    protected bool isWorldBoss;
    /// <summary>
    /// Holds 0, which is no member of the enum, until Initialize calls SetWaitState; CanAction is
    /// false until then.
    /// </summary>
    protected MonsterActionState currentState;
    protected MonsterAnimationController anim = null!;
    protected MonsterHPBar? hpBar;
    protected CommonAttackAction? commonAction;
    protected AttackAction? skillAction, currentAction;
    VideoRecorder? videoRecorder;
    SceneObject? selectedEffect;
    BuffDebugInfo? info;

    // Walking and facing
    protected bool isMoveIn, isMoveOut, isInBattle;
    readonly Dictionary<int, AttackSlot> attackSlots = [];
    Vector3 positionTemp, moveTarget, MoveTargetOffset, targetForward;
    bool isBattleDarkFlag, needStepForward;
    float forwardAngle, forwardStep;

    // Attacks and skills
    float attackSpeed = 2.8f, nextAttackTime;
    int currentEnergy;
    SafeInt needCastPoint = 1;
    float nextSkillAttackTime, skillCoolDown = 2.8f, enemySkillLockTime, minusCastCostTime, dreamBossHpPercent;
    bool minusCastCostFlag, dreamBossCastOnce, interuptActionBySkill, skillEffectFlag, skillbarShowed;
    EnemySkillState enemySkillState;
    MonsterSkillPrepareEffect? prepareEffect;
    SplashActionUI? currentSplash;
    Tween? swelling;
    /// <summary>
    /// While true, Frame steps the brightness once a frame, except in a replay, which returns
    /// earlier.
    /// </summary>
    bool canLoopBrightness;
    float brightNess = 0.6f, brightStep = 0.04f;

    // Health, buffs and abilities
    protected SafeInt currentHP;
    bool isHpInit, m_isMultiAttack;
    Action<bool>? bossHPChange;
    readonly Dictionary<string, BuffAction> buffs = [];
    readonly Dictionary<int, float> resistData = [];
    float allDebuffResistData;
    AttrBuffViewComponent? attrBuffComp;
    List<AbilityModel> abilities = [];
    bool canApplyEntryAbilityFlag = true, canApplyEntrySecAbilityFlag = true;

    public event MonsterDamageHandler? MonsterDamage, MonsterHpChange;
    /// <summary>A hit or a heal, and by how much it really changed the HP: for statistics.</summary>
    public event Action<DamageData, int>? Affected;
    /// <summary>Its fall has been shown to the end.</summary>
    public event Action? MonsterDiedAction;
    /// <summary>Called once, when it has walked out.</summary>
    public event Action? moveEndAction;

    /// <summary>
    /// Side, Seq and IsEnemy read straight from it, so they fail while it is null.
    /// </summary>
    public MonsterModel Data { get; set; } = null!;
    public string Key { get; set; } = "";
    public MonsterStat Stat { get; set; } = null!;
    public Spot Spot { get; private set; } = null!;
    public SceneObject Model { get; private set; } = null!;
    public MonsterModelComponent ModelComponent { get; private set; } = null!;
    public float MonsterHeight { get; protected set; }
    public bool Dead { get; set; }
    /// <summary>Its death is the one that ends the battle.</summary>
    public bool LastDeadFlag { get; set; }
    public bool SmartAttackAI { get; set; }
    public bool IsAutoSummon { get; set; }
    /// <summary>It stands in the front row.</summary>
    public bool IsSimFront { get; set; }
    /// <summary>
    /// False stops the decisions in OnUpdate, though a unit already in Move_Action still walks
    /// while the battle is locked.
    /// </summary>
    public bool CanDoAction { get; set; } = true;
    public bool CanTarget { get; set; } = true;
    public bool CommonActionEnabled { get; private set; } = true;
    public bool SkillActionEnabled { get; private set; } = true;
    public bool IsNumbState { get; set; }
    public bool IsStoneState { get; private set; }
    public bool IsFrozen { get; private set; }
    /// <summary>The reach of its common attack.</summary>
    public float casterRange { get; set; }
    /// <summary>Its place at its present target.</summary>
    public AttackSlot? nearestSlot { get; private set; }
    /// <summary>In a tutorial's ordered entry: it has had its turn.</summary>
    public bool moveToTarget { get; set; }
    /// <summary>Scratch value of the target search.</summary>
    public float DynamicDistance { get; set; }
    public float MonsterSpeedPercent { get; private set; }
    /// <summary>Battle seconds since it started, pauses included.</summary>
    public float CurrentTime { get; set; }
    /// <summary>In a test battle: it gets ready, calls <see cref="InitDonwAction"/> and then stands still.</summary>
    public bool testFlag { get; set; }
    public Action? InitDonwAction { get; set; }

    public BattleSide Side => Data.Side;
    public int Seq => Data.Seq;
    public bool IsEnemy => Side == BattleSide.RIGHT;
    /// <summary>
    /// The sign of the side: 1 for an enemy, -1 for the player's. The model multiplies its turn of
    /// 16 degrees by the negative of it, giving -16 and 16.
    /// </summary>
    public int SidePValue => IsEnemy ? 1 : -1;
    public Vector3 Position => Node.Position;
    public Vector3 Forward => Node.Forward;
    public MonsterAnimationController MonsterAnim => anim;
    public bool WorldBoss => isWorldBoss;
    /// <summary>The captain of a wave; that of another player's team is no boss.</summary>
    public bool LooksLikeBoss => IsEnemy && Data.IsCaptain && !IsPVPFlag;
    public bool InBattle => isInBattle;
    public MonsterActionState CurrentState => currentState;
    public bool CanAction => currentState == MonsterActionState.Update_Action;

    MonsterComponent? Target => nearestSlot?.target;
    /// <summary>
    /// A slot can outlive its target, so this gives null for a dead or destroyed one, where Target
    /// would still return it.
    /// </summary>
    MonsterComponent? LiveTarget => Target is { Dead: false, IsDestroyed: false } target ? target : null;

    protected override void Created() => InitMonsterState();

    public virtual void InitMonsterState()
    {
        // A second call must not build another model or add the animation listeners twice.
        if (Model != null) return;

        // The spot comes first because the model is created under its node.
        Spot = Spot.Create(this);
        Model = MonsterKey.Instantiate(Spot.Node);
        Model.Scale = monsterScale;
        ModelComponent = Model.Get<MonsterModelComponent>()!;
        ModelComponent.IsWorldBoss = isWorldBoss;
        // Fills the cached table of attachment points if nothing has yet, so the model's bones
        // must exist by now.
        if (isWorldBoss) ModelComponent.ChangeWorldBossCenter();

        anim = Node.Add<MonsterAnimationController>();
        anim.SetupAnim(Model.Get<Animation>()!, ModelComponent);
        // The end of the clip calls the handler, so a death or a push-back is completed only once
        // its animation has played out.
        anim.AddEventListener(MonsterAnimationState.Dead, MonsterAnimationController.ClipEnd, monsterDeathHandler);
        anim.AddEventListener(MonsterAnimationState.Push_Back, MonsterAnimationController.ClipEnd, HitBackHandler);
    }

    public override void ConfigListeners()
    {
        NotificationCenter.MonsterDead += MonsterDeadActionHandler;
        NotificationCenter.CastBossSkill += CastBossSkill;
    }

    public override void RemoveListeners()
    {
        // Removes the same handlers that ConfigListeners adds; one left behind would still be
        // called for a unit that is gone.
        NotificationCenter.MonsterDead -= MonsterDeadActionHandler;
        NotificationCenter.CastBossSkill -= CastBossSkill;
    }

    public override void Initialize()
    {
        Data.SaveMonsterBattleData();
        Stat = new();
        // Must come before the attack interval is read from Stat below.
        Stat.InitStat(Data, IsPVPFlag);
        AddGlobalShieldData();
        needCastPoint = Data.IsStrangerMonster ? HighestCastPoint : 1;
        if (manager.staging != null && !isWorldBoss) Spot.Enter();
        // Scales the model's own height: without a Model on its node that is 2.4, so a scale of
        // 1.5 gives 3.6.
        MonsterHeight = ModelComponent.MonsterHeight * monsterScale;
        attackSpeed = Stat.Speed;
        ResetHP();
        if (!isWorldBoss) CreateHpBar();
        ModelComponent.CreateShadow(IsEnemy);
        CanDoAction = true;
        SetWaitState();
        // A replayed unit stays in the waiting state without abilities or a first attack;
        // SetReplayData has to give it its actions.
        if (manager.Mode == BattleMode.VIDEO_REPLAY) return;
        if (manager.Mode == BattleMode.VIDEO_RECORD) SetReplayData(null);

        ResetInitAttack();
        float rangedReach = IsSimFront ? 2.5f : 4;
        casterRange = isMeleeAttack ? 1.5f : rangedReach;
        InitAbilities();
        if (testFlag)
        {
            // Disabled before the callback, so that the callback can still enable it again.
            IsEnabled = false;
            InitDonwAction?.Invoke();
            return;
        }
        ResetMoveInPosition();
        // A summoned unit walks in by itself; the others only announce that they are ready and
        // stay waiting.
        if (IsAutoSummon) MoveIn();
        else NotificationCenter.RaiseMonsterInitMoveIn();
    }

    protected override void Frame()
    {
        CurrentTime += DeltaTime;
        if (manager.Mode == BattleMode.VIDEO_REPLAY)
        {
            // Plays at most one due action a call. If a frame takes the clock to 1.05 with actions
            // at 1.00 and 1.01, the second follows a frame later.
            videoRecorder?.Setup(CurrentTime);
            return;
        }
        base.Frame();
        if (canLoopBrightness) StepBrightness();
    }

    public override void OnUpdate()
    {
        if (manager.BattleLocked)
        {
            // A lock stops attacks, skills and timers, but a living unit finishes its walk.
            if (currentState == MonsterActionState.Move_Action && !Dead) DoMoveAction();
            return;
        }
        if (IsBoundaryMeleeWaitState) StopWaitingInVain();
        // Tests the boundary wait again, since the call above may have ended it.
        if (IsBoundaryMeleeWaitState || currentState == MonsterActionState.MoveIn_Wait_Action || Dead || !CanDoAction) return;
        if (BattleManager.playType == PlayType.ENERGY && CheckAutoCastEnergySkill()) return;
        if (IsEnemy && UpdateEnemySkill()) return;
        if (!IsEnemy && minusCastCostFlag) CaucalMinusCastCost();

        if (currentState is MonsterActionState.Move_Action or MonsterActionState.Force_Move_Action)
        {
            // The target is followed only in a fight; walking in or out keeps the destination
            // already set.
            if (currentState == MonsterActionState.Move_Action && !isMoveIn && !isMoveOut) CaucalteMoveTarget();
            DoMoveAction();
            // Walking counts towards the next attack. With an interval of 2.8 and a counter at 0,
            // 2 seconds of walking leave 0.8 to wait on arrival.
            nextAttackTime += DeltaTime;
            return;
        }
        // When this returns true the frame is used up, and the attack counter does not advance.
        if (CanAction && KeepUpWithTarget()) return;

        DoCheckRangeOutBoundary();
        // Asked again because the boundary check may have changed the state. While common attacks
        // are disabled the counter stands still here.
        if (!CanAction || !CommonActionEnabled) return;
        nextAttackTime += DeltaTime;
        // attackSpeed is an interval in seconds, so a larger value means slower attacks.
        if (nextAttackTime >= attackSpeed) CastCommonAction(null);
    }

    protected override void Destroyed()
    {
        base.Destroyed();
        RestoreCard();
        // Null if the unit is destroyed before Initialize has run.
        Stat?.Dispose();
        info?.Node.Destroy();
        DisposeHpBar();
        ClearSplash();
    }

    public void SetMoveState()
    {
        Enter(MonsterActionState.Move_Action, MonsterAnimationState.Move);
        ChangeForward();
    }

    public void SetWaitState() => Enter(MonsterActionState.MoveIn_Wait_Action, MonsterAnimationState.Idle);

    public void SetStandBy() => Enter(MonsterActionState.Update_Action, MonsterAnimationState.Idle);

    /// <summary>
    /// Changes the state alone and leaves the current clip playing; SetStandBy also starts the idle
    /// clip.
    /// </summary>
    public void SetActionState() => currentState = MonsterActionState.Update_Action;

    /// <summary>Ready for a new wave.</summary>
    public void ResetBattleState()
    {
        // The action is only forgotten here, not interrupted as in InterruptCurrentAction.
        currentAction = null;
        CanDoAction = true;
        SetActionState();
        ResetInitAttack();
    }

    public void ResetState() => ResetBattleState();

    /// <summary>Without actions it records; with them it plays them back.</summary>
    public void SetReplayData(VideoActions? actions)
    {
        // A new recorder starts at the first action, so calling this again restarts a replay or
        // drops what was recorded.
        videoRecorder = new();
        videoRecorder.SetupVideo(this, actions);
    }

    /// <summary>
    /// Null unless SetReplayData has been called.
    /// </summary>
    public VideoActions? GetActions() => videoRecorder?.actions;

    public void RecorderAction(ActionData action) => videoRecorder?.RecordAction(action);

    public string LogSide() => $"  Side:{Side}, Seq:{Seq}";

    void Enter(MonsterActionState state, MonsterAnimationState clip)
    {
        // The clip starts while currentState still holds the state being left.
        Play(clip);
        currentState = state;
    }

    protected void InterruptCurrentAction()
    {
        currentAction?.InterruptAction();
        currentAction = null;
    }
}
