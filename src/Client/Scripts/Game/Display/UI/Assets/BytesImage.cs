/*
 * Turns image bytes, set as an asset or loaded from a path, into a sprite. Created and the setters
 * go through renderImage, which tries the shared cache first and decodes otherwise.
 */
namespace Pembra;

/// <summary>An image decoded from the bytes of a built-in file.</summary>
public class BytesImage : Image
{
    /// <summary>
    /// Null while caching is off; keyed by file path.
    /// </summary>
    static Dictionary<string, Texture>? textureCache;

    public string BytesFilePath = "";
    public TextAsset? ImageAsset;
    bool inited;

    protected override void Created()
    {
        renderImage();
        inited = true;
    }

    /// <summary>While on, all byte images share what they have decoded.</summary>
    public static void SaveSDTextures2Cache(bool save) => textureCache = save ? textureCache ?? [] : null;

    public void SetImageAsset(TextAsset? asset)
    {
        ImageAsset = asset;
        renderImage();
    }

    public void SetBytesFilePath(string path)
    {
        if (path == BytesFilePath) return;
        BytesFilePath = path;
        // Decode loads only into an empty ImageAsset, so the old one must go or the old picture
        // would stay.
        ImageAsset = null;
        // Before Created the path is only noted; Created draws it.
        if (inited) renderImage();
    }

    void renderImage()
    {
        var texture = textureCache?.GetValueOrDefault(BytesFilePath) ?? Decode();
        // If nothing could be decoded, the present sprite stays.
        if (texture != null) UpdateImage(texture);
    }

    Texture? Decode()
    {
        if (BytesFilePath != "") ImageAsset ??= AssetManager.Load<TextAsset>(BytesFilePath);
        if (ImageAsset == null) return null;

        var texture = ImageAsset.As<Texture>() ?? Texture.FromBytes(ImageAsset.Bytes, ImageAsset.Name);
        if (texture != null && BytesFilePath != "") textureCache?[BytesFilePath] = texture;
        return texture;
    }

    void UpdateImage(Texture texture) => Sprite = new Sprite(texture);
}
