using Pembra.Rpc;
using Pembra.Server;

namespace Pembra.Tests;

public sealed class TowerRuleTests : ServerTest
{
    Turn turn;

    public TowerRuleTests()
    {
        server.Console.Level(5);
        turn = NextTower();
    }

    GameTables Tables => server.Get<GameTables>();
    MainEpisodeConfig FirstFloor => Tables.TowerEpisodeMap.findById("101")!;
    TowerTradeConfig Magatama => Tables.TowerTradeMap.findById("6")!;
    int Points => server.Console.Account.Wallet.GetValueOrDefault(Currency.EventSummonPoints);

    [Theory]
    [InlineData("event.startTowerEpisode", "{'eId':'105','teamIndex':0}")]
    [InlineData("event.startTowerEpisode", "{'eId':'104','teamIndex':0}")]
    [InlineData("event.startTowerEpisode", "{'eId':'101','teamIndex':0,'in3x':true}")]
    [InlineData("event.endTowerEpisode", "{'p1':3,'p2':'101','p4':'','p7':0}")]
    [InlineData("event.endTowerDrama", "{'p1':1,'p2':'108'}")]
    [InlineData("event.endTowerDrama", "{'p1':1,'p2':'103'}")]
    [InlineData("event.endTowerDrama", "{'p1':3,'p2':'104'}")]
    [InlineData("event.eventTrade", "{'tradeId':'2','isTen':false}")]
    [InlineData("event.eventTrade", "{'tradeId':'1','isTen':true}")]
    [InlineData("event.eventTrade", "{'tradeId':'6','isTen':true}")]
    [InlineData("event.eventTrade", "{'tradeId':'99','isTen':false}")]
    [InlineData("event.claimTowerTotalRankReward", "{}")]
    public void What_is_locked_or_too_dear_is_refused(string method, string parameters)
    {
        server.Console.Tower(floors: 3, stars: 2);
        server.Console.Give($"eventSummonPt[{10 * Magatama.Price + 45 * Magatama.PriceAdd - 1}]");
        Refused(method, parameters);
    }

    [Fact]
    public void Trades_stop_at_their_limit_and_when_the_event_is_over()
    {
        var monster = Tables.TowerTradeMap.findById("1")!;
        server.Console.Give("eventSummonPt[5000]");
        for (int trade = 0; trade < monster.Limit; trade++) Assert.True(Call("event.eventTrade", "{'tradeId':'1','isTen':false}").Success);
        Assert.Equal(5000 - monster.Limit * monster.Price - monster.Limit * (monster.Limit - 1) / 2 * monster.PriceAdd, Points);
        Refused("event.eventTrade", "{'tradeId':'1','isTen':false}");

        Assert.True(Call("event.eventTrade", "{'tradeId':'6','isTen':true}").Success);
        Assert.Equal(10, Call("event.towerRankInfo").DataAsObject<TowerRank>().Trade!["6"]);

        SkipTo(turn.Over - 1);
        Refused("event.startTowerEpisode", "{'eId':'101','teamIndex':0}");
        Assert.True(Call("event.eventTrade", "{'tradeId':'6','isTen':false}").Success);
        SkipTo(turn.Over);
        Refused("event.eventTrade", "{'tradeId':'6','isTen':false}");
    }

    [Fact]
    public void A_floor_pays_its_prize_once_and_its_points_by_the_stars()
    {
        Assert.Equal(0, Fight(stars: -1).EventPoint);
        var first = Fight(stars: 0);
        var second = Fight(stars: 3);
        int points = FirstFloor.EventPts;
        Assert.Equal((points, 2 * points, 3 * points), (first.EventPoint, second.EventPoint, Points));
        Assert.Contains(FirstFloor.RewardF, first.RewardsInfo!.RewardChange!.Reward!);
        Assert.DoesNotContain(FirstFloor.RewardF, second.RewardsInfo!.RewardChange!.Reward!);
    }

    [Fact]
    public void A_drama_pays_once()
    {
        server.Console.Tower(floors: 3);
        Assert.True(Call("event.endTowerDrama", "{'p1':1,'p2':'104'}").Success);
        var items = server.Console.Account.Items;
        Call("event.endTowerDrama", "{'p1':1,'p2':'104'}");
        Assert.Equal(items, server.Console.Account.Items);
    }

    [Fact]
    public void The_next_tower_starts_afresh_and_the_last_one_s_points_come_as_coins()
    {
        Fight(stars: 3);
        Call("event.eventTrade", "{'tradeId':'6','isTen':false}");
        turn = NextTower();

        Assert.Equal(100, Call("event.towerBaseInfo").DataAsObject<TowerBaseInfo>().HighestEpisodePassed);
        Assert.Empty(Call("event.towerRankInfo").DataAsObject<TowerRank>().Trade!);
        Assert.Equal(0, Points);
        Assert.Contains($"mail_tower_points;{2 * FirstFloor.EventPts - Magatama.Price}\"", Json.Write(server.Console.Account));
    }

    [Fact]
    public void Each_tower_sends_the_prizes_for_its_stars_once()
    {
        for (int towers = 1; towers <= 2; towers++)
        {
            server.Console.Tower(floors: 7);
            Fight(stars: 3);
            Fight(stars: 3);
            Assert.Equal(2 * towers, server.Console.Account.Mail.Values.Count(mail => mail.Reason == ChangeReason.TowerDramaChapterStarReward));
            turn = NextTower();
        }
    }

    [Fact]
    public void A_battle_left_open_in_one_tower_wins_nothing_in_the_next()
    {
        Fight(stars: 3);
        Assert.True(Call("event.startTowerEpisode", "{'eId':'101','teamIndex':0,'in3x':true}").Success);
        turn = NextTower();
        server.Get<Agenda>().CatchUp();

        Refused("event.endTowerEpisode", "{'p1':3,'p2':'101','p4':'','p7':0}");
    }

    TowerBattleFinish Fight(int stars)
    {
        Assert.True(Call("event.startTowerEpisode", "{'eId':'101','teamIndex':0}").Success);
        now += TimeSpan.FromMinutes(1);
        return Call("event.endTowerEpisode", $"{{'p1':{stars},'p2':'101','p4':'','p7':0}}").DataAsObject<TowerBattleFinish>();
    }

    Turn NextTower()
    {
        if (turn != null) SkipTo(turn.Over);
        var next = server.Get<Calendar>().NextEvent(EventType.Tower);
        SkipTo(next.Start + 60);
        return next;
    }

    void SkipTo(long moment)
    {
        now = DateTimeOffset.FromUnixTimeSeconds(moment);
        server.Get<Agenda>().CatchUp();
    }
}
