/*
 * Settles which release of the bundles this run uses and builds the index from that release's
 * manifest and its list of sizes and digests. SetAssetBundlesPathData must come first, as it sets
 * the address pattern and empties the index; then CheckVersion runs as a coroutine, picks the
 * version, takes both files from the cache or the server and ends in ParseManifest. The Take
 * methods pass parsed data on through manifest and fileInfoDic, while the download flags tell the
 * coroutines whether a file has arrived and been stored. Later lookups answer from keyCaches, and
 * a cached file's digest is checked when its path is first asked for.
 */
using System.Globalization;
using System.Text;

namespace Pembra;

/// <summary>The index of all downloadable bundles by key, and the folders where they lie.</summary>
public class AssetsManifestManager : SceneSingleton<AssetsManifestManager>
{
    /// <summary>
    /// None stands before each try and Open while the notice waits for an answer; of the two
    /// answers, Retry alone starts another round in DownloadChecker.
    /// </summary>
    enum Question { None, Open, Retry, GiveUp }
    // The first enemies ship with the game, whatever the manifest says.
    static readonly HashSet<string> BuiltInMonsters =
    [
        "monsters/m120017", "monsters/m120018", "monsters/m120034", "monsters/m120035",
        "monsters/m120036", "monsters/m120037", "monsters/m120038",
    ];

    readonly Dictionary<string, AssetBundleData> keyCaches = [];
    /// <summary>
    /// Names of files whose digest has matched in this run. Nothing is taken out again, so a file
    /// that changes on disk afterwards goes unnoticed until the next run.
    /// </summary>
    readonly HashSet<string> soundFiles = [];
    /// <summary>
    /// Keyed by file name, not by bundle key. It is only a stopover: TakeSize copies the values
    /// into the entries, then the dictionary is emptied.
    /// </summary>
    Dictionary<string, AssetBundleFileInfo?> fileInfoDic = [];
    AssetBundleManifest? manifest;
    string currentVersion = "", currentHashCode = "";
    bool downloadManifestFlag, downloadFileSizeFlag, isUpdateComplete, hasRenewedDigests;
    /// <summary>
    /// Collects the callbacks of those who wait for new digests; once it is set, a renewal has been
    /// started and no second one may begin.
    /// </summary>
    Action? afterRenewal;
    Question waitingForUserAction;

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
    public bool LoadComplete => isUpdateComplete;
    static string CachedManifest => CachePath + "AssetBundles";
    static string CachedSizeList => CachePath + "AssetBundlesInfo.json";

    protected override void AfterAwake() => Node.Add<AndroidAssetPackManager>();

    /// <summary>The entry of a key; none for what is built in, also before there is any index.</summary>
    public static AssetBundleData? Find(string? key) => Exists && key != null ? Instance.GetAssetBundle(key) : null;

    public void SetAssetBundlesPathData()
    {
        // The placeholder {0} stays in the address until CheckVersion puts the version in. Setting
        // the whole pattern anew on each call is what lets a later check insert another version.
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
        // ParseManifest doesn't replace a general entry that is already there, so the entries of
        // an earlier version have to go first.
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

    /// <summary>
    /// The name is handed out even when the answer is false; it is empty when the key has no entry.
    /// </summary>
    public bool IsAssetExits(string key, out string fileName)
    {
        fileName = GetFileName(key);
        return IsAssetExits(fileName);
    }

    public string? GetAssetFileHash(string assetName) => EntryOfFile(assetName) is { } entry ? entry.fileHash : "";

    /// <summary>
    /// The name is first reduced to its key, so the entry found may belong to another file with the
    /// same key. IsSound compares the asset names for that reason.
    /// </summary>
    public AssetBundleData? EntryOfFile(string fileName) => keyCaches.GetValueOrDefault(AssetBundleData.GetAssetBundleKeyName(fileName));

    public List<AssetBundleData> GetNeedDownloadList() => [.. keyCaches.Values.Where(entry => !entry.IsFileExits)];

    /// <summary>Ends with <see cref="InitManifestComplete"/> set, or after it has reported why not.</summary>
    public IEnumerator CheckVersion()
    {
        // CreateManifestFromFile reports this flag as its result, so a value left from an earlier
        // check would pass for success.
        InitManifestComplete = false;
        if (GetCurrentHashCode(ReadVersions(VersionManager.Instance.VersionInfo?.AssetBundleVersion)) is not { } chosen)
        {
            NotificationCenter.RaiseInitProgress(30, "Asset Version And Hashcode Error");
            yield break;
        }
        (currentVersion, currentHashCode) = chosen;
        DownloadPath = DownloadPath.Replace("{0}", Uri.EscapeDataString(currentVersion));

        var stored = new LocalAssetVersion(LocalData.Get<string>(LocalDataType.Bundle_Version),
            LocalData.Get<string>(LocalDataType.Bundel_HashCode));
        // The cached pair serves only when both version and hash are the chosen ones. If it can't
        // be read, the check goes on with a download.
        if (stored == chosen && CreateManifestFromFile()) yield break;

        // The cached files are about to be replaced: until both are, they belong to no version.
        LocalData.Delete(LocalDataType.Bundle_Version);
        LocalData.Delete(LocalDataType.Bundel_HashCode);
        yield return DownloadChecker(DownloadManifest, () => downloadManifestFlag);
        if (!downloadManifestFlag)
        {
            NotificationCenter.RaiseInitProgress(30, "Download Manifest Error");
            yield break;
        }
        yield return DownloadChecker(DownloadFileSize, () => downloadFileSizeFlag);
        if (!downloadFileSizeFlag)
        {
            NotificationCenter.RaiseInitProgress(30, "Download Manifest Size File Error");
            yield break;
        }
        // Saved only when both files are on disk. If the check stops before this, the stored
        // version stays deleted and the next check downloads again.
        LocalData.SaveData(LocalDataType.Bundle_Version, currentVersion);
        LocalData.SaveData(LocalDataType.Bundel_HashCode, currentHashCode);
        ParseManifest();
    }

    /// <summary>
    /// Fetches the list of digests anew, once in a run, for a download that didn't match its own: the cached list may be what is garbled.
    /// </summary>
    /// <returns>False when it has been done, and <paramref name="then"/> will not run.</returns>
    public bool RenewDigests(Action then)
    {
        if (hasRenewedDigests) return false;
        // The first caller starts the download; those who come while it runs only add their
        // callback to the same one.
        if (afterRenewal is null) StartRoutine(Renew());
        afterRenewal += then;
        return true;

        IEnumerator Renew()
        {
            yield return DownloadFileSize();
            foreach (var entry in keyCaches.Values) TakeSize(entry);
            fileInfoDic.Clear();
            // Set before the callbacks run, so that one whose download fails again gets false
            // instead of a second renewal. If no list could be fetched, the callbacks run all the
            // same, and the entries keep their old digests.
            hasRenewedDigests = true;
            afterRenewal!();
        }
    }

    public void CheckUpdate()
    {
        isUpdateComplete = false;
        StartRoutine(DownloadManifest());
    }

    /// <summary>The forced version, else the one that this program was built with, else the highest.</summary>
    public static LocalAssetVersion? GetCurrentHashCode(AssetBundleVersionData? versionData)
    {
        if (versionData?.versions is not { } versions) return null;
        var builtIn = ReadVersions(AssetManager.Load<TextAsset>(AssetURL.Data("AssetBundleVersion"))?.Text);
        string?[] wishes = [versionData.forceUpdateVersion, builtIn?.currentVersion];
        // A wish counts only if the server lists it. With no forced version, a built-in "1.2" and
        // a list of "1.1" and "1.3", the choice falls to the highest, "1.3".
        string? version = wishes.FirstOrDefault(wish => !string.IsNullOrEmpty(wish) && versions.ContainsKey(wish))
            ?? GetHighestVersionHashcode(versions.Keys);
        return version != null && versions[version]?.android is { } hash ? new LocalAssetVersion(version, hash) : null;
    }

    static string? Existing(string folder, string fileName) =>
        SafeFiles.TryResolve(folder, fileName, out string path) && File.Exists(path) ? path : null;

    // Each file is read for this once in a run.
    bool IsSound(string fileName, string path)
    {
        if (soundFiles.Contains(fileName) || !ChecksDigests) return true;
        // Without a digest, or when the entry describes another file, there is nothing to compare
        // with, and the file is accepted.
        if (EntryOfFile(fileName) is not { fileHash.Length: > 0 } entry || entry.asset != fileName) return true;

        // Add returns true here, because the first check has already ruled out that the name is in
        // the set.
        if (IOUtils.HasMD5(path, entry.fileHash)) return soundFiles.Add(fileName);

        Log.Warning($"Bundle {fileName}: wrong checksum in the cache, downloading again");
        SafeFiles.TryDelete(path);
        return false;
    }

    /// <summary>
    /// Needs manifest and fileInfoDic to be filled already, which is why both callers take the
    /// manifest and the size list first.
    /// </summary>
    void ParseManifest()
    {
        foreach (string fileName in manifest!.GetAllAssetBundles())
        {
            var entry = AssetBundleData.Create(fileName);
            if (entry.hasLocalCode && entry.assetLocalCode != LocManager.DefaultLocaleCode) continue;
            // A built-in monster gets no entry, so Find returns null for it and MonsterModelLoader
            // turns to AssetManager instead of a bundle.
            if (BuiltInMonsters.Contains(entry.key))
            {
                Log.Info($"Bundle {entry.key} is built in");
                continue;
            }
            TakeSize(entry);
            // The entry for the player's locale wins in either order: it overwrites a general one,
            // while a general one only fills an empty place.
            if (entry.hasLocalCode || !keyCaches.ContainsKey(entry.key)) keyCaches[entry.key] = entry;
        }
        fileInfoDic.Clear();
        InitManifestComplete = true;
    }

    /// <summary>
    /// A file that the list doesn't name keeps the size and hash it had.
    /// </summary>
    void TakeSize(AssetBundleData entry)
    {
        if (fileInfoDic.GetValueOrDefault(entry.asset) is { } info)
        {
            entry.fileSize = info.size;
            entry.fileHash = info.hash;
        }
    }

    static string? GetHighestVersionHashcode(IEnumerable<string> versions)
    {
        // Versions compare as decimal numbers, not part by part, so "1.9" ranks above "1.10". A
        // text such as "1.2.3" is no number, counts as 0 and is left out; if none remains, the
        // result is null.
        static float Number(string version) => float.TryParse(version, CultureInfo.InvariantCulture, out float number) ? number : 0;
        return versions.Where(version => Number(version) > 0).MaxBy(Number);
    }

    static AssetBundleVersionData? ReadVersions(string? json) =>
        AssetBundleManifest.Parse<AssetBundleVersionData>(Encoding.UTF8.GetBytes(json ?? ""));

    bool CreateManifestFromFile()
    {
        try
        {
            if (TakeManifest(File.ReadAllBytes(CachedManifest)) && TakeSizeList(File.ReadAllBytes(CachedSizeList))) ParseManifest();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Info($"The cached manifest cannot be read, downloading it again: {error.Message}");
        }
        if (InitManifestComplete) return true;
        // Either file may be the bad one, so both are removed and fetched as a pair.
        SafeFiles.TryDelete(CachedManifest);
        SafeFiles.TryDelete(CachedSizeList);
        return false;
    }

    /// <summary>
    /// Takes a function rather than a routine, since each try needs a fresh enumerator. It ends
    /// silently when the player gives up, so the caller must look at the flag again.
    /// </summary>
    IEnumerator DownloadChecker(Func<IEnumerator> action, Func<bool> checker)
    {
        do
        {
            waitingForUserAction = Question.None;
            yield return action();
            if (checker()) yield break;

            // Has to be set before the notice appears, because the buttons write their answer into
            // the same field.
            waitingForUserAction = Question.Open;
            string message = ErrorHandlers.Explain("init_load_user_error_label");
            Notices.Insistent("title_notice", message, "btn_cancel", "btn_ok")
                .SetButtonCallbacks(() => waitingForUserAction = Question.GiveUp, () => waitingForUserAction = Question.Retry);
            while (waitingForUserAction == Question.Open) yield return null;
        } while (waitingForUserAction == Question.Retry);
    }

    IEnumerator DownloadManifest() =>
        Download($"AssetBundles_{currentHashCode}", CachedManifest, TakeManifest, ok => downloadManifestFlag = ok);

    IEnumerator DownloadFileSize() =>
        Download($"AssetBundlesInfo_{currentHashCode}.json", CachedSizeList, TakeSizeList, ok => downloadFileSizeFlag = ok);

    static IEnumerator Download(string name, string copy, Func<byte[], bool> take, Action<bool> flag)
    {
        // Lowered first, so that a success from an earlier try can't hide a failure of this one.
        flag(false);
        var request = Http.Send(new WebRequest(DownloadPath + Uri.EscapeDataString(name)));
        while (!request.IsDone) yield return null;
        // The bytes are parsed before they are stored, so an answer that can't be read never
        // replaces the cached copy. The flag rises only after the write; a full disk therefore
        // counts as a failed download too.
        if (!request.IsSuccess || !take(request.Data)) yield break;
        try
        {
            SafeFiles.Write(copy, request.Data);
            flag(true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{name} could not be stored: {error.Message}");
        }
    }

    bool TakeManifest(byte[] bytes)
    {
        if (AssetBundleManifest.Open(bytes) is not { } opened)
        {
            // The second opening only picks the message: either the bytes are no bundle at all, or
            // they are one without a usable manifest. The manifest held so far stays.
            Log.Warning(AssetBundle.Open(bytes) is null ? "Load Manifest AB Error!" : "Load Manifest Error!");
            return false;
        }
        manifest = opened;
        return true;
    }

    bool TakeSizeList(byte[] bytes)
    {
        if (AssetBundleManifest.Parse<Dictionary<string, AssetBundleFileInfo?>>(bytes) is not { } sizes) return false;
        fileInfoDic = sizes;
        return true;
    }
}
