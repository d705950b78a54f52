namespace Pembra;

/// <summary>The index of all downloadable bundles by key, and the folders where they lie.</summary>
public partial class AssetsManifestManager : SceneSingleton<AssetsManifestManager>
{
    // The first enemies ship with the game, whatever the manifest says.
    static readonly HashSet<string> BuiltInMonsters =
    [
        "monsters/m120017", "monsters/m120018", "monsters/m120034", "monsters/m120035",
        "monsters/m120036", "monsters/m120037", "monsters/m120038",
    ];

    readonly Dictionary<string, AssetBundleData> keyCaches = [];
    readonly HashSet<string> soundFiles = [];
    Dictionary<string, AssetBundleFileInfo?> fileInfoDic = [];
    AssetBundleManifest? manifest;

    public static string CachePath => Folders.Persistent + "/Bundles2/";

    /// <summary>The cache of earlier releases.</summary>
    public static string TempPath => Folders.Persistent + "/Bundles/";

    public static string DownloadPath { get; private set; } = "";

    /// <summary>Where packed bundles would ship beside the program; the shared ones are looked for there.</summary>
    public static string InPackagePath => Folders.Baked + "/Bundles/";

    public IReadOnlyDictionary<string, AssetBundleData> Caches => keyCaches;
    public AssetBundleManifest? AssetManifest => manifest;
    public static bool ChecksDigests => Runtime.getOrDefaultBool("assets.bundle.checkmd5.enable", true);
    public bool InitManifestComplete { get; private set; }

    protected override void AfterAwake() => Node.Add<AndroidAssetPackManager>();

    /// <summary>The entry of a key; none for what is built in, also before there is any index.</summary>
    public static AssetBundleData? Find(string? key) => Exists && key != null ? Instance.GetAssetBundle(key) : null;

    public void SetAssetBundlesPathData()
    {
        DownloadPath = ServerUrlManager.CDN_URL + "bundles/Ver{0}/Android/";
        try
        {
            if (Directory.Exists(TempPath)) Directory.Delete(TempPath, recursive: true);
            Directory.CreateDirectory(CachePath);
            foreach (string leftOver in Directory.GetFiles(CachePath, "*" + SafeFiles.Unfinished, SearchOption.AllDirectories))
                SafeFiles.TryDelete(leftOver);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The bundle folders could not be tidied: {error.Message}");
        }
        keyCaches.Clear();
        Node.GetOrAdd<AssetBundleManager>();
    }

    public AssetBundleData? GetAssetBundle(string key) => keyCaches.GetValueOrDefault(key.ToLowerInvariant());

    public bool HasAssetBundle(string key) => GetAssetBundle(key) != null;

    /// <summary>By the exact key.</summary>
    public string GetFileName(string key) => keyCaches.GetValueOrDefault(key)?.asset ?? "";

    /// <summary>A file that has been spoilt in the cache counts as missing, so that it is fetched again.</summary>
    public string? GetAssetExistPath(string fileName) =>
        Existing(CachePath, fileName) is { } cached && IsSound(fileName, cached) ? cached : Existing(InPackagePath, fileName);

    public bool IsAssetExits(string fileName) => GetAssetExistPath(fileName) != null;

    public bool IsAssetExits(string key, out string fileName) => IsAssetExits(fileName = GetFileName(key));

    public string? GetAssetFileHash(string assetName) => EntryOfFile(assetName) is { } entry ? entry.fileHash : "";

    public AssetBundleData? EntryOfFile(string fileName) => keyCaches.GetValueOrDefault(AssetBundleData.GetAssetBundleKeyName(fileName));

    public List<AssetBundleData> GetNeedDownloadList() => [.. keyCaches.Values.Where(entry => !entry.IsFileExits)];

    static string? Existing(string folder, string fileName) =>
        SafeFiles.TryResolve(folder, fileName, out string path) && File.Exists(path) ? path : null;

    // Each file is read for this once in a run.
    bool IsSound(string fileName, string path)
    {
        if (soundFiles.Contains(fileName) || !ChecksDigests) return true;
        if (EntryOfFile(fileName) is not { fileHash.Length: > 0 } entry || entry.asset != fileName) return true;

        if (IOUtils.HasMD5(path, entry.fileHash)) return soundFiles.Add(fileName);

        Log.Warning($"Bundle {fileName}: wrong checksum in the cache, downloading again");
        SafeFiles.TryDelete(path);
        return false;
    }

    void ParseManifest()
    {
        foreach (string fileName in manifest!.GetAllAssetBundles())
        {
            var entry = AssetBundleData.Create(fileName);
            if (entry.hasLocalCode && entry.assetLocalCode != LocManager.DefaultLocaleCode) continue;
            if (BuiltInMonsters.Contains(entry.key))
            {
                Log.Info($"Bundle {entry.key} is built in");
                continue;
            }
            if (fileInfoDic.GetValueOrDefault(fileName) is { } info) (entry.fileSize, entry.fileHash) = (info.size, info.hash);
            if (entry.hasLocalCode || !keyCaches.ContainsKey(entry.key)) keyCaches[entry.key] = entry;
        }
        fileInfoDic.Clear();
        InitManifestComplete = true;
    }
}
