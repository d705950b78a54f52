using System.Text.Json;
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>Every bundle file of one version, each with all the files that it needs, directly or not.</summary>
public sealed class AssetBundleManifest(Dictionary<string, string[]> bundles)
{
    const string AssetName = "AssetBundleManifest";

    /// <summary>None when the bytes are no bundle or hold no manifest.</summary>
    public static AssetBundleManifest? Open(byte[] bytes) =>
        AssetBundle.Open(bytes)?.LoadAsset<TextAsset>(AssetName) is { } asset
            && Parse<Dictionary<string, string[]>>(asset.Bytes) is { } bundles
            ? new AssetBundleManifest(bundles)
            : null;

    public byte[] Pack() => AssetBundle.Pack([new(AssetName + ".json", Json.Bytes(bundles))]);

    public IEnumerable<string> GetAllAssetBundles() => bundles.Keys;

    public string[] GetAllDependencies(string fileName) => bundles.GetValueOrDefault(fileName) ?? [];

    internal static T? Parse<T>(byte[] json) where T : class
    {
        try { return Json.Read<T>(json); }
        catch (JsonException) { return null; }
    }
}

/// <summary>One entry of the size list.</summary>
public class AssetBundleFileInfo
{
    /// <summary>Kilobytes.</summary>
    [JsonPropertyName("s")] public float size;

    /// <summary>The MD5 of the unpacked file.</summary>
    [JsonPropertyName("h")] public string? hash;
}

/// <summary>The bundle versions that are published.</summary>
public class AssetBundleVersionData
{
    /// <summary>Where the content builder leaves it in the baked content.</summary>
    public const string File = "server/bundles.json";

    public string? currentVersion;
    public string? forceUpdateVersion = "";
    public Dictionary<string, VersionHashCode?>? versions;
}

/// <summary>The hashes that name a version's manifest and size list.</summary>
public class VersionHashCode
{
    public string? ios;
    public string? android;
}

public record LocalAssetVersion(string currentVersion, string currentHashCode);
