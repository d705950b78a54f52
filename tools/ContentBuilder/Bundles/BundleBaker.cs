namespace Pembra.Content;

/// <summary>Packs what the bakers put into bundles, and writes the manifest, size list and version that lead to them.</summary>
public sealed class BundleBaker : Baker
{
    const string Version = "1";
    const string Folder = $"served/bundles/Ver{Version}/Android/";

    public override Phase Phase => Phase.Bundles;

    public override IEnumerable<string> Code =>
        ["src/Client/Scripts/Engine/AssetBundles/AssetBundle.cs", "src/Client/Scripts/Engine/DLC/Lzma.cs"];

    public override IEnumerable<Job> Jobs(Workshop shop)
    {
        string bundled = Path.Join(shop.Baked, Output.Bundled);
        yield return new Job("bundles", output => Pack(bundled, output)) { Files = Workshop.FilesIn(bundled) };
    }

    static void Pack(string bundled, Output output)
    {
        var bundles = Workshop.FilesIn(bundled)
            .GroupBy(file => Workshop.Relative(bundled, file).Split('/')[0])
            .AsParallel().AsOrdered()
            .Select(files => PackOne(files.Key.Replace('+', '/'), Path.Join(bundled, files.Key), files, output))
            .ToDictionary();

        byte[] sizeList = Json.Bytes(bundles);
        string hash = Lzma.Digest(sizeList);
        output.Write($"{Folder}AssetBundles_{hash}",
            new AssetBundleManifest(bundles.Keys.ToDictionary(name => name, _ => Array.Empty<string>())).Pack());
        output.Write($"{Folder}AssetBundlesInfo_{hash}.json", sizeList);
        output.Write("builtin/Config/AssetBundleVersion.json", Json.Write(new { currentVersion = Version }));
        output.Write(AssetBundleVersionData.File, Json.Write(new AssetBundleVersionData
        {
            currentVersion = Version,
            versions = new() { [Version] = new VersionHashCode { ios = hash, android = hash } },
        }));
    }

    static (string FileName, AssetBundleFileInfo Info) PackOne(string key, string folder, IEnumerable<string> files, Output output)
    {
        byte[] bundle =
            AssetBundle.Pack(files.Select(file => KeyValuePair.Create(Workshop.Relative(folder, file), File.ReadAllBytes(file))));
        byte[] archive = Lzma.Pack(bundle);
        string digest = Lzma.Digest(bundle), fileName = $"{key}_{digest}";
        output.Write(Folder + fileName, archive);
        return (fileName, new AssetBundleFileInfo { size = MathF.Round(archive.Length / 1024f, 1), hash = digest });
    }
}
