using Pembra.Bench;
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Routine;

namespace Pembra.Tests;

public sealed class EndlessJourney
{
    static int Wave => BattleManager.Instance.GetCurrentWaveIndex();

    [Fact]
    public void A_run_passes_into_its_second_batch_is_ended_pays_energy_and_is_ranked()
    {
        using var play = InEndless().Look("endless");
        play.Tap("WorldBossTipsBtn").Wait(0.6f).Look("endless-tips").Back();
        play.Tap("RankList/Cell0").Wait(0.6f).Look("endless-rival").Back();

        play.Tap("AttackBtn").TakeTeam().Until(() => BattleManager.Exists && Wave == 10, 200);
        play.Until(() => play.Find<EndlessBossHPView>().Bar.IsActive).Wait(0.8f).Look("endless-boss");
        play.Until(() => Wave == 12 && play.CanTap("pauseToggle") && !BattleManager.Instance.BattleLocked, 60);
        play.Tap("pauseToggle").Tap("Button1").Find<EndlessBattleEndView>();
        play.Wait(0.8f).Look("endless-result").UntilSees("+6");

        play.Tap("ExitBtn").Until(() => play.CanTap("MoreBtn")).UntilSees($"(6/{GameConst.EndlessGainMaxEnergy})").AssertBooksAgree();
        Assert.Equal((20 - 5 + 6, 21), (play.Console.CurrentEnergy, Player.Instance.PlayerEnergyData.Available));
        var own = play.Me().Call<List<EndlessRankInfoInList>>(EndlessRankInfo_MethodName).Single(run => run.UserId == play.Account.Id);
        Assert.Equal((11, 5), (own.Score, own.Team!.Count));
        play.Tap("Ranks/MoreBtn").Wait(0.6f).Look("endless-ranking").Tap("BackBtn").Until(() => play.CanTap("AttackBtn"));
    }

    [Fact]
    public void A_run_that_breaks_off_pays_once_for_the_waves_that_were_reported()
    {
        using var play = InEndless().Tap("AttackBtn").TakeTeam().Until(() => BattleManager.Exists && Wave == 12, 200);
        string key = play.Account.Battle!.Key;
        play.Relaunch().Tap("StartBtn").UntilSees("energy back: 6", 30).Look("endless-broken-off").Tap("OK").Wait(2);
        Assert.Equal(play.Console.CurrentEnergy, Player.Instance.PlayerEnergyData.Available);
        Assert.InRange(play.Console.CurrentEnergy, 20 - 5 + 6, 20 - 5 + 6 + 2);

        var player = play.Me();
        Assert.False(player.Try(EndlessFinishBattle_MethodName, new() { ["descId"] = 12, ["sk"] = key, ["duration"] = 90 }).Success);
        Assert.False(player.Try(EndlessBattleProgress_MethodName, new() { ["descId"] = 15, ["sk"] = key }).Success);
        var page = player.Call<EndlessMainPage>(GetEndlessMainPage_MethodName);
        Assert.Equal((10, 6), (page.HighestWave, page.DailyGainValue));
    }

    [Fact]
    public void A_team_that_falls_is_offered_no_revive()
    {
        using var play = InEndless(cardLevel: 1);
        EndlessEventManager.SetEndlessWaveAllLoad(false);

        play.Tap("AttackBtn").TakeTeam().Find<EndlessBattleEndView>(400);

        Assert.InRange(Wave, 5, 30);
    }

    [Fact]
    public void A_table_with_gaps_makes_short_batches_and_its_end_wins_the_run()
    {
        using var play = InEndless();
        EndlessEventManager.SetEndlessWaveAllLoad(false);
        foreach (var row in GameConfig.EndlessBattleMap.allValue.Where(row => int.Parse(row.DescId) is 6 or > 7)) row.RefId = "none";

        play.Tap("AttackBtn").TakeTeam().Find<EndlessBattleEndView>(200);

        Assert.Equal("6", play.Find<EndlessBattleEndView>().WaveTxt.text);
    }

    [Fact]
    public void Full_energy_and_runs_that_nobody_could_make_are_refused_and_the_day_has_a_limit()
    {
        using var play = InEndless(energy: 200);
        play.Tap("AttackBtn").UntilSees("Your energy is full");
        var player = play.Me();
        Dictionary<string, object?> start = new() { ["teamIndex"] = 0, ["abilityIds"] = new[] { "1701", "4701", "<b>" } };
        Assert.Equal(GameErrorCodes.EnergyAlreadyFullBeforeEndless, player.Refusal(EndlessStartBattle_MethodName, start));

        play.Console.Energy(20);
        string key = player.Call<EndlessBattleStart>(EndlessStartBattle_MethodName, start).Key!;
        Dictionary<string, object?> Finish(int wave, int seconds = 1) => new() { ["descId"] = wave, ["sk"] = key, ["duration"] = seconds };
        play.SkipTime(TimeSpan.FromSeconds(100));
        Assert.Equal(GameErrorCodes.BattleTimeInvalid, player.Refusal(EndlessFinishBattle_MethodName, Finish(150)));
        Assert.Equal(GameErrorCodes.BattleTimeInvalid, player.Refusal(EndlessBattleProgress_MethodName, Finish(150)));
        Assert.Equal(GameErrorCodes.BadRequest, player.Refusal(EndlessFinishBattle_MethodName, Finish(202)));

        play.SkipTime(TimeSpan.FromMinutes(10));
        int limit = GameConst.EndlessGainMaxEnergy;
        Assert.Equal(limit, player.Call<EndlessBattleFinish>(EndlessFinishBattle_MethodName, Finish(201)).EnergyObtained);
        play.Console.Energy(20);
        key = player.Call<EndlessBattleStart>(EndlessStartBattle_MethodName, start).Key!;
        play.SkipTime(TimeSpan.FromMinutes(10));
        player.Call(EndlessFinishBattle_MethodName, Finish(201, seconds: 400));
        var page = player.Call<EndlessMainPage>(GetEndlessMainPage_MethodName);
        Assert.True(page is { DailyGainLimited: true, HighestWave: 200, EndlessRankInfo: [{ DurationInSecond: 200, TeamAbilities: ["1701"] }, ..] });

        RoutineEventScreen.Show(RoutineScreenType.ENDLESS);
        play.UntilSees($"({limit}/{limit})").SkipTime(TimeSpan.FromHours(12)).UntilSees($"(0/{limit})");
    }

    static Play InEndless(int cardLevel = 40, int energy = 20) =>
        DailyTaps.Start(cardLevel, server => server.Energy(energy)).OpenDaily().Tap("EndlessTab").Wait(1);
}
