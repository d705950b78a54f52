using Pembra.Bench;

namespace Pembra.Tests;

public class BattleEditorJourney
{
    const int Runs = 80; // fewer could differ by 15 % through chance alone

    [Fact]
    public void Two_typed_teams_fight_a_fast_series_with_the_figures_of_the_workbench()
    {
        using var play = Play.Start();
        string before = Record();
        var editor = Open(play, "battleEditorBtn");
        var rows = play.All<BattleTestEditorItemRender>().OrderBy(row => row.IsEnemy).ThenBy(row => row.Index).ToList();
        foreach (var (place, kind) in new[] { (0, "13"), (1, "14"), (2, "15"), (5, "1"), (6, "6"), (7, "44") })
            play.Tap(rows[place].id_if.Node).Type(kind).Tap(rows[place].level_if.Node).Type("20").Tap(rows[place].skilllevel_if.Node).Type("20");
        play.Tap("times_if").Type($"{Runs}").Tap("Settings/speed_if").Type("25").Tap("saveBtn").UntilSees("Expected a number in baseAtk.");
        play.Tap("loadBtn").Look("editor-full").Tap("saveBtn").Until(() => !editor.IsAlive());
        Assert.Equal($"{GameConfig.GetMonster("13")!.MaxHp}", rows[0].maxHp_if.text);

        play.Wait(2).Look("editor-battle").Until(() => play.All<BattleEditorResultView>().Count > 0, 30 * Runs).Wait(1).Look("editor-result");
        var result = play.Find<BattleEditorResultView>();
        var cells = new[] { result.playerContainer, result.enemyContainer }.SelectMany(side => side.GetAllInChildren<BattleEditorResultItemRender>());
        int[] dealt = [.. cells.Select(cell => int.Parse(cell.totalAtkAverage.text))];
        int seconds = int.Parse(result.timeMedian.text[..^1]);
        play.Tap("closeBtn").Wait(1).Find<HomeScreen>();
        Assert.Equal(before, Record());

        Open(play, "battleEditorBtn");
        Assert.Equal(6, play.All<BattleTestEditorItemRender>().Count(row => row.maxHp_if.text != ""));
        play.Tap("resetBtn").Tap("saveBtn").UntilSees("The left side is empty.").Back().Wait(1);

        var sparrings = Enumerable.Range(1, Runs)
            .Select(seed => play.Finish(play.Open("13:20,14:20,15:20", "1:20,6:20,44:20", seed, abilities: false))).ToList();
        Assert.InRange(seconds / sparrings.Average(battle => battle.Seconds), 0.85, 1.15);
        foreach (var (place, damage) in dealt.Index().Where(unit => unit.Item > dealt.Sum() / 20)) // for a healer one blow is a third
            Assert.InRange(damage / sparrings.Average(battle => battle.Tallies[place].Damage + battle.Tallies[place].SkillDamage), 0.85, 1.15);

        string Record()
        {
            var player = play.Account;
            player.SideData.Clear(); // word of others, who live on meanwhile
            return Json.Write(player);
        }
    }

    [Fact]
    public void A_story_battle_is_fought_twice_without_a_revive_and_bad_input_stays_for_mending()
    {
        using var play = Play.Start();
        Open(play, "battleEditorForMobileBtn");
        var row = play.All<BattleTestEditorSimpleItemRender>().First(row => row is { IsEnemy: false, Index: 0 });
        play.Tap(row.id_if.Node).Type("7777").Tap("saveBtn").UntilSees("There is no monster 7777.");
        row.id_if.text = "13";
        play.Tap("saveBtn").UntilSees("The right side is empty.").Tap("battleId_if").Type("9999").Tap("saveBtn").UntilSees("There is no battle 9999.");
        play.Find<BattleTestEditorSimpleView>().battleId_if!.text = "38";
        play.Tap("times_if").Type("2").Tap("speed_if").Type("10").Look("editor-simple").Tap("saveBtn");
        play.Until(() => play.All<BattleEditorWaveResultView>().Count > 0, 120).Wait(1).UntilSees("wave3:").Look("editor-waves");
        Assert.Equal("0", play.Find<BattleEditorWaveResultView>().WinTimes.text);

        play.Back().Wait(1);
        Open(play, "battleEditorForMobileBtn");
        play.Tap("saveBtn").Until(() => BattleManager.Exists && BattleManager.Instance.Speed == 10);
        play.Tap("pauseToggle").Tap("CancelBtn").Tap("Button1").Until(() => !BattleManager.isLoad).Wait(1).Find<HomeScreen>();
    }

    [Fact]
    public void The_art_scene_acts_only_when_told_to_and_the_effect_scene_by_itself()
    {
        using var play = Play.Start();
        TestArtBattleManager.Open();
        var scene = play.Wait(4).Find<TestArtBattleManager>();
        int blows = 0;
        scene.enemy.Affected += (_, _) => blows++;
        play.Wait(5);
        Assert.Equal(0, blows);
        play.Tap("attackBtn").Until(() => blows > 0).Wait(2).Tap("slotBtn").Wait(2).Tap("resetBtn").Tap("skillBtn").Wait(0.8f).Look("art-scene");
        play.Until(() => blows > 1).Restart();

        TestVFXBattleManager.Open();
        play.Until(() => MonsterManager.Instance.LeftMonsters.Values.Any(unit => unit.IsSkillAnimPlaying), 30).Wait(0.8f).Look("effect-scene");
    }

    [Theory]
    [InlineData(25, 40, 10, 25)]
    [InlineData(25, 10, 20, 30, 41)]
    public void The_median_is_the_middle(int median, params int[] values) => Assert.Equal(median, TestEditorBattle.GetMedian(values));

    static BaseDialog Open(Play play, string button)
    {
        SystemInfoView.Show();
        return play.Tap(button).Wait(1).Find<BaseDialog>();
    }
}
