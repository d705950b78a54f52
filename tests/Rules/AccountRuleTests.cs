using Microsoft.Data.Sqlite;
using Pembra.Bench;
using Pembra.Rpc;
using Pembra.Server;
using static Pembra.GameErrorCodes;
using static Pembra.Rpc.Methods.Auth;
using static Pembra.Rpc.Methods.Event;
using static Pembra.Rpc.Methods.User;

namespace Pembra.Tests;

/// <summary>Nobody gets into another's account, and nobody is harmed when one is deleted.</summary>
public sealed class AccountRuleTests : ServerTest
{
    const string Address = "wren@example.org";

    string outbox = "";

    OtherPlayer NewPlayer(string name, Action<ServerConsole>? prepare = null) => OtherPlayer.Create(() => server, name, prepare);

    string Code(OtherPlayer player, string address = Address) =>
        SettingsTaps.CodeIn(outbox = player.Call<string>(SendEmailCode_MethodName, new() { ["email"] = address }));

    static GameErrorCodes Bind(OtherPlayer player, string code, string address = Address, string? to = null, string method = SnBind_MethodName) =>
        player.Refusal(method, new() { ["sn"] = 5, ["snuid"] = address, ["sntk"] = code, ["newPid"] = to ?? player.Id });

    void Pass(TimeSpan span) => server.Console.Date(now += span);

    [Fact]
    public void A_code_is_good_for_its_address_and_its_player_for_ten_minutes_five_tries_and_once()
    {
        var wren = NewPlayer("Wren");
        var thief = NewPlayer("Thief");
        string code = Code(wren);
        Assert.Equal(SnTokenInvalid, Bind(thief, code));
        Assert.Equal(SnTokenInvalid, Bind(wren, code, "other@example.org"));
        Assert.Equal(SnBindFailed, Bind(wren, code, to: thief.Id));
        Pass(TimeSpan.FromMinutes(10));
        Assert.Equal(SnTokenInvalid, Bind(wren, code));

        code = Code(wren);
        for (int i = 0; i < 5; i++) Assert.Equal(SnTokenInvalid, Bind(wren, "guess", method: i < 3 ? SnLookup_MethodName : SnBind_MethodName));
        Assert.Equal(SnTokenInvalid, Bind(wren, code));

        code = Code(wren);
        for (int i = 0; i < 4; i++) Bind(wren, "guess");
        Assert.Equal(default, Bind(wren, code, Address.ToUpperInvariant()));
        Assert.Equal(SnTokenInvalid, Bind(wren, code));
        Assert.Equal(AccountBindWithAnotherSnAccount, Bind(wren, Code(wren, "b@example.org"), "b@example.org"));
        Assert.Equal((Address, ""), (wren.Account.Email, thief.Account.Email));
    }

    [Fact]
    public void Without_its_code_an_address_tells_nothing_and_with_it_it_cannot_be_taken_away()
    {
        var wren = NewPlayer("Wren");
        var thief = NewPlayer("Thief");
        Bind(wren, Code(wren));
        Assert.All([Address, "nobody@example.org"], address => Assert.Equal(SnTokenInvalid, Bind(thief, "", address, method: SnLookup_MethodName)));
        Assert.Equal(SnBindFailed, Bind(thief, Code(thief, "thief@example.org"), "thief@example.org", to: wren.Id));
        Assert.Equal(SnBindFailed, Bind(thief, Code(thief)));
        Assert.Equal(SnBindFailed, thief.Refusal(SnBind_MethodName, new() { ["sn"] = 1, ["snuid"] = Address, ["sntk"] = "", ["newPid"] = wren.Id }));

        for (int letters = 3; letters < 5; letters++) Code(thief);
        Assert.Equal(MethodCurrentlyNotAllowed, thief.Refusal(SendEmailCode_MethodName, new() { ["email"] = Address }));
        Pass(TimeSpan.FromHours(1));
        Code(thief);
    }

    [Theory]
    [InlineData("../../up@example.org")]
    [InlineData("/tmp/root@example.org")]
    [InlineData("a@example.org\r\nBcc: b@example.org")]
    [InlineData("a@example.org\n")]
    public void No_address_reaches_outside_the_outbox_or_into_the_letter_s_head(string address)
    {
        var wren = NewPlayer("Wren");
        Code(wren);
        wren.Try(SendEmailCode_MethodName, new() { ["email"] = address });
        Assert.All(Directory.GetFiles(Path.GetDirectoryName(outbox)!, "*.eml", SearchOption.AllDirectories), letter =>
        {
            Assert.Matches(@"outbox.letter-\d+\.eml$", letter);
            Assert.Matches(@"\AFrom: .*\r\nTo: \S+\r\nDate: ", File.ReadAllText(letter));
        });
    }

    [Theory]
    [InlineData("", "NOSUCHCODE", BadGiftCodeInvalid)]
    [InlineData("", "FIRSTNIGHT", BadGiftOutOfDate)]
    [InlineData("home-by-tea", "HOMEBYTEA", BadGiftCodeUsed)]
    [InlineData("EARLYBIRD", "NIGHTOWL", BadGiftCodeSameTypeUsed)]
    public void A_gift_code_pays_once(string earlier, string code, GameErrorCodes refusal)
    {
        Call(RedeemGiftCode_MethodName, $"{{'code':'{earlier}'}}");
        Assert.Equal(refusal, Refused(RedeemGiftCode_MethodName, $"{{'code':'{code}'}}").Code());
    }

    [Fact]
    public void Only_newcomers_are_invited_and_only_the_first_ten_pay_their_host()
    {
        var host = NewPlayer("Host");
        Dictionary<string, object?> code = new() { ["code"] = host.Call<InviteCode>(InviteCodeInfo_MethodName).Code };
        var guests = Enumerable.Range(0, 11).Select(number => NewPlayer($"Guest {number}")).ToList();
        guests.ForEach(guest => guest.Call(UseInviteCode_MethodName, code));
        Assert.Equal(InviteCodeCouldOnlyUseOnce, guests[0].Refusal(UseInviteCode_MethodName, code));
        Assert.Equal(InviteCodeCouldOnlyUseOnce, NewPlayer("Old hand", console => console.Level(6)).Refusal(UseInviteCode_MethodName, code));
        Assert.Equal(10, host.Account.Mail.Values.Count(mail => mail.Reason == ChangeReason.ShareEvangelistReward));
    }

    [Fact]
    public void A_batch_only_reads()
    {
        var player = NewPlayer("Gambler", console => console.Give("gold[500]"));
        int gems = player.Account.Wallet[Currency.Gold];
        object summon = new { m = Methods.Gacha.GachaV2_MethodName, p = new { gachaId = "3", multi = 1, free = false } };
        object read = new { m = Methods.Friend.GetFriends_MethodName };
        Assert.True(Batch(read, read).Success);
        Assert.Equal(BadRequest, Batch(read, summon).Code());
        Assert.Equal(BadRequest, Batch(new { m = DeleteAccount_MethodName }, read).Code());
        Assert.Equal(gems, player.Account.Wallet[Currency.Gold]);

        RawResponse Batch(params object[] calls) => player.Try(RPCLoader.RPC_BATCH, new() { [RPCLoader.PAYLOAD_NODE] = calls });
    }

    [Fact]
    public void A_deleted_account_brings_those_below_it_no_second_prize()
    {
        var turn = server.Get<Calendar>().NextEvent(EventType.Raid);
        server.Console.Date(now = DateTimeOffset.FromUnixTimeSeconds(turn.Start));
        var second = Fighter("Second", 1_000_000_000);
        var first = Fighter("First", 2_000_000_000);
        server.Console.Date(now = DateTimeOffset.FromUnixTimeSeconds(turn.End));
        second.Call(ClaimRaidTotalRankReward_MethodName);
        first.Call(DeleteAccount_MethodName);
        Assert.Equal(InvalidEvent, second.Refusal(ClaimRaidTotalRankReward_MethodName, []));

        OtherPlayer Fighter(string name, long points)
        {
            var fighter = NewPlayer(name, console => console.Level(20));
            server.Get<Store>().Transact(() => server.Get<Events>().Score(fighter.Account, turn, points, 1));
            return fighter;
        }
    }

    [Fact]
    public void A_deleted_account_frees_guild_friends_and_auctions_and_leaves_the_others_whole()
    {
        var turn = server.Get<Calendar>().NextEvent(EventType.Raid);
        server.Console.Date(now = DateTimeOffset.FromUnixTimeSeconds(turn.Start));
        string card = "";
        var mate = NewPlayer("Mate", Equip);
        var leaver = NewPlayer("Leaver", Equip);
        Bind(leaver, Code(leaver));
        leaver.Call(InviteCodeInfo_MethodName);
        leaver.Befriend(mate).Write(mate.Id, "Goodbye");
        mate.Approach(leaver.Found("Saucers"));
        leaver.Duel(mate.Id, BattleResultType.Lose);

        var terms = server.Get<GameTables>().TradeMonsterMap.findById("2")!;
        string lot = leaver.Call<AuctionMonster>(Methods.Card.AuctionMonsterV2_MethodName,
            new() { ["monsterId"] = card, ["price"] = terms.PriceInit + 3 * terms.PriceStep }).AuctionItemView!.Id!;
        int gems = mate.Account.Wallet[Currency.Gold];
        mate.Call(Methods.Card.Bid_MethodName, new() { ["auctionId"] = lot, ["price"] = terms.PriceInit + 4 * terms.PriceStep });
        Assert.True(mate.Account.Wallet[Currency.Gold] < gems);

        string boss = leaver.Call<RaidSearching>(LookForRaidBoss_MethodName).RaidInfo!.Boss!.HashId!;
        leaver.Call(ShareRaidBoss2Guild_MethodName);
        Attack(leaver)();
        var report = Attack(mate);

        leaver.Call(DeleteAccount_MethodName);
        Assert.True(report() > 0);
        Assert.Equal(5, server.Get<Store>().Transact(() => server.Get<Guilds>().Of(mate.Id))!.Xp);
        var store = server.Get<Store>();
        Assert.Equal(mate.Id, store.Transact(() => server.Get<Guilds>().Of(mate.Id))!.LeaderId);
        Assert.Empty(store.Transact(() => server.Get<Friendships>().Of(mate.Id)));
        Assert.Empty(mate.Call<GuildSharedEventData>(Methods.Guild.GetGuildSharedEventData_MethodName).Raid!);
        Assert.Single(mate.Call<BattleRecordList>(Methods.Pvp.GetBattleRecords_MethodName).Records!);
        var ranks = mate.Call<RankingInfo>(GetTotalRankingList_MethodName).Ranks!;
        Assert.Equal(Enumerable.Range(0, ranks.Count), ranks.Select(row => row.Rank));
        mate.Call(Methods.Card.BidOver_MethodName, new() { ["auctionId"] = lot });
        Assert.Equal(gems, mate.Account.Wallet[Currency.Gold]);
        Assert.Equal(default, Bind(mate, Code(mate)));

        // Whatever was planned for the player comes to nothing, and at last nothing is filed under their id.
        foreach (int days in (int[])[10, 4]) // the raid is closed, then cleared up
        {
            Pass(TimeSpan.FromDays(days));
            server.Get<Agenda>().CatchUp();
        }
        using var saved = new SqliteConnection($"Data Source={Path.Join(outbox, "..", "server.db")};Mode=ReadOnly;Pooling=false");
        saved.Open();
        using var kinds = new SqliteCommand("SELECT group_concat(kind) FROM documents WHERE ' ' || id || ' ' LIKE $id", saved);
        kinds.Parameters.AddWithValue("$id", $"% {leaver.Id} %");
        Assert.Equal("", $"{kinds.ExecuteScalar()}");

        void Equip(ServerConsole console)
        {
            console.Duellist();
            console.Give("coin[200000];gold[5000]");
            console.Energy(500);
            card = console.Monster("2");
        }

        Func<int> Attack(OtherPlayer fighter)
        {
            string key = fighter.Call<RaidBossBeforeTap>(
                StartTapSharedRaidBoss_MethodName, new() { ["oid"] = leaver.Id, ["bid"] = boss, ["pi"] = 0 }).SecretKey!;
            Pass(TimeSpan.FromSeconds(30));
            return () => fighter.Call<RaidBossTap>(SecureEndTapSharedRaidBoss_MethodName,
                new() { ["p0"] = leaver.Id, ["p1"] = boss, ["p4"] = key, ["p2"] = 100, ["p5"] = "" }).HurtPoint;
        }
    }

    [Fact]
    public void Reports_stop_growing_and_are_posted_nowhere()
    {
        using var folder = new TempFolder();
        Folders.Persistent = folder.Folder;
        foreach (var journal in new[] { Journal.Usage, Journal.Crashes })
            for (int i = 0; i < 100; i++) journal.Write("test", new('x', 50_000), []);
        Assert.InRange(new DirectoryInfo(Path.Join(folder.Folder, "reports")).GetFiles().Sum(file => file.Length), 2 << 20, 5 << 20);
        Assert.Equal("", Deployment.Current.ReportUrl);
    }
}
