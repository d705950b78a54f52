/*
 * Lends out instances of one template and takes them back. An instance is free while its parent is
 * the pool's node and in use while it is in pooledChildrenCreated but has another parent, so
 * moving it between parents is what changes its state. ObjectPoolManager creates the pool, counts
 * its users through AddReference and ReleaseReference, and destroys it once CanRelease is true.
 * The pool mode decides whether an empty pool grows and whether a used instance is kept.
 */
namespace Pembra;

/// <summary>The pool of one template. Its object is hidden, and its children are the free instances.</summary>
public class ObjectPools : Component
{
    public const int MAX_POOL_SIZE = 50;

    readonly HashSet<SceneObject> pooledChildrenCreated = [];
    int initialSize, referenceCount;
    /// <summary>
    /// Starts at the largest int so that the first Math.Min takes the real count; afterwards it
    /// only falls.
    /// </summary>
    int minFree = int.MaxValue;
    double lastUsed;

    public Template objectTemplate { get; private init; } = null!;
    public ObjectPoolMode poolMode { get; private set; } = ObjectPoolMode.PreInstance;
    public int gets { get; private set; }
    public int puts { get; private set; }
    public int misses { get; private set; }
    public int AvailableCount => Node.Children.Count;
    public bool IsPreInstanceMode => poolMode == ObjectPoolMode.PreInstance;
    public bool IsResourceCache => poolMode == ObjectPoolMode.ResourceCache;
    public bool IsAutoMode => poolMode == ObjectPoolMode.AutoConfig;
    /// <summary>Free or in use.</summary>
    public IReadOnlyCollection<SceneObject> Instances => pooledChildrenCreated;

    public static ObjectPools Create(Template template, int size, SceneObject parent)
    {
        var node = new SceneObject($"ObjectPool_{template.Name}", parent);
        node.SetActive(false);
        var pool = node.Add(new ObjectPools { objectTemplate = template });
        pool.SetInitialPoolSize(size);
        return pool;
    }

    /// <summary>
    /// True only while the instance rests in its pool; one that is in use still has an owningPool
    /// but another parent.
    /// </summary>
    public static bool IsPooled(SceneObject instance) =>
        instance.Get<ObjectPoolSetting>()?.owningPool is { } pool && instance.Parent == pool.Node;

    public int GetCurrentPoolSize() => AvailableCount;

    public int GetMaxPoolSize() => pooledChildrenCreated.Count;

    public void AddReference() => referenceCount++;

    public void ReleaseReference() => referenceCount--;

    public bool CanRelease() => referenceCount == 0;

    public void MarkUsedNow() => lastUsed = Clock.Time;

    public bool LastUseOlderThan(float seconds) => Clock.Time - lastUsed > seconds;

    /// <summary>
    /// A template without a setting leaves the present mode as it is.
    /// </summary>
    public void InitPoolMode() => poolMode = objectTemplate.Prototype.Get<ObjectPoolSetting>()?.poolMode ?? poolMode;

    public void SetInitialPoolSize(int count)
    {
        initialSize = count;
        SetMaxPoolSize(count);
    }

    /// <summary>Only a pool that doesn't grow heeds the count; the others start with one.</summary>
    public void SetMaxPoolSize(int count)
    {
        InitPoolMode();
        // A count of 80 becomes 50 and a negative one 0.
        int wanted = IsPreInstanceMode ? Math.Clamp(count, 0, MAX_POOL_SIZE) : 1;
        // The surplus is counted over free and used instances alike: with 3 free, 2 in use and 3
        // wanted, 5 - 3 = 2 free ones go.
        if (IsPreInstanceMode && AvailableCount >= wanted) RemovePooledObjects(pooledChildrenCreated.Count - wanted);
        else while (AvailableCount < wanted) InstantiateForPool();
        minFree = Math.Min(minFree, AvailableCount);
    }

    public void InstantiateForPool()
    {
        var instance = objectTemplate.Instantiate(Node);
        instance.Name += $" {pooledChildrenCreated.Count}";
        // The template must carry an ObjectPoolSetting, or this throws; Destroy in
        // ObjectPoolManager finds the way back through this link.
        instance.Get<ObjectPoolSetting>()!.owningPool = this;
        pooledChildrenCreated.Add(instance);
    }

    /// <summary>An instance without parent; null when a pool that doesn't grow is empty.</summary>
    public SceneObject? InstantiateFromPool(Vector3? position = null, Quaternion? rotation = null)
    {
        if (AvailableCount == 0 && IsPreInstanceMode)
        {
            misses++;
            return null;
        }
        // Only the growing modes get this far with nothing free, so Children[0] below exists.
        if (AvailableCount == 0) InstantiateForPool();

        var instance = Node.Children[0];
        // A reused instance still has the place of its last use, so the template's own values
        // stand in when none are given.
        instance.LocalPosition = position ?? objectTemplate.Prototype.LocalPosition;
        instance.LocalRotation = rotation ?? objectTemplate.Prototype.LocalRotation;
        instance.SetActive(true);
        instance.SetParent(null);
        Tell(instance, static receiver => receiver.OnInstantiateFromPool());
        gets++;
        // Counted after the instance has left, so taking the last one records 0.
        minFree = Math.Min(minFree, AvailableCount);
        MarkUsedNow();
        return instance;
    }

    /// <summary>False for an object that isn't this pool's.</summary>
    public bool FreeToPool(SceneObject? instance)
    {
        if (instance == null || !pooledChildrenCreated.Contains(instance)) return false;
        // A second return of the same instance succeeds without telling its components or raising
        // puts again.
        if (instance.Parent == Node) return true;

        MarkUsedNow();
        // These are not put back under the node, where they would count as available.
        if (IsResourceCache || instance.IsDoomed || instance.IsDestroyed)
        {
            pooledChildrenCreated.Remove(instance);
            instance.Destroy();
            return true;
        }
        Tell(instance, static receiver => receiver.OnFreeToPool());
        instance.SetParent(Node);
        puts++;
        return true;
    }

    /// <summary>Free instances go first; those in use are only forgotten, and destroyed when they come back.</summary>
    public void RemovePooledObjects(int count)
    {
        // Union lists the free instances first and names none twice. With 2 free and 3 in use, a
        // count of 3 destroys both free ones and forgets one in use. The copy is needed because
        // the loop changes both collections.
        foreach (var instance in Node.Children.Union(pooledChildrenCreated).Take(count).ToList())
        {
            pooledChildrenCreated.Remove(instance);
            if (instance.Parent == Node) instance.DestroyNow();
        }
    }

    public void DestroyPool()
    {
        // Instances still in use are forgotten, so FreeToPool would answer false for them from now
        // on.
        pooledChildrenCreated.Clear();
        Node.Destroy();
    }

    public string GetDebugStats() =>
        $"Pool: type='{Node.Name,50}', id={GetHashCode(),10} size={AvailableCount,3}, initial={initialSize,3}, " +
        $"gets={gets,3}, puts={puts,3}, misses={misses,3}, minFree={minFree,3}";

    static void Tell(SceneObject instance, Action<IPoolMessages> message)
    {
        // Count is read anew on each pass, so a component that a receiver appends is reached too.
        for (int i = 0; i < instance.Components.Count; i++)
        {
            if (instance.Components[i] is IPoolMessages receiver) message(receiver);
        }
    }
}
