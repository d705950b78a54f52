using Pembra.Bench;
using Pembra.Server;
using static Pembra.Rpc.Methods.Routine;

namespace Pembra.Tests;

public sealed class RoutineJourney
{
    const string Coins = "11", Drill = "21", MoonQuarry = "41", NightMarket = "61", QuickWin = "3";

    [Fact]
    public void The_first_pass_pays_its_prize_and_counts_once_and_the_third_closes_the_routine_for_the_day()
    {
        using var play = DailyTaps.Start().OpenDaily().Look("routines");
        Assert.Equal(["11", "12", "21", "22"], Listed());
        var routine = GameConfig.GetRoutinesTimeConfig(Coins)!;
        int coins = Player.Instance.Wallet.Coin;

        Fight(play, Coins).PlayOn(play.Shows<RewardClaimView>).Wait(1.5f).Look("routine-prize").Settle().AssertBooksAgree();
        Assert.Equal((1, 3), (Routine(Coins).Info.Passed, RoutineManager.GetNonPassedModelCount()));
        Assert.InRange(Player.Instance.Wallet.Coin - coins, routine.Coin, 2 * routine.Coin);
        Assert.Equal(1, play.Account.Magas["30042"]);
        Assert.DoesNotContain(QuickWin, play.Account.Feats); // that trophy is the story's

        LocalData.SaveData(LocalDataType.Routine_Multi_Energy, 1);
        int energy = play.Console.CurrentEnergy;
        Fight(play.Look("routine-passed"), Coins).Find<BattleStartAnim>();
        Assert.Equal(energy - 3 * routine.EnergyCost, play.Console.CurrentEnergy);
        Fight(play.Settle(), Coins).Settle().Tap("homeBtn").OpenDaily().AssertBooksAgree();

        Assert.DoesNotContain(Coins, Listed());
        Assert.Equal(GameErrorCodes.EventIsNotActive, Start(play, Coins));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(3.1)] // the list asks the server again, which no longer offers it
    public void A_routine_with_one_pass_a_day_gives_up_its_prize_and_folds_away(double hoursLater)
    {
        using var play = DailyTaps.Start();
        play.SkipTo(Today(18, 30)).OpenDaily().Swipe("ItemList", 0, 400).Wait(2).Look("routines-evening");
        Assert.Contains(NightMarket, RoutineManager.GetLocalNotify().Keys);
        Fight(play, NightMarket).PlayOn(play.Shows<BattleEndView>).SkipTime(TimeSpan.FromHours(hoursLater));

        play.PlayOn(play.Shows<RewardClaimView>).Wait(0.6f).Look("routine-folding").Settle().Look("routine-folded").AssertBooksAgree();

        var rows = play.Find<RoutineEventScreen>().ItemList.getDataProvider().Cast<RoutineBattleData>();
        Assert.True(rows.Single(row => row.BattleId == NightMarket) is { ItemRemoved: true, Info.Passed: 1 });
    }

    [Theory]
    [InlineData(8)]
    [InlineData(-2)]
    public void At_midnight_the_rows_close_and_a_tap_brings_the_new_day(int zone)
    {
        using var play = DailyTaps.Start().MoveTo(zone);
        play.SkipTo(Today(23, 59)).OpenDaily().SkipTime(TimeSpan.FromMinutes(1)).UntilSees("Closed").Look("routines-midnight");
        Assert.Equal(GameErrorCodes.EventIsNotActive, Start(play, Drill));

        play.Tap("Cell0").Tap("Button1").Wait(1).Look("routines-thursday");

        Assert.Equal(["11", "12", MoonQuarry, "42"], Listed());
        Fight(play, MoonQuarry).Settle().AssertBooksAgree();
        Assert.True(play.Account.Magas["30021"] > 0);
    }

    [Fact]
    public void A_list_left_open_overnight_shows_the_new_day_by_itself()
    {
        using var play = DailyTaps.Start();
        play.SkipTo(Today(23, 59)).OpenDaily().SkipTime(TimeSpan.FromHours(8)).UntilSees("Closed").Until(() => !play.Sees("Closed"), seconds: 65);
        Assert.Equal(["11", "12", MoonQuarry, "42"], Listed());
    }

    [Fact]
    public void A_routine_that_closes_before_the_battle_leads_to_those_of_the_new_day()
    {
        using var play = DailyTaps.Start();
        play.SkipTo(Today(23, 59)).OpenDaily().Tap("Cell2").Tap("GoBattleBtn").SkipTime(TimeSpan.FromMinutes(1));
        play.TakeHelper().Reply("This routine has closed").Until(play.Shows<RoutineEventScreen>);
        Assert.Equal(["11", "12", MoonQuarry, "42"], Listed());
    }

    [Theory]
    [InlineData(8)]
    [InlineData(-2)]
    public void A_first_pass_that_ends_after_midnight_leaves_the_new_day_its_own(int zone)
    {
        using var play = DailyTaps.Start().MoveTo(zone);
        play.SkipTo(Today(23, 58)).OpenDaily();
        Fight(play, Coins).PlayOn(play.Shows<BattleEndView>).SkipTime(TimeSpan.FromMinutes(2));

        play.PlayOn(play.Shows<RewardClaimView>).Settle().Look("routine-new-day").AssertBooksAgree();

        Assert.Equal(0, Routine(Coins).Info.Passed);
    }

    [Fact]
    public void A_change_of_time_zone_during_the_battle_wins_no_second_prize()
    {
        using var play = DailyTaps.Start();
        play.SkipTo(Today(23, 0)).OpenDaily();
        var today = play.Server.Get<ServerClock>().DayOf(play.Account);
        play.Console.Edit(player => player.RoutinePasses[Drill] = new(1, today));
        Fight(play, Drill).Find<BattleStartAnim>();
        play.Console.Edit(player => player.UtcOffsetMinutes += 2 * 60);

        play.Settle();

        Assert.Equal(new(2, today), play.Account.RoutinePasses[Drill]);
        Assert.Equal(GameErrorCodes.EventIsNotActive, Start(play, Drill)); // it is Thursday there
    }

    [Fact]
    public void After_a_failed_load_in_the_background_the_screen_asks_again()
    {
        using var play = DailyTaps.Start();
        var today = play.Server.Get<ServerClock>().DayOf(play.Account);
        play.Console.Edit(player => player.RoutinePasses[Coins] = new(2, today));
        play.SkipTime(TimeSpan.FromHours(3.1)).Console.FailNextCall(GameErrorCodes.BadRequest, Load_MethodName);
        RoutineManager.LoadRoutine(() => { }, lockScreen: false);

        play.OpenDaily().UntilSees("Today 2/3");
    }

    [Theory]
    [InlineData("13", false, GameErrorCodes.EventIsNotActive)] // above the player's level
    [InlineData(MoonQuarry, false, GameErrorCodes.EventIsNotActive)]
    [InlineData(NightMarket, false, GameErrorCodes.EventIsNotActive)]
    [InlineData(Coins, true, GameErrorCodes.PleaseReturnToMainPage)]
    public void What_is_not_open_is_refused(string id, bool triple, GameErrorCodes code)
    {
        using var play = DailyTaps.Start();
        Assert.Equal(code, Start(play, id, triple));
    }

    static long Today(int hour, int minute) => Player.Instance.timeZoneInfo.now().TimeMomentOfDay(hour, minute, 0, 0).toUnixTime();

    static List<string> Listed() => RoutineManager.GetModels().ConvertAll(routine => routine.BattleId);

    static RoutineBattleData Routine(string id) => RoutineManager.GetModels().Single(routine => routine.BattleId == id);

    static Play Fight(Play play, string id) =>
        play.Tap(play.All<RoutineItemRender>().Single(cell => cell.EventTitle.text == VLoc.T("routines", id)).Node).TakeTeam();

    static GameErrorCodes Start(Play play, string id, bool triple = false) =>
        play.Other(play.Account.Id).Refusal(StartBattle_MethodName, new() { ["id"] = id, ["teamIndex"] = 0, ["in3x"] = triple });
}
