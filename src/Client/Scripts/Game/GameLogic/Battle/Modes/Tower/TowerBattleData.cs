/*
 * Holds what a tower battle needs beyond an event battle: its episode, its story scenes and the
 * player's earlier star rating. One Create takes plain values and loads the waves by battle id;
 * the other reads an episode's config, calls the first and then adds boss, energy and chapter.
 */
namespace Pembra;

/// <summary>A battle on a floor of the tower.</summary>
public class TowerBattleData : EventBattleData, IEpisodeBattle
{
    public string EpisodeId { get; set; } = "";
    public string? BeforeBattleDramaId { get; set; }
    public string? WinBattleDramaId { get; set; }
    public string? LostBattleDramaId { get; set; }
    public int BattleWinStar { get; set; }
    public int ChapterID { get; set; }

    public static TowerBattleData Create(
        string episodeId, string battleId, string? beforeDrama, string? winDrama, string? lostDrama, int winStars)
    {
        var data = new TowerBattleData { EpisodeId = episodeId, BattleId = battleId, BattleWinStar = winStars };
        data.BeforeBattleDramaId = beforeDrama;
        data.WinBattleDramaId = winDrama;
        data.LostBattleDramaId = lostDrama;
        data.SetWaves(GameConfig.GetTowerBattleConfigs(battleId));
        return data;
    }

    public static TowerBattleData Create(MainEpisodeConfig ec, int winStars)
    {
        var data = Create(ec.DescId, ec.BattleId, ec.DramaId, ec.WinDramaId, ec.LostDramaId, winStars);
        data.BossID = ec.MonsterBossID;
        data.Energy = ec.Energy;
        // Throws when the config's chapter id is not a whole number.
        data.ChapterID = int.Parse(ec.ChaDescId);
        return data;
    }

    /// <summary>
    /// Only a negative rating means new; 0 stars already counts as played.
    /// </summary>
    public override bool IsNewBattle() => BattleWinStar < 0;

    public override bool IsThreeStarCompletedBefore() => BattleWinStar == 3;
}
