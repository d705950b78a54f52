namespace Pembra;

/// <summary>A downloaded sprite: from a shared bundle when there is one, else from a bundle of its own beside it.</summary>
public class AssetMultiBundleImage : AssetLocImage
{
    public string BundleName = "";

    protected override void Created()
    {
        LoadAssetOnline = true;
        if (assetName != "" && BundleName != "") LoadImage(BundleName, assetName);
    }

    public static string BundleOf(string name, string assetName) =>
        HasBundle(name) || !name.Contains('/') ? name : name[..(name.LastIndexOf('/') + 1)] + assetName;

    public override void LoadImage(string name, string assetName) => DoLoadImage(BundleOf(name, assetName), assetName);
}
