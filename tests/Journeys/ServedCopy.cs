namespace Pembra.Tests;

/// <summary>A copy of what the content server hands out, which a test may spoil.</summary>
sealed class ServedCopy : IDisposable
{
    public ServedCopy()
    {
        foreach (string file in Directory.EnumerateFiles(Folders.Served, "*", SearchOption.AllDirectories))
        {
            string copy = PathOf(Path.GetRelativePath(Folders.Served, file));
            IOUtils.mkdirsIfNotExits(copy);
            File.Copy(file, copy);
        }
    }

    public string Folder { get; } = Directory.CreateTempSubdirectory("pembra-served-").FullName;

    public string PathOf(string name) => Path.Join(Folder, name);

    public string PathOfBundle(string fileName) => Path.Join(Folder, "bundles/Ver1/Android", fileName);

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

    public void Dispose() => Directory.Delete(Folder, recursive: true);
}
