/*
 * CheckVersion picks a version from the published list and compares it with the one stored on the
 * device. If they match, the cached manifest and size list are used; otherwise both are downloaded
 * in turn, and the player is asked after each failure whether to try again. The stored version is
 * written only after both files are, and ParseManifest comes last because it needs both. The
 * routines report through flags, since an IEnumerator has no result to return.
 */
using System.Globalization;
using System.Text;

namespace Pembra;

// Chooses the bundle version and gets its manifest and size list, from the cache or from the content server.
public partial class AssetsManifestManager
{
    /// <summary>
    /// Open lasts while the dialog waits; the buttons turn it into Retry or GiveUp, which
    /// DownloadChecker reads.
    /// </summary>
    enum Question { None, Open, Retry, GiveUp }

    string currentVersion = "", currentHashCode = "";
    bool downloadManifestFlag, downloadFileSizeFlag, isUpdateComplete;
    Question waitingForUserAction;

    public bool LoadComplete => isUpdateComplete;

    static string CachedManifest => CachePath + "AssetBundles";
    static string CachedSizeList => CachePath + "AssetBundlesInfo.json";

    /// <summary>Ends with <see cref="InitManifestComplete"/> set, or after it has reported why not.</summary>
    public IEnumerator CheckVersion()
    {
        InitManifestComplete = false;
        // Null covers an unreadable version list, a list without a usable version and a version
        // without a hash.
        if (GetCurrentHashCode(ReadVersions(VersionManager.Instance.VersionInfo?.AssetBundleVersion)) is not { } chosen)
        {
            NotificationCenter.RaiseInitProgress(30, "Asset Version And Hashcode Error");
            yield break;
        }
        (currentVersion, currentHashCode) = chosen;
        // Both downloads build their address on DownloadPath, so the version must be in it before
        // they start.
        DownloadPath = DownloadPath.Replace("{0}", Uri.EscapeDataString(currentVersion));

        var stored = new LocalAssetVersion(LocalData.Get<string>(LocalDataType.Bundle_Version),
            LocalData.Get<string>(LocalDataType.Bundel_HashCode));
        // Records compare by value, so version and hash must both match. A new hash under the same
        // version also leads to a download.
        if (stored == chosen && CreateManifestFromFile()) yield break;

        // The cached files are about to be replaced: until both are, they belong to no version.
        LocalData.Delete(LocalDataType.Bundle_Version);
        LocalData.Delete(LocalDataType.Bundel_HashCode);
        yield return DownloadChecker(DownloadManifest, () => downloadManifestFlag);
        if (!downloadManifestFlag)
        {
            NotificationCenter.RaiseInitProgress(30, "Download Manifest Error");
            yield break;
        }
        yield return DownloadChecker(DownloadFileSize, () => downloadFileSizeFlag);
        if (!downloadFileSizeFlag)
        {
            NotificationCenter.RaiseInitProgress(30, "Download Manifest Size File Error");
            yield break;
        }
        // Reached only when both files are stored; an earlier end leaves no version behind, and
        // the next start downloads again.
        LocalData.SaveData(LocalDataType.Bundle_Version, currentVersion);
        LocalData.SaveData(LocalDataType.Bundel_HashCode, currentHashCode);
        ParseManifest();
    }

    public void CheckUpdate()
    {
        isUpdateComplete = false;
        StartRoutine(DownloadManifest());
    }

    /// <summary>The forced version, else the one that this program was built with, else the highest.</summary>
    public static LocalAssetVersion? GetCurrentHashCode(AssetBundleVersionData? versionData)
    {
        if (versionData?.versions is not { } versions) return null;
        var builtIn = ReadVersions(AssetManager.Load<TextAsset>(AssetURL.Data("AssetBundleVersion"))?.Text);
        string?[] wishes = [versionData.forceUpdateVersion, builtIn?.currentVersion];
        // A wish that is empty or not published is passed over. With "3" forced, "2" built in and
        // only "1" and "2" published, the result is "2".
        string? version = wishes.FirstOrDefault(wish => !string.IsNullOrEmpty(wish) && versions.ContainsKey(wish))
            ?? GetHighestVersionHashcode(versions.Keys);
        return version != null && versions[version]?.android is { } hash ? new LocalAssetVersion(version, hash) : null;
    }

    static string? GetHighestVersionHashcode(IEnumerable<string> versions)
    {
        // Versions are compared as numbers, so "10.2" beats "9.5", which would win as text. What
        // is no number becomes 0 and is filtered out; if nothing is left, MaxBy gives null.
        static float Number(string version) => float.TryParse(version, CultureInfo.InvariantCulture, out float number) ? number : 0;
        return versions.Where(version => Number(version) > 0).MaxBy(Number);
    }

    static AssetBundleVersionData? ReadVersions(string? json) =>
        AssetBundleManifest.Parse<AssetBundleVersionData>(Encoding.UTF8.GetBytes(json ?? ""));

    bool CreateManifestFromFile()
    {
        try
        {
            // The size list is read only after the manifest was accepted, and parsing waits for
            // both.
            if (TakeManifest(File.ReadAllBytes(CachedManifest)) && TakeSizeList(File.ReadAllBytes(CachedSizeList))) ParseManifest();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Info($"The cached manifest cannot be read, downloading it again: {error.Message}");
        }
        // CheckVersion has cleared this flag, so it is set here only if ParseManifest succeeded.
        // Otherwise both files go together, as they are only of use as a pair.
        if (InitManifestComplete) return true;
        SafeFiles.TryDelete(CachedManifest);
        SafeFiles.TryDelete(CachedSizeList);
        return false;
    }

    /// <summary>
    /// Repeats the action until the checker is satisfied or the player gives up. The caller has to
    /// look at its flag afterwards to tell the two apart.
    /// </summary>
    IEnumerator DownloadChecker(Func<IEnumerator> action, Func<bool> checker)
    {
        do
        {
            waitingForUserAction = Question.None;
            yield return action();
            if (checker()) yield break;

            waitingForUserAction = Question.Open;
            string message = ErrorHandlers.Explain("init_load_user_error_label");
            var dialog = GenericDialog.OpenLocalized("title_notice", message, "btn_cancel", "btn_ok");
            dialog.ShowCloseButton = false;
            dialog.DismissOnAnyButton = true;
            // The callbacks follow the order of the buttons: cancel gives up, OK tries again.
            dialog.SetButtonCallbacks(() => waitingForUserAction = Question.GiveUp, () => waitingForUserAction = Question.Retry);
            while (waitingForUserAction == Question.Open) yield return null;
        } while (waitingForUserAction == Question.Retry);
    }

    IEnumerator DownloadManifest() =>
        Download($"AssetBundles_{currentHashCode}", CachedManifest, TakeManifest, ok => downloadManifestFlag = ok);

    IEnumerator DownloadFileSize() =>
        Download($"AssetBundlesInfo_{currentHashCode}.json", CachedSizeList, TakeSizeList, ok => downloadFileSizeFlag = ok);

    static IEnumerator Download(string name, string copy, Func<byte[], bool> take, Action<bool> flag)
    {
        // Cleared first, so that a success from an earlier run cannot pass for this one.
        flag(false);
        var request = Http.Send(new WebRequest(DownloadPath + Uri.EscapeDataString(name)));
        while (!request.IsDone) yield return null;
        // The content is tested before it is stored, so an unusable answer does not replace the
        // cached copy.
        if (!request.IsSuccess || !take(request.Data)) yield break;
        try
        {
            SafeFiles.Write(copy, request.Data);
            // Set only after the write: a file that was accepted but could not be stored counts as
            // failed.
            flag(true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{name} could not be stored: {error.Message}");
        }
    }

    bool TakeManifest(byte[] bytes)
    {
        if (AssetBundleManifest.Open(bytes) is not { } opened)
        {
            // Opened a second time only to tell apart in the log bytes that are no bundle and a
            // bundle without a readable manifest.
            Log.Warning(AssetBundle.Open(bytes) is null ? "Load Manifest AB Error!" : "Load Manifest Error!");
            return false;
        }
        // Replaced only by a manifest that opened; after a failure the previous one stays in use.
        manifest = opened;
        return true;
    }

    bool TakeSizeList(byte[] bytes)
    {
        if (AssetBundleManifest.Parse<Dictionary<string, AssetBundleFileInfo?>>(bytes) is not { } sizes) return false;
        fileInfoDic = sizes;
        return true;
    }
}
