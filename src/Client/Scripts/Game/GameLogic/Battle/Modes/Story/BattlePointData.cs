/*
 * Builds main-story battles through the inherited generic Create and reads their waves from the
 * main battle configuration.
 */
namespace Pembra;

/// <summary>A battle of the main story.</summary>
public class BattlePointData : EpisodeBattleData
{
    const int LastTutorialBattle = 8;

    public static BattlePointData Create(
        string? sectionId, string? episodeId, string battleId, string? beforeDrama, string? winDrama, string? lostDrama, int winStars) =>
        Create<BattlePointData>(sectionId, episodeId, battleId, beforeDrama, winDrama, lostDrama, winStars);

    public static BattlePointData Create(MainHardConfig hec, int winStars) => Create<BattlePointData>(hec, winStars);

    public static BattlePointData Create(MainEpisodeConfig ec, int winStars) => Create<BattlePointData>(ec, winStars);

    /// <summary>
    /// For a battle known only by its id, without section, episode or dramas.
    /// </summary>
    public static BattlePointData Create(string battleId, int winStars) => Create(null, null, battleId, null, null, null, winStars);

    /// <summary>
    /// Battle 8 gives false and battle 9 true. The id must be a whole number, or the parsing
    /// throws.
    /// </summary>
    public override bool CanUseRaceOver() => int.Parse(BattleId) > LastTutorialBattle;

    public override bool IsThreeStarCompletedBefore() => BattleWinStar == 3;

    protected override List<MainBattlesConfig> WaveRows() => GameConfig.GetBattleConfigs(BattleId);
}
