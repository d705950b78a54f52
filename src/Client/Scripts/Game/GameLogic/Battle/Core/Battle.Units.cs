/*
 * Turns cards and wave entries into units that stand in the battle. Each route goes through
 * CreateUnit, which runs the card hook, builds the unit and runs the unit hook; the finished group
 * then gets its positions and is registered with the monster manager. A card's side must be set
 * before CreateUnit, because CreateMonster reads it for the unit's position. Player teams and
 * enemy line-ups end with PostMonsterListData, summoned groups do not.
 */
namespace Pembra;

// Making the units of both sides. The "Post…" methods are where a mode changes cards and units on their way.
public partial class Battle
{
    /// <summary>
    /// Runs for enemy cards only, ahead of PostMonsterModelData; index is the entry's place in the
    /// list it came from.
    /// </summary>
    public virtual void PostMonsterModelCheckData(MonsterModel monster, int index) { }

    public virtual void PostMonsterModelData(MonsterModel monster, bool isEnemy) { }

    public virtual void PostMonsterData(MonsterComponent monster) { }

    public virtual void PostMonsterComponentData(MonsterComponent monster, bool isEnemy) { }

    /// <summary>
    /// Gets just the first player unit, before the team is positioned.
    /// </summary>
    public virtual void ApplyAlbumMonsterComponentData(MonsterComponent monster) { }

    public virtual void PostMonsterListData(List<MonsterComponent> monsters, bool isEnemy) { }

    public virtual MonsterModel CreateEnemyMonster(BattleMonsterData enemy) => MonsterModel.Create(enemy.Id, MonsterOwnerType.Monster);

    public void CreatePlayer(List<MonsterModel> players)
    {
        this.players = players;
        CanApplyPlayerEnterData = true;
        List<MonsterComponent> units = [];
        foreach (var (index, card) in players.Index())
        {
            card.Side = BattleSide.LEFT;
            card.CheckID = $"u_{index}";
            // Cleared before CreateUnit, so that abilities added by PostMonsterModelData survive.
            card.ClearAllAbilities();
            if (card.OwnerType == MonsterOwnerType.Player) card.CloneBattleSlotFromCache();
            units.Add(CreateUnit(card, isEnemy: false));
        }
        if (units.Count > 0) ApplyAlbumMonsterComponentData(units[0]);
        InitMonstersPositionAndSeq(units, isLeft: true);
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
        var units = CreateUnits(enemies, isSommon: true);
        // Positions are worked out before the units are registered and shown.
        BattlePositionHelper.CaucalateSummonPosition(units);
        AddMonsterToManager(units);
        foreach (var unit in units)
        {
            // Marks the unit so that DoMonsterStartAttack leaves it out of the number of reports
            // it waits for.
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
        // An old model gets both steps, 0.18 and 0.03; a new one gets 0.03 alone.
        if (!unit.ModelComponent.isNewModel) unit.AddMonsterScale(0.18f);
        unit.AddMonsterScale(0.03f);
        PostMonsterData(unit);
        node.Position = PositionHelper.GetPosition(monster.Side, monster.Seq);
        node.Forward = new(-unit.SidePValue, 0, 0);
        node.Scale = 1;
        unit.SetMonsterActive(false);
        return unit;
    }

    /// <summary>Null for a kind that the table doesn't know.</summary>
    protected MonsterComponent? CreateMonsterComponent(BattleMonsterData entry, int index, bool isSommon)
    {
        // Summoned entries bypass CreateEnemyMonster, so a mode that overrides it changes wave
        // enemies but not reinforcements.
        var card = isSommon ? MonsterModel.Create(entry.Id, MonsterOwnerType.Monster) : CreateEnemyMonster(entry);
        if (!card.IsMonsterExsit) return null;

        card.ResetLevel(entry.MonsterLevel, checkLimit: false);
        card.SetEnemyData(entry.SkillLevel, entry.EnemyMonsterKey);
        card.IsCaptain = entry.IsBoss;
        if (entry.IsBoss) card.SetMonsterHP(entry.HPScale);

        var unit = CreateEnemyUnit(card, index);
        // At skill level 0 or below the unit loses its skill actions before it joins the line-up.
        if (entry.SkillLevel <= 0) unit.Node.GetAll<SkillAttackAction>().ForEach(skill => skill.DestroyComponentNow());
        if (entry.IsBoss) unit.AddMonsterScale(entry.BossScale);
        return unit;
    }

    protected static void InitMonstersPositionAndSeq(List<MonsterComponent> units, bool isLeft)
    {
        BattlePositionHelper.CaucalateDynamicPositonAndSeq(units, isLeft);
        AddMonsterToManager(units);
    }

    protected static void AddMonsterToManager(List<MonsterComponent> units) => units.ForEach(Units.AddMonster);

    /// <summary>
    /// OfType drops the nulls of unknown kinds, but the index still counts them: if the second of
    /// three entries is unknown, the others keep 0 and 2.
    /// </summary>
    List<MonsterComponent> CreateUnits(List<BattleMonsterData> enemies, bool isSommon) =>
        [.. enemies.Select((entry, index) => CreateMonsterComponent(entry, index, isSommon)).OfType<MonsterComponent>()];

    MonsterComponent CreateEnemyUnit(MonsterModel card, int index)
    {
        card.Side = BattleSide.RIGHT;
        PostMonsterModelCheckData(card, index);
        return CreateUnit(card, isEnemy: true);
    }

    MonsterComponent CreateUnit(MonsterModel card, bool isEnemy)
    {
        PostMonsterModelData(card, isEnemy);
        var unit = CreateMonster(card);
        // Set before PostMonsterComponentData, so a mode can still override it for a single unit.
        unit.SmartAttackAI = isEnemy;
        PostMonsterComponentData(unit, isEnemy);
        return unit;
    }

    void LineUpEnemies(List<MonsterComponent> units)
    {
        // Summoned units don't pass through here and so never enter this list. Several units of
        // one kind give several equal entries.
        EnemyKinds = units.ConvertAll(unit => unit.Data.DescId);
        InitMonstersPositionAndSeq(units, isLeft: false);
        PostMonsterListData(units, isEnemy: true);
    }
}
