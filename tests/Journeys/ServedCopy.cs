namespace Pembra.Tests;

/// <summary>A copy of the server's baked content, which a test may spoil.</summary>
sealed class ServedCopy : TempFolder
{
    public ServedCopy()
    {
        CopyFrom(Folders.Served, into: "served");
        CopyFrom(Folders.Server, into: "server");
    }

    public string PathOfDownload(string fileName) => PathOf("served/" + fileName);

    public string PathOfBundle(string fileName) => PathOfDownload("bundles/Ver1/Android/" + fileName);

    /// <summary>Adds a bundle to the manifest, and gives the path of its archive.</summary>
    public string Publish(string key, byte[] bundle)
    {
        string digest = Lzma.Digest(bundle), name = $"{key}_{digest}";
        string sizeList = Directory.GetFiles(PathOfBundle(""), "AssetBundlesInfo_*").Single();
        var sizes = Json.Read<Dictionary<string, AssetBundleFileInfo>>(File.ReadAllText(sizeList))!;
        sizes[name] = new() { size = bundle.Length / 1024f, hash = digest };
        File.WriteAllText(sizeList, Json.Write(sizes));
        File.WriteAllBytes(Directory.GetFiles(PathOfBundle(""), "AssetBundles_*").Single(),
            new AssetBundleManifest(sizes.Keys.ToDictionary(file => file, _ => Array.Empty<string>())).Pack());
        SafeFiles.Write(PathOfBundle(name), Lzma.Pack(bundle));
        return PathOfBundle(name);
    }
}
