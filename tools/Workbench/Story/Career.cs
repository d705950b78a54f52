using static Pembra.Rpc.Methods.Story;

namespace Pembra.Bench;

/// <summary>
/// A new account's way through the story, by the server's own rules: every drama is read, every battle won once with one or two stars,
/// and all winnings are spent as the <see cref="Coach"/> says. Side stories are met as they open, but their rewards are left aside.
/// </summary>
/// <param name="summons">Whether the player claims achievements, and spends all gems and tickets on rare summons.</param>
public sealed class Career(Sandbox land, bool summons)
{
    public List<Attempt> Walk()
    {
        var keeper = new Keeper(land);
        List<Attempt> attempts = [];
        var closed = GameConfig.SubEpisodeMap.allValue.Where(episode => episode.Type == "battle").ToList();
        int start = keeper.Account.LastEpisode;
        foreach (var episode in GameConfig.MainEpisodeMap.allValue.Where(episode => ConfigNumber.Parse(episode.DescId) > start))
        {
            keeper.Self.Edit(console => console.Energy(episode.Energy));
            if (episode.Type == "drama")
            {
                keeper.Call(EndEpisode_MethodName, new() { ["eId"] = episode.DescId, ["star"] = StoryDramaLogic.DramaReadAllStars });
                continue;
            }
            if (summons)
            {
                keeper.ClaimTrophies();
                keeper.Summon();
            }
            keeper.Merge();
            var opened = closed.FindAll(keeper.MayEnter);
            closed.RemoveAll(opened.Contains);
            attempts.AddRange([.. opened.Select(side => Prepare(keeper, side, isSideStory: true)), Prepare(keeper, episode, isSideStory: false)]);
            Win(keeper, episode);
        }
        return attempts;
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
