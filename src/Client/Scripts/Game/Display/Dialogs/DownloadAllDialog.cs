/*
 * Runs a bundle download behind a dialog. ShowDownloadingDialog opens it, attaches this component
 * to its node and starts the download manager, which reports through Progress and
 * DownloadComplete. Cancel puts a second dialog on top, and only its confirming button stops the
 * manager.
 */
namespace Pembra;

/// <summary>Counts the megabytes of a download down, in a standard dialog whose button can stop it.</summary>
public class DownloadAllDialog : Component
{
    float totalBytesNeedDownload; // megabytes
    string frontStr = "", endStr = "";
    GenericDialog dialog = null!;
    GenericDialog? question;
    AssetBundleDownloadManager? downloadManager;

    public static void ShowDownloadingDialog(float totalBytes, List<AssetBundleData> list)
    {
        // The text is cut at "{1}" so that Progress can put the remaining amount between the
        // halves without translating again.
        string[] message = LocManager.DialogString("download_downloading_label")
            .Replace(@"\n", "\n").Replace("{0}", $"{totalBytes:0.##}").Split("{1}", 2);
        var dialog = GenericDialog.OpenDialog(
            LocManager.DialogString("download_downloading_title"), "", LocManager.DialogString("download_cancel_label"));
        var download = dialog.Node.Add(new DownloadAllDialog
        {
            dialog = dialog,
            totalBytesNeedDownload = totalBytes,
            frontStr = message[0],
            endStr = message.ElementAtOrDefault(1) ?? "%",
        });
        dialog.ShowCloseButton = false;
        dialog.SetButtonCallbacks(download.Cancel);
        // Shows the full size until the manager first reports.
        download.Progress(0);
        download.StartDownload(list);
    }

    public void StartDownload(List<AssetBundleData> list) =>
        downloadManager = AssetBundleDownloadManager.Create(list, DownloadComplete, Progress, false);

    public void Progress(float percent)
    {
        // percent runs from 0 to 100: of 80 megabytes, 25 percent leaves 60. Reports can still
        // come after the dialog has gone.
        if (!dialog.IsRemoved) dialog.SetMessageText($"{frontStr}{totalBytesNeedDownload * (1 - percent / 100):0.##}{endStr}");
    }

    public void DownloadComplete(bool success)
    {
        // With the download over there is nothing left to cancel, so an open question goes too.
        question?.Close();
        dialog.Close();
        GenericDialog.ShowTips(success ? "download_done_label" : ErrorHandlers.Explain("download_fail_label"));
    }

    /// <summary>Asks first; the download goes on meanwhile.</summary>
    public void Cancel() => question = Notices.Insistent("download_cancel_title", "download_cancel_message_label", "btn_cancel", "btn_ok")
        .SetButtonCallbacks(null, () =>
        {
            // The manager may be gone by the time the player answers.
            if (downloadManager.IsAlive()) downloadManager.CancelDownadload();
            dialog.Close();
        });
}
