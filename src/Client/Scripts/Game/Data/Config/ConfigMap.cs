namespace Pembra;

/// <summary>A row of a configuration table.</summary>
public interface Discriptive
{
    string DescId { get; }
}

/// <summary>A row that works something out of its columns as it enters its table.</summary>
public interface IExtensisbleConfig
{
    void postLoad();
}

/// <summary>A table whatever its rows are.</summary>
public interface IConfigMap
{
    void loadDataList(IList rows);
}

/// <summary>One configuration table: rows by id, in the order in which the ids first arrived.</summary>
/// <param name="entered">Hears of each row once it is complete.</param>
public class ConfigMap<T>(Action<T>? entered = null) : IConfigMap where T : class, Discriptive
{
    // A dictionary keeps its order as long as no single key is removed.
    readonly Dictionary<string, T> data = [];

    public int Count => data.Count;
    public Dictionary<string, T>.KeyCollection allIds => data.Keys;
    public Dictionary<string, T>.ValueCollection allValue => data.Values;

    public void loadDataList(List<T> rows)
    {
        data.EnsureCapacity(data.Count + rows.Count);
        foreach (var row in rows)
        {
            data[row.DescId] = row;
            (row as IExtensisbleConfig)?.postLoad();
            entered?.Invoke(row);
        }
    }

    void IConfigMap.loadDataList(IList rows) => loadDataList((List<T>)rows);

    public T? findById(string? id) => id is null ? null : data.GetValueOrDefault(id);
    public bool HasID(string? id) => id is not null && data.ContainsKey(id);

    /// <summary>A new list of the matching rows, in table order.</summary>
    public List<T> Where(Func<T, bool> match) => [.. data.Values.Where(match)];

    public void ForEach(Action<KeyValuePair<string, T>> action)
    {
        foreach (var entry in data) action(entry);
    }

    public void Clear() => data.Clear();
}
