/*
 * Repeats a battle between two edited teams and gathers damage, wins and run lengths for a result
 * view. StartSeries clears the static totals and creates the first battle. In each run
 * SetBattleData adds one record per card, BattleEnd fills those records, and CloseRun is then
 * handed either the next battle or ParseData. Because the totals are shared by the class, they
 * hold one series at a time.
 */
namespace Pembra;

/// <summary>One run of a series between two edited teams. Each run has a scene of its own, so the series is kept by the class.</summary>
public class TestEditorBattle : TalliedBattle
{
    const int gametimes = 600;

    static readonly List<BattleTestResultData> btrDatas = [];
    static readonly List<int> gameTimeList = [];
    static int times, wincounts;

    BattleTestData btData = null!;

    public static void StartSeries(BattleTestData data)
    {
        times = wincounts = 0;
        btrDatas.Clear();
        gameTimeList.Clear();
        BattleManager.Load().CreateTestBattle(data);
    }

    /// <param name="mode">0 for a common attack.</param>
    public static void AddResultDamage(string id, int damage, int mode)
    {
        // An id comes back in each run, so the search starts from the end to find the record added
        // for the current run. SetBattleData must have added it, or the next line fails on null.
        var record = btrDatas.FindLast(record => record.Id == id)!;
        if (mode == 0) record.CommonDamage += damage;
        else record.SkillDamage += damage;
    }

    public static int GetMean(IEnumerable<int> values) => (int)values.Average();

    public static int GetMedian(IEnumerable<int> values)
    {
        int[] sorted = [.. values.Order()];
        // Averages the two middle values, which are one and the same for an odd count: 1, 2, 4, 9
        // gives (2 + 4) / 2 = 3. A half is dropped, the long sum can't overflow, and an empty list
        // throws.
        return (int)(((long)sorted[(sorted.Length - 1) / 2] + sorted[sorted.Length / 2]) / 2);
    }

    public override void SetBattleData(List<MonsterModel>? players, object? data)
    {
        btData = (BattleTestData)data!;
        btrDatas.AddRange(btData.players.Select(card => new BattleTestResultData(card, isEnemy: false, times)));
        btrDatas.AddRange(btData.enemies.Select(card => new BattleTestResultData(card, isEnemy: true, times)));
        SetBattleBG("1");
        CreatePlayer(btData.players);
        CreateEnemy(btData.enemies);
        StartClock(gametimes);
    }

    public override void DoMonsterMoveIn()
    {
        manager.ChangeSpeed(btData.playspeed);
        manager.HUD?.ShowAuto();
        base.DoMonsterMoveIn();
    }

    public override void KillBattle() => btData.CloseRun(this, Game.ShowHome);

    public override void BattleEnd(bool isWin)
    {
        // The base call sets Winner, so a repeated end must leave here or the run would be counted
        // twice.
        if (Winner != null) return;

        base.BattleEnd(isWin);
        foreach (var tally in Tallies)
        {
            AddResultDamage(UnitOf(tally).Data.Id, (int)tally.Damage, mode: 0);
            AddResultDamage(UnitOf(tally).Data.Id, (int)tally.SkillDamage, mode: 1);
        }
        if (isWin) wincounts++;
        gameTimeList.Add((int)MathF.Ceiling(Seconds));
        times++;
        btData.CloseRun(this, times < btData.times ? () => BattleManager.Load().CreateTestBattle(btData) : ParseData);
    }

    static void ParseData()
    {
        var playerResultList = SetupResultList(isEnemy: false);
        var enemyResultList = SetupResultList(isEnemy: true);
        BattleEditorResultView.Show().SetData(playerResultList, enemyResultList, wincounts, GetMean(gameTimeList), GetMedian(gameTimeList));
    }

    /// <summary>
    /// Totals are summed per run before the median is taken, as medians don't add up: common 1, 2,
    /// 9 with skill 9, 1, 1 has medians 2 and 1, but a total median of 10.
    /// </summary>
    static List<BattleTestResultItemData> SetupResultList(bool isEnemy) =>
    [
        .. from record in btrDatas
           where record.IsEnemy == isEnemy
           group record by record.Id into runs
           let common = runs.Select(run => run.CommonDamage)
           let skill = runs.Select(run => run.SkillDamage)
           let total = runs.Select(run => run.CommonDamage + run.SkillDamage)
           select new BattleTestResultItemData(
               runs.Last().DescId, GetMean(common), GetMedian(common), GetMean(skill), GetMedian(skill), GetMean(total), GetMedian(total)),
    ];
}
