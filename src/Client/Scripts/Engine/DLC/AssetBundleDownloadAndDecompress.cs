/*
 * Follows one bundle's transfer frame by frame and reports its progress and its result. Create
 * hangs the component on a new object whose name is the file name; Started joins the transfer of
 * that name, Frame polls it, and Destroyed leaves it again, whether it finished or was cancelled.
 */
namespace Pembra;

public record DownloadResult(string AssetBundleName, bool DownloadSuccess);

public delegate void CacheComplete(DownloadResult result);
public delegate void ProgressHandler(string assetBundleName, float fraction);

/// <summary>Waits for the bundle file that its object is named after, reports on it and goes.</summary>
public class AssetBundleDownloadAndDecompress : Component
{
    public const int RETRY_COUNT = 3;

    BundleTransfer? transfer;

    public CacheComplete? DownLoadAndCachecallback { get; set; }
    public ProgressHandler? ProgressCallback { get; set; }

    public static AssetBundleDownloadAndDecompress Create(string fileName, CacheComplete done, ProgressHandler? progress = null) =>
        new SceneObject(fileName, AssetBundleManager.Instance.Node)
            .Add(new AssetBundleDownloadAndDecompress { DownLoadAndCachecallback = done, ProgressCallback = progress });

    protected override void Started() => transfer = BundleTransfer.Join(Node.Name);

    protected override void Frame()
    {
        // Succeeded is null while the transfer runs, so only true or false gets past this test.
        if (transfer?.Succeeded is not { } success)
        {
            if (transfer?.Progress < 1) ProgressCallback?.Invoke(Node.Name, transfer.Progress);
            return;
        }
        IsEnabled = false;
        Node.Destroy();
        // Comes before the result because the batch adds the full size to its finished bytes
        // there; the other way round the file would count twice.
        if (success) ProgressCallback?.Invoke(Node.Name, 1);
        DownLoadAndCachecallback?.Invoke(new DownloadResult(Node.Name, success));
    }

    protected override void Destroyed() => transfer?.Leave();

    /// <summary>
    /// Calls neither callback, so whoever cancels must do its own bookkeeping.
    /// </summary>
    public void CancelDownload()
    {
        IsEnabled = false;
        Node.Destroy();
    }
}
