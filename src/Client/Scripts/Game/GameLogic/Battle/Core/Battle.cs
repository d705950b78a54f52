/*
 * Takes a battle from set-up to its end and leaves the steps open for modes to override. OnInit
 * subscribes to the notifications that drive it, and SetBattleData and CreateEnemy build the
 * sides. The units' reports then set the pace: one counter holds the walk-in until all have
 * reported, a second holds the abilities until all are in place. CheckDarma can interrupt with a
 * story scene and keeps the follow-up in currentAction until the scene finishes. An end or a
 * timeout locks the battle, and Dispose undoes the subscriptions.
 */
namespace Pembra;

public enum MoveInOrder { Same, PlayerFirst, EnemyFirst }

/// <summary>The base of every battle mode: builds both sides, lets them walk in together, and hears of the battle's end.</summary>
public class Battle : BaseGameBehaviour
{
    /// <summary>
    /// StartNextWavePlayerMonstersMoveIn asks for seats 0 to 4 on each side; a unit seated higher
    /// would not be sent in by it.
    /// </summary>
    const int Seats = 5;

    protected BattleManager manager = null!;
    protected List<MonsterModel> players = [];
    protected BattleFriendAssistantModel? assistant;
    protected PositionOffsetManager? offsetManager;
    protected DramaType dramaType;
    /// <summary>
    /// Both counters hold reports received so far and must be back at zero before a new wave
    /// reports.
    /// </summary>
    protected int InitMoveCount;
    protected int InitMonsterStartAttackCount;
    /// <summary>What follows the drama that is open.</summary>
    protected Action<bool>? currentAction;

    public MoveInOrder MonsterMoveInOrder { get; set; }
    public bool IsReviveMoveIn { get; set; }
    public bool CanApplyPlayerEnterData { get; set; }
    /// <summary>The kinds that the present enemies started with.</summary>
    public List<string> EnemyKinds { get; private set; } = [];
    public virtual bool IsNewBattle => false;

    static MonsterManager Units => MonsterManager.Instance;

    public override void OnInit()
    {
        NotificationCenter.BattleEnd += BattleEnd;
        NotificationCenter.MonsterMoveOut += DoMonsterMoveOut;
        NotificationCenter.MonsterInitMoveIn += DoMonsterInitMoveIn;
        NotificationCenter.MonsterMoveIn += MonsterMoveIn;
        NotificationCenter.BattleTimeOut += BattleTimeOut;
        NotificationCenter.MonsterStartAttack += DoMonsterStartAttack;
        manager = BattleManager.Instance;
        manager.CamInitPosition();
    }

    /// <summary>
    /// Each subscription made in OnInit needs its counterpart here, or a closed battle would go on
    /// reacting to notifications.
    /// </summary>
    public override void Dispose()
    {
        NotificationCenter.BattleEnd -= BattleEnd;
        NotificationCenter.MonsterMoveOut -= DoMonsterMoveOut;
        NotificationCenter.MonsterInitMoveIn -= DoMonsterInitMoveIn;
        NotificationCenter.MonsterMoveIn -= MonsterMoveIn;
        NotificationCenter.BattleTimeOut -= BattleTimeOut;
        NotificationCenter.MonsterStartAttack -= DoMonsterStartAttack;
        // The summon index is kept by the helper, not by this battle, so it is reset for the next
        // one.
        BattlePositionHelper.InitSummonIndex();
    }

    public static int SortCompare(MonsterComponent a, MonsterComponent b) => a.Seq.CompareTo(b.Seq);

    public virtual void SetBattleBG(string? bgi) => manager.SetBackGround(bgi);

    /// <summary>
    /// Without a given team the saved formation plays. The second argument is unused here and is
    /// there for overrides.
    /// </summary>
    public virtual void SetBattleData(List<MonsterModel>? players, object? data) => CreatePlayer(players ?? FormationData.Players);

    public virtual void SetExtraData(object? data) { }

    /// <summary>
    /// Null keeps the assistant set earlier, so a call without one can't clear it.
    /// </summary>
    public virtual void SetBattleAssistant(BattleFriendAssistantModel? helper) => assistant = helper ?? assistant;

    public virtual void StopBattle()
    {
        // The lock also halts the skill point controllers, which check it at the top of their
        // OnUpdate.
        manager.BattleLocked = true;
        manager.StopBattle();
    }

    /// <summary>The player gives up.</summary>
    public virtual void KillBattle() { }

    public virtual void StartBattle()
    {
        manager.ResumeBattle();
        manager.BattleLocked = false;
        // Units are created hidden; this is where those of both sides appear.
        SetAllMonsterActive();
    }

    public virtual void DoMonsterMoveOut() { }

    /// <summary>Nobody walks in before every unit has reported.</summary>
    public virtual void DoMonsterInitMoveIn()
    {
        // With five units against three, the first seven reports return here and the eighth lets
        // everybody in.
        if (++InitMoveCount < Units.Monsters.Count) return;

        InitMoveCount = InitMonsterStartAttackCount = 0;
        StartNextWavePlayerMonstersMoveIn();
        manager.CamMoveIn();
        // Cleared only after the units have been sent in, so the flag can still be read while they
        // start.
        IsReviveMoveIn = false;
    }

    /// <summary>Abilities are laid when every unit has reached its place. Some may have fallen by then.</summary>
    public virtual void DoMonsterStartAttack()
    {
        // The total is counted afresh with each report, so a unit that is gone from the list is no
        // longer waited for. If six have reported and the total falls to five, the next report
        // passes.
        if (++InitMonsterStartAttackCount < Units.Monsters.Values.Count(unit => !unit.IsAutoSummon)) return; // the summoned never report

        InitMonsterStartAttackCount = 0;
        ApplyAbilities();
        // Comes after the abilities, so an override sees health as they have left it.
        InitPlayerMonsterTotalHP();
    }

    public virtual void ApplyPlayerAssistantWaveAbility() { }

    public virtual void InitPlayerMonsterTotalHP() { }

    public virtual void PostMonsterStartAttack(MonsterComponent target) => target.ApplayBattleAbility();

    public virtual void DoMonsterMoveIn() { }

    public virtual void StartNextWavePlayerMonstersMoveIn()
    {
        // Also reset here because a mode may call this directly, without the count in
        // DoMonsterInitMoveIn.
        InitMonsterStartAttackCount = 0;
        foreach (var side in Enum.GetValues<BattleSide>())
        {
            // An empty seat gives null and is skipped. One side is sent in completely before the
            // other, seat by seat.
            for (int seat = 0; seat < Seats; seat++) Units.GetMonster(side, seat)?.MoveIn();
        }
        PostMonsterInit();
    }

    public virtual void PostMonsterInit() { }

    public virtual void AddRecordAction(VideoActions actions) { }

    /// <summary>
    /// The result isn't used here; overrides act on it. Drops still lying on the field are
    /// collected before the lock.
    /// </summary>
    public virtual void BattleEnd(bool isWin)
    {
        SkillPointDroper.WaveEndAutoCollect();
        manager.BattleLocked = true;
    }

    public virtual void BattleTimeOut()
    {
        manager.SetBattleEnded();
        manager.BattleLocked = true;
        manager.StopBattle();
        // A timeout counts as a defeat. The direct call lets a mode's override of BattleEnd handle
        // it like any other loss.
        BattleEnd(false);
    }

    public virtual void CloseBattle() => manager.ClearBattle();

    /// <summary>
    /// An override may return true only for an ID that isn't null, since CheckDarma then passes it
    /// on unchecked.
    /// </summary>
    public virtual bool CanShowDrama(string? dramaID, bool endBattle) => false;

    public string GetAssistantID() => assistant?.PlayerId ?? "";

    public void InitOffsetManager()
    {
        offsetManager = PositionOffsetManager.Create();
        offsetManager.SetMonsterPositionOffSet(isInit: true);
    }

    public void PlayBattleMusic(string name) => MusicManager.LoadAndPlay(name);

    public void SetAllMonsterActive()
    {
        foreach (var unit in Units.Monsters.Values) unit.SetMonsterActive(true);
    }

    public void MonsterMoveIn() => DoMonsterMoveIn();

    /// <summary>Plays a story scene when the mode wants it, with the battle paused; either way <paramref name="action"/> follows.</summary>
    public bool CheckDarma(string? dramaID, Action<bool>? action, bool endBattle)
    {
        // Without a scene the action runs at once, before this method returns. Its false argument
        // is the same value that an unskipped scene gives, so callers tell the two apart by the
        // return value.
        if (!CanShowDrama(dramaID, endBattle))
        {
            action?.Invoke(false);
            return false;
        }
        manager.DisableBattle();
        // Stored before the scene opens, because the finish callback takes the action from this
        // field.
        currentAction = action;
        // A scene during the battle closes through CloseDrama, which enables the battle again.
        // After the battle's end FinishDrama runs alone and the battle stays disabled.
        openDrama(dramaID!, endBattle ? FinishDrama : CloseDrama, endBattle);
        return true;
    }

    public void openDrama(string dramaId, Action<bool> finish, bool endBattle)
    {
        DramaScreen.CreateDrama(DramaModel.Create(dramaType, dramaId, null, IsNewBattle, null, finish, black: true, delay: false),
            !endBattle);
        manager.HUD?.MoveParticlesBack(true);
    }

    public void CloseDrama(bool skipped)
    {
        // Enabled before the follow-up runs, so an action that pauses the battle again has the
        // last word.
        manager.EnableBattle();
        FinishDrama(skipped);
        manager.HUD?.MoveParticlesBack(false);
    }

    protected virtual void ApplyAbilities()
    {
        // A copy, since an ability that adds or removes a unit would otherwise change the
        // collection under the loop. Units added meanwhile are not visited.
        List<MonsterComponent> units = [.. Units.Monsters.Values];
        foreach (var unit in units) PostMonsterStartAttack(unit);
        // A second pass, so that these abilities meet units that have all received their first
        // ones.
        foreach (var unit in units) unit.ApplyBattleSecAbility();
        ApplyPlayerAssistantWaveAbility();
    }

    // Making the units of both sides. The "Post…" methods are where a mode changes cards and units on their way.
    public virtual void PostMonsterModelCheckData(MonsterModel monster, int index) { }

    public virtual void PostMonsterModelData(MonsterModel monster, bool isEnemy) { }

    public virtual void PostMonsterData(MonsterComponent monster) { }

    public virtual void PostMonsterComponentData(MonsterComponent monster, bool isEnemy) { }

    public virtual void ApplyAlbumMonsterComponentData(MonsterComponent monster) { }

    public virtual void PostMonsterListData(List<MonsterComponent> monsters, bool isEnemy) { }

    public virtual MonsterModel CreateEnemyMonster(BattleMonsterData enemy) => MonsterModel.Create(enemy.Id, MonsterOwnerType.Monster);

    public void CreatePlayer(List<MonsterModel> players)
    {
        this.players = players;
        // Raised again with each new set of player units.
        CanApplyPlayerEnterData = true;
        List<MonsterComponent> units = [];
        foreach (var (index, card) in players.Index())
        {
            card.Side = BattleSide.LEFT;
            // The first card gets u_0, the second u_1. The ID is set before CreateUnit, so the
            // hooks can read it.
            card.CheckID = $"u_{index}";
            card.ClearAllAbilities();
            // Only the player's own cards take their battle slots from the cache; borrowed or
            // other cards keep what they carry.
            if (card.OwnerType == MonsterOwnerType.Player) card.CloneBattleSlotFromCache();
            units.Add(CreateUnit(card, isEnemy: false));
        }
        if (units.Count > 0) ApplyAlbumMonsterComponentData(units[0]);
        InitMonstersPositionAndSeq(units, isLeft: true);
        // The display gets the units once they have been positioned and registered.
        manager.HUD?.AddPlayerMonsters(units);
        PostMonsterListData(units, isEnemy: false);
    }

    /// <summary>A wave. A melee boss takes the middle of the front row.</summary>
    public virtual void CreateEnemy(List<BattleMonsterData> enemies) =>
        LineUpEnemies([.. CreateUnits(enemies, isSommon: false).OrderByDescending(unit => unit.Data.IsCaptain && unit.isMeleeAttack)]);

    /// <summary>Another player's team.</summary>
    public void CreateEnemy(List<MonsterModel> enemies) => LineUpEnemies([.. enemies.Select(CreateEnemyUnit)]);

    /// <summary>Enemies that join a running wave; they walk in by themselves.</summary>
    public void CreateSummonMonster(List<BattleMonsterData> enemies)
    {
        // Nulls are already filtered out, so a group of unknown kinds gives an empty list and the
        // loop below does nothing.
        var units = CreateUnits(enemies, isSommon: true);
        BattlePositionHelper.CaucalateSummonPosition(units);
        AddMonsterToManager(units);
        foreach (var unit in units)
        {
            unit.IsAutoSummon = true;
            unit.SetMonsterActive(true);
        }
    }

    /// <summary>A hidden unit for a card, facing the other side.</summary>
    public MonsterComponent CreateMonster(MonsterModel monster)
    {
        var node = EntityPool.CreateMonster(monster.Prefab, monster.Config.Profession == Profession.Melee);
        BattleManager.AddHero(node);
        var unit = node.Get<MonsterComponent>()!;
        unit.Data = monster;
        if (!unit.ModelComponent.isNewModel) unit.AddMonsterScale(0.18f);
        unit.AddMonsterScale(0.03f);
        // Runs before position and direction are set, so a mode's changes to either here would be
        // overwritten.
        PostMonsterData(unit);
        node.Position = PositionHelper.GetPosition(monster.Side, monster.Seq);
        node.Forward = new(-unit.SidePValue, 0, 0);
        node.Scale = 1;
        // Stays hidden until SetAllMonsterActive, or until CreateSummonMonster shows it.
        unit.SetMonsterActive(false);
        return unit;
    }

    /// <summary>Null for a kind that the table doesn't know.</summary>
    protected MonsterComponent? CreateMonsterComponent(BattleMonsterData entry, int index, bool isSommon)
    {
        var card = isSommon ? MonsterModel.Create(entry.Id, MonsterOwnerType.Monster) : CreateEnemyMonster(entry);
        // Checked before level and health are set; CreateUnits later removes the null.
        if (!card.IsMonsterExsit) return null;

        card.ResetLevel(entry.MonsterLevel, checkLimit: false);
        card.SetEnemyData(entry.SkillLevel, entry.EnemyMonsterKey);
        // Set before the unit is built, so the hooks can tell a boss, and the wave's sorting
        // relies on it.
        card.IsCaptain = entry.IsBoss;
        if (entry.IsBoss) card.SetMonsterHP(entry.HPScale);

        var unit = CreateEnemyUnit(card, index);
        if (entry.SkillLevel <= 0) unit.Node.GetAll<SkillAttackAction>().ForEach(skill => skill.DestroyComponentNow());
        // Added on top of the steps from CreateMonster, so a boss's scale builds on that of its
        // model.
        if (entry.IsBoss) unit.AddMonsterScale(entry.BossScale);
        return unit;
    }

    protected static void InitMonstersPositionAndSeq(List<MonsterComponent> units, bool isLeft)
    {
        // Runs before registration, so the manager receives units whose seats are settled.
        BattlePositionHelper.CaucalateDynamicPositonAndSeq(units, isLeft);
        AddMonsterToManager(units);
    }

    protected static void AddMonsterToManager(List<MonsterComponent> units) => units.ForEach(Units.AddMonster);

    void FinishDrama(bool skipped)
    {
        var action = currentAction;
        // Cleared before the call, because the action may open another scene through CheckDarma.
        // Clearing afterwards would wipe that scene's follow-up.
        currentAction = null;
        action?.Invoke(skipped);
    }

    List<MonsterComponent> CreateUnits(List<BattleMonsterData> enemies, bool isSommon) =>
        [.. enemies.Select((entry, index) => CreateMonsterComponent(entry, index, isSommon)).OfType<MonsterComponent>()];

    MonsterComponent CreateEnemyUnit(MonsterModel card, int index)
    {
        // Must come before CreateUnit, where the side decides the unit's position.
        card.Side = BattleSide.RIGHT;
        PostMonsterModelCheckData(card, index);
        return CreateUnit(card, isEnemy: true);
    }

    MonsterComponent CreateUnit(MonsterModel card, bool isEnemy)
    {
        // The last chance to change the card before a unit is built from it;
        // PostMonsterComponentData then changes the unit itself.
        PostMonsterModelData(card, isEnemy);
        var unit = CreateMonster(card);
        unit.SmartAttackAI = isEnemy;
        PostMonsterComponentData(unit, isEnemy);
        return unit;
    }

    void LineUpEnemies(List<MonsterComponent> units)
    {
        // Replaced with every line-up, and filled before PostMonsterListData so that a mode can
        // read it there.
        EnemyKinds = units.ConvertAll(unit => unit.Data.DescId);
        InitMonstersPositionAndSeq(units, isLeft: false);
        PostMonsterListData(units, isEnemy: true);
    }
}
