namespace Pembra;

/// <summary>A component that makes its own object at its first use and outlives restarts. Once destroyed, it stays away.</summary>
public abstract class LazySingleton<T> : Component where T : LazySingleton<T>, new()
{
    static T? s_Instance;
    static bool s_IsDestroyed;

    static LazySingleton() => GameClient.Restarted += () => s_IsDestroyed = false;

    public static T? Instance
    {
        get
        {
            if (s_IsDestroyed) return null;
            return s_Instance ??= World.Find<T>() ?? new SceneObject(typeof(T).Name) { IsPersistent = true }.Add<T>();
        }
    }

    protected override void Destroyed()
    {
        s_Instance?.DestroyComponent();
        s_Instance = null;
        s_IsDestroyed = true;
    }
}
