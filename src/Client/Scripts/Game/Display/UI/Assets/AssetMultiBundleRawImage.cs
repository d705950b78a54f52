namespace Pembra;

/// <summary>A downloaded picture file, found as an <see cref="AssetMultiBundleImage"/> finds its sprite.</summary>
public class AssetMultiBundleRawImage : AssetLocRawImage
{
    public string BundleName = "";

    protected override void Created()
    {
        LoadAssetOnline = true;
        if (assetName != "" && BundleName != "") LoadImage(BundleName, assetName);
    }

    public override void LoadImage(string name, string assetName) =>
        DoLoadImage(AssetMultiBundleImage.BundleOf(name, assetName), assetName);
}
