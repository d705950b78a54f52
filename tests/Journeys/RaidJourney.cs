/*
 * Plays the raid event through the client's screens against a running server and checks what both
 * sides then hold. Each test gets a Play from InRaid, one hour into the first raid, and chains
 * taps and waits on it. Edit and Score change the server's store directly where playing would take
 * too long, while Search, Fight and Claim work the screens for the steps that many tests share.
 * State has to be edited before the search that is to meet it. Calls through Me() or another
 * player go past the client's screens, so a restart, a skip in time or a wait follows before the
 * screens are checked.
 */
using Pembra.Bench;
using Pembra.Rpc;
using Pembra.Server;

namespace Pembra.Tests;

public sealed class RaidJourney
{
    /// <summary>
    /// Given to NextEvent by InRaid, so every test here starts in the event with this id.
    /// </summary>
    const string FirstRaid = "1";

    /// <summary>
    /// Read afresh from the manager at each use, because a restart or the next raid can bring
    /// another model. It is null-forgiving: a test that uses it before the client has loaded its
    /// raid fails there.
    /// </summary>
    static RaidStateModel Raid => RaidEventManager.Instance.RaidModel!;

    /// <summary>
    /// The long way round: drama, search, a lost battle, a won one, and the reward for the level.
    /// It starts with TapEventBanner instead of EnterEvent because the opening drama is itself
    /// looked at.
    /// </summary>
    [Fact]
    public void A_boss_is_found_worn_down_and_killed_and_its_level_pays()
    {
        using var play = InRaid().TapEventBanner().Look("raid-banner");
        play.ReadTo("!").Wait(1).Look("raid-drama").ReadToTheEnd().Until(() => play.CanTap("SearchBtn")).Wait(1).Look("raid-clear");
        // Level 14 counts as beaten after this, so the search below brings up a boss of level 15,
        // whose row is read from the tables further down.
        Edit(play, raid => raid.HighestLevel = raid.Boss.Level = 14);
        play.Tap("SearchBtn").Wait(0.5f).Look("raid-search").Tap("Button2").Find<AriseRaidBossView>();
        play.Wait(1.5f).Look("raid-arise").Tap("AriseRaidBossView/RaidBtn");

        // Fight stops at the retry dialog or at the end view. Until with no seconds to spare then
        // accepts just the dialog, so this first battle must leave the boss alive.
        Fight(play, look: "raid-battle").Until(play.Shows<RaidBossBattleRetryDialoig>, seconds: 0).Wait(0.5f).Look("raid-retry");
        // The damage of the first battle is full HP less what is left. It has to be taken now,
        // before the second battle lowers CurrentBossHp further; the list of helpers must show the
        // same number.
        int full = GameConfig.GetRaidBossConfig("15")!.Hp, blow = full - Raid.CurrentBossHp;
        play.Tap("CancelBtn").Wait(3.5f).Look("raid-result-lost").TapSky().Until(() => play.CanTap("RaidBtn")).Wait(1).Look("raid-living");
        play.Tap("HelperBtn").Wait(0.5f).Look("raid-helpers").UntilSees(Numbers.Amount(blow)).Tap("OKBtn").Wait(0.5f);

        // The living boss is fought again from the event page without another search, so the HP
        // lost in the first battle stays lost.
        Fight(play.Tap("RaidBtn"));
        play.Tap("OkBtn").UntilSees("Another hit!");
        while (play.Wait(0.6f).Shows<RaidBossBattleRetryDialoig>()) play.Tap("OkBtn");
        Assert.Contains(play.Wait(6).Look("raid-result-won").All<MonsterComponent>(), unit => unit.Node.Position.X == 0);
        play.TapSky().Find<RewardClaimView>();
        play.Wait(2).Look("raid-level-reward").Settle().Look("raid-next-level").AssertBooksAgree();
        // The score equals the boss's full HP although two or more battles were fought: the damage
        // of all of them adds up, and a last blow beyond the remaining HP earns nothing extra.
        Assert.Equal((15, RaidBossState.Clear, full), (Raid.HighestLevelReached, Raid.BossState, Raid.PhaseFullScore));
        Assert.Contains(play.Account.Cards.Values, card => card.DescId == "147");
    }

    /// <summary>
    /// Covers both directions of help: guild members wear down the player's boss, then the player
    /// strikes one of theirs.
    /// </summary>
    [Fact]
    public void The_guild_brings_a_shared_boss_down_and_gets_help_with_its_own()
    {
        using var play = InRaid(inGuild: true).EnterEvent();
        // With level 9 beaten the search finds level 10, which has to outlive the first battle:
        // CancelBtn belongs to the retry dialog, and the sharing comes after it.
        Edit(play, raid => raid.HighestLevel = raid.Boss.Level = 9);
        Fight(Search(play).Tap("AriseRaidBossView/RaidBtn")).Tap("CancelBtn").Wait(4).Look("raid-result-share");
        play.Tap("ShareBossBtn").UntilSees("Help is on its way").Settle();

        // The guild fights on while time is skipped. FinalHitBtn shows that the boss is down to
        // its last hit, which is left to the player.
        play.SkipTime(TimeSpan.FromMinutes(100)).Until(() => play.CanTap("FinalHitBtn")).Wait(1).Look("raid-dying");
        Assert.True(RaidEventManager.Instance.HelperList.Count > 1);
        play.Tap("FinalHitBtn").Wait(0.6f).Look("raid-final-hit").Tap("OKBtn").Find<RewardClaimView>();
        play.Settle().Tap("SharedTab").Until(() => play.CanTap("HelpBtn")).Wait(0.3f).Look("raid-shared");

        // Taken before the help is given, since the check below is that a blow against somebody
        // else's boss also adds to the player's own points.
        long before = Raid.PhaseFullScore;
        Fight(play.Tap("HelpBtn")).Wait(3).Look("raid-result-helper").PlayOn(play.Shows<RaidBossEventSharedBossView>).Wait(1).AssertBooksAgree();
        Assert.True(Raid.PhaseFullScore > before);
    }

    /// <summary>
    /// Sharing works with no other member in the guild, but nobody can come; the same shared boss
    /// then gains fighters once a member has joined.
    /// </summary>
    [Fact]
    public void Whoever_is_alone_in_a_guild_hears_only_an_echo_until_somebody_joins()
    {
        using var play = InRaid();
        play.Console.Coins(200_000);
        string guild = play.Me().Found("Teapots", isPublic: false);
        // The guild was founded by a call past the client's screens, so the client is restarted to
        // load it before the event is entered.
        play.Restart().EnterEvent();
        Edit(play, raid => raid.HighestLevel = raid.Boss.Level = 9);
        Fight(Search(play).Tap("AriseRaidBossView/RaidBtn")).Tap("CancelBtn").Wait(4);
        play.Tap("ShareBossBtn").UntilSees("Only an echo").Wait(0.5f).Look("raid-share-alone").Settle().SkipTime(TimeSpan.FromMinutes(30));
        // Half an hour after the call for help the player is still the one fighter. This is the
        // baseline for the check after the loner has joined.
        Assert.Equal(1, Fighters());

        play.Server.Loners(1)[0].Approach(guild, Methods.Guild.RequestJoinGuild_MethodName);
        play.Me().Call(Methods.Guild.AcceptAllRequests_MethodName);
        play.SkipTime(TimeSpan.FromMinutes(30));
        // How many strike depends on who joins and when, so any number from 2 upwards will do.
        Assert.InRange(Fighters(), 2, int.MaxValue);

        // Asks the server each time instead of reading the client's model, which may be older than
        // the time just skipped. It needs a living or finished boss in the answer, or the
        // null-forgiving access fails.
        int Fighters() => play.Me().Call<RaidInfo>(Methods.Event.RaidInfo_MethodName).Boss!.Fighter!.Count;
    }

    /// <summary>
    /// Ann's boss is found and shared by calls alone, so that its place in the list and its HP can
    /// be followed over time.
    /// </summary>
    [Fact]
    public void A_friend_s_boss_heads_the_list_and_is_left_to_whoever_is_there_for_half_of_its_time()
    {
        using var play = InRaid().UntilListening();
        var ann = play.NewPlayer("Ann", GuildTaps.Wealthy);
        string guild = ann.Found("Teapots", isPublic: false);
        // The player and six loners all ask first, and Ann lets the seven in with one call. The
        // loners are the ones who could strike her boss too early.
        foreach (var joiner in play.Server.Loners(6).Prepend(play.Me())) joiner.Approach(guild, Methods.Guild.RequestJoinGuild_MethodName);
        ann.Call(Methods.Guild.AcceptAllRequests_MethodName);
        play.SkipTime(TimeSpan.FromMinutes(1));
        ann.Call(Methods.Event.LookForRaidBoss_MethodName);
        ann.Call(Methods.Event.ShareRaidBoss2Guild_MethodName);
        play.SkipTime(TimeSpan.FromMinutes(50)).EnterEvent().Tap("SharedTab").Until(() => play.CanTap("HelpBtn")).Wait(0.3f).Look("raid-friend");
        // After fifty minutes the boss must still have the full HP of level 1, which proves that
        // no other member has touched it yet.
        Assert.Equal((ann.Id, GameConfig.GetRaidBossConfig("1")!.Hp), OnTop());
        // That makes 110 minutes since the boss was shared. Another boss must now be on top: an
        // empty list would fail at the index in OnTop, not pass.
        play.SkipTime(TimeSpan.FromMinutes(60));
        Assert.NotEqual(ann.Id, OnTop().UserId);

        (string? UserId, int Hp) OnTop()
        {
            // The order of the server's answer is what counts here, so the first entry is taken
            // without sorting or searching.
            var top = play.Me().Call<GuildSharedEventData>(Methods.Guild.GetGuildSharedEventData_MethodName).Raid![0];
            return (top.UserId, top.BossRestHp);
        }
    }

    [Fact]
    public void A_guild_that_lets_the_player_in_meanwhile_shows_its_bosses()
    {
        // The shared page is opened once without a guild, so the later visit proves that the page
        // does not keep its old answer.
        using var play = InRaid().EnterEvent().Tap("SharedTab").UntilSees("Join a guild").Tap("MainTab");
        // No approval follows this request, so the test needs a guild that lets players in by
        // itself. The client is not restarted and has to notice the change while it runs.
        play.Me().Call(Methods.Guild.RequestJoinGuild_MethodName, new() { ["gId"] = "9002" });
        play.SkipTime(TimeSpan.FromMinutes(1)).Wait(1).Tap("SharedTab").Until(() => play.CanTap("HelpBtn")).Look("raid-shared-many");
        play.SkipTime(TimeSpan.FromHours(3)).UntilSees("Nobody").Look("raid-shared-none");
    }

    /// <summary>
    /// The battle is under way on the client when the boss dies on the server, so its result comes
    /// too late and the energy must be returned.
    /// </summary>
    [Fact]
    public void A_boss_that_others_fell_during_the_battle_costs_no_energy()
    {
        using var play = Search(InRaid().EnterEvent());
        // Read after the search and before the battle, so that only the price of the battle is in
        // question.
        int energy = play.Console.CurrentEnergy;
        play.Tap("AriseRaidBossView/RaidBtn").TakeTeam().PlayOn(play.Shows<BattleStartAnim>);
        play.Server.Get<Store>().Transact(() =>
        {
            var store = play.Server.Get<Store>();
            var bosses = play.Server.Get<RaidBosses>();
            var turn = play.CurrentEvent();
            var mate = store.Find<Account>(play.Server.Get<People>().All.First().DescId)!;
            // The wound is far above any HP the boss can have and is dealt in the name of another
            // account, so the player has no part in the kill.
            bosses.Wound(mate, turn, bosses.Of(play.Account.Id, turn), int.MaxValue);
        });

        play.PlayOn(() => play.Sees("energy back")).Wait(0.5f).Look("raid-taken").Tap("OK").Wait(4).Look("raid-taken-result");
        play.PlayOn(play.Shows<RaidBossEventMainView>).Wait(1).Look("raid-taken-page").AssertBooksAgree();
        // One point more is allowed because energy may grow by itself while the battle is played.
        // The next check compares client and server exactly.
        Assert.InRange(play.Console.CurrentEnergy, energy, energy + 1);
        Assert.Equal(play.Console.CurrentEnergy, Player.Instance.PlayerEnergyData.Available);
    }

    [Fact]
    public void A_boss_escapes_before_the_player_s_eyes_and_a_refused_search_costs_nothing()
    {
        using var play = InRaid().EnterEvent();
        int Badges() => AlertManager.Instance.NumAlertsForCategory(AlertManager.EventCategory);
        // Other parts of the event may already have alerts, so the tests below count from this
        // number instead of from zero: one more while the boss lives, and the same number again
        // when it is gone.
        int others = Badges();
        Search(play).Tap("CancelBtn").Wait(1);
        Assert.Equal(others + 1, Badges());
        // 126 minutes outlast a boss of level 1. The badge may lag behind the message, so it gets
        // some seconds to go.
        play.SkipTime(TimeSpan.FromHours(2.1)).UntilSees("got away").Look("raid-escaped").Until(() => Badges() == others, 6);

        int energy = Player.Instance.PlayerEnergyData.Available;
        // The refusal has to be set up before the tap, as it strikes the next call of that method.
        // A client that took the energy before hearing the answer would fail the comparison below.
        play.Console.FailNextCall(GameErrorCodes.InvalidEventBoss, Methods.Event.LookForRaidBoss_MethodName);
        play.Tap("SearchBtn").Tap("Button2").UntilSees("not there any more");
        Assert.Equal(energy, Player.Instance.PlayerEnergyData.Available);
    }

    /// <summary>
    /// Counts the client's questions to the server around two deadlines, the boss's escape and the
    /// event's half, to keep it from asking too early or over and over.
    /// </summary>
    [Fact]
    public void A_server_some_tenths_behind_is_asked_once_in_time_and_again_after_a_refusal()
    {
        using var play = InRaid();
        // At the client's deadline the server still believes that 0.4 seconds are left, so a
        // question asked at that very moment would get the old state.
        play.Server.Get<ServerClock>().Now -= TimeSpan.FromSeconds(0.4);
        Search(play.Restart().EnterEvent()).Tap("CancelBtn").Wait(1);
        // A concurrent queue, because the trace may add lines while the test is counting. It
        // starts after the search, so questions from the start of the game are not in it.
        System.Collections.Concurrent.ConcurrentQueue<string> calls = [];
        play.Server.Get<CallTrace>().Print = calls.Enqueue;
        int Questions() => calls.Count(line => line.Contains(Methods.Event.RaidInfo_MethodName));

        // The deadline is the time of the search plus the minutes of level 1. Stopping three
        // seconds before it lets the client pass the moment while it runs, instead of jumping over
        // it.
        play.SkipTo(Raid.BossSearchedTime.AddMinutes(GameConfig.GetRaidBossConfig("1")!.DurationInMinute).toUnixTime() - 3);
        play.UntilSees("got away").Wait(5);
        Assert.Equal(1, Questions());

        var turn = play.CurrentEvent();
        // The points earn a rank, so there is something to claim at the half. The first question
        // there is refused, which forces a second one.
        Score(play, 90_000).SkipTo(turn.Half - 3).Console.FailNextCall(GameErrorCodes.EventIsNotActive, Methods.Event.RaidInfo_MethodName);
        play.Until(() => play.CanTap("ClaimBtn")).Wait(5);
        // The one from the escape, the refused one and its repetition make three. More would mean
        // that the client keeps asking.
        Assert.Equal(3, Questions());
        Assert.False(PopupManager.Instance.AnyOpenDialogs());
    }

    /// <summary>
    /// The client was not told of the kill and reaches the deadline with a boss it believes alive.
    /// It must then show the reward and not the message of an escape.
    /// </summary>
    [Fact]
    public void A_boss_that_others_beat_in_time_did_not_get_away()
    {
        using var play = InRaid().EnterEvent();
        Search(play).Tap("CancelBtn").Wait(1);
        var ann = play.NewPlayer("Ann");
        // The form of Edit with two parameters leaves the boss as it is. The other form would mark
        // it as cleared, and there would be nothing left for Ann to beat.
        Edit(play, (bosses, raid) => bosses.Wound(play.Server.Get<Store>().Find<Account>(ann.Id)!, play.CurrentEvent(), raid, long.MaxValue));
        play.SkipTime(TimeSpan.FromHours(2.1)).Until(play.Shows<RewardClaimView>).Settle();
        Assert.Equal((RaidBossState.Clear, 1), (Raid.BossState, Raid.HighestLevelReached));
    }

    /// <summary>
    /// With 12 as the last one done, episode 10 is a repetition, while 11 after 10 and 18 after 17
    /// are played for the first time.
    /// </summary>
    [Theory]
    [InlineData("10", 12)]
    [InlineData("11", 10)]
    [InlineData("18", 17)] // the last of its chapter
    public void A_boss_can_lie_in_wait_behind_a_story_battle(string episode, int lastDone)
    {
        using var play = InRaid();
        play.Console.Story(lastDone);
        play.Console.MonsterLevel(play.Account.AvatarCardId, 40);
        long half = play.CurrentEvent().Half;
        // Ten minutes before the half there is still time for the battle. Ambush comes after the
        // restart and before the episode, whose battle it is meant for.
        play.SkipTo(half - 600).Restart().Console.Ambush();
        play.OpenEpisodes(episode).StartEpisode(episode).PlayOn(play.Shows<BaseBattleEndView>);
        Assert.True(AlertManager.Instance.ExistsAlertForId(EventManager.RaidLiveBossAlertKey));
        // The half passes while the end of the battle is on the screen, and the boss found before
        // it must still appear.
        play.SkipTo(half).PlayOn(play.Shows<AriseRaidBossView>).Wait(1.5f).Look($"raid-ambush-{episode}");
        play.Tap("AriseRaidBossView/RaidBtn").Find<NewSelectTeamScreen>();
        play.Wait(0.5f).Back().Until(() => play.CanTap("RaidBtn"));
    }

    /// <summary>
    /// No restart and no change of page comes between the two checks, so the client itself has to
    /// notice that the half has passed.
    /// </summary>
    [Fact]
    public void A_half_s_rank_reward_shows_its_badge_in_a_game_that_stays_open()
    {
        using var play = InRaid();
        // Three seconds before the half there must be no badge yet, although the points are
        // already enough for a rank.
        Score(play, 90_000).SkipTo(play.CurrentEvent().Half - 3).Wait(1);
        Assert.False(HasBadge());
        play.Until(HasBadge).Look("raid-rank-badge");

        static bool HasBadge() => AlertManager.Instance.ExistsAlertForId(EventManager.RaidRankRewardAlertKey);
    }

    /// <summary>
    /// Follows the badge for calls through its whole life: none while the list is open, one when it
    /// is not, none after leaving the guild, and none after the event.
    /// </summary>
    [Fact]
    public void A_call_for_help_shows_at_once_and_its_badge_stays_with_its_guild()
    {
        using var play = InRaid().UntilListening();
        var ann = play.NewPlayer("Ann", GuildTaps.Wealthy);
        string guild = ann.Found("The Saucers", isPublic: false);
        play.Me().Approach(guild, Methods.Guild.RequestJoinGuild_MethodName);
        ann.Call(Methods.Guild.AcceptAllRequests_MethodName);
        play.EnterEvent().Tap("SharedTab").UntilSees("Nobody");
        // The list fetched on Ann's call fails once. Her name can appear only if the client asks
        // again, without the player doing anything.
        play.Console.FailNextCall(GameErrorCodes.EventIsNotActive, Methods.Guild.GetGuildSharedEventData_MethodName);
        Share();
        play.UntilSees("Ann(").Look("raid-call-for-help");
        // The call is already in front of the player, so it needs no badge.
        Assert.False(HasBadge());

        // Three hours let Ann's first boss go, so that she can search for another. The change of
        // tab matters as well, because with the list open there would be no badge.
        play.Tap("MainTab").SkipTime(TimeSpan.FromHours(3));
        Share();
        play.Until(HasBadge);
        // A badge belongs to the guild whose boss is shared: it has to vanish as soon as the
        // player is no longer a member.
        ann.Call(Methods.Guild.KickMember_MethodName, new() { ["targetId"] = play.Account.Id });
        play.Until(() => !HasBadge());

        play.Me().Approach(guild, Methods.Guild.RequestJoinGuild_MethodName);
        ann.Call(Methods.Guild.ApproveJoinGuild_MethodName, new() { ["targetId"] = play.Account.Id });
        play.SkipTime(TimeSpan.FromHours(3));
        Share();
        // The badge is there when the event ends, so the checks after it show that the end clears
        // both the list and the badge.
        play.Until(HasBadge).SkipTo(play.CurrentEvent().End + 60).Tap("SharedTab").UntilSees("Nobody").Look("raid-calls-over");
        Assert.False(HasBadge());

        static bool HasBadge() => AlertManager.Instance.NumAlertsForId(GuildManager.activeAlertKey) > 0;

        void Share()
        {
            // A search may find no boss, and then RaidInfo is null. It is repeated until there is
            // one, since Ann could share nothing otherwise.
            while (ann.Call<RaidSearching>(Methods.Event.LookForRaidBoss_MethodName).RaidInfo is null) { }
            ann.Call(Methods.Event.ShareRaidBoss2Guild_MethodName);
        }
    }

    /// <summary>
    /// Goes through the first half, the second half and the whole event in order. The claims have
    /// to be made between the end of the event and its Over.
    /// </summary>
    [Fact]
    public void All_three_rank_rewards_are_claimed_and_the_next_raid_starts_afresh()
    {
        using var play = InRaid().EnterEvent();
        var turn = play.CurrentEvent();
        Score(play, 90_000).SkipTo(turn.Half + 60).Until(() => play.CanTap("ClaimBtn")).Look("raid-rank-reward");
        Claim(play);
        // These points are scored after the half, so they count for the second half and, with the
        // first 90,000, for the whole event.
        Score(play, 9_000_000).SkipTo(turn.End + 60).UntilSees("second half");
        Claim(play).UntilSees("whole event").Look("raid-ended");
        Claim(play).AssertBooksAgree();
        Assert.False(play.CanTap("ClaimBtn") || play.CanTap("SearchBtn"));
        Assert.Equal(2, play.Account.Cards.Values.Count(card => card.DescId == turn.Event!.BossId));

        var next = play.Server.Get<Calendar>().NextEvent(EventType.Raid);
        // The page of the old raid is still open when the next one starts. A tap on it brings up a
        // dialog, and Button1 leads out of it so that the new event can be entered.
        play.SkipTo(next.Start + 60).Tap("RankTab").Tap("Button1").Wait(1).EnterEvent().Look("raid-second");
        Assert.Equal((next.Id, 0), (Raid.EventId, Raid.PhaseFullScore));
        Search(play).Look("raid-second-arise").Tap("CancelBtn").Wait(1).Look("raid-second-living");
        // The first six characters of the boss's name are enough to know it by. The range needs a
        // name at least that long and throws on a shorter one.
        play.Tap("RewardTab").Tap("TotalTab").Wait(0.5f).UntilSees(LocManager.MonsterName(next.Event!.BossId)[..6]);
    }

    /// <summary>
    /// A reward can be claimed from End until Over. This client stays open past both, so the button
    /// and the badge must go without a restart, and the letter must arrive.
    /// </summary>
    [Fact]
    public void A_reward_left_lying_while_the_game_stays_open_comes_by_mail()
    {
        using var play = InRaid().EnterEvent();
        var turn = play.CurrentEvent();
        Score(play, 90_000).SkipTo(turn.End + 60).Until(() => play.CanTap("ClaimBtn"));
        play.SkipTo(turn.Over + 60).Until(() => !play.CanTap("ClaimBtn")).Tap("homeBtn").Settle().Wait(5);
        Assert.Equal(0, AlertManager.Instance.NumAlertsForId(EventManager.RaidRankRewardAlertKey));
        play.FromMore("MailBoxBtn").UntilSees("in the whole event").Wait(0.5f).Look("raid-mail");
    }

    [Fact]
    public void The_ranking_pages_both_ways_even_after_a_failure_and_leads_to_neighbours_and_profiles()
    {
        using var play = InRaid();
        play.SkipTime(TimeSpan.FromHours(20));
        Score(play, 9_000).EnterEvent().Tap("RankTab").Wait(1).Look("raid-ranking");
        var list = play.Find<RaidBossEventRankView>().RankList;
        // Ranks in the model start at 0, so one is added to get the place. The player's own row is
        // passed over because it may stand apart from the page shown.
        int FirstPlace() => list.getDataProvider().Cast<EventRankModel>().First(row => !row.IsMine).Rank + 1;
        Play PullUp()
        {
            // The swipe turns the page only from the very end of the list, so the last row is
            // brought into view first.
            list.ScrollToItemWithEffect(list.getDataProvider().Count - 1, top: false, null);
            return play.Swipe("RankList", 0, 330, seconds: 0.6f).Wait(1.5f);
        }

        // The next page is refused once. Button1 closes the message, the list must still start at
        // place 1, and the same pull must then work.
        play.Console.FailNextCall(GameErrorCodes.EventIsNotActive, Methods.Event.GetFirstHalfRankingListWithOffset_MethodName);
        PullUp().Tap("Button1").Wait(0.5f);
        Assert.Equal(1, FirstPlace());
        PullUp().Look("raid-ranking-page");
        // A page holds a hundred places and replaces the one before, so the second starts at 101
        // and not again at 1.
        Assert.Equal(101, FirstPlace());
        list.ScrollToItemWithEffect(0, top: true, null);
        play.Swipe("RankList", 0, -330, seconds: 0.6f).Wait(1.5f);
        Assert.Equal(1, FirstPlace());

        list.ScrollToItemWithEffect(0, top: true, null);
        play.Tap("Around me").Wait(1.5f).Look("raid-ranking-around");
        Assert.Contains(play.All<RaidBossEventRankItemRender>(), cell => cell.Model.UserId == Player.Instance.PlayerId);
        play.Tap("RaidBossEventRankView/BackBtn").Wait(1).Tap(play.All<RaidBossEventRankItemRender>().First(cell => cell.idx == 1).NameTxt.Node);
        play.Find<FriendDetailScreen>();
        play.Wait(1).Back().Tap("FriendsTab").Wait(1).Look("raid-ranking-friends");
        // A tap on a ranking whose raid has been followed by another one ends at the home screen.
        play.SkipTo(play.Server.Get<Calendar>().NextEvent(EventType.Raid).Start + 60).Tap("TotalTab").Tap("Button1").Until(play.Shows<HomeScreen>);
    }

    [Fact]
    public void Rules_and_prizes_can_be_read()
    {
        using var play = InRaid().EnterEvent().Tap("IntroTab").UntilSees("Snuffles").Wait(0.5f).Look("raid-rules");
        play.Tap("RewardTab").Tap("TotalTab").Wait(1).Look("raid-prizes");
        // Only a cell that lies in view can be tapped, so the first of those is chosen instead of
        // the first in the list.
        play.Tap(play.All<EventSimpleRewardItemRender>().First(cell => play.CanTap(cell.Node)).Node).Wait(0.7f).Look("raid-prize-detail");
        Assert.False(play.Back().Wait(0.7f).Shows<EventRankRewardDetailView>());
        play.Tap("LevelTab").Wait(1).UntilSees("Boss level 5").Look("raid-level-prizes");
        play.Tap("SharedTab").UntilSees("Join a guild").Look("raid-no-guild");
    }

    /// <summary>
    /// Whether a drama counts as seen is the server's decision: when the record is refused the
    /// client goes home, and the same drama has to play at the next visit.
    /// </summary>
    [Fact]
    public void A_drama_that_cannot_be_recorded_leads_home_and_plays_again()
    {
        using var play = InRaid().TapEventBanner();
        play.Console.FailNextCall(GameErrorCodes.EventIsNotActive, Methods.Event.RecordWatchedDrama_MethodName);
        play.ReadToTheEnd().Tap("Button1").Wait(2).TapEventBanner().Find<DramaScreen>();

        // This time the record succeeds and the question after it fails. That also has to end at
        // home and not on a half-loaded page.
        play.Console.FailNextCall(GameErrorCodes.EventIsNotActive, Methods.Event.RaidInfo_MethodName);
        play.ReadToTheEnd().Tap("Button1").Wait(2).Find<HomeScreen>();
    }

    [Theory]
    [InlineData(1, "just say")]
    [InlineData(10, "got far")]
    [InlineData(30, "earned that")]
    public void The_first_a_middle_and_the_last_level_have_a_scene_and_the_album_helps(int level, string words)
    {
        using var play = InRaid().EnterEvent();
        // Single throws unless exactly one helper of this event has the range FromAlbum, so a
        // change in the tables shows up here.
        string favourite = play.CurrentEvent().EventHelpers.Single(row => row.AbilityRange == EventHelpersConfig.FromAlbum).MonsterId;
        play.Console.MonsterLevel(play.Console.Monster(favourite), 11);
        // The search brings the level after the one beaten: 0 leads to 1, 9 to 10 and 29 to 30.
        Edit(play, raid => raid.HighestLevel = raid.Boss.Level = level - 1);
        Search(play);
        // The boss of level 30 is left with one HP so that a blow can finish it. The one-parameter
        // Edit would not do, as it clears the boss.
        if (level == 30) play.Server.Get<Store>().Transact(() => play.Server.Get<RaidBosses>().Of(play.Account.Id, play.CurrentEvent()).Boss.Hp = 1);

        var isTold = false;
        var isHelped = false;
        play.Tap("AriseRaidBossView/RaidBtn").TakeTeam().PlayOn(() =>
        {
            // An attack of 100 must come out as 115 or more for some unit on the player's side.
            // The flag is kept once set, because the bonus and the scene need not be seen at the
            // same moment.
            isHelped |= play.All<MonsterComponent>().Exists(unit => !unit.IsEnemy && unit.InBattle && unit.Stat.DoDamageModify(100) >= 115);
            if (!isTold && play.Sees(words))
            {
                isTold = true;
                play.Wait(1).Look($"raid-scene-{level}");
            }
            return isTold && isHelped;
        });
    }

    [Fact]
    public void A_level_s_dramas_play_before_within_and_after_its_battle()
    {
        using var play = BeforeLevelWithDramas().Tap("GoBattleBtn").TakeHelper();
        // The flag says whether units are on the field: none before the battle, some in the middle
        // of it, and none again after it.
        foreach (bool inBattle in new[] { false, true, false })
        {
            play.PlayOn(play.Shows<DramaScreen>).Wait(1);
            Assert.Equal(inBattle, play.All<MonsterComponent>().Count > 0);
            play.Look($"raid-level-drama-{inBattle}").ReadToTheEnd().Until(() => !play.Shows<DramaScreen>());
        }
        play.Find<RewardClaimView>();
        play.Settle().Until(() => play.CanTap("SearchBtn")).AssertBooksAgree();
        // Subset takes the larger set first: both ids must be among those read, and others may be
        // there too.
        Assert.Subset(Raid.DramaIdRead.ToHashSet(), new HashSet<string> { "3401", "3301" });
    }

    [Fact]
    public void A_drama_that_cannot_be_fetched_holds_back_a_battle_but_not_its_reward()
    {
        using var play = BeforeLevelWithDramas();
        string assets = play.CurrentEvent().Event!.AssetsId;
        // Spoils the dramas after the page is loaded and before the battle, so the failure falls
        // on the fetch.
        play.SpoilDramas(version => version.EventDramaConfig![assets]);
        int energy = Player.Instance.PlayerEnergyData.Available;
        // TapHelper stands here instead of TakeHelper, because this tap is not followed by a
        // battle.
        play.Tap("GoBattleBtn").TapHelper().Wait(4).Look("raid-level-drama-missing");
        Assert.Equal((false, energy), (BattleManager.Exists, Player.Instance.PlayerEnergyData.Available));

        var level = GameConfig.GetRaidBossConfig("1")!;
        // Without the drama at its start the battle can begin. The later ones still cannot be had,
        // yet the reward has to come and the level has to count.
        level.BeforeDrama = "";
        level.FinalWaveDrama = "9999";
        Fight(play.Back()).PlayOn(play.Shows<RewardClaimView>).Settle().Until(() => play.CanTap("SearchBtn")).AssertBooksAgree();
        Assert.Equal(1, Raid.HighestLevelReached);
        // A drama that could not be shown must not be recorded as read.
        Assert.DoesNotContain("3301", Raid.DramaIdRead);
    }

    [Fact]
    public void A_refused_drama_before_the_battle_costs_nothing_and_plays_again()
    {
        using var play = BeforeLevelWithDramas();
        // Read after the search has been paid for, so that the comparison concerns the battle
        // alone.
        int energy = Player.Instance.PlayerEnergyData.Available;
        play.Console.FailNextCall(GameErrorCodes.EventIsNotActive, Methods.Event.RecordWatchedDrama_MethodName);
        play.Tap("GoBattleBtn").TakeHelper().ReadToTheEnd().Tap("Button1").Wait(2).Look("raid-level-drama-refused");
        Assert.Equal(energy, Player.Instance.PlayerEnergyData.Available);
        Assert.True(play.CanTap("homeBtn"));

        play.Tap("homeBtn").EnterEvent().Tap("RaidBtn").Tap("GoBattleBtn").TakeHelper().Find<DramaScreen>();
    }

    // At the choice of a team. No level of the tables has all three dramas, so the first borrows those of other events.
    static Play BeforeLevelWithDramas()
    {
        var play = InRaid().EnterEvent();
        // The row is changed in place, after the event is entered and before the search, so the
        // battle for level 1 finds the borrowed ids in it.
        var level = GameConfig.GetRaidBossConfig("1")!;
        level.BeforeDrama = "3401";
        level.FinalWaveDrama = "3501";
        level.AfterDrama = "3301";
        return Search(play).Tap("AriseRaidBossView/RaidBtn").Until(() => play.CanTap("GoBattleBtn")).Wait(0.5f);
    }

    static Play InRaid(bool inGuild = false)
    {
        // The server is prepared before the client starts, so the account has its level from the
        // first screen on.
        var play = Play.Start(server => server.Level(20));
        if (inGuild)
        {
            var player = play.Other(play.Account.Id);
            var guilds = play.Server.Get<Store>().Transact(() => play.Server.Get<Store>().PeekAll<GuildState>(""));
            // Contains stops at the first guild that takes the player, so one guild is joined at
            // most, and the test fails here if all refuse.
            Assert.Contains(guilds, guild => player.Try(Methods.Guild.JoinGuild_MethodName, new() { ["gId"] = guild.Id }).Success);
        }
        // The clock moves first and the restart comes after it, so the client starts inside the
        // raid and loads it as running.
        return play.SkipTo(play.NextEvent(FirstRaid).Start + TimeSpan.SecondsPerHour).Restart();
    }

    /// <summary>
    /// Raise comes first because the change writes to raid.Boss, which a fresh player may not have
    /// yet. The boss is marked as cleared, so the level set by the change counts as beaten and a
    /// new search is allowed.
    /// </summary>
    static void Edit(Play play, Action<RaidState> change) => Edit(play, (bosses, raid) =>
    {
        bosses.Raise(raid).Boss.State = RaidBossState.Clear;
        change(raid);
    });

    /// <summary>
    /// Hands over the player's raid state as it is, inside a transaction, so a living boss stays
    /// alive unless the change itself does something to it.
    /// </summary>
    static void Edit(Play play, Action<RaidBosses, RaidState> change) => play.Server.Get<Store>().Transact(() =>
    {
        var bosses = play.Server.Get<RaidBosses>();
        change(bosses, bosses.Of(play.Account.Id, play.CurrentEvent()));
    });

    static Play Score(Play play, long points)
    {
        play.Server.Get<Store>().Transact(() => play.Server.Get<Events>().Score(play.Account, play.CurrentEvent(), points, 7));
        return play;
    }

    /// <summary>
    /// Needs an open event page without a living boss. Button2 accepts the search, and the wait
    /// lets the boss's entrance finish before the next tap.
    /// </summary>
    static Play Search(Play play) => play.Tap("SearchBtn").Tap("Button2").Until(play.Shows<AriseRaidBossView>).Wait(1.5f);

    static Play Claim(Play play) => play.Tap("ClaimBtn").Wait(0.5f).Settle();

    // From the choice of a team to the first window after the battle.
    static Play Fight(Play play, string? look = null)
    {
        play.Tap("GoBattleBtn").TakeHelper();
        bool BossIsIn() => play.All<MonsterComponent>().Exists(unit => unit.Data?.DescId == play.CurrentEvent().Event!.BossId);
        // The picture is taken once the event's own boss is on the field. Without a name for it
        // the battle is played through without a stop.
        if (look != null) play.PlayOn(BossIsIn).Wait(6).Look(look);
        // A battle can end in the retry dialog or directly in the end view, so callers that need
        // one of them have to check which it was.
        return play.PlayOn(() => play.Shows<RaidBossBattleRetryDialoig>() || play.Shows<RaidBattleEndView>());
    }
}
