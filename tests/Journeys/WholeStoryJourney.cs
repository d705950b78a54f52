/*
 * Plays the story as a player would and checks that it can be finished. PlayThrough walks through
 * the main episodes and then a side story, handing each to Finish, which strengthens the cards,
 * sets the team that Coach proposes and tries until the account shows the episode as done.
 * Proofread is passed along to look for untranslated texts on the way. Two further tests cover the
 * ends of later books and, by a simulated Career without summons, the levels a player reaches from
 * the story alone.
 */
using System.Text.RegularExpressions;
using Pembra.Bench;

namespace Pembra.Tests;

/// <summary>A new player's way from the first cell to the last, by taps alone. Only the clock is moved, for energy.</summary>
public partial class WholeStoryJourney
{
    /// <summary>
    /// The book ends are numbers of episodes to take from the start of the list; a short run stops
    /// after the first book.
    /// </summary>
    const int MostTries = 20, EndOfFirstBook = 39, EndOfLastBook = 101;
    const string SideStory = "4"; // it has to be earned on the way

    [Fact]
    public void The_story_and_a_side_story_are_played_without_anything_missing()
    {
        for (int seed = 1; seed <= Runs.Count(1, 3); seed++) PlayThrough(seed);
    }

    [Theory]
    [InlineData(69, "107", "106")]
    [InlineData(100, "124", "123")]
    public void A_later_book_ends_with_those_whom_it_was_about(int finale, string prize, string lastPrize)
    {
        using var play = Play.Start(server =>
        {
            server.Story(finale - 1);
            List<string> team = [.. new[] { "47", "7", "3", "22" }.Select(kind => server.Monster(kind, 70))];
            server.Edit(player => player.Parties[0] = team);
        }).Settle();
        // The account starts just before the finale, so both the finale and the episode after it
        // are played; each prize is looked up in the album afterwards.
        foreach (int id in new[] { finale, finale + 1 })
            Finish(play, GameConfig.MainEpisodeMap.findById($"{id}")!, () => play.Account.LastEpisode >= id);

        Assert.Contains(prize, play.Account.Album.Keys);
        Assert.Contains(lastPrize, play.Account.Album.Keys);
        play.AssertSameCollection();
    }

    [Fact]
    public void The_story_alone_leads_to_the_auction_to_duels_and_to_slots()
    {
        using var play = Play.Start();
        using var land = new Sandbox(Play.FirstDay, seed: 1);
        // Each attempt carries the player as of that moment, so the levels below are those reached
        // by the end of a chapter, not by the end of the walk.
        var attempts = new Career(land).Walk(summons: false).FindAll(attempt => !attempt.IsSideStory);
        var limits = GameConfig.Tables.Const;
        Attempt EndOfChapter(int chapter) =>
            attempts.Last(attempt => GameConfig.MainSectionMap.findById(attempt.Episode.SecDescId)!.ChapDescId == $"{chapter}");
        IEnumerable<int> Levels(Attempt attempt) => attempt.Members.Select(id => Coach.Level(attempt.Player.Cards[id]));

        Assert.True(GameConfig.Tables.UserLevels.LevelOf(EndOfChapter(6).Player.Xp) >= limits.AuctionLevelLimit);
        // Duels need every member at the level, so the weakest counts; for the slots below one
        // strong card is enough, so the highest does.
        Assert.True(Levels(EndOfChapter(PVPManager.UnlockChapter)).Min() >= limits.PvpMinCardLevelInTeam);
        Assert.True(Levels(EndOfChapter(9)).Max() >= limits.MonsterMainSlotLV);
    }

    static void PlayThrough(int seed)
    {
        using var play = Play.Start(seed: seed);
        int start = play.Account.LastEpisode;
        var story = GameConfig.MainEpisodeMap.allValue.Take(Runs.Count(EndOfFirstBook, EndOfLastBook)).ToList();
        // These episodes are done from the start, and Finish would return at once for them. They
        // are opened and tapped here so that their texts are proofread too.
        foreach (var episode in story.Take(start))
            play.OpenEpisodes(episode.DescId).TapEpisode(episode.DescId).Wait(1).Settle(Proofread);
        foreach (var episode in story.Skip(start)) Finish(play, episode, () => play.Account.LastEpisode >= int.Parse(episode.DescId));
        foreach (var episode in GameConfig.SubEpisodeMap.allValue.Where(episode => episode.SecDescId == SideStory))
            Finish(play, episode, () => play.Account.SubSections.GetValueOrDefault(SideStory) >= int.Parse(episode.DescId));

        // Any line that is not plain information fails the run, even if the story itself was
        // completed.
        var warnings = play.Lines.FindAll(line => !line.StartsWith(nameof(LogLevel.Info)));
        Assert.True(warnings is [], string.Join('\n', warnings.Distinct()));
        play.AssertSameCollection();
    }

    static void Finish(Play play, MainEpisodeConfig episode, Func<bool> isDone)
    {
        if (episode.Type == "battle")
        {
            // Merging changes the cards, so a new Coach looks at the account again before it
            // proposes a team.
            new Coach(play.Account).Meals().ForEach(meal => Merge(play, meal));
            SetTeam(play, new Coach(play.Account).Team(episode.MonsterBossID));
        }
        // The condition is asked before each try, so an episode already done costs nothing. At the
        // twentieth loss the assertion stops the loop.
        for (int tries = 0; !isDone(); tries++)
        {
            Assert.True(tries < MostTries, $"Episode {episode.DescId} was lost {tries} times");
            if (Player.Instance.PlayerEnergyData.Available < episode.Energy) play.SkipTime(TimeSpan.FromHours(2)).Wait(2).Settle();
            play.OpenEpisodes(episode.DescId).Look($"whole-{episode.DescId}").StartEpisode(episode.DescId).Settle(Proofread);
        }
    }

    // Not while blows are traded: those are most frames, and they show only numbers.
    static void Proofread()
    {
        if (BattleManager.Exists && BattleManager.Instance is { BattleLocked: false, IsBattleStop: false }) return;
        Assert.DoesNotContain(Play.ShownTexts().Select(label => label.text), KeyOrPlaceholder().IsMatch);
    }

    static void Merge(Play play, Meal meal)
    {
        // A maga is matched by kind, and each match strikes one from this copy: if two of a kind
        // are listed, a third is refused. Other cards are matched by their own id.
        List<string> magas = [.. meal.Magas];
        Assert.True(play.MergeSpares(meal.Target, food => food.IsMaga() ? magas.Remove(food.DescId) : meal.Cards.Contains(food.Id)));
    }

    // From the leader on: a member who stands further back changes places.
    static void SetTeam(Play play, List<string> team)
    {
        if (play.Account.Parties[0].SequenceEqual(team)) return;

        play.Tap("moreBtn").Tap("TeamBtn").Wait(1);
        // Places count from 0 but the buttons from 1, so the leader at place 0 is "Member1". The
        // page is fetched again in each round because choosing a card leads through other screens.
        foreach (var (place, id) in team.Index())
        {
            var page = (NewTeamItemRender)play.Find<NewTeamsView>().TeamsSnap.GetFrontItemRender();
            if (page.Model.CurrentTeam.ElementAtOrDefault(place)?.Id == id) continue;
            play.TapCard(play.Tap($"Member{place + 1}").Step().Find<MonstersSelectView>(), MonsterCache.Get(id)!).Find<NewTeamEditScreen>();
        }
        // Waits for the account, not the page, to hold the team, so the next battle starts with
        // it.
        play.Tap("homeBtn").Until(() => play.Account.Parties[0].SequenceEqual(team));
    }

    /// <summary>
    /// Finds raw keys such as "skill_name", through the "l_n" in it, and unfilled places such as
    /// "{0}" or "{}". An underscore between spaces does not match.
    /// </summary>
    [GeneratedRegex(@"\w_\w|\{\w*\}")]
    private static partial Regex KeyOrPlaceholder();
}
