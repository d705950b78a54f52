/*
 * Describes the kinds of player that the monkeys stand in for: a starting state and the routes to
 * try from it. Shape runs once, before the first round, and works on the server through its
 * console and the neighbours; the doors are then taken in turn, one per errand. The helpers below
 * build on one another, and many rest on Veteran, so a change there shifts a good part of the
 * troops. Monkey.GoThrough takes the doors apart at blanks and gives the banner, Scroll and SitOut
 * a meaning of their own.
 */
using Pembra.Bench;
using Pembra.Rpc;
using Pembra.Server;

namespace Pembra.Tests;

/// <summary>A kind of player that a monkey is given, and the doors that it is led through in turn.</summary>
/// <param name="Shape">Gets the game and two neighbours; none for a player who begins with the tutorial.</param>
/// <param name="Doors">Each is a row of things to tap, parted by blanks.</param>
public sealed record Troop(string Name, Action<Play, OtherPlayer[]>? Shape, params string[] Doors)
{
    public const string EventBanner = "PromosSnap";

    /// <summary>Steps of a door that are no taps.</summary>
    public const string Scroll = "(scroll)", SitOut = "(sit-out)";

    /// <summary>
    /// Doors are glued together from these parts, so none may begin or end with a blank: Split
    /// would hand on an empty target. Event goes home, brings the raid banner to the front and taps
    /// it, then waits out whatever plays before the menu bar is back.
    /// </summary>
    const string Story = "dramaBtn", Events = "shopBtn", Event = $"homeBtn {EventBanner} {SitOut}", Summons = "gachaBtn", Merge = "monsterBtn";
    const string Friends = "moreBtn FriendsBtn", Guild = "moreBtn GuildBtn", Settings = "moreBtn InfoBtn", Auction = "moreBtn AuctionBtn";
    const string Fight = "GoBattleBtn FriendAssistantList FriendAssistantList";

    static readonly string[] Collection = ["2", "3", "7", "9", "13", "17", "18", "24", "43", "52", "54"];

    /// <summary>
    /// Pupil's missing Shape and Newcomer's empty one differ: the first launches the game with the
    /// tutorial, the second without it and with the account left as it is. Where a door repeats
    /// Scroll, each one is a separate drag further down the list.
    /// </summary>
    public static readonly Troop
        Pupil = new("pupil", null, Story, Summons),
        Newcomer = new("newcomer", (_, _) => { }, Story, "homeBtn", "moreBtn MailBoxBtn", "moreBtn AnnouncementBtn", "moreBtn AchievementBtn"),
        Reader = new("reader", (play, _) => BeforeChapterEnds(play.Console),
            $"homeBtn {Story} ChapterTable/Cell0 SectionTable/Cell0 EpisodeTable/Cell0 {Fight} {SitOut}", Story, $"{Story} SubTab"),
        Daredevil = new("daredevil", (play, _) => FarWithFirstTeam(play.Console), Story, Events),
        Collector = new("collector", (play, _) => Veteran(play.Console),
            $"{Merge} HistoryBtn", Merge, Summons, $"{Summons} TradeTab", "moreBtn MonstersBtn", "moreBtn MonstersBtn BatchViewBtn HistoryBtn",
            "moreBtn MonstersBtn BatchViewBtn SaleViewBtn", "moreBtn TeamBtn", "moreBtn CollectionBtn",
            "moreBtn MonstersBtn Cell0 teamBtn SlotList/Cell2"),
        Summoner = new("summoner", (play, _) => WithTickets(play.Console),
            $"{Summons} TenRareGachaBtn GachaBtn {SitOut} SellCardBtn OkBtn",
            $"{Summons} TradeTab {Scroll} TradeBtn", $"{Summons} TradeTab {Scroll} {Scroll} {Scroll} TradeBtn",
            $"{Summons} TradeTab {Scroll} {Scroll} TradeBtn", $"{Summons} TradeTab {Scroll} {Scroll} {Scroll} {Scroll} {Scroll} TradeBtn"),
        Hoarder = new("hoarder", (play, _) => FullBag(play.Console), Summons, Merge, Auction, Story, "moreBtn MailBoxBtn"),
        Pauper = new("pauper", (play, _) => Penniless(play.Console), Summons, Story, Guild, Auction, Events, Event, "moreBtn InventoryBtn"),
        Trader = new("trader", (play, _) => Veteran(play.Console),
            Auction, $"{Auction} SalesTab", "moreBtn AddCashBtn", "moreBtn InventoryBtn"),
        Duellist = new("duellist", Befriended,
            Friends, $"{Friends} MessagesTab", $"{Friends} SearchTab", "CaptainBtn", "CaptainBtn SearchBtn Button2 PvPBtn",
            $"CaptainBtn RecordBtn Cell0 {Scroll} {Scroll} {Scroll} {Scroll} {Scroll} {Scroll} SummaryBtn"),
        Leader = new("leader", Leading, Guild),
        Member = new("member", InAnnsGuild, Guild, Guild, Friends),
        Loner = new("loner", (play, _) => Veteran(play.Console), $"{Guild} CreateBtn OK CreateGuildTitleInput CreateBtn", Guild, Friends),
        Tinkerer = new("tinkerer", (play, _) => Veteran(play.Console), Settings, $"{Settings} PlayerInfoBtn", $"{Settings} GameSettingBtn"),
        Quitter = new("quitter", InAnnsGuild,
            Auction, Guild, $"{Settings} EmailBindBtn GetCodeBtn", $"{Settings} DeleteAccountBtn Button2 PlayerIdInput ConfirmBtn"),
        Underdog = new("underdog", (play, _) => During(EventType.Raid, play, () => FacingStrongBoss(play)),
            $"{Event} RaidBtn {Fight} {SitOut}", $"{Event} HelperBtn", $"{Event} SearchBtn Button2 RaidBtn {Fight} {SitOut}", Event),
        Rescued = new("rescued", (play, neighbours) => During(EventType.Raid, play, () => WithDyingBoss(play, neighbours[0])),
            $"{Event} HelperBtn OKBtn FinalHitBtn", $"{Event} HelperBtn", Event, $"{Event} SearchBtn Button2 RaidBtn {Fight} {SitOut}"),
        Raider = new("raider", (play, _) => During(EventType.Raid, play, () => InSimulatedGuild(play)),
            Event, $"{Event} SearchBtn Button2", $"{Event} RaidBtn {Fight}", $"{Event} SharedTab HelpBtn {Fight}"),
        Climber = new("climber", (play, _) => During(EventType.Tower, play, () => HalfWayUp(play.Console)),
            $"{Event} {Scroll} {Scroll} TradeBtn", Event, $"{Event} EpisodeBtn", $"{Event} EpisodeBtn EpisodeTable {Fight}"),
        GuildRaider = new("guild raider", (play, neighbours) => During(EventType.GuildRaid, play, () => Leading(play, neighbours)),
            Event, $"{Event} GuildRaidButton GuildRaidButton GuildRaidButton"),
        Regular = new("regular", (play, _) => WithRoomForEnergy(play),
            $"{Events} EndlessTab AttackBtn {Fight} pauseToggle Button1", Events, $"{Events} WorldBossTab StartWorldBossBattleBtn {Fight}",
            $"{Events} EndlessTab AttackBtn {Fight}");

    /// <summary>
    /// Replaces the text that a record generates from its members, so a failure names the troop in
    /// a word or two.
    /// </summary>
    public override string ToString() => Name;

    static void Veteran(ServerConsole server)
    {
        server.Level(40);
        server.Story(60);
        server.Give("coin[2000000];gold[9000];gApple[200];pvpPt[9000];freeSummonPt[5000]");
        server.Give("monster_30011[6];monster_30021[6];item_1[5];item_2[5];item_3[5]");
        // Each of the 11 kinds comes twice, 22 in all, with the second argument going round 1, 26,
        // 51 and 76. As 11 is no multiple of 4, the two of a kind differ: kind 2 gets 1 at first
        // and 76 the second time.
        foreach (var (i, kind) in Collection.Concat(Collection).Index()) server.Monster(kind, 1 + i % 4 * 25);
        // The party is made of what Monster returns for each new card, not of the kinds
        // themselves.
        List<string> team = [.. ((string[])["3", "18", "20", "40"]).Select(kind => server.Monster(kind, 85))];
        server.Edit(player => player.Parties[0] = team);
        server.OpenPvp();
    }

    static void BeforeChapterEnds(ServerConsole server)
    {
        Veteran(server);
        // Comes after Veteran, which sets the story to 60 itself. The tables lead from chapter 6
        // to its highest section and on to that section's highest episode; one less leaves the
        // last episode still to be played.
        server.Story(GameConfig.Tables.SectionToEpisode[$"{GameConfig.Tables.ChapterToSection["6"].High}"].High - 1);
    }

    static void Penniless(ServerConsole server)
    {
        server.Level(20);
        server.Story(17);
        server.Energy(0);
        server.Monster("7");
        // Keeps an entry for each currency at 0 instead of emptying the wallet, and does so last,
        // so nothing given before survives.
        server.Edit(player => player.Wallet = player.Wallet.ToDictionary(balance => balance.Key, _ => 0));
    }

    // So that battles are lost.
    static void FarWithFirstTeam(ServerConsole server)
    {
        server.Level(25);
        server.Story(75);
        server.Gold(300);
    }

    static void FullBag(ServerConsole server)
    {
        server.Level(20);
        server.Story(12);
        server.Give("coin[90000];gold[3000]");
        // The free places are counted once, before the first card, and each turn fills one, so the
        // bag ends exactly full. The kinds stay within 1 to 50: with three places free they are 4,
        // 3 and 2. A bag that is already full gets nothing.
        for (int free = server.Account.BagCapacity - server.Account.Cards.Count; free > 0; free--) server.Monster($"{free % 50 + 1}");
    }

    static void WithTickets(ServerConsole server)
    {
        Veteran(server);
        server.Give("item_101[60]");
    }

    static void HalfWayUp(ServerConsole server)
    {
        Veteran(server);
        server.Tower(6);
        server.Give("eventSummonPt[2000]");
    }

    /// <summary>
    /// Puts something behind the duellist's doors: a friend with a message, a request that nobody
    /// has answered, and an attack for the records.
    /// </summary>
    static void Befriended(Play play, OtherPlayer[] neighbours)
    {
        Veteran(play.Console);
        neighbours[0].Befriend(play.Me()).Write(play.Account.Id, "Good morning");
        neighbours[1].Ask(play.Account.Id);
        play.Console.Run("be-attacked");
    }

    static void Leading(Play play, OtherPlayer[] neighbours)
    {
        Veteran(play.Console);
        // The guild is not public, so the first neighbour comes in by a request that the leader
        // accepts. Founding, asking and accepting must keep this order. The second neighbour's
        // guild gives the player another one to meet.
        string guild = play.Me().Found("Monkey House", isPublic: false);
        neighbours[0].Approach(guild, Methods.Guild.RequestJoinGuild_MethodName);
        play.Me().Call(Methods.Guild.AcceptAllRequests_MethodName);
        neighbours[1].Found("Next Door");
    }

    static void InAnnsGuild(Play play, OtherPlayer[] neighbours)
    {
        Befriended(play, neighbours);
        play.Me().Approach(neighbours[0].Found("Ann's Attic"));
    }

    static void InSimulatedGuild(Play play)
    {
        Veteran(play.Console);
        var store = play.Server.Get<Store>();
        var guilds = store.Transact(() => store.PeekAll<GuildState>(""));
        // The condition itself does the joining: guild after guild is tried, and Contains stops at
        // the first that lets the player in. If all refuse, the set-up fails here.
        Assert.Contains(guilds, guild => play.Me().Try(Methods.Guild.JoinGuild_MethodName, new() { ["gId"] = guild.Id }).Success);
    }

    // Nobody whose energy is full may enter the endless battle.
    static void WithRoomForEnergy(Play play)
    {
        InSimulatedGuild(play);
        play.Console.Energy(30);
    }

    static void FacingStrongBoss(Play play)
    {
        InSimulatedGuild(play);
        play.Console.Edit(player =>
        {
            player.Parties[0] = ["1", "2", "3"];
            var bosses = play.Server.Get<RaidBosses>();
            // The boss is looked up by the current event, so During must have moved the clock
            // before this runs.
            bosses.Raise(bosses.Of(player.Id, play.CurrentEvent()), level: 10).HighestLevel = 9;
        });
    }

    static void WithDyingBoss(Play play, OtherPlayer rescuer)
    {
        FacingStrongBoss(play);
        var bosses = play.Server.Get<RaidBosses>();
        var turn = play.CurrentEvent();
        var ownerId = play.Account.Id;
        // The owner's id is fetched beforehand, because mate in this edit is the rescuer and not
        // the owner of the boss. The wound is the largest int, so that the rescuer's single blow
        // is enough.
        rescuer.Edit(console => console.Edit(mate => bosses.Wound(mate, turn, bosses.Of(ownerId, turn), int.MaxValue)));
    }

    static void During(EventType type, Play play, Action shape)
    {
        // An event of the right kind that is already running is kept, with whatever time it has
        // left; otherwise the clock goes to one hour after the next one starts. The shape must
        // come last, since helpers such as FacingStrongBoss work on the current event.
        if (play.CurrentEvent().Event!.EventType != type)
            play.SkipTo(play.Server.Get<Calendar>().NextEvent(type).Start + TimeSpan.SecondsPerHour);
        shape();
    }
}
