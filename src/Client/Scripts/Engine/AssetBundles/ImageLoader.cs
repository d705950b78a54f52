/*
 * Create puts a loader on the image's own node and sets target and callback before it starts the
 * load, which AssetLoader carries out and ends in LoadAssetComplete.
 */
namespace Pembra;

public delegate void LoadImageCallback(object? loaded);

/// <summary>Puts a sprite on an image.</summary>
public class ImageLoader : AssetLoader<Sprite>
{
    Image? m_target;
    LoadImageCallback? m_loadCallback;

    public static ImageLoader Create(
        Image target, string name, string? assetName = null, bool onlineLoad = false, bool async = false,
        LoadImageCallback? callback = null)
    {
        var loader = target.Node.Add<ImageLoader>();
        loader.SetTarget(target, callback);
        loader.LoadTargetData(name, assetName, onlineLoad, async);
        return loader;
    }

    public void SetTarget(Image target, LoadImageCallback? callback)
    {
        m_target = target;
        m_loadCallback = callback;
    }

    protected override void LoadAssetComplete(Sprite? loadData)
    {
        // After a failed load the image keeps its sprite, but the callback still runs, with null.
        if (loadData != null) m_target?.Sprite = loadData;
        m_loadCallback?.Invoke(loadData);
    }
}
