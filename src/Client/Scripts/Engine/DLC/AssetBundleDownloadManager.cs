/*
 * Fetches a set of bundles and, unless told not to, the bundles they depend on. Create attaches
 * the batch and fills its queue; DownloadNextAsset starts downloads, and each DownloadComplete
 * calls it again until queue and running set are both empty. The first failure ends the batch with
 * false. End runs once and is the only place that calls the callback.
 */
namespace Pembra;

/// <summary>Downloads a list of bundles, smallest first and five at a time, with one progress figure and one result.</summary>
public class AssetBundleDownloadManager : Component
{
    public delegate void DownloadCallback(bool success);
    public delegate void ProgressDownloadHandler(float percent);

    const int maxDownloadCount = 5;

    readonly Dictionary<string, AssetBundleDownloadAndDecompress> m_WaitForDownload = [];
    Queue<AssetBundleData> downloadList = [];
    DownloadCallback? callback;
    ProgressDownloadHandler? ProgressCallback;
    bool downloadDependency = true, hasEnded;
    float totalBytes, downloadBytes, currentPercent;

    static AssetsManifestManager Manifests => AssetsManifestManager.Instance;

    /// <summary>With nothing to fetch, the callback has run when this returns.</summary>
    public static AssetBundleDownloadManager Create(
        IEnumerable<AssetBundleData> assets, DownloadCallback? callback, ProgressDownloadHandler? progress = null,
        bool needDownloadDependencies = true)
    {
        var batch = AssetBundleManager.Instance.Node.Add(new AssetBundleDownloadManager { downloadDependency = needDownloadDependencies });
        batch.SetDownloadData(assets, callback, progress);
        return batch;
    }

    /// <summary>In kilobytes.</summary>
    public static float GetTotoalBytes(IEnumerable<AssetBundleData> list) => list.Sum(entry => entry.fileSize);

    /// <summary>
    /// Counts 1000 kilobytes to the megabyte and keeps two decimals: 1536 / 10 rounds to 154, which
    /// gives 1.54.
    /// </summary>
    public static float GetTotalBytesM(float kilobytes) => MathF.Round(kilobytes / 10) / 100;

    /// <summary>Ends the batch without its callback.</summary>
    public void CancelDownadload()
    {
        foreach (var download in m_WaitForDownload.Values) download.CancelDownload();
        // Cleared before End, which would otherwise report the cancel as a failure.
        callback = null;
        End(false);
    }

    void SetDownloadData(IEnumerable<AssetBundleData> list, DownloadCallback? done, ProgressDownloadHandler? progress)
    {
        downloadList = new Queue<AssetBundleData>(list.DistinctBy(entry => entry.asset).OrderBy(entry => entry.fileSize));
        totalBytes = GetTotoalBytes(downloadList);
        callback = done;
        ProgressCallback = progress;
        DownloadNextAsset();
    }

    void DownloadNextAsset()
    {
        // The limit is tested once for each listed bundle, and its dependencies then start along
        // with it, so more than five can run. Bundles already present add nothing to the count,
        // and the loop moves on to the next.
        while (m_WaitForDownload.Count < maxDownloadCount && downloadList.TryDequeue(out var next))
        {
            DownLoadAssetBundle(next.asset);
            if (!downloadDependency) continue;
            foreach (string dependency in Manifests.AssetManifest?.GetAllDependencies(next.asset) ?? []) DownLoadAssetBundle(dependency);
        }
        if (m_WaitForDownload.Count > 0) return;
        if (totalBytes > 0) Report(100); // loading screens wait for it, also when another batch brought a file
        End(true);
    }

    void DownLoadAssetBundle(string fileName)
    {
        // The second test keeps a dependency shared by two bundles from being started twice.
        if (!Manifests.IsAssetExits(fileName) && !m_WaitForDownload.ContainsKey(fileName))
            m_WaitForDownload[fileName] = AssetBundleDownloadAndDecompress.Create(fileName, DownloadComplete, DownloadProgress);
    }

    void DownloadComplete(DownloadResult result)
    {
        m_WaitForDownload.Remove(result.AssetBundleName);
        // After a failure the other downloads run on and still arrive here; they must not start
        // new ones or report again.
        if (hasEnded) return;
        if (!result.DownloadSuccess)
        {
            End(false);
            return;
        }
        downloadBytes += Manifests.EntryOfFile(result.AssetBundleName)?.fileSize ?? 0;
        DownloadNextAsset();
    }

    void DownloadProgress(string fileName, float fraction)
    {
        if (totalBytes > 0 && Manifests.EntryOfFile(fileName) is { } entry)
            Report((downloadBytes + entry.fileSize * fraction) * 100 / totalBytes);
    }

    void Report(float percent)
    {
        // Dependencies add to the finished bytes but not to the total, hence the cap. Parallel
        // files each report without the others' share, so lower figures are dropped and the bar
        // never moves back.
        percent = Math.Min(percent, 100);
        if (hasEnded || percent <= currentPercent) return;
        currentPercent = percent;
        ProgressCallback?.Invoke(percent);
    }

    void End(bool success)
    {
        if (hasEnded) return;
        // Set before the callback runs, so that a cancel from inside it finds the batch ended and
        // does nothing more here.
        hasEnded = true;
        DestroyComponent();
        callback?.Invoke(success);
    }
}
