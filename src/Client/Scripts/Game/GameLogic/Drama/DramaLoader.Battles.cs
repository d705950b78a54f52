/*
 * Gathers the dramas of a chapter, sub section or tower battle and hands them to Check together
 * with the download that brings their files. The lines are passed as a function, so they are
 * looked up when Check asks for them and not when the battle is chosen.
 */
namespace Pembra;

// A battle needs the dramas before and after it, and those with which its waves walk in.
public partial class DramaLoader
{
    public static void CheckBattleDrama(string chapterID, BattlePointData pointData, DownloadAssetCallback callback) =>
        Check(Dramas.EnsurePveDramaDownloaded, chapterID, () => LinesOf(pointData, DramaType.Pve_Drama), callback);

    public static void CheckSubBattleDrama(string subSectionId, SubBattlePointData pointData, DownloadAssetCallback callback) =>
        Check(Dramas.EnsureSubDramaDownloaded, subSectionId, () => LinesOf(pointData, DramaType.Sub_Drama), callback);

    /// <summary>
    /// Tower battles use the event download, and their waves name the opening drama in a config of
    /// their own.
    /// </summary>
    public static void CheckTowerBattleDrama(string eventID, TowerBattleData towerData, DownloadAssetCallback callback) =>
        Check(Dramas.EnsureEventDramaDownloaded, eventID, () => Lines(DramaType.Tower_Drama,
        [
            towerData.BeforeBattleDramaId, towerData.WinBattleDramaId, towerData.LostBattleDramaId,
            .. towerData.BattleWaves.Select(wave => wave.GetTowerConfig()?.StartDramaId),
        ]), callback);

    /// <summary>
    /// A wave without a config adds a null id instead of failing.
    /// </summary>
    static List<DramaConfig> LinesOf(EpisodeBattleData battle, DramaType type) => Lines(type,
    [
        battle.BeforeBattleDramaId, battle.WinBattleDramaId, battle.LostBattleDramaId,
        .. battle.BattleWaves.Select(wave => wave.GetPveConfig()?.StDramaId),
    ]);
}
