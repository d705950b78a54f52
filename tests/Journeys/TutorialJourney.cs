using Pembra.Bench;
using static Pembra.Tests.TutorialTaps;

namespace Pembra.Tests;

public sealed class TutorialJourney : IDisposable
{
    const int LastStep = 15;
    const float HastyFrame = 0.1f;

    [Theory]
    [InlineData("en_US", 1136)]
    [InlineData("ja_JP", 1386)]
    public void A_stranger_comes_from_the_title_to_the_first_gift_and_through_the_first_battle_of_the_story(string language, int height)
    {
        Play.Locale = language;
        Display.SetSize(640, height);
        using var play = StartAt(1);
        var start = Clock.RealTime;
        var sights = 0;
        HashSet<string> bubbles = [];
        for (int look = 0; look < 4; look++) Look(play.Wait(4.7f), "intro");
        Look(play.Follow(play.Shows<PlayerLoginRewardView>, Read).Wait(2), "gift");

        Assert.InRange(Clock.RealTime - start, 0, 12 * 60); // on the game's clock, at a reader's pace
        AssertOutfit(play.Tap("ExitBtn").Wait(1));
        Look(play, "story");
        play.PlayEpisode("9").TapEpisode("10").Until(() => Step == "16").Follow(() => Step == null, Read);
        play.Tap("GoBattleBtn").Until(() => Step == "17").Follow(() => Step == null, Read).TakeHelper().Settle();

        Assert.Equal(10, play.Account.LastEpisode);
        Assert.All(play.Account.Tutorial.Values, step => Assert.Equal("-1", step));
        Assert.Equal(GameConfig.TutorialGuide2Map.allValue.Count(guide => guide.GuideType != GuideType.Guide), bubbles.Count);

        // A second for every new sight, and fifteen letters a second for its words.
        void Read(string sight)
        {
            Look(play.Wait(1), sight.Split(' ')[0]);
            if (World.Find<StoryGuideView>() is { } bubble)
            {
                bubbles.Add(bubble.TipTxt.text);
                Assert.False(World.Find<GuideTouchNode>()?.Node.WorldRect.Overlaps(bubble.Content.WorldRect) == true, $"A bubble covers {sight}");
            }
            play.Wait(sight.Length / 15f);
        }

        void Look(Play now, string name) => now.Look($"tutorial-{language}-{++sights:000}-{name}");
    }

    [Fact]
    public void The_program_may_be_closed_in_every_step_and_right_after_its_call()
    {
        using var play = StartAt(1);
        play.FrameTime = HastyFrame;
        for (int step = 1; step <= LastStep; step++)
        {
            double closing = Clock.RealTime + 4;
            play.Follow(() => Clock.RealTime > closing || Held(play) != $"{step}");
            if (Held(play) == $"{step}") Reopen(step);
            play.Follow(() => Held(play) != $"{step}");
            if (step < LastStep) Reopen(step + 1);
        }
        play.Relaunch().Tap("StartBtn").Find<PlayerLoginRewardView>(30);
        AssertOutfit(play);

        void Reopen(int step)
        {
            play.Relaunch().Resume();
            Assert.Equal($"{step}", Step);
        }
    }

    [Theory]
    [InlineData(GameErrorCodes.NoEnoughItem)]               // with a window of its own
    [InlineData(GameErrorCodes.PleaseReturnToMainPage)]     // there is no home yet
    [InlineData(GameErrorCodes.PreconditionFail)]           // without a text
    [InlineData(null)]                                      // carried out, but the answer is lost
    public void Every_step_leads_on_after_its_call_has_failed(GameErrorCodes? refusal)
    {
        using var play = StartAt(1);
        play.FrameTime = HastyFrame;
        for (int step = 1; step <= LastStep; step++)
        {
            string method = TutorialCalls.CallOf(step, play.Account).Method;
            if (method == "ftue2.endBattle")
            {
                Fail("ftue2.startBattle");
                play.Follow(play.Shows<BattleHUD>);
            }
            Fail(method);
            play.Follow(() => Step != null && Step != $"{step}" || (step == LastStep && Held(play) == "-1"));
            Assert.Equal(play.Account.Parties.GetValueOrDefault(0) ?? [], Player.Instance.Team.GetTeamIDs(0, TeamType.pve));
        }
        play.Follow(play.Shows<DramaScreen>);
        play.Console.FailNextCall(GameErrorCodes.NoEnoughItem, "ftue2.firstLoginBonus");
        AssertOutfit(play.Follow(play.Shows<PlayerLoginRewardView>));

        void Fail(string method)
        {
            if (refusal is { } code) play.Console.FailNextCall(code, method);
            else play.Console.LoseNextAnswer();
        }
    }

    [Fact]
    public void The_first_gift_takes_none_of_the_next_day_when_it_is_fetched_again_after_midnight()
    {
        using var play = StartAt(LastStep);
        play.Follow(() => Held(play) == "-1").Follow(play.Shows<DramaScreen>).Console.LoseNextAnswer();
        play.Follow(() => play.Sees("Try again")).SkipTime(TimeSpan.FromDays(1)).Tap("Try again").UntilSees("Day 1").Tap("ExitBtn");
        play.Tap("homeBtn").UntilSees("Day 2", seconds: 65);
    }

    [Fact]
    public void Slow_dramas_are_waited_for_whatever_is_tapped_meanwhile()
    {
        using var play = Play.Launch(tutorial: true);
        play.Console.HoldDownloads("pve-1.");
        play.Resume().Follow(() => Step == "2");
        for (int second = 0; second < 20; second++) play.TapAt(Vector2.Zero).Wait(1);
        Assert.False(play.Look("tutorial-slow-download").Shows<DramaScreen>());

        play.Console.HoldDownloads();
        play.Find<DramaScreen>();
        play.Follow(() => Step == "3");
    }

    [Fact]
    public void Dramas_that_do_not_arrive_are_asked_for_until_they_do()
    {
        using var served = new ServedCopy();
        string file = Directory.GetFiles(served.PathOfDownload("config"), "pve-1.*").Single();
        File.Move(file, file + ".away");
        using var play = Play.Launch(content: served.Folder, tutorial: true);
        play.Tap("StartBtn");
        for (int tries = 0; tries < 3; tries++) play.Until(() => play.CanTap("Button1"), 60).Wait(0.5f).Look("tutorial-download-failed").Tap("Button1");
        Assert.False(play.Until(() => play.CanTap("Button1"), 60).Shows<DramaScreen>());

        File.Move(file + ".away", file);
        play.Follow(() => Step == "3");
    }

    [Fact]
    public void Dramas_that_cannot_be_read_bring_a_notice_and_another_try()
    {
        using var play = StartAt(1);
        var file = VersionManager.Instance.VersionInfo!.PveDramaConfig!["1"];
        string? name = file.FileName;
        play.SpoilDramas(_ => file).Follow(() => Step == "2").Until(() => play.CanTap("Button1")).Wait(0.5f).Look("tutorial-dramas-unreadable");

        file.FileName = name;
        play.Tap("Button1").Find<DramaScreen>();
        play.Follow(() => Step == "3");
    }

    [Fact]
    public void Random_taps_and_the_back_key_never_lead_into_a_dead_end()
    {
        for (int seed = 1; seed <= Runs.Count(1, 25); seed++)
        {
            var random = new Random(seed);
            using var play = StartAt(1, seed);
            for (int round = 0; round < 4000 && Step != null; round++)
            {
                for (int pokes = random.Next(5); pokes > 0 && Step != null; pokes--) Poke(play, random);
                double until = Clock.RealTime + 0.1;
                play.Follow(() => Clock.RealTime > until);
            }
            Assert.True(Step == null, $"seed {seed} is stuck at step {Step}: {play.Describe()}");
            AssertOutfit(play.Wait(1));
        }
    }

    [Fact]
    public void A_finger_that_slips_sideways_on_the_meal_still_chooses_it()
    {
        using var play = StartAt(14).Follow(() => World.Find<MaterialsSelectScreen>() != null && FTUELayerManager.HasTouchRect);
        play.Wait(0.5f).Drag(play.Find<GuideTouchNode>().Node.Position.XY(), new(-30, 0), 0.1f).UntilSees("1/10");
        play.Follow(() => Step == "15", seconds: 60);
    }

    [Theory]
    [InlineData(6)]
    [InlineData(7)]
    [InlineData(10)]
    public void A_lost_battle_leads_on_too(int step)
    {
        using var play = StartAt(step);
        play.Follow(() => BattleManager.Exists && MonsterManager.Instance.LeftMonsters.Values.Any(unit => unit.InBattle));
        foreach (var unit in MonsterManager.Instance.LeftMonsters.Values.ToList()) unit.ForceDead();
        play.Follow(() => Step == $"{step + 1}", seconds: 60).AssertBooksAgree();
    }

    [Fact]
    public void A_skill_cast_when_the_time_is_up_does_not_halt_the_battle()
    {
        using var play = StartAt(15);
        MonsterUIController? Ready() => play.All<MonsterUIController>().Find(card => card.SkillReadyEffect.ActiveSelf);
        play.Follow(() => Ready() != null);
        var card = Ready()!;
        BattleManager.Instance.CurrentTime = 0;
        play.Step(2).TapAt(card.Node.Position.XY());
        Assert.True(BattleManager.Instance.IsTimeOut);
        play.Follow(() => Held(play) == "-1", seconds: 120);
    }

    [Fact]
    public void A_starter_is_called_over_looked_at_and_chosen()
    {
        using var play = StartAt(2).Follow(() => MonsterSelectManager.Exists);
        foreach (var (x, name) in new[] { (-170, "Inkwhisker"), (-170, "Posy"), (170, "Inkwhisker") })
        {
            play.Until(() => MonsterSelectManager.Instance.CanClick).TapAt(new(x, 160)).Wait(0.7f).Look("starter-turning").Wait(1.5f);
            Assert.Equal(name, play.All<InitMonsterItemRender>().Single(card => play.CanTap(card.SelectBtn.Node)).NameTxt.text);
            play.Look($"starter-{name}");
        }
        play.Tap("CardBtn").Wait(1).Look("starter-details").Tap("modelBtn").Wait(1).Look("starter-model");
        play.Tap("closeBtn").Wait(0.5f).Look("starter-back").Tap("SelectBtn").Tap("CancelBtn");
        Assert.Empty(play.Look("starter-again").Account.Cards);

        play.Follow(() => Step == "3");
        Assert.Equal("14", play.Account.Cards[play.Account.AvatarCardId].DescId);
    }

    [Fact]
    public void A_name_must_fit_and_can_be_changed_before_it_is_kept()
    {
        using var play = StartAt(4);
        var dialog = play.Follow(play.Shows<EnterNickNameDialog>).Wait(0.5f).Find<EnterNickNameDialog>();
        play.Tap("NameInput").Type("   ").Tap("ModifyNameBtn");
        Assert.Equal((false, "Sleepyhead"), (dialog.ConfirmContent.ActiveSelf, dialog.NameInput.text));

        play.Tap("NameInput").Type(new string('夢', 11)).Tap("ModifyNameBtn").UntilSees("20 letters").Tap("Button1");
        play.Tap("NameInput").Press(Key.SelectAll).Type(new string('W', 20)).Look("name-longest").Tap("ModifyNameBtn").Look("name-longest-confirm");
        play.Console.FailNextCall(GameErrorCodes.BadUsername, "ftue2.firstName");
        play.Tap("OKBtn").Tap("Button1").Type("Wren ").Tap("ModifyNameBtn").Tap("OKBtn").UntilSees("Wren! Good.");
        Assert.Equal(("Wren", "Wren"), (play.Account.Name, Player.Instance.Name));
    }

    public void Dispose()
    {
        Play.Locale = "en_US";
        Display.SetSize(640, 1136);
    }

    static string Held(Play play) => play.Account.Tutorial["1"];

    // Half of the pokes go for whatever the hand points at, however it is moving, and some of them slip.
    static void Poke(Play play, Random random)
    {
        var anywhere = new Vector2(random.Next(-320, 320), random.Next(-568, 568));
        var point = random.Next(2) == 0 ? World.Find<GuideTouchNode>()?.Node.Position.XY() ?? anywhere : anywhere;
        switch (random.Next(8))
        {
            case 0: play.Back(); break;
            case 1: play.Drag(point, new(random.Next(-40, 40), random.Next(-40, 40)), 0.1f); break;
            case 2: play.Drag(point, Vector2.Zero, 0.7f); break;
            default: play.TapAt(point); break;
        }
    }

    // Everything was given once, and the client knows of it.
    static void AssertOutfit(Play play)
    {
        var player = play.Account;
        Assert.Equal(["13", "14", "15", "24", "6"], player.Cards.Values.Select(card => card.DescId).Order());
        Assert.Equal(["13", "14", "15", "6"], player.Parties[0].Select(id => player.Cards[id].DescId).Order());
        Assert.Equal(("-1", 1, 5), (Held(play), player.LoginDays, player.Magas.Values.Sum()));
        int gift = GameConfig.LoginBonusMap.findById("1")!.Reward.Amount(Currency.Coin);
        int meal = (int)(MergeRules.Value(GameConfig.Tables.Const, new(GameConfig.GetMonster("30011")!)) * GameConst.MergeCoinsPerExp);
        Assert.Equal(5000 + 4 * 200 - meal + gift, player.Wallet[Currency.Coin]);
        Assert.Equal(player.Parties[0], Player.Instance.Team.GetTeamIDs(0, TeamType.pve));
        play.AssertBooksAgree();
    }
}
