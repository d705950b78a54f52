/*
 * Loads a clip through AssetLoader and sets it on the source in LoadAssetComplete. Between
 * SaveAssetbundle2Cache and ClearAssetbundleCache, each bundle that delivers a clip is also noted
 * in a static cache with one extra reference, which ClearCache gives back.
 */
namespace Pembra;

/// <summary>Puts a clip on an audio source. A drama keeps the bundles of its voices open between their lines.</summary>
public class SoundLoader : AssetLoader<AudioClip>
{
    static readonly Dictionary<string, LoadedAssetBundle> caches = [];
    static bool assetBundle2CacheFlag;

    AudioSource? m_target;

    /// <summary>The callback runs only when there is a clip.</summary>
    public static SoundLoader Create(
        AudioSource target, string name, string? assetName = null, bool onlineLoad = false, bool async = false, Action? callback = null)
    {
        var loader = target.Node.Add<SoundLoader>();
        loader.SetTarget(target);
        loader.LoadTargetData(name, assetName, onlineLoad, async, callback);
        return loader;
    }

    public static void SaveAssetbundle2Cache()
    {
        assetBundle2CacheFlag = true;
        ClearCache();
    }

    public static void ClearAssetbundleCache()
    {
        assetBundle2CacheFlag = false;
        ClearCache();
    }

    public static void ClearCache()
    {
        // When the manager is already gone there is nobody to unload the bundles, and only the
        // names are dropped.
        if (AssetBundleManager.Exists)
            foreach (string name in caches.Keys) AssetBundleManager.Instance.UnloadAssetBundle(name);
        caches.Clear();
    }

    public void SetTarget(AudioSource target) => m_target = target;

    protected override void LoadAssetComplete(AudioClip? loadData)
    {
        if (loadData is null) return;
        m_target?.Clip = loadData;
        // TryAdd refuses a bundle that is already noted, so its count rises once, to match the
        // single unload in ClearCache.
        if (assetBundle2CacheFlag && bundleData != null && CurrentLoadedBundle is { } bundle && caches.TryAdd(bundleData.asset, bundle))
            bundle.m_ReferencedCount++;
        base.LoadAssetComplete(loadData);
    }
}
