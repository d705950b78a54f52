/*
 * Keeps the opened bundles with a count of their users, and has missing ones downloaded. A load
 * takes the bundle and its dependencies, starting a download for what does not open, and leaves an
 * operation that is updated each frame until nothing it needs is awaited any more. Unloading
 * counts down again and forgets a bundle at zero. All of this works on file names with their hash,
 * not on manifest keys.
 */
using System.Security.Cryptography;

namespace Pembra;

public class LoadedAssetBundle(AssetBundle bundle)
{
    public AssetBundle m_AssetBundle => bundle;
    /// <summary>
    /// Opening counts as the first use, even when the opener asked for no count. A load that had to
    /// wait for a download gets its count this way, when its operation opens the file.
    /// </summary>
    public int m_ReferencedCount { get; set; } = 1;
}

/// <summary>Opens bundles on demand, counts their users and fetches a missing one. What was taken from a bundle outlives it.</summary>
public class AssetBundleManager : SceneSingleton<AssetBundleManager>
{
    readonly Dictionary<string, LoadedAssetBundle> m_LoadedAssetBundles = [];
    /// <summary>
    /// Holds a bundle's dependencies from its first load to its first unload; a bundle without any
    /// has no entry.
    /// </summary>
    readonly Dictionary<string, string[]> m_Dependencies = [];
    readonly HashSet<string> m_WaitForDownload = [];
    readonly List<AssetBundleLoadOperation> progressOperations = [];

    internal Dictionary<string, BundleTransfer> Transfers { get; } = [];

    static ReadOnlySpan<byte> encryptedSignature => [0x0C, 0x08, 0x11, 0x00];
    static AssetsManifestManager manifestManager => AssetsManifestManager.Instance;

    protected override void Frame() => progressOperations.RemoveAll(static operation => !operation.Update());

    public AssetBundleLoadOperation<T> LoadAssetBundle<T>(string assetBundleName, string assetName, bool sync) where T : class, IAsset<T>
    {
        // This has to come first: it marks missing files as awaited. A sync operation made before
        // it would find neither a bundle nor a download and end with an error.
        LoadAssetBundle(assetBundleName);
        var operation = new AssetBundleLoadOperation<T>(assetBundleName, assetName, sync);
        AddOperation(operation);
        return operation;
    }

    /// <summary>The dependencies are counted once, however often the bundle is loaded, and released at its first unload.</summary>
    public void LoadAssetBundle(string assetBundleName)
    {
        LoadAssetBundleInternal(assetBundleName);
        LoadDependencies(assetBundleName);
    }

    /// <summary>
    /// Starts no download: the result is null if the bundle or one of its dependencies cannot be
    /// opened now. Each call counts the bundle and its dependencies once more.
    /// </summary>
    public LoadedAssetBundle? GetLoadedAssetBundleFromFileWithDependency(string name)
    {
        if (!m_Dependencies.ContainsKey(name)) AddDependencies(name);
        return GetLoadedAssetBundle(name, addReferencedCount: true);
    }

    public LoadedAssetBundle? GetLoadedAssetBundleFromFileNoDependency(string name) => Take(name, addReferencedCount: true);

    /// <summary>None until the bundle and all its registered dependencies are open.</summary>
    public LoadedAssetBundle? GetLoadedAssetBundle(string name, bool addReferencedCount)
    {
        if (Take(name, addReferencedCount) is not { } bundle) return null;
        foreach (string dependency in DependenciesOf(name))
            if (Take(dependency, addReferencedCount) is null) return null;
        return bundle;
    }

    /// <summary>Whether the bundle or one that it needs is still on its way.</summary>
    public bool IsDownloading(string name) => m_WaitForDownload.Contains(name) || m_WaitForDownload.Overlaps(DependenciesOf(name));

    public void UnloadAssetBundle(string name)
    {
        UnloadAssetBundleInternal(name);
        UnloadDependencies(name);
    }

    public void UnloadAssetBundleInternal(string name)
    {
        if (!m_LoadedAssetBundles.TryGetValue(name, out var bundle)) return;
        bundle.m_ReferencedCount--;
        // Only the entry here is dropped; the next load reads the file again.
        if (bundle.m_ReferencedCount <= 0) m_LoadedAssetBundles.Remove(name);
    }

    public void UnloadDependencies(string name)
    {
        // Taking the list out makes a second unload release no dependency twice, and lets the next
        // load register and count them anew.
        if (!m_Dependencies.Remove(name, out string[]? dependencies)) return;
        foreach (string dependency in dependencies) UnloadAssetBundleInternal(dependency);
    }

    public void AddOperation(AssetBundleLoadOperation operation)
    {
        // A sync operation that finishes in this first try never enters the list; any other is
        // tried in the coming frames.
        if (!operation.IsSync || operation.Update()) progressOperations.Add(operation);
    }

    public void RemoveOperation(AssetBundleLoadOperation operation) => progressOperations.Remove(operation);

    public void DownloadAssetBundle(string name)
    {
        // The name is entered before the transfer is made, so that DownloadComplete finds it
        // whenever it is called. A name already awaited starts no second transfer.
        if (m_WaitForDownload.Add(name)) AssetBundleDownloadAndDecompress.Create(name, DownloadComplete);
    }

    /// <summary>
    /// OpenFile decrypts only bundles with these name beginnings; others are opened as they are,
    /// whatever their first bytes.
    /// </summary>
    public static bool CanEncrypted(string asset) =>
        asset.StartsWith("events/raidevent", StringComparison.Ordinal)
        || asset.StartsWith("events/towerevent", StringComparison.Ordinal)
        || asset.StartsWith("events/event", StringComparison.Ordinal);

    /// <summary>
    /// There must be content after the signature: a file of just its four bytes does not count as
    /// encrypted.
    /// </summary>
    public static bool HasEncrypted(byte[] bytes) =>
        bytes.Length > encryptedSignature.Length && bytes.AsSpan().StartsWith(encryptedSignature);

    /// <summary>Bytes without the signature pass unchanged.</summary>
    public static byte[] Decrypt(byte[] bytes) => !HasEncrypted(bytes) ? bytes
        : new AES(GameConst.AssetsSalt).Decrypt(bytes, encryptedSignature.Length, GameConst.AssetsPassword, GameConst.AssetIV);

    /// <summary>
    /// The signature stays readable in front, because HasEncrypted looks for it there and Decrypt
    /// passes its length on to start behind it.
    /// </summary>
    public static byte[] Encrypt(byte[] bytes) =>
        [.. encryptedSignature, .. new AES(GameConst.AssetsSalt).Encrypt(bytes, GameConst.AssetsPassword, GameConst.AssetIV)];

    /// <summary>A file that is there but does not open is deleted, so that it is fetched again.</summary>
    internal static AssetBundle? OpenFile(string name)
    {
        // No file means null with nothing deleted. A failed read, a failed decryption and bytes
        // that are no bundle all lead to the deletion below.
        if (manifestManager.GetAssetExistPath(name) is not { } path) return null;
        try
        {
            byte[] bytes = File.ReadAllBytes(path);
            if (AssetBundle.Open(CanEncrypted(name) ? Decrypt(bytes) : bytes) is { } bundle) return bundle;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or CryptographicException)
        {
            Log.Info($"Bundle {name}: {error.Message}");
        }
        Log.Warning($"Bundle {name} does not open and is deleted");
        SafeFiles.TryDelete(path);
        return null;
    }

    string[] DependenciesOf(string name) => m_Dependencies.GetValueOrDefault(name) ?? [];

    LoadedAssetBundle? Take(string name, bool addReferencedCount)
    {
        if (!m_LoadedAssetBundles.TryGetValue(name, out var bundle)) return CheckFileAndCreate(name);
        if (addReferencedCount) bundle.m_ReferencedCount++;
        return bundle;
    }

    LoadedAssetBundle? CheckFileAndCreate(string name)
    {
        // An awaited file is left alone even if it is already there, so OpenFile cannot delete it
        // under a running transfer.
        if (m_WaitForDownload.Contains(name) || OpenFile(name) is not { } bundle) return null;
        return m_LoadedAssetBundles[name] = new LoadedAssetBundle(bundle);
    }

    void LoadAssetBundleInternal(string name)
    {
        if (Take(name, addReferencedCount: true) is null) DownloadAssetBundle(name);
    }

    void LoadDependencies(string name)
    {
        // A registered list means that the dependencies are already counted for this bundle.
        if (m_Dependencies.ContainsKey(name)) return;
        foreach (string dependency in AddDependencies(name) ?? []) LoadAssetBundleInternal(dependency);
    }

    string[]? AddDependencies(string name)
    {
        if (manifestManager.AssetManifest?.GetAllDependencies(name) is not { Length: > 0 } dependencies) return null;
        return m_Dependencies[name] = dependencies;
    }

    /// <summary>
    /// Whether the download succeeded is not asked. Once the name is gone, the waiting operations
    /// try the file and end with hasError if it does not open.
    /// </summary>
    void DownloadComplete(DownloadResult result) => m_WaitForDownload.Remove(result.AssetBundleName);
}
