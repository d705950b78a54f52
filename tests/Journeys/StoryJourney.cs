/*
 * Plays the story through the buttons a player would tap and checks on the way what the lists
 * show, what the client holds and what the account records. A test usually begins in Start, which
 * sets the account to a finished episode and a card level before play opens. Calls on play are
 * chained in the order the player acts, and PlayOn runs the game on until its condition holds.
 * Listed and SideStories turn rows into ids, so one comparison covers content and order.
 * Player.Instance and GameConfig are the client's side, play.Account and play.Server the server's,
 * and several checks hold one against the other.
 */
using Pembra.Bench;
using Pembra.Server;

namespace Pembra.Tests;

public sealed class StoryJourney
{
    /// <summary>
    /// The client's count, read afresh at each use; a test that wants to compare must first save it
    /// in a local.
    /// </summary>
    static int Energy => Player.Instance.PlayerEnergyData.Available;

    [Fact]
    public void A_new_player_taps_from_home_through_a_battle_to_the_next_episode()
    {
        using var play = Play.Start();
        play.Tap("dramaBtn").Wait(0.6f).Look("story-01-chapters");
        Assert.Equal("1", Assert.Single(play.All<ChapterItemRender>()).ChapterConfig.DescId);
        play.Tap("Chapter 1").Settle().Look("story-02-sections").Tap("Section 2").Settle().Look("story-03-first-episode");
        Assert.Equal([9], Listed(play));

        play.PlayEpisode("9").Look("story-04-episodes").TapEpisode("10").Wait(0.6f).Look("story-05-team").Tap("GoBattleBtn");
        // Taken from the account before TakeHelper starts the battle, so the check below finds the
        // price of episode 10 gone exactly once from the client's count.
        int energy = play.Wait(0.6f).Look("story-06-helpers").Account.Energy.Count;
        play.TakeHelper().PlayOn(() => play.Shows<BattleStartAnim>()).Wait(3).Look("story-07-battle");
        Assert.Contains(MonsterManager.Instance.LeftMonsters.Values, unit => unit.Data is { IsHelperMonster: true, IsStrangerMonster: true });
        Assert.Equal(energy - GameConfig.MainEpisodeMap.findById("10")!.Energy, Energy);

        play.PlayOn(() => play.Shows<RewardClaimView>());
        // While the reward is still on screen the list must stay at 10 and 9; episode 11 may join
        // it after the claim view has closed and the rows have settled.
        Assert.Equal([10, 9], Listed(play));
        play.Wait(0.55f).Look("story-08-reward-flies").Wait(0.8f).Look("story-09-reward").PlayOn(() => !play.Shows<RewardClaimView>());
        play.Wait(0.25f).Look("story-10-stars").Wait(0.5f).Look("story-10-moving-in").Settle().Look("story-11-next-episode");
        Assert.Equal([11, 10, 9], Listed(play));
        // The lit stars in the cell must match the number the account holds for episode 10, and
        // its first reward must no longer be offered.
        Assert.Equal(play.Account.EpisodeStars[10], play.Cell("10")!.Stars.Count(star => star.Node.IsActive));
        Assert.Null(play.Cell("10")!.RewardGroup);

        play.Back().Settle().Back().Settle().Back().Find<HomeScreen>();
    }

    [Fact]
    public void Chapter_one_is_played_to_its_end_and_chapter_two_moves_in()
    {
        using var play = Start(lastEpisode: 11, cardLevel: 30);

        // Without a first reward the stars are on record before the list is filled; still only one episode may follow.
        // The back key waits for that, as taps do.
        play.OpenEpisodes("12").StartEpisode("12").Settle(() =>
        {
            if (LockScreenManager.Instance != null) play.Back();
        });
        // Finishing 12 opens 13 and nothing beyond it, with the newest on top.
        Assert.Equal([13, 12, 11, 10, 9], Listed(play));

        play.StartEpisode("13").PlayOn(() => play.Shows<SectionFinishedView>()).Wait(0.5f)
            .Look("story-12-section-spelling").TapAt(new(0, -300));
        // The tap above falls into the spelling and must not close the view, which is therefore
        // expected to be there still after another 1.5.
        Assert.True(play.Wait(1.5f).Look("story-13-section-finished").Shows<SectionFinishedView>());
        play.Settle().Look("story-14-next-section");
        Assert.Equal(["3", "2", "1"], play.All<SectionItemRender>().Select(cell => cell.SectionConfig.DescId));

        // A collection expression has no type of its own, so foreach needs the cast to string[].
        foreach (string episode in (string[])["14", "15", "16", "17"]) play.PlayEpisode(episode);
        play.Look("story-15-boss-ahead").StartEpisode("18").PlayOn(() => play.Shows<ChapterFinishedView>()).Wait(0.5f).TapAt(new(0, -300));
        Assert.True(play.Wait(1.4f).Look("story-16-chapter-finished").Shows<ChapterFinishedView>());
        using var store = new InStore();
        // The rating dialog must not push itself over the celebration, however long that stands;
        // the tap on the next line brings it.
        Assert.False(play.Wait(3).Shows<RateAppDialog>());
        play.TapAt(new(0, -300)).Wait(1.5f).Look("story-16-rating").Find<RateAppDialog>();
        play.Settle().Look("story-17-next-chapter");
        Assert.Equal(["2", "1"], play.All<ChapterItemRender>().Select(cell => cell.ChapterConfig.DescId));
        Assert.Equal(18, play.Account.LastEpisode);
    }

    [Theory]
    [InlineData("zh_CN", "通关", "完成"), InlineData("zh_TW", "過關", "完成"), InlineData("ja_JP", "クリア", "制覇"), InlineData("ko_KR", "클리어", "완료")]
    public void A_celebration_is_spelt_in_the_players_language(string locale, string section, string chapter)
    {
        // Joins the sprite names without their prefix, so images for 通, 关 and bang give "通关bang".
        // A letter without a sprite yields null, which Concat treats as empty.
        static string Spelt(Image[] letters) => string.Concat(letters.Select(letter => letter.Sprite?.Name.Replace("story-letter-", "")));
        try
        {
            Play.Locale = locale;
            using var play = Play.Start();
            Assert.Equal(section + "bang", Spelt(SectionFinishedView.OpenDialog("").CharImg));
            play.Wait(2).Look($"story-section-{locale}").TapAt(new(0, -300)).Wait(1);
            Assert.Equal(chapter + "bang", Spelt(ChapterFinishedView.OpenDialog(canShowAppRate: false, isTower: false).CharImg));
            play.Wait(2).Look($"story-chapter-{locale}");
        }
        finally
        {
            // Locale is static and would leak into the tests that follow. The play above is
            // disposed at the end of the try block, before this runs.
            Play.Locale = "en_US";
        }
    }

    [Fact]
    public void A_side_story_opens_by_its_condition_and_its_cell_turns_into_the_next()
    {
        // At card level 5 one side story meets its condition; raising the first party to level 30
        // below brings a second.
        using var play = Start(lastEpisode: 8, cardLevel: 5);
        play.Tap("dramaBtn").Tap("Side stories (1)").Settle();
        Assert.Equal(["1"], SideStories(play));

        foreach (string card in play.Account.Parties[0]) play.Console.MonsterLevel(card, 30);
        play.Restart().Tap("dramaBtn").Tap("Side stories (2)").Settle().Look("side-1-list");
        play.PlayEpisode("10001").Look("side-2-episodes").TapEpisode("10002").Wait(0.6f).Look("side-3-team");
        Assert.Equal($"{GameConfig.SubEpisodeMap.findById("10002")!.Energy}", play.Find<NewTeamsView>().TeamCostTxt.text);
        play.Back().Settle();
        play.PlayEpisode("10002").StartEpisode("10003").PlayOn(() => play.Shows<SectionFinishedView>()).Wait(2).Look("side-4-finished");
        play.PlayOn(() => play.Shows<StoryScreen>()).Find<RewardClaimView>();
        // The finished story 1 keeps its row while the reward is shown. Once that has settled,
        // story 2 stands in the same place, ahead of 3.
        Assert.Equal(["1", "3"], SideStories(play));
        play.Wait(1.4f).Look("side-5-reward").Settle().Wait(1).Look("side-6-next");
        Assert.Equal(["2", "3"], SideStories(play));

        // Inkwhisker has no second tale, so her row closes. Her ability follows from the story, also in a game that knew none.
        play.PlayEpisode("10007").PlayEpisode("10008");
        // Read between two plays of 10008, so what follows measures a replay. That must cost
        // nothing, and the check is "at least" because energy refills as time passes.
        int energy = Energy;
        play.PlayEpisode("10008");
        Assert.True(Energy >= energy);
        play.StartEpisode("10009").PlayOn(play.Shows<StoryScreen>).Find<RewardClaimView>();
        play.Wait(1.4f).Look("side-7-ability").PlayOn(play.Shows<MonsterDetailsView>).Wait(1.2f).Look("side-8-celebration");
        play.Wait(1).Look("side-9-learned").Settle().UntilSees("Side stories (1)");
        Assert.Equal(["2"], SideStories(play));
        Assert.Equal(play.Account.Wallet[Currency.Gold], Player.Instance.Wallet.Gold);

        // The number of a finished side story says nothing about the chapters.
        play.Tap("MainTab").Settle();
        Assert.Single(play.All<ChapterItemRender>());
        // After a restart the client has to know the learned ability from what was recorded, not
        // from the celebration it has just shown.
        play.Restart();
        Assert.True(MonsterCache.Instance.IsAbilityStoryOpen("1402"));
    }

    [Theory]
    [InlineData("coin[100]", false)]
    [InlineData("", true)]
    public void A_side_story_may_end_in_a_battle(string firstReward, bool isCelebrated)
    {
        using var served = new ServedCopy();    // gives the server tables that no other test shares
        using var play = Play.Start(server => server.Edit(player =>
        {
            // 10002 counts as the last finished episode of side section 1, which makes 10003 the
            // next to play.
            player.SubSections["1"] = 10002;
            foreach (string card in player.Parties[0]) server.MonsterLevel(card, 40);
        }), content: served.Folder);
        // Client and server read separate tables, so both are changed alike. The last episode
        // takes over the battle of 10002 and loses its drama, which leaves the fight as its
        // ending.
        foreach (var table in new[] { GameConfig.SubEpisodeMap, play.Server.Get<GameTables>().SubEpisodeMap })
        {
            var last = table.findById("10003")!;
            var battle = table.findById("10002")!;
            last.Type = battle.Type;
            last.BattleId = battle.BattleId;
            last.DramaId = "";
            last.RewardF = firstReward;
        }
        int gold = Player.Instance.Wallet.Gold;
        bool celebrated = false;
        // The condition is asked again and again while the game runs on, so it can also note a
        // celebration that has gone by the time the story screen returns.
        play.OpenEpisodes("10003").StartEpisode("10003").PlayOn(() =>
        {
            celebrated |= play.Shows<ChapterFinishedView>();
            return play.Shows<StoryScreen>();
        });
        play.Find<RewardClaimView>();
        Assert.Contains("2", SideStories(play.Settle()));
        // The celebration is due just in the row without a first reward, but gold must grow in
        // both, and the client's amount must equal the account's.
        Assert.Equal((isCelebrated, play.Account.Wallet[Currency.Gold]), (celebrated, Player.Instance.Wallet.Gold));
        Assert.True(Player.Instance.Wallet.Gold > gold);
    }

    [Fact]
    public void A_chapter_as_groups_holds_the_episodes_reached_newest_first()
    {
        using var play = Start(lastEpisode: 10, cardLevel: 5);
        var view = Template.FromText("""
            <ChapterGroupView anchor="fill" ItemPrefab="UI/Test/TestGroupItem">
              <Object name="ContentHolder" anchor="top" />
            </ChapterGroupView>
            """).Instantiate<ChapterGroupView>(SceneManager.Instance.tipsLayer);
        view.SetSectionConfigs(GameConfig.GetSectionConfigsByChapterId("1"));
        var groups = play.Step(3).All<GroupItemRender>();
        // With 10 finished, 11 is the newest reached, so the second group counts 3 episodes (11,
        // 10, 9) and leaves out 12 and 13 of the same section.
        Assert.Equal([8, 3, 1], groups.Select(group => group.subCount));
        Assert.Equal(["11", "10", "9"], ((SectionGroupViewModel)groups[1].data!).Episodes.Select(episode => episode.DescId));
    }

    [Fact]
    public void A_drama_that_did_not_open_is_not_recorded()
    {
        using var play = Start(lastEpisode: 38, cardLevel: 5, server => server.Energy(0));
        // Without energy episode 39 answers with a dialog. The finished 38 still leads to team
        // selection, and neither visit may mark 39 as seen.
        play.OpenEpisodes("39").TapEpisode("39").Find<BaseDialog>();
        play.Settle().TapEpisode("38").Find<NewSelectTeamScreen>();
        play.Back().Settle().Find<ChapterScreen>();
        Assert.False(Player.Instance.StoryData.IsEpisodeSeen("39", hard: false));
    }

    [Fact]
    public void The_tutorial_is_only_retold_and_shows_no_earlier_reward_again()
    {
        using var play = Start(lastEpisode: 8, cardLevel: 5);
        // Episode 9 is finished first, so that there is a recent reward which a retelling of 8 or
        // 3 could wrongly bring up again.
        play.PlayEpisode("9").OpenEpisodes("8").Look("story-tutorial-section");
        int energy = Energy;
        foreach (string episode in (string[])["8", "3"])
        {
            // Both conditions are needed, as the chapter screen may count as shown while a drama
            // lies over it. The wait then gives a late dialog time to appear before its absence is
            // checked.
            play.StartEpisode(episode).PlayOn(() => play.Shows<ChapterScreen>() && !play.Shows<DramaScreen>()).Wait(1.5f);
            Assert.False(play.Shows<BaseDialog>());
        }
        Assert.True(Energy >= energy);
        Assert.Null(play.Account.Battle);
    }

    [Fact]
    public void A_lost_battle_opens_nothing_and_a_mastered_one_can_count_three_times()
    {
        // Cards at level 1 lose episode 37, so it must remain the top row and stay unseen.
        using var play = Start(lastEpisode: 36, cardLevel: 1, server => server.Level(20));
        play.PlayEpisode("37");
        Assert.Equal(37, Listed(play)[0]);
        Assert.False(Player.Instance.StoryData.IsEpisodeSeen("37", hard: false));

        int energy = Energy, price = 3 * GameConfig.MainEpisodeMap.findById("10")!.Energy;
        play.OpenEpisodes("10").TapEpisode("10").Tap("MultiEnergyToggle").Tap("OK").Tap("GoBattleBtn").TakeHelper().Find<BattleStartAnim>();
        Assert.Equal(3, play.Account.Battle!.Times);
        // One point of energy may refill between the two readings, hence the price or one less.
        Assert.InRange(energy - Energy, price - 1, price);
    }

    [Fact]
    public void A_helper_is_taken_by_two_taps_that_no_scroll_comes_between()
    {
        using var play = Start(lastEpisode: 9, cardLevel: 12);
        play.OpenEpisodes("10").TapEpisode("10").Tap("GoBattleBtn").Wait(0.6f);
        var offered = play.Account.OfferedHelpers.Keys;
        Assert.False(play.CanTap("RefreshBtn"));
        play.Tap("RefreshBtn").Wait(0.6f);
        Assert.NotEqual(offered, play.Account.OfferedHelpers.Keys);

        // Cell0 and then Cell1 are two taps on different helpers, and the swipe undoes the pick.
        // The next tap on Cell1 picks again without starting a battle, and the one after that
        // takes the helper.
        play.Tap("Cell0/NameTxt").Tap("Cell1/NameTxt").Wait(0.3f).Look("story-helper-picked").Swipe("FriendAssistantList", 0, 60);
        play.Tap("Cell1/NameTxt").Wait(2);
        Assert.False(BattleManager.Exists);

        play.Console.FailNextCall(GameErrorCodes.NoEnoughItem, "story.startEpisode");
        int energy = Energy;
        play.Tap("Cell1/NameTxt").Find<GenericDialog>();
        play.Settle();
        // A refused start costs no energy and leaves no battle noted. The pick outlives it, so one
        // more tap is enough.
        Assert.Equal((energy, -1), (Energy, Player.Instance.LastPvEBattle));
        play.Tap("Cell1/NameTxt").Find<BattleStartAnim>();
    }

    [Fact]
    public void One_of_the_first_battles_skips_the_helper_but_not_the_energy()
    {
        using var play = Start(lastEpisode: 9, cardLevel: 5, server => server.Energy(0));
        // Gives episode 10 one of the early battles in the client's table. An hour later, with
        // energy refilled, GoBattleBtn leads straight into the battle and the account holds an
        // empty helper id.
        GameConfig.MainEpisodeMap.findById("10")!.BattleId = "4";
        play.OpenEpisodes("10").TapEpisode("10").Tap("GoBattleBtn").Find<BaseDialog>();
        Assert.False(BattleManager.Exists);

        play.Settle().SkipTime(TimeSpan.FromHours(1)).Tap("GoBattleBtn").Find<BattleStartAnim>();
        Assert.Equal("", play.Account.Battle!.HelperId);
    }

    [Fact]
    public void The_last_chapter_ends_with_a_drama_and_the_promise_of_more()
    {
        // Ids are text, in which "9" would sort after "10", so the highest is sought among the
        // parsed numbers.
        int last = GameTables.LoadBaked().MainEpisodeMap.allValue.Max(episode => int.Parse(episode.DescId));
        // 10003 ends the one side story open at card level 5, which is why the tab below counts 0.
        using var play = Start(last - 1, cardLevel: 5, server => server.Edit(player => player.SubSections["1"] = 10003));
        play.Settle().OpenEpisodes($"{last}").StartEpisode($"{last}");
        play.PlayOn(() => play.Shows<ChapterFinishedView>()).UntilSees("as far as the map goes");
        Assert.Contains(play.Settle().All<ChapterItemRender>(), cell => cell.ChapterConfig.DescId == "9");
        play.Tap("Side stories (0)").UntilSees("Nobody has a tale").Wait(0.5f).Look("side-none");
    }

    static Play Start(int lastEpisode, int cardLevel, Action<ServerConsole>? prepare = null) => Play.Start(server =>
    {
        // Story(11), for example, leaves 12 as the next episode. prepare runs last and can
        // therefore override the levels set here.
        server.Story(lastEpisode);
        foreach (string card in server.Account.Parties[0]) server.MonsterLevel(card, cardLevel);
        prepare?.Invoke(server);
    });

    /// <summary>
    /// Reads the table's data rather than its drawn cells, so rows scrolled out of view count too.
    /// The cast limits it to lists of main episodes.
    /// </summary>
    static List<int> Listed(Play play) =>
        play.Find<BaseChapterScreen>().EpisodeTable.getDataProvider().ConvertAll(row => int.Parse(((MainEpisodeConfig)row).DescId));

    /// <summary>
    /// A cell whose story is over can linger while its row closes; ItemRemoved keeps it out. The
    /// query is lazy and reads the cells when it is compared.
    /// </summary>
    static IEnumerable<string> SideStories(Play play) =>
        play.All<SubSectionItemRender>().Where(cell => !cell.Model.ItemRemoved).Select(cell => cell.Config.DescId);
}
