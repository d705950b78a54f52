/*
 * Holds a JSON answer as plain typed objects: System.Text.Json fills each property by the short
 * name in its attribute, and no code here checks or converts the result. The root object groups
 * its entries in several shapes, as one file, as a list, by text key, by locale, or by locale and
 * then by key. Most of them end in the same file record, and the platform entries share a small
 * record of their own. A reference property that the JSON leaves out stays null, so a reader has
 * to allow for that at each level.
 */
using System.Text.Json.Serialization;

namespace Pembra.Rpc;

/// <summary>What the content server holds for this client: tables, texts, dramas and bundles.</summary>
public class Version
{
    /// <summary>
    /// The attribute's text is what ties a property to the JSON. A property can be renamed freely,
    /// but a changed attribute text would silently leave it null.
    /// </summary>
    [JsonPropertyName("mainE")] public List<CdnFile>? EncryptedConfigs { get; set; }
    [JsonPropertyName("sub")] public Dictionary<string, CdnFile>? SubDramaConfig { get; set; }
    [JsonPropertyName("loc")] public Dictionary<LocaleCode, CdnFile>? MainBundles { get; set; }
    [JsonPropertyName("sv")] public string? ServerVer { get; set; }
    [JsonPropertyName("assetBundle")] public string? AssetBundleVersion { get; set; }
    /// <summary>
    /// False also when the JSON doesn't mention it.
    /// </summary>
    [JsonPropertyName("upgrade")] public bool NeedUpgrade { get; set; }
    [JsonPropertyName("wb")] public Dictionary<string, CdnFile>? WbDramaConfig { get; set; }
    /// <summary>
    /// Needs two lookups, first the locale and then the text key, and either may find nothing.
    /// </summary>
    [JsonPropertyName("pveLoc")] public Dictionary<LocaleCode, Dictionary<string, CdnFile>>? PveDramaBundles { get; set; }
    [JsonPropertyName("wbLoc")] public Dictionary<LocaleCode, Dictionary<string, CdnFile>>? WbDramaBundles { get; set; }
    [JsonPropertyName("eventLoc")] public Dictionary<LocaleCode, Dictionary<string, CdnFile>>? EventDramaBundles { get; set; }
    /// <summary>
    /// Unlike the other locale maps, this gives a bare string for each locale, with no file name,
    /// key or encryption flag beside it.
    /// </summary>
    [JsonPropertyName("extloc")] public Dictionary<LocaleCode, string>? ExtLocBundles { get; set; }
    [JsonPropertyName("subLoc")] public Dictionary<LocaleCode, Dictionary<string, CdnFile>>? SubDramaBundles { get; set; }
    [JsonPropertyName("event")] public Dictionary<string, CdnFile>? EventDramaConfig { get; set; }
    [JsonPropertyName("gachaIntroLoc")] public Dictionary<LocaleCode, Dictionary<string, CdnFile>>? GachaIntroDramaBundles { get; set; }
    [JsonPropertyName("pve")] public Dictionary<string, CdnFile>? PveDramaConfig { get; set; }
    [JsonPropertyName("gachaIntro")] public Dictionary<string, CdnFile>? GachaIntroDramaConfig { get; set; }
    /// <summary>
    /// A single file under "oldMain"; the plural property below reads "main" and holds a list.
    /// </summary>
    [JsonPropertyName("oldMain")] public CdnFile? MainConfig { get; set; }
    [JsonPropertyName("main")] public List<CdnFile>? MainConfigs { get; set; }
    [JsonPropertyName("iosVersion")] public ResourceBundleVersion? IosVersion { get; set; }
    [JsonPropertyName("androidBundle")] public ResourceBundleVersion? AndroidBundle { get; set; }
    [JsonPropertyName("oldEMain")] public CdnFile? EncryptedMainConfig { get; set; }
    [JsonPropertyName("av")] public string? AssetsVer { get; set; }
    [JsonPropertyName("androidVersion")] public ResourceBundleVersion? AndroidVersion { get; set; }
    [JsonPropertyName("bundle")] public ResourceBundleVersion? BundleVersion { get; set; }
}

/// <summary>A file to download, with the digest that tells whether the local copy will do.</summary>
public class CdnFile
{
    [JsonPropertyName("fileName")] public string? FileName { get; set; }
    /// <summary>
    /// Read independently of the flag below: nothing here makes a key present when the flag is
    /// true.
    /// </summary>
    [JsonPropertyName("ek")] public string? EncryptionKey { get; set; }
    [JsonPropertyName("version")] public string? Version { get; set; }
    [JsonPropertyName("e")] public bool Encrypted { get; set; }
}

public class ResourceBundleVersion
{
    [JsonPropertyName("hashCode")] public string? HashCode { get; set; }
    [JsonPropertyName("currentVersion")] public string? CurrentVersion { get; set; }
}
