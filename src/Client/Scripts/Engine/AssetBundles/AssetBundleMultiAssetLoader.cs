/*
 * Loads one asset at a time in a routine and keeps the operation for subclasses, which read the
 * result in DoLoadAssetComplete. A new load or the end of the component goes through Clear, which
 * stops the routine and gives the bundle back.
 */
namespace Pembra;

/// <summary>The base of a component that takes named assets from one bundle and holds it open meanwhile.</summary>
public class AssetBundleMultiAssetLoader : Component
{
    string assetBundleName = "";

    protected AssetBundleLoadOperation? m_operation { get; private set; }

    protected override void Destroyed() => Clear();

    public void LoadAsset<T>(string bundleName, string assetName) where T : class, IAsset<T>
    {
        Clear();
        StartRoutine(Load<T>(bundleName, assetName));
    }

    public void Clear()
    {
        StopRoutines();
        // The operation doubles as the sign that a bundle is held, so a second Clear releases
        // nothing.
        if (m_operation is null || !AssetBundleManager.Exists) return;
        AssetBundleManager.Instance.RemoveOperation(m_operation);
        AssetBundleManager.Instance.UnloadAssetBundle(assetBundleName);
        m_operation = null;
    }

    protected virtual void DoLoadAssetComplete() { }

    IEnumerator Load<T>(string bundleName, string assetName) where T : class, IAsset<T>
    {
        assetBundleName = AssetsManifestManager.Instance.GetFileName(bundleName);
        var operation = m_operation = AssetBundleManager.Instance.LoadAssetBundle<T>(assetBundleName, assetName, sync: true);
        yield return operation;
        // On an error the component ends itself, and Destroyed then releases the bundle through
        // Clear.
        if (operation.hasError) DestroyComponent();
        else DoLoadAssetComplete();
    }
}
