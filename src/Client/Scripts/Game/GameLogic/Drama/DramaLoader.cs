namespace Pembra;

public delegate void DownloadAssetCallback(bool success);
public delegate List<DramaConfig> ParseDramaDelegate();

/// <summary>
/// Makes a drama ready to play: its lines, then the pictures and voices that they need, behind a loading screen if any is missing.
/// </summary>
public class DramaLoader : AssetProgressLoader
{
    delegate void Ensure(string id, Action<bool> callback);

    const string MeetVoice = "vo_meet_";

    protected static DramaLoader? currentLoader;
    DownloadAssetCallback? callback;

    /// <summary>The lines have arrived, or failed to; the pictures may still be on their way.</summary>
    public static event Action? ConfigAndDramaLocDownloaded;

    static DramaDownloadManager Dramas => DramaDownloadManager.Instance;

    public static void RaiseConfigAndDramaLocDownload() => ConfigAndDramaLocDownloaded?.Invoke();

    public static void CheckDrama(string chapterID, string? dramaID, DownloadAssetCallback callback) =>
        Check(Dramas.EnsurePveDramaDownloaded, chapterID, () => Lines(DramaType.Pve_Drama, dramaID), callback);

    public static void CheckDramas(string chapterID, IEnumerable<string> dramaIds, DownloadAssetCallback callback) =>
        Check(Dramas.EnsurePveDramaDownloaded, chapterID, () => Lines(DramaType.Pve_Drama, dramaIds), callback);

    public static void CheckSubDrama(string subSectionId, string? dramaID, DownloadAssetCallback callback) =>
        Check(Dramas.EnsureSubDramaDownloaded, subSectionId, () => Lines(DramaType.Sub_Drama, dramaID), callback);

    public static void CheckWorldBossDrama(string dramaID, DownloadAssetCallback callback) =>
        Check(Dramas.EnsureWorldBossDramaDownloaded, dramaID, () => Lines(DramaType.WorldBoss_Drama, dramaID), callback);

    public static void CheckGachaDrama(string dramaID, DownloadAssetCallback callback) =>
        Check(Dramas.EnsureGachaDramaDownloaded, dramaID, () => Lines(DramaType.Gacha_Drama, dramaID), callback);

    public static void CheckEventDrama(string eventID, string? dramaID, DramaType dramaType, DownloadAssetCallback callback) =>
        Check(Dramas.EnsureEventDramaDownloaded, eventID, () => Lines(dramaType, dramaID), callback);

    public static void CheckRaidBattleDrama(string eventID, RaidBossConfig bossConfig, DownloadAssetCallback callback) =>
        Check(Dramas.EnsureEventDramaDownloaded, eventID,
            () => Lines(DramaType.Raid_Drama, bossConfig.BeforeDrama, bossConfig.FinalWaveDrama, bossConfig.AfterDrama), callback);

    public static void ClearDramaLoader()
    {
        currentLoader?.Node.Destroy();
        currentLoader = null;
    }

    /// <summary>The main speakers are built in.</summary>
    public static bool CanDownloadDramaImage(int dramaImageID) => dramaImageID is not (0 or >= 40001 and <= 40008 or 40039 or 40040);

    /// <summary>The bundles that these lines need and the device lacks.</summary>
    public static List<AssetBundleData> CollectDramaDownloadResources(List<DramaConfig> lines) =>
        [.. lines.SelectMany(BundlesOf).Select(AssetsManifestManager.Find).OfType<AssetBundleData>().Distinct()
            .Where(bundle => !bundle.IsFileExits)];

    public virtual void DownloadAssets(List<AssetBundleData> data, DownloadAssetCallback mcallback)
    {
        callback = mcallback;
        resetLoaderData();
        AddProgress(10);
        AssetBundleDownloadManager.Create(data, Complete, Progress, true);
    }

    public override void resetLoaderData()
    {
        MusicManager.ClearMusic();
        base.resetLoaderData();
        postPercent = 0.9f;
        ministep = 80;
    }

    protected override void DownloadComplete(bool success)
    {
        if (!this.IsAlive()) return; // another check has taken its place
        if (!success) End(false);
        Progress(100);
        LoadALLComplete = success;
    }

    protected override void LoadComplete() => End(true);

    /// <summary>For a drama that failed to download and without which there is no way on.</summary>
    public static void OfferRestart() =>
        Notices.Insistent("title_notice", "battle_download_error_label", "reboot_label").SetButtonCallbacks(Game.Reload);

    // A battle needs the dramas before and after it, and those with which its waves walk in.
    public static void CheckBattleDrama(string chapterID, BattlePointData pointData, DownloadAssetCallback callback) =>
        Check(Dramas.EnsurePveDramaDownloaded, chapterID, () => LinesOf(pointData, DramaType.Pve_Drama), callback);

    public static void CheckSubBattleDrama(string subSectionId, SubBattlePointData pointData, DownloadAssetCallback callback) =>
        Check(Dramas.EnsureSubDramaDownloaded, subSectionId, () => LinesOf(pointData, DramaType.Sub_Drama), callback);

    public static void CheckTowerBattleDrama(string eventID, TowerBattleData towerData, DownloadAssetCallback callback) =>
        Check(Dramas.EnsureEventDramaDownloaded, eventID, () => Lines(DramaType.Tower_Drama,
        [
            towerData.BeforeBattleDramaId, towerData.WinBattleDramaId, towerData.LostBattleDramaId,
            .. towerData.BattleWaves.Select(wave => wave.GetTowerConfig()?.StartDramaId),
        ]), callback);

    void End(bool success)
    {
        if (currentLoader == this) ClearDramaLoader(); // first, for the callback may start the next check
        callback?.Invoke(success);
    }

    static void Check(Ensure ensure, string id, ParseDramaDelegate lines, DownloadAssetCallback callback)
    {
        ClearDramaLoader();
        int busy = ShowLoadingManager.ShowLoading();
        ensure(id, success =>
        {
            ShowLoadingManager.RemoveLoading(busy);
            RaiseConfigAndDramaLocDownload();
            if (!success || CollectDramaDownloadResources(lines()) is not [_, ..] missing)
            {
                callback(success);
                return;
            }
            ClearDramaLoader();
            var screen = LoadingUI.Create(LoadingUIType.Drama);
            currentLoader = screen.Node.Add(new DramaLoader { loading = screen });
            currentLoader.DownloadAssets(missing, callback);
        });
    }

    static List<DramaConfig> Lines(DramaType type, params IEnumerable<string?> dramaIds) =>
        [.. dramaIds.Where(id => !string.IsNullOrEmpty(id)).SelectMany(id => GameConfig.GetDramaConfigsByDramaId(type, id!))];

    static IEnumerable<string> BundlesOf(DramaConfig line)
    {
        if (line.BgImg != "") yield return DramaScreen.GetDramaBackgroundPath(line.BgImg);
        if (line.Voice.StartsWith(MeetVoice)) yield return $"{MusicManager.VO_PATH}monster_{line.Voice[MeetVoice.Length..]}";
        else if (line.Voice != "") yield return MusicManager.VO_PATH + SoundEffectComponent.GetVoiceAssetBundleName(line.Voice);

        string picture = GameConfig.GetDramaNpc(line.SpeakerId) is { PictureId: not "" and var borrowed } ? borrowed : line.SpeakerId;
        if (int.TryParse(picture, out int id) && CanDownloadDramaImage(id)) yield return $"Cards/Drama/{MonsterConfig.AssetIdOf(id)}";
    }

    static List<DramaConfig> LinesOf(EpisodeBattleData battle, DramaType type) => Lines(type,
    [
        battle.BeforeBattleDramaId, battle.WinBattleDramaId, battle.LostBattleDramaId,
        .. battle.BattleWaves.Select(wave => wave.GetPveConfig()?.StDramaId),
    ]);
}
