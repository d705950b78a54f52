/*
 * Asks whether to download what the manifest lists as missing, naming the size in megabytes, and
 * hands that same list to DownloadAllDialog on agreement. With nothing missing it only says so.
 */
namespace Pembra;

/// <summary>Offers to fetch every missing bundle at once.</summary>
public static class DownloadAllHelper
{
    /// <summary>
    /// The older key differs by an invisible zero-width space in front. Show prefers it wherever
    /// the package has it.
    /// </summary>
    const string QuestionKey = "download_tips_label", OlderQuestionKey = "\u200B" + QuestionKey;

    public static void Show()
    {
        var missing = AssetsManifestManager.Instance.GetNeedDownloadList();
        if (missing.Count == 0)
        {
            GenericDialog.ShowTips("download_done_label");
            return;
        }
        float total = AssetBundleDownloadManager.GetTotalBytesM(AssetBundleDownloadManager.GetTotoalBytes(missing));
        Notices.Closable("title_notice", VLoc.Exists("dialog", OlderQuestionKey) ? OlderQuestionKey : QuestionKey, "btn_cancel", "btn_ok")
            .SetLocReplacements(new() { ["0"] = total })
            .SetButtonCallbacks(null, () => DownloadAllDialog.ShowDownloadingDialog(total, missing));
    }
}
