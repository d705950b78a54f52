namespace Pembra;

/// <summary>What one unit did in a battle.</summary>
public sealed record Tally(BattleSide Side, string Kind, int Level)
{
    public long Damage { get; set; }
    public long SkillDamage { get; set; }
    public long Healing { get; set; }
    public long Taken { get; set; }
    public int Casts { get; set; }
    public bool Survived { get; set; } = true;
}

/// <summary>One wave between two teams, on automatic and without server, banners or rewards, in which all that happens is counted.</summary>
public abstract class TalliedBattle : Battle
{
    readonly Dictionary<string, (MonsterComponent Unit, Tally Tally)> fighters = [];
    readonly HashSet<MonsterComponent> casting = [];

    /// <summary>Null while they fight. A time-out is the right side's.</summary>
    public BattleSide? Winner { get; private set; }
    public bool TimedOut { get; private set; }
    /// <summary>By the battle's clock, which stands still during cut-ins.</summary>
    public float Seconds { get; private set; }
    /// <summary>The left team, then the right, each in the order given.</summary>
    public List<Tally> Tallies { get; } = [];

    public MonsterComponent UnitOf(Tally tally) => fighters.Values.First(fighter => ReferenceEquals(fighter.Tally, tally)).Unit;

    public override void PostMonsterListData(List<MonsterComponent> monsters, bool isEnemy)
    {
        foreach (var unit in monsters)
        {
            var tally = new Tally(unit.Side, unit.Data.DescId, unit.Data.Level);
            Tallies.Add(tally);
            fighters[unit.Key] = (unit, tally);
            unit.Affected += (record, change) => Count(tally, record, change);
        }
    }

    public override void DoMonsterMoveIn()
    {
        manager.SetAutoData(true);
        manager.StartController();
    }

    public override void InitPlayerMonsterTotalHP() => MonsterManager.Instance.InitPlayerMonsterTotalHP(showStar: true);

    public override void OnUpdate()
    {
        foreach (var (unit, tally) in fighters.Values)
        {
            if (unit.CurrentState != MonsterActionState.Cast_SkillAction) casting.Remove(unit);
            else if (casting.Add(unit)) tally.Casts++;
        }
    }

    public override void BattleEnd(bool isWin)
    {
        if (Winner != null) return;

        base.BattleEnd(isWin);
        Winner = isWin ? BattleSide.LEFT : BattleSide.RIGHT;
        TimedOut = manager.IsTimeOut;
        Seconds = MathF.Min(manager.GetBattleTime(), manager.BattleTime);
        manager.BattleEndFlag = true;
        manager.SetBattleEnded();
        manager.StopController();
        foreach (var (unit, tally) in fighters.Values)
        {
            tally.Survived = !unit.Dead;
            if (tally.Survived && !TimedOut) unit.WinBattle();
        }
    }

    /// <summary>When both sides stand on the field.</summary>
    protected void StartClock(float timeLimit)
    {
        InitOffsetManager();
        manager.InitBattleTime(timeLimit);
        manager.resetBattleTime(timeLimit);
        manager.HUD?.UpdateBattleWaveNum(1, 1);
    }

    void Count(Tally target, DamageData record, int change)
    {
        target.Taken += Math.Max(0, -change);
        if (fighters.GetValueOrDefault(record.CasterKey).Tally is not { } caster) return;

        if (change > 0) caster.Healing += change;
        else if (record.isSkillAttack) caster.SkillDamage -= change;
        else caster.Damage -= change;
    }
}
