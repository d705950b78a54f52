/*
 * Plays the merge screen's three tabs through taps, then compares what is shown with the client's
 * caches and the server's account. Most tests begin in Open, which stocks the account on the
 * server, starts the game and enters the monster menu. The tests then pick a target and materials
 * with the helpers of MergeTaps, confirm the warnings and follow or skip the ceremony. Each test
 * holds its own Play and disposes of it at the end. AssertSameCollection closes many of them,
 * because a ceremony can look right while client and server disagree.
 */
using Pembra.Bench;
using Pembra.Server;

namespace Pembra.Tests;

/// <summary>Cards 1 to 3 are the team; the others stand in <see cref="MergeStates.FillLarder"/>.</summary>
public class MergeJourney
{
    /// <summary>
    /// The first three are ids of single cards, which differ from the kind numbers in DescId: card
    /// 12 is of kind 2. The last is the text that tells the tests a ceremony has come to its end.
    /// </summary>
    const string Knight = "1", Twin = "4", Dragon = "12", Continue = "Tap to continue";

    [Fact]
    public void Without_a_target_or_twins_the_button_says_what_it_did_not_find()
    {
        // Starts without the larder, unlike Open, so that the search for twins comes back empty.
        using var play = Play.Start();
        play.Tap("monsterBtn").Tap("Find twins").UntilSees("No twins to spare");

        // Feeds the 30011 cards away first, since the next message needs a pick that finds no
        // magatama.
        Assert.True(play.MergeSpares(Knight, monster => monster.DescId == "30011"));
        play.Tap("Auto pick").UntilSees("No magatamas of its attribute").Wait(0.5f).Look("merge-no-maga");
        play.Tap("MagaTab").ChooseTarget(MonsterCache.Instance.MagatamasList[0].Id).Tap("Auto pick").UntilSees("need five").Wait(0.5f);
        play.Look("merge-no-maga-set");
        play.Console.MonsterLevel("2", 50);
        play.Restart().Tap("monsterBtn").ChooseTarget("2").Tap("Auto pick").UntilSees("go to waste").Wait(0.5f).Look("merge-maga-wasted");
    }

    [Fact]
    public void Ten_materials_raise_a_monster_break_its_limit_and_open_its_ability()
    {
        // The larder holds enough for a full table of ten, and the predicate keeps Dragon off it.
        using var play = Open();
        Assert.True(play.Look("merge-empty").ChooseTarget(Knight).ChooseMaterials(monster => monster.Id != Dragon));
        var screen = play.Wait(1).Look("merge-preview").Find<MonsterMergeScreen>();
        Assert.Equal((10, "X1"), (screen.EnhanceArea.FilledCells.Count(), screen.ExceedTxt.text));
        // The price and the promised level have to be read before the merge, as they are compared
        // with the wallet and the card afterwards.
        int coinsLeft = Player.Instance.Wallet.Coin - int.Parse(screen.EnhanceArea.CostTxt.text);
        int previewed = int.Parse(screen.LevelUpTxt.text);

        // Backing out at the warning must cost nothing, so all twelve cards are still on the
        // server.
        play.Tap("MergeBtn").UntilSees("gone for good").Wait(0.5f).Look("merge-warning").Tap("CancelBtn");
        Assert.Equal(12, play.Account.Cards.Count);

        var result = play.Tap("MergeBtn").AgreeToMerge().Wait(1.8f).Look("merge-ceremony").Find<MergeResultScreen>();
        var card = play.Step().Find<MonsterHDItemRender>();
        play.UntilSees("Skill:");
        // Waits for each number in turn, so the label has to count up without leaving one out:
        // with a preview of 7 it must show 5, 6 and 7.
        for (int level = 5; level <= previewed; level++) play.Until(() => card.LevelTxt.text == $"{level}");
        Assert.False(play.Sees("Skill:"));
        play.Look("merge-level-up").UntilSees("twice as brave").Wait(1.3f).Look("merge-limit-break");
        play.UntilSees(Continue).Look("merge-ability");
        Assert.True(result.SkillSnap.GetFrontItemRender().data is SkillSnapModel { IsAbility: true, IsAbilitySkillLocked: false });

        // Keeps the figures the ceremony ended on. After the restart they are compared with values
        // worked out from freshly loaded data, which shows that the animation told the truth.
        var shown = (card.LevelTxt.text, card.AttackTxt.text, card.HpTxt.text);
        play.TapAt(default).Tap("MagaTab").Tap("EnhanceTab").Tap("HistoryBtn").Wait(0.5f).Look("merge-history");
        play.Tap("Cell0").UntilSees($"LV{previewed}");
        Assert.Equal(coinsLeft, Player.Instance.Wallet.Coin);
        play.AssertSameCollection();
        // The first comparison checks what the client updated by itself, the second what it loads
        // anew from the server.
        play.Restart().AssertSameCollection();
        var knight = MonsterCache.Get(Knight)!;
        Assert.Equal(shown, ($"{knight.Level}", Numbers.Amount((int)knight.SimAttack), Numbers.Amount((int)knight.SimHP)));
        Assert.Equal((previewed, 1, 11), (knight.Level, knight.GetExceedTime(), MonsterCache.Count));
    }

    [Fact]
    public void Five_magas_become_one_and_a_card_is_split_in_two()
    {
        using var play = Open();
        // The first tap on the button fills the table and the tap on Material3 takes one out
        // again, which leaves 3 of 4 and a button that refuses. The target is the fifth magatama.
        play.Tap("MagaTab").Tap("MagaMergeBtn").Tap("Material3").UntilSees("3/4");
        Assert.False(play.CanTap("MagaMergeBtn"));
        play.Tap("Material3").Tap("Cell4").Tap("OkBtn").Wait(0.5f).Look("maga-preview");
        play.Tap("MagaMergeBtn").UntilSees(Continue).Look("maga-done").TapAt(default).UntilSees("Pick a magatama");
        // Compares the whole dictionary, so a wrong count of some other kind fails too.
        Assert.Equal(new() { ["30011"] = 1, ["30021"] = 1, ["30031"] = 2, ["30012"] = 1 }, play.Account.Magas);

        play.Tap("UnmergeTab").ChooseTarget(Dragon).UntilSees("58 → 55").Wait(0.5f).Look("unmerge-preview");
        play.Tap("UnmergeBtn").UntilSees(Continue).Wait(0.3f).Look("unmerge-done").Back().UntilSees("55 → 50");
        // Looks the cards up by kind, because the new half has an id the test doesn't know.
        var dragons = MonsterCache.Instance.GetMonsterCount(GameConfig.GetMonster("2")!);
        // The split card falls from 58 to 55 and still has one limit break, while the new one
        // begins at level 1 with none.
        Assert.Equal([(55, 1), (1, 0)], dragons.Select(card => (card.Level, card.GetExceedTime())));
        Assert.Equal(2, Player.Instance.Wallet.GoldApple);
        play.AssertSameCollection();
    }

    [Fact]
    public void A_merge_can_be_skipped_at_every_step()
    {
        // Seven rounds of two magas need 14, so twenty more than the larder holds are enough.
        using var play = Open(server => server.Give("monster_30011[20]"));
        play.ChooseTarget(Knight);
        // The first number is the wait in seconds before the ceremony is skipped, the second the
        // wait on the result screen before that is skipped. The pairs run from at once to long
        // after everything has ended.
        foreach (var (ceremony, show) in ((float, float)[])[(0, 0), (0.4f, 0.5f), (0.75f, 0.9f), (1, 1.15f), (1.8f, 1.6f), (2.3f, 4), (9, 9)])
        {
            // Lets two magas through per round. The count goes down only for magas, as the check
            // before it stops the others. ChooseMaterials runs the predicate once over the list
            // and stores the outcome, which a counting predicate depends on.
            int left = 2;
            play.ChooseMaterials(monster => monster.IsMaga() && left-- > 0);
            play.Tap("MergeBtn").AgreeToMerge().Wait(ceremony);
            // After a long wait the button may be gone already. Otherwise back and a tap follow
            // each other at once, so the skip is asked for twice.
            if (play.CanTap("SkipBtn")) play.Back().TapAt(default);
            // The short limit demands that the result screen follows promptly, whichever moment
            // was chosen.
            play.Until(play.Shows<MergeResultScreen>, seconds: 0.2f).Wait(show);
            if (!play.Sees(Continue)) play.TapAt(default).Back();

            var card = play.UntilSees(Continue, seconds: 3).Find<MonsterHDItemRender>();
            // A skipped animation must still leave the final level on the card, not one it was
            // counting through.
            Assert.Equal($"{MonsterCache.Get(Knight)!.Level}", card.LevelTxt.text);
            play.Back().Wait(3);
            // Both buttons must answer again, so no lock or overlay of the ceremony has stayed
            // behind.
            Assert.True(play.CanTap("MergeBtn") && play.CanTap("homeBtn"));
        }
        play.AssertSameCollection();
    }

    [Theory]
    [InlineData("MagaTab")]
    [InlineData("UnmergeTab")]
    public void The_other_two_ceremonies_end_alike_wherever_they_are_skipped(string tab)
    {
        // Each moment is one round and uses up five magatamas or one dragon. That makes 30
        // magatamas for six rounds, and the list below gets one dragon per moment.
        float[] moments = [0, 0.5f, 0.75f, 1.4f, 1.82f, 2.1f];
        List<string> dragons = [];
        using var play = Open(server =>
        {
            server.Give("monster_30011[30];gApple[9]");
            dragons.AddRange(moments.Select(_ => server.Monster("2", level: 55)));
        });
        play.Tap(tab);
        foreach (var (index, moment) in moments.Index())
        {
            // The first tap on the button fills the empty table and the second starts the merge. A
            // split needs a fresh dragon each time, since the last one has dropped to level 50.
            if (tab == "MagaTab") play.Tap("MagaMergeBtn").Tap("MagaMergeBtn");
            else play.ChooseTarget(dragons[index]).Tap("UnmergeBtn");
            play.AgreeToMerge().Wait(moment).TapAt(default).Back().UntilSees(Continue, seconds: 0.5f).Wait(2);

            // Positions are rounded, because a finished movement may stop a fraction beside its
            // goal.
            var cards = play.All<MonsterSDItemRender3>()
                .Select(card => (card.Model!.Rarity, card.Model.Level, X: MathF.Round(card.Node.Position.X)));
            // Sorted from left to right: one magatama in the middle, or the old card at -150 and
            // the new one at 150.
            Assert.Equal(tab == "MagaTab" ? [(2, 1, 0)] : [(4, 50, -150), (4, 1, 150)], cards.OrderBy(card => card.X));
            Assert.True(play.TapAt(default).CanTap("homeBtn"));
        }
        play.AssertSameCollection();
    }

    [Fact]
    public void A_big_success_brings_more_and_leaves_the_other_tabs_alone()
    {
        using var play = Open(server => server.Give("monster_30011[60]"));
        // An empty result without a big success lets the loop begin.
        MergeResultModel result = new();
        play.ChooseTarget(Knight);
        while (result.bigSucess == 0)
        {
            int left = 1;
            // Ends the loop with a failure once the magas run out, since a big success is a matter
            // of luck and the loop has no other limit.
            Assert.True(play.ChooseMaterials(monster => monster.IsMaga() && left-- > 0));
            result = play.Tap("MergeBtn").AgreeToMerge().Tap("SkipBtn").Wait(1.2f).Find<MergeResultScreen>().Model;
            if (result.bigSucess > 0) play.Look("merge-big-success");
            play.Back().UntilSees(Continue).Back();
        }
        Assert.True(result.finalExp > result.newExp);

        // The split comes after a big success on the same screen and must show just its own two
        // cards, of levels 1 and 55.
        play.Tap("UnmergeTab").ChooseTarget(Dragon).Tap("UnmergeBtn").UntilSees(Continue);
        Assert.Equal([1, 55], play.All<MonsterSDItemRender3>().Select(card => card.Model!.Level).Order());
        play.AssertSameCollection();
    }

    [Fact]
    public void What_one_tab_uses_up_is_gone_from_the_others()
    {
        using var play = Open();
        // Dragon becomes the target of one tab and magatamas fill another, so the merge that
        // follows uses up what both have on display. Each must then fall back to its opening
        // prompt.
        play.Tap("UnmergeTab").ChooseTarget(Dragon).Tap("MagaTab").Tap("MagaMergeBtn").UntilSees("melt into one").Tap("EnhanceTab");
        Assert.True(play.MergeSpares(Knight, monster => monster.Id == Dragon || monster.IsMaga()));
        play.Tap("UnmergeTab").UntilSees("Pick a monster to split").Tap("MagaTab").UntilSees("Pick a magatama");
    }

    [Fact]
    public void An_unmerge_says_what_stands_in_its_way()
    {
        using var play = Open(server => server.Edit(player =>
        {
            server.MonsterLevel(Knight, 50);
            server.MonsterLevel(Twin, 50);
            // Monster returns the id of the new card, which serves as the key here. Its slot holds
            // Twin, and that is what stops Twin from being split.
            player.Cards[server.Monster("3", level: 70)].Entanglements = [Twin];
            player.Wallet[Currency.GoldApple] = 0;
        }));
        play.Tap("UnmergeTab").Wait(0.3f).Look("unmerge-empty").ChooseTarget(Twin).Tap("UnmergeBtn");
        play.UntilSees($"{GameConfig.GetMonster("3")!.NameStr}'s slot").Wait(0.5f).Look("unmerge-refused").Tap("OK").Wait(0.5f);
        // The golden apples are at zero from the start, yet Twin was refused for the slot, so the
        // slot is checked before the price.
        play.ChooseTarget(Knight).Tap("UnmergeBtn").UntilSees("Not enough golden apples").Tap("OK");

        play.Tap("EnhanceTab").ChooseTarget(Knight).ChooseMaterials(monster => monster.Id == Twin);
        play.Tap("MergeBtn").Wait(0.5f).Look("merge-slot-warning").AgreeToMerge();
        // As a material Twin may go after a warning. Both sides are checked for leftovers: the
        // slots on the server and the flags in the client.
        Assert.DoesNotContain(play.Account.Cards.Values, card => card.Entanglements!.Contains(Twin));
        Assert.DoesNotContain(MonsterCache.Instance.MonstersList, card => card.HasSlotFlag);
    }

    [Theory]
    [InlineData("unmerge_pvp_team_error_label", 60)]
    [InlineData("unmerge_entangle_error_label", 70)]
    [InlineData("RPCError_11101", 55)]
    public void An_unmerge_keeps_a_PvP_member_and_an_owner_of_slots_old_enough_and_needs_room(string notice, int level)
    {
        string card = "";
        using var play = Open(server => server.Edit(player =>
        {
            // The level selects the obstacle: 60 joins a PvP party, 70 owns a slot and 55 has
            // neither.
            card = server.Monster("2", level);
            if (level == 60) player.PvpParties[0] = [card];
            if (level == 70) player.Cards[card].Entanglements = [Dragon];
            // Fills the bag to the brim after the new card has been counted. It is full in all
            // three cases, so the first two messages also show that their checks come before the
            // one for room.
            server.Give($"monster_30011[{player.BagCapacity - Bags.Used(player)}]");
        }));
        play.Tap("UnmergeTab").ChooseTarget(card).Tap("UnmergeBtn").UntilSees(LocManager.DialogString(notice));
        play.Wait(0.5f).Look($"unmerge-refused-{level}").Tap("OK").Wait(0.5f).AssertSameCollection();
        Assert.Equal(level, MonsterCache.Get(card)!.Level);
        play.Back().Find<HomeScreen>();
    }

    [Fact]
    public void A_failed_call_keeps_the_choice_and_gives_the_back_key_back()
    {
        using var play = Open();
        int coins = Player.Instance.Wallet.Coin;
        // Arms the failure for the merge call alone, so that other calls in between don't use it
        // up.
        play.Console.FailNextCall(GameErrorCodes.SacrificedMonsterInTeam, "card.merge");
        play.Tap("MergeBtn").Tap("MergeBtn").Tap("OkBtn").UntilSees("locked or busy").Wait(0.5f).Look("merge-failed");
        play.Tap("OK").Wait(0.5f);

        // Single also fails when the table has been emptied or has gained a card.
        Assert.Equal(Twin, play.Find<MonsterMergeScreen>().EnhanceArea.FilledCells.Single().Model!.Id);
        Assert.Equal((coins, 0), (Player.Instance.Wallet.Coin, MonsterCache.Get(Knight)!.GetExceedTime()));
        play.Back().Until(() => Game.Instance.CurrentState == GameState.GAME_HOME);
    }

    [Fact]
    public void The_last_limit_break_leads_to_the_top_and_off_the_screen()
    {
        using var play = Open(server =>
        {
            server.MonsterLevel(Knight, 55);
            server.Give("monster_30015[2];monster_30053[1];coin[9000]");
        });
        // Puts plain food before a monster at its level limit, which brings a warning. The merge
        // that follows adds the cards that break the limit.
        play.ChooseTarget(Knight).ChooseMaterials(monster => monster.DescId == "30015");
        play.Tap("MergeBtn").UntilSees("another crumb").Wait(0.5f).Look("merge-at-limit").Tap("Cancel");

        play.ChooseMaterials(monster => monster.Config.IsExceedCard());
        var card = play.Tap("MergeBtn").AgreeToMerge().Find<MonsterHDItemRender>();
        // Nothing is skipped here, so the full ceremony needs a longer limit.
        play.UntilSees(Continue, seconds: 15).Look("merge-full-rank");
        Assert.True(card.MaxLevelImg.Node.IsActive);
        Assert.Equal(Numbers.Amount((int)MonsterCache.Get(Knight)!.SimAttack), card.AttackTxt.text);

        play.Tap("BackBtn").UntilSees("Who's hungry").Tap("UnmergeTab").ChooseTarget(Knight).UntilSees("Twins left inside: 3");
        play.AssertSameCollection();
    }

    [Fact]
    public void Materials_that_cost_too_much_stay_in_the_picker()
    {
        using var play = Open(server => server.Give("monster_30015[5]"));
        play.ChooseTarget(Knight).Tap("Material0");
        // Taps the cells directly, because ChooseMaterials leaves out cards the wallet can't pay
        // for and would never reach the refusal.
        foreach (int index in (int[])[1, 2, 3, 4, 5]) play.Tap($"Cell{index}");
        play.Tap("OkBtn").UntilSees("Not enough coins").Wait(0.5f).Look("merge-no-coins").Back();
        Assert.True(play.Shows<MaterialsSelectScreen>());
    }

    [Fact]
    public void A_material_that_is_locked_in_its_details_leaves_the_table()
    {
        using var play = Open();
        // The first tap fills the table, and holding a material opens its details, where it can be
        // locked.
        play.Tap("MergeBtn").Hold("Material0").Tap("lockBtn").Wait(1).Back().Wait(1);
        Assert.Empty(play.Find<MonsterMergeScreen>().EnhanceArea.FilledCells);

        play.Tap("MagaTab").OpenMyMonsters().Tap("Cell0").Tap("mergeBtn").UntilSees("LV58");
        Assert.True(play.Wait(0.5f).CanTap("homeBtn"));
    }

    [Fact]
    public void A_monster_that_is_locked_in_the_target_picker_can_still_be_the_target()
    {
        using var play = Open();
        play.Tap("TargetCell").Hold("Cell0").Tap("lockBtn").Wait(1).Back().Wait(1);
        // Finds the card by its id among the locked ones, as it need not be in the first cell any
        // more.
        play.TapCard(play.Find<MonstersSelectView>(), MonsterCache.Get(MonsterCache.Instance.GetLockedMonsters().Last())!);
        Assert.False(play.Wait(0.5f).Shows<TargetSelectScreen>());
    }

    [Fact]
    public void A_monster_far_down_the_list_eats_all_that_is_spare()
    {
        string last = "";
        using var play = Open(server =>
        {
            CollectionStates.FillBag(server);
            // The card is added after the bag has been filled, which puts it deep in the list and
            // makes TapCard swipe to it.
            last = server.Monster("20017");
        });
        Assert.True(play.MergeSpares(last, monster => monster.Rarity <= 2));
        Assert.True(play.MergeSpares(last, monster => monster.Rarity <= 2));
        // A predicate that accepts nothing leaves no material to choose, so the helper goes back
        // and reports false.
        Assert.False(play.MergeSpares(last, _ => false));
        play.AssertSameCollection();
    }

    /// <summary>
    /// The larder is filled before prepare runs, so a test can change its cards, such as the level
    /// of Knight, as well as add to them.
    /// </summary>
    static Play Open(Action<ServerConsole>? prepare = null) => Play.Start(server =>
    {
        MergeStates.FillLarder(server);
        prepare?.Invoke(server);
    }).Tap("monsterBtn").Wait(0.5f);
}
