/*
 * Deletes the empty files in the bundle cache, subfolders included, before the archives are looked
 * at. The second archive is checked only when the first has called back, and the step ends when
 * the second has too.
 */
namespace Pembra;

/// <summary>Unpacks the two archives that models and effects share.</summary>
public class LocalShareAssetLoadInitAction() : InitAction(typeof(AssetsPreloadInitAction))
{
    bool loadDone;

    public override IEnumerator StartupInitAction()
    {
        ClearErrorSizeFile();
        ShareBundleDecompressAndSave.Check(Node, "sharefbx",
            () => ShareBundleDecompressAndSave.Check(Node, "sharevfx", () => loadDone = true));
        while (!loadDone) yield return null;
    }

    static void ClearErrorSizeFile()
    {
        var cache = new DirectoryInfo(AssetsManifestManager.CachePath);
        if (!cache.Exists) return;
        foreach (var file in cache.GetFiles("*", SearchOption.AllDirectories))
            if (file.Length == 0) SafeFiles.TryDelete(file.FullName);
    }
}
