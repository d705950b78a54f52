/*
 * Sends an edited team through the waves of a story battle several times and averages the outcome.
 * TestEditorBattleData.Create builds the waves, and StartSeries clears the static totals and
 * starts the first run. HandleBattleEnd records each run, then passes CloseRun either the next
 * start or ShowResult.
 */
namespace Pembra;

/// <summary>The waves of a story battle, against an edited team.</summary>
public class TestEditorBattleData : BattleData
{
    public BattleTestData TestData { get; private init; } = null!;

    /// <summary>None when no battle has that id.</summary>
    public static TestEditorBattleData? Create(string battleId, BattleTestData testData)
    {
        var rows = GameConfig.GetBattleConfigs(battleId);
        if (rows.Count == 0) return null;

        var data = new TestEditorBattleData { BattleId = battleId, TestData = testData };
        data.SetWaves(rows);
        return data;
    }

    public void StartTestWaveBattle() => BattleManager.LoadBattle(TestData.Order(BattleType.TEST_BATTLE, this), null);
}

/// <summary>One run of a series through those waves. Nobody is revived and nothing is sent.</summary>
public class TestEditorWaveBattle : WaveBattle
{
    static readonly List<int> livePlayerList = [], gameTimeList = [];
    static int times, wincounts;

    TestEditorBattleData currentData = null!;
    bool hasShow;

    public static void StartSeries(TestEditorBattleData data)
    {
        times = wincounts = 0;
        livePlayerList.Clear();
        gameTimeList.Clear();
        data.StartTestWaveBattle();
    }

    public override void SetBattleData(List<MonsterModel>? players, object? data)
    {
        currentData = (TestEditorBattleData)data!;
        base.SetBattleData(players, data);
    }

    public override void DoMonsterMoveIn()
    {
        manager.ChangeSpeed(currentData.TestData.playspeed);
        manager.HUD?.ShowAuto();
        base.DoMonsterMoveIn();
    }

    public override void KillBattle() => currentData.TestData.CloseRun(this, Game.ShowHome);

    protected override void HandleBattleEnd(bool isWin, int stars)
    {
        // The flag belongs to the instance, so a second end of this run is ignored, while the next
        // run's new battle starts with it unset.
        if (hasShow) return;

        hasShow = true;
        if (isWin) wincounts++;
        gameTimeList.Add((int)manager.GetBattleTime());
        livePlayerList.Add(manager.GetLiveMonstersCount(isEnemy: false));
        manager.SetBattleEnded();
        times++;
        // The count already includes this run: with three wanted, the first two lead to another
        // start and the third to ShowResult.
        currentData.TestData.CloseRun(this, times < currentData.TestData.times ? currentData.StartTestWaveBattle : ShowResult);
    }

    void ShowResult()
    {
        // Rewards come from the battle's configuration, one line per row numbered from 1, whatever
        // the runs' outcome.
        string rewards = string.Concat(GameConfig.GetBattleConfigs(currentData.BattleId).Select((row, index) => $"wave{index + 1}:{row.Rewards}\n"));
        // GetMean drops the fraction, so 2, 3 and 3 survivors show as 2.
        BattleEditorWaveResultView.Show().SetData(wincounts, TestEditorBattle.GetMean(gameTimeList), TestEditorBattle.GetMean(livePlayerList), rewards);
    }
}
