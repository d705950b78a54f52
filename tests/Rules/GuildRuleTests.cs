using Pembra.Bench;
using Pembra.Rpc;
using Pembra.Server;
using static Pembra.Rpc.Methods.Guild;

namespace Pembra.Tests;

/// <summary>Who may do what in a guild, and what holds whatever they do.</summary>
public sealed class GuildRuleTests : ServerTest
{
    const int Ok = 0, NoRight = 1001, NoGuild = 15001, InGuild = 15000, Foreign = 15004;

    Store Store => server.Get<Store>();
    Guilds Guilds => server.Get<Guilds>();

    OtherPlayer Player(string name) => OtherPlayer.Create(() => server, name, console => console.Coins(200_000));

    static Dictionary<string, object?> To(string guildId) => new() { ["gId"] = guildId };

    void Pass(int seconds)
    {
        for (int i = 0; i < seconds; i += 5) server.Console.Date(now += TimeSpan.FromSeconds(5));
    }

    /// <summary>Those named look in every day.</summary>
    void PassDays(int days, params OtherPlayer[] players)
    {
        for (int day = 0; day < days; day++)
        {
            server.Console.Date(now += TimeSpan.FromDays(1));
            foreach (var player in players) player.Call(Methods.User.AutoLoad_MethodName);
        }
    }

    /// <summary>A private guild with some simulated members.</summary>
    string FoundWithCompany(OtherPlayer founder)
    {
        string guild = founder.Found("Ours", isPublic: false);
        server.Loners(3).ForEach(person => person.Approach(guild, RequestJoinGuild_MethodName));
        founder.Call(AcceptAllRequests_MethodName);
        return guild;
    }

    string LeaderOf(string guild) => Store.Transact(() => Guilds.Find(guild)!.LeaderId);

    [Fact]
    public void Every_method_allows_exactly_its_roles()
    {
        var leader = Player("Lea");
        var elder = Player("Eli");
        var member = Player("Mem");
        var outsider = Player("Out");
        var rival = Player("Riv");
        var target = Player("Tar");
        var applicant = Player("App");
        var suitor = Player("Sui");
        var guild = leader.Found("Ours");
        var rivals = rival.Found("Theirs");
        var suitors = suitor.Found("Suitors");
        var underling = Player("Und");
        underling.Call(JoinGuild_MethodName, To(rivals));
        foreach (var joiner in new[] { elder, member, target }) joiner.Call(JoinGuild_MethodName, To(guild));
        leader.Call(PromoteMemberToElder_MethodName, new() { ["targetId"] = elder.Id });
        applicant.Call(RequestJoinGuild_MethodName, To(guild));
        suitor.Call(RequestGuildMerge_MethodName, To(guild));

        // Leader, elder, member, outsider, leader of another guild, member of another guild.
        (string Method, object Parameters, int[] Codes)[] table =
        [
            (CreateGuild_MethodName, new { name = "New", lang = 2, isP = true }, [InGuild, InGuild, InGuild, Ok, InGuild, InGuild]),
            (JoinGuild_MethodName, new { gId = guild }, [Ok, Ok, Ok, Ok, InGuild, InGuild]),
            (RequestJoinGuild_MethodName, new { gId = guild }, [InGuild, InGuild, InGuild, Ok, InGuild, InGuild]),
            (RequestGuildMerge_MethodName, new { gId = rivals }, [Ok, NoRight, NoRight, NoGuild, 15009, NoRight]),
            (GetGuildCandidateList_MethodName, new { }, [Ok, Ok, Ok, Ok, Ok, Ok]),
            (SearchGuild_MethodName, new { key = "ur" }, [Ok, Ok, Ok, Ok, Ok, Ok]),
            (IsGuildNameUnique_MethodName, new { name = "Ours" }, [Ok, Ok, Ok, Ok, Ok, Ok]),
            (GetMember_MethodName, new { gId = guild }, [Ok, Ok, Ok, Ok, Ok, Ok]),
            (GetGuild_MethodName, new { }, [Ok, Ok, Ok, NoGuild, Ok, Ok]),
            (GetOlderMsgFromGuildBbs_MethodName, new { mId = 0 }, [Ok, Ok, Ok, NoGuild, Ok, Ok]),
            (InsertMsgToGuildBbs_MethodName, new { msg = "Hello" }, [Ok, Ok, Ok, NoGuild, Ok, Ok]),
            (Donate_MethodName, new { }, [Ok, Ok, Ok, NoGuild, Ok, Ok]),
            (QuitGuild_MethodName, new { }, [Ok, Ok, Ok, NoGuild, Ok, Ok]),
            (ModifyGuild_MethodName, new { lang = 2, isP = true, manifesto = "", bulletin = "" }, [Ok, Ok, NoRight, NoGuild, Ok, NoRight]),
            (GetAllTypeRequestsInGuild_MethodName, new { }, [Ok, Ok, NoRight, NoGuild, Ok, NoRight]),
            (AcceptAllRequests_MethodName, new { }, [Ok, Ok, NoRight, NoGuild, Ok, NoRight]),
            (IgnoreAllRequests_MethodName, new { }, [Ok, Ok, NoRight, NoGuild, Ok, NoRight]),
            (IgnoreRequest_MethodName, new { targetId = applicant.Id }, [Ok, Ok, NoRight, NoGuild, Ok, NoRight]),
            (IgnoreGuildMerge_MethodName, new { gId = suitors }, [Ok, Ok, NoRight, NoGuild, Ok, NoRight]),
            (ApproveJoinGuild_MethodName, new { targetId = applicant.Id }, [Ok, Ok, NoRight, NoGuild, 1004, NoRight]),
            (AcceptGuildMerge_MethodName, new { gId = suitors }, [Ok, Ok, NoRight, NoGuild, 1010, NoRight]),
            (KickMember_MethodName, new { targetId = target.Id }, [Ok, Ok, NoRight, NoGuild, Foreign, NoRight]),
            (KickMember_MethodName, new { targetId = elder.Id }, [Ok, 1002, NoRight, NoGuild, Foreign, NoRight]),
            (KickMember_MethodName, new { targetId = leader.Id }, [1002, 1002, NoRight, NoGuild, Foreign, NoRight]),
            (PromoteMemberToElder_MethodName, new { targetId = target.Id }, [1006, NoRight, NoRight, NoGuild, Foreign, NoRight]),
            (DemoteElder_MethodName, new { targetId = elder.Id }, [Ok, NoRight, NoRight, NoGuild, Foreign, NoRight]),
            (Abdicate_MethodName, new { targetUId = elder.Id }, [Ok, NoRight, NoRight, NoGuild, Foreign, NoRight]),
        ];
        foreach (var (method, parameters, codes) in table)
            Assert.Equal($"{method}: {string.Join(' ', codes)}", $"{method}: " + string.Join(' ',
                new[] { leader, elder, member, outsider, rival, underling }.Select(caller => CodeUndone(caller, method, parameters))));

        var foreignPage = rival.Call<Guild>(GetGuild_MethodName, To(guild));
        Assert.True(foreignPage is { GuildBbsView: null, Bulletin: null, Whisper: null, RequestNumber: 0, MergeAvailable: true });
    }

    [Fact]
    public void No_guild_is_left_without_a_leader_or_above_its_limit()
    {
        var players = Enumerable.Range(0, 28).Select(n => Player($"P{n}")).ToList();
        string[] methods =
        [
            CreateGuild_MethodName, QuitGuild_MethodName, KickMember_MethodName, Abdicate_MethodName, PromoteMemberToElder_MethodName,
            DemoteElder_MethodName, RequestGuildMerge_MethodName, AcceptGuildMerge_MethodName, AcceptAllRequests_MethodName,
            RequestJoinGuild_MethodName, ApproveJoinGuild_MethodName, JoinGuild_MethodName, JoinGuild_MethodName,
        ];
        string first = players[0].Found("First");
        Parallel.ForEach(players, player => player.Try(JoinGuild_MethodName, To(first)));
        Assert.Equal(0, Store.Transact(() => Guilds.FreePlaces(Guilds.Find(first)!)));

        for (int round = 0; round < Runs.Count(20, 1000); round++)
        {
            var ids = Store.Transact(() => Guilds.All()).Select(guild => guild.Id).TakeLast(4).ToList();
            Parallel.ForEach(players, (player, _, index) =>
            {
                var random = new Random(round * 100 + (int)index);
                string target = players[random.Next(players.Count)].Id;
                var answer = player.Try(methods[random.Next(methods.Length)], new()
                {
                    ["gId"] = ids[random.Next(ids.Count)], ["targetId"] = target, ["targetUId"] = target,
                    ["name"] = $"G{round} {index}", ["lang"] = 2, ["isP"] = true,
                });
                Assert.NotEqual(GameErrorCodes.InternalError, answer.Code());
            });
            now += TimeSpan.FromHours(7);
            Store.Transact(() => Assert.All(Guilds.All(), guild =>
            {
                Assert.InRange(Guilds.Size(guild), 1, Guilds.Limit(guild));
                Assert.Equal(guild.Id, Guilds.Of(guild.LeaderId)?.Id);
                Assert.True(guild.ElderId == "" || (guild.ElderId != guild.LeaderId && Guilds.Of(guild.ElderId)?.Id == guild.Id));
            }));
        }
    }

    [Theory]
    [InlineData("\u200B")]
    [InlineData("First\u200B Steps")]
    [InlineData("{name}")]
    public void A_guilds_name_holds_nothing_invisible_and_no_markup(string name) =>
        Assert.All([IsGuildNameUnique_MethodName, CreateGuild_MethodName], method => Assert.Equal(
            GameErrorCodes.BadUsername, Player("Fou").Try(method, new() { ["name"] = name, ["lang"] = 2, ["isP"] = true }).Code()));

    [Fact]
    public void Nobody_s_request_is_pushed_out_by_a_later_one()
    {
        string guild = Player("Lea").Found("Popular", isPublic: false);
        var first = Enumerable.Range(0, 50).Select(number => Player($"P{number}").Approach(guild, RequestJoinGuild_MethodName).Id).ToList();
        Assert.Equal(GameErrorCodes.GuildIsAlreadyFull, Player("Lat").Refusal(RequestJoinGuild_MethodName, To(guild)));
        Assert.Equal(first, Store.Transact(() => Guilds.Find(guild)!.Applicants.Keys.ToList()));
    }

    [Theory]
    [InlineData("Hello\n\n\n")]
    [InlineData(" ")]
    public void The_board_takes_what_a_keyboard_would_write(string message)
    {
        var player = Player("Wri");
        player.Found("Writers");
        Assert.Equal(GameErrorCodes.BadRequest, player.Refusal(InsertMsgToGuildBbs_MethodName, new() { ["msg"] = message }));
    }

    [Fact]
    public void Whoever_joins_after_a_world_boss_s_end_has_no_share_in_the_guild_s_prize()
    {
        var member = Player("Mem");
        var latecomer = Player("Lat");
        string guild = member.Found("Hunters");
        var turn = server.Get<Calendar>().WorldBoss(now.AddDays(1).ToUnixTimeSeconds());
        server.Console.Date(now = DateTimeOffset.FromUnixTimeSeconds(turn.End - 60));
        foreach (var hunter in new[] { member, latecomer })
            Store.Transact(() => server.Get<WorldBosses>().Strike(Store.Find<Account>(hunter.Id)!, turn, 1, 1_000_000_000));
        server.Console.Date(now = DateTimeOffset.FromUnixTimeSeconds(turn.End + 60));
        latecomer.Call(JoinGuild_MethodName, To(guild));
        server.Console.Date(now = DateTimeOffset.FromUnixTimeSeconds(turn.Over + 60));
        Assert.Equal([2, 1], new[] { member, latecomer }.Select(RankPrizes));
    }

    [Fact]
    public void A_guild_that_moves_in_after_a_world_boss_s_end_brings_its_points_and_has_its_share_in_the_prize()
    {
        var (host, suitor) = (Player("Hos"), Player("Sui"));
        string guild = host.Found("Theirs"), suitors = suitor.Found("Ours");
        var turn = server.Get<Calendar>().WorldBoss(now.AddDays(1).ToUnixTimeSeconds());
        server.Console.Date(now = DateTimeOffset.FromUnixTimeSeconds(turn.End - 60));
        foreach (var (hunter, damage) in new[] { (host, 1_000_000_000), (suitor, 2_000_000_000) })
            Store.Transact(() => server.Get<WorldBosses>().Strike(Store.Find<Account>(hunter.Id)!, turn, 1, damage));
        server.Console.Date(now = DateTimeOffset.FromUnixTimeSeconds(turn.End + 60));
        suitor.Call(RequestGuildMerge_MethodName, To(guild));
        host.Call(AcceptGuildMerge_MethodName, To(suitors));
        suitor.Call(GetGuild_MethodName);
        Assert.True(host.Call<WbGuildRankingInfo>(Methods.Wb.GetWbGuildRankingList_MethodName).MyGuild!.Score >= 3_000_000_000);
        server.Console.Date(now = DateTimeOffset.FromUnixTimeSeconds(turn.Over + 60));
        Assert.Equal([2, 2], new[] { host, suitor }.Select(RankPrizes));
    }

    [Fact]
    public void Donations_grow_dearer_until_midnight_and_raise_the_guild()
    {
        var player = Player("Don");
        player.Found("Givers");
        GuildDonateSummary Donate(bool isTen) => player.Call<GuildDonateSummary>(Donate_MethodName, new() { ["isTen"] = isTen });
        int Price(bool isTen) => -Donate(isTen).UserPropertiesChange!.WalletChange![(int)Currency.Coin];

        Assert.Equal([750, 185, 220], new[] { true, false, false }.Select(Price));
        now += TimeSpan.FromHours(20);
        Assert.Equal(30, Price(isTen: false));
        Assert.True(Donate(isTen: true) is { LevelUp: true, CurLevel: 2 });
    }

    [Fact]
    public void The_elder_follows_a_leader_who_leaves_however_generous_others_are()
    {
        var leader = Player("Lea");
        var elder = Player("Eli");
        var donor = Player("Don");
        string guild = leader.Found("Heirs");
        foreach (var joiner in new[] { elder, donor }) joiner.Call(JoinGuild_MethodName, To(guild));
        leader.Call(PromoteMemberToElder_MethodName, new() { ["targetId"] = elder.Id });
        donor.Call(Donate_MethodName);
        leader.Call(QuitGuild_MethodName);
        Assert.Equal(elder.Id, elder.Call<Guild>(GetGuild_MethodName).LeaderId);
    }

    [Fact]
    public void Simulated_players_answer_welcome_reply_and_apply()
    {
        var joiner = Player("<b>Jo");
        var founder = Player("Fou");
        var closed = joiner.Call<Dictionary<string, GuildInList>>(GetGuildCandidateList_MethodName).Values.First(guild => !guild.Pub);
        joiner.Call(RequestJoinGuild_MethodName, To(closed.Id!));
        founder.Found("Fresh", isPublic: false);
        Pass(60);
        Assert.NotEmpty(founder.Call<GuildAllRequests>(GetAllTypeRequestsInGuild_MethodName).NormalRequests!);

        long own = joiner.Call<long>(InsertMsgToGuildBbs_MethodName, new() { ["msg"] = "Hello" });
        Pass(15);
        var board = joiner.Call<Guild>(GetGuild_MethodName).GuildBbsView!.Data!;
        Assert.Contains(board, post => post is { Type: GuildMessageType.System } && post.Message!.StartsWith("‹b>Jo has joined"));
        Assert.Contains(board, post => post.Id > own && post is { Type: GuildMessageType.Chat, Message.Length: > 0 });

        joiner.Call(QuitGuild_MethodName);
        Assert.Equal(15003, joiner.Try(RequestJoinGuild_MethodName, To(closed.Id!)).errCode);
    }

    [Theory]
    [InlineData(0.5)] // the others have just done something, and would rest for an hour
    [InlineData(23)]
    public void A_guild_bustles_as_soon_as_its_player_comes_back(double hoursAway)
    {
        var player = new OtherPlayer(() => server, server.Console.Account.Id).Edit(GuildTaps.Wealthy);
        string guild = player.Found("Ours");
        server.Loners(6).ForEach(person => person.Approach(guild));
        Pass(60);
        server.Console.Date(now += TimeSpan.FromHours(23));
        server.Console.Date(now += TimeSpan.FromHours(hoursAway));
        Call(Methods.User.Load_MethodName);
        var before = Look();
        Pass(60);
        Assert.NotEqual(before, Look());

        (long, int) Look() => Store.Transact(() => (Guilds.Find(guild)!.Xp, Store.Count<Post>("WHERE GuildId = ?1", guild)));
    }

    [Fact]
    public void What_simulated_members_do_while_nobody_plays_is_spread_over_that_time()
    {
        var founder = Player("Fou");
        founder.Found("Fresh");
        Pass(60);
        long left = now.ToUnixTimeSeconds();
        server.Console.Date(now += TimeSpan.FromHours(9));

        var board = founder.Call<Guild>(GetGuild_MethodName).GuildBbsView!.Data!;
        var arrivals = board.FindAll(post => post.Type == GuildMessageType.System && post.TimeStamp > left).ConvertAll(post => post.TimeStamp);
        Assert.InRange(arrivals.Count, 3, 9);
        Assert.Equal(arrivals.Count, arrivals.Distinct().Count());
        Assert.Equal(board.OrderByDescending(post => post.TimeStamp).Select(post => post.Id), board.Select(post => post.Id));
    }

    [Theory]
    [InlineData(null, JoinGuild_MethodName)]
    [InlineData(null, RequestJoinGuild_MethodName)]
    [InlineData("9012", JoinGuild_MethodName)]
    public void Simulated_members_make_room_for_eight_friends(string? tablesGuild, string way)
    {
        var host = Player("Hos");
        string guild = tablesGuild ?? host.Found("Ours", isPublic: way == JoinGuild_MethodName);
        if (tablesGuild != null) host.Approach(guild);
        int free = Store.Transact(() => Guilds.FreePlaces(Guilds.Find(guild)!));
        Enter(server.Loners(free));
        Assert.Equal(20, host.Call<Guild>(GetGuild_MethodName).MemberCount);

        var friends = Enumerable.Range(1, 8).Select(number => Player($"Friend {number}")).ToList();
        Assert.Equal(guild, friends[0].Call<Dictionary<string, GuildInList>>(GetGuildCandidateList_MethodName).Keys.First());
        Enter(friends);
        var page = host.Call<Guild>(GetGuild_MethodName);
        Assert.All(friends, friend => Assert.Contains(friend.Id, page.Member!.Keys));
        Assert.Equal(16, page.MemberCount); // and it still doesn't look full

        void Enter(List<OtherPlayer> players)
        {
            players.ForEach(player => player.Approach(guild, way));
            host.Try(AcceptAllRequests_MethodName);
        }
    }

    [Fact]
    public void A_friend_s_request_stands_above_those_of_simulated_players()
    {
        var leader = Player("Lea");
        string guild = leader.Found("Ours", isPublic: false);
        server.Loners(6).ForEach(person => person.Approach(guild, RequestJoinGuild_MethodName));
        var friend = Player("Fri").Approach(guild, RequestJoinGuild_MethodName);
        Assert.Equal(friend.Id, leader.Call<GuildAllRequests>(GetAllTypeRequestsInGuild_MethodName).NormalRequests![0].UserId);
    }

    [Fact]
    public void Whoever_has_left_a_guild_to_simulated_members_may_give_its_name_to_the_next()
    {
        var founder = Player("Fou");
        string first = founder.Found("Ours");
        var members = server.Loners(3).ConvertAll(person => person.Approach(first).Id);
        founder.Call(QuitGuild_MethodName);
        Dictionary<string, object?> again = new() { ["name"] = "ours", ["lang"] = 2, ["isP"] = true };
        Assert.Equal(GameErrorCodes.GuildNameMustUnique, Player("Els").Refusal(CreateGuild_MethodName, again));

        string second = founder.Found("ours");
        Assert.Equal([null, second], new[] { first, second }.Select(id => Store.Transact(() => Guilds.Find(id)?.Id)));
        Assert.Subset(server.Loners(300).Select(person => person.Id).ToHashSet(), members.ToHashSet());
    }

    [Fact]
    public void A_guild_left_to_simulated_members_overfills_no_other()
    {
        var founder = Player("Fou");
        string guild = founder.Found("Ours");
        server.Loners(10).ForEach(person => person.Approach(guild));
        founder.Call(QuitGuild_MethodName);
        Store.Transact(() =>
        {
            var other = Guilds.Find("9012")!;
            other.Suitors[guild] = now.ToUnixTimeSeconds(); // as earlier versions kept it
            Guilds.ExpectAnswer(other);
        });
        Pass(60);
        Store.Transact(() => Assert.InRange(Guilds.FreePlaces(Guilds.Find("9012")!), 0, 8));
    }

    [Fact]
    public void A_simulated_leader_hands_over_to_a_real_member_within_a_day()
    {
        var founder = Player("Fou");
        string guild = founder.Found("Ours");
        var friend = Player("Fri").Approach(guild);
        string heir = server.Loners(1)[0].Approach(guild).Id;
        founder.Call(Abdicate_MethodName, new() { ["targetUId"] = heir });
        founder.Call(QuitGuild_MethodName);
        Assert.Equal(heir, friend.Call<Guild>(GetGuild_MethodName).LeaderId);
        now += TimeSpan.FromDays(1);
        Assert.Equal(friend.Id, friend.Call<Guild>(GetGuild_MethodName).LeaderId);
    }

    [Fact]
    public void The_lead_passes_to_a_real_member_and_first_to_one_who_still_plays()
    {
        var founder = Player("Fou");
        string guild = founder.Found("Ours");
        var elder = Player("Eld").Approach(guild);
        founder.Call(PromoteMemberToElder_MethodName, new() { ["targetId"] = elder.Id });
        var keen = Player("Kee").Approach(guild);
        server.Loners(3).ForEach(person => person.Approach(guild));
        keen.Call(Donate_MethodName);
        PassDays(3, founder, keen);
        founder.Call(QuitGuild_MethodName);
        Assert.Equal(elder.Id, LeaderOf(guild)); // who has only missed three days

        elder.Call(Abdicate_MethodName, new() { ["targetUId"] = keen.Id });
        var latest = Player("Lat").Approach(guild);
        PassDays(20, keen, latest);
        keen.Call(QuitGuild_MethodName);
        Assert.Equal(latest.Id, LeaderOf(guild));
        latest.Call(QuitGuild_MethodName);
        Assert.Equal(elder.Id, LeaderOf(guild)); // rather than a simulated member
    }

    [Theory]
    [InlineData(5, false)]
    [InlineData(40, false)]
    [InlineData(40, true)]
    public void Offices_and_the_door_of_a_private_guild_wait_for_those_who_hold_them(int days, bool hasPlayingMember)
    {
        var founder = Player("Fou");
        string guild = FoundWithCompany(founder);
        OtherPlayer elder = LetIn("Eld"), member = LetIn("Mem");
        founder.Call(PromoteMemberToElder_MethodName, new() { ["targetId"] = elder.Id });
        PassDays(days, hasPlayingMember ? [member] : []);
        var stranger = Player("Str").Approach(guild, RequestJoinGuild_MethodName);
        PassDays(days, hasPlayingMember ? [member, stranger] : [stranger]);
        Store.Transact(() =>
        {
            var state = Guilds.Find(guild)!;
            Assert.Equal((founder.Id, elder.Id, null), (state.LeaderId, state.ElderId, Guilds.Of(stranger.Id)));
        });
        founder.Call(ApproveJoinGuild_MethodName, new() { ["targetId"] = stranger.Id });

        OtherPlayer LetIn(string name)
        {
            var player = Player(name).Approach(guild, RequestJoinGuild_MethodName);
            founder.Call(ApproveJoinGuild_MethodName, new() { ["targetId"] = player.Id });
            return player;
        }
    }

    [Theory]
    [InlineData(0, 13, false, true)]
    [InlineData(0, 15, false, false)]
    [InlineData(13, 13, false, true)]
    [InlineData(0, 1, true, false)]
    public void A_request_to_merge_holds_for_two_weeks_and_under_the_same_leader(int daysUntilAskedAgain, int days, bool isHandedOver, bool holds)
    {
        var (host, suitor) = (Player("Hos"), Player("Sui"));
        string guild = host.Found("Theirs"), suitors = suitor.Found("Ours");
        var friend = Player("Fri").Approach(suitors);
        suitor.Call(RequestGuildMerge_MethodName, To(guild));
        PassDays(daysUntilAskedAgain, host, friend);
        suitor.Call(RequestGuildMerge_MethodName, To(guild));
        if (isHandedOver) suitor.Call(Abdicate_MethodName, new() { ["targetUId"] = friend.Id });
        if (isHandedOver) suitor.Call(QuitGuild_MethodName);
        PassDays(days, host, friend);
        Assert.Equal(holds ? 1 : 0, host.Call<GuildAllRequests>(GetAllTypeRequestsInGuild_MethodName).MergeRequests!.Count);
        Assert.Equal(holds, host.Try(AcceptGuildMerge_MethodName, To(suitors)).Success);
        Assert.Equal(holds ? guild : suitors, Store.Transact(() => Guilds.Of(friend.Id)!.Id));
    }

    [Fact]
    public void Of_two_guilds_that_move_in_with_simulated_members_the_first_brings_a_leader_who_answers_the_other()
    {
        var founder = Player("Fou");
        string guild = FoundWithCompany(founder);
        OtherPlayer ann = Player("Ann"), bo = Player("Bo");
        foreach (var leader in new[] { ann, bo })
        {
            Player("Gen").Approach(leader.Found($"{leader.Id}'s")).Call(Donate_MethodName);
            leader.Call(RequestGuildMerge_MethodName, To(guild));
        }
        founder.Call(QuitGuild_MethodName);
        Pass(60);
        Assert.Equal(ann.Id, LeaderOf(guild));
        ann.Call(GetGuild_MethodName);
        Assert.Single(ann.Call<GuildAllRequests>(GetAllTypeRequestsInGuild_MethodName).MergeRequests!);
    }

    [Fact]
    public void A_founder_finds_the_guild_after_a_long_holiday_as_it_was()
    {
        var founder = Player("Fou");
        string guild = FoundWithCompany(founder);
        server.Loners(2).ForEach(person => person.Approach(guild, RequestJoinGuild_MethodName)); // who wait in vain
        string before = Look();
        PassDays(40);
        Assert.Equal(before, Look());

        string Look() => Store.Transact(() =>
        {
            var state = Guilds.Find(guild)!;
            return $"{state.LeaderId} leads {string.Join(' ', Guilds.Members(state).Select(member => member.PlayerId))}";
        });
    }

    [Fact]
    public void A_guild_of_simulated_members_goes_on_talking_after_somebody_s_only_evening()
    {
        Player("Qui").Approach("9012");
        PassDays(12);
        long lately = now.AddDays(-5).ToUnixTimeSeconds();
        Assert.Contains(Store.Transact(() => server.Get<GuildBoard>().Recent(Guilds.Find("9012")!)), post => post.Time > lately);
    }

    [Fact]
    public void A_request_is_answered_when_the_leader_leaves_the_guild_to_simulated_members()
    {
        var founder = Player("Fou");
        string guild = FoundWithCompany(founder);
        var friend = Player("Fri").Approach(guild, RequestJoinGuild_MethodName);
        Pass(60);
        founder.Call(QuitGuild_MethodName);
        Pass(60);
        Assert.Equal(friend.Id, LeaderOf(guild));
        Assert.Equal(guild, friend.Call<Guild>(GetGuild_MethodName).Id);
    }

    [Fact]
    public void Simulated_members_answer_only_whoever_is_alone_with_them()
    {
        var ann = Player("Ann");
        string guild = ann.Found("Ours");
        var bo = Player("Bo").Approach(guild);
        server.Loners(3).ForEach(person => person.Approach(guild));
        ann.Post("Hello, Bo!");
        Pass(15);
        Assert.Equal(0, Answers());

        ann.Post("Bo?");
        bo.Call(QuitGuild_MethodName);
        Pass(15);
        Assert.Equal(1, Answers());

        now += TimeSpan.FromDays(1);
        bo.Approach(guild);
        now += TimeSpan.FromDays(3); // Bo plays no more
        ann.Call(Methods.User.AutoLoad_MethodName);
        ann.Post("Anybody?");
        Pass(15);
        Assert.Equal(2, Answers());

        int Answers() => Store.Transact(() => Store.PeekAll<Post>("")).Count(post => post.Saying?.StartsWith("guild_reply_") == true);
    }

    [Theory]
    [InlineData(JoinGuild_MethodName)]
    [InlineData(RequestJoinGuild_MethodName)]
    public void Whoever_turns_everybody_away_soon_hears_only_of_real_players_for_a_week(string way)
    {
        var leader = Player("Lea");
        var friend = Player("Fri");
        string guild = leader.Found("Ours", isPublic: way == JoinGuild_MethodName);
        Assert.InRange(TurnAway(days: 1).Count, 4, 8);
        for (int day = 0; day < 5; day++)
        {
            friend.Approach(guild, way);
            Assert.Equal([friend.Id], TurnAway(days: 1));
        }
        Assert.InRange(TurnAway(days: 3).Count, 4, 8);

        List<string> TurnAway(int days)
        {
            List<string> turnedAway = [];
            for (int hour = 0; hour < days * 24; hour++)
            {
                if (hour % 24 == 0) leader.Call(Methods.User.AutoLoad_MethodName);
                server.Console.Date(now += TimeSpan.FromHours(1));
                var members = leader.Call<Guild>(GetGuild_MethodName).Member!.Keys.Where(id => id != leader.Id).ToList();
                members.ForEach(id => leader.Call(KickMember_MethodName, new() { ["targetId"] = id }));
                var requests = leader.Call<GuildAllRequests>(GetAllTypeRequestsInGuild_MethodName).NormalRequests!;
                leader.Call(IgnoreAllRequests_MethodName);
                turnedAway.AddRange([.. members, .. requests.Select(request => request.UserId!)]);
            }
            Assert.Equal(turnedAway.Distinct(), turnedAway);
            return turnedAway;
        }
    }

    [Theory]
    [InlineData(1)]
    [InlineData(20)]
    public void A_guild_whose_player_is_away_for_half_a_year_grows_as_others_do(int steps)
    {
        string guild = Player("Fou").Found("Ours");
        server.Loners(13).ForEach(person => person.Approach(guild));
        var before = Look();
        for (int step = 0; step < steps; step++) server.Console.Date(now += TimeSpan.FromDays(180.0 / steps));
        var after = Look();
        Assert.InRange(after.Xp - before.Xp, (after.OthersXp - before.OthersXp) / 2, (after.OthersXp - before.OthersXp) * 2);
        Assert.InRange(after.Posts - before.Posts, 1, 10);

        (long Xp, long OthersXp, int Posts) Look() => Store.Transact(() =>
            (Guilds.Find(guild)!.Xp, Guilds.Find("9012")!.Xp, Store.Count<Post>("WHERE GuildId = ?1", guild)));
    }

    static int RankPrizes(OtherPlayer hunter) =>
        hunter.Account.Mail.Values.Count(mail => mail.Parameter!.StartsWith("mail_worldboss") && mail.Parameter.Contains("rank"));

    int CodeUndone(OtherPlayer caller, string method, object parameters)
    {
        int code = -1;
        Store.Try(() =>
        {
            code = caller.Try(method, Json.Convert<Dictionary<string, object?>>(parameters)).errCode;
            throw new GameError(GameErrorCodes.BadRequest, "undone");
        });
        return code;
    }
}
