/*
 * Drives the view of a single monster through taps, holds and waits, and checks what it shows
 * against the client's cache and the server's account. Most tests go through the helpers at the
 * end: Start gives the account one more monster, Open finds a monster by kind in the player's list
 * and holds its cell, and Page reads whichever page is in front at that moment. Others put the
 * model or the battle stage up directly, or reach the view through an episode. The steps of a test
 * share one Play, so each relies on the screen the last one left.
 */
using Pembra.Bench;
using Pembra.Server;
using static Pembra.MonsterModelGesture;

namespace Pembra.Tests;

public sealed class DetailsJourney
{
    /// <summary>
    /// Kinds, matched against DescId, and not card ids. The dragon of kind 3 that Start adds
    /// becomes card 4, which is why tests open "3" but look at the lock of "4".
    /// </summary>
    const string Dragon = "3", Saver = "52", Downloaded = "60";

    [Fact]
    public void A_long_press_opens_a_monster_to_be_read_and_locked_and_the_locks_outlast_the_screen()
    {
        // Card 2 is locked from the outset, so the lists below must hold both 2 and the dragon's
        // 4; saving one lock in place of the others would lose 2.
        using var play = Start(Dragon, server => server.Edit(player => player.Cards["2"].Locked = true));
        var details = Open(play, Dragon);
        Assert.True(details.cardInfoShowed);
        // The info panel is open on a first visit, so it is closed before the pages are turned.
        // After the restart below it is expected to stay closed.
        play.Look("details-first").Tap("closeInfoBtn").Swipe("SkillSnap", -400, 0).Wait(1).Look("details");
        Assert.True(Page(details).IsAbility);
        play.Tap("NextButton").Wait(1).Look("details-locked-ability");
        Assert.True(Page(details).IsAbilitySkillLocked);

        play.Hold("CardHolder").Wait(0.5f).Look("full-card").Back();
        Assert.False(play.Shows<MonsterDetailsView>());
        play.Tap("MonsterBHDDetailView");

        play.Tap("lockBtn").UntilSees("Unlock").Wait(0.5f).Look("details-locked");
        Assert.False(play.CanTap("saleBtn"));
        // No method is named, so the refusal waits for the next call, which has to be the unlock
        // confirmed with Button1. "Unlock" still showing means that the refused call left the lock
        // in place.
        play.Console.FailNextCall(GameErrorCodes.NoEnoughItem);
        play.Tap("lockBtn").Tap("Button1").Wait(0.5f);
        Assert.True(play.Sees("Unlock"));

        play.Back().Tap("BackBtn").Wait(1);
        Assert.Equal(["2", "4"], MonsterCache.Instance.GetLockedMonsters().Order());
        Assert.Equal(["2", "4"], play.Account.Cards.Values.Where(card => card.Locked).Select(card => card.Id));

        Assert.False(Open(play.Restart(), Dragon).cardInfoShowed);
        // The same unlock now goes through. The sale button tells, since a locked monster's can't
        // be tapped.
        play.Tap("lockBtn").Until(() => play.CanTap("saleBtn"));
        Assert.False(play.Account.Cards["4"].Locked);

        // Sent past the client, with an id that is not the player's beside a valid one. Card 4
        // must stay unlocked: such a list is not carried out in part.
        play.Console.Call("card.lockMonsters", new() { ["monsterIds"] = new[] { "4", "someone else's" } });
        Assert.False(play.Account.Cards["4"].Locked);
    }

    [Fact]
    public void Leaving_my_monsters_keeps_every_lock_and_needs_no_call()
    {
        using var play = Start(Dragon, server => server.Edit(player => player.Cards["2"].Locked = true));
        // The lock is set in the details opened from the sale view. "Unlock" is awaited before
        // going back, so that the lock is done before the server stops.
        play.OpenMyMonsters().FromDrawer("SaleViewBtn").Hold("Cell0").Tap("lockBtn").UntilSees("Unlock")
            .Back().Back().Wait(0.5f);
        // With the server stopped, a call made on leaving could get no answer, so the list closing
        // shows that it waits for none.
        play.StopServer().Tap("BackBtn").Until(() => !play.Shows<ShowMyMonstersScreen>());
        Assert.Equal(["2", "4"], MonsterCache.Instance.GetLockedMonsters().Order());
        play.StartServer();
    }

    [Fact]
    public void Details_do_not_hide_the_home_screen_to_which_a_refusal_leads()
    {
        using var play = Start(Dragon);
        Open(play, Dragon);
        // The refusal is tied to the lock call by name, so other calls on the way there pass.
        // CaptainBtn has to be tappable, because a home screen that exists underneath the details
        // would not be enough.
        play.Console.FailNextCall(GameErrorCodes.PleaseReturnToMainPage, Rpc.Methods.Card.LockMonsters_MethodName);
        play.Tap("closeInfoBtn").Tap("lockBtn").Until(() => play.CanTap("CaptainBtn"));
        Assert.True(play.Shows<HomeScreen>());
    }

    [Fact]
    public void A_helpers_monster_can_only_be_looked_at()
    {
        // Story(9) makes episode 10 the next one, and the first cell of its helper list is opened.
        // The three buttons that would change a card are out of reach, yet the model can be viewed
        // and the helper still taken into battle.
        using var play = Play.Start(server => server.Story(9));
        play.OpenEpisodes("10").TapEpisode("10").Tap("GoBattleBtn").Tap("Cell0/CardItemCell").Wait(0.5f).Look("details-helper");
        Assert.DoesNotContain(["lockBtn", "saleBtn", "mergeBtn"], play.CanTap);
        play.Tap("modelBtn").Find<MonsterModelGesture>();
        play.Back().TakeHelper().Find<BattleStartAnim>();
    }

    [Fact]
    public void The_model_gets_dizzy_walks_off_when_poked_too_often_and_comes_closer()
    {
        using var play = Start(Dragon);
        Open(play, Dragon);
        var model = play.Tap("modelBtn").Find<MonsterModelGesture>();
        play.Wait(0.5f).Look("model").Swipe("ClickArea", 150, 0).Wait(0.3f).Look("model-turned");
        // The swipe of 150 only turns the model. Each of the 90 frames is checked, since a look at
        // the last one alone would miss a short stun.
        for (int frame = 0; frame < 90; frame++)
            Assert.Equal(MonsterAnimationState.Idle, play.Step().Find<MonsterModelGesture>().currentstate);

        // The much wider drag in Spin does stun the model, which then has to recover to Idle by
        // itself.
        Spin(play, model).Wait(0.4f).Look("model-dizzy").Until(() => model.currentstate == MonsterAnimationState.Idle);

        // Ten pokes must leave the model clickable. The condition of the Until below is itself a
        // tap, so it goes on poking at every check until the model walks off; canClick turning
        // true again marks its return.
        for (int poke = 0; poke < 10; poke++) Assert.True(play.Tap("ClickArea").Find<MonsterModelGesture>().canClick());
        play.Until(() => play.Tap("ClickArea").Find<MonsterModelGesture>().moveState == MoveState.MoveOut, seconds: 60);
        play.Wait(0.1f).Look("model-leaving").Until(model.canClick);

        // A hold brings the model close, and while it is close modelBtn can't be tapped. The order
        // is therefore fixed: zoom back to normal size first, then leave for the card.
        play.Hold("ClickArea").Until(model.canClick).Wait(1.5f).Look("model-close");
        Assert.False(model.isNormalSize || play.CanTap("modelBtn"));
        play.Tap("ZoomInBtn").Until(() => model.isNormalSize).Tap("modelBtn")
            .Until(() => play.CanTap("modelBtn") && play.CanTap("CardHolder"));
    }

    [Fact]
    public void A_model_that_fails_to_download_leaves_the_view_working_and_comes_at_the_next_try()
    {
        // Declared before play and so disposed after it: the folder stays for as long as the game
        // may download from it.
        using var served = new ServedCopy();
        using var play = Start(Downloaded, content: served.Folder);
        string bundle = served.PathOfBundle($"{AssetBundleHelper.GetMonsterNeedDownloadList([Downloaded]).Single().asset}");
        // Moved aside and not deleted, so that the same bundle can be put back for the second try.
        // It is gone before the model is first asked for.
        File.Move(bundle, bundle + ".away");

        Open(play, Downloaded);
        play.Tap("modelBtn").Find<CircleLoadingUI>();
        play.Wait(0.15f).Look("model-loading").UntilSees("got lost", 60).Wait(0.5f).Look("model-lost");
        Assert.False(play.Shows<CircleLoadingUI>());

        File.Move(bundle + ".away", bundle);
        // modelBtn switches between card and model: the first tap leaves the empty model side, the
        // second enters it again and starts a new download. The spin shows that the late model
        // takes input like any other.
        var model = play.Tap("modelBtn").Tap("modelBtn").Find<MonsterModelGesture>();
        Spin(play.Wait(0.5f).Look("model-downloaded"), model);
    }

    [Fact]
    public void A_saver_has_no_skill_page_and_no_model_and_celebrates_on_the_right_page()
    {
        using var play = Start(Saver);
        var details = Open(play, Saver);
        // The reward is handed over while the info panel is still open, and the celebration is
        // looked at once it is closed. Besides the page number, the page's own text must be in
        // sight.
        details.DoAbilityRewardAnimation(BattleReward.Create("5202", 1, RewardType.Ability));
        play.Tap("closeInfoBtn").Wait(0.9f).Look("celebration").Wait(1).Look("celebrated");
        Assert.Equal(1, details.SkillSnap.currentScreen);
        Assert.True(play.Sees(Page(details).SnapDesc));

        // A saver gets a notice where others have a model. The second tap returns to the card,
        // where the slot button can't be tapped either.
        play.Tap("modelBtn").UntilSees("behind the scenes").Wait(0.5f).Look("model-saver").Tap("modelBtn").Wait(1);
        Assert.False(play.CanTap("teamBtn"));
    }

    [Fact]
    public void An_ability_is_awake_even_when_the_view_closes_before_it_celebrates()
    {
        using var play = Start(Saver);
        // The view is closed straight after the celebration is requested. The ability has to be
        // recorded as open all the same, so that must not hang on the animation running to its
        // end.
        Open(play, Saver).DoAbilityRewardAnimation(BattleReward.Create("5202", 1, RewardType.Ability));
        play.Back().Wait(1);
        Assert.True(MonsterCache.Instance.IsAbilityStoryOpen("5202"));
    }

    [Fact]
    public void Side_stories_follow_the_abilities_and_open_one_after_another()
    {
        using var play = Play.Start();
        var details = Open(play, "13");
        Assert.False(play.CanTap("saleBtn"));
        // The pages have a fixed order: two taps reach a locked ability, a third the first side
        // story, which is open, and a fourth the next story, locked by the one before it.
        play.Tap("closeInfoBtn").Tap("NextButton").Tap("NextButton").UntilSees("Awakens in the side story").Wait(1).Look("details-ability-locked");
        play.Tap("NextButton").Wait(1).Look("details-story");
        Assert.False(Page(details).SubSectionModel!.IsLocked);
        play.Tap("NextButton").Wait(1).Look("details-story-locked");
        Assert.True(Page(details).SubSectionModel!.LockedByLast);

        // One page back lies the open story. Entering it must close the details, or they would
        // stay on top of the story's screen.
        play.Tap("PrevButton").Tap("SubProgressPart").Find<SubSectionScreen>();
        Assert.False(play.Shows<MonsterDetailsView>());
    }

    [Fact]
    public void The_side_story_of_an_episodes_prize_can_be_entered_at_once()
    {
        using var play = Play.Start(server =>
        {
            server.Story(81);
            server.Level(60);
            server.Monster("29");
            // Monster adds a card and returns its id, so this fills the first party with four new
            // cards of level 99, strong enough for the battle of episode 82.
            server.Edit(player => player.Parties[0] = [.. "3 7 18 22".Split(' ').Select(kind => server.Monster(kind, 99))]);
        });
        // Playing on stops when the prize opens the details. The loop then turns pages until one
        // has a side story, whatever its position; were there none, it would not end.
        play.OpenEpisodes("82").StartEpisode("82").PlayOn(play.Shows<MonsterDetailsView>);
        while (Page(play.Wait(1).Find<MonsterDetailsView>()).SubSectionModel == null) play.Tap("NextButton");

        play.Tap("SubProgressPart").Wait(4);
        // The home button must be tappable too, as the screen could show while something still
        // covers it. Going on to episode 83 proves that the main story is not stuck behind the
        // detour.
        Assert.True(play.Shows<SubSectionScreen>() && play.CanTap("homeBtn"));
        play.Back().OpenEpisodes("83").TapEpisode("83").Find<NewSelectTeamScreen>();
    }

    /// <summary>
    /// The two rows cover different conditions: the text for kind 14 speaks of a level, the one for
    /// 15 names Boxhop. In both the side story is three pages after the first.
    /// </summary>
    [Theory]
    [InlineData("14", "level")]
    [InlineData("15", "Boxhop")]
    public void A_locked_side_story_says_what_opens_it_and_leads_nowhere(string kind, string condition)
    {
        using var play = Play.Start();
        var details = Open(play, kind);
        play.Tap("closeInfoBtn").Tap("NextButton").Tap("NextButton").Tap("NextButton").Wait(1).Look($"details-story-{kind}");
        Assert.Contains(condition, ((MonsterDetailsSkillItemRender)details.SkillSnap.GetFrontItemRender()).SubDesc.text);
        Assert.True(play.Tap("SkillSnap").Wait(1).Shows<MonsterDetailsView>());
    }

    [Fact]
    public void A_model_stands_before_the_canvas_for_as_long_as_its_owner_lives()
    {
        using var play = Play.Start();
        var owner = new SceneObject("Owner").Add<Monster3DUI>();
        // Counted ahead of SetData, which brings the model in, so that models already on the home
        // screen don't matter: the count must go up by one and come back to this.
        int before = play.All<Model>().Count;
        owner.SetData(MonsterCache.Get("1")!);
        Assert.Equal(before + 1, play.Wait(0.5f).Look("model-on-home").All<Model>().Count);

        // Just the owner's node is destroyed. The model must go with it, and the camera must no
        // longer draw above the canvas.
        owner.Node.Destroy();
        Assert.Equal((before, false), (play.Step(2).All<Model>().Count, SceneManager.Instance.MainCamera.AboveCanvas));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void On_the_battle_stage_a_monster_shows_its_moves_alone_or_on_a_dummy(bool modelOnly)
    {
        using var play = Play.Start();
        var view = SceneObjectHelper.CreateUI<Monster3DView>("UI/Monster/Show/Monster3DView", SceneManager.Instance.tipsLayer)!;
        view.monsterData = MonsterCache.Get("2")!;
        view.ShowModelOnly = modelOnly;
        // Single holds in both modes: the left side has the shown monster alone, so a dummy is not
        // to be looked for in LeftMonsters.
        var moves = play.Wait(3).Look($"stage-{modelOnly}").Find<MonsterManager>().LeftMonsters.Values.Single().MonsterAnim;
        play.Until(() => moves.CurrentAnimState == MonsterAnimationState.Idle);
        play.Tap("sklBtn").Until(() => moves.CurrentAnimState == MonsterAnimationState.SpecialAttack).Wait(0.8f)
            .Look($"stage-{modelOnly}-skill");
        // Idle is awaited between the moves, so that the attack seen next comes from its own
        // button.
        play.Until(() => moves.CurrentAnimState == MonsterAnimationState.Idle);
        play.Tap("atkBtn").Until(() => moves.CurrentAnimState == MonsterAnimationState.Attack);

        // Removing the view must also take down the battle it set up for its stage.
        view.Remove();
        Assert.False(play.Wait(1).Shows<BattleManager>());
    }

    [Fact]
    public void The_model_faints_at_the_question_of_a_sale_and_the_sold_monster_leaves_the_list()
    {
        using var play = Start(Dragon);
        int coins = Player.Instance.Wallet.Coin;
        Open(play, Dragon);
        var model = play.Tap("modelBtn").Find<MonsterModelGesture>();
        // The question alone makes the model faint; nothing is sold yet, and cancelling has to
        // bring it back to where it can be clicked.
        play.Tap("saleBtn").Wait(5).Look("details-sale");
        Assert.Equal(DeathState.Death, model.deathState);
        play.Tap("CancelBtn").Until(model.canClick);

        play.Tap("saleBtn").Tap("ConfirmBtn").Until(() => !play.Shows<MonsterDetailsView>());
        // Magas share the list with monsters. This one is opened by a tap, where Open uses a hold,
        // and is sold the same way.
        var maga = play.Wait(0.5f).All<MonstersSelectItemRender>().First(cell => cell.Model!.IsMaga());
        play.Tap(maga.Node).Wait(0.5f).Look("details-maga").Tap("saleBtn").Tap("ConfirmBtn").Wait(1);

        Assert.True(Player.Instance.Wallet.Coin > coins);
        Assert.Equal(play.Account.Wallet[Currency.Coin], Player.Instance.Wallet.Coin);
        // The list must have dropped both sold entries, as its length is compared with the places
        // used on the server.
        Assert.Equal(Bags.Used(play.Account), play.Find<MonstersSelectView>().Listed.Count);
        Assert.True(play.Sees("My monsters"));
    }

    [Fact]
    public void The_slot_panel_opens_even_from_the_model_and_merging_starts_with_this_monster()
    {
        // Runs after Start has added the dragon, so card 4 exists and goes from level 24 to 80.
        using var play = Start(Dragon, server => server.MonsterLevel("4", 80));
        Open(play, Dragon);
        play.Tap("modelBtn").Find<MonsterModelGesture>();
        play.Tap("teamBtn").Wait(1).Look("details-slots").Find<MonsterSlotsView>();
        // Closing the slot panel leads to the card, even though it was opened from the model.
        play.Tap("teamBtn").Until(() => play.CanTap("CardHolder") && play.CanTap("cardInfoBtn"));

        play.Tap("mergeBtn").Wait(1).Find<MonsterMergeScreen>();
        Assert.True(play.Sees(MonsterCache.Get("4")!.Config.NameStr));
    }

    /// <summary>
    /// The monster is added before more runs, so that more can refer to its card.
    /// </summary>
    static Play Start(string kind, Action<ServerConsole>? more = null, string? content = null) => Play.Start(server =>
    {
        server.Monster(kind, level: 24);
        more?.Invoke(server);
    }, content: content);

    /// <summary>
    /// Needs a screen with the More button. The account must own the kind, or First throws; with
    /// several of a kind the first cell is taken.
    /// </summary>
    static MonsterDetailsView Open(Play play, string kind)
    {
        var cell = play.OpenMyMonsters().All<MonstersSelectItemRender>().First(cell => cell.Model!.DescId == kind);
        return play.Hold(cell.Node).Wait(0.5f).Find<MonsterDetailsView>();
    }

    /// <summary>
    /// Call it again after each turn of the pages: an earlier result still describes the page that
    /// was in front then.
    /// </summary>
    static SkillSnapModel Page(MonsterDetailsView details) => (SkillSnapModel)details.SkillSnap.GetFrontItemRender().data!;

    /// <summary>
    /// Needs the model in view, and returns only when it is stunned.
    /// </summary>
    static Play Spin(Play play, MonsterModelGesture model) =>
        play.Drag(new(-280, 100), new(560, 0), 0.1f).Until(() => model.currentstate == MonsterAnimationState.Stun);
}
