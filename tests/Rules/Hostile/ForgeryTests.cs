/*
 * Plays honest calls through the server's methods, each of them tried with forgeries first, and
 * fails when a method in ServerMethod.All was never reached. The test sends a newcomer through the
 * tutorial and then gives each stop a new veteran wrapped in a Forger. All forgers share one
 * bystander, one random generator and one set of accepted methods, so ids learnt in an early stop
 * serve as forgeries in later ones. The stops also share the server and its clock, which battles
 * and events move forward, so their order matters. Within a stop, calls are chained: one answer
 * supplies the id, key or level that the next call must send.
 */
using Pembra.Bench;
using Pembra.Rpc;
using Pembra.Server;

namespace Pembra.Tests;

/// <summary>
/// A tour through every server method by honest calls, each tried with its forgeries first. A new method needs its line here.
/// <c>PEMBRA_FORGERIES=seed ./test --long Forgery</c> runs a seed again.
/// </summary>
public sealed class ForgeryTests : ServerTest
{
    /// <summary>
    /// Sent as the achievements of a finished battle, under the names achievements, p7 or p5,
    /// depending on the method.
    /// </summary>
    static readonly string[] Feats = ["1"];

    /// <summary>
    /// Forger adds a method here once its honest call has returned, and the test subtracts this set
    /// from all server methods. A call made directly on an OtherPlayer does not count.
    /// </summary>
    readonly HashSet<string> accepted = [];
    /// <summary>
    /// The forgers draw from this one sequence, so a seed repeats a run only while the calls and
    /// their order stay the same. A call added to an early stop changes the forgeries in all later
    /// ones.
    /// </summary>
    readonly Random random;
    readonly Bystander bystander;

    public ForgeryTests()
    {
        // A variable that is missing or is not a whole number leaves isAsked false, and Runs.Count
        // then picks the seed from 1 and the tick count.
        bool isAsked = int.TryParse(Environment.GetEnvironmentVariable("PEMBRA_FORGERIES"), out int asked);
        int seed = isAsked ? asked : Runs.Count(few: 1, all: Environment.TickCount);
        // Written before anything is drawn, so the output of a failed run holds the seed that
        // repeats it.
        TestContext.Current.TestOutputHelper?.WriteLine($"Seed {seed}");
        random = new Random(seed);
        // Made once for the whole tour, because the ids it overhears add up from stop to stop. It
        // must exist before the first NewForger, which hands it on.
        bystander = new(server, OtherPlayer.Create(() => server, "Bystander", console =>
        {
            Intruder.Equip(console);
            console.Level(40);
        }));
    }

    Calendar Calendar => server.Get<Calendar>();

    [Fact]
    public void Every_method_accepts_an_honest_call_and_comes_to_no_harm_by_its_forgeries()
    {
        // A stop that is missing from this list does not run, and the methods that it alone calls
        // then show up as untried.
        Action<Forger>[] stops =
            [Start, Story, Routines, Cards, Teams, Summons, Shop, Auction, Friends, Duels, Guild, WorldBoss, GuildRaid, Raid, Tower, Farewell];
        // The newcomer is created inside the tutorial, and Tutorial plays until the account has
        // left it.
        Tutorial(NewForger(new(() => server, server.Console.NewPlayer(tutorial: true))));
        // A veteran for each stop keeps what one player spends, sells or leaves behind out of the
        // next stop. The server and the clock do carry over.
        foreach (var stop in stops) stop(NewForger(Veteran()));

        accepted.Add(Methods.Test.ErrorCode_MethodName); // refuses by design
        // Sorted, so that the message names the missing methods in the same order on each run.
        var untried = ServerMethod.All.Keys.Except(accepted).Order().ToList();
        Assert.True(untried.Count == 0, $"Give {string.Join(", ", untried)} an honest call in one of the stops above");

        // Has to wait until the stops are done, since they read the clock and move it forward.
        now = now.AddYears(-1);
        AssertNothingLiesAhead();
    }

    void Tutorial(Forger me)
    {
        // The account is read again on each round, because the calls below move the tutorial on.
        // The loop ends only when they do: a step that leaves Tutorial["1"] as it was would be
        // repeated without end.
        while (Newcomers.IsInTutorial(me.Player.Account))
        {
            var (method, parameters) = TutorialCalls.CallOf(int.Parse(me.Player.Account.Tutorial["1"]), me.Player.Account);
            // The battle is started with the very parameters that end it. Forger compares
            // parameter names with the method's own, so this works only while both methods take
            // the same names.
            if (method == "ftue2.endBattle") me.Call("ftue2.startBattle", parameters);
            me.Call(method, parameters);
        }
        me.CallAll("ftue2.firstLoginBonus ftue2.raceForward ftue2.helperForward");
        // The code belongs to a new veteran, not to the newcomer who uses it. The veteran is asked
        // directly, without a forger, so this lookup brings no forgeries.
        me.Call("user.useInviteCode", new { code = Veteran().Call<InviteCode>("user.inviteCodeInfo").Code });
    }

    void Start(Forger me)
    {
        me.CallAll("meta.currentVersion runtime.getClientData");
        // The answer's userId and the same password go into the two calls that follow.
        var device = me.Call<DeviceAccount>("auth.registerDevice", new { passwd = "open sesame", deviceId = "phone" });
        me.Call("auth.proveAccount", new { device.userId, challenge = "who goes there" });
        me.Call("auth.issueToken", new { device.userId, passwd = "open sesame" });
        me.Call("user.load", new { utcOffset = 480, lang = (int)LocaleCode.JA_JP, deviceId = "phone" });
        me.CallAll("user.autoLoad user.refresh user.calculateBanners user.inviteCodeInfo achieve.loadAchievement");
        me.Call("user.updateUtcOffset", new { utcOffset = 540 });
        me.Call("user.rename", new { name = "Wren" });
        me.Call("user.changePnSetting", new { pnSetting = new[] { 1 } });
        me.Call("user.updatePnToken", new { token = "bell" });
        me.Call("user.redeemGiftCode", new { code = "SWEETDREAMS" });
        me.Call("log.debug", new { logs = new[] { new { cat = "net", msg = "slow" } } });
        me.Call("announcement.load", new { l = (int)LocaleCode.EN_US });
        me.Call("inbox.grantAnnouncementReward", new { id = "1" });
        // Takes the first achievement that can be claimed, and throws if the calls above have made
        // none claimable.
        string due = me.Call<Dictionary<string, AchievementState>>("achieve.loadAchievement").First(entry => entry.Value.Claimable).Key;
        me.Call("achieve.claim", new { id = due, claimAll = true });
        // The letter is put in by the console, outside any forgery, so it is still there after the
        // forgeries of the next calls are undone.
        me.Player.Edit(console => console.Mail("coin[70];monster_7[1]"));
        me.Call("inbox.claim", new { msgIds = me.Call<Dictionary<int, RewardMessage>>("inbox.getMessages").Keys });
    }

    void Story(Forger me)
    {
        // Both the battle and the drama are picked from the episodes after the first twenty.
        // Story(60) in Veteran has to keep them within the player's reach.
        var episodes = server.Get<GameTables>().MainEpisodeMap.allValue.Skip(20).ToList();
        var (helperUId, helperAvatarId) = Helper(me);
        string eId = episodes.First(episode => episode.Type == "battle").DescId;
        me.Call("story.startEpisode", new { eId, teamIndex = 0, above = false, in3x = true, helperUId, helperAvatarId });
        // Used between start and end, while the battle is open.
        me.Call("item.use", new { id = "4", count = 1 });
        Fight();
        // SkillKills reads the open battle, so it has to be worked out before this call is made.
        // The helper is the one named at the start.
        me.Call("story.loadEpisode", new { p1 = eId, p6 = 1, p2 = SkillKills(me), p3 = helperUId, p7 = 0, achievements = Feats });
        string drama = episodes.First(episode => episode.Type == "drama").DescId;
        me.Call("story.endEpisode", new { eId = drama, star = StoryDramaLogic.DramaReadAllStars });
        me.Call("item.use", new { id = "1", count = 2 });

        me.Call("story.endSubEpisode", new { eId = "10001" });
        me.Call("story.startSubEpisode", new { eId = "10002", teamIndex = 0, above = false, helperUId, helperAvatarId });
        Fight();
        me.Call("story.loadSubEpisode", new { p1 = "10002", p6 = 3, p2 = SkillKills(me), p3 = helperUId, p7 = 0, achievements = Feats });
    }

    void Routines(Forger me)
    {
        var (helperUId, helperAvatarId) = Helper(me);
        string id = me.Call<Dictionary<string, RoutineInfo>>("routine.load").Keys.First();
        me.Call("routine.startBattle", new { id, teamIndex = 0, above = false, in3x = false, helperUId, helperAvatarId });
        me.Call(Methods.Routine.SecureFinishBattle_MethodName,
            new { p1 = id, p2 = Fight(me), p3 = 0, p4 = helperUId, p6 = SkillKills(me), p7 = Feats, p8 = 0 });

        // Set by the console before the endless run is started.
        me.Player.Edit(console => console.Energy(10));
        me.Call("routine.endlessStartBattle", new { teamIndex = 0, abilityIds = new[] { "1" }, helperUId });
        // Each Fight moves the clock by 40 seconds, so the run is 80 seconds old when it finishes,
        // which leaves room for the duration of 50 stated below.
        me.Call("routine.endlessBattleProgress", new { descId = 5, sk = Fight(me) });
        me.Call("routine.endlessFinishBattle", new { descId = 7, sk = Fight(me), duration = 50 });
        me.CallAll("routine.getEndlessMainPage routine.endlessRankInfo");
    }

    void Cards(Forger me)
    {
        // The spare card passes through the whole chain below: locked, unlocked, sold, ransomed,
        // merged and unmerged. Each step needs the state left by the one before, so they cannot be
        // reordered freely.
        string owner = Card(me, "40", 80), mate = Card(me, "7", 60), spare = Card(me, "9");
        me.Call("card.saveEntanglements", new { monsterId = owner, entanglementIds = new[] { mate } });
        me.Call("card.autoSetEntanglements", new { monsterId = owner });
        me.Call("card.lockMonsters", new { monsterIds = new[] { spare } });
        me.Call("card.unlockMonsters", new { monsterIds = new[] { spare } });
        // The sale, the merge and the enhancement name 2, 1 and 4 magas, 7 of the 20 that Veteran
        // hands out.
        me.Call("card.sell", new { monsters = new[] { spare }, magas = Magas(2) });
        me.CallAll("card.getRecentAwayMonsters card.getRecentComingMonsters");
        me.Call("card.ransomMonster", new { id = spare });
        me.Call("card.merge", new { id = spare, monsters = new[] { Card(me, "9") }, magas = Magas(1) });
        me.Call("card.unmerge", new { monsterId = spare });
        me.Call("card.magaEnhance", new { baseMaga = "30011", sacMagas = Magas(4) });
        me.CallAll("card.unsetEntanglements card.autoSetEntanglementsForAllMainTeam card.improveCardBagCapacity");
    }

    void Teams(Forger me)
    {
        var strong = me.Player.Account.Parties[0];
        // Veteran's party has four cards: the first two make the team, the third stands at the
        // back and the fourth stays out, so no card is named twice within a mode.
        Dictionary<int, List<string>> parties = new() { [0] = strong[..2] }, backs = new() { [0] = strong[2..3] };
        var pvpStr = new Dictionary<int, int> { [0] = 900 };
        me.Call("user.updatePartyAll", new { parties, backs, pvpParties = parties, pvpBacks = backs, pvpStr, str = 900 });
        me.Call("user.updatePartyName", new { name = "Teapots", index = 1, isPvp = false });
        me.Call("user.updateAvatar", new { avatarMonsterId = strong[1] });
        me.Call("user.updateStr", new { str = 900, atkStr = 800, defStr = 700 });
    }

    void Summons(Forger me)
    {
        // This stop grants nothing itself, so what its calls cost must be covered by Veteran's
        // gifts.
        me.Call("gacha.state");
        me.Call("gacha.addGachaIntro", new { dramaId = "1" });
        me.Call("gacha.gachaV2", new { gachaId = "3", multi = 10, free = false });
        me.Call("gacha.gachaV2", new { gachaId = "2", multi = 1, free = false });
        me.Call("gacha.gachaTrade", new { tradeId = "1" });
        me.Call("gacha.tradeItemV2", new { tradeId = "1" });
        me.Call("gacha.couponGachaV3", new { multi = 1 });
    }

    void Shop(Forger me)
    {
        const string itemSku = PurchaseTaps.Pinch, transactionId = "order-1";
        me.Call("goods.buyV3", new { id = "1", count = 2 });
        me.CallAll("goods.filter iap.getItemIdsV2 playerLog.goldLog playerLog.mochiLog");
        // Forger insists on the exact set of names, so promoId must be present even without a
        // value, and an anonymous object cannot take a bare null. The forgeries of a null are null
        // and a range of texts.
        me.Call("iap.prePlaceOrder", new Dictionary<string, string?> { ["itemSku"] = itemSku, ["promoId"] = null });
        // The receipt is signed for this player, item and transaction, and the next call sends the
        // same item and transaction beside it.
        var (receipt, signature) = new Receipt(transactionId, itemSku, me.Player.Id, 0).Sign(Deployment.Current.SimulatedStorePrivateKey);
        me.Call("iap.verifyTransaction", new { platform = (int)PlatformSku.GooglePlay, itemSku, transactionId, receipt, signature });
        // Follows the verification, which is where the server first hears of this transaction.
        me.Call("iap.grant", new { transactionId });
    }

    void Auction(Forger me)
    {
        const string descId = "7";
        // The same id names the kind of card and its row of price limits, so both the offer and
        // the bid stay within the table's range.
        var terms = server.Get<GameTables>().TradeMonsterMap.findById(descId)!;
        // The buyer is a forger too, so its bids and its collecting are tried with forgeries as
        // well.
        var buyer = NewForger(Veteran());
        me.Call("card.getAuctionsSummary");
        // Two auctions are needed: one is bid on and settled by both sides, the other stays
        // without a bid until it is revoked.
        string sold = List(), withdrawn = List();
        me.Call("card.getPriceInit", new { descId });
        me.Call("card.getAuctionsByDescId", new { descId });
        me.Call("card.getMoreAuctionsByDescId", new { descId, page = 1 });
        Deal(buyer, "card.bid", new { auctionId = sold, price = terms.PriceMax });
        me.Call("card.getSales");
        buyer.Call("card.getBiddings");
        Deal(me, "card.revoke", new { auctionId = withdrawn, fee = 0 });
        Deal(me, "card.saleOver", new { auctionId = sold });
        Deal(buyer, "card.bidOver", new { auctionId = sold });

        // Each use creates a new card and offers it at the lowest price. The answer must hold an
        // auction with an id, or this throws.
        string List() =>
            me.Call<AuctionMonster>("card.auctionMonsterV2", new { monsterId = Card(me, descId), price = terms.PriceMin }).AuctionItemView!.Id!;

        // The auction refuses by a state in its answer.
        static void Deal(Forger trader, string method, object parameters) =>
            Assert.Equal(AuctionItemState.Normal, trader.Call<AuctionItemContainer>(method, parameters).State);
    }

    void Friends(Forger me)
    {
        // Ask sends the request and gives back its sender, whose id is needed to find the request
        // again.
        string fid = Veteran().Ask(me.Player.Id).Id;
        me.Call("friend.acceptFriendRequest", new { id = RequestOf(fid) });
        me.Call("friend.ignoreFriendRequest", new { id = RequestOf(Veteran().Ask(me.Player.Id).Id) });
        // Leaves one request waiting for acceptAllRequests, which runs before ignoreAllRequests.
        Veteran().Ask(me.Player.Id);
        me.CallAll("friend.acceptAllRequests friend.ignoreAllRequests friend.getFriends friend.getFriendCandidateList");
        // The name that Veteran gives to its players.
        me.Call("friend.searchUser", new { key = "Keeper" });
        me.Call("friend.sendFriendRequest", new { fUId = Veteran().Id });
        me.Call("friend.getFriendDetail", new { id = fid });
        me.Call("friend.sendMessageTo", new { fid, text = "Tea at four?" });
        me.Call("friend.getPrivateMessages");
        me.Call("friend.getPrivateMessageOfPlayer", new { fid });
        me.Call("friend.markAllPrivateMessageAsRead", new { fids = new[] { fid } });
        // Stays last, since the calls above address this player as a friend.
        me.Call("friend.removeFriend", new { fUId = fid });

        // Requests are listed by sender but answered by their own id. A sender without a waiting
        // request throws here.
        int RequestOf(string sender) => me.Call<Dictionary<string, Rpc.FriendRequest>>("friend.getFriendRequests")[sender].Id;
    }

    void Duels(Forger me)
    {
        const string log = """{"t":0,"bt":20,"n":2,"b":[{"t":3,"d":"13_1_60_0","s":1,"c":0}]}""";
        me.Player.Edit(console => console.OpenPvp());
        // Both sides have PvP opened by the console before a match is sought.
        string opponentId = Veteran().Edit(console => console.OpenPvp()).Id;
        me.Call("pvp.makeMatch");
        me.Call("pvp.prepareDirectBattle", new { opponentId });
        me.Call("pvp.startDirectBattle", new { opponentId, in3x = false });
        me.Call("pvp.finishDirectBattle", new { key = Fight(me), battleResult = (int)BattleResultType.Win, declaration = "Boo", log });
        // This player has fought one duel that was not undone, so the first record is that duel.
        string? battleId = me.Call<BattleRecordList>("pvp.getBattleRecords").Records![0].BattleId;
        me.Call("pvp.getBattleDetail", new { battleId });
        me.Call("pvp.badDeclaration", new { battleId });
        me.Call("user.enablePvp", new { enable = false });
    }

    void Guild(Forger me)
    {
        const int lang = (int)LocaleCode.EN_US;
        me.Call("guild.isGuildNameUnique", new { name = "Attic" });
        string gId = me.Call<string>("guild.createGuild", new { name = "Attic", lang, isP = true, manifesto = "Naps" });
        // Renames the guild, which is why the search below looks for Loft and not Attic.
        me.Call("guild.modifyGuild", new { name = "Loft", lang, isP = true, manifesto = "Long naps", bulletin = "Hush" });
        var member = NewForger(Veteran());
        member.Call("guild.getGuildCandidateList");
        member.Call("guild.searchGuild", new { key = "Loft" });
        member.Call("guild.joinGuild", new { gId });

        // An answered request is used up, so each answer gets a new applicant. The argument is
        // evaluated first, and so the request is in place before the forgeries of this call begin.
        me.Call("guild.approveJoinGuild", new { targetId = Applicant() });
        me.Call("guild.ignoreRequest", new { targetId = Applicant() });
        // This request is left open on purpose: acceptAllRequests below turns its sender into the
        // member who is expelled later.
        string expelled = Applicant();
        me.CallAll("guild.getAllTypeRequestsInGuild guild.acceptAllRequests guild.ignoreAllRequests");
        me.Call("guild.ignoreGuildMerge", new { gId = Suitor("Cellar") });
        me.Call("guild.acceptGuildMerge", new { gId = Suitor("Pantry") });

        me.Call("guild.getGuild", new { gId });
        me.Call("guild.getMember", new { gId });
        // The inner call posts the message first, and its id then marks the point from which older
        // ones are asked for.
        me.Call("guild.getOlderMsgFromGuildBbs", new { mId = me.Call<long>("guild.insertMsgToGuildBbs", new { msg = "Who took my spoon?" }) });
        me.Call("guild.donate", new { isTen = false });
        me.Call("guild.promoteMemberToElder", new { targetId = member.Player.Id });
        me.Call("guild.demoteElder", new { targetId = member.Player.Id });
        me.Call("guild.kickMember", new { targetId = expelled });
        // The leader hands the guild to the member before quitting, so this must come before
        // quitGuild and after the calls that a leader makes.
        me.Call("guild.abdicate", new { targetUId = member.Player.Id });
        me.Call("guild.quitGuild");

        // Answers with the player's id, which is how the leader names an applicant.
        string Applicant()
        {
            var applicant = NewForger(Veteran());
            applicant.Call("guild.requestJoinGuild", new { gId });
            return applicant.Player.Id;
        }

        // Answers with the id of the suitor's own guild, not of the one it asks to join. Each
        // suitor needs a name of its own.
        string Suitor(string name)
        {
            var leader = NewForger(Veteran());
            string own = leader.Player.Found(name);
            leader.Call("guild.requestGuildMerge", new { gId });
            return own;
        }
    }

    /// <summary>
    /// The loop looks ten minutes ahead, so that the boss does not vanish between the calls of this
    /// stop. If it would be gone by then, the clock jumps to a minute past its end and the loop
    /// looks again.
    /// </summary>
    void WorldBoss(Forger me)
    {
        while (!Calendar.WorldBoss().IsRunning(now.AddMinutes(10).ToUnixTimeSeconds())) SkipTo(Calendar.WorldBoss().Over + 60);
        var (helperUId, helperAvatarId) = Helper(me);
        var boss = me.Call<WorldBossInfo>("wb.wbInfo");
        me.Call("wb.recordWatchedDramaWb", new { eventId = boss.EventId });
        me.Call("wb.startTapWorldBoss", new { l = boss.CurBossLevel, pi = 0, helperUId, helperAvatarId });
        me.Call("wb.endTapWorldBoss", new { secretKey = Fight(me), hurtPoint = 5000, helperUId });
        me.Call("wb.getWbGuildRankingList");
    }

    void GuildRaid(Forger me)
    {
        SkipTo(EventType.GuildRaid);
        me.Player.Found("Larder");
        me.CallAll("event.guildRaidInfo event.getGuildRaidTeam");
        // The level comes from the boss just found, and tapGuildRaidBoss has to name the same one.
        int bossLevel = me.Call<GuildRaidInfo>("event.lookForGuildRaidBoss").Boss!.CurrentLevel;
        me.Call("event.useEnergyItemAndGetGuildRaidTeam", new { itemId = "1" });
        me.Call("event.tapGuildRaidBoss", new { bossLevel });
        me.CallAll("event.getGuildMemberRankingInGuildRaid event.getGuildTotalRankingList");
    }

    void Raid(Forger me)
    {
        SkipTo(EventType.Raid);
        // The mate turns to the guild that this player has just founded, because a boss shared
        // with the guild is what it fights below.
        var mate = NewForger(Veteran().Approach(me.Player.Found("Den")));
        string helperUId = Helper(me).Id, oid = me.Player.Id;
        me.Call("event.recordWatchedDrama", new { dramaId = Calendar.Event().Event!.DramaId });
        me.Call("event.lookForRaidBoss");
        // This hash names the boss in all later calls, the mate's included, where it goes together
        // with its owner's id.
        string? bid = me.Call<RaidInfo>("event.raidInfo").Boss!.HashId;
        me.Call("event.startTapRaidBoss", new { bid, pi = 0, in3Atk = false, helperUId });
        me.Call(Methods.Event.SecureEndTapRaidBoss_MethodName, new { p1 = bid, p2 = 10, p4 = Fight(me), p5 = helperUId });
        me.Call("event.retryTap", new { bossHashId = bid });
        me.Call("event.shareRaidBoss2Guild");

        // Possible only after the owner has shared the boss in the call before.
        mate.Call("guild.getGuildSharedEventData");
        mate.Call("event.startTapSharedRaidBoss", new { oid, bid, pi = 0, in3Atk = false, helperUId = "" });
        mate.Call(Methods.Event.SecureEndTapSharedRaidBoss_MethodName, new { p0 = oid, p1 = bid, p2 = 1_000_000, p4 = Fight(mate), p5 = "" });
        me.CallAll("event.finalHit event.claimRaidLevelReward");

        // Moves the clock to the end of the event, so every call that needs a running raid must
        // stand above it, and the rewards for rank below.
        WinBothHalves(me);
        foreach (string board in (string[])["FirstHalf", "SecondHalf", "Total"])
        {
            // The names are put together, so a search for a full method name does not lead here.
            // FirstHalf, for example, gives event.getFirstHalfRankingList,
            // event.getMyFirstHalfRankingSurround and event.claimRaidFirstHalfRankReward.
            me.CallAll($"event.get{board}RankingList event.getMy{board}RankingSurround event.claimRaid{board}RankReward");
            me.Call($"event.get{board}RankingListWithOffset", new { startOffset = 11 });
        }
        me.Call("event.getFriendsEventRankInfo");
    }

    void Tower(Forger me)
    {
        SkipTo(EventType.Tower);
        me.Player.Edit(console => console.Tower(3));
        var (helperUId, helperAvatarId) = Helper(me);
        // The drama 104 is finished before the battle 105 that follows it.
        me.Call("event.endTowerDrama", new { p1 = StoryDramaLogic.DramaReadAllStars, p2 = "104" });
        me.Call("event.startTowerEpisode", new { eId = "105", teamIndex = 0, above = false, in3x = false, helperUId, helperAvatarId });
        Fight();
        me.Call("event.endTowerEpisode", new { p1 = 3, p2 = "105", p4 = helperUId, p5 = Feats, p7 = 0 });
        // Pays for the trade below, since Veteran's gifts hold none of these points.
        me.Player.Edit(console => console.Give("eventSummonPt[90000]"));
        me.Call("event.eventTrade", new { tradeId = "1", isTen = false });
        me.CallAll("event.towerBaseInfo event.towerRankInfo");
        WinBothHalves(me);
        me.CallAll("event.claimTowerFirstHalfRankReward event.claimTowerSecondHalfRankReward event.claimTowerTotalRankReward");
    }

    void Farewell(Forger me)
    {
        const string email = "wren@example.org";
        const int sn = (int)SocialNetworks.Email;
        // Forger asks for the parameters before every try, and each asking moves the clock by an
        // hour. The answer is the directory where the letters arrive, which Code needs later.
        string outbox = me.CallAfresh("auth.sendEmailCode", () => AnHourLater(() => new { email })).DataAsObject<string>();
        // The parameters are wrapped twice for the sake of order: AnHourLater moves the clock
        // first, and only then does Code send a letter, within the new hour's allowance.
        me.CallAfresh("auth.snLookup", () => AnHourLater(() => new { sn, snuid = email, sntk = Code() }));
        me.CallAfresh("auth.snBind", () => AnHourLater(() => new { sn, snuid = email, sntk = Code(), newPid = me.Player.Id }));
        // The last call of the whole tour, as the player is gone afterwards. Forger also keeps
        // this method out of the calls it picks at random.
        me.Call("user.deleteAccount");

        string Code()
        {
            // Undoing a forgery restores the store but not the files, so old letters are removed
            // to leave CodeIn only the new one.
            Directory.Delete(outbox, recursive: true); // the letters of undone calls
            // Sent by the player and not by the forger, as forgeries here would add letters of
            // their own and use up the allowance.
            me.Player.Call("auth.sendEmailCode", new() { ["email"] = email });
            return SettingsTaps.CodeIn(outbox);
        }

        // An hour allows only so many letters.
        object AnHourLater(Func<object> parameters)
        {
            now = now.AddHours(1);
            return parameters();
        }
    }

    Forger NewForger(OtherPlayer player) => new(server, player, bystander, random, accepted);

    /// <summary>
    /// Every use creates another player, all under the same name, with level, story and stock
    /// enough for any stop. Lowering a gift can break a stop far from here.
    /// </summary>
    OtherPlayer Veteran() => OtherPlayer.Create(() => server, "Keeper", console =>
    {
        console.Level(40);
        console.Story(60);
        console.Give("coin[900000];gold[9000];gApple[900];freeSummonPt[900];monster_30011[20];item_1[9];item_4[9]");
        List<string> team = [.. ((string[])["3", "18", "20", "40"]).Select(kind => console.Monster(kind, 85))];
        // The battles in the stops use team 0, and Teams expects to find four cards there.
        console.Edit(player => player.Parties[0] = team);
    });

    /// <summary>
    /// The id is carried out through a captured variable because Edit gives back the player and not
    /// the lambda's result. The card is created outside any call, so no undoing removes it.
    /// </summary>
    static string Card(Forger owner, string kind, int level = 1)
    {
        string id = "";
        owner.Player.Edit(console => id = console.Monster(kind, level));
        return id;
    }

    static Dictionary<string, int> Magas(int count) => new() { ["30011"] = count };

    /// <summary>
    /// The call makes the server note its offer in the account, and the first helper is read from
    /// there. An empty offer throws.
    /// </summary>
    static (string Id, string Kind) Helper(Forger me)
    {
        me.Call("friend.getBattleHelperList");
        var (id, kind) = me.Player.Account.OfferedHelpers.First();
        return (id, kind);
    }

    /// <summary>Every enemy that carries something fell to a skill.</summary>
    static Dictionary<string, List<string>> SkillKills(Forger me) =>
        me.Player.Account.Battle!.Booty.Carried.ToDictionary(wave => wave.Key, wave => wave.Value.Keys.ToList());

    /// <summary>
    /// Lets time pass between the start and the end of a battle.
    /// </summary>
    void Fight() => now = now.AddSeconds(40);

    /// <summary>Answers with the key of the open battle.</summary>
    string Fight(Forger me)
    {
        Fight();
        // Needs an open battle. Without one this throws, so it must be called after the start and
        // before the end.
        return me.Player.Account.Battle!.Key;
    }

    void WinBothHalves(Forger me)
    {
        // Read once, before the clock moves, so both limits belong to the event that is running
        // now.
        var turn = Calendar.Event();
        foreach (long end in (long[])[turn.Half, turn.End])
        {
            // Points are scored before each jump: the first lot falls in the first half, the
            // second between Half and End. With the jump first, the first half would be left
            // without a score.
            me.Player.Edit(console => console.Edit(player => server.Get<Events>().Score(player, turn, points: 1_000_000_000, progress: 1)));
            SkipTo(end);
        }
    }

    /// <summary>
    /// Lands an hour after the event's start, well clear of the boundary.
    /// </summary>
    void SkipTo(EventType type) => SkipTo(Calendar.NextEvent(type).Start + TimeSpan.SecondsPerHour);

    void SkipTo(long seconds)
    {
        now = DateTimeOffset.FromUnixTimeSeconds(seconds);
        // Comes after the clock is set, so that the agenda catches up with the new time and not
        // the old one.
        server.Get<Agenda>().CatchUp();
    }
}
