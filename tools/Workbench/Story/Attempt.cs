/*
 * Holds one battle that a simulated player is about to try, and picks its title and battle data by
 * the kind of episode.
 */
using Pembra.Rpc;
using Pembra.Server;

namespace Pembra.Bench;

/// <summary>A player as they stand before a battle that they have never fought.</summary>
public sealed record Attempt(MainEpisodeConfig Episode, bool IsSideStory, Account Player, List<string> Members, MonsterBattleData Helper)
{
    public bool IsTower { get; init; }

    public string Title()
    {
        // The tower is asked about first, here and in Battle, because a floor copied from a story
        // attempt keeps that attempt's IsSideStory.
        if (IsTower) return LocManager.TowerEpisodeTitle("TowerEpisode", Episode.DescId);
        return IsSideStory ? LocManager.SubEpisodeTitle(Episode.DescId) : LocManager.MainEpisodeTitle(Episode.DescId);
    }

    public BattleData Battle()
    {
        if (IsTower) return TowerBattleData.Create(Episode, -1);
        return IsSideStory ? SubBattlePointData.Create(Episode, -1) : BattlePointData.Create(Episode, -1);
    }

    public List<MonsterModel> Team(Play play) => Lineup.Of(play, Player, Members, Helper);
}
