namespace Pembra;

/// <summary>The pools of a battle by template. A pool lives until the last one who asked for it has released it.</summary>
public class ObjectPoolManager : SceneSingleton<ObjectPoolManager>
{
    /// <summary>Off, every object is made anew and destroyed after use.</summary>
    public bool poolEnabled = true;
    /// <summary>Pooling a template also pools what it depends on.</summary>
    public bool debugPoolDependents = true;

    readonly Dictionary<Template, ObjectPools> objectPools = [];

    protected override void BeforeDestroy() => EntityPool.ClearMonsterTemplateCache();

    public static int GetConfiguredPoolSize(Template template) => template.Prototype.Get<ObjectPoolSetting>()?.poolSize ?? 0;

    /// <summary>Gives an instance back to its pool; false when no pool takes it.</summary>
    public static bool Destroy(SceneObject? instance) => instance?.Get<ObjectPoolSetting>()?.owningPool?.FreeToPool(instance) == true;

    public static bool CleanupPool(ObjectPools pool)
    {
        int free = pool.AvailableCount;
        pool.RemovePooledObjects(free);
        return free > 0;
    }

    public static void GenericPoolDependentAssets(Template template) => Dependents(template).ForEach(part => part.PreloadDependentAssets());

    public static void ReleasePoolDependentAssets(Template template) => Dependents(template).ForEach(part => part.ReleaseDependentAssets());

    /// <param name="drawable">The template is a unit. It needs no more care: nothing animates while it rests hidden in its pool.</param>
    public void CheckPoolableAndDependent(Template? template, bool drawable)
    {
        if (template == null) return;

        if (IsPooledWhenLoaded(template)) EnsureObjectPoolCreated(template);
        if (debugPoolDependents) GenericPoolDependentAssets(template);
    }

    public void ReleasePoolAndDependent(Template? template)
    {
        if (template == null) return;

        if (IsPooledWhenLoaded(template)) ReleaseObjectPool(template);
        if (debugPoolDependents) ReleasePoolDependentAssets(template);
    }

    public ObjectPools? EnsureObjectPoolCreated(Template template)
    {
        int size = GetConfiguredPoolSize(template);
        if (!poolEnabled || size == 0) return null;

        if (!objectPools.TryGetValue(template, out var pool)) objectPools[template] = pool = ObjectPools.Create(template, size, Node);
        pool.AddReference();
        return pool;
    }

    public void ReleaseObjectPool(Template template)
    {
        if (!objectPools.TryGetValue(template, out var pool)) return;

        pool.ReleaseReference();
        if (pool.CanRelease()) DestroyPool(template);
    }

    /// <summary>From its pool, or a plain new instance when it has none.</summary>
    public SceneObject? InstantiateFromPool(Template template, Vector3? position = null, Quaternion? rotation = null)
    {
        if (objectPools.TryGetValue(template, out var pool)) return pool.InstantiateFromPool(position, rotation);
        return template.Instantiate(null, instance =>
        {
            instance.LocalPosition = position ?? instance.LocalPosition;
            instance.LocalRotation = rotation ?? instance.LocalRotation;
        });
    }

    public bool DoesPoolExist(Template template) => objectPools.ContainsKey(template);

    public bool IsPoolDrained(Template template) => objectPools.GetValueOrDefault(template)?.AvailableCount == 0;

    public bool IsObjectInUse(Template template) => objectPools.TryGetValue(template, out var pool) && pool.gets != pool.puts;

    public void DestroyPool(Template template)
    {
        if (objectPools.Remove(template, out var pool)) pool.DestroyPool();
    }

    public void DesotryAllPools()
    {
        foreach (var pool in objectPools.Values) pool.DestroyPool();
        objectPools.Clear();
    }

    public IReadOnlyDictionary<Template, ObjectPools> DebugGetObjectPools() => objectPools;

    public HashSet<SceneObject> DebugGetAllObjects() => [.. objectPools.Values.SelectMany(pool => pool.Instances)];

    static bool IsPooledWhenLoaded(Template template) => template.Prototype.Get<ObjectPoolSetting>()?.createPoolWhenLoaded == true;

    static List<IPooledObjectWithDependencies> Dependents(Template template) => template.Prototype.GetAll<IPooledObjectWithDependencies>();
}
