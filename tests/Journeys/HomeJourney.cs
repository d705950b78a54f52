/*
 * Plays the home screen, its menu, popups and claim cards as a player would, and checks what is on
 * view against what client and server hold. The tests that need a game get one from Play.Start,
 * whose optional callback prepares the account on the server first, and then tap, wait and skip
 * time in chained calls. Until and UntilSees wait for a state to come about, while Wait lets a
 * fixed time pass. The client's state sits in singletons such as Player.Instance and
 * MusicManager.Instance, so it is read through them again after a restart.
 */
using Pembra.Bench;

namespace Pembra.Tests;

public class HomeJourney
{
    /// <summary>
    /// A property, so that each use reads the menu the game holds at that moment.
    /// </summary>
    static GameMenu Menu => Game.Instance.GameMenuInstance;

    /// <summary>
    /// A tap has two meanings: on a finished line it starts a new one, and on a line still being
    /// typed it reveals the rest at once. An answer then leaves the screen within 4 seconds, and
    /// other text follows within 4 more without a tap.
    /// </summary>
    [Fact]
    public void The_guide_greets_answers_a_tap_and_speaks_again_by_herself()
    {
        using var play = Play.Start();
        var line = play.Find<HomeScreen>().DramaLine;
        play.Until(() => line.Revealed == 1);
        string greeting = line.text;

        // Revealed < 1 matters here: the next tap must land while the answer is still being typed,
        // or it would not show that a tap completes the line.
        play.Tap("SpeakerBtn").Until(() => line.text != "" && line.text != greeting && line.Revealed < 1);
        play.Tap("SpeakerBtn");
        Assert.Equal(1, line.Revealed);

        string answer = line.text;
        play.Wait(4);
        Assert.False(play.Sees(answer));
        play.Until(() => line.text != answer, seconds: 4);
    }

    [Fact]
    public void The_guide_goes_on_talking_after_midnight()
    {
        using var play = Play.Start();
        var now = Player.Instance.timeZoneInfo.now();
        // Stops 55 seconds before midnight on the player's own clock. The wait of 40 seconds ends
        // 15 seconds short of it, so the 40 seconds allowed for a new line run on to about 25
        // seconds past midnight.
        var line = play.SkipTime(now.StartOfDay().AddDays(1) - now - TimeSpan.FromSeconds(55)).Find<HomeScreen>().DramaLine;
        play.Wait(40);
        string last = line.text;
        play.Until(() => line.text != last, seconds: 40);
    }

    /// <summary>
    /// A line break takes its time like a letter: "Hello" and "there" have five letters each, which
    /// makes 11 with the break, and 11 * 0.08 is 0.88 seconds.
    /// </summary>
    [Theory]
    [InlineData("Hello\nthere", 11)]
    [InlineData("<b>Hi</b> you", 7)]
    public void Typing_takes_its_time_for_each_character(string line, int characters) =>
        Assert.Equal(characters * 0.08f, HomeScreen.TypingTime(line));

    [Fact]
    public void Energy_counts_down_refills_and_holds_still_for_a_battles_count()
    {
        using var play = Play.Start(server => server.Energy(12));
        string cap = $"/{Player.Instance.GetEnergyNumLimit()}";
        string before = play.UntilSees("12" + cap).Find<TopMenuEnergy>().EnergyCountDown.text;
        Assert.NotEqual(before, play.Wait(2).Find<TopMenuEnergy>().EnergyCountDown.text);
        play.Tap("ShowDetailBtn").UntilSees("Energy is full at 1").Wait(0.6f).Look("menu-details").Tap("LockBtn");
        // One recovery period is worth one point, so 12 becomes 13.
        play.SkipTime(TimeSpan.FromSeconds(GameConst.EnergyRecoveryTime)).UntilSees("13" + cap);

        bool started = false;
        // The animation is run without a battle, so the 10 points go from the display and not from
        // the player. The count falls from 13 to 3, holds there while the callback starts the
        // battle, and then returns to the true 13.
        Menu.EnergyView.PlayAnimation(10, () => started = true);
        Assert.False(play.CanTap("homeBtn"));
        play.Until(() => started, seconds: 0.8f).Wait(1);
        // The text for 3 is also the tail of the text for 13, so seeing the first proves nothing
        // unless the second is gone.
        Assert.True(play.Sees("3" + cap) && !play.Sees("13" + cap));
        play.UntilSees("13" + cap, seconds: 1);
    }

    /// <summary>
    /// Walks from a test scene through the menu to the agreement and back home, checking which menu
    /// button is lit on the way. On the home screen the back key opens the question about leaving,
    /// a second press withdraws it, and the game wants to quit after OK alone.
    /// </summary>
    [Fact]
    public void Scenes_change_and_the_back_key_leads_home_and_then_out()
    {
        using var play = Play.Start();
        NotificationCenter.RaiseChangeScene(GameState.GAME_SCENE_TEST);
        play.Find<GachaTestScreen>().PushScreen(GachaTestScreenType.GAcha_DETAIL_TEST_SCREEN);
        Assert.True(Menu.moreBtn.SelectedBG.Node.ActiveSelf);
        play.Tap("gachaBtn#0").Find<GachaTestScreen>();

        GameServiceAgresmentScreen.Show();
        play.UntilSees("Fair play").Back().Find<HomeScreen>();
        Assert.True(Menu.homeBtn.SelectedBG.Node.ActiveSelf);

        play.Back().UntilSees("Leave Pembra").Back().Wait(0.5f);
        Assert.False(play.Shows<GenericDialog>() || World.WantsToQuit);
        play.Back().Tap("OK");
        Assert.True(World.WantsToQuit);
    }

    /// <summary>
    /// SpeakerBtn lies on the home screen itself, so whether it can be tapped tells whether
    /// something still covers it. The opener's name is passed to the assertion to say which popup
    /// failed to close.
    /// </summary>
    [Fact]
    public void The_back_key_closes_what_lies_in_front_and_waits_while_touches_are_held()
    {
        using var play = Play.Start();
        foreach (string opener in (string[])["MusicBtn", "ShowDetailBtn", "moreBtn"])
        {
            play.Tap(opener).Wait(0.5f);
            Assert.False(play.CanTap("SpeakerBtn"));
            play.Back().Wait(0.5f);
            Assert.True(play.CanTap("SpeakerBtn"), opener);
        }

        // Locks are counted by their handles: taking and releasing a second one must leave the
        // first in force. While it is held the back key opens no dialog, and once it is released
        // the same key does.
        int held = LockScreenManager.Lock();
        LockScreenManager.UnLock(LockScreenManager.Lock());
        Assert.False(play.Back().Wait(0.5f).Shows<GenericDialog>());
        LockScreenManager.UnLock(held);
        play.Step().Back().UntilSees("Leave Pembra");
    }

    [Fact]
    public void The_chosen_music_follows_a_fade_and_is_remembered()
    {
        using var play = Play.Start(server => server.Story(9));
        // The same audio source plays both pieces and just its clip is swapped, so this one
        // reference shows the whole fade. After 0.25 seconds the old clip is still on at a lowered
        // volume; half a second later the new one plays at 0.89.
        var player = MusicManager.Instance.CurrentMusic!.SourceAudio;
        var first = player.Clip;
        play.Tap("MusicBtn").Wait(0.5f).Look("home-music").Tap(LocManager.DialogString("event_music_2")).Wait(0.25f);
        Assert.Same(first, player.Clip);
        Assert.InRange(player.Volume, 0.1f, 0.6f);

        play.Wait(0.5f);
        Assert.Equal(("event_music_2", 0.89f), (player.Clip!.Name, player.Volume));
        play.Fight("10");
        Settings.Reload(); // a kill leaves only what the disk holds
        play.Restart();
        Assert.Equal("event_music_2", MusicManager.Instance.CurrentMusic!.SourceAudio.Clip!.Name);
    }

    /// <summary>
    /// The gift follows the server's day, not the player's, so it must come at the same moment in a
    /// zone east of the server and in one west of it. The skip of 12.1 hours carries the game just
    /// past the server's midnight; 11.9 hours would fall short of it.
    /// </summary>
    [Theory]
    [InlineData(8)]
    [InlineData(-5)]
    public void The_server_s_midnight_brings_the_next_gift(int zone)
    {
        using var play = Play.Start().MoveTo(zone);
        play.SkipTime(TimeSpan.FromHours(12.1)).UntilSees("Day 2", seconds: 65).Wait(2).Look("login-reward").Tap("ExitBtn");
        Assert.Equal(2, Player.Instance.LoginDays);
        play.AssertSameCollection();
    }

    /// <summary>
    /// The server has already given the gift of day 2 when its answer is lost. A day later the
    /// repeated request must bring that same gift, "Day 2", and the new day's gift must still
    /// follow by itself as "Day 3".
    /// </summary>
    [Fact]
    public void A_gift_that_is_fetched_again_after_midnight_takes_none_of_the_new_day()
    {
        using var play = Play.Start().Tap("dramaBtn").Wait(1);
        // Handlers run in the order they were added. The player is on another screen at this
        // point, so this handler is in place before the home screen comes back and asks for the
        // gift.
        NotificationCenter.RefreshLoginReward += LoseAnswer; // before the home screen asks
        play.Tap("homeBtn").SkipTime(TimeSpan.FromHours(12.1)).UntilSees("Try again", seconds: 65);
        play.SkipTime(TimeSpan.FromDays(1)).Tap("Try again").UntilSees("Day 2").Tap("ExitBtn");
        play.UntilSees("Day 3", seconds: 65);

        void LoseAnswer()
        {
            // Takes itself off at its first run, so one answer is lost and the retry gets through.
            // Removing a handler while the event is being raised is allowed, since the list being
            // run does not change.
            NotificationCenter.RefreshLoginReward -= LoseAnswer;
            play.Console.LoseNextAnswer();
        }
    }

    /// <summary>
    /// The two skips add up to 12.1 hours, and midnight falls between them, when the game is loaded
    /// but not yet settled on the home screen.
    /// </summary>
    [Fact]
    public void A_midnight_during_the_start_brings_the_next_gift_too()
    {
        using var play = Play.Start().SkipTime(TimeSpan.FromHours(11.9)).Relaunch().UntilLoaded();
        play.SkipTime(TimeSpan.FromHours(0.2)).UntilSees("Day 2", seconds: 90);
    }

    [Fact]
    public void A_new_level_is_celebrated_before_it_can_be_tapped_away_and_asks_for_stars_once()
    {
        using var play = Play.Start();
        // Ratings are asked for while the game counts as listed in a store. Disposing of this puts
        // the setting back for the tests that follow.
        using var store = new InStore();
        var view = PlayerLevelUpView.Show(98, 99);
        // The tap comes after 0.4 seconds, too early to dismiss the view, and the back key closes
        // the question about fun. The level text checked below shows that the view has outlived
        // both.
        play.Wait(0.4f).TapAt(default).UntilSees("Having fun?").Back().Wait(1).Look("level-up");
        Assert.True(play.Sees("LV.98 →"));
        play.Tap("OkBtn");
        Assert.False(view.IsAlive());

        PlayerLevelUpView.Show(99, 100);
        Assert.False(play.Wait(2).Sees("Having fun?"));
    }

    /// <summary>
    /// A count in brackets is shown with a thousands separator, as in "Coins x1,000", and a monster
    /// without a count goes by its name. What the reward text calls gold is shown to the player as
    /// gems.
    /// </summary>
    [Theory]
    [InlineData("coin[1000]", "Coins x1,000")]
    [InlineData("gold[50]", "Gems x50")]
    [InlineData("item_4[2]", "Second Wind x2")]
    [InlineData("monster_30013", "Sun Charm")]
    [InlineData("monster_6", "Amberkit")]
    public void A_claimed_reward_flies_to_the_middle_and_goes_at_a_tap_on_it(string text, string shown)
    {
        using var play = Play.Start();
        bool closed = false;
        var view = HomeStates.Claim(text);
        view.CloseCompleteCallback = () => closed = true;
        // The first tap lands 400 units off the middle, beside the card, and must leave it open.
        // The tap at the origin hits the card and closes it.
        play.Wait(0.5f).TapAt(new(0, -400)).Wait(1).Look($"claim-{shown}");
        Assert.True(play.Sees(shown) && !closed);
        play.TapAt(default).Until(() => closed && !view.IsAlive());
    }

    /// <summary>
    /// A card of this kind is laid out by MonsterReveal. Its star nodes may be present but switched
    /// off, so the active ones are counted.
    /// </summary>
    [Fact]
    public void A_monster_that_joins_shows_its_large_card_and_goes_at_a_tap_on_it()
    {
        using var play = Play.Start();
        var view = HomeStates.Claim("monster_16");
        var reveal = play.Wait(2.5f).Look("claim-five-stars").Find<MonsterReveal>();
        Assert.Equal(("Somnivore", 5), (reveal.NameTxt.text, reveal.Stars.Count(star => star.ActiveSelf)));
        play.TapAt(default).Until(() => !view.IsAlive());
    }

    /// <summary>
    /// With showDetail set, a tap beside the card opens the details instead of being passed over.
    /// One press of the back key must then close both views. The callback is counted rather than
    /// flagged, so that a second call would fail the test.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_claimed_monster_or_ability_leads_to_the_details_and_both_views_go_together(bool isAbility)
    {
        using var play = Play.Start();
        int closed = 0;
        var monster = MonsterCache.Instance.AllConfigMonsters["6"];
        var view = HomeStates.Claim(isAbility ? $"ability_{monster.MonsterAbilityIDList[0]}" : "monster_6", monster, showDetail: true);
        view.MonsterDetailsCollectView = true;
        view.CloseCompleteCallback = () => closed++;
        play.Wait(1.5f).Look($"claim-ability-{isAbility}").TapAt(new(0, -400)).Find<MonsterDetailsView>();
        play.Wait(2).Look($"claim-details-{isAbility}").Wait(3).Back().Until(() => !PopupManager.Instance.AnyOpenDialogs());
        Assert.True(closed == 1 && play.Step().CanTap("homeBtn"));
    }

    [Fact]
    public void A_claimed_drink_can_be_used_on_the_spot()
    {
        using var play = Play.Start(server =>
        {
            server.Energy(0);
            server.Grant("item_1[1]");
        });
        // Read before the drink is used, because a newcomer may own more than the one granted. At
        // the end the entry may be gone altogether, which counts as 0.
        int drinks = ItemCache.Get("1")!.Count;
        HomeStates.Claim("item_1");
        play.Wait(1.5f).TapAt(default).Wait(0.5f).Look("claim-use").Tap("OK").Until(() => Player.Instance.CurrentEnergy == 20);
        // Using the drink leaves the card open, and it takes another tap to close it.
        Assert.True(play.Shows<RewardClaimView>());
        play.TapAt(default).Until(() => !play.Shows<RewardClaimView>());
        Assert.False(PopupManager.Instance.AnyOpenDialogs()); // the fading card doesn't ask a second time
        Assert.Equal(drinks - 1, ItemCache.Get("1")?.Count ?? 0);
    }

    /// <summary>
    /// OK on the card's question leads away from the home screen, and the card must be gone before
    /// the summons are looked for.
    /// </summary>
    [Fact]
    public void A_claimed_ticket_leads_to_the_summons()
    {
        using var play = Play.Start(server => server.Grant("item_101[1]"));
        HomeStates.Claim("item_101");
        play.Wait(1.5f).TapAt(default).Tap("OK").Until(() => !play.Shows<RewardClaimView>()).Find<GachaScreen>();
    }

    /// <summary>
    /// The first interrupted battle of the new day is paid back in full. A second one on the same
    /// day is closed just the same, leaving no battle on the account, but its cost stays spent.
    /// </summary>
    [Fact]
    public void A_battle_that_the_game_was_closed_on_gives_its_energy_back_once_a_day()
    {
        using var play = Play.Start(server =>
        {
            server.Story(9);
            server.Energy(12);
        });
        string Energy(int count) => $"{count}/{Player.Instance.GetEnergyNumLimit()}";
        int cost = GameConfig.MainEpisodeMap.findById("10")!.Energy;

        // The skipped day would refill the energy, so it is set back to what was left after the
        // battle's cost. The return of the cost then brings exactly 12.
        play.Fight("10").SkipTime(TimeSpan.FromDays(1)).Console.Energy(12 - cost);
        play.Relaunch().Tap("StartBtn").UntilSees("Day 2").UntilSees(Energy(12 - cost)).Tap("ExitBtn");
        play.UntilSees($"energy back: {cost}").Wait(0.5f).Back().Look("energy-back").Tap("OK");
        // Looks again after 3 seconds to show that the cost is not given back twice.
        Assert.True(play.UntilSees(Energy(12), seconds: 1).Wait(3).Sees(Energy(12)));
        Assert.Equal((12, 12), (play.Console.CurrentEnergy, Player.Instance.CurrentEnergy));

        play.Fight("10").Restart();
        Assert.Equal((12 - cost, 12 - cost), (play.Console.CurrentEnergy, Player.Instance.CurrentEnergy));
        Assert.Null(play.Account.Battle);
    }

    [Fact]
    public void The_plain_start_view_goes_on_only_with_consent()
    {
        using var play = Play.Start();
        // The view is made by hand in a game that is already running, so the test itself raises
        // the start-up events the view waits for.
        var view = SceneObjectHelper.CreateUI<InitProgressView>("UI/Msic/InitProgressView", SceneManager.Instance.popupLayer)!;
        int starts = 0;
        view.StartCallback = () => starts++;
        play.Step();
        NotificationCenter.RaiseInitPhase1Finished();
        // Reading the agreement is not consent: until the toggle is set, the start button must not
        // call back.
        play.Step().TapAt(view.startBtn.Node.WorldRect.Center).Tap("agreementBtn").UntilSees("Fair play").Tap("CloseBtn");
        Assert.Equal(0, starts);

        play.Tap("agreementToggle").Tap("startBtn");
        NotificationCenter.RaiseInitProgress(40, "Waking");
        Assert.True(starts == 1 && play.Step().Sees("Waking 40%"));
    }

    [Fact]
    public void Every_tool_of_the_information_popup_answers()
    {
        using var play = Play.Start();
        SystemInfoView.Show();
        play.UntilSees($"PlayerId: {play.Account.Id}").Tap("ShowFPS").UntilSees("FPS: 30.00");
        play.Tap("LinkFacebook").UntilSees("failed!").Tap("ok");
        play.Tap("ResetAchievementBtn").Tap("reset");
        play.Back().Until(() => !PopupManager.Instance.AnyOpenDialogs());
    }

    [Fact]
    public void A_badge_shows_a_dot_for_its_category_and_else_its_own_count()
    {
        using var play = Play.Start();
        var alerts = AlertManager.Instance;
        var badge = Menu.gachaBtn.Node.GetInChildren<AlertIcon>()!;
        // Points for 150 summons give a count of 150, which the badge caps at 99.
        int price = GameConfig.GachaMap.findById("2")!.Price.Amount(Currency.FreeSummonPoints);
        Player.Instance.AddCurrency(Currency.FreeSummonPoints, 150 * price);
        Assert.True(play.Wait(0.5f).Sees("99"));

        // The second call adds to the alert "first" and does not move it to the other category, so
        // the gacha category counts 2. Any alert there turns the number into a dot.
        alerts.SetAlert("first", AlertManager.GachaCategory, 1);
        alerts.AddAlert("first", "another category", 1);
        Assert.Equal((2, false), (alerts.NumAlertsForCategory(AlertManager.GachaCategory), play.Sees("99")));

        // Removing 2 clears the alert, and one point less than the price pays for no summon, so
        // nothing is left to show.
        alerts.RemoveAlertById("first", 2);
        Player.Instance.Wallet.FreeSummonPoints = price - 1;
        Assert.False(badge.Node.ActiveSelf);
    }

    [Fact]
    public void A_pushed_message_from_a_friend_puts_a_dot_on_More()
    {
        using var play = Play.Start();
        var ann = play.NewPlayer("Ann").Befriend(play.Other(play.Account.Id));
        play.Restart().UntilListening();
        // Clears what the friendship may have left on More, so that a lit badge can come from the
        // pushed message alone.
        AlertManager.Instance.RemoveAlertByCategory(AlertManager.MoreCategory);
        var badge = Menu.moreBtn.Node.GetInChildren<AlertIcon>()!;
        Assert.False(badge.Node.ActiveSelf);

        ann.Write(play.Account.Id, "Hello");
        play.Until(() => play.All<AlertIcon>().Contains(badge));
    }
}
