namespace Pembra;

/// <summary>Where battle code takes units and effects from, and gives them back to.</summary>
public static class EntityPool
{
    // Null for a monster whose template could not be loaded.
    static readonly Dictionary<string, Template?> monsterTemplateCache = [];

    static ObjectPoolManager? pools => ObjectPoolManager.Exists ? ObjectPoolManager.Instance : null;

    public static string GetMonsterTemplateKey(string descId) => $"Monsters/M{MonsterModel.GetAssetID(descId)}";

    public static void CreatePool(string key, bool drawable) => CreatePool(Assets.Load<Template>(key), drawable);

    public static void CreatePool(Template? template, bool drawable) => pools?.CheckPoolableAndDependent(template, drawable);

    public static void CreateMonsterPool(string key, bool drawable)
    {
        if (HasMonsterPool(key)) return;
        var template = MonsterModelLoader.Load(key);
        monsterTemplateCache[key] = template;
        CreatePool(template, drawable);
    }

    public static void ReleaseMonsterPool(string descId)
    {
        if (monsterTemplateCache.Remove(GetMonsterTemplateKey(descId), out var template)) pools?.ReleasePoolAndDependent(template);
    }

    public static bool HasMonsterPool(string key) => monsterTemplateCache.ContainsKey(key);

    public static Template? GetMonsterTemplate(string key) => monsterTemplateCache.GetValueOrDefault(key);

    /// <summary>A monster whose template is missing is played by an understudy.</summary>
    public static SceneObject CreateMonster(string key, bool isMelee) =>
        Instantiate(GetMonsterTemplate(key) ?? Template.Load(isMelee ? "Monsters/Suna2" : "Monsters/Suna"))!;

    public static SceneObject? Instantiate(string key) => Instantiate(Assets.Load<Template>(key));

    public static SceneObject? Instantiate(Template? template, Vector3? position = null, Quaternion? rotation = null)
    {
        if (template == null) return null;
        return pools is { } manager ? manager.InstantiateFromPool(template, position, rotation) : template.Instantiate();
    }

    /// <summary>Pools the template first when it isn't yet.</summary>
    public static SceneObject? InstantiateInPool(string key)
    {
        if (pools == null || Assets.Load<Template>(key) is not { } template) return null;

        if (!pools.DoesPoolExist(template)) CreatePool(template, drawable: false);
        return Instantiate(template);
    }

    /// <summary>Gives an object back to its pool, or destroys it when it has none.</summary>
    public static void Destory(SceneObject? instance)
    {
        if (!ObjectPoolManager.Destroy(instance)) instance?.Destroy();
    }

    public static void ClearMonsterTemplateCache() => monsterTemplateCache.Clear();

    public static void DestoryPools()
    {
        pools?.DesotryAllPools();
        ClearMonsterTemplateCache();
        MonsterModelLoader.ClearMonsterModelCache();
    }
}
