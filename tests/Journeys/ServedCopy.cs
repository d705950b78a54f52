using System.Text.Json.Nodes;
using Pembra.Server;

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

    /// <summary>Makes it another release's: events and world bosses come so many turns earlier, and other hours and prizes hold.</summary>
    public void ChangeRota(int by, int hours)
    {
        string file = PathOf(RotaConfig.File);
        var baked = JsonNode.Parse(File.ReadAllText(file))!;
        foreach (string named in (string[])["event", "worldBoss"])
        {
            var rows = baked["rota"]!.AsArray().Where(row => row![named] != null).ToList();
            var ids = rows.ConvertAll(row => $"{row![named]}");
            foreach (var (index, row) in rows.Index()) row![named] = ids[(index + by) % ids.Count];
            rows[0]!["hours"] = hours;
        }
        foreach (var level in baked["wbLv"]!.AsArray()) level!["rl"] = "coin[1]";
        File.WriteAllText(file, baked.ToJsonString());
        File.AppendAllText(PathOf(GameTables.VersionFile), " ");
    }
}
