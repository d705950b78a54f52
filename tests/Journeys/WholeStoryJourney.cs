using System.Text.RegularExpressions;
using Pembra.Bench;

namespace Pembra.Tests;

/// <summary>A new player's way from the first cell to the last, by taps alone. Only the clock is moved, for energy.</summary>
public partial class WholeStoryJourney
{
    const int MostTries = 20;
    const string SideStory = "4"; // it has to be earned on the way

    [Fact]
    public void Three_chapters_and_a_side_story_are_played_without_anything_missing()
    {
        for (int seed = 1; seed <= Runs.Count(1, 6); seed++) PlayThrough(seed);
    }

    static void PlayThrough(int seed)
    {
        using var play = Play.Start(seed: seed);
        int start = play.Account.LastEpisode;
        var story = GameConfig.MainEpisodeMap.allValue.ToList();
        foreach (var episode in story.Take(start))
            play.OpenEpisodes(episode.DescId).TapEpisode(episode.DescId).Wait(1).Settle(Proofread);
        foreach (var episode in story.Skip(start)) Finish(play, episode, () => play.Account.LastEpisode >= int.Parse(episode.DescId));
        foreach (var episode in GameConfig.SubEpisodeMap.allValue.Where(episode => episode.SecDescId == SideStory))
            Finish(play, episode, () => play.Account.SubSections.GetValueOrDefault(SideStory) >= int.Parse(episode.DescId));

        var warnings = play.Lines.FindAll(line => !line.StartsWith(nameof(LogLevel.Info)));
        Assert.True(warnings is [], string.Join('\n', warnings.Distinct()));
        play.AssertSameCollection();
    }

    static void Finish(Play play, MainEpisodeConfig episode, Func<bool> isDone)
    {
        if (episode.Type == "battle")
        {
            new Coach(play.Account).Meals().ForEach(meal => Merge(play, meal));
            SetTeam(play, new Coach(play.Account).Team(episode));
        }
        for (int tries = 0; !isDone(); tries++)
        {
            Assert.True(tries < MostTries, $"Episode {episode.DescId} was lost {tries} times");
            if (Player.Instance.PlayerEnergyData.Available < episode.Energy) play.SkipTime(TimeSpan.FromHours(2)).Wait(1);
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
        List<string> magas = [.. meal.Magas];
        Assert.True(play.MergeSpares(meal.Target, food => food.IsMaga() ? magas.Remove(food.DescId) : meal.Cards.Contains(food.Id)));
    }

    // From the leader on: a member who stands further back changes places.
    static void SetTeam(Play play, List<string> team)
    {
        if (play.Account.Parties[0].SequenceEqual(team)) return;

        play.Tap("moreBtn").Wait(0.5f).Tap("TeamBtn").Wait(1);
        foreach (var (place, id) in team.Index())
        {
            var page = (NewTeamItemRender)play.Find<NewTeamsView>().TeamsSnap.GetFrontItemRender();
            if (page.Model.CurrentTeam.ElementAtOrDefault(place)?.Id == id) continue;
            play.TapCard(play.Tap($"Member{place + 1}").Step().Find<MonstersSelectView>(), MonsterCache.Get(id)!).Find<NewTeamEditScreen>();
        }
        play.Tap("homeBtn").Until(() => play.Account.Parties[0].SequenceEqual(team));
    }

    [GeneratedRegex(@"\w_\w|\{\w*\}")]
    private static partial Regex KeyOrPlaceholder();
}
