/*
 * Create stores the target and starts the load. DoLoadTargetData answers from the shared cache
 * when the picture is there; otherwise the base class fetches the asset and LoadAssetComplete
 * decodes it, and both ways end in Show. The cache is static and counts its holders, so each
 * SaveTexture2Cache needs its own ClearTextureCache.
 */
namespace Pembra;

/// <summary>
/// Puts a picture that is kept as bytes, perhaps enciphered, on an image. While someone holds the cache each is decoded once.
/// </summary>
public class RawImageLoader : AssetLoader<TextAsset>
{
    static readonly Dictionary<string, Texture> caches = [];
    static int setTexture2CacheFlagRefCount;

    Image? m_target;
    LoadImageCallback? m_loadCallback;
    bool useEncrypt;

    static bool texture2CacheFlag => setTexture2CacheFlagRefCount > 0;

    public static RawImageLoader Create(Image target, string name, string? assetName = null,
        bool onlineLoad = false, bool async = false, LoadImageCallback? callback = null, bool encrypt = false)
    {
        var loader = target.Node.Add<RawImageLoader>();
        loader.SetTarget(target, callback, encrypt);
        loader.LoadTargetData(name, assetName, onlineLoad, async);
        return loader;
    }

    public static void SaveTexture2Cache() => setTexture2CacheFlagRefCount++;

    public static void ClearTextureCache()
    {
        // The count stops at 0, so that a surplus call doesn't cancel the next hold. With two
        // holders, the first call takes it from 2 to 1 and keeps the pictures; the second empties
        // the cache.
        setTexture2CacheFlagRefCount = Math.Max(0, setTexture2CacheFlagRefCount - 1);
        if (!texture2CacheFlag) ClearCache();
    }

    public static void ClearCache() => caches.Clear();

    public static Texture? GetTextureFromCache(string key) => caches.GetValueOrDefault(key);

    public static void AddTexture2Cache(string key, Texture? texture)
    {
        // Nothing is stored while nobody holds the cache, and the first texture under a key stays.
        if (texture2CacheFlag && texture != null) caches.TryAdd(key, texture);
    }

    public static Texture? CreateTexture2DFromAsset(TextAsset asset)
    {
        var texture = asset.As<Texture>() ?? Texture.FromBytes(asset.Bytes, asset.Name);
        AddTexture2Cache(asset.Name, texture);
        return texture;
    }

    public void SetTarget(Image target, LoadImageCallback? callback, bool encrypt)
    {
        m_target = target;
        m_loadCallback = callback;
        useEncrypt = encrypt;
    }

    protected override void DoLoadTargetData()
    {
        if (GetTextureFromCache(GetKey(m_name, m_assetName)) is { } cached) Show(cached);
        else base.DoLoadTargetData();
    }

    protected override void LoadAssetComplete(TextAsset? loadData)
    {
        // An asset that already is a texture is used as it stands; only raw bytes pass through
        // GetRawBytes and may be deciphered.
        var texture = loadData is null ? null : loadData.As<Texture>() ?? Texture.FromBytes(GetRawBytes(loadData), loadData.Name);
        AddTexture2Cache(GetKey(m_name, m_assetName), texture);
        Show(texture);
    }

    protected virtual byte[] GetRawBytes(TextAsset asset) => useEncrypt ? AssetBundleManager.Decrypt(asset.Bytes) : asset.Bytes;

    void Show(Texture? texture)
    {
        if (texture != null) m_target?.Sprite = new Sprite(texture);
        m_loadCallback?.Invoke(texture);
    }
}
