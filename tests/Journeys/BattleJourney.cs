/*
 * Plays whole battles on the bench and checks their outcome, clock, camera, pauses and clean-up. A
 * test opens a battle from two team strings of "monster:level" entries, lets it run or interferes
 * through the battle manager, and reads the result from the returned Sparring or from the units on
 * the field. OpenFight waits until all units have arrived, while tests about the arrival call
 * play.Open themselves. The random battles at the end go through FightSoundly, which watches for
 * idle units and impossible HP in each frame.
 */
using Pembra.Bench;

namespace Pembra.Tests;

public sealed class BattleJourney : IDisposable
{
    readonly Play play = Play.Start();

    static BattleManager Manager => BattleManager.Instance;
    /// <summary>
    /// Each read builds a new list, so index 0 can mean another unit after one has left, and a loop
    /// over the list isn't disturbed when the manager's dictionary changes.
    /// </summary>
    static List<MonsterComponent> Left => [.. MonsterManager.Instance.LeftMonsters.Values];
    static List<MonsterComponent> Right => [.. MonsterManager.Instance.RightMonsters.Values];

    public void Dispose() => play.Dispose();

    [Fact]
    public void Five_against_five_fight_to_the_end_and_a_seed_repeats_it()
    {
        var battle = play.Open(Arena.Heroes, Arena.Rivals, seed: 7);
        play.Wait(0.5f).Look("battle-walking-in").Find<DamageLabel>();
        play.Wait(0.1f).Look("battle-first-blows").Finish(battle);

        // This has to hold first: a battle that runs out of time goes to the right side with units
        // of both sides still standing, and the next check would then mean nothing.
        Assert.False(battle.TimedOut);
        Assert.All(battle.Tallies.Where(unit => unit.Side != battle.Winner), unit => Assert.False(unit.Survived));
        Assert.Contains(battle.Tallies, unit => unit.Healing > 0);
        Assert.Contains(battle.Tallies, unit => unit is { Side: BattleSide.LEFT, Casts: > 0, SkillDamage: > 0 });

        var again = play.Finish(play.Open(Arena.Heroes, Arena.Rivals, seed: 7));
        // The tallies and the exact length are compared, so a single random number drawn from
        // outside the seed would show here.
        Assert.Equal(battle.Tallies, again.Tallies);
        Assert.Equal(battle.Seconds, again.Seconds);
    }

    [Fact]
    public void A_closed_battle_leaves_nothing_behind_even_in_the_middle_of_a_cut_in()
    {
        // A first battle is played and closed before counting, so that what stays loaded after any
        // battle is part of the count and only a real leftover makes a difference.
        play.Finish(play.Open("13:30", "20017:1", seed: 1));
        Manager.ClearBattle();
        int objects = play.Wait(5).All<Component>().Count;

        OpenFight(Arena.Heroes, Arena.Rivals);
        // The lock marks the cut-in, so the battle is closed while the camera and the units are
        // still under its control.
        play.Until(() => Manager.BattleLocked, 30);
        Manager.ClearBattle();
        Assert.Equal(objects, play.Wait(5).All<Component>().Count);
        Assert.Equal(6.5f, Camera.Main.HalfHeight);
    }

    [Fact]
    public void A_battle_that_the_server_accepts_starts_although_the_counter_shows_too_little_energy()
    {
        play.Console.Story(9);
        play.Restart().OpenEpisodes("10").TapEpisode("10").Tap("GoBattleBtn").TapHelper();
        var energy = Player.Instance.PlayerEnergyData;
        // Leaves exactly 1 whatever the player had, for example 60 - 59. Only the client's counter
        // changes; the server still knows the true amount and decides.
        energy.ExpendEnergy(energy.Available - 1);
        play.PlayOn(play.Shows<BattleStartAnim>);
        Assert.NotEmpty(Left);
    }

    [Fact]
    public void A_battle_that_the_server_refuses_lifts_the_loading_screen()
    {
        play.Console.Story(9);
        // The failure is ordered after the restart and names one method, so the calls made while
        // starting up don't use it up.
        play.Restart().Console.FailNextCall(GameErrorCodes.PleaseReturnToMainPage, Rpc.Methods.Story.StartEpisode_MethodName);
        play.OpenEpisodes("10").StartEpisode("10").Find<LoadingUI>();
        // Both have to fall back: a loading flag left standing would outlive the screen, because
        // it is static.
        play.Until(() => !play.Shows<LoadingUI>() && !BattleManager.isLoad);
    }

    [Fact]
    public void A_loading_tip_comes_back_only_after_the_others()
    {
        var screen = LoadingUI.Create(LoadingUIType.Battle);
        int fitting = GameConfig.TipsMap.allValue.Count(tip => tip.PlayerLevel <= Player.Instance.Level);
        var told = new List<string>();
        // A full round must fit in even if one was under way. With 5 tips of which one has been
        // told, 4 remain and 5 follow, which makes the 9 turns that 2 * 5 - 1 gives.
        for (int i = 1; i < 2 * fitting; i++) // an earlier screen may have begun the round
        {
            screen.OnUpdate.OnUpdateAction!();
            told.Add(screen.NormalTipTxt.text);
        }
        Assert.Equal(fitting, told.Distinct().Count());
    }

    [Fact]
    public void A_pause_holds_clock_units_and_shots()
    {
        var battle = OpenFight(Arena.Heroes, Arena.Rivals);
        // A shot has to be in the air when the pause begins. Moment doesn't list shots, but one
        // that flew on would land within five seconds and change somebody's HP.
        play.Find<BaseProjectileComponent>();
        play.Step();
        Manager.StopBattle();
        var before = Moment();
        play.Wait(5);
        Assert.Equal(before, Moment());

        Manager.ResumeBattle();
        Assert.False(play.Finish(battle).TimedOut);

        static string Moment() =>
            $"{Manager.CurrentTime} " + string.Join(' ', Left.Concat(Right).Select(unit => (unit.Position, unit.CurrentHP)));
    }

    /// <summary>
    /// The factors are what the clock really does, not what the names say: SPEEDX2 runs at 1.65 and
    /// SPEEDX4 at 3.2.
    /// </summary>
    [Theory]
    [InlineData(SpeedType.NORMAL, 1)]
    [InlineData(SpeedType.SPEEDX2, 1.65)]
    [InlineData(SpeedType.SPEEDX4, 3.2)]
    public void The_clock_runs_at_the_chosen_speed_and_out(SpeedType speed, double factor)
    {
        var battle = play.Open("15:60", "15:60", seed: 1, timeLimit: 12, speed);
        play.Until(() => Left[0].InBattle && Manager.CurrentTime < 11);
        Manager.SetAutoData(false);
        float before = Manager.CurrentTime;
        // Thirty frames take one second off the clock at normal speed, so the difference is the
        // factor itself.
        play.Step(30);
        Assert.Equal(factor, before - Manager.CurrentTime, tolerance: 0.01);
        // The tuple is evaluated from left to right, so Finish has run by the time TimedOut is
        // read. When time is up, the right side wins.
        Assert.Equal((BattleSide.RIGHT, true), (play.Finish(battle).Winner, battle.TimedOut));
    }

    [Fact]
    public void A_clock_without_a_limit_shows_a_full_bar_and_no_glint()
    {
        OpenFight("15:60", "15:60");
        // With a total of 0, the share 30 / 0 has no sensible value, and the bar has to show full
        // instead.
        Manager.BattleTime = 0;
        Manager.CurrentTime = 30;
        play.Wait(1);
        Assert.Equal((1, false), (Manager.HUD!.TimeBar.ProgressBarValue, Manager.HUD.TimeLight.Node.IsActive));
        Assert.True(play.Finish(play.Open("15:60", "15:60", seed: 1, timeLimit: 0)).TimedOut);
    }

    [Fact]
    public void A_tall_screen_shows_the_whole_width_of_the_field()
    {
        // Measured at the usual screen size before the display changes, as the width that the tall
        // screen has to keep.
        float width = Camera.Main.HalfWidth;
        Display.SetSize(640, 1386);
        try
        {
            play.Restart();
            OpenFight(Arena.Heroes, Arena.Rivals);
            // A cast moves the camera, so the width is checked after the camera has come back from
            // it.
            Left[0].CastSkillAction(null);
            play.Until(() => !Manager.BattleLocked).Wait(1);
            Assert.Equal(width, Camera.Main.HalfWidth, tolerance: 0.01);
            Manager.ClearBattle();
            Assert.Equal(6.5f, Camera.Main.HalfHeight);
        }
        finally
        {
            // The display size is static and would otherwise stay tall for the tests that follow.
            Display.SetSize(Display.DesignWidth, Display.DesignHeight);
        }
    }

    [Fact]
    public void Two_sides_that_fall_in_one_frame_end_the_battle_once()
    {
        int ends = 0;
        var battle = OpenFight("13:30", "13:30");
        NotificationCenter.BattleEnd += Count;
        // No frame passes between the blows, so both sides are empty when the battle next looks
        // for a winner.
        foreach (var unit in Left.Concat(Right)) Strike(unit, 999_999);
        play.Wait(3);
        // The event is static, so a handler left on it would go on counting in later battles.
        NotificationCenter.BattleEnd -= Count;
        Assert.Equal((1, false), (ends, battle.TimedOut));

        void Count(bool isWin) => ends++;
    }

    [Theory]
    [InlineData("walking")]
    [InlineData("pushed")]
    [InlineData("attacking")]
    [InlineData("in its cut-in")]
    [InlineData("casting")]
    [InlineData("frozen")]
    public void A_unit_that_falls_stops_nobody(string when)
    {
        var battle = OpenFight("13:30,14:30", "20017:5,14:5");
        var unit = Left[0];
        switch (when)
        {
            // Two units further back, the knight is out of place and has to walk again.
            case "walking": unit.Node.Position -= Vector3.UnitX * 2; break;
            case "pushed": Strike(unit, 1, bySkill: true); break;
            case "attacking": play.Until(() => unit.CurrentState == MonsterActionState.Cast_Action); break;
            case "frozen": unit.SetMonsterFrozen(true); break;
            // Both "in its cut-in" and "casting" come here. They part below, where only "casting"
            // waits for the skill's animation; the other falls after two frames.
            default: unit.CastSkillAction(null); break;
        }
        play.Step(2).Until(() => when != "casting" || unit.IsSkillAnimPlaying);
        Strike(unit, 999_999);

        // The partner at level 30 has to win alone against two units of level 5, which fails if
        // anybody goes on waiting for the fallen one.
        Assert.Equal(BattleSide.LEFT, play.Finish(battle).Winner);
        Assert.False(unit.Node.IsActive);
    }

    [Fact]
    public void Abilities_are_laid_although_a_unit_falls_before_the_last_has_arrived()
    {
        play.Open("13:30,14:30", "20017:5,14:5", seed: 1);
        // The right side arrives first here, which leaves a moment in which one unit can fall
        // while the knight is still on his way.
        play.Until(() => Right.Exists(unit => unit.InBattle));
        var knight = Left[0];
        var early = Right.First(unit => unit.InBattle);
        Assert.False(knight.InBattle);
        Strike(early, 999_999);
        // The knight's own ability gives him a shield in percent, so any value but 0 shows that
        // the abilities were laid after all.
        play.Until(() => knight.Stat.ShieldModifer.GetModifyData(isPercent: true) != 0, 2);
    }

    [Fact]
    public void A_look_at_a_unit_calls_back_also_when_the_camera_is_close_already()
    {
        int looks = 0;
        OpenFight("13:30", "13:30");
        // Only the inner callback sets 2, so both looks must have called back, the second from a
        // camera that is already close.
        Manager.LookAtMonster(Left[0], () => Manager.LookAtMonster(Right[0], () => looks = 2));
        play.Until(() => looks == 2, 0.6f);
    }

    [Fact]
    public void A_clip_that_the_model_lacks_still_calls_back()
    {
        OpenFight("14:30", "14:30");
        play.Step(3);
        List<int> frames = [];
        var clips = Left[0].MonsterAnim;
        Assert.False(clips.HasAnimState(MonsterAnimationState.PreAction));
        foreach (int frame in new[] { 12, MonsterAnimationController.ClipEnd })
            clips.AddEventListener(MonsterAnimationState.PreAction, frame, () => frames.Add(frame));
        clips.Play(MonsterAnimationState.PreAction);
        play.Step(3);
        // The clip doesn't exist, yet both listeners are called, the one for ClipEnd (-1) last. An
        // attack that waits for a frame of it would otherwise never go on.
        Assert.Equal([12, -1], frames);
        Assert.Equal(MonsterAnimationState.Idle, clips.CurrentAnimState);
    }

    [Fact]
    public void Random_battles_end_with_nobody_idle_sound_HP_and_the_cards_as_they_were()
    {
        var kinds = GameConfig.GetMonsterConfigs(CardType.Monster);
        for (int seed = 0; seed < Runs.Count(25, 10_000); seed++)
        {
            // The seed decides teams, speed and frame rate in this order of drawing, so a draw
            // added or moved changes all the battles. Upper bounds are exclusive: speeds 1 to 4,
            // 15 to 60 frames a second, teams of 1 to 5 at levels 1 to 60.
            var chance = new Random(seed);
            string left = Team(chance), right = Team(chance);
            var speed = (SpeedType)chance.Next(1, 5);
            int fps = chance.Next(15, 61);
            play.FrameTime = 1f / fps;
            // The error is caught to put the command that repeats this very battle in front of it.
            // The first failing seed ends the test.
            if (Record.Exception(() => FightSoundly(play.Open(left, right, seed, timeLimit: 60, speed))) is { } error)
                Assert.Fail(
                    $"./workbench battle --left {left} --right {right} --seed {seed} --speed {speed} --fps {fps} --limit 60\n{error}");
        }

        string Team(Random chance) =>
            string.Join(',', Enumerable.Range(0, chance.Next(1, 6))
                .Select(_ => $"{kinds[chance.Next(kinds.Count)].DescId}:{chance.Next(1, 61)}"));
    }

    /// <summary>
    /// The cards are noted before the fight and compared after ClearBattle, because buffs write to
    /// a unit's card while a battle lasts and closing it takes them back.
    /// </summary>
    void FightSoundly(Sparring battle)
    {
        var units = battle.Tallies.ConvertAll(battle.UnitOf);
        var cards = units.ConvertAll(unit => BuffJourney.Card(unit.Data));
        var lastBusy = new Dictionary<MonsterComponent, float>();
        // The wait also ends at the first fault, so that the checks below can name the unit while
        // its state is still fresh.
        play.Until(() => battle.Winner != null || !AllAreBusy(lastBusy) || !units.TrueForAll(HasSoundHP), 180, "the battle's end");
        Assert.All(units, unit => Assert.True(HasSoundHP(unit), $"{unit.Key} has {unit.CurrentHP} of {unit.Data.HP} HP"));
        Assert.True(battle.Winner != null, "A unit stands idle: "
            + string.Join(", ", lastBusy.Select(unit => $"{unit.Key.Key} {unit.Key.CurrentState} {unit.Key.Position} {unit.Value}")));

        Manager.ClearBattle();
        play.Step();
        Assert.Equal(cards, units.ConvertAll(unit => BuffJourney.Card(unit.Data)));

        static bool HasSoundHP(MonsterComponent unit) => unit.CurrentHP >= 0 && unit.CurrentHP <= (int)unit.Data.HP;
    }

    // Whoever may attack does so, or casts, at least every twenty seconds of the clock.
    static bool AllAreBusy(Dictionary<MonsterComponent, float> lastBusy)
    {
        float now = Manager.GetBattleTime();
        foreach (var unit in MonsterManager.Instance.Monsters.Values)
        {
            bool busy = unit.CurrentState is MonsterActionState.Cast_Action or MonsterActionState.Cast_SkillAction
                || !unit.CommonActionEnabled;
            // A unit that may not attack, for instance a stunned one, counts as busy. One that was
            // never busy counts from 0, so it has twenty seconds from the start; last busy at 12,
            // it is idle once the clock passes 32.
            if (busy) lastBusy[unit] = now;
            else if (now - lastBusy.GetValueOrDefault(unit) > 20) return false;
        }
        return true;
    }

    /// <summary>
    /// The blow has no attacker, so its key is empty, and the damage is given directly instead of
    /// being worked out from an attack value.
    /// </summary>
    static void Strike(MonsterComponent unit, int damage, bool bySkill = false) =>
        BattleDamageHelper.DoBattleAction(unit, "", 3, new() { Damage = damage, isSkillAttack = bySkill });

    Sparring OpenFight(string left, string right)
    {
        var battle = play.Open(left, right, seed: 1);
        play.Until(() => Left.Concat(Right).All(unit => unit.InBattle));
        return battle;
    }
}
