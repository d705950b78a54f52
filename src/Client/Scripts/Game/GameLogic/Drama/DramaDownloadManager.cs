/*
 * Gives each kind of drama its own Ensure method, which picks the kind's file tables from the
 * version info and passes them to one shared routine. That routine answers at once for a loaded
 * drama, joins a running download of the same one, or fetches config and lines side by side. Both
 * files must arrive before they are loaded into GameConfig and LocManager, and Answer then tells
 * all who wait. The kind and id together form the key of the two shared collections, which hold
 * what is loaded and who is waiting.
 */
using System.Reactive.Linq;
using System.Text.Json;
using Pembra.Rpc;
using DramaFiles = System.Collections.Generic.Dictionary<string, Pembra.Rpc.CdnFile>;

namespace Pembra;

/// <summary>Fetches the lines and texts of a chapter's dramas when they are first needed. Each request is answered exactly once.</summary>
public class DramaDownloadManager : SceneSingleton<DramaDownloadManager>
{
    const string PVE = "pve", EVENT = "event", SUB = "sub", GACHA = "gacha", WORLDBOSS = "wb";

    /// <summary>
    /// Keys enter only after a successful load, so a failed drama is fetched again at the next
    /// request.
    /// </summary>
    readonly HashSet<string> loadedDramaCache = [];
    readonly Dictionary<string, List<Action<bool>>> waiting = []; // all who asked while one download runs
    Rpc.Version version = null!;

    public static string localConfigPath => ContentFolder.Config.LocalPath;
    public static string LOCAL_LOC => ContentFolder.Loc.LocalPath;

    /// <summary>
    /// Read once on waking. Without version info the empty Version stands in.
    /// </summary>
    protected override void AfterAwake() => version = VersionManager.Instance.VersionInfo ?? new();

    public void EnsurePveDramaDownloaded(string chapterId, Action<bool> callback) =>
        EnsureDramaDownloaded(chapterId, callback, PVE, version.PveDramaBundles, version.PveDramaConfig);

    public void EnsureEventDramaDownloaded(string eventId, Action<bool> callback) =>
        EnsureDramaDownloaded(eventId, callback, EVENT, version.EventDramaBundles, version.EventDramaConfig);

    public void EnsureSubDramaDownloaded(string subSectionId, Action<bool> callback) =>
        EnsureDramaDownloaded(subSectionId, callback, SUB, version.SubDramaBundles, version.SubDramaConfig);

    public void EnsureGachaDramaDownloaded(string dramaId, Action<bool> callback) =>
        EnsureDramaDownloaded(dramaId, callback, GACHA, version.GachaIntroDramaBundles, version.GachaIntroDramaConfig);

    public void EnsureWorldBossDramaDownloaded(string dramaId, Action<bool> callback) =>
        EnsureDramaDownloaded(dramaId, callback, WORLDBOSS, version.WbDramaBundles, version.WbDramaConfig);

    void EnsureDramaDownloaded(
        string id, Action<bool> callback, string kind, Dictionary<LocaleCode, DramaFiles>? texts, DramaFiles? configs)
    {
        // The kind keeps equal ids apart: chapter 12 is "pve12", event 12 is "event12".
        string key = kind + id;
        if (loadedDramaCache.Contains(key))
        {
            callback(true);
            return;
        }
        if (waiting.TryGetValue(key, out var callbacks))
        {
            callbacks.Add(callback);
            return;
        }
        // Must be entered before the fetch starts. If neither file is listed, both fetches yield
        // null at once and Answer runs before this method returns; it needs this entry to find the
        // callback.
        waiting[key] = [callback];
        var config = Fetch(ContentFolder.Config, configs?.GetValueOrDefault(id));
        var lines = Fetch(ContentFolder.Loc, texts?.GetValueOrDefault(LocManager.DefaultLocaleCode)?.GetValueOrDefault(id));
        config.Zip(lines).FirstAsync().Subscribe(
            paths => Answer(key, this.IsAlive() && loadDramaAndConfig(paths.First, paths.Second)),
            error =>
            {
                Log.Warning($"The dramas of {kind} {id} were not fetched: {error.Message}");
                Answer(key, false);
            });
    }

    void Answer(string key, bool success)
    {
        // The entry is removed, and a success cached, before anyone is called. A callback that
        // asks for the same drama again thus gets an immediate yes, or starts a new download after
        // a failure.
        if (!this.IsAlive() || !waiting.Remove(key, out var callbacks)) return;
        if (success) loadedDramaCache.Add(key);
        foreach (var callback in callbacks) callback(success);
    }

    /// <summary>
    /// A file that the version doesn't list counts as fetched, with a null path that the loading
    /// step passes over.
    /// </summary>
    static IObservable<string?> Fetch(ContentFolder folder, CdnFile? file) =>
        file is null ? Observable.Return<string?>(null) : folder.Fetch(file);

    bool loadDramaAndConfig(string? configPath, string? linesPath)
    {
        try
        {
            if (configPath != null) GameConfig.Instance.LoadAdditional(configPath);
            if (linesPath is null) return true;
            LocManager.Instance.addBundle(linesPath);
            LocManager.Instance.addBundleString(version.ExtLocBundles?.GetValueOrDefault(LocManager.DefaultLocaleCode));
            return true;
        }
        catch (Exception e) when (e is IOException or JsonException or FormatException)
        {
            Log.Warning($"The drama files {configPath} and {linesPath} can't be read and are fetched again next time: {e.Message}");
            // Either file may be the broken one, so both go.
            foreach (string path in new[] { configPath, linesPath }.OfType<string>()) SafeFiles.TryDelete(path);
            return false;
        }
    }
}
