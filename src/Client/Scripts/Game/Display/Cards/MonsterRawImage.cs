/*
 * Shows a monster's picture as a texture, made from a file whose bytes may be encrypted. SetIDData
 * starts the load with a path from MonsterImage, and LoadAssetComplete ends it: it releases a
 * waiting HD image, deals with a missing picture and sizes a drama picture.
 */
namespace Pembra;

/// <summary>A monster's picture in one of the card styles, from its picture file.</summary>
public class MonsterRawImage : AssetRawImage
{
    const float DramaPictureWidth = 512;

    public MonsterCardType cardType = MonsterCardType.SD;
    public bool needScale = true;       // a drama picture is as wide as the screen
    public ImageClearType clearType = ImageClearType.Use_Default;
    public bool UseEncrypt = true;
    Action? hdLoadCallback;

    public string assetID { get; private set; } = "";
    public float scale { get; private set; } = 1;

    protected override bool IsEncrypted => UseEncrypt;

    public void SetIDData(string id, bool forceUpdate = false)
    {
        string path = MonsterImage.GetResourcePath(cardType, id);
        if (!forceUpdate && path == assetID) return;

        // An HD picture that has yet to be fetched has nothing to draw, so the image is off until
        // FinishHD. An earlier texture stays in view meanwhile.
        if (cardType == MonsterCardType.HD && LoadAssetOnline && texture == null) IsEnabled = false;
        SetImageData(assetID = path);
    }

    public void SetScale(float value)
    {
        scale = value;
        Node.LocalScale = new(value, value, 1);
    }

    public void SetImageActive(bool flag) => Node.SetActive(flag);

    public void SetHDLoadCallback(Action? callback) => hdLoadCallback = callback;

    public Texture? GetTexture2D(TextAsset? asset)
    {
        if (asset is null) return null;
        // An asset that already is a texture is used as it is; only other ones have their bytes
        // decrypted, if UseEncrypt is set, and decoded.
        return asset.As<Texture>() ?? Texture.FromBytes(GetRawBytes(asset), asset.Name);
    }

    protected virtual byte[] GetRawBytes(TextAsset asset) => UseEncrypt ? AssetBundleManager.Decrypt(asset.Bytes) : asset.Bytes;

    protected override void LoadAssetComplete(object? loaded)
    {
        if (cardType == MonsterCardType.HD) FinishHD();

        // These two styles ignore clearType: without a picture they are hidden, and no default is
        // loaded.
        if (cardType is MonsterCardType.DRAMA or MonsterCardType.ICON_ANDROID) SetImageActive(loaded != null);
        else if (loaded == null) ShowMissing();

        // On a width of 640 the factor is 640 / 512 = 1.25, so a picture of 512 by 800 becomes 640
        // by 1000.
        if (cardType == MonsterCardType.DRAMA && loaded != null && Sprite != null)
            Node.Size = Sprite.Size * (needScale ? Globals.FixedWidth / DramaPictureWidth : scale);
    }

    void FinishHD()
    {
        IsEnabled = true;
        var callback = hdLoadCallback;
        // Cleared before the call, so that it runs once and may itself register the next callback.
        // It also runs when the load has failed.
        hdLoadCallback = null;
        callback?.Invoke();
    }

    void ShowMissing()
    {
        if (clearType == ImageClearType.Clear) texture = null;
        else if (clearType == ImageClearType.Use_Default)
            texture = GetTexture2D(AssetManager.Load<TextAsset>(MonsterImage.GetDefaultResourcePath(cardType)));
    }
}
