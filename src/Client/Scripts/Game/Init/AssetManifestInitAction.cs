/*
 * Sets the bundle paths, checks the manifest's version and then holds the coroutine until
 * downloadFlag turns true. The flag is set at once when no bundle for start-up is missing,
 * otherwise by DownloadComplete after the player has pressed the dialog's button. A failure calls
 * GiveUp and leaves the flag false, so the step doesn't end by itself.
 */
namespace Pembra;

/// <summary>Checks the asset manifest and, with the player's consent, downloads the bundles that the game can't start without.</summary>
public class AssetManifestInitAction() : InitAction(typeof(ServerMetaInitAction))
{
    bool downloadFlag;
    double startTime;

    public override IEnumerator StartupInitAction()
    {
        var manifest = AssetsManifestManager.Instance;
        manifest.SetAssetBundlesPathData();
        yield return manifest.CheckVersion();
        NotificationCenter.RaiseInitProgress(20);
        if (manifest.InitManifestComplete) DownloadCards();
        else GiveUp("no asset manifest");
        while (!downloadFlag) yield return null;
    }

    /// <summary>
    /// Above 1024 the text is in M with up to two decimals: 1536 gives 153600 / 1024 = 150, then
    /// 150 / 100, so "1.5 M ". Exactly 1024 still gives "1024 K ".
    /// </summary>
    public static string SizeText(float kilobytes) =>
        kilobytes > 1024 ? $"{Math.Round(kilobytes * 100 / 1024) / 100} M " : $"{Math.Round(kilobytes, 2)} K ";

    void DownloadCards()
    {
        var missing = AssetsManifestManager.Instance.Caches.Values.Where(bundle => bundle.isInitDownload && !bundle.IsFileExits).ToList();
        downloadFlag = missing.Count == 0;
        if (downloadFlag) return;

        startTime = Clock.RealTime;
        var dialog = GenericDialog.OpenLocalized("init_asset_download_title", "init_asset_download_label", "init_asset_ok_label");
        dialog.SetLocReplacements(new() { ["0"] = SizeText(missing.Sum(bundle => bundle.fileSize)) });
        // The step can end only through the download, so the dialog's one way on is the button
        // that starts it.
        dialog.ShowCloseButton = false;
        dialog.SetButtonCallbacks(() =>
        {
            dialog.Close();
            AssetBundleDownloadManager.Create(missing, DownloadComplete, DownloadProgress, true);
        });
    }

    static void DownloadProgress(float percent) => NotificationCenter.RaiseDownloadProgress(percent);

    void DownloadComplete(bool success)
    {
        if (!success)
        {
            NotificationCenter.RaiseInitProgress(30, "Download Assets Error");
            GiveUp("the first bundles did not arrive");
            return;
        }
        Log.Info($"First bundles downloaded in {Clock.RealTime - startTime:0.0} s");
        DownloadProgress(100);
        downloadFlag = true;
    }
}
