using Pembra.Bench;
using Pembra.Rpc;
using Pembra.Server;

namespace Pembra.Tests;

public sealed class TowerJourney
{
    const string FirstTower = "2", SecondTower = "12";

    static TowerStoryDataModel Story => TowerEventManager.Instance.StoryData;
    static int Points => Player.Instance.Wallet.EventSummonPoints;

    [Fact]
    public void The_first_floor_pays_and_after_three_stars_it_pays_thrice()
    {
        using var play = InTower().TapEventBanner();
        play.ReadTo("Only the good ones").Wait(1).Look("tower-opening").PlayOn(play.Shows<TowerEventMainView>).Wait(1).Look("tower-main");
        play.Swipe("PromosSnap", -300, 0).Wait(0.8f).Look("tower-favourite").Tap("StoryTab").Settle().Look("tower-chapters");
        play.Tap("ChapterBG").Settle().Look("tower-first-floor").StartEpisode("101").ReadTo("sock").Wait(1).Look("tower-drama").UntilSees("Floor 1");
        play.PlayOn(play.Shows<MonsterDroper>).Wait(0.3f).Look("tower-drop").PlayOn(() => play.Sees("only polite")).Wait(1).Look("tower-wave-drama");
        play.PlayOn(play.Shows<TowerBattleEndView>).Wait(3).Look("tower-result");
        var floor = GameConfig.TowerEpisodeMap.findById("101")!;
        Assert.True(play.Sees($"{floor.EventPts}"), "the counter holds what the enemies carried");
        play.PlayOn(play.Shows<RewardClaimView>).Wait(1.5f).Look("tower-reward");
        Assert.Null(play.Cell("102"));
        play.Settle().Look("tower-second-floor").AssertBooksAgree();
        Assert.NotNull(play.Cell("102"));
        Assert.Equal((3, 2 * floor.EventPts), (Story.GetEpisodeCompleteStars("101"), Points));

        int energy = play.Console.CurrentEnergy;
        play.TapEpisode("101").Find<NewSelectTeamScreen>();
        play.Wait(0.6f).Look("tower-team").Tap("MultiEnergyToggle").Reply("three times").Tap("GoBattleBtn").TakeHelper();
        Assert.True(BattleManager.Exists, "a triple battle has no drama");
        Assert.InRange(energy - play.Until(() => play.Account.Battle != null).Console.CurrentEnergy, 3 * floor.Energy - 1, 3 * floor.Energy);
        play.Settle().Tap("RankTab").Wait(1.5f).Look("tower-ranking").UntilSees("Chapter 1 16%");
        play.Tap(play.All<RaidBossEventRankItemRender>().First(cell => !cell.IsOwn && play.CanTap(cell.Node)).NameTxt.Node).UntilSees("Add friend");
        play.Tap("BackBtn").Tap("RewardTab").Wait(1).Look("tower-prizes").AssertBooksAgree();
        Assert.Equal((8 * floor.EventPts, 8 * floor.EventPts), (Points, TowerEventManager.Instance.TowerModel!.PhaseFullScore));

        var secondHalf = play.SkipTo(play.CurrentEvent().Half + 60).Me().Call<RankingInfo>(Methods.Event.GetSecondHalfRankingList_MethodName);
        Assert.Equal((-1, 101), (secondHalf.MyRank, secondHalf.MyLevel)); // nobody climbs down in between
    }

    [Fact]
    public void Points_buy_a_monster_and_the_next_is_dearer()
    {
        var trades = GameTables.LoadBaked().TowerTradeMap;
        TowerTradeConfig monster = trades.findById("1")!, magatama = trades.findById("6")!;
        int forTen = 10 * magatama.Price + 45 * magatama.PriceAdd;
        using var play = InTower(points: monster.Price + forTen + 55).EnterEvent();
        play.Swipe("RankInfoRect", 0, 600).Wait(1).Look("tower-trade").Tap("TradeBtn").Wait(0.5f).Look("tower-trade-confirm");
        play.Tap("GachaBtn").UntilSees("All yours").Wait(0.6f).Look("tower-traded").Tap("OkBtn");
        play.UntilSees($"{monster.Limit - 1} left").UntilSees(Numbers.Amount(monster.Price + monster.PriceAdd));
        Assert.Contains(play.Account.Cards.Values, card => card.DescId == "150");

        play.Swipe("TradeTimesTxt", -400, 0).Wait(1).Look("tower-trade-ten").Tap("TradeTenBtn").UntilSees(Numbers.Amount(forTen));
        play.Tap("GachaBtn").UntilSees("All yours").Tap("OkBtn").UntilSees("Your points: 55").Wait(0.5f).AssertBooksAgree();
        play.Tap("TradeTenBtn").UntilSees("Not enough points").Tap("GachaBtn").Wait(0.5f);
        TurnToLastOffer().Look("tower-trade-locked").UntilSees("Finish chapter");
        play.Tap("IntroBtn").UntilSees("floor by floor").Wait(0.5f).Look("tower-rules");
        Assert.Equal(55, Points);

        play.Back().SkipTo(play.CurrentEvent().End + 60).Until(() => !play.CanTap("EpisodeBtn")).Wait(0.5f).Look("tower-closed");
        TurnToLastOffer().Look("tower-trade-missed").UntilSees("Only for those");
        play.Tap("StoryTab").Settle().Look("tower-closed-chapters");
        Assert.False(play.Sees("more tower above"));

        Play TurnToLastOffer()
        {
            for (int page = 0; page < 7; page++) play.Swipe("TradeTimesTxt", -400, 0).Wait(0.8f);
            return play;
        }
    }

    [Fact]
    public void Points_outlast_a_fast_clock_buy_until_the_event_is_over_and_become_coins_days_later()
    {
        using var play = InTower(points: 700);
        OpenAfter(days: 30);
        OpenAfter(days: -30);
        Assert.Equal(700, Points);

        play.SkipTo(play.CurrentEvent().Over - 3600).Restart().EnterEvent().Swipe("RankInfoRect", 0, 400).Wait(1).Look("tower-last-hour");
        play.Tap("TradeBtn").Tap("GachaBtn").UntilSees("All yours").Tap("OkBtn").UntilSees("Your points: 500");

        // The next tower is on when the game is opened again.
        play.SkipToEvent(EventType.Tower).AssertBooksAgree();
        Assert.Equal((0, false), (Points, HasCoins()));
        OpenAfter(days: 3);
        Assert.True(HasCoins());

        void OpenAfter(int days) => play.StopServer().SkipTime(TimeSpan.FromDays(days)).StartServer().Restart().AssertBooksAgree();

        bool HasCoins() => play.Account.Mail.Values.Any(letter => letter is { Parameter: "mail_tower_points;500", Reward: "coin[1000]" });
    }

    [Fact]
    public void A_finished_chapter_brings_in_the_next()
    {
        using var play = InTower(passed: 6).EnterEvent().Tap("EpisodeBtn").Settle().Look("tower-floors");
        play.StartEpisode("107").PlayOn(play.Shows<ChapterFinishedView>).Settle();
        Assert.Equal(2, play.All<TowerChapterItemRender>().Count);
        play.Tap("MainTab").Settle().Tap("EpisodeBtn").Settle().StartEpisode("108").Settle().Look("tower-middle").AssertBooksAgree();
        play.StartEpisode("109").PlayOn(play.Shows<MonsterDroper>).Look("tower-middle-battle");
    }

    [Fact]
    public void The_tower_ends_pays_its_ranks_retells_its_tale_and_comes_round_afresh()
    {
        using var play = InTower(passed: 19).EnterEvent().Tap("EpisodeBtn").Settle().StartEpisode("120");
        play.PlayOn(play.Shows<MonsterDroper>).Look("tower-top-battle").PlayOn(() => play.Sees("nobody puts a cat")).Wait(1).Look("tower-top-drama");
        play.Settle().StartEpisode("121").ReadTo("AGAIN").Wait(1).Look("tower-again");
        play.PlayOn(play.Shows<ChapterFinishedView>).UntilSees("run out of tower").Wait(2).Look("tower-end").Settle().Look("tower-all-chapters");
        Assert.False(play.Tap("MainTab").Settle().CanTap("EpisodeBtn"));

        var turn = play.CurrentEvent();
        play.SkipTo(turn.End + 60).Until(() => play.CanTap("ClaimBtn")).Wait(0.5f).Look("tower-rank-reward").Tap("ClaimBtn").Wait(3).Settle();
        Assert.Equal(EventRankRewardGrantedStat.CanClaimTotal, play.Me().Call<TowerRank>(Methods.Event.TowerRankInfo_MethodName).RankRewardStat);

        int energy = play.Console.CurrentEnergy;
        play.Tap("StoryTab").Settle().Tap("ChapterBG").Settle().Look("tower-over");
        string floor = play.All<TowerEpisodeItemRender>().First(cell => cell.Type == EpisodeType.Battle && play.CanTap(cell.Node)).episodeConfig.DescId;
        play.StartEpisode(floor).Settle(() => Assert.False(BattleManager.Exists)).AssertBooksAgree();
        Assert.InRange(play.Console.CurrentEnergy, energy, int.MaxValue);

        play.SkipTo(turn.Over + 60).TapEpisode(floor).Wait(0.5f).Look("tower-gone").Tap("Button1").Find<HomeScreen>();
        play.Settle().SkipTo(play.NextEvent(SecondTower).Start + 60)
            .Settle(() => Assert.False(play.Shows<GenericDialog>()));
        EventManager.ShowEventScreen();
        play.ReadTo("good MORNING").Wait(1).Look("tower-next-opening").PlayOn(play.Shows<TowerEventMainView>).Wait(1).Look("tower-next");
        play.Tap("EpisodeBtn").UntilSees("Stamp Your Boots").Wait(1).Look("tower-next-floor");
        Assert.Equal((100, 0, 0), (Story.LastEpisodeIdRead, Points, play.Account.Wallet[Currency.EventSummonPoints]));
    }

    [Fact]
    public void A_lost_battle_and_a_refused_drama_leave_the_floor_open()
    {
        using var play = InTower(passed: 18).EnterEvent().Tap("EpisodeBtn").Settle();
        play.Console.FailNextCall(GameErrorCodes.InvalidEvent, Methods.Event.EndTowerDrama_MethodName);
        play.StartEpisode("119").Settle().AssertBooksAgree();
        Assert.Equal((118, play.Console.CurrentEnergy), (Story.LastEpisodeIdRead, Player.Instance.PlayerEnergyData.Available));

        play.Console.Tower(floors: 19);
        string weakling = play.Console.Monster("20017");
        play.Console.Edit(player => player.Parties[0] = [weakling]);
        play.Restart().EnterEvent().Tap("EpisodeBtn").Settle().StartEpisode("120").Settle().Look("tower-lost").AssertBooksAgree();
        Assert.Equal((119, 0), (Story.LastEpisodeIdRead, Points));
        Assert.NotNull(play.Cell("120"));
    }

    [Fact]
    public void Two_loads_that_overlap_both_arrive()
    {
        using var play = Play.Start(server => server.Level(10));
        play.SkipTo(play.Server.Get<Calendar>().NextEvent(EventType.Tower).Start + 60);
        EventManager.GetCurrentEventConfig(fromSave: false);
        int arrived = 0;
        for (int load = 0; load < 2; load++) TowerEventManager.Instance.GetTowerEventState(_ => arrived++, lockScreen: false);
        play.Until(() => arrived == 2);
    }

    static Play InTower(int passed = 0, int points = 0)
    {
        var play = Play.Start(server =>
        {
            server.Level(10);
            List<string> team = [.. ((string[])["18", "20", "22", "40"]).Select(kind => server.Monster(kind, 70))];
            server.Edit(player => player.Parties[0] = team);
            server.Give($"eventSummonPt[{points}]");
        });
        play.SkipTo(play.NextEvent(FirstTower).Start + TimeSpan.SecondsPerHour).Console.Tower(passed);
        return play.Restart();
    }
}
