namespace Pembra;

public enum ObjectPoolMode
{
    /// <summary>Makes its instances up front and never more.</summary>
    PreInstance = 1,
    /// <summary>Keeps the template loaded, but never hands out a used instance.</summary>
    ResourceCache,
    /// <summary>Grows to as many as were ever in use at once.</summary>
    AutoConfig,
}

/// <summary>A component of a template that needs other templates pooled as long as it is.</summary>
public interface IPooledObjectWithDependencies
{
    void PreloadDependentAssets();

    void ReleaseDependentAssets();
}

/// <summary>A component on a pooled object's root that wants to hear when the object is taken and given back.</summary>
public interface IPoolMessages
{
    void OnInstantiateFromPool() { }

    void OnFreeToPool() { }
}

/// <summary>Marks a template as one that may be pooled.</summary>
public class ObjectPoolSetting : Component
{
    public const int DEFAULT_POOL_SIZE = 1;

    /// <summary>At 0 it is never pooled.</summary>
    public int poolSize = DEFAULT_POOL_SIZE;
    public bool createPoolWhenLoaded = true;
    public ObjectPoolMode poolMode = ObjectPoolMode.AutoConfig;

    public ObjectPools? owningPool { get; set; }
}
