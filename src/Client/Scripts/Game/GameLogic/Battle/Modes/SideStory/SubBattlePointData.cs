/*
 * Builds side-story battles through the inherited generic Create, with the type fixed so that
 * callers get a SubBattlePointData.
 */
namespace Pembra;

/// <summary>A battle of a side story.</summary>
public class SubBattlePointData : EpisodeBattleData
{
    public static SubBattlePointData Create(
        string? sectionId, string? episodeId, string battleId, string? beforeDrama, string? winDrama, string? lostDrama, int winStars) =>
        Create<SubBattlePointData>(sectionId, episodeId, battleId, beforeDrama, winDrama, lostDrama, winStars);

    public static SubBattlePointData Create(MainHardConfig hec, int winStars) => Create<SubBattlePointData>(hec, winStars);

    public static SubBattlePointData Create(MainEpisodeConfig ec, int winStars) => Create<SubBattlePointData>(ec, winStars);

    /// <summary>
    /// The rows come from the side-story battles and are looked up by BattleId, which must be set
    /// before.
    /// </summary>
    protected override List<MainBattlesConfig> WaveRows() => GameConfig.GetSubBattleConfigs(BattleId);
}
