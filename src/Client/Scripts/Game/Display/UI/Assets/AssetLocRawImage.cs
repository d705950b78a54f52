namespace Pembra;

/// <summary>A picture file in the player's language, found as an <see cref="AssetLocImage"/> finds its sprite.</summary>
public class AssetLocRawImage : AssetRawImage
{
    public string assetName = "";
    public bool AutoSize;
    public bool changeLocPath;      // the name is a whole path, not one in the folder of localised images
    string? temp;

    protected override void Created()
    {
        if (assetName != "") LoadImage(assetName, "");
    }

    public override void LoadImage(string name, string assetName)
    {
        if (name == temp) return;
        temp = name;
        if (!LocManager.Exists) return;

        IsEnabled = texture != null;
        var source = AssetLocImage.GetBundleName(name, !changeLocPath);
        DoLoadImage(source.bundleName, source.assetName);
    }

    protected override void LoadAssetComplete(object? loaded)
    {
        if (texture != null) IsEnabled = true;
        if (AutoSize) SetNativeSize();
    }
}
