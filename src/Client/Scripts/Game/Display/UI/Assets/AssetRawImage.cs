namespace Pembra;

/// <summary>An image that fetches a whole picture file by name, which may be encrypted.</summary>
public class AssetRawImage : Image
{
    public bool LoadAssetOnline;    // may download the bundle
    public bool UseAsyncLoad;
    public bool UseRawEncrypt;
    public TextAsset? RawAssetData;
    public string RawAssetPath = "";
    RawImageLoader? m_ImageLoader;
    string? loadedPath;

    public Texture? texture { get => Sprite?.Texture; set => Sprite = value == null ? null : new Sprite(value); }

    protected virtual bool IsEncrypted => UseRawEncrypt;

    protected override void Created()
    {
        if (RawAssetData != null)
            texture = RawImageLoader.GetTextureFromCache(RawAssetData.Name) ?? RawImageLoader.CreateTexture2DFromAsset(RawAssetData);
        else if (RawAssetPath != "")
            LoadImage(RawAssetPath, "");
    }

    public void SetImageData(string name, string assetName = "") => LoadImage(name, assetName);

    public virtual void LoadImage(string name, string assetName) => DoLoadImage(name, assetName);

    public void LoadImageAtPath(string path)
    {
        if (path == loadedPath) return;
        loadedPath = path;
        LoadImage(path, "");
    }

    public void LoadFromTextData(TextAsset asset) =>
        texture = asset.As<Texture>() ?? Texture.FromBytes(AssetBundleManager.Decrypt(asset.Bytes), asset.Name);

    protected virtual void DoLoadImage(string name, string assetName)
    {
        if (m_ImageLoader.IsAlive()) m_ImageLoader.ReloadData(name, assetName);
        else m_ImageLoader = RawImageLoader.Create(this, name, assetName, LoadAssetOnline, UseAsyncLoad, LoadAssetComplete, IsEncrypted);
    }

    /// <summary>Gets none when there is no such picture. For a built-in one it runs inside the loading call.</summary>
    protected virtual void LoadAssetComplete(object? loaded) { }
}
