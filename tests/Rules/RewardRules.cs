using Pembra.Bench;
using Pembra.Rpc;
using Pembra.Server;

namespace Pembra.Tests;

/// <summary>What the server makes of claims of mail, achievements and presents, and of reports from battles.</summary>
public sealed class RewardRules : ServerTest
{
    [Theory]
    [InlineData("inbox.claim", "{'msgIds':[2]}", GameErrorCodes.PleaseReturnToMainPage)] // claimed before
    [InlineData("inbox.claim", "{'msgIds':[1,4]}", GameErrorCodes.PleaseReturnToMainPage)] // only the neighbour has a fourth
    [InlineData("inbox.claim", "{'msgIds':[1,1]}", GameErrorCodes.BadRequest)]
    [InlineData("inbox.claim", "{'msgIds':[]}", GameErrorCodes.BadRequest)]
    [InlineData("inbox.claim", "{'msgIds':[1,3],'isMonster':false}", GameErrorCodes.NoEnoughCardBagCapacityForClaim)]
    [InlineData("achieve.claim", "{'id':'20','claimAll':true}", GameErrorCodes.PleaseReturnToMainPage)] // claimed before
    [InlineData("achieve.claim", "{'id':'15'}", GameErrorCodes.PleaseReturnToMainPage)] // not earned
    [InlineData("achieve.claim", "{'id':'999'}", GameErrorCodes.BadRequest)]
    [InlineData("achieve.claim", "{'id':'13'}", GameErrorCodes.NoEnoughCardBagCapacityForClaim)]
    [InlineData("inbox.grantAnnouncementReward", "{'id':'1'}", GameErrorCodes.NoEnoughCardBagCapacityForClaim)]
    [InlineData("inbox.grantAnnouncementReward", "{'id':'2'}", GameErrorCodes.PleaseReturnToMainPage)] // has no present
    public void A_claim_that_is_not_due_is_refused_and_loses_nothing(string method, string parameters, GameErrorCodes code)
    {
        var neighbour = OtherPlayer.Create(() => server, "Ann", console => console.Mail("gold[1]")).Edit(console => console.Mail("gold[999]"));
        server.Console.Mail("coin[1];monster_13[1]");
        server.Console.Edit(player =>
        {
            player.BagCapacity = Bags.Used(player);
            player.Deeds[Deed.TeamSaved] = 1;
            player.Deeds[Deed.Merged] = 2;
        });
        Assert.True(Call("inbox.claim", "{'msgIds':[2]}").Success && Call("achieve.claim", "{'id':'20'}").Success);

        Assert.Equal(code, Refused(method, parameters).Code());
        Assert.Equal(4, neighbour.Account.Mail.Count);
    }

    [Fact]
    public void New_mail_leaves_the_unclaimed_alone()
    {
        Call("inbox.claim", "{'msgIds':[1]}");
        server.Console.Mail("coin[1]");
        Assert.Equal(2, server.Console.Account.Mail.Count);
    }

    [Fact]
    public void Each_step_of_an_achievement_pays_its_own_prize()
    {
        var trophy = server.Get<GameTables>().AchievementMap.findById("27")!;
        server.Console.Edit(player => player.Deeds[Deed.CardSold] = trophy.Targets[^1]);
        foreach (string prize in trophy.Rewards)
            Assert.Equal([prize], Call("achieve.claim", "{'id':'27'}").DataAsObject<AchievementClaim>().UserChange!.Reward);
    }

    [Fact]
    public void A_present_is_given_once()
    {
        Assert.True(Call("inbox.grantAnnouncementReward", "{'id':'1'}").Success);
        Refused("inbox.grantAnnouncementReward", "{'id':'1'}");
    }

    [Theory]
    [InlineData(1, 0, "1 2 3 9")] // not alone, and never revived
    [InlineData(1, 5, "1 2 3 5 6 9")]
    [InlineData(-1, 2, "5")]
    public void Of_all_that_a_result_boasts_only_the_possible_counts(int stars, int revives, string expected)
    {
        server.Console.Story(10);
        Call("story.startEpisode", "{'eId':'11','teamIndex':0}");
        server.Console.Edit(player => player.Battle!.Revives = revives);
        now += TimeSpan.FromSeconds(20);
        Call("story.loadEpisode",
            $"{{'p1':'11','p6':{stars},'p2':{{}},'p3':'','p7':0,'achievements':['1','1','2','3','4','5','6','7','8','9','15','x']}}");
        Assert.Equal(expected.Split(' '), server.Console.Account.Feats);
    }

    [Fact]
    public void Deeds_add_up_marks_keep_their_best_and_one_answer_tells_of_both()
    {
        var deeds = server.Get<Deeds>();
        server.Console.Edit(player =>
        {
            foreach (int amount in new[] { 12, 4 })
            {
                deeds.Tell(player, Deed.Summoned, amount);
                deeds.Tell(player, Deed.RaidLevelReached, amount);
            }
        });
        var told = Json.Convert<Dictionary<string, AchievementState>>(server.Console.Account.SideData[ClientEventType.AchievementAccomplished])!;
        Assert.Equal((16, 2, 12, 2), (told["12"].Current, told["12"].ClaimableCount, told["41"].Current, told["41"].ClaimableCount));
    }

    [Fact]
    public void What_was_done_before_there_were_achievements_counts()
    {
        server.Console.Edit(player =>
        {
            player.BagEnlargements = 1;
            player.SubSections["2"] = 10005;
        });
        var states = Call("achieve.loadAchievement").DataAsObject<Dictionary<string, AchievementState>>();
        Assert.Equal((1, 2), (states["29"].Current, states["17"].Current));
    }

    [Fact]
    public void Every_deed_has_its_achievement_and_every_tracker_its_row()
    {
        var rows = server.Get<GameTables>().AchievementMap.allValue;
        Assert.Empty(Enum.GetValues<Deed>().Where(deed => !rows.Any(row => row.Deed == deed)).ToList());
        Assert.Equal(Enum.GetValues<AchievementClient>().Length, rows.Count(row => row.TriggerType > 0));
    }

    [Theory]
    [InlineData("other", 1000, null)]
    [InlineData(null, 1000, 1000L)]
    [InlineData(null, -5, 0L)]
    [InlineData(null, long.MaxValue, -1L)] // cut to what the team could do
    public void A_result_needs_its_key_and_damage_within_the_team_s_reach(string? key, long reported, long? expected)
    {
        var battles = server.Get<Battles>();
        server.Console.Edit(player => battles.Open(player, new(BattleType.RAID, "boss") { Team = 0, Seconds = 60 }));
        now += TimeSpan.FromHours(1);
        long damage = 0;
        void Report() => server.Console.Edit(player =>
            damage = battles.Damage(battles.Close(player, new(BattleType.RAID, Won: false) { Key = key ?? player.Battle?.Key }), reported));

        if (expected != null) Report();
        Assert.Throws<GameError>(Report);
        if (expected == -1) Assert.InRange(damage, 20_000, 500_000);
        else Assert.Equal(expected ?? 0, damage);
    }
}
