/*
 * Plays story battles against the test server through its console and checks what it refuses, pays
 * and remembers. A battle takes two calls: Start opens it and leaves it in the account's Battle,
 * and Report hands in the stars. Between them a test moves the clock, now, because a result
 * without any time passed is refused. The constructor brings the story to episode 10, so that Next
 * can be started, and LineUp sets the team before a start. Random drops are judged by counting
 * over many starts.
 */
using Pembra.Bench;
using Pembra.Rpc;
using Pembra.Server;

namespace Pembra.Tests;

/// <summary>What the server makes of starts and results, honest or not.</summary>
public sealed class StoryBattleRules : ServerTest
{
    const string Next = "11";

    public StoryBattleRules()
    {
        // Two stars make episode 11 the next one and leave episode 10 short of the three stars
        // that a triple start asks for.
        Console.Story(10, stars: 2);
        // The robot is on offer with monster 13, so naming it with monster 47 is refused for the
        // monster and not for the helper.
        Console.Edit(player => player.OfferedHelpers["robot"] = "13");
    }

    ServerConsole Console => server.Console;

    [Theory]
    [InlineData("an episode ahead", GameErrorCodes.PleaseReturnToMainPage)]
    [InlineData("a drama", GameErrorCodes.BadRequest)]
    [InlineData("no episode", GameErrorCodes.BadRequest)]
    [InlineData("a locked side story", GameErrorCodes.PleaseReturnToMainPage)]
    [InlineData("a battle of the tutorial", GameErrorCodes.PleaseReturnToMainPage)]
    [InlineData("a side story's battle again", GameErrorCodes.PleaseReturnToMainPage)]
    [InlineData("an empty team", GameErrorCodes.PleaseReturnToMainPage)]
    [InlineData("a helper never offered", GameErrorCodes.PleaseReturnToMainPage)]
    [InlineData("a better monster for the helper", GameErrorCodes.PleaseReturnToMainPage)]
    [InlineData("triple without three stars", GameErrorCodes.PleaseReturnToMainPage)]
    [InlineData("no energy", GameErrorCodes.NoEnoughEnergy)]
    [InlineData("a full bag", GameErrorCodes.NoEnoughCardBagCapacity)]
    public void A_cheating_start_is_refused(string cheat, GameErrorCodes code)
    {
        if (cheat == "no energy") Console.Energy(0);
        // A capacity equal to what is used leaves no room for one more card.
        if (cheat == "a full bag") Console.Edit(player => player.BagCapacity = Bags.Used(player));
        if (cheat.EndsWith("again")) Console.Monster("1", 30);
        // The side story's progress already stands at 10002, the very battle that this case starts
        // again.
        if (cheat.EndsWith("again")) Console.Edit(player => player.SubSections["1"] = 10002);
        // The cases without energy or room fall to the last arm, an ordinary start, since their
        // trouble lies in the account. "011" has the value of a real episode but isn't its id, so
        // ids are compared as text.
        AssertRefused(code, () => cheat switch
        {
            "an episode ahead" => Start("12"),
            "a drama" => Start("9"),
            "no episode" => Start("011"),
            "a locked side story" => Console.Call("story.startSubEpisode", new() { ["eId"] = "10005", ["teamIndex"] = 0 }),
            "a battle of the tutorial" => Start("4"),
            "a side story's battle again" => Console.Call("story.startSubEpisode", new() { ["eId"] = "10002", ["teamIndex"] = 0 }),
            "an empty team" => Start(Next, ("teamIndex", 3)),
            "a helper never offered" => Start(Next, ("helperUId", "giant"), ("helperAvatarId", "13")),
            "a better monster for the helper" => Start(Next, ("helperUId", "robot"), ("helperAvatarId", "47")),
            "triple without three stars" => Start("10", ("in3x", true)),
            _ => Start(Next),
        });
    }

    [Theory]
    [InlineData("no start", GameErrorCodes.PreconditionFail)]
    [InlineData("already won", GameErrorCodes.PreconditionFail)]
    [InlineData("already lost", GameErrorCodes.PreconditionFail)]
    [InlineData("another episode", GameErrorCodes.PreconditionFail)]
    [InlineData("as a side story", GameErrorCodes.PreconditionFail)]
    [InlineData("four stars", GameErrorCodes.BadRequest)]
    [InlineData("minus two stars", GameErrorCodes.BadRequest)]
    [InlineData("three stars after a revive", GameErrorCodes.BadRequest)]
    [InlineData("another team", GameErrorCodes.BadRequest)]
    [InlineData("another helper", GameErrorCodes.BadRequest)]
    [InlineData("in no time", GameErrorCodes.BattleTimeInvalid)]
    public void A_cheating_result_is_refused(string cheat, GameErrorCodes code)
    {
        if (cheat != "no start") Start(Next);
        // Half a minute passes so that the time can't be the reason for the refusal; the one case
        // that skips this expects BattleTimeInvalid.
        if (cheat != "in no time") now += TimeSpan.FromSeconds(30);
        // The first report has to succeed, with -1 standing for a defeat; the same report sent
        // again then finds no open battle.
        if (cheat.StartsWith("already")) Assert.Equal(0, Report(Next, cheat == "already won" ? 3 : -1).errCode);
        // The revive is written into the open battle, so the three stars of the last arm
        // contradict what the server knows.
        if (cheat.EndsWith("revive")) Console.Edit(player => player.Battle!.Revives = 1);
        AssertRefused(code, () => cheat switch
        {
            "another episode" => Report("13", 3),
            "as a side story" => Report(Next, 3, method: "story.loadSubEpisode"),
            "four stars" => Report(Next, 4),
            "minus two stars" => Report(Next, -2),
            "another team" => Report(Next, 3, team: 1),
            "another helper" => Report(Next, 3, helper: "robot"),
            _ => Report(Next, 3),
        });
    }

    [Fact]
    public void Stars_raise_the_prize_the_best_rating_stays_and_the_first_reward_comes_once()
    {
        var episode = GameTables.LoadBaked().MainEpisodeMap.findById(Next)!;
        Console.Energy(100);
        // No stars is still a victory: it pays the plain prize and, being the first, RewardF as
        // well. Later wins leave that out.
        Assert.Equal([$"coin[{episode.Coin}]", $"xp[{episode.Exp}]", episode.RewardF], Win(0));
        Assert.Equal([$"coin[{episode.Coin * 2}]", $"xp[{episode.Exp * 2}]"], Win(3));
        // One star pays four thirds in whole numbers, multiplied first and then divided: 100 coins
        // would give 400 / 3 = 133.
        Assert.Equal([$"coin[{episode.Coin * 4 / 3}]", $"xp[{episode.Exp * 4 / 3}]"], Win(1));
        // Three stars double the prize and the triple start takes that three times, hence six.
        // This start is accepted only because the single star before it didn't lower the best
        // rating.
        Assert.Equal([$"coin[{episode.Coin * 6}]", $"xp[{episode.Exp * 6}]"], Win(3, triple: true));
        var player = Console.Account;
        // Three plain starts and a triple one cost 1 + 1 + 1 + 3 = 6 times the episode's energy.
        Assert.Equal((3, 11, 100 - 6 * episode.Energy), (player.EpisodeStars[11], player.LastEpisode, player.Energy.Count));

        List<string>? Win(int stars, bool triple = false)
        {
            Start(Next, ("in3x", triple));
            now += TimeSpan.FromSeconds(5);
            return Report(Next, stars).DataAsObject<PveFinish>().RewardsInfo?.RewardChange?.Reward;
        }
    }

    /// <summary>
    /// Monsters are written as kind:level. 76 brings nothing at level 39 and a quarter more coins
    /// at 40. In the third row the second 76 adds nothing, and 75:20 brings the remaining 0.10,
    /// added to the 0.25 and not multiplied with it.
    /// </summary>
    [Theory]
    [InlineData("76:39", "", 1, 1, 0)] // still closed
    [InlineData("76:40", "", 1.25, 1, 0)]
    [InlineData("76:40 76:1 75:20", "", 1.35, 1, 0)] // a kind counts once
    [InlineData("13:1", "36:40 49:20", 1, 1.15, 10)]
    public void Reward_abilities_of_team_and_assistants_are_settled(string team, string assistants, double coins, double xp, int seconds)
    {
        var tables = GameTables.LoadBaked();
        var episode = tables.MainEpisodeMap.findById(Next)!;
        LineUp(team, assistants);
        int limit = Start(Next).DataAsObject<PveStart>().BattleControlView!.BattleDurationInSecond;
        // Extra seconds are added once to the sum of all waves, not to each wave.
        Assert.Equal(tables.GetBattleConfigs(episode.BattleId).Sum(wave => wave.TimeLimit) + seconds, limit);

        // The team is swapped while the battle is open; the prize below must still follow the one
        // that started.
        LineUp("13:1", ""); // too late to change anything
        now += TimeSpan.FromSeconds(5);
        var paid = Report(Next, 0).DataAsObject<PveFinish>().RewardsInfo!.RewardChange!.Reward!;
        // Fractions are cut off, not rounded. The slice drops what follows coins and experience,
        // such as the reward for the first victory.
        Assert.Equal([$"coin[{(int)(episode.Coin * coins)}]", $"xp[{(int)(episode.Exp * xp)}]"], paid[..2]);
    }

    /// <summary>
    /// The friend's ability opens at level 40 like one's own. Team and friend both bringing 76 give
    /// 1 + 0.25 + 0.25 = 1.5, so the rule that a kind counts once doesn't reach across to the
    /// helper.
    /// </summary>
    [Theory]
    [InlineData(39, "13:1", 1)]
    [InlineData(40, "13:1", 1.25)]
    [InlineData(40, "76:40", 1.5)]
    public void A_friend_s_monster_brings_what_its_abilities_promise(int level, string team, double coins)
    {
        LineUp(team, "");
        var ann = OtherPlayer.Create(() => server, "Ann",
            console => console.Edit(player => player.AvatarCardId = console.Monster("76", level)));
        ann.Befriend(new(() => server, Console.Account.Id));
        // Asking for the list has to come before the start, since a helper who was never offered
        // is refused.
        Call(Methods.Friend.GetBattleHelperList_MethodName);
        Assert.Equal([ann.Id], Console.Account.HelperAbilities.Keys); // a stranger's monster uses none

        Start(Next, ("helperUId", ann.Id), ("helperAvatarId", "76"));
        now += TimeSpan.FromMinutes(1);
        var paid = Report(Next, 0, helper: ann.Id).DataAsObject<PveFinish>().RewardsInfo!.RewardChange!.Reward!;
        Assert.Equal($"coin[{(int)(GameTables.LoadBaked().MainEpisodeMap.findById(Next)!.Coin * coins)}]", paid[0]);
    }

    [Theory]
    [InlineData("robot", 10)]
    [InlineData("", 0)]
    public void A_victory_with_a_helper_brings_friend_points(string helper, int points)
    {
        // An empty helper id means none, even with a monster named beside it. The report has to
        // repeat the same helper, or it is refused.
        Start(Next, ("helperUId", helper), ("helperAvatarId", "13"));
        now += TimeSpan.FromMinutes(1);
        Assert.True(Report(Next, 3, helper: helper).Success);
        Assert.Equal(points, Console.Account.Wallet.GetValueOrDefault(Currency.FreeSummonPoints));
    }

    [Fact]
    public void The_star_that_fills_a_quarter_of_its_chapter_sends_one_prize()
    {
        // A quarter of 24 is 6 stars. Two stars on the next episode make 5 and send nothing, three
        // make 6 and send the prize, and three again add no star. The expected numbers are running
        // totals of the mail, so the last 1 means that no second prize came.
        Console.Story(10); // 3 of 24 stars
        foreach (var (stars, prizes) in new[] { (2, 0), (3, 1), (3, 1) })
        {
            Start(Next);
            now += TimeSpan.FromMinutes(1);
            Report(Next, stars);
            Assert.Equal(prizes, Console.Account.Mail.Values.Count(mail => mail.Reason == ChangeReason.DramaChapterStarReward));
        }
    }

    [Fact]
    public void A_lucky_team_s_drops_count_twice()
    {
        LineUp("23:40 68:40", "");
        Start(Next);
        // The abilities are settled at the start and kept with the battle, which is where the edit
        // below can reach them.
        Assert.Equal(new() { [DelayEffectType.ITEM] = 25, [DelayEffectType.ITEM_DOUBLE] = 20 }, Console.Account.Battle!.Perks);

        Console.Edit(player =>
        {
            player.Battle!.Booty = new() { Found = ["coin[7]"] };
            // A chance of 100 takes the luck out of doubling, so coin[7] has to become coin[14].
            player.Battle.Perks[DelayEffectType.ITEM_DOUBLE] = 100;
        });
        now += TimeSpan.FromSeconds(5);
        Assert.Equal(["coin[14]"], Report(Next, 0).DataAsObject<PveFinish>().RewardsInfo!.DropChange!.Reward);
    }

    [Fact]
    public void A_lucky_team_finds_more_cards()
    {
        int plain = CardsDropped("13:1");
        // The drops are random, so the gain is held between 4 and 25 percent of the plain team's
        // count and not to an exact number.
        Assert.InRange(CardsDropped("23:40"), plain * 1.04, plain * 1.25);

        int CardsDropped(string team)
        {
            LineUp(team, "");
            // A drop may hold several rewards parted by semicolons: "a;b" counts as two, and a
            // missing one as none.
            return Starts(400).SelectMany(start => start.CalculatedWavesRewards!.Values).SelectMany(wave => wave.Values)
                .Sum(drop => drop.Normal?.Split(';').Length ?? 0);
        }
    }

    // The episode's boss is Divina, which only Anima beats.
    [Theory]
    [InlineData("15:1", 35, 65)]
    [InlineData("14:1", 0, 0)]
    [InlineData("13:1", 0, 0)]
    [InlineData("15:1 13:1", 0, 0)]
    public void A_team_that_outmatches_the_boss_gets_a_bonus_every_other_time(string team, int least, int most)
    {
        LineUp(team, "");
        // With even odds, 100 starts give 50 bonuses with a standard deviation of 5, so 35 to 65
        // allows three deviations each way. The last row shows that one member of another kind
        // takes the bonus away.
        Assert.InRange(Starts(100).Count(start => !string.IsNullOrEmpty(start.RaceOverBonusId)), least, most);
    }

    [Fact]
    public void Only_a_skill_kill_brings_a_special_drop_and_only_from_an_enemy_without_another()
    {
        var booty = new Booty();
        booty.Carried["7"] = new()
        {
            ["1"] = new() { Normal = "a", Special = "b" },
            ["2"] = new() { Special = "c" },
            ["3"] = new() { Special = "d" },
        };
        // Enemy 1 yields "a" alone, since its normal drop shuts out the special one. Enemy 2
        // yields "c" once though it is named twice. Enemy 9 carries nothing, and enemy 3 is named
        // under wave 8 while its drop lies in wave 7, so both are passed over.
        Assert.Equal("a;c;", booty.Collect(new() { ["7"] = ["1", "2", "2", "9"], ["8"] = ["3"] }));
    }

    /// <summary>
    /// Makes new cards from text such as "76:40 75:20" and puts them in the first team. An empty
    /// text gives an empty line, because empty entries are removed before they are split into kind
    /// and level.
    /// </summary>
    void LineUp(string team, string assistants)
    {
        var main = Cards(team);
        var backs = Cards(assistants);
        Console.Edit(player =>
        {
            player.Parties[0] = main;
            player.Backs[0] = backs;
        });

        List<string> Cards(string line) => [.. line.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(member => member.Split(':')).Select(member => Console.Monster(member[0], int.Parse(member[1])))];
    }

    /// <summary>
    /// The energy is given at once, but the battles start only while the result is enumerated, so
    /// going through it twice would start them twice. No result is reported in between.
    /// </summary>
    IEnumerable<PveStart> Starts(int count)
    {
        Console.Energy(100 * count);
        return Enumerable.Range(0, count).Select(_ => Start(Next, ("above", true)).DataAsObject<PveStart>());
    }

    /// <summary>
    /// The extra values are written over the defaults, so ("teamIndex", 3) replaces the 0.
    /// </summary>
    RawResponse Start(string episode, params (string Key, object Value)[] more)
    {
        Dictionary<string, object?> call = new() { ["eId"] = episode, ["teamIndex"] = 0, ["above"] = false };
        foreach (var (key, value) in more) call[key] = value;
        return Console.Call("story.startEpisode", call);
    }

    /// <summary>
    /// The defaults match those of Start: first team, no helper. A test that starts with a helper
    /// has to name it here too.
    /// </summary>
    RawResponse Report(string episode, int stars, int team = 0, string helper = "", string method = "story.loadEpisode") =>
        Console.Call(method, new() { ["p1"] = episode, ["p6"] = stars, ["p2"] = new { }, ["p3"] = helper, ["p7"] = team });

    /// <summary>
    /// The call comes as a function, so that it runs inside Refused and not before it.
    /// </summary>
    void AssertRefused(GameErrorCodes code, Func<RawResponse> call) => Assert.Equal(code, Refused(call).Code());
}
