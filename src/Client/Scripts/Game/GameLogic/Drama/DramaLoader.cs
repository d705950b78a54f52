/*
 * Each public check names a drama type, a bundle id and some drama ids, and leads to the private
 * Check. That has DramaKind fetch the lines, then collects the bundles they need. If none is
 * missing the caller is answered directly; otherwise a loader is put on a loading screen,
 * downloads them and answers through End. The static currentLoader is shared by all checks, and a
 * new check removes the loader of the one before.
 */
namespace Pembra;

/// <summary>
/// Success means that the lines are loaded and no bundle they need is lacking.
/// </summary>
public delegate void DownloadAssetCallback(bool success);
/// <summary>
/// Called only after the download, when the tables can answer.
/// </summary>
public delegate List<DramaConfig> ParseDramaDelegate();

/// <summary>
/// Makes a drama ready to play: its lines, then the pictures and voices that they need, behind a loading screen if any is missing.
/// </summary>
public class DramaLoader : AssetProgressLoader
{
    const string MeetVoice = "vo_meet_";

    /// <summary>
    /// Null while no loading screen is up. Whoever sets it must clear the old one first.
    /// </summary>
    protected static DramaLoader? currentLoader;
    DownloadAssetCallback? callback;

    /// <summary>The lines have arrived, or failed to; the pictures may still be on their way.</summary>
    public static event Action? ConfigAndDramaLocDownloaded;

    public static void RaiseConfigAndDramaLocDownload() => ConfigAndDramaLocDownloaded?.Invoke();

    /// <summary>
    /// A null or empty drama id is allowed: the chapter's files are still fetched, but no pictures
    /// or voices are looked for.
    /// </summary>
    public static void CheckDrama(string chapterID, string? dramaID, DownloadAssetCallback callback) =>
        Check(DramaType.Pve_Drama, chapterID, callback, dramaID);

    public static void CheckDramas(string chapterID, IEnumerable<string> dramaIds, DownloadAssetCallback callback) =>
        Check(DramaType.Pve_Drama, chapterID, callback, dramaIds);

    public static void CheckSubDrama(string subSectionId, string? dramaID, DownloadAssetCallback callback) =>
        Check(DramaType.Sub_Drama, subSectionId, callback, dramaID);

    /// <summary>
    /// Here the drama's own id is also the one under which its files are bundled.
    /// </summary>
    public static void CheckWorldBossDrama(string dramaID, DownloadAssetCallback callback) =>
        Check(DramaType.WorldBoss_Drama, dramaID, callback, dramaID);

    public static void CheckGachaDrama(string dramaID, DownloadAssetCallback callback) =>
        Check(DramaType.Gacha_Drama, dramaID, callback, dramaID);

    /// <summary>
    /// The type decides in which table the lines are looked up; the event types fetch the same
    /// files by the event's id.
    /// </summary>
    public static void CheckEventDrama(string eventID, string? dramaID, DramaType dramaType, DownloadAssetCallback callback) =>
        Check(dramaType, eventID, callback, dramaID);

    public static void CheckRaidBattleDrama(string eventID, RaidBossConfig bossConfig, DownloadAssetCallback callback) =>
        Check(DramaType.Raid_Drama, eventID, callback, bossConfig.BeforeDrama, bossConfig.FinalWaveDrama, bossConfig.AfterDrama);

    /// <summary>
    /// The loader sits on the loading screen's node, so the screen goes with it. The removed
    /// loader's callback is not called from here.
    /// </summary>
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
        // Kept before the download starts, because End reads it when the outcome is known.
        callback = mcallback;
        resetLoaderData();
        AddProgress(10);
        AssetBundleDownloadManager.Create(data, Complete, Progress, true);
    }

    public override void resetLoaderData()
    {
        MusicManager.ClearMusic();
        base.resetLoaderData();
        // Set after the base has reset its own values, so that these are the ones in force.
        postPercent = 0.9f;
        ministep = 80;
    }

    protected override void DownloadComplete(bool success)
    {
        if (!this.IsAlive()) return; // another check has taken its place
        // A failure is answered here at once, a success only by LoadComplete.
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
        Check(DramaType.Pve_Drama, chapterID, callback, DramasOf(pointData));

    public static void CheckSubBattleDrama(string subSectionId, SubBattlePointData pointData, DownloadAssetCallback callback) =>
        Check(DramaType.Sub_Drama, subSectionId, callback, DramasOf(pointData));

    public static void CheckTowerBattleDrama(string eventID, TowerBattleData towerData, DownloadAssetCallback callback) =>
        Check(DramaType.Tower_Drama, eventID, callback,
        [
            towerData.BeforeBattleDramaId, towerData.WinBattleDramaId, towerData.LostBattleDramaId,
            .. towerData.BattleWaves.Select(wave => wave.GetTowerConfig()?.StartDramaId),
        ]);

    void End(bool success)
    {
        // A loader that has been replaced leaves its successor alone.
        if (currentLoader == this) ClearDramaLoader(); // first, for the callback may start the next check
        callback?.Invoke(success);
    }

    /// <summary>
    /// Takes a single id, several or a whole list. Empty ids are dropped, so callers may pass on
    /// whatever a battle's data holds.
    /// </summary>
    static void Check(DramaType type, string id, DownloadAssetCallback callback, params IEnumerable<string?> dramaIds)
    {
        // They are in the tables only after the download.
        ParseDramaDelegate lines = () =>
            [.. dramaIds.Where(drama => !string.IsNullOrEmpty(drama)).SelectMany(drama => GameConfig.GetDramaConfigsByDramaId(type, drama!))];

        ClearDramaLoader();
        var busy = TouchHold.Busy(DramaDownloadManager.Instance.Node);
        DramaKind.Of(type).Ensure(id, success =>
        {
            // Before anything else, and on failure too, or the hold taken above would stay.
            busy.Release();
            RaiseConfigAndDramaLocDownload();
            // After a failure the tables aren't asked at all. The empty list leads straight to the
            // callback, which gets false without a loading screen.
            List<AssetBundleData> missing = success ? CollectDramaDownloadResources(lines()) : [];
            if (missing.Count == 0)
            {
                callback(success);
                return;
            }
            // Again, since another check may have put up its loader while this one waited for its
            // lines.
            ClearDramaLoader();
            var screen = LoadingUI.Create(LoadingUIType.Drama);
            currentLoader = screen.Node.Add(new DramaLoader { loading = screen });
            currentLoader.DownloadAssets(missing, callback);
        });
    }

    /// <summary>
    /// Gives up to three paths for a line: background, voice and the speaker's picture. Repeats
    /// among lines are sorted out by the caller.
    /// </summary>
    static IEnumerable<string> BundlesOf(DramaConfig line)
    {
        if (line.BgImg != "") yield return DramaScreen.GetDramaBackgroundPath(line.BgImg);
        // A meeting voice lies in its monster's bundle: "vo_meet_123" becomes "monster_123" under
        // the voice path.
        if (line.Voice.StartsWith(MeetVoice)) yield return $"{MusicManager.VO_PATH}monster_{line.Voice[MeetVoice.Length..]}";
        else if (line.Voice != "") yield return MusicManager.VO_PATH + SoundEffectComponent.GetVoiceAssetBundleName(line.Voice);

        // An NPC may borrow another's picture; without one, the speaker's own id is used. An id
        // that isn't a number, or is built in such as 40001, needs no bundle.
        string? borrowed = GameConfig.GetDramaNpc(line.SpeakerId)?.PictureId;
        string picture = string.IsNullOrEmpty(borrowed) ? line.SpeakerId : borrowed;
        if (int.TryParse(picture, out int id) && CanDownloadDramaImage(id)) yield return $"Cards/Drama/{MonsterConfig.AssetIdOf(id)}";
    }

    /// <summary>
    /// A wave without a config yields null, which Check filters out.
    /// </summary>
    static IEnumerable<string?> DramasOf(EpisodeBattleData battle) =>
    [
        battle.BeforeBattleDramaId, battle.WinBattleDramaId, battle.LostBattleDramaId,
        .. battle.BattleWaves.Select(wave => wave.GetPveConfig()?.StDramaId),
    ];
}
