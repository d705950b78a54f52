namespace Pembra;

/// <summary>An image that fetches its sprite by name, from a bundle or from what is built in.</summary>
public class AssetImage : Image
{
    public bool LoadAssetOnline;    // may download the bundle
    public bool UseAsyncLoad;
    ImageLoader? m_ImageLoader;

    public void SetImageData(string name, string assetName = "") => LoadImage(name, assetName);

    public virtual void LoadImage(string name, string assetName) => DoLoadImage(name, assetName);

    protected void DoLoadImage(string name, string assetName)
    {
        if (m_ImageLoader.IsAlive()) m_ImageLoader.ReloadData(name, assetName);
        else m_ImageLoader = ImageLoader.Create(this, name, assetName, LoadAssetOnline, UseAsyncLoad, LoadAssetComplete);
    }

    /// <summary>Gets none when there is no such picture. For a built-in one it runs inside the loading call.</summary>
    protected virtual void LoadAssetComplete(object? loaded) { }
}
