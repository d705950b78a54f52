/*
 * Fights wave battles through a running client and compares what the screens show with what the
 * server's account holds. Start prepares an account that stands just before the wanted episode. A
 * test then enters the battle, drives it by taps or by acting on units directly, and usually
 * leaves through TakeRewards after a win or AcceptDefeat after a loss. Both of these wait for the
 * battle to close, since client and account are compared only after that. Battle and Team read the
 * shared managers anew at each use, so they follow the battle that is running.
 */
using Pembra.Bench;
using Pembra.Server;

namespace Pembra.Tests;

public sealed class WaveBattleJourney
{
    /// <summary>
    /// The first three are episode ids, which Start parses as numbers; Feather is the id of the
    /// item that a revive uses up.
    /// </summary>
    const string Meadow = "12", WithDrama = "11", TooHard = "35", Feather = "4";

    /// <summary>
    /// Taken from the game's own tables, so the sums in the revive tests follow a change of price.
    /// </summary>
    static readonly int FeatherPrice = GameTables.LoadBaked().GoodsMap.findById("7")!.Price;

    static BattleManager Battle => BattleManager.Instance;
    static ICollection<MonsterComponent> Team => MonsterManager.Instance.LeftMonsters.Values;

    [Fact]
    public void Three_waves_lead_to_stars_rewards_and_back_to_the_chapter()
    {
        using var play = Start(Meadow, level: 6, server => server.Give("xp[60]"), seed: 3);
        var before = play.Account;
        play.OpenEpisodes(Meadow).StartEpisode(Meadow).Find<BattleStartAnim>();
        play.Wait(0.35f).Look("start").Wait(1).Look("walk-in").Tap("speedBtn").Wait(1).Look("wave-1").Tap("autoToggle");
        Assert.Equal([0, 124, 248, 496], play.All<MonsterUIController>().Select(card => card.Node.LocalX));
        // Gathers one x for each walk to a next wave. Three waves have two walks between them, so
        // the pattern below accepts exactly two values, the later one smaller.
        List<float> stretches = [];
        NotificationCenter.BattleRoadSwitch += (_, x) => stretches.Add(x);
        // A locked battle with no enemy left is the walk between two waves, which is the moment
        // this picture is meant to show.
        play.Until(() => Battle.BattleLocked && MonsterManager.Instance.RightMonsters.Count == 0, 60).Wait(0.6f).Look("wave-walk");
        play.UntilSees("02/03", 60).Wait(2).Look("wave-2").UntilSees("03/03", 60).Wait(2).Look("wave-3");
        Assert.True(stretches is [var second, var third] && third < second);

        play.Find<BattleLastKillAnim>(60);
        play.Wait(0.15f).Look("last-kill").Find<BattleWinAnim>();
        play.Wait(0.7f).Look("victory").UntilSees("a friend request?").Tap("OK");
        play.UntilSees("+66%").Wait(0.25f).Look("stars").Find<BattleEndView>();
        play.Wait(1).Look("coins").Wait(0.95f).Look("level-bar").UntilSees("Tap to continue").Look("cards");
        AssertAgreement(play); // the windows only show what the player owns by now

        TakeRewards(play).Look("after");
        Assert.True(play.Shows<ChapterScreen>());
        Assert.Equal(3, play.Account.EpisodeStars[12]);
        Assert.True(play.Account.Wallet[Currency.Coin] > before.Wallet[Currency.Coin]);
        AssertAgreement(play);
    }

    [Fact]
    public void A_pause_holds_the_clock_and_giving_up_counts_as_a_loss()
    {
        using var play = Start(Meadow, level: 5);
        play.Fight(Meadow).Wait(3).Tap("pauseToggle");
        // CurrentTime counts down. It must be the same after the pause and the question about
        // giving up, and fall again only after "Continue".
        float left = Battle.CurrentTime;
        play.Wait(2).Look("pause").Tap("Give up").Wait(0.5f).Look("give-up");
        Assert.Equal(left, Battle.CurrentTime);
        play.Tap("Continue").Wait(1).Until(() => Battle.CurrentTime < left);
        play.Tap("pauseToggle").Wait(0.5f).Back().Until(() => !Battle.IsBattleStop);

        // This sequence is due half a second later, but the battle is paused and given up before
        // that. It is checked only at the very end: it may come late, but it must not be lost.
        bool played = false;
        Game.Instance.Sequence().AppendPause(0.5f).OnComplete(() => played = true);
        play.Tap("autoToggle").Tap("pauseToggle").Tap("Give up").Tap("Give up").UntilSees("Not this time");
        // Adds up both sides, so any blow or healing during the five seconds behind the result
        // would change the sum.
        int Health() => MonsterManager.Instance.Monsters.Values.Sum(unit => unit.CurrentHP);
        int health = Health();
        play.Wait(5);
        Assert.Equal(health, Health());
        AcceptDefeat(play);
        Assert.True(played);
    }

    [Fact]
    public void At_the_top_level_the_result_promises_no_next_one()
    {
        using var play = Start(Meadow, level: 30, server => server.Give("xp[1000000]"));
        var result = play.Fight(Meadow).UntilWon();
        play.Wait(2.6f).Look("top-level");
        Assert.Equal("", result.RequireXPTxt.text);
    }

    [Fact]
    public void A_battle_that_the_clock_ends_offers_no_revive()
    {
        using var play = Start(Meadow, level: 5);
        play.Fight(Meadow).Wait(2);
        // Puts the countdown close to its end instead of playing up to it. The defeat must then
        // appear without a revive dialog being answered on the way.
        Battle.CurrentTime = 3;
        play.Wait(1.1f).Look("hurry").UntilSees("Not this time").Wait(1).Look("time-up");
        AcceptDefeat(play);
    }

    [Fact]
    public void A_battle_that_the_program_was_closed_on_can_be_fought_again()
    {
        using var play = Start(Meadow, level: 30);
        // Read before the fight, so the comparison after the restart shows that the battle broken
        // off has cost no energy in the end.
        int energy = play.Account.Energy.Count;
        play.Fight(Meadow).Wait(3).Tap("pauseToggle").Restart();
        Assert.Equal(energy, Player.Instance.CurrentEnergy);

        play.Fight(Meadow).UntilWon();
        TakeRewards(play);
        Assert.Equal(12, play.Account.LastEpisode);
        AssertAgreement(play);
    }

    [Fact]
    public void A_result_whose_answer_is_lost_is_paid_once()
    {
        using var play = Start(Meadow, level: 30);
        play.Fight(Meadow).Find<BattleLastKillAnim>(90);
        // The answer has to be lost between the last blow and the sending of the result. The
        // server has then paid already while the client knows nothing of it, which is why the two
        // experience values differ below.
        play.Console.LoseNextAnswer();
        Assert.False(play.Find<GenericDialog>().ShowCloseButton);
        long paid = play.Account.Xp;
        Assert.NotEqual(Player.Instance.Exp, paid);

        // The button sends the result again. The account's experience must stay at the sum noted
        // after the first sending, or the battle was paid twice.
        play.Tap("Button1").UntilWon();
        TakeRewards(play);
        Assert.Equal(paid, play.Account.Xp);
        AssertAgreement(play);
    }

    [Fact]
    public void A_card_casts_when_the_points_are_there_and_explains_itself_when_held()
    {
        using var play = Start(Meadow, level: 5);
        play.Fight(Meadow);
        var card = play.All<MonsterUIController>()[1];
        Assert.False(card.Btn.Interactable);
        play.Until(() => card.Btn.Interactable && card.Monster!.InBattle);

        // Press and release are queued apart to hold the card down. After 0.4 seconds there is no
        // tip yet, after 0.9 there is one, and letting go still casts, as the cut-in shows.
        Pointer.QueuePress(card.Node.Position.XY());
        play.Wait(0.4f);
        Assert.False(play.Shows<BattleSkillTip>());
        play.Wait(0.5f).Look("skill-tip");
        Assert.True(play.Shows<BattleSkillTip>());

        Pointer.QueueRelease(card.Node.Position.XY());
        play.Find<SplashActionUI>();
        Assert.False(play.Step().CanTap("pauseToggle"));
        Assert.Equal(2, card.SkillPoints.Count(dot => dot.Node.IsActive));
    }

    [Fact]
    public void A_wave_waits_for_its_drama()
    {
        using var play = Start(WithDrama, level: 30);
        // Keeps the last wish sent to the platform: the screen must stay awake through the drama,
        // and be released once the battle has been left.
        bool awake = false;
        Platform.KeepScreenAwake = keep => awake = keep;
        play.Fight(WithDrama).Find<DramaScreen>(90);
        // Read when the drama appears, so two seconds of drama must leave both the third wave and
        // the countdown as they were.
        float left = Battle.CurrentTime;
        play.Wait(2).Look("wave-drama");
        Assert.Equal((3, left), (Battle.GetCurrentWaveIndex(), Battle.CurrentTime));
        play.Until(() => !play.TapAt(new(0, -300)).Shows<DramaScreen>(), 30).Step();
        Assert.True(awake);
        TakeRewards(play);
        Assert.Equal((11, false), (play.Account.LastEpisode, awake));
    }

    [Theory]
    [InlineData(GameErrorCodes.BattleTimeInvalid)]
    [InlineData(GameErrorCodes.PreconditionFail)]
    [InlineData(GameErrorCodes.PleaseReturnToMainPage)]
    public void A_refused_result_leads_home_with_nothing_won(GameErrorCodes code)
    {
        using var play = Start(Meadow, level: 30);
        // Set only after Fight has returned, so a call made on the way into the battle cannot use
        // up the failure.
        play.Fight(Meadow).Console.FailNextCall(code, "story.loadEpisode");
        play.Find<BattleLastKillAnim>(90);
        // Only this code is expected to show a notice first; the other two lead home without a
        // tap.
        if (code == GameErrorCodes.BattleTimeInvalid) Answer<GenericDialog>(play, "Button1");
        play.Until(() => Game.Instance.CurrentState == GameState.GAME_HOME && !BattleManager.Exists);
        // Start left the account at 11, so 11 means that episode 12 was not counted.
        Assert.Equal(11, play.Account.LastEpisode);
        AssertAgreement(play);
    }

    [Fact]
    public void A_side_story_is_won_without_stars()
    {
        // A side story keeps its own progress: 10001 as the last one done makes 10002 the next,
        // just as Start does for the main story.
        using var play = Start(Meadow, level: 30, server => server.Edit(player => player.SubSections["1"] = 10001));
        play.Fight("10002").UntilWon();
        Assert.False(play.Sees("Reward bonus"));
        TakeRewards(play);
        Assert.Equal(10002, play.Account.SubSections["1"]);
        AssertAgreement(play);
    }

    [Fact]
    public void A_declined_revive_is_a_defeat()
    {
        using var play = Start(TooHard, level: 1);
        play.Fight(TooHard).Find<BattleReviveDialog>(90);
        // Back must neither close the dialog nor choose for the player, because "Give up" is
        // tapped right after it.
        play.Wait(0.5f).Look("revive").Back().Tap("Give up").UntilSees("Not this time").Wait(1).Look("defeat");
        AcceptDefeat(play);
    }

    [Fact]
    public void A_revive_returns_to_the_same_wave_and_gold_fills_the_gap()
    {
        using var play = Start(Meadow, level: 5);
        int gold = Player.Instance.Wallet.Gold;
        play.Fight(Meadow).UntilSees("02/03", 60);
        // The first two revives are paid from the feathers in stock; only the third finds too few
        // and leads to the cash dialog.
        for (int revives = 0; revives < 3; revives++)
        {
            WipeOut(play);
            Answer<BattleReviveDialog>(play, "Revive");
            if (revives == 2)
            {
                // The tap lands outside the dialog and must leave it open, as its button is
                // pressed next.
                play.Find<BattleReviveCashDialog>();
                play.Wait(1).TapAt(new(0, -540)).Wait(0.5f); // beside it
                Answer<BattleReviveCashDialog>(play, "Buy and revive");
            }
            play.Until(() => Team.Count == 4).Wait(0.5f).Look("revived");
            Assert.Equal(2, Battle.GetCurrentWaveIndex());
            // The battle time starts afresh with each revive: half a second after the team is back
            // it may show at most one second.
            Assert.InRange(Battle.GetBattleTime(), 0.1f, 1);
            Assert.All(Team, unit => Assert.Equal(1, unit.CurrentHPPercent));
        }
        // The third revive was two feathers short, so exactly two prices are gone, and the
        // feathers bought were used up at once.
        Assert.Equal((gold - 2 * FeatherPrice, 0), (play.Account.Wallet[Currency.Gold], play.Account.Items.GetValueOrDefault(Feather)));

        play.Tap("autoToggle").UntilWon(120);
        TakeRewards(play);
        // Three revives leave at most one star, even though the battle was won.
        Assert.InRange(play.Account.EpisodeStars[12], 0, 1);
        AssertAgreement(play);
    }

    [Fact]
    public void After_a_revive_both_sides_stand_under_the_same_abilities()
    {
        using var play = Start(Meadow, level: 1, server =>
        {
            server.Level(20);
            server.Item(Feather, 2);
            List<string> team = [.. new[] { "47", "7", "25", "68" }.Select(kind => server.Monster(kind, 30))];
            // Start runs this preparation after its own, so the new party replaces the one that
            // was brought to level 1.
            server.Edit(player => player.Parties[0] = team);
        });
        play.Fight(Meadow).UntilSees("02/03", 60);
        var before = Standing();
        // The team's abilities take three seconds off the time between skill points. The exact
        // values here and below make sure that abilities are at work at all, as comparing two bare
        // teams would prove nothing.
        Assert.Equal(GameConst.SkillPointTimeCD - 3, Battle.PlayerController!.WaveAddPointTime);
        // On a base of 100 the strongest member must reach 127 once the team's damage bonus is
        // taken off.
        Assert.Equal(115 + 2 * 6, Team.Max(Deals) - Battle.CurrentBattleData.battleData!.TeamDamageBonus);
        // Two rounds, because an ability that is lost or laid on twice at each revive drifts
        // further from the first snapshot every time.
        for (int revives = 0; revives < 2; revives++)
        {
            WipeOut(play);
            Answer<BattleReviveDialog>(play, "Revive");
            // Five units stand on the left in this battle although the party has four, and the
            // fifth has to come back as well.
            play.Until(() => Team.Count == 5);
            Assert.Equal(before, Standing());
        }

        static float Deals(MonsterComponent unit) => MathF.Round(unit.Stat.DoDamageModify(100));

        // Takes a snapshot of both sides as text. It waits until everybody has arrived, and sorts
        // the lines so that the order in which units were added makes no difference.
        List<string> Standing()
        {
            var units = MonsterManager.Instance.Monsters.Values;
            play.Until(() => units.All(unit => unit.InBattle)).Step(2);
            return
            [
                $"{Battle.PlayerController!.WaveAddPointTime}",
                .. units.Select(unit => $"{unit.Key} {Deals(unit)} {unit.Stat.Speed} {unit.Stat.DoSkillDamageModify(100)}").Order(),
            ];
        }
    }

    [Fact]
    public void A_revive_breaks_off_the_skill_that_an_enemy_had_begun()
    {
        using var play = Start(Meadow, level: 10, server => server.Item(Feather, 1));
        var enemy = AllArrived(play.Fight(Meadow).UntilSees("03/03", 90).Wait(0.3f)).First(unit => unit.IsEnemy && unit.HasSkill);
        // Fetched before the revive, so that the last check looks at the very skill that was
        // begun.
        var skill = enemy.Node.Get<SkillAttackAction>()!;
        WipeOut(play);
        // The cast has to begin between the fall of the team and the dialog. The check that
        // follows proves that the skill is still running when the player is asked.
        play.Wait(0.6f);
        enemy.CastSkillAction(null);
        play.Find<BattleReviveDialog>();
        Assert.True(skill.IsActionCasting);

        Answer<BattleReviveDialog>(play, "Revive");
        play.Until(() => Team.Count == 4).Wait(0.5f);
        // Breaking off must also undo what the skill did to the body: a scale of 1 means the enemy
        // has its normal size again.
        Assert.Equal((false, 1), (skill.IsActionCasting, enemy.Node.Scale));
    }

    [Fact]
    public void A_failed_payment_offers_the_revive_again_and_an_empty_purse_ends_it()
    {
        using var play = Start(Meadow, level: 5, server => server.Edit(player =>
        {
            // Gold for exactly one feather and none in stock: one purchase succeeds, and the next
            // one finds the purse empty.
            player.Wallet[Currency.Gold] = FeatherPrice;
            player.Items.Remove(Feather);
        }));
        WipeOut(play.Fight(Meadow));
        // In the first round buying fails and nothing is paid. In the second the purchase goes
        // through and only the use fails, which leaves a feather in stock, so the revive after the
        // loop needs no cash dialog.
        foreach (string method in (string[])["goods.buyV3", "item.use"])
        {
            play.Console.FailNextCall(GameErrorCodes.NoEnoughItem, method);
            Answer<BattleReviveDialog>(play, "Revive");
            Answer<BattleReviveCashDialog>(play, "Buy and revive");
            Answer<GenericDialog>(play, "Button1");
        }
        Answer<BattleReviveDialog>(play, "Revive"); // with the feather that was bought
        WipeOut(play.Until(() => Team.Count == 4));

        Answer<BattleReviveDialog>(play, "Revive");
        Answer<BattleReviveCashDialog>(play, "Buy and revive");
        Answer<GenericDialog>(play, "Yes");
        AcceptDefeat(play);
    }

    [Fact]
    public void A_win_that_nobody_survives_still_ends()
    {
        using var play = Start(Meadow, level: 30);
        play.Fight(Meadow).Find<BattleLastKillAnim>(90);
        // The team dies after the last enemy has fallen, so the win must stand. The copy is needed
        // because a death may change the collection being walked through.
        foreach (var unit in Team.ToList()) unit.ForceDead();
        play.UntilWon();
        TakeRewards(play);
        Assert.Equal(12, play.Account.LastEpisode);
    }

    [Theory]
    [InlineData(BattleSide.LEFT, false)]
    [InlineData(BattleSide.RIGHT, true)] // the team is already walking on, and takes no more hits
    public void When_both_sides_are_struck_down_before_the_last_wave_the_first_to_fall_loses(BattleSide first, bool goesOn)
    {
        using var play = Start(Meadow, level: 5);
        var units = AllArrived(play.Fight(Meadow));
        // False sorts before true, so the units of the side named first are struck first: with
        // LEFT the whole team falls before any enemy does.
        foreach (var unit in units.OrderBy(unit => unit.Side != first)) Fell(unit);
        if (goesOn) play.UntilSees("02/03");
        else AcceptDefeat(play);
    }

    [Fact]
    public void A_unit_that_gets_up_while_the_team_walks_on_follows_it()
    {
        using var play = Start(Meadow, level: 5);
        var units = AllArrived(play.Fight(Meadow));
        // The smallest x belongs to the member furthest from the enemies, who has the longest way
        // to catch up.
        var hindmost = units.MinBy(unit => unit.Position.X)!;
        hindmost.Lay("RESPAWN<1,50>");
        play.Step(2);
        // The member falls before the last enemies do, so the walk to the next wave begins while
        // the respawn is still pending.
        Fell(hindmost);
        units.FindAll(unit => unit.IsEnemy).ForEach(Fell);
        // Getting up must happen on the spot where the unit fell; only then does it follow the
        // others, within the few seconds allowed below.
        var fallenAt = hindmost.Position;
        play.Until(() => !hindmost.Dead);
        Assert.Equal(fallenAt, hindmost.Position);
        play.UntilSees("02/03", 4).Until(() => hindmost.InBattle, 3);
    }

    [Fact]
    public void A_wave_that_falls_during_a_cut_in_leaves_nobody_behind()
    {
        using var play = Start(Meadow, level: 5);
        var units = AllArrived(play.Fight(Meadow));
        var hindmost = units.MinBy(unit => unit.Position.X)!;
        // The cut-in of this skill stops the battle, and the enemies are felled during that stop.
        // When it ends, the caster must already be walking with the team instead of returning to a
        // fight that is over.
        hindmost.CastSkillAction(null);
        play.Step();
        units.FindAll(unit => unit.IsEnemy).ForEach(Fell);
        play.Until(() => !Battle.IsBattleStop);
        Assert.Equal((MonsterActionState.Move_Action, true), (hindmost.CurrentState, Battle.BattleLocked));
        play.UntilSees("02/03", 4).Until(() => hindmost.InBattle, 3);
    }

    [Fact]
    public void Summoned_enemies_walk_in_fight_and_hold_up_no_revive()
    {
        using var play = Start(Meadow, level: 5, server => server.Item(Feather, 1));
        AllArrived(play.Fight(Meadow));
        // The middle entry yields no unit but still uses up a number, which is why the two that
        // arrive carry 8 and 10.
        Battle.GetCurrentBattle()!.CreateSummonMonster(WaveData.ParseWaveMonsters("[20017,9,0];[999,1,0];[20035,9,0]", null));
        var summoned = MonsterManager.Instance.RightMonsters.Values.Where(unit => unit.IsAutoSummon).ToList();
        Assert.Equal([8, 10], summoned.Select(unit => unit.Seq));
        foreach (var unit in summoned) play.Until(() => unit.CurrentState == MonsterActionState.Cast_Action);
        play.Look("summoned");
        // Laid on before the team falls; the buff must be found on a member of the revived team.
        AbilityActionHelper.ApplyAbilities(Team.First(), [AbilityModel.CreateEventAbility("entry", "self_ime", "VAMP<1,0>")]);

        WipeOut(play);
        Answer<BattleReviveDialog>(play, "Revive");
        play.Until(() => Team.Count == 4);
        play.Until(() => Team.Any(unit => unit.ContainsBuffType((int)DelayEffectType.VAMP)));
        play.Tap("autoToggle").UntilSees("02/03", 90);
    }

    [Fact]
    public void A_revive_that_the_server_sends_home_closes_the_battle()
    {
        using var play = Start(Meadow, level: 5, server => server.Item(Feather, 1));
        WipeOut(play.Fight(Meadow));
        play.Console.FailNextCall(GameErrorCodes.PleaseReturnToMainPage, "item.use");
        Answer<BattleReviveDialog>(play, "Revive");
        // Unlike the failed payments, this answer needs no tap: the battle closes by itself and
        // the player is home.
        play.Until(() => !BattleManager.Exists && play.CanTap("dramaBtn") && Game.Instance.CurrentState == GameState.GAME_HOME);
    }

    [Fact]
    public void A_battle_goes_on_without_any_scenery()
    {
        using var play = Start(Meadow, level: 30).ExpectError("default battle scenery is missing");
        // A folder whose scenery file cannot be used is laid over the assets, so the battle has to
        // run without its default scene.
        string shadow = Path.Join(play.Folder, "shadow");
        Directory.CreateDirectory(Path.Join(shadow, "BattleScenes"));
        File.WriteAllText(Path.Join(shadow, "BattleScenes", "S1.txt"), "no template");
        Assets.Reload(shadow);
        try
        {
            play.Fight(Meadow).UntilSees("02/03", 60);
        }
        finally
        {
            // Assets are shared with the other tests, so the overlay must go even when this one
            // fails.
            Assets.Reload();
        }
    }

    [Theory]
    [InlineData(30, 0)]
    [InlineData(10, 1)]
    public void A_slow_battle_is_reported_once_and_for_all(int framesPerSecond, int expected)
    {
        using var play = Play.Start(server => server.Story(9));
        int reports = 0;
        StatNotification.TrackAndroidFPS += (_, _, _, _) => reports++;
        // At 10 frames a second each frame lasts 0.1 seconds, which counts as slow; at 30 it is
        // about 0.033 and nothing is reported.
        play.FrameTime = 1f / framesPerSecond;
        play.Fight("10");
        // Both rounds ask for the report again within the same fight, so a second one would raise
        // the count to 2.
        for (int battle = 0; battle < 2; battle++)
        {
            play.Wait(1.5f);
            BattlePerformanceMonitor.LogBattlePerformanceStatus();
            BattlePerformanceMonitor.LogBattlePerformance();
        }
        Assert.Equal(expected, reports);
    }

    [Fact]
    public void A_stranger_who_helped_may_be_asked_to_be_a_friend()
    {
        using var play = Start(Meadow, level: 30);
        play.Fight(Meadow).UntilSees("a friend request?", 90).Wait(3).Look("friend-offer");
        Assert.False(play.Shows<BattleWinAnimLevelItem>());
        play.Tap("OK").Find<BattleEndView>();
    }

    [Fact]
    public void A_battle_ends_whatever_is_tapped_on_the_way()
    {
        string[] targets =
        [
            "MonsterUI 0", "MonsterUI 1", "MonsterUI 2", "autoToggle", "speedBtn", "pauseToggle", "Continue", "OkBtn",
            "Button1", "OkButton",
        ];
        List<string> fighters = [.. GameTables.LoadBaked().MonsterMap.allValue
            .Where(kind => kind.Profession is Profession.Melee or Profession.Ranged or Profession.Cure).Select(kind => kind.DescId)];
        for (int seed = 0; seed < Runs.Count(2, 60); seed++)
        {
            // The team, its levels and the taps are all drawn from this one generator, so the seed
            // in the failure message is enough to replay a run.
            var random = new Random(seed);
            string episode = seed % 2 == 0 ? "17" : "27";
            using var play = Start(episode, level: 1, server =>
            {
                server.Level(20);
                // The upper bound is exclusive, so levels run from 4 to 30, and the same kind may
                // be drawn more than once.
                List<string> team =
                    [.. Enumerable.Range(0, 4).Select(_ => server.Monster(fighters[random.Next(fighters.Count)], random.Next(4, 31)))];
                server.Edit(player => player.Parties[0] = team);
            }, seed).Fight(episode);
            play.WaitsForRest = false;
            // The count is only a ceiling against a battle that hangs; normally the loop ends when
            // the battle closes. Between taps zero to three steps pass, so some taps follow each
            // other without a pause.
            for (int taps = 0; taps < 20_000 && BattleManager.Exists; taps++)
            {
                string target = targets[random.Next(targets.Length)];
                if (play.CanTap(target)) play.Tap(target);
                play.Step(random.Next(4));
            }
            Assert.False(BattleManager.Exists, $"seed {seed}: {play.Describe()}");
            // The server must have closed the battle too, not just the client.
            Assert.Null(play.Account.Battle);
            AssertAgreement(play);
        }
    }

    /// <summary>
    /// Returns a copy, so a test can still reach units that fall or leave the field later.
    /// </summary>
    static List<MonsterComponent> AllArrived(Play play)
    {
        var units = MonsterManager.Instance.Monsters.Values;
        play.Until(() => units.All(unit => unit.InBattle));
        return [.. units];
    }

    /// <summary>
    /// Kills by a blow of 999,999, so death comes as the result of damage, whereas WipeOut declares
    /// its units dead directly.
    /// </summary>
    static void Fell(MonsterComponent unit) => ActionBuffHelper.Hurt(unit, "", 1, 999_999);

    static void WipeOut(Play play)
    {
        var team = MonsterManager.Instance.LeftMonsters.Values;
        // Waits out the walk-in and the walk between waves, so the team falls in the middle of a
        // wave.
        play.Until(() => team.All(unit => unit.InBattle) && !Battle.BattleLocked);
        foreach (var unit in team.ToList()) unit.ForceDead();
    }

    // Waits until the dialog has stopped growing.
    static void Answer<T>(Play play, string button) where T : BaseDialog
    {
        play.Find<T>();
        play.Wait(0.5f).Look(typeof(T).Name).Tap(button).Wait(0.3f);
    }

    /// <summary>
    /// For "12" the story is set to 11, which makes 12 the next episode. The test's own preparation
    /// comes last and can therefore replace the party or its levels.
    /// </summary>
    static Play Start(string episode, int level, Action<ServerConsole>? prepare = null, int seed = 1) => Play.Start(server =>
    {
        server.Story(int.Parse(episode) - 1);
        foreach (string card in server.Account.Parties[0]) server.MonsterLevel(card, level);
        prepare?.Invoke(server);
    }, seed);

    // Taps through the result and whatever follows it.
    static Play TakeRewards(Play play)
    {
        // With 0.3 seconds after each tap, 300 taps give the closing windows at least 90 seconds.
        // The assertion after the loop turns running out of taps into a failure.
        for (int taps = 0; taps < 300 && BattleManager.Exists; taps++)
        {
            if (play.Shows<GenericDialog>()) play.Tap("Button1");
            play.TapAt(new(0, -300)).Wait(0.3f);
        }
        Assert.False(BattleManager.Exists);
        return play.Wait(1);
    }

    static void AcceptDefeat(Play play)
    {
        // Noted before the defeat is accepted, because a loss must leave the story where it was.
        int last = play.Account.LastEpisode;
        play.UntilSees("Not this time").Tap("OK").Until(() => !BattleManager.Exists).Wait(1);
        Assert.Null(play.Account.Battle);
        Assert.Equal(last, play.Account.LastEpisode);
        Assert.True(play.CanTap("homeBtn") && play.Shows<ChapterScreen>() && !play.Shows<SkillPointDroper>());
        AssertAgreement(play);
    }

    /// <summary>
    /// Experience is compared here in addition to what AssertBooksAgree covers.
    /// </summary>
    static void AssertAgreement(Play play)
    {
        play.AssertBooksAgree();
        Assert.Equal(play.Account.Xp, Player.Instance.Exp);
    }
}
