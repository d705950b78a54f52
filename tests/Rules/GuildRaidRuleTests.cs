using Pembra.Bench;
using Pembra.Rpc;
using Pembra.Server;
using static Pembra.Rpc.Methods.Event;

namespace Pembra.Tests;

/// <summary>What simulated members do in a guild's raid, and what they leave to the real ones.</summary>
public sealed class GuildRaidRuleTests : ServerTest
{
    const string SimulatedGuild = "9004";
    const int LastLevelAlone = 9;

    readonly Turn turn;

    public GuildRaidRuleTests() => turn = server.Get<Calendar>().NextEvent(EventType.GuildRaid);

    OtherPlayer Player() => OtherPlayer.Create(() => server, "Real", console =>
    {
        console.Level(30);
        for (int kind = 20; kind < 26; kind++) console.Monster($"{kind}", level: 50);
    });

    void GoTo(long moment) => server.Console.Date(now = DateTimeOffset.FromUnixTimeSeconds(moment));

    static int Beaten(OtherPlayer player) => player.Call<GuildRaidInfo>(GuildRaidInfo_MethodName).HighestLevelPassed;

    static List<string?> Prizes(OtherPlayer player) =>
        [.. player.Account.Mail.Values.Where(letter => letter.Reason == ChangeReason.GuildRaidLevelReward).Select(letter => letter.Parameter)];

    [Fact]
    public void The_upper_levels_fall_only_when_a_real_member_attacks_and_pay_the_others_too()
    {
        var keen = Player().Approach(SimulatedGuild);
        var idle = Player().Approach(SimulatedGuild);
        GoTo(turn.Start);
        GoTo((turn.Start + turn.End) / 2);
        Assert.Equal((LastLevelAlone, LastLevelAlone), (Beaten(keen), Beaten(idle)));
        Assert.True(keen.Call<WbGuildRankingInfo>(GetGuildTotalRankingList_MethodName).Ranks!.Max(guild => guild.BossLevel) > LastLevelAlone);

        for (int level = LastLevelAlone + 1; level <= LastLevelAlone + 2; level++)
        {
            var boss = keen.Call<GuildRaidInfo>(GuildRaidInfo_MethodName).Boss!;
            while (boss.BossState == RaidBossState.Living)
            {
                Assert.Equal(level, boss.CurrentLevel);
                keen.Call(TapGuildRaidBoss_MethodName, new() { ["bossLevel"] = level });
                boss = keen.Call<GuildRaidInfo>(GuildRaidInfo_MethodName).Boss!;
            }
            Assert.Equal(keen.Id, boss.TerminatorId);
            GoTo(now.ToUnixTimeSeconds() + 60);
        }
        GoTo(turn.Over);
        Assert.Equal(Enumerable.Range(1, LastLevelAlone + 2).Select(level => $"mail_guild_raid_level;{level}"), Prizes(idle));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(12)] // by then the others are further on, and leave it at that
    public void A_member_who_joins_and_never_comes_back_is_paid_for_lower_levels_only(int hours)
    {
        GoTo(turn.Start + hours * TimeSpan.SecondsPerHour);
        var idle = Player().Approach(SimulatedGuild);
        int beaten = Beaten(idle);
        GoTo(turn.Over + TimeSpan.SecondsPerDay); // nobody has opened the game since
        Assert.Equal(Math.Max(0, LastLevelAlone - beaten), Prizes(idle).Count);
        Assert.Equal(hours > 0, beaten > LastLevelAlone);
    }

    [Fact]
    public void A_lively_guild_goes_on_without_whoever_has_stopped_playing_and_waits_for_one_who_comes_now_and_then()
    {
        var idle = Player().Approach(SimulatedGuild);
        GoTo(turn.Start + 15 * TimeSpan.SecondsPerDay);
        var raid = server.Get<Calendar>().NextEvent(EventType.GuildRaid);
        int paid = Prizes(idle).Count;
        var occasional = Player().Approach("9003");
        GoTo(raid.Start);
        GoTo(raid.End - 1);
        Assert.Equal(LastLevelAlone, Beaten(occasional));
        Assert.True(Beaten(idle) > LastLevelAlone);
        Assert.Equal(LastLevelAlone, Prizes(idle).Count - paid);
    }

    [Fact]
    public void Friends_who_fight_lead_their_guilds_ranking_and_all_damage_counts_for_the_guild()
    {
        var friends = Enumerable.Range(0, 3).Select(_ => Player().Approach(SimulatedGuild)).ToList();
        for (int attack = 0; attack < 10; attack++)
        {
            GoTo((attack < 5 ? turn.Start : turn.Half) + TimeSpan.SecondsPerDay / 2 + attack * 60);
            foreach (var friend in friends)
            {
                int level = friend.Call<GuildRaidInfo>(GuildRaidInfo_MethodName).Boss!.CurrentLevel;
                friend.Try(TapGuildRaidBoss_MethodName, new() { ["bossLevel"] = level });
            }
        }
        var ranking = friends[0].Call<Dictionary<string, GuildMemberInRankingList>>(GetGuildMemberRankingInGuildRaid_MethodName);
        var leaders = ranking.OrderByDescending(member => member.Value.Score).Select(member => member.Key).Take(friends.Count);
        Assert.Equal(friends.Select(friend => friend.Id).Order(), leaders.Order());

        var guild = friends[0].Call<WbGuildRankingInfo>(GetGuildTotalRankingList_MethodName).MyGuild!;
        Assert.True(guild.Score >= turn.GuildRaidLevels.Take(guild.BossLevel).Sum(level => (long)level.Hp));
    }

    [Fact]
    public void Savers_stay_at_home()
    {
        string saver = server.Get<GameTables>().MonsterMap.allValue.First(kind => kind.Profession == Profession.Saver).DescId, card = "";
        var player = OtherPlayer.Create(() => server, "Newcomer", console => card = console.Monster(saver));
        Assert.DoesNotContain(card, player.Call<Rpc.GuildRaidTeam>(GetGuildRaidTeam_MethodName).Team!);
    }
}
