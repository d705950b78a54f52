/*
 * Runs a world boss through its fight, from InitMonsterState and Initialize over MoveIn to
 * StartWorldBossAttack, after which OnUpdate drives everything. Two clocks rule it:
 * currentTotalTime decides when the phases begin, and currentTime serves the timetable or the
 * charge. Timetables are parsed from the config into lists of WorldBossAttackData, and a cast
 * looks its skill up in skillCache. Damage comes in through PostDamageData, which feeds the HUD
 * and, during a charge, the sum that can break it. The HUD has to be a WorldBossBattleHUD and has
 * to exist before Initialize.
 */
using System.Globalization;

namespace Pembra;

/// <summary>
/// The way leads from Noraml to Crazy_Prepare, and from there to Crazying and Crazy if the charge
/// is broken, or to KILL_ALL if it is not. Before StartWorldBossAttack the state is 0, which is
/// none of these.
/// </summary>
public enum WorldBossState
{
    Noraml = 1,

    /// <summary>It charges the skill that wipes the team out.</summary>
    Crazy_Prepare,

    /// <summary>Its charge was broken, and it hits harder.</summary>
    Crazying,

    /// <summary>Berserk: it follows its second timetable.</summary>
    Crazy,

    /// <summary>
    /// The charge ran its full time. OnUpdate does nothing more from here on.
    /// </summary>
    KILL_ALL,
}

/// <summary>
/// Entries are compared by value, so a timetable must not hold the same time and skill twice:
/// IndexOf finds the first of the two, and an entry equal to the first one counts as the start of a
/// round.
/// </summary>
public record WorldBossAttackData(float attackTime, int skillID);

/// <summary>
/// The unit of a world boss. It never walks and casts by a timetable, until it charges a skill that only enough damage can break.
/// Its skills are the actions on its object, numbered from 1; the one that plays "Boom" is that last skill.
/// </summary>
public class WorldBossComponent : MonsterComponent
{
    /// <summary>
    /// The key of the last skill in skillCache, apart from the numbers that the timetables use.
    /// </summary>
    public const int KILL_ACTION_ID = 100;
    const float LoopMaxTime = 60;   // the longest that a round may take
    /// <summary>
    /// AwayFromViewer has a length of 1, so depth is a true distance along it.
    /// </summary>
    static readonly Vector3 Place = new(0.8f, 0, 6), AwayFromViewer = new(0, -0.34202015f, 0.9396926f);
    static readonly WorldBossAttackData Fallback = new(LoopMaxTime, 1);

    static readonly DelayEffectType[] Immunities =
    [
        DelayEffectType.BURN, DelayEffectType.POISON, DelayEffectType.STUN, DelayEffectType.FROZEN, DelayEffectType.SLEEP,
        DelayEffectType.NUMB, DelayEffectType.DISAPPEAR, DelayEffectType.STONE, DelayEffectType.SILENCE,
    ];

    public Template? idleEffect, crazyEffect, chargeEffect, deadEffect;

    /// <summary>Where its model stands: so far ahead of its unit, and so far above.</summary>
    public Vector2 offSetPosition;

    /// <summary>It is drawn so much deeper in the picture, so that no fighter ends up inside it.</summary>
    public float depth = 5;

    /// <summary>The greatest depth at which a fighter stands before it. Any deeper, they would hover in front of its face.</summary>
    public float frontline = 3.4f;

    /// <summary>Degrees from facing the viewer towards the team.</summary>
    public float yaw = 24;

    /// <summary>Where the numbers of its wounds appear.</summary>
    public float woundHeight = 2.6f;

    readonly Dictionary<int, SkillAttackAction> skillCache = [];
    List<WorldBossAttackData> skillLink = [], crazySkillLink = [], currentLink = [];
    /// <summary>
    /// The entry that is cast next, not the one that was cast last.
    /// </summary>
    WorldBossAttackData currentAttackData = Fallback;
    /// <summary>
    /// The split made in Initialize. It is not renewed during the fight, as the damage dealt is
    /// measured against it.
    /// </summary>
    WorldBossHPData currentBossHPData;
    SkillAttackAction? currentSkillAction;
    VisualEffectComponent? idleVFX, prepareVFX, crazyVFX;
    float currentTime;      // of the timetable, and of the charge
    /// <summary>
    /// No phase sets it back, so the times of the phases all count from the start of the fight.
    /// </summary>
    float currentTotalTime;
    /// <summary>
    /// The damage taken since the charge began.
    /// </summary>
    int crazyPrepareHP;

    public WorldBossBattleData BossData { get; set; } = null!;
    public WorldBossState BossState { get; private set; }

    /// <summary>The damage that breaks its charge.</summary>
    public int WorldBossInterruptHP { get; private set; }

    WbLvConfig BossConfig => BossData.Config;

    static WorldBossBattleHUD Hud => (WorldBossBattleHUD)manager.HUD!;

    public override void InitMonsterState()
    {
        isWorldBoss = true;
        base.InitMonsterState();
        foreach (var action in Node.GetAll<SkillAttackAction>())
        {
            action.IsMonsterAutoSkill = false;
            // Three actions with "Boom" last get 1, 2 and 100. "Boom" has to come last, because
            // Count includes it: in second place it would leave the numbers 1, 100 and 3. The
            // order of the actions on the object is therefore part of the timetable's meaning.
            int id = action.skillActionState == MonsterAnimationState.Boom ? KILL_ACTION_ID : skillCache.Count + 1;
            skillCache[id] = action;
        }
    }

    public override void Initialize()
    {
        base.Initialize();
        MonsterHeight = woundHeight;
        idleVFX = CreateVFX(idleEffect);
        currentBossHPData = Hud.SetBossHPData(BossData.CurrentBossHP);
        // The unit fights with the health that the split gives it, and GetBossRestHPData turns its
        // losses back into the boss's real total.
        Data.HP = currentBossHPData.bossCurrentVHP;
        InitCurrentHP(currentBossHPData.bossCurrentVHP);

        var threshold = EffectTypeItemData.parseItem(GameConst.WorldBossKillSkillHP);
        // With a base of 1000 and 50 a level, level 11 needs 1000 + 50 * 10 = 1500. Level 0 counts
        // like level 1, and fractions are cut off.
        WorldBossInterruptHP = (int)(threshold.baseValue + threshold.lvValue * Math.Max(0, Data.Level - 1));
        skillLink = CreateSkillLinkData(BossConfig.SkillLevel);
        crazySkillLink = CreateSkillLinkData(BossConfig.KillSkill);
        // The berserk clip is played once by BossCrazy. Its end brings back the idle pose and ends
        // the effect that came with it.
        anim.AddEventListener(MonsterAnimationState.Bersek, MonsterAnimationController.ClipEnd, () =>
        {
            Play(MonsterAnimationState.Idle);
            RemoveCrazyEffect();
        });
    }

    public override void OnUpdate()
    {
        bool waits = IsBoundaryMeleeWaitState || currentState == MonsterActionState.MoveIn_Wait_Action;
        // Both clocks stand still while any of this holds, so time spent locked or unable to act
        // brings neither a skill nor a phase nearer.
        if (manager.BattleLocked || waits || Dead || !CanDoAction || BossState == WorldBossState.KILL_ALL) return;
        currentTime += DeltaTime;
        currentTotalTime += DeltaTime;

        // One branch runs a frame, and a change of phase goes before the timetable. It does not
        // wait for SkillActionEnabled, since it interrupts the running action. If the charge is
        // broken later than WorldBossKillSkillStart, Crazying gives way to Crazy at the next
        // update.
        if (BossState == WorldBossState.Noraml && currentTotalTime >= GameConst.WorldBossKillSkillTime) BossCrazyPrepare();
        else if (BossState == WorldBossState.Crazying && currentTotalTime >= GameConst.WorldBossKillSkillStart) BossCrazy();
        else if (BossState == WorldBossState.Crazy_Prepare) Charge();
        else if (SkillActionEnabled) FollowTimetable();
    }

    /// <summary>"8,1;20,2" casts skill 1 at the eighth second and skill 2 at the twentieth.</summary>
    public static List<WorldBossAttackData> CreateSkillLinkData(string text) =>
    [
        .. text.Split(';').Select(entry => entry.Split(',')).Where(parts => parts.Length >= 2)
            .Select(parts => new WorldBossAttackData(float.Parse(parts[0], CultureInfo.InvariantCulture), int.Parse(parts[1])))
            .OrderBy(entry => entry.attackTime),
    ];

    /// <summary>
    /// Starting at 1000 and now at 400, the unit has lost 600. Healing above the start counts as no
    /// damage.
    /// </summary>
    public int GetBossDamageData() => Math.Max(0, currentBossHPData.bossCurrentVHP - CurrentHP);

    /// <summary>
    /// A total of 5000 less those 600 leaves 4400.
    /// </summary>
    public long GetBossRestHPData() => Math.Max(0, currentBossHPData.bossTotalHP - GetBossDamageData());

    public override SkillModel? GetCurrentSkill() => currentSkillAction?.Skill;

    /// <summary>Makes it a double that faces the viewer and never acts.</summary>
    public void PoseForEntry()
    {
        IsEnabled = ModelComponent.IsEnabled = false;
        Node.LocalPosition = new(-1, 0, 0);
        Node.LocalAngles = new(350, 180, 0);
        AddMonsterScale(0.1f);
        Model.Get<Model>()!.IsGiant = false; // alone on the field, it can afford the finest edges
        CreateVFX(idleEffect);
    }

    public override void MoveIn()
    {
        isMoveIn = true;
        isInBattle = false;
        SetMonsterInitPosition(Place);
        Node.Position = Place;
        // The unit stays at Place for the fight, and only its model is moved. With no offset and a
        // depth of 5 it stands at about (0.8, -1.71, 10.7).
        Spot.Node.Position = Place + new Vector3(-offSetPosition.X, offSetPosition.Y, 0) + AwayFromViewer * depth;
        manager.staging?.Furthest = frontline;
        ModelComponent.IsEnabled = false; // it would turn the model like any fighter's
        Model.LocalAngles = new(0, yaw - 90, 0);
        SetWaitState();
        NotificationCenter.RaiseMonsterStartAttack();
    }

    public void StartWorldBossAttack()
    {
        isMoveIn = false;
        isInBattle = true;
        SetActionState();
        InitBossState();
        InitBossImmuState();
        BossState = WorldBossState.Noraml;
        ChangeBossAttackData(skillLink);
        // This has to follow ChangeBossAttackData, which sets currentTime to 0. Both clocks start
        // from the battle's own time.
        currentTime = currentTotalTime = manager.GetBattleTime();
    }

    public override void AddGlobalShieldData() =>
        Stat.DefenseModifer.AddModify(StatModify.Create(ModifyType.MODIFY_ABS, -BossConfig.Defense));

    /// <summary>
    /// Left empty so that a single hit does not stop an action. Only the sum checked in Charge
    /// breaks the boss off.
    /// </summary>
    public override void CheckDamageInteruptAction(int damage) { }

    public override void PostDamageData(int damage)
    {
        Hud.DoBossDamage(this, damage);
        if (BossState != WorldBossState.Crazy_Prepare) return;
        // Of 1200 needed, 300 dealt leave the bar at 0.75, and anything beyond 1200 leaves it at
        // 0. The charge itself ends in the next OnUpdate, not here.
        crazyPrepareHP += damage;
        Hud.UpdateBossCrazyBar(Math.Max(0, 1 - (float)crazyPrepareHP / WorldBossInterruptHP));
    }

    public override void PostAddHPData(int hp) => Hud.DoBossAddHp(this, hp);

    /// <summary>
    /// It does not test whether the boss is dead, so the caller has to know. The charge is cleared
    /// from the screen and the boss's living followers fall with it.
    /// </summary>
    public override void CheckRaidBossDead()
    {
        RemoveCrzyPrepareEffect();
        Hud.HideBossCrazyState();
        foreach (var follower in MonsterManager.Instance.GetMonsterList(BattleSide.RIGHT, doTarget: false))
        {
            if (follower != this && !follower.Dead) follower.ForceDead();
        }
    }

    public override void ShowDeadEffect()
    {
        // The effect takes the place of the model, which is hidden below, so what was to happen on
        // the death clip is dropped first.
        anim.ClearEventListener(MonsterAnimationState.Dead);
        End(ref idleVFX);
        RemoveCrazyEffect();
        CreateVFX(deadEffect);
        Model.SetActive(false);
    }

    /// <summary>Its roar.</summary>
    public void ShowCrazyVFX()
    {
        MusicManager.PlayUISound("SE_WorldBoss_Roar");
        CreateVFX(Template.Load("VFX/fx_boss_crazy_state"));
        manager.ShakeDamage(float.MaxValue, isSkill: true);
    }

    /// <summary>
    /// Null when the boss has no row for the skill. InitBossState then gives the action no data.
    /// </summary>
    static WbSkillConfig? GetBossSkillConfig(string bossId, int skillId) =>
        GameConfig.WbSkillMap.allValue.FirstOrDefault(row => row.BossId == bossId && row.SkillId == skillId);

    /// <summary>
    /// Taken by reference so that the field is emptied too, which makes a second call do nothing.
    /// </summary>
    static void End(ref VisualEffectComponent? effect)
    {
        if (effect.IsAlive()) effect.Finish();
        effect = null;
    }

    void InitBossState()
    {
        // Without the runtime setting every skill works at level 1, whatever the boss's level. The
        // last skill does so in either case.
        int level = Runtime.getOrDefaultBool("event.worldboss.skill.level.enabled", false) ? Data.Level : 1;
        foreach (var (id, action) in skillCache)
        {
            if (id == KILL_ACTION_ID) action.SetSkillData(SkillModel.Create("ATK<9999999,0>", "enemy;count<5>", "none", 1));
            else if (GetBossSkillConfig(BossConfig.BossId, id) is { } row)
                action.SetSkillData(SkillModel.Create(row.ImmediateEffect, row.Target, row.DelayEffect, level));
        }
    }

    void InitBossImmuState()
    {
        foreach (var type in Immunities) AddResistData((int)type, 100);
    }

    // The last entry begins the next round.
    void FollowTimetable()
    {
        // For "8,1;20,2" skill 1 is cast at 8 and the second entry comes up. At 20 skill 2 is
        // cast, the first entry is next again and the clock returns to 0, so a round takes 20
        // seconds and skill 1 follows 8 seconds later.
        if (currentTime < currentAttackData.attackTime) return;

        CastBossSkill(currentAttackData.skillID, clear: false);
        if (currentAttackData == GetDefaultAttackData()) currentTime = 0;
    }

    void ChangeBossAttackData(List<WorldBossAttackData> timetable)
    {
        // The new timetable starts from its beginning, even if the same list is set again.
        currentTime = 0;
        currentLink = timetable;
        currentAttackData = GetDefaultAttackData();
    }

    /// <summary>
    /// A timetable without entries gives Fallback, which casts skill 1 once every 60 seconds.
    /// </summary>
    WorldBossAttackData GetDefaultAttackData() => currentLink.FirstOrDefault() ?? Fallback;

    WorldBossAttackData GetNextAttackData(bool clear)
    {
        if (clear) return GetDefaultAttackData();
        // An entry that is not in the list gives -1 + 1 = 0, and so the first one. Past the end it
        // is the first one as well.
        int next = currentLink.IndexOf(currentAttackData) + 1;
        return currentLink.ElementAtOrDefault(next) ?? GetDefaultAttackData();
    }

    void CastBossSkill(int skillID, bool clear)
    {
        if (SetCastSkillID(skillID)) CastSkillAction(null);
        // The timetable moves on even when the skill could not be cast. Otherwise a skill without
        // data would hold up all those after it.
        currentAttackData = GetNextAttackData(clear);
    }

    bool SetCastSkillID(int skillID)
    {
        // Refuses an unknown number and an action without skill data, and leaves the running
        // action alone in both cases.
        if (skillCache.GetValueOrDefault(skillID) is not { Skill: not null } action) return false;
        InterruptCurrentAction();
        currentSkillAction = action;
        SetSkillAttackAction(action);
        return true;
    }

    void BossCrazyPrepare()
    {
        InterruptCurrentAction();
        BossState = WorldBossState.Crazy_Prepare;
        // From here the clock measures the charge, until ChangeBossAttackData gives it back to a
        // timetable.
        currentTime = 0;
        crazyPrepareHP = 0;
        prepareVFX = CreateVFX(chargeEffect);
        Play(MonsterAnimationState.Charge);
        MusicManager.PlayUISound("SE_WorldBoss_Rumble");
        Hud.ShowBossCrzayState();
        UpdateCrazyTips();
    }

    void Charge()
    {
        // Damage is tested before time, so a charge that is broken in its very last frame still
        // counts as broken.
        if (crazyPrepareHP >= WorldBossInterruptHP) BossCrazying();
        else if (currentTime >= GameConst.WorldBossKillSkillCD) BossKillALL();
        else UpdateCrazyTips();
    }

    /// <summary>
    /// The countdown ends at 1: with 10 seconds to go in all and 9.8 gone, 0.2 would round to 0.
    /// </summary>
    void UpdateCrazyTips() => Hud.UpdateCrazyTips(Math.Max(1, (int)MathF.Round(GameConst.WorldBossKillSkillCD - currentTime)));

    void RemoveCrzyPrepareEffect()
    {
        Hud.HideBossCrazyBar();
        End(ref prepareVFX);
    }

    void BossKillALL()
    {
        RemoveCrzyPrepareEffect();
        // OnUpdate stops at this state, so the cast below is the last that this class starts.
        BossState = WorldBossState.KILL_ALL;
        CastBossSkill(KILL_ACTION_ID, clear: true);
        Hud.HideBossCrazyState();
    }

    void BossCrazying()
    {
        RemoveCrzyPrepareEffect();
        BossState = WorldBossState.Crazying;
        Hud.ShowBossCrazyTips();
        // Nothing in this class takes the modifier off again, so it also holds in the Crazy phase.
        Stat.DamageModifer.AddModify(StatModify.Create(ModifyType.MOFIFY_PERCENT, GameConst.WorldBossKillSkillAttack));
        ChangeBossAttackData(skillLink);
        // Skill 1 answers the broken charge at once. With clear set, the timetable then begins at
        // its first entry, with its clock at 0.
        CastBossSkill(1, clear: true);
    }

    void BossCrazy()
    {
        // The running action has to stop before the berserk clip plays, as this phase can begin in
        // the middle of a cast.
        InterruptCurrentAction();
        BossState = WorldBossState.Crazy;
        ModelComponent.SetMonsterColor(1, 0.86f, 0.86f, 1);
        crazyVFX = CreateVFX(crazyEffect);
        Hud.HideBossCrazyState();
        ShowCrazyVFX();
        Play(MonsterAnimationState.Bersek);
        ChangeBossAttackData(crazySkillLink);
    }

    void RemoveCrazyEffect() => End(ref crazyVFX);

    // Its effects stand at its feet.
    VisualEffectComponent? CreateVFX(Template? template)
    {
        // Without a template there is no effect and the result is null, which End accepts.
        var effect = template?.Instantiate(Spot.Node);
        VisualEffectComponent.CheckInit(effect);
        return effect?.Get<VisualEffectComponent>();
    }
}
