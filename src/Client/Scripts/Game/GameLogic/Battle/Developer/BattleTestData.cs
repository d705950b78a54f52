namespace Pembra;

/// <summary>What was typed into a battle editor: two teams, and how often and how fast they fight.</summary>
public class BattleTestData : BattleData
{
    public List<MonsterModel> players = [], enemies = [];
    public int times = 1, playspeed = 1;

    public override List<string> GetAllIDS() => enemies.ConvertAll(enemy => enemy.DescId);

    public BattleParmas Order(BattleType type, BattleData battle)
    {
        var order = BattleParmas.Create("test.test", new() { ["id"] = "1" }, type); // never sent
        order.SetBattleData(players, battle, null, null);
        return order;
    }

    /// <summary>Closes a run when nobody is acting in it any more, and heals the cards for the next.</summary>
    public void CloseRun(Battle run, Action next)
    {
        var manager = BattleManager.Instance;
        MainThread.Post(() =>
        {
            if (!manager.IsAlive()) return;

            run.CloseBattle();
            foreach (var card in players.Concat(enemies)) card.ResetBattleMonsterData();
            foreach (var card in enemies) card.CastEnergy = card.Config.InitEnergy; // each cast has raised it
            next();
        });
    }
}

/// <summary>The damage that one unit dealt in one run.</summary>
public class BattleTestResultData(MonsterModel card, bool isEnemy, int run)
{
    public string Id => card.Id;
    public string DescId => card.DescId;
    public bool IsEnemy => isEnemy;
    public int times => run;
    public int CommonDamage { get; set; }
    public int SkillDamage { get; set; }
}

/// <summary>The damage that one unit dealt over all runs.</summary>
public record BattleTestResultItemData(
    string descId, int commonAtkAverage, int commonAtkMedian, int skillAtkAverage, int skillAtkMedian, int totalAtkAverage, int totalAtkMedian);
