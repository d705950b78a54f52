using Pembra.Bench;
using Pembra.Rpc;
using Pembra.Server;
using static Pembra.GameErrorCodes;
using static Pembra.Rpc.Methods.Event;

namespace Pembra.Tests;

/// <summary>What the server takes for a raid, what it refuses, and what it pays when.</summary>
public sealed class RaidRuleTests : ServerTest
{
    const int StarterDamage = 10_000; // what a new player's team deals in one battle

    readonly Turn turn;
    readonly OtherPlayer player;

    public RaidRuleTests()
    {
        turn = server.Get<Calendar>().NextEvent(EventType.Raid);
        server.Console.Level(5);
        string id = server.Console.Account.Id;
        player = new(() => server, id);
        GoTo(turn.Start);
    }

    RaidInfo Info => player.Call<RaidInfo>(RaidInfo_MethodName);

    void GoTo(long moment) => server.Console.Date(now = DateTimeOffset.FromUnixTimeSeconds(moment));

    void Pass(int seconds) => GoTo(now.ToUnixTimeSeconds() + seconds);

    string Search() => player.Call<RaidSearching>(LookForRaidBoss_MethodName).RaidInfo!.Boss!.HashId!;

    string Start(string boss) => player.Call<RaidBossBeforeTap>(StartTapRaidBoss_MethodName, new() { ["bid"] = boss, ["pi"] = 0 }).SecretKey!;

    static Dictionary<string, object?> Report(string boss, string key, int damage) =>
        new() { ["p1"] = boss, ["p4"] = key, ["p2"] = damage, ["p5"] = "" };

    RaidBossTap Attack(string boss, int damage, int seconds = 60)
    {
        string key = Start(boss);
        Pass(seconds);
        return player.Call<RaidBossTap>(SecureEndTapRaidBoss_MethodName, Report(boss, key, damage));
    }

    void AssertRefused(GameErrorCodes code, string method, Dictionary<string, object?>? parameters = null) =>
        Assert.Equal(code, Refused(() => player.Try(method, parameters)).Code());

    string RaiseBoss(int level) => server.Get<Store>().Transact(() =>
        server.Get<RaidBosses>().Raise(server.Get<RaidBosses>().Of(player.Id, turn), level).Boss.Id);

    void FellForPlayer() => server.Get<Store>().Transact(() =>
    {
        var mate = server.Get<Store>().Find<Account>(server.Get<People>().All.First().DescId)!;
        server.Get<RaidBosses>().Wound(mate, turn, server.Get<RaidBosses>().Of(player.Id, turn), int.MaxValue);
    });

    [Fact]
    public void A_result_needs_its_key_counts_once_and_only_as_much_as_the_team_could_deal()
    {
        string boss = RaiseBoss(30), key = Start(boss);
        Pass(2);
        AssertRefused(PreconditionFail, SecureEndTapRaidBoss_MethodName, Report(boss, "guessed", 100));
        AssertRefused(InvalidEventBoss, SecureEndTapRaidBoss_MethodName, Report("0", key, 100));

        int dealt = player.Call<RaidBossTap>(SecureEndTapRaidBoss_MethodName, Report(boss, key, int.MaxValue)).HurtPoint;
        Assert.InRange(dealt, 1, 5 * StarterDamage);
        AssertRefused(PreconditionFail, SecureEndTapRaidBoss_MethodName, Report(boss, key, 100));
        Assert.Equal(0, Attack(boss, -500).HurtPoint);
        AssertRefused(InvalidEventBoss, RetryTap_MethodName, new() { ["bossHashId"] = boss });
        Assert.Equal(dealt, Info.AccumulatedHp);
    }

    [Fact]
    public void A_dead_escaped_or_foreign_boss_cannot_be_attacked_and_a_level_pays_once()
    {
        string first = Search();
        Attack(first, StarterDamage);
        AssertRefused(EventBossKilled, StartTapRaidBoss_MethodName, new() { ["bid"] = first, ["pi"] = 0 });
        player.Call(ClaimRaidLevelReward_MethodName);
        AssertRefused(InvalidEvent, ClaimRaidLevelReward_MethodName);
        AssertRefused(InvalidEventBoss, FinalHit_MethodName);

        string second = Search();
        var stranger = OtherPlayer.Create(() => server, "Stranger", console => console.Level(5));
        var foreign = stranger.Try(StartTapSharedRaidBoss_MethodName, new() { ["oid"] = player.Id, ["bid"] = second, ["pi"] = 0 });
        Assert.Equal(InvalidEventBoss, foreign.Code());

        Pass(2 * 60 * 60);
        Assert.Equal(RaidBossState.Escaped, Info.Boss!.BossState);
        Assert.Equal(EventBossEscaped, player.Try(StartTapRaidBoss_MethodName, new() { ["bid"] = second, ["pi"] = 0 }).Code());
        RaidInfo? found = null;
        while (found is null) found = player.Call<RaidSearching>(LookForRaidBoss_MethodName).RaidInfo;
        Assert.Equal(1, found.Boss!.CurrentLevel);
        Assert.Equal(RaidBossState.Clear, Attack(found.Boss.HashId!, StarterDamage).NewState!.Boss!.BossState);
    }

    [Fact]
    public void A_shared_boss_is_free_again_once_its_fighter_has_come_back_without_a_result()
    {
        server.Console.Coins(200_000);
        var mate = OtherPlayer.Create(() => server, "Mate", console => console.Level(5)).Approach(player.Found("Saucers"));
        string boss = Search();
        player.Call(ShareRaidBoss2Guild_MethodName);
        Start(boss);
        Dictionary<string, object?> help = new() { ["oid"] = player.Id, ["bid"] = boss, ["pi"] = 0 };
        Assert.Equal(RaidBossOccupied, mate.Refusal(StartTapSharedRaidBoss_MethodName, help));

        player.Call(Methods.User.Load_MethodName);
        mate.Call(StartTapSharedRaidBoss_MethodName, help);
        Assert.Equal(RaidBossOccupied, player.Refusal(StartTapRaidBoss_MethodName, new() { ["bid"] = boss, ["pi"] = 0 }));
    }

    [Fact]
    public void Each_real_member_finds_bosses_of_their_own_level()
    {
        var veteran = OtherPlayer.Create(() => server, "Veteran", console => console.Level(5));
        Reach(player, 1);
        Reach(veteran, 20);
        foreach (var member in new[] { player, veteran }) member.Approach("9002", Methods.Guild.RequestJoinGuild_MethodName);
        Pass(30 * 60);
        var levels = veteran.Call<GuildSharedEventData>(Methods.Guild.GetGuildSharedEventData_MethodName).Raid!.ConvertAll(boss => boss.BossLevel);
        Assert.Equal((3, 3), (levels.Count(level => level < 11), levels.Count(level => level > 20)));

        void Reach(OtherPlayer member, int level) => server.Get<Store>().Transact(() =>
        {
            var raid = server.Get<RaidBosses>().Raise(server.Get<RaidBosses>().Of(member.Id, turn), level);
            server.Get<RaidBosses>().Wound(server.Get<Store>().Find<Account>(member.Id)!, turn, raid, int.MaxValue);
        });
    }

    [Fact]
    public void A_merged_guild_goes_on_helping_with_a_shared_boss()
    {
        server.Console.Coins(200_000);
        var host = OtherPlayer.Create(() => server, "Host", console => console.Coins(200_000));
        string small = player.Found("Saucers"), large = host.Found("Teapots"), boss = Search();
        player.Call(ShareRaidBoss2Guild_MethodName);
        player.Call(Methods.Guild.RequestGuildMerge_MethodName, new() { ["gId"] = large });
        host.Call(Methods.Guild.AcceptGuildMerge_MethodName, new() { ["gId"] = small });
        Assert.Equal(boss, Assert.Single(host.Call<GuildSharedEventData>(Methods.Guild.GetGuildSharedEventData_MethodName).Raid!).BossId);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // its finder has gone on to the next
    public void A_battle_counts_although_the_boss_escaped_meanwhile(bool isFormer)
    {
        string boss = RaiseBoss(20), key = Start(boss);
        Pass(2 * 60 * 60);
        Assert.Equal(RaidBossState.Escaped, Info.Boss!.BossState);
        if (isFormer) RaiseBoss(19);

        var tap = player.Call<RaidBossTap>(SecureEndTapRaidBoss_MethodName, Report(boss, key, StarterDamage));

        Assert.Equal((StarterDamage, StarterDamage), (tap.HurtPoint, Info.AccumulatedHp));
        Assert.Equal(isFormer ? RaidBossState.Living : RaidBossState.Escaped, tap.NewState!.Boss!.BossState);
    }

    [Fact]
    public void A_battle_for_a_boss_that_others_felled_meanwhile_gives_its_energy_back_and_no_second_card()
    {
        string boss = RaiseBoss(1);
        int energy = server.Console.CurrentEnergy, cards = player.Account.Cards.Count;
        string key = Start(boss);
        FellForPlayer();

        var tap = player.Call<RaidBossTap>(SecureEndTapRaidBoss_MethodName, Report(boss, key, StarterDamage));

        Assert.Equal((0, RaidBossHurtType.Invalid, RaidBossState.Dying), (tap.HurtPoint, tap.Type, tap.NewState!.Boss!.BossState));
        Assert.Equal((energy, cards), (server.Console.CurrentEnergy, player.Account.Cards.Count));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // its finder comes too late for the last blow
    public void A_boss_that_a_mate_has_felled_raises_the_level_in_the_present_rankings_and_no_points(bool isLate)
    {
        GoTo(turn.Half - 600);
        string boss = RaiseBoss(20);
        Attack(boss, StarterDamage);
        GoTo(turn.Half);
        Attack(boss, StarterDamage);
        FellForPlayer();
        if (isLate) Pass(2 * 60 * 60);
        else player.Call(FinalHit_MethodName);

        Assert.Equal((20, 2 * StarterDamage), (Info.HighestLevelPassed, Info.AccumulatedHp));
        string[] lists = [GetFirstHalfRankingList_MethodName, GetSecondHalfRankingList_MethodName, GetTotalRankingList_MethodName];
        Assert.Equal([0, 20, 20], lists.Select(list => player.Call<RankingInfo>(list).MyLevel));
    }

    [Fact]
    public void A_helper_s_battle_counts_although_the_finder_has_felled_two_more_bosses_meanwhile()
    {
        server.Console.Coins(200_000);
        var mate = OtherPlayer.Create(() => server, "Mate", console => console.Level(5)).Approach(player.Found("Saucers"));
        string boss = RaiseBoss(20);
        player.Call(ShareRaidBoss2Guild_MethodName);
        string key = mate.Call(StartTapSharedRaidBoss_MethodName, new() { ["oid"] = player.Id, ["bid"] = boss, ["pi"] = 0 })
            .DataAsObject<RaidBossBeforeTap>().SecretKey!;
        for (int level = 1; level <= 2; level++) Attack(RaiseBoss(level), int.MaxValue);

        var report = Report(boss, key, StarterDamage);
        report["p0"] = player.Id;
        Assert.Equal(StarterDamage, mate.Call<RaidBossTap>(SecureEndTapSharedRaidBoss_MethodName, report).HurtPoint);
        RaiseBoss(3);
        Assert.Empty(server.Get<Store>().Transact(() => server.Get<RaidBosses>().Of(player.Id, turn).FormerBosses));
    }

    [Fact]
    public void A_battle_that_ends_after_its_event_scores_nothing_and_gives_its_energy_back()
    {
        GoTo(turn.End - 30);
        string boss = RaiseBoss(20);
        int energy = server.Console.CurrentEnergy;

        var tap = Attack(boss, StarterDamage);

        Assert.Equal((0, RaidBossHurtType.Invalid, 0), (tap.HurtPoint, tap.Type, Info.AccumulatedHp));
        Assert.Equal(energy, server.Console.CurrentEnergy);
    }

    [Fact]
    public void A_battle_that_its_event_has_left_behind_gives_its_energy_back()
    {
        GoTo(turn.End - 30);
        server.Console.Energy(500); // above the maximum, where none grows back by itself
        string boss = RaiseBoss(20);
        string key = Start(boss);
        Assert.NotEqual(500, server.Console.CurrentEnergy);
        GoTo(turn.Over);
        player.Refusal(SecureEndTapRaidBoss_MethodName, Report(boss, key, StarterDamage));
        Assert.Equal(500, server.Console.CurrentEnergy);
    }

    [Fact]
    public void A_retry_does_not_cross_into_the_next_half_and_the_end_stops_all_attacks()
    {
        GoTo(turn.Half - 120);
        string boss = RaiseBoss(20);
        Attack(boss, StarterDamage);
        GoTo(turn.Half);
        Assert.True(player.Call<RaidRetryTap>(RetryTap_MethodName, new() { ["bossHashId"] = boss }).CrossPhaseFail);
        Assert.Equal(StarterDamage, Info.AccumulatedHp);

        GoTo(turn.End);
        AssertRefused(EventHasBeenOver, LookForRaidBoss_MethodName);
        AssertRefused(EventHasBeenOver, StartTapRaidBoss_MethodName, new() { ["bid"] = boss, ["pi"] = 0 });
    }

    [Fact]
    public void A_retry_costs_what_the_team_that_fought_did()
    {
        string boss = RaiseBoss(20);
        int energy = server.Console.CurrentEnergy;
        string key = Start(boss);
        int paid = energy - server.Console.CurrentEnergy;
        server.Console.Edit(account => account.Parties[0] = [account.AvatarCardId]);
        Pass(60);

        Assert.Equal(paid, player.Call<RaidBossTap>(SecureEndTapRaidBoss_MethodName, Report(boss, key, StarterDamage)).NextCost);
        energy = server.Console.CurrentEnergy;
        Assert.Equal(paid + 2, player.Call<RaidRetryTap>(RetryTap_MethodName, new() { ["bossHashId"] = boss }).NextCost);
        Assert.Equal(paid, energy - server.Console.CurrentEnergy);
    }

    [Theory]
    [InlineData(14, false)]
    [InlineData(15, true)]
    public void The_triple_attack_opens_with_the_fifteenth_level(int beaten, bool isGranted)
    {
        Attack(RaiseBoss(beaten), int.MaxValue);
        player.Call(ClaimRaidLevelReward_MethodName);
        var start = player.Call<RaidBossBeforeTap>(StartTapRaidBoss_MethodName, new() { ["bid"] = Search(), ["pi"] = 0, ["in3Atk"] = true });
        Assert.Equal(isGranted, start.In3xAtk);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(400)]
    public void A_rank_reward_is_paid_once_and_what_is_left_at_the_kill_time_comes_by_mail(int daysAway)
    {
        Attack(Search(), StarterDamage);
        AssertRefused(InvalidEvent, ClaimRaidFirstHalfRankReward_MethodName);
        GoTo(turn.Half);
        player.Call(ClaimRaidFirstHalfRankReward_MethodName);
        AssertRefused(InvalidEvent, ClaimRaidFirstHalfRankReward_MethodName);
        AssertRefused(InvalidEvent, ClaimRaidTotalRankReward_MethodName);

        server.Get<Store>().Transact(() =>
        {
            var raid = server.Get<RaidBosses>().Of(player.Id, turn);
            raid.Boss.State = RaidBossState.Dying;
            raid.HighestLevel = 0; // felled by a helper
        });
        int before = player.Account.LastMailId;
        now = DateTimeOffset.FromUnixTimeSeconds(turn.Over).AddDays(daysAway);
        RestartServer();
        server.Get<Agenda>().CatchUp();
        Assert.False(player.Try(ClaimRaidTotalRankReward_MethodName).Success);
        Assert.Equal(["mail_event_rank_2", "mail_raid_final_hit", "mail_raid_level"], player.Account.Mail.Values
            .Where(mail => mail.Id > before && mail.Reason is ChangeReason.RaidEvent or ChangeReason.RaidLevelReward)
            .Select(mail => mail.Parameter!.Split(';')[0]));
    }

    [Fact]
    public void One_bar_of_energy_a_day_reaches_the_top_fifty_but_not_the_top_ten()
    {
        foreach (long sitting in new[] { turn.Start + 3600, turn.Half + 3600 })
        {
            GoTo(sitting);
            while (player.Try(LookForRaidBoss_MethodName) is { Success: true } search)
            {
                if (search.DataAsObject<RaidSearching>().RaidInfo?.Boss!.HashId is not { } boss) continue;
                if (player.Try(StartTapRaidBoss_MethodName, new() { ["bid"] = boss, ["pi"] = 0 }) is not { Success: true } start) break;
                Pass(4 * 60);
                player.Call(SecureEndTapRaidBoss_MethodName, Report(boss, start.DataAsObject<RaidBossBeforeTap>().SecretKey!, StarterDamage));
                player.Try(ClaimRaidLevelReward_MethodName);
            }
        }
        GoTo(turn.End);
        Assert.InRange(Info.Ranks!.RankTotal + 1, 11, 50);
    }
}
