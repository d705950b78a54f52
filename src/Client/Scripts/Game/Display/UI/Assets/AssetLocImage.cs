namespace Pembra;

public record LocBundleData(string bundleName, string assetName);

/// <summary>A sprite in the player's language, from a bundle that holds all languages or one that holds only this.</summary>
public class AssetLocImage : AssetImage
{
    public const string defaultLocImageDir = "Textures/LocImages/";

    public string assetName = "";
    public bool AutoSize;
    string? temp;

    protected override void Created()
    {
        if (assetName != "") LoadImage(assetName, "");
    }

    public static LocBundleData GetBundleName(string name, bool useDefalutLocPath)
    {
        int folderEnd = name.LastIndexOf('/') + 1;
        string dir = (useDefalutLocPath ? defaultLocImageDir : "") + name[..folderEnd];
        string shared = dir + name[folderEnd..], locName = LocManager.LocNameFormat(name[folderEnd..]);
        if (HasBundle(shared)) return new(shared, locName);

        // A built-in picture that names no language serves all that have none of their own.
        bool isTranslated = HasBundle(dir + locName) || Assets.Exists(dir + locName);
        return isTranslated || !Assets.Exists(shared) ? new(dir + locName, locName) : new(shared, "");
    }

    public static bool HasBundle(string name) => AssetsManifestManager.Exists && AssetsManifestManager.Instance.HasAssetBundle(name);

    public override void LoadImage(string name, string assetName)
    {
        if (name == temp) return;
        temp = name;
        if (!LocManager.Exists) return;

        IsEnabled = Sprite != null;
        var source = GetBundleName(name, true);
        DoLoadImage(source.bundleName, source.assetName);
    }

    protected override void LoadAssetComplete(object? loaded)
    {
        if (Sprite != null) IsEnabled = true;
        if (AutoSize) SetNativeSize();
    }
}
