namespace Pembra;

/// <summary>Unpacks a shared bundle that shipped with the program into the cache, which spares its download.</summary>
public class ShareBundleDecompressAndSave : Component
{
    /// <summary>Always calls back, one time, even when there is nothing to unpack or the archive is bad.</summary>
    public static void Check(SceneObject parent, string fileName, Action callback) =>
        parent.Add<ShareBundleDecompressAndSave>().CheckAndDecompressShareBundle(fileName, callback);

    void CheckAndDecompressShareBundle(string fileName, Action callback)
    {
        void Finish(string? mistake)
        {
            if (mistake != null) Log.Warning($"The shipped bundle {fileName} is refused: {mistake}");
            if (!this.IsAlive()) return;
            DestroyComponent();
            callback();
        }

        if (AssetsManifestManager.Find("share/" + fileName) is { IsFileExits: false } entry
            && SafeFiles.TryResolve(AssetsManifestManager.InPackagePath, $"{fileName}_{entry.hashcode}", out string streamPath)
            && File.Exists(streamPath)
            && SafeFiles.TryResolve(AssetsManifestManager.CachePath, entry.asset, out string cachePath))
        {
            byte[] archive = File.ReadAllBytes(streamPath);
            MainThread.Offload(() => Lzma.UnpackTo(cachePath, archive, entry.fileHash), Finish);
        }
        else Finish(null);
    }
}
