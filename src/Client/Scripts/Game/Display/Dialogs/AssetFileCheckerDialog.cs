/*
 * Checks the cached bundles against the manifest. StartCheck sorts the files by name alone: those
 * whose hash matches the manifest's go to checkerList, the others straight to removeList. The
 * routine Check then compares the MD5 of one listed file per frame, adds the failures to
 * removeList and deletes everything on it at the end. The component sits on the node of the dialog
 * that shows its progress.
 */
namespace Pembra;

public record AssetkeyData(string key, string hash);

/// <summary>Goes through the bundle cache, a file in each frame, and deletes what is damaged, outdated or unknown.</summary>
public class AssetFileCheckerDialog : Component
{
    record MD5CheckData(string file, string? fileHash, string key);

    const string CacheFolder = "Bundles2/";

    readonly List<string> removeList = [];
    readonly List<MD5CheckData> checkerList = [];
    GenericDialog dialog = null!;
    Routine? checkRoutine;

    public static void Show()
    {
        var dialog = GenericDialog.OpenLocalized("check_file_title", "", "cancel_label");
        var checker = dialog.Node.Add(new AssetFileCheckerDialog { dialog = dialog });
        dialog.ShowCloseButton = false;
        dialog.SetMessageAlign(Align.Bottom);
        // The one button keeps this callback throughout. After the check it reads as a
        // confirmation, and Cancel then merely closes the dialog.
        dialog.SetButtonCallbacks(checker.Cancel);
        checker.StartCheck();
    }

    /// <summary>Reads a path such as ".../Bundles2/ui/title@jp_1a2b.x"; none for a name without a hash.</summary>
    public static AssetkeyData? GetAssetKeyFromPath(string fullpath)
    {
        string name = fullpath.Replace('\\', '/').Split(CacheFolder)[^1];
        int split = name.LastIndexOf('_');
        return split < 0 ? null : new(name[..split].BeforeLast('@'), name[(split + 1)..].BeforeLast('.'));
    }

    public void StartCheck()
    {
        // Creates the folder if there is none, as listing a missing one would throw.
        string cache = Directory.CreateDirectory(AssetsManifestManager.CachePath).FullName;
        foreach (string file in Directory.GetFiles(cache, "*", SearchOption.AllDirectories))
        {
            // Files skipped here are neither checked nor deleted.
            if (Path.GetFileName(file).StartsWith("AssetBundle") || GetAssetKeyFromPath(file) is not { } name) continue;
            var entry = AssetsManifestManager.Find(name.key);
            // For an unknown key entry is null, which equals no hash, so the file goes the way of
            // the outdated ones.
            if (entry?.hashcode == name.hash) checkerList.Add(new(file, entry.fileHash, name.key));
            else removeList.Add(file);
        }
        checkRoutine = StartRoutine(Check());
    }

    public void Cancel()
    {
        checkRoutine?.Stop();
        dialog.Close();
    }

    IEnumerator Check()
    {
        foreach (var (index, entry) in checkerList.Index())
        {
            if (!IOUtils.HasMD5(entry.file, entry.fileHash)) removeList.Add(entry.file);
            dialog.SetMessageText($"{LocManager.DialogString("check_progress_label")}  {index + 1}/{checkerList.Count}");
            yield return Wait.EndOfFrame;
        }
        // Nothing is deleted before all files are checked, so cancelling midway leaves the cache
        // as it was.
        foreach (string file in removeList) SafeFiles.TryDelete(file);
        dialog.SetMessageText(LocManager.DialogString("check_done_label"));
        dialog.ButtonTxts[0].text = LocManager.DialogString("confirm_label");
    }
}
