namespace Pembra;

/// <summary>The player's models of one kind by id, in the order they came. The static methods act on the one live cache.</summary>
public class DataCache<T, T2> : SceneSingleton<T2> where T : BaseData where T2 : DataCache<T, T2>
{
    protected readonly OrderedDictionary<string, T> cacheDict = [];

    public ICollection<string> _Keys => cacheDict.Keys;
    public ICollection<T> _Values => cacheDict.Values;
    public int _Count => cacheDict.Count;
    public static int Count => Instance._Count;

    public T this[string key]
    {
        get => cacheDict[key];
        set => cacheDict[key] = value;
    }

    protected override void BeforeDestroy() => _Clear();

    public static void Add(T? obj) => Instance._Add(obj);

    public static bool Remove(string key) => Instance._Remove(key);

    public static T? Get(string? key) => Instance._GetValue(key);

    public static bool ContainsKey(string key) => Instance._ContainsKey(key);

    public static void Clear() => Instance._Clear();

    /// <summary>A model that is already there is never replaced.</summary>
    public virtual void _Add(T? obj)
    {
        if (obj != null) cacheDict.TryAdd(obj.Id, obj);
    }

    public virtual bool _Remove(string key) => cacheDict.Remove(key);

    public virtual void _Clear() => cacheDict.Clear();

    public bool _ContainsKey(string key) => cacheDict.ContainsKey(key);

    public bool _TryGetValue(string key, out T? obj) => cacheDict.TryGetValue(key, out obj);

    public T? _GetValue(string? key) => key != null && _TryGetValue(key, out var obj) ? obj : null;
}
