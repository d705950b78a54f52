/*
 * Loads an asset by manifest name and passes it to LoadAssetComplete, which subclasses override to
 * use it. Names that the manifest does not know come from the built-in assets. Without onlineLoad
 * the bundle is opened within the call; with it, an operation is started and Watch polls it until
 * it is done. bundleData remembers which bundle is held, and Clear gives that one back, so Clear
 * has to run before another load replaces it.
 */
namespace Pembra;

/// <summary>Fetches one asset, from its bundle or else from what is built in, and holds the bundle while it lives.</summary>
public abstract class AssetLoader<T> : Component where T : class, IAsset<T>
{
    AssetBundleLoadOperation<T>? m_operation;
    bool m_onlineLoad, m_isAsync;
    Action? m_callback;

    protected AssetBundleData? bundleData { get; private set; }
    protected LoadedAssetBundle? CurrentLoadedBundle { get; private set; }
    protected bool hasDependency { get; set; }
    protected string m_name { get; private set; } = "";
    protected string m_assetName { get; private set; } = "";

    static AssetBundleManager manager => AssetBundleManager.Instance;

    protected override void Destroyed() => Clear();

    /// <param name="assetName">The name inside the bundle; empty for the last word of the key.</param>
    /// <param name="onlineLoad">Whether a bundle that is missing is downloaded.</param>
    public void LoadTargetData(
        string name, string? assetName = null, bool onlineLoad = false, bool isAsync = false, Action? callback = null)
    {
        m_name = name;
        m_assetName = assetName ?? "";
        m_onlineLoad = onlineLoad;
        m_isAsync = isAsync;
        m_callback = callback;
        DoLoadTargetData();
    }

    public void ReloadData(string name, string? assetName = null)
    {
        // The two names are compared joined, and null counts as empty: "a" with null is the same
        // target as "a" with "", and nothing is reloaded.
        if (GetKey(name, assetName) == GetKey(m_name, m_assetName)) return;
        Clear();
        // The flags and the callback of the last LoadTargetData stay in force.
        LoadTargetData(name, assetName, m_onlineLoad, m_isAsync, m_callback);
    }

    /// <summary>At once, and never with a download.</summary>
    public T? Load(string asset, string? assetInBundle = null) => LoadAssetData(asset, assetInBundle);

    public T? LoadAssetData(string asset, string? assetInBundle)
    {
        bundleData = GetAssetBundleData(asset, assetInBundle);
        return bundleData is null ? AssetManager.Load<T>(asset) : LoadFromAssetBundle(bundleData);
    }

    public void LoadAsync(string asset, bool loadSync, string? assetInBundle = null)
    {
        bundleData = GetAssetBundleData(asset, assetInBundle);
        if (bundleData is not { } entry)
        {
            // A built-in asset is there at once, so the callback runs before this method returns,
            // even for an async load.
            DoLoadAssetDone(AssetManager.Load<T>(asset));
            return;
        }
        m_operation = manager.LoadAssetBundle<T>(entry.asset, entry.currentLoadName, loadSync);
        CallEvery(0, 0, Watch, nameof(Watch)); // a timed call, because its picture may be hidden until it arrives
    }

    /// <summary>
    /// Can be called repeatedly: the fields are emptied at the end, so the next call finds nothing
    /// to cancel or release.
    /// </summary>
    public void Clear()
    {
        if (m_operation != null) CancelCalls(nameof(Watch));
        if (AssetBundleManager.Exists)
        {
            if (m_operation != null) manager.RemoveOperation(m_operation);
            // Gives back the use that the load counted, and with it the registered dependencies.
            if (bundleData != null) manager.UnloadAssetBundle(bundleData.asset);
        }
        m_operation = null;
        bundleData = null;
        CurrentLoadedBundle = null;
    }

    public void Dispose() => Clear();

    public LoadedAssetBundle? GetCurrentLoadedBundle() => CurrentLoadedBundle;

    public string GetBundleAssetName() => bundleData?.asset ?? "";

    protected static string GetKey(string mAsset, string? mAssetName) => mAsset + mAssetName;

    protected virtual void DoLoadTargetData()
    {
        if (m_onlineLoad) LoadAsync(m_name, !m_isAsync, m_assetName);
        else LoadAssetComplete(LoadAssetData(m_name, m_assetName));
    }

    /// <summary>
    /// The callback runs even when loadData is null; it gets no argument, so the asset itself
    /// reaches only an override.
    /// </summary>
    protected virtual void LoadAssetComplete(T? loadData) => m_callback?.Invoke();

    protected virtual void DoLoadAssetDone(T? loadData) => LoadAssetComplete(loadData);

    static AssetBundleData? GetAssetBundleData(string name, string? assetInBundle)
    {
        var entry = AssetsManifestManager.Find(name);
        // Both ways of loading read the chosen name from the entry right afterwards. Without a
        // given name, the key "UI/Shop" asks for the asset "Shop".
        entry?.currentLoadName = string.IsNullOrEmpty(assetInBundle) ? entry.assetLoadName : assetInBundle;
        return entry;
    }

    T? LoadFromAssetBundle(AssetBundleData entry)
    {
        // A subclass has to set hasDependency before the load, or the bundle is opened without the
        // others that it needs.
        CurrentLoadedBundle = hasDependency
            ? manager.GetLoadedAssetBundleFromFileWithDependency(entry.asset)
            : manager.GetLoadedAssetBundleFromFileNoDependency(entry.asset);
        return Log.IfMissing(CurrentLoadedBundle?.m_AssetBundle.LoadAsset<T>(entry.currentLoadName), typeof(T).Name, entry.asset);
    }

    void Watch()
    {
        if (m_operation is not { IsDone: true } operation) return;
        // Cancelled before the result is passed on: a callback that starts another load would
        // otherwise lose its new Watch, which has the same name.
        CancelCalls(nameof(Watch));
        // A failed load ends the component without calling the callback.
        if (operation.hasError) DestroyComponent();
        else DoLoadAssetDone(Log.IfMissing(operation.GetAsset(), typeof(T).Name, bundleData?.asset));
    }
}
