namespace Pembra;

/// <summary>The wish for one asset of a bundle that may still have to arrive. A routine can wait for it.</summary>
public abstract class AssetBundleLoadOperation(string assetBundleName, bool sync) : IWaitable
{
    /// <summary>It is tried inside the call that makes it, not first in the next frame.</summary>
    public bool IsSync => sync;

    public bool IsDone { get; private set; }

    /// <summary>The bundle or one that it needs could not be had, or it lacks the asset.</summary>
    public bool hasError { get; private set; }

    /// <summary>Whether it has to run again.</summary>
    public bool Update()
    {
        var manager = AssetBundleManager.Instance;
        if (IsDone || manager.IsDownloading(assetBundleName)) return !IsDone;
        var bundle = manager.GetLoadedAssetBundle(assetBundleName, addReferencedCount: false);
        hasError = bundle is null || !TakeAsset(bundle.m_AssetBundle);
        IsDone = true;
        return false;
    }

    protected abstract bool TakeAsset(AssetBundle bundle);
}

public sealed class AssetBundleLoadOperation<T>(string assetBundleName, string assetName, bool sync)
    : AssetBundleLoadOperation(assetBundleName, sync) where T : class, IAsset<T>
{
    T? m_Asset;

    public T? GetAsset() => m_Asset;

    protected override bool TakeAsset(AssetBundle bundle) => (m_Asset = bundle.LoadAsset<T>(assetName)) != null;
}
