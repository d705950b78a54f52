namespace Pembra.Bench;

/// <summary>Starts the battle of an episode with the first team, without the screens that lead there.</summary>
public static class Episodes
{
    /// <summary>Returns when the start banner is over.</summary>
    /// <param name="bestStars">Of earlier wins; -1 for none.</param>
    public static Play Fight(this Play play, string episodeId, int bestStars = -1, bool sideStory = false)
    {
        Load(episodeId, bestStars, sideStory);
        play.Find<BattleStartAnim>();
        return play.Until(() => !play.Shows<BattleStartAnim>());
    }

    public static void Load(string episodeId, int bestStars = -1, bool sideStory = false)
    {
        var episode = (sideStory ? GameConfig.SubEpisodeMap : GameConfig.MainEpisodeMap).findById(episodeId)!;
        BattleData data = sideStory ? SubBattlePointData.Create(episode, bestStars) : BattlePointData.Create(episode, bestStars);
        BattleKind.Of(sideStory ? BattleType.SUB : BattleType.PVE)
            .LoadBattle(data, 0, Player.Instance.Team.GetTeam(0, TeamType.pve, isClone: true), null);
    }
}
