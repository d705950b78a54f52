namespace Pembra;

/// <summary>
/// One bundle of the manifest. Its file is named key, "@" and a language if it has one, "_", hash, and a suffix if the start needs it.
/// </summary>
public class AssetBundleData
{
    public bool isInitDownload;
    public string key = "";
    /// <summary>The file name.</summary>
    public string asset = "";
    public string hashcode = "";
    public string assetLoadName = "";
    /// <summary>Kilobytes.</summary>
    public float fileSize;
    public string? fileHash;
    public bool hasLocalCode;
    public LocaleCode assetLocalCode;
    public string currentLoadName = "";

    public bool IsFileExits => Manifests.GetAssetExistPath(asset) != null;

    /// <summary>An empty file in the cache is deleted on the way.</summary>
    public bool IsFileExitsAndCorrectSize
    {
        get
        {
            if (Manifests.GetAssetExistPath(asset) is not { } path) return false;
            if (new FileInfo(path).Length > 0) return true;
            SafeFiles.TryDelete(path);
            return false;
        }
    }

    static AssetsManifestManager Manifests => AssetsManifestManager.Instance;

    public static AssetBundleData Create(string fileName)
    {
        string keyPart = CheckAssetBundleName(fileName);
        string[] hashPart = fileName[keyPart.Length..].TrimStart('_').Split('.');
        var data = new AssetBundleData { asset = fileName, hashcode = hashPart[0], isInitDownload = hashPart.Length > 1 };
        data.SetKey(keyPart);
        return data;
    }

    public void SetKey(string keyPart)
    {
        string[] words = keyPart.Split('@', 2);
        key = words[0];
        assetLoadName = key[(key.LastIndexOf('/') + 1)..];
        hasLocalCode = words.Length > 1;
        if (hasLocalCode) assetLocalCode = GetLocCodeAssetType(words[1]);
    }

    public static LocaleCode GetLocCodeAssetType(string marker) => marker switch
    {
        "cn" => LocaleCode.ZH_CN,
        "tw" => LocaleCode.ZH_TW,
        "jp" => LocaleCode.JA_JP,
        "ko" => LocaleCode.KO_KR,
        _ => LocaleCode.EN_US,
    };

    /// <summary>The key of a file name.</summary>
    public static string GetAssetBundleKeyName(string name) => name.Contains('@') ? name.BeforeLast('@') : CheckAssetBundleName(name);

    /// <summary>A file name without its hash.</summary>
    public static string CheckAssetBundleName(string name) => name.BeforeLast('_');

    /// <summary>Opens the file past the bundle manager, so nobody counts its users.</summary>
    public AssetBundle? LoadAssetBundle() => AssetBundleManager.OpenFile(asset);

    public List<AssetBundleData> GetAllDependencies(bool isAll) =>
    [
        .. (Manifests.AssetManifest?.GetAllDependencies(asset) ?? [])
            .Select(name => Manifests.GetAssetBundle(CheckAssetBundleName(name)))
            .OfType<AssetBundleData>()
            .Where(entry => isAll || !entry.IsFileExits),
    ];

    public List<AssetBundleData> GetNeedDownloadDependencyList() => GetAllDependencies(isAll: false);
}

public static class AssetBundleUtil
{
    /// <summary>Deletes the other versions of a bundle file.</summary>
    public static void DeleteOldAssetBundleByKey(string asset, string outPath)
    {
        if (!SafeFiles.TryResolve(outPath, asset, out string current)) return;
        string folder = Directory.CreateDirectory(Path.GetDirectoryName(current)!).FullName;
        string stem = AssetBundleData.CheckAssetBundleName(Path.GetFileName(current));
        foreach (string file in Directory.GetFiles(folder))
        {
            string name = Path.GetFileName(file);
            bool isOfSameBundle = name.Contains('_') && AssetBundleData.CheckAssetBundleName(name) == stem;
            if (isOfSameBundle && file != current) SafeFiles.TryDelete(file);
        }
    }
}
