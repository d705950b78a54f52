namespace Pembra.Server;

/// <summary>Which episodes a player may enter, and what finishing one changes.</summary>
public sealed class StoryProgress(GameTables tables, StarPrizes prizes, Deeds deeds)
{
    /// <summary>An episode of the main story that the player has reached; any other refuses the call.</summary>
    public MainEpisodeConfig MainEpisode(Account player, string id, string type)
    {
        var episode = Find(tables.MainEpisodeMap, id, type);
        return Number(episode) <= player.LastEpisode + 1 ? episode : throw Locked();
    }

    /// <summary>An episode of an unlocked side story whose earlier episodes are done; any other refuses the call.</summary>
    public MainEpisodeConfig SubEpisode(Account player, string id, string type)
    {
        var episode = Find(tables.SubEpisodeMap, id, type);
        var section = tables.SubSectionMap.findById(episode.SecDescId)!;
        int bestLevel = player.Album.GetValueOrDefault(section.MonsterDescId)?.Level ?? 1;
        int next = Math.Max(player.SubSections.GetValueOrDefault(section.DescId) + 1, tables.SubSectionToSubEpisode[section.DescId].Low);
        return Number(episode) <= next && section.Conditions.Eval(section.MonsterDescId, player.Album.ContainsKey, bestLevel)
            ? episode
            : throw Locked();
    }

    /// <summary>The best result so far; -1 for an episode that was never finished.</summary>
    public static int Stars(Account player, MainEpisodeConfig episode) => player.EpisodeStars.GetValueOrDefault(Number(episode), -1);

    public void FinishMain(Account player, MainEpisodeConfig episode, int stars)
    {
        player.EpisodeStars[Number(episode)] = Math.Max(Stars(player, episode), stars);
        player.LastEpisode = Math.Max(player.LastEpisode, Number(episode));
        deeds.Tell(player, Deed.EpisodeReached, player.LastEpisode);
        deeds.Tell(player, Deed.StarsReached);
        prizes.Send(player);
    }

    public static bool IsOfTutorial(MainEpisodeConfig episode) => Number(episode) <= StoryDataModel.FTUE_Last_Episode_ID;

    public static bool IsSubDone(Account player, MainEpisodeConfig episode) =>
        Number(episode) <= player.SubSections.GetValueOrDefault(episode.SecDescId);

    /// <summary>Gives the rewards now due: the episode's for its first time, and the side story's with its last episode.</summary>
    public string FinishSub(Account player, MainEpisodeConfig episode)
    {
        if (IsSubDone(player, episode)) return "";
        player.SubSections[episode.SecDescId] = Number(episode);
        deeds.Tell(player, Deed.SideEpisodeDone);
        bool isLast = Number(episode) == tables.SubSectionToSubEpisode[episode.SecDescId].High;
        return isLast ? $"{episode.RewardF};{tables.SubSectionMap.findById(episode.SecDescId)!.CompleteReward}" : episode.RewardF;
    }

    static int Number(MainEpisodeConfig episode) => ConfigNumber.Parse(episode.DescId);

    static MainEpisodeConfig Find(ConfigMap<MainEpisodeConfig> table, string id, string type) =>
        table.findById(id) is { } episode && episode.Type == type
            ? episode : throw new GameError(GameErrorCodes.BadRequest, $"no such {type}");

    static GameError Locked() => new(GameErrorCodes.PleaseReturnToMainPage, "the episode is still locked");
}
