namespace Pembra;

/// <summary>
/// Fetches a monster's template at once. Its bundle must be downloaded already, and stays open until the cache is cleared.
/// </summary>
public class MonsterModelLoader : Component
{
    static readonly Dictionary<string, AssetBundle> bundlesCache = [];

    LoadTemplateDelegate? mcallback;

    /// <summary>The loader lives on an object of its own, for the caller to destroy.</summary>
    public static MonsterModelLoader Create(string name, LoadTemplateDelegate? callback)
    {
        var loader = new SceneObject(name).Add(new MonsterModelLoader { mcallback = callback });
        loader.LoadTargetData(name);
        return loader;
    }

    /// <summary>The same without a loader object.</summary>
    public static Template? Load(string name)
    {
        if (AssetsManifestManager.Find(name) is not { } entry) return AssetManager.Load<Template>(name);
        foreach (var dependency in entry.GetAllDependencies(isAll: true)) Open(dependency);
        return Open(entry)?.LoadAsset<Template>(name[(name.LastIndexOf('/') + 1)..]);
    }

    public static void ClearMonsterModelCache() => bundlesCache.Clear();

    public void SetDelegate(LoadTemplateDelegate? callback) => mcallback = callback;

    public void LoadTargetData(string name) => mcallback?.Invoke(Load(name));

    static AssetBundle? Open(AssetBundleData entry)
    {
        if (bundlesCache.TryGetValue(entry.key, out var known)) return known;
        var bundle = entry.LoadAssetBundle();
        if (bundle != null) bundlesCache[entry.key] = bundle;
        return bundle;
    }
}
