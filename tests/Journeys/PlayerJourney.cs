/*
 * Compares the client's Player with the simulated server behind play.Console and play.Account:
 * energy, rewards, trades, guarantees, teams and progress. The tests set up the server or hand its
 * answers to the client directly, through HandlerRewards or UserBlobParser, and often move the
 * clock with SkipTime before they compare. Where a result must outlive the session, Restart comes
 * before the last comparison.
 */
using Pembra.Bench;

namespace Pembra.Tests;

public class PlayerJourney
{
    /// <summary>
    /// Reads Instance anew at each use, so a comparison after Restart sees whichever player is
    /// current then.
    /// </summary>
    static Player Player => Player.Instance;

    [Fact]
    public void Energy_refills_to_the_limit_of_a_new_level()
    {
        using var play = Play.Start();
        int before = Player.CurrentEnergy;
        Player.HandlerRewards(play.Console.Grant("xp[300]"), null, "", isFree: true);
        // A new level raises the limit but hands out no energy: two seconds later the server still
        // counts the old amount, and only time fills it up.
        Assert.Equal(before, play.Wait(2).Console.CurrentEnergy);
        play.SkipTime(TimeSpan.FromHours(1)).Until(Player.IsEnergyFull);
        Assert.True(Player.CurrentEnergy > before && Player.CurrentEnergy == play.Console.CurrentEnergy);
    }

    [Fact]
    public void Energy_grows_from_the_moment_of_a_new_level_however_late_that_is_shown()
    {
        using var play = Play.Start();
        int before = Player.CurrentEnergy;
        var gained = play.Console.Grant("xp[300]");
        play.FromMore("AnnouncementBtn").Wait(30); // any answer brings the server's energy
        Player.HandlerRewards(gained, null, "", isFree: true);
        // With recovery time R, at least 30 + (R - 20) + 2 = R + 12 seconds have passed since the
        // grant, but only R - 18 since HandlerRewards. The one point gained therefore shows that
        // the count began at the grant.
        play.SkipTime(TimeSpan.FromSeconds(GameConst.EnergyRecoveryTime - 20)).Wait(2);
        Assert.Equal((before + 1, before + 1), (play.Console.CurrentEnergy, Player.CurrentEnergy));
    }

    [Fact]
    public void The_player_is_what_the_server_holds_and_energy_comes_back()
    {
        using var play = Play.Start(server =>
        {
            server.Level(12);
            server.Energy(3);
            server.Monster("2", 35);
        });
        var account = play.Account;
        Assert.Equal((account.Id, "Flying Pig", 12, account.Wallet[Currency.Coin]),
            (Player.PlayerId, Player.Name, Player.Level, Player.Wallet.Coin));
        Assert.Equal(account.Cards.Count, MonsterCache.Instance.MonstersList.Count);
        // Single throws unless exactly one card has level 35, the one planted above.
        Assert.Equal(["201", "202"], MonsterCache.Instance.MonstersList.Single(card => card.Level == 35).GetOpenAbilityList());
        Assert.Equal(Player.Team.GetTeam(0, TeamType.pve, false).Sum(card => card.GetStrength()), Player.Team.GetPlayerTeamSTR());
        // Teams count from zero, so number 1 is the second: it is empty, has strength 0 and is
        // called Team 2.
        Assert.Equal((true, 0, "Team 2"),
            (Player.Team.GetPlayerTeamSTR() > 0, Player.Team.GetTeamSTRByNo(1, true), Player.Team.GetTeamName(1, true)));

        var reading = Player.PlayerEnergyData.EnergyData;
        // This is a copy of the value now, while reading is asked again after the wait; about ten
        // seconds must have gone from it.
        var countDown = reading.NextUpdateSpan;
        play.Wait(10);
        Assert.InRange((countDown - reading.NextUpdateSpan).TotalSeconds, 9, 11);
        Assert.Equal(3, Player.CurrentEnergy);
        // Two recovery times add two points to the three set on the server.
        play.SkipTime(TimeSpan.FromSeconds(2 * GameConst.EnergyRecoveryTime)).Until(() => Player.CurrentEnergy == 5);
    }

    [Fact]
    public void A_reward_changes_coins_level_and_bag_at_once_and_as_on_the_server()
    {
        using var play = Play.Start();
        int coins = Player.Wallet.Coin, cards = MonsterCache.Count;
        var granted = play.Console.Grant("coin[100];coin[50];xp[500];monster_7[1];monster_30011[2]");
        // The trip through JSON gives the client an object of its own, built only from what
        // survives writing and reading.
        var change = Json.Read<Rpc.UserPropertiesChange>(Json.Write(granted));

        Player.HandlerRewards(change, null, "test", isFree: true);
        play.UntilSees(Player.GetMoneyNum(coins + 150));
        // Taken before the restart, so a reward that only the client had counted would show up as
        // a difference afterwards.
        var live = (Player.Level, Player.Wallet.Coin, MonsterCache.Count);
        Assert.True(Player.Level > 1);
        // One of monster_7 and two of monster_30011 make three new cards.
        Assert.Equal(cards + 3, MonsterCache.Count);

        play.Restart();
        Assert.Equal(live, (Player.Level, Player.Wallet.Coin, MonsterCache.Count));
    }

    /// <summary>
    /// Day 4 is Sunday the 14th. Day 5 starts a new week and passes the middle of the month, so
    /// weekly and middle drop out together.
    /// </summary>
    [Theory]
    [InlineData(0.4, "daily weekly monthly middle ever")]       // still Wednesday, the 10th
    [InlineData(1, "weekly monthly middle ever")]
    [InlineData(4, "weekly monthly middle ever")]
    [InlineData(5, "monthly ever")]                             // Monday, the 15th
    [InlineData(21, "monthly ever")]
    [InlineData(22, "ever")]                                    // the 1st
    [InlineData(31, "ever")]
    public void Trades_grow_dearer_up_to_their_limit_and_start_again_with_their_period(double days, string stillCounted)
    {
        using var play = Play.Start();
        // Zip pairs by position, so the ids must stand in the order of the enum's values. It stops
        // at the shorter list, so a further unit would go untested until it gets an id here.
        var trades = Enumerable.Zip(Enum.GetValues<RefreshableUnit>(), ["ever", "daily", "weekly", "monthly", "middle"], (unit, id) =>
            new GachaTradeConfig { DescId = id, RefreshableUnit = unit, Price = 100, PriceAdd = 50, Limit = 2 }).ToList();
        GameConfig.GachaTradeMap.loadDataList(trades);
        trades.ForEach(trade => trade.AddBuyCount(2));
        GameConfig.GetActiveGachaItemTrades()[0].AddBuyCount(1);
        // Two purchases raise the price to 100 + 2 * 50 = 200 and use up the limit of 2, which
        // does not bind the trade that never refreshes.
        Assert.All(trades, trade => Assert.Equal((200, trade.DescId != "ever"), (trade.GetCurrentPrice(), trade.ReachBuyLimit())));

        play.SkipTime(TimeSpan.FromDays(days));
        Player.RefreshGachaTradeStatus();
        Assert.Equal(stillCounted.Split(' ').Order(), trades.Where(trade => trade.GetBuyCount() > 0).Select(trade => trade.DescId).Order());
        // This trade from the game's own tables was bought once and loses its count after a day.
        Assert.Equal(days < 1 ? 1 : 0, GameConfig.GetActiveGachaItemTrades()[0].GetBuyCount());
    }

    [Fact]
    public void A_guarantee_takes_over_the_count_of_the_one_before_it()
    {
        using var play = Play.Start();
        // Both seasons share a GroupId, which ties their counts together. They are loaded with the
        // later one first, so the list's order must not matter.
        GachaGuaranteeConfig spring = Season("spring", "2027-06-01"), summer = Season("summer", "2027-09-01");
        GameConfig.GachaGuarenteeMap.loadDataList([summer, spring]);
        UserBlobParser.initGacha(new() { GaranteeId = "spring", GaranteeCount = 7 });
        Assert.Equal((7, 7), (summer.GetLeftCount(), Player.GachaEnsuranceStatus["summer"]));

        // Once the server names summer, spring no longer holds the count and shows its full Step
        // of 30.
        UserBlobParser.initGacha(new() { GaranteeId = "summer", GaranteeCount = 7 });
        Assert.Equal(30, spring.GetLeftCount());

        static GachaGuaranteeConfig Season(string id, string end) => new() { DescId = id, GroupId = "year", Step = 30, End = end };
    }

    [Fact]
    public void A_player_without_teams_for_duels_gets_two_of_the_strongest()
    {
        using var play = Play.Start(server =>
        {
            var kinds = GameTables.LoadBaked().GetMonsterConfigs(CardType.Monster).Where(row => row.MaxLevel >= 60);
            foreach (var kind in kinds) server.Monster(kind.DescId, 60);
        });
        bool done = false;
        // Completion comes through the callback, so the test waits for it before Restart; the
        // teams compared below are then those of the new session.
        Player.Team.InitPvPTeam(() => done = true);
        play.Until(() => done).Restart();
        var teams = Player.Team;
        Assert.Equal(teams.GetTeamIDs(0, TeamType.pvp), teams.GetTeamIDs(1, TeamType.pvp));
        Assert.Equal((5, 1), (teams.GetTeamIDs(0, TeamType.pvp).Count, teams.GetTeamIDs(0, TeamType.pvpSub).Count));
    }

    [Fact]
    public void Progress_never_goes_backwards()
    {
        using var play = Play.Start();
        var (section, (first, last)) = MainEpisodeConfig.SubSectionToSubEpisode.First();
        // The last episode is completed before the first, and the earlier one must not pull the
        // progress back below 100.
        Player.StoryData.SetSubEpisodeCompleteStars($"{last}", 3);
        Player.StoryData.SetSubEpisodeCompleteStars($"{first}", 3);
        Assert.Equal(100, Player.StoryData.GetSubSectionProgress(section));

        // 1L << 31 is 2147483648, one more than an int can hold. Such experience must end at the
        // top level instead of wrapping to a negative number.
        UserBlobParser.initUser(new() { User = new() { Name = "Mia", Xp = 1L << 31, ServerTime = GameTimeZoneInfo.systemUnixTimeNow() } });
        Assert.Equal((UserExpLevelConfig.MaxLevelLimit, "Mia"), (Player.Level, Player.Name));

        var noon = new PeriodInADay(LocalTime.Of(12, 0), LocalTime.Of(14, 0));
        var today = Player.timeZoneInfo.now();
        Assert.False(Player.Gacha.isFreeChanceUnused(99, today, noon));
        Assert.True(Player.Gacha.useFreeChance(99, noon));
        // Go by the value, not the name: the answer is true once the chance has been used that
        // day, and false before that and a month later.
        Assert.True(Player.Gacha.isFreeChanceUnused(99, today, noon));
        Assert.False(Player.Gacha.isFreeChanceUnused(99, today.AddMonths(1), noon));
    }
}
