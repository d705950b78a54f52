using static Pembra.Rpc.Methods.Story;

namespace Pembra.Bench;

/// <summary>
/// A new account's way through the story, by the server's own rules: every drama is read, and every battle won once with one or two stars.
/// Side stories are met as they open, but their rewards are left aside.
/// </summary>
public sealed class Career(Sandbox land)
{
    const int MostTries = 5;

    /// <summary>Whoever plays with care spends all winnings as the <see cref="Coach"/> says, before each battle.</summary>
    /// <param name="summons">Whether the player claims achievements, and spends all gems and tickets on rare summons.</param>
    public List<Attempt> Walk(bool summons)
    {
        var keeper = new Keeper(land);
        List<Attempt> attempts = [];
        var closed = GameConfig.SubEpisodeMap.allValue.Where(episode => episode.Type == "battle").ToList();
        Follow(keeper, GameConfig.MainEpisodeMap.allValue, episode =>
        {
            if (summons)
            {
                keeper.ClaimTrophies();
                keeper.Summon();
            }
            keeper.Merge();
            var opened = closed.FindAll(keeper.MayEnter);
            closed.RemoveAll(opened.Contains);
            attempts.AddRange([.. opened.Select(side => Prepare(keeper, side, isSideStory: true)), Prepare(keeper, episode, isSideStory: false)]);
        });
        return attempts;
    }

    /// <summary>
    /// Whoever just plays on keeps the tutorial's team, takes the first helper of the list, leaves trophies and mail lying, and feeds the
    /// team only after a defeat. Gives the first try at each battle; one that is lost again and again counts as won in the end.
    /// </summary>
    public List<(Attempt Attempt, Trial Trial)> Stroll(IEnumerable<MainEpisodeConfig> episodes, Func<Attempt, Trial> fight)
    {
        var keeper = new Keeper(land);
        List<(Attempt, Trial)> firstTries = [];
        Follow(keeper, episodes, episode =>
        {
            var attempt = SetOut(episode);
            var trial = fight(attempt);
            firstTries.Add((attempt, trial));
            for (int tries = 1; trial.Won == false && tries < MostTries; tries++)
            {
                keeper.Merge(keeper.Account.Parties[0]);
                trial = fight(SetOut(episode));
            }
        });
        return firstTries;

        Attempt SetOut(MainEpisodeConfig episode) => new(episode, false, keeper.Account, keeper.Account.Parties[0], keeper.FirstHelper());
    }

    static void Follow(Keeper keeper, IEnumerable<MainEpisodeConfig> episodes, Action<MainEpisodeConfig> meet)
    {
        int start = keeper.Account.LastEpisode;
        foreach (var episode in episodes.Where(episode => ConfigNumber.Parse(episode.DescId) > start))
        {
            keeper.Self.Edit(console => console.Energy(episode.Energy));
            if (episode.Type == "drama")
            {
                keeper.Call(EndEpisode_MethodName, new() { ["eId"] = episode.DescId, ["star"] = StoryDramaLogic.DramaReadAllStars });
                continue;
            }
            meet(episode);
            Win(keeper, episode);
        }
    }

    static Attempt Prepare(Keeper keeper, MainEpisodeConfig episode, bool isSideStory)
    {
        var team = keeper.Field(episode.MonsterBossID);
        return new(episode, isSideStory, keeper.Account, team, keeper.ChooseHelper().Monster);
    }

    static void Win(Keeper keeper, MainEpisodeConfig episode)
    {
        keeper.Call(StartEpisode_MethodName, new() { ["eId"] = episode.DescId, ["teamIndex"] = 0 });
        keeper.Pass(TimeSpan.SecondsPerMinute);
        keeper.Call(SecureEndEpisode_MethodName,
            new() { ["p1"] = episode.DescId, ["p6"] = Dice.Range(1, 3), ["p2"] = new { }, ["p3"] = "", ["p7"] = 0 });
    }
}
