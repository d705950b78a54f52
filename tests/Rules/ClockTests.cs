/*
 * Moves the computer's clock forwards and backwards between server starts and checks that players
 * lose nothing, gain nothing twice and are not locked out. A test typically plays at one time,
 * remembers it, then calls StartAt to restart the same world at another time and compares what is
 * left. StartAt changes the inherited now and replaces the server, so anything fetched from a
 * server with Get belongs to the time before the next StartAt. Mail letters serve as the record of
 * what was paid.
 */
using Pembra.Bench;
using Pembra.Rpc;
using Pembra.Server;
using static Pembra.Rpc.Methods.Guild;

namespace Pembra.Tests;

/// <summary>A computer's clock that lost its battery, ran ahead, or is set ahead and back on purpose.</summary>
public sealed class ClockTests : ServerTest
{
    const string Kind = "2", FreeSummon = "{'gachaId':'3','multi':1,'free':true}";
    const long Hour = TimeSpan.SecondsPerHour, Day = TimeSpan.SecondsPerDay;

    /// <summary>
    /// The server's own idea of the time, which may differ from now when the computer's clock is
    /// wrong.
    /// </summary>
    long Seconds => server.Get<ServerClock>().Seconds;

    /// <summary>
    /// The server is passed as a function because StartAt replaces it; a player bound to one
    /// instance would talk to a stopped server.
    /// </summary>
    OtherPlayer Me => new(() => server, server.Console.Account.Id);

    /// <summary>
    /// Sorted, so that comparisons do not depend on the order in which letters arrived.
    /// </summary>
    IEnumerable<string> Letters(string about) =>
        server.Console.Account.Mail.Values.Select(letter => letter.Parameter!).Where(note => note.StartsWith(about)).Order();

    /// <summary>
    /// The time must be set before the restart, since the server judges the clock as it starts.
    /// CatchUp then does the work that fell due in between, so a test can look at the results at
    /// once.
    /// </summary>
    void StartAt(DateTimeOffset time)
    {
        now = time;
        RestartServer();
        server.Get<Agenda>().CatchUp();
    }

    List<Lot> OpenLots() => server.Get<Store>().Transact(() => server.Get<Store>().PeekAll<Lot>("WHERE IsOpen = 1"));

    [Fact]
    public void A_start_without_a_battery_ends_no_event_and_no_auction()
    {
        server.Console.Level(20);
        var turn = server.Get<Calendar>().NextEvent(EventType.Raid);
        StartAt(DateTimeOffset.FromUnixTimeSeconds(turn.Start + Hour));
        Score();
        // Points are scored in both halves, and the first half's reward is claimed by hand, so
        // that the end of the raid owes two letters and not three.
        StartAt(DateTimeOffset.FromUnixTimeSeconds(turn.Half + Hour));
        Score();
        Me.Call(Methods.Event.ClaimRaidFirstHalfRankReward_MethodName);
        int price = server.Get<GameTables>().TradeMonsterMap.findById(Kind)!.PriceMax;
        Me.Call(Methods.Card.AuctionMonsterV2_MethodName, new() { ["monsterId"] = server.Console.Monster(Kind), ["price"] = price });
        var lot = Assert.Single(OpenLots());
        var points = Points();
        var right = now;

        // The battery is gone: the computer says 2000. The server must carry on from the last time
        // it knew, so ten minutes later it may lag behind the true count by up to a minute.
        StartAt(new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero));
        now += TimeSpan.FromMinutes(10);
        Assert.InRange(Seconds, right.AddMinutes(9).ToUnixTimeSeconds(), right.AddMinutes(10).ToUnixTimeSeconds());
        Me.Call(Methods.User.AutoLoad_MethodName);
        StartAt(right.AddHours(1));
        Assert.Equal((points, lot.EndsAt), (Points(), OpenLots().Single(open => open.Id == lot.Id).EndsAt));
        // The claim made before the clock failed still counts, so a second one is refused.
        Assert.False(Me.Try(Methods.Event.ClaimRaidFirstHalfRankReward_MethodName).Success);

        // The letters are for the second half and the whole raid. A mail_event_rank_0 would mean
        // the first half was paid again.
        StartAt(DateTimeOffset.FromUnixTimeSeconds(turn.Over + Hour));
        Assert.Equal(["mail_event_rank_1;1", "mail_event_rank_2;1"], Letters("mail_event_rank"));

        void Score() => server.Get<Store>().Transact(() => server.Get<Events>().Score(server.Console.Account, turn, 1_000_000_000, 1));
        long Points() => Me.Call<RaidInfo>(Methods.Event.RaidInfo_MethodName).AccumulatedHp;
    }

    [Fact]
    public void A_start_a_year_ahead_holds_nobody_up_once_the_clock_is_right()
    {
        var leader = Player("Lea");
        var elder = Player("Eli");
        var guild = new Dictionary<string, object?> { ["gId"] = leader.Found("Ours") };
        elder.Call(JoinGuild_MethodName, guild);
        leader.Call(PromoteMemberToElder_MethodName, new() { ["targetId"] = elder.Id });
        // The login and the look at the auctions come first at the right time, so that the later
        // checks can tell today's bonus and fresh lots from those of the year ahead.
        leader.Call(Methods.User.AutoLoad_MethodName);
        leader.Call(Methods.Card.GetAuctionsSummary_MethodName);
        var right = now;

        StartAt(right.AddYears(1));
        // Each of these calls can leave a date a year ahead, such as a last login, a last change
        // or a departure from the guild. Measured against such dates, waiting times would last a
        // year once the clock is right.
        leader.Call(Methods.User.AutoLoad_MethodName);
        leader.Call(Methods.User.EnablePvp_MethodName, new() { ["enable"] = false });
        leader.Call(ModifyGuild_MethodName, Named("Later"));
        leader.Call(InsertMsgToGuildBbs_MethodName, new() { ["msg"] = "Happy new year!" });
        var stranger = server.Loners(1)[0].Approach(elder.Call<Guild>(GetGuild_MethodName).Id!);
        leader.Call(KickMember_MethodName, new() { ["targetId"] = stranger.Id });
        stranger.Ask(leader.Id);
        leader.Call(Methods.Friend.IgnoreAllRequests_MethodName);
        leader.Call(QuitGuild_MethodName);
        leader.Call(Methods.Card.GetAuctionsSummary_MethodName);

        StartAt(right.AddHours(1));
        Assert.Equal(Seconds, elder.Call<FriendDetail>(Methods.Friend.GetFriendDetail_MethodName, new() { ["id"] = leader.Id }).LastLoginTime);
        // Today's bonus was already collected before the leap, so none is due yet; the next day
        // brings one again.
        Assert.Equal("", leader.Call<LoginBonus>(Methods.User.AutoLoad_MethodName).Reward);
        // These three would be refused if the switch, the guild's change or the leader's departure
        // still counted from the year ahead.
        leader.Call(Methods.User.EnablePvp_MethodName, new() { ["enable"] = true });
        elder.Call(ModifyGuild_MethodName, Named("Sooner"));
        leader.Call(JoinGuild_MethodName, guild);
        AssertNothingLiesAhead();

        StartAt(right.AddDays(1));
        Assert.NotEqual("", leader.Call<LoginBonus>(Methods.User.AutoLoad_MethodName).Reward);
        // Lots listed in the year ahead must be gone, and new ones must have taken their place
        // within the last half day.
        Assert.All(OpenLots(), lot => Assert.InRange(lot.ListedAt, Seconds - Day / 2, Seconds));
        Assert.NotEmpty(OpenLots());

        static Dictionary<string, object?> Named(string name) =>
            new() { ["name"] = name, ["lang"] = 2, ["isP"] = true, ["manifesto"] = "", ["bulletin"] = name };
    }

    /// <summary>
    /// A day ahead brings no letter for a new month, a year ahead brings one.
    /// </summary>
    [Theory]
    [InlineData(1, 0)]
    [InlineData(365, 1)]
    public void Each_date_comes_once_however_often_the_clock_is_set_ahead_and_back(int days, int letters)
    {
        server.Console.Edit(player => player.UtcOffsetMinutes = 8 * 60); // it is noon there
        Assert.Equal((1, 1, 0), Collect());
        for (int i = 0; i < 10; i++)
        {
            StartAt(now.AddDays(days));
            // The first leap reaches a new date and pays. Later leaps reach the same date, and the
            // way back leads to one already used, so both yield the default of three zeros.
            Assert.Equal(i == 0 ? (1, 1, letters) : default, Collect());
            StartAt(now.AddDays(-days));
            Assert.Equal(default, Collect());
        }
        // Two days on is a date not yet visited, so it pays even after the leap of a year.
        // Remembering just the latest date paid would withhold it.
        StartAt(now.AddDays(2));
        Assert.Equal((1, 1, 0), Collect());

        (int Gifts, int Summons, int Letters) Collect()
        {
            // Letters stay in the mailbox, so the new ones are found by the difference.
            int before = Letters("mail_new_month").Count();
            bool isGift = Call(Methods.User.AutoLoad_MethodName).DataAsObject<LoginBonus>().Reward != "";
            bool isSummon = Call(Methods.Gacha.GachaV2_MethodName, FreeSummon).Success;
            return (isGift ? 1 : 0, isSummon ? 1 : 0, Letters("mail_new_month").Count() - before);
        }
    }

    [Fact]
    public void What_ended_too_soon_goes_on_with_all_points_and_pays_again_only_for_a_better_place()
    {
        server.Console.Level(20);
        var turn = server.Get<Calendar>().NextEvent(EventType.Raid);
        StartAt(DateTimeOffset.FromUnixTimeSeconds(turn.Start + Hour));
        // Scored in the first half alone, so the raid owes a letter for that half and one for the
        // whole, beside the world boss's.
        Score(11_200);
        server.Get<Store>().Transact(() => server.Get<RaidBosses>().Raise(server.Get<RaidBosses>().Of(Me.Id, turn)));
        var right = now;

        // Thirty days ahead both contests are over and pay for the place reached so far; these
        // letters are the measure for all that follows.
        StartAt(right.AddDays(30));
        var paid = Ranks();
        Assert.Equal(["mail_event_rank_0", "mail_event_rank_2", "mail_worldboss_rank"], paid.Select(note => note.Split(';')[0]));
        // Going back must find the points and the living boss again, and going ahead must not pay
        // a second time for an unchanged place.
        for (int i = 0; i < 3; i++)
        {
            StartAt(right);
            var raid = Me.Call<RaidInfo>(Methods.Event.RaidInfo_MethodName);
            Assert.Equal((11_200, RaidBossState.Living), (raid.AccumulatedHp, raid.Boss!.BossState));
            Assert.Equal(11_200, Me.Call<WorldBossInfo>(Methods.Wb.WbInfo_MethodName).Rank!.Score);
            StartAt(right.AddDays(30));
        }
        Assert.Equal(paid, Ranks());

        StartAt(right);
        // Now the player reaches first place, which is better than what was paid. The same three
        // prizes come once more, this time with a 1, and Except leaves just those new letters.
        Score(1_000_000_000);
        StartAt(DateTimeOffset.FromUnixTimeSeconds(turn.Over + Hour));
        Assert.Equal(["mail_event_rank_0;1", "mail_event_rank_2;1", "mail_worldboss_rank;1"], Ranks().Except(paid));

        List<string> Ranks() => [.. Letters("mail_").Where(note => note.Contains("_rank"))];

        // Both scores go into one transaction, so raid and world boss get the same points
        // together.
        void Score(long points) => server.Get<Store>().Transact(() =>
        {
            server.Get<Events>().Score(server.Console.Account, turn, points, 1);
            server.Get<WorldBosses>().Strike(server.Console.Account, server.Get<Calendar>().WorldBoss(), level: 0, points);
        });
    }

    [Fact]
    public void A_guild_still_helps_with_a_boss_that_had_escaped_too_soon()
    {
        var finder = Player("Fin");
        // The guild is not public, so the mate has to ask and the finder to accept before a shared
        // boss can reach both.
        var mate = Player("May").Approach(finder.Found("Ours", isPublic: false), RequestJoinGuild_MethodName);
        finder.Call(AcceptAllRequests_MethodName);
        StartAt(DateTimeOffset.FromUnixTimeSeconds(server.Get<Calendar>().NextEvent(EventType.Raid).Start + Hour));
        string boss = finder.Call<RaidSearching>(Methods.Event.LookForRaidBoss_MethodName).RaidInfo!.Boss!.HashId!;
        finder.Call(Methods.Event.ShareRaidBoss2Guild_MethodName);
        var right = now;
        // The leap lets the boss escape and the return must bring it back. The mate's Call at the
        // end is the check: it has to go through.
        StartAt(right.AddDays(30));
        StartAt(right);
        mate.Call(Methods.Event.StartTapSharedRaidBoss_MethodName, new() { ["oid"] = finder.Id, ["bid"] = boss, ["pi"] = 0 });
    }

    [Fact]
    public void Each_tower_keeps_its_floors_and_points_however_often_the_clock_is_in_another()
    {
        server.Console.Level(20);
        var tower = server.Get<Calendar>().NextEvent(EventType.Tower);
        Go(tower);
        server.Console.Tower(floors: 3);
        server.Console.Give("eventSummonPt[500]");
        // Asked from within the first tower, NextEvent gives the one after it, so the two are
        // different turns.
        var next = server.Get<Calendar>().NextEvent(EventType.Tower);
        Go(next);
        server.Console.Tower(floors: 1);
        for (int i = 0; i < 2; i++)
        {
            Go(tower);
            // 103 stands for the three floors climbed in the first tower and 500 for its points.
            // The second shows 101 and no points, so neither may leak into the other.
            Assert.Equal((103, 500), Standing());
            Go(next);
            Assert.Equal((101, 0), Standing());
        }
        // Well past both towers their records are cleared and leftover points go out by mail. The
        // first tower sends its 500 once, in spite of all the visits; the second had none to send.
        StartAt(now.AddDays(10));
        StartAt(now.AddDays(4)); // clears up
        Assert.Empty(server.Console.Account.Climbs);
        Assert.Equal(["mail_tower_points;500"], Letters("mail_tower_points"));

        void Go(Turn turn) => StartAt(DateTimeOffset.FromUnixTimeSeconds(turn.Start + Hour));
        (int, int) Standing() => (Me.Call<TowerBaseInfo>(Methods.Event.TowerBaseInfo_MethodName).HighestEpisodePassed,
            server.Console.Account.Wallet.GetValueOrDefault(Currency.EventSummonPoints));
    }

    [Fact]
    public void A_guild_raid_keeps_its_levels_and_pays_them_once_however_often_the_clock_is_in_another()
    {
        var member = Player("May").Approach("9004");
        var raid = server.Get<Calendar>().NextEvent(EventType.GuildRaid);
        StartAt(DateTimeOffset.FromUnixTimeSeconds(raid.Start + Hour));
        // Asked from inside the raid, so this is the following one and not the same raid again.
        var next = server.Get<Calendar>().NextEvent(EventType.GuildRaid);
        StartAt(DateTimeOffset.FromUnixTimeSeconds(raid.Half));
        member.Edit(console => console.Monster("20", level: 50));
        member.Call(Methods.Event.TapGuildRaidBoss_MethodName, new() { ["bossLevel"] = Info().Boss!.CurrentLevel });
        var (level, damage) = (Info().HighestLevelPassed, Info().AccumulatedHp);
        var right = now;

        List<int> letters = [];
        for (int i = 0; i < 3; i++)
        {
            // The next raid starts from zero, while going back must show the level and damage
            // reached before.
            StartAt(DateTimeOffset.FromUnixTimeSeconds(next.Half));
            Assert.Equal(0, Info().AccumulatedHp);
            StartAt(right);
            Assert.Equal((level, damage), (Info().HighestLevelPassed, Info().AccumulatedHp));
            letters.Add(member.Account.Mail.Values.Count(letter => letter.Reason == ChangeReason.GuildRaidLevelReward));
        }
        // The number of reward letters is compared between the rounds and not with a fixed count:
        // the first leap may pay, later ones must add nothing.
        Assert.Single(letters.Distinct());

        GuildRaidInfo Info() => member.Call<GuildRaidInfo>(Methods.Event.GuildRaidInfo_MethodName);
    }

    [Fact]
    public void A_raid_keeps_its_points_when_the_world_boss_of_its_first_day_is_cleared_away()
    {
        server.Console.Level(20);
        var calendar = server.Get<Calendar>();
        // Walks from turn to turn until a raid has the same Id as the world boss of its first day.
        // Just then could clearing the world boss by Id take the raid's points along, which is the
        // case tested here.
        var turn = calendar.Event();
        while (turn.Event!.EventType != EventType.Raid || calendar.WorldBoss(turn.Start).Id != turn.Id) turn = calendar.Event(turn.Over);
        StartAt(DateTimeOffset.FromUnixTimeSeconds(turn.Start + Hour));
        server.Get<Store>().Transact(() => server.Get<Events>().Score(server.Console.Account, turn, 11_200, 1));
        Me.Call(Methods.Wb.WbInfo_MethodName);
        var right = now;
        // One day and then four days on, the world boss's records get cleared; the raid's must
        // survive until the return.
        StartAt(right.AddDays(1));
        StartAt(right.AddDays(4));
        StartAt(right);
        Assert.Equal(11_200, Me.Call<RaidInfo>(Methods.Event.RaidInfo_MethodName).AccumulatedHp);
    }

    /// <summary>
    /// A minute backwards is an ordinary correction, not a sign that the clock had run ahead. So
    /// the wait after switching PvP still holds, and the auctions keep their ends.
    /// </summary>
    [Fact]
    public void A_small_correction_changes_nothing()
    {
        Call(Methods.User.EnablePvp_MethodName, "{'enable':false}");
        Call(Methods.Card.GetAuctionsSummary_MethodName);
        var lots = OpenLots().ConvertAll(lot => lot.EndsAt);
        StartAt(now.AddMinutes(-1));
        Refused(Methods.User.EnablePvp_MethodName, "{'enable':true}");
        Assert.Equal(lots, OpenLots().ConvertAll(lot => lot.EndsAt));
    }

    [Fact]
    public void A_world_that_began_without_a_battery_goes_on_when_the_clock_is_right()
    {
        // This world needs a folder and a clock of its own, because the inherited server already
        // began at a sound time.
        using var folder = new TempFolder();
        var time = DateTimeOffset.UnixEpoch;
        // The young server is closed at the end of the block before another opens the same folder.
        // Both read time through the function, so setting it in between moves the clock.
        using (var young = LocalServer.Start(folder.Folder, 0, () => time, seed: 1))
        {
            young.Console.NewPlayer();
            Assert.True(young.Console.Call(Methods.User.AutoLoad_MethodName).Success);
        }
        time = now;
        using var grown = LocalServer.Start(folder.Folder, 0, () => time, seed: 1);
        // A login in 1970 must not keep the player from today's bonus, and the last login moves up
        // to the present.
        Assert.NotEqual("", grown.Console.Call(Methods.User.AutoLoad_MethodName).DataAsObject<LoginBonus>().Reward);
        Assert.Equal(now.ToUnixTimeSeconds(), grown.Console.Account.LastLogin);
    }

    /// <summary>
    /// Players made here outlive a StartAt, as they too ask for the current server with each use.
    /// </summary>
    OtherPlayer Player(string name) => OtherPlayer.Create(() => server, name, console =>
    {
        console.Coins(200_000);
        console.Level(20);
    });
}
