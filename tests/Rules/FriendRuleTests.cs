using Pembra.Bench;
using Pembra.Rpc;
using Pembra.Server;
using static Pembra.Rpc.Methods.Friend;
using static Pembra.Rpc.Methods.Pvp;

namespace Pembra.Tests;

/// <summary>What the server lets friends and duellists do to each other.</summary>
public class FriendRuleTests : ServerTest
{
    readonly OtherPlayer me, ann;

    public FriendRuleTests()
    {
        me = new OtherPlayer(() => server, server.Console.Account.Id).Edit(console => console.Duellist());
        ann = OtherPlayer.Create(() => server, "Ann", console => console.Duellist());
    }

    [Fact]
    public void Only_a_friend_gets_a_message_and_only_one_that_a_keyboard_writes()
    {
        Refused(() => me.Write(ann.Id, "Hello stranger"));
        Refused(() => me.Write(me.Id, "Hello me"));
        me.Befriend(ann);
        foreach (string text in new[] { "", "  ", "two\nlines", new('x', ChatLine.MaxLength + 1) }) Refused(() => me.Write(ann.Id, text));
        Assert.True(me.Write(ann.Id, new('龍', ChatLine.MaxLength)).Success);

        var eve = OtherPlayer.Create(() => server, "Eve");
        Assert.Single(Thread(ann, me));
        Assert.Empty(Thread(eve, me));
    }

    [Fact]
    public void A_request_is_answered_by_its_receiver_alone_and_only_while_there_is_room()
    {
        var newcomer = OtherPlayer.Create(() => server, "Newcomer");
        int places = server.Get<GameTables>().UserExpLevelMap.findById("1")!.MaxFriends;
        for (int id = 1001; id <= 1001 + places; id++) new OtherPlayer(() => server, $"{id}").Ask(newcomer.Id);
        int first = RequestsTo(newcomer)["1001"].Id;
        Refused(AcceptFriendRequest_MethodName, $"{{'id':{first}}}");
        Refused(IgnoreFriendRequest_MethodName, $"{{'id':{first}}}");

        Assert.Equal(places, newcomer.Call<Dictionary<string, FriendInList>>(AcceptAllRequests_MethodName).Count);
        var last = newcomer.Try(AcceptFriendRequest_MethodName, new() { ["id"] = RequestsTo(newcomer).Values.Single().Id });
        Assert.Equal(GameErrorCodes.FriendOrRequestReachLimitation, last.Code());
        var late = new OtherPlayer(() => server, "1022");
        Assert.Equal(GameErrorCodes.TargetFriendReachLimit, late.Refusal(SendFriendRequest_MethodName, new() { ["fUId"] = newcomer.Id }));

        // A real player may wait until one of the simulated friends has gone, and comes before the others.
        me.Ask(newcomer.Id);
        Assert.Equal(me.Id, RequestsTo(newcomer).Keys.First());
        newcomer.Call(RemoveFriend_MethodName, new() { ["fUId"] = "1001" });
        Assert.Equal([me.Id], newcomer.Call<Dictionary<string, FriendInList>>(AcceptAllRequests_MethodName).Keys);
    }

    [Fact]
    public void A_full_list_of_real_friends_takes_no_more_requests()
    {
        var newcomer = OtherPlayer.Create(() => server, "Newcomer");
        for (int number = 1; number <= 20; number++) newcomer.Befriend(OtherPlayer.Create(() => server, $"Friend {number}"));
        Assert.Equal(GameErrorCodes.TargetFriendReachLimit, Refused(SendFriendRequest_MethodName, $"{{'fUId':'{newcomer.Id}'}}").Code());
    }

    [Fact]
    public void Nobody_challenges_themselves_the_unwilling_or_the_resting()
    {
        Assert.Equal(GameErrorCodes.OpponentNotFound, Challenge(me.Id));
        Assert.Equal(GameErrorCodes.OpponentTeamLimit, Challenge(OtherPlayer.Create(() => server, "Newcomer").Id));
        ann.Call(Methods.User.EnablePvp_MethodName, new() { ["enable"] = false });
        Assert.Equal(GameErrorCodes.OpponentPvpTurnedOff, Challenge(ann.Id));
        Assert.Equal(GameErrorCodes.SelfPvpTurnedOff, ann.Try(MakeMatch_MethodName).Code());
        Assert.Equal(GameErrorCodes.PvPSwitchOnCoodown, ann.Try(Methods.User.EnablePvp_MethodName, new() { ["enable"] = true }).Code());

        int rank = (int)Page("1001").PvpSummaryView!.RivalRankState;
        string key = Start("1001");
        Assert.Equal(GameErrorCodes.OpponentInBattleLimit, Challenge("1001"));
        me.Edit(console => console.Edit(player => player.PvpParties[Standings.AttackTeam] = [player.AvatarCardId])); // the prize stands by now
        var won = me.Finish(key, BattleResultType.Win).DataAsObject<PvpBattleFinish>();
        Assert.Equal(($"pvpPt[{20 * rank}]", 1), (won.PropertiesChange!.Reward![^1], won.PvpSummary!.AtkWinTimes));
        Assert.Equal(GameErrorCodes.OpponentInRestLimit, Challenge("1001"));
        Assert.Empty(me.Duel("1002", BattleResultType.Lose).DataAsObject<PvpBattleFinish>().PropertiesChange!.Reward!);
    }

    [Theory]
    [InlineData("1001", true)]
    [InlineData("1044", false)] // level 5, with duels still far ahead in the story
    public void Simulated_players_have_won_duels_only_once_their_story_allows_any(string id, bool hasWon) =>
        Assert.Equal(hasWon, Page(id).PvpSummaryView!.AtkWinTimes > 0);

    [Fact]
    public void Whoever_keeps_losing_is_offered_weaker_rivals()
    {
        Assert.Equal(RivalRankState.Common, Offered());
        for (int i = 0; i < 5; i++) me.Duel("1002", BattleResultType.Lose);
        Assert.Equal(RivalRankState.Weak, Offered());

        RivalRankState Offered() => me.Call<PvpMatch>(MakeMatch_MethodName).FriendDetailView!.PvpSummaryView!.RivalRankState;
    }

    [Fact]
    public void The_strongest_always_find_a_rival()
    {
        me.Edit(console => console.Duellist(level: 100));
        ann.Edit(console => console.Duellist(level: 100));
        for (int duels = 0; duels < 20; duels++)
            foreach (var duellist in new[] { me, ann })
            {
                duellist.Edit(console => console.Energy(100));
                string rival = duellist.Call<PvpMatch>(MakeMatch_MethodName).FriendDetailView!.FriendInList!.UserId!;
                string key = duellist.Call<PvpBattleStart>(StartDirectBattle_MethodName, new() { ["opponentId"] = rival }).Key!;
                now = now.AddSeconds(30);
                Assert.True(duellist.Finish(key, BattleResultType.Win).Success);
            }
    }

    [Fact]
    public void A_real_friend_offers_to_help_each_time_and_in_sight()
    {
        me.Befriend(ann);
        for (int id = 1001; id <= 1012; id++) me.Befriend(new(() => server, $"{id}"));
        for (int lists = 0; lists < 20; lists++)
        {
            var offer = me.Call<Dictionary<string, FriendInList>>(GetBattleHelperList_MethodName);
            Assert.Equal((HelperType.Friend, 4), (offer[ann.Id].Helper, offer.Values.Count(helper => helper.Helper == HelperType.Friend)));
        }
    }

    [Fact]
    public void A_player_whom_a_simulated_one_has_beaten_is_free_for_a_friend()
    {
        ann.Edit(console => console.BeAttacked(attackerWins: true));
        Start(ann.Id);
    }

    [Fact]
    public void A_duel_pays_once_and_only_with_its_key()
    {
        string key = Start(ann.Id);
        foreach (string? wrong in new[] { null, "", "0123456789ABCDEF" }) Refused(() => me.Finish(wrong, BattleResultType.Win));
        Refused(() => me.Finish(key, (BattleResultType)(-1)));
        Assert.False(ann.Finish(key, BattleResultType.Win).Success);

        Assert.True(me.Finish(key, BattleResultType.Win, new('x', PVPManager.MaxDeclarationWidth + 1), new('{', 100_000)).Success);
        Refused(() => me.Finish(key, BattleResultType.Win));
        var record = Assert.Single(Records(ann));
        Assert.Equal((BattleRecordType.DefendLose, "", -100), (record.Type, record.Declaration, record.Coin)); // 2 % of her purse
        Assert.Equal("", ann.Call<string>(GetBattleDetail_MethodName, new() { ["battleId"] = record.BattleId }));
        var nosy = OtherPlayer.Create(() => server, "Eve").Try(GetBattleDetail_MethodName, new() { ["battleId"] = record.BattleId });
        Assert.Equal(GameErrorCodes.InvalidPvpBattleId, nosy.Code());
    }

    [Fact]
    public void Five_defeats_cost_coins_until_the_next_day_s_first_visit_and_the_rival_wins_the_same_each_time()
    {
        ann.Call(Methods.User.AutoLoad_MethodName);
        Assert.Equal([-800, -800, -800, -800, -800, 0, 0], Enumerable.Range(0, 7).Select(_ => Beaten()));
        ann.Call(Methods.User.AutoLoad_MethodName); // a second time on that day
        Assert.Equal(0, Beaten());
        now = now.AddDays(1);
        Assert.Equal(0, Beaten());
        ann.Call(Methods.User.AutoLoad_MethodName);
        Assert.Equal(-800, Beaten());

        int Beaten()
        {
            ann.Edit(console => console.Coins(100_000));
            me.Edit(console => console.Energy(100));
            now = now.AddHours(1);
            var won = me.Finish(Start(ann.Id), BattleResultType.Win).DataAsObject<PvpBattleFinish>().PropertiesChange!.Reward!;
            Assert.Equal("coin[800]", won[0]);
            return Records(ann).Find(record => record.OpponentId == me.Id)!.Coin;
        }
    }

    [Fact]
    public void A_full_record_keeps_the_duels_that_have_cost_coins_until_they_are_seen()
    {
        ann.Edit(console => console.Coins(100_000));
        Fight(40);
        Assert.Equal([-800, -800, -800, -800, -800], Costs());
        Fight(1);
        Assert.Equal([-800, -800, -800, -800], Costs());

        int[] Costs()
        {
            var records = Records(ann);
            Assert.Equal(30, records.Count);
            return [.. records.Select(record => record.Coin).Where(coins => coins != 0)];
        }

        void Fight(int duels)
        {
            for (int duel = 0; duel < duels; duel++)
            {
                me.Edit(console => console.Energy(100));
                now = now.AddHours(1);
                me.Finish(Start(ann.Id), BattleResultType.Win);
            }
        }
    }

    [Fact]
    public void Neighbours_ask_write_in_the_players_language_and_attack_but_leave_the_absent_in_peace()
    {
        Call(Methods.User.Load_MethodName);
        server.Console.Edit(player => player.Language = LocaleCode.JA_JP);
        Pass(hours: 1);
        string asker = RequestsTo(me).Keys.Single();
        Assert.Equal(server.Get<ServerClock>().Seconds, Page(asker).LastLoginTime);
        me.Call(AcceptAllRequests_MethodName);

        Pass(hours: 47);
        Assert.InRange(Records(me).Count, 3, 8);
        Assert.InRange(RequestsTo(me).Count, 1, 3);
        var lines = Thread(me, new(() => server, asker));
        Assert.Equal(2, lines.Count); // they wait for these to be read
        Assert.All(lines, line => Assert.Contains(line.Text!, letter => letter is >= 'ぁ' and <= 'ん'));

        string[] friends = [asker, .. RequestsTo(me).Keys];
        me.Call(AcceptAllRequests_MethodName);
        Pass(hours: 1);
        var greetings = friends.Select(id => Thread(me, new(() => server, id))[0].Text);
        Assert.Equal(friends.Length, greetings.Distinct().Count());

        Pass(hours: 120);
        Assert.DoesNotContain(Records(me), record => record.TimeStampEpochSec > now.AddHours(-72).ToUnixTimeSeconds());
    }

    [Fact]
    public void Up_to_five_real_players_are_suggested_before_simulated_ones()
    {
        var eve = OtherPlayer.Create(() => server, "Eve", console => console.Level(60));
        OtherPlayer.Create(() => server, "Undecided", console => console.Edit(player => player.AvatarCardId = "")); // still without a monster
        for (int times = 0; times < 5; times++) Assert.Equal(new HashSet<string> { ann.Id, eve.Id }, Suggested(real: 2));
        Assert.Equal(ann.Id, Found("an"));

        Newcomers(25);
        Assert.Subset(Newcomers(25).Select(newcomer => newcomer.Id).ToHashSet(), Suggested(real: 5));

        HashSet<string> Suggested(int real)
        {
            var suggested = me.Call<Dictionary<string, FriendInList>>(GetFriendCandidateList_MethodName).Keys.ToList();
            Assert.Equal(20, suggested.Count);
            Assert.All(suggested[real..], id => Assert.NotNull(server.Get<People>().Find(id)));
            return [.. suggested[..real]];
        }
    }

    [Fact]
    public void Those_who_have_stopped_playing_are_suggested_to_nobody()
    {
        me.Edit(console => console.Level(60));
        var quitters = Newcomers(25);
        Pass(hours: 15 * 24);
        ann.Call(Methods.User.AutoLoad_MethodName);
        Call(Methods.User.Load_MethodName);
        var suggested = me.Call<Dictionary<string, FriendInList>>(GetFriendCandidateList_MethodName).Keys;
        Assert.Equal((ann.Id, 20), (suggested.First(), suggested.Count));
        Assert.Empty(suggested.Intersect(quitters.Select(quitter => quitter.Id)));

        Pass(hours: 1);
        Assert.Single(RequestsTo(me)); // neighbours still ask

        quitters[7].Call(Methods.User.AutoLoad_MethodName);
        Assert.Contains(quitters[7].Id, me.Call<Dictionary<string, FriendInList>>(GetFriendCandidateList_MethodName).Keys);
        Assert.Equal(quitters[7].Id, Found("newc"));
    }

    [Fact]
    public void Whoever_is_called_just_what_is_looked_for_is_found_first()
    {
        var elan = OtherPlayer.Create(() => server, "Élan");
        for (int number = 1; number <= 60; number++) OtherPlayer.Create(() => server, $"{number}Élan");
        Assert.Equal(elan.Id, Found("élan"));
        now = now.AddHours(1);
        Assert.Equal(OtherPlayer.Create(() => server, "ÉLAN").Id, Found("Élan"));
    }

    [Fact]
    public void Friends_who_play_at_weekends_help_on_Wednesday_and_those_who_have_stopped_only_where_nobody_else_does()
    {
        var quitters = Newcomers(5);
        quitters.ForEach(quitter => me.Befriend(quitter));
        for (int id = 1001; id <= 1012; id++) me.Befriend(new(() => server, $"{id}"));
        Pass(hours: 72);
        for (int lists = 0; lists < 20; lists++) Assert.Equal(5, Helping().Count);

        Pass(hours: 12 * 24);
        for (int lists = 0; lists < 20; lists++) Assert.Empty(Helping());

        quitters[0].Call(Methods.User.AutoLoad_MethodName);
        for (int lists = 0; lists < 20; lists++) Assert.Equal([quitters[0].Id], Helping());

        for (int id = 1001; id <= 1012; id++) me.Call(RemoveFriend_MethodName, new() { ["fUId"] = $"{id}" });
        Assert.Equal(4, Helping().Count);

        List<string> Helping() =>
            [.. me.Call<Dictionary<string, FriendInList>>(GetBattleHelperList_MethodName).Keys.Intersect(quitters.Select(quitter => quitter.Id))];
    }

    [Fact]
    public void Whoever_refuses_every_neighbour_is_asked_by_few_and_by_nobody_twice_in_a_week()
    {
        List<string> refused = [];
        for (int hour = 0; hour < 7 * 24; hour++)
        {
            if (hour % 24 == 0) Call(Methods.User.AutoLoad_MethodName);
            Pass(hours: 1);
            refused.AddRange(RequestsTo(me).Keys);
            me.Call(IgnoreAllRequests_MethodName);
        }
        Assert.InRange(refused.Count, 1, 3);
        Pass(hours: 24);
        Call(Methods.User.AutoLoad_MethodName);
        Pass(hours: 24);
        Assert.NotEmpty(RequestsTo(me));
    }

    static List<TextMessage> Thread(OtherPlayer reader, OtherPlayer friend) =>
        reader.Call<PrivateMessageThread>(GetPrivateMessageOfPlayer_MethodName, new() { ["fid"] = friend.Id }).Messages!;

    static Dictionary<string, Rpc.FriendRequest> RequestsTo(OtherPlayer player) =>
        player.Call<Dictionary<string, Rpc.FriendRequest>>(GetFriendRequests_MethodName);

    static List<BattleRecord> Records(OtherPlayer player) => player.Call<BattleRecordList>(GetBattleRecords_MethodName).Records!;

    string Found(string name) => me.Call<Dictionary<string, FriendInList>>(SearchUser_MethodName, new() { ["key"] = name }).Keys.First();

    List<OtherPlayer> Newcomers(int count) =>
        [.. Enumerable.Range(1, count).Select(number => OtherPlayer.Create(() => server, $"Newcomer {number}"))];

    FriendDetail Page(string id) => me.Call<FriendDetail>(GetFriendDetail_MethodName, new() { ["id"] = id });

    GameErrorCodes Challenge(string opponentId) => Refused(StartDirectBattle_MethodName, $"{{'opponentId':'{opponentId}'}}").Code();

    /// <summary>Gives the key, after long enough for a win.</summary>
    string Start(string opponentId)
    {
        var start = me.Call<PvpBattleStart>(StartDirectBattle_MethodName, new() { ["opponentId"] = opponentId });
        now = now.AddSeconds(30);
        return start.Key!;
    }

    void Pass(int hours)
    {
        for (int hour = 0; hour < hours; hour++)
        {
            now = now.AddHours(1);
            server.Get<Agenda>().CatchUp();
        }
    }
}
