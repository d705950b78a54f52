namespace Pembra;

/// <summary>A component of which there is one at a time, reached through its class. The newest one wins.</summary>
public abstract class SceneSingleton<T> : Component where T : SceneSingleton<T>
{
    static T? instance;

    /// <summary>Null before it is created and after it is destroyed: whoever may run then asks <see cref="Exists"/>.</summary>
    public static T Instance => instance!;

    public static bool Exists => instance != null;

    protected override void Created()
    {
        instance = (T)this;
        AfterAwake();
    }

    protected virtual void AfterAwake() { }

    protected virtual void BeforeDestroy() { }

    protected override void Destroyed()
    {
        try
        {
            BeforeDestroy();
        }
        finally
        {
            if (instance == this) instance = null;
        }
    }
}
