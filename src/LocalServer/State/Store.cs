namespace Pembra.Server;

/// <summary>
/// The world as documents, filed by class and id: accounts, and whatever players share, such as guilds or auctions.
/// Change what you find here as you like: it is saved when the call succeeds and forgotten when it is refused.
/// </summary>
public sealed class Store(Database database) : IDisposable
{
    readonly Lock gate = new();
    readonly Dictionary<(string Kind, string Id), (object Document, string? Saved)> open = [];
    readonly List<Action> afterCommit = [];
    bool closed;

    internal Database Database =>
        gate.IsHeldByCurrentThread ? database : throw new InvalidOperationException("The store is open only within Transact");

    /// <summary>Runs alone, and whole or not at all. Every call already runs in one.</summary>
    public T Transact<T>(Func<T> work)
    {
        if (gate.IsHeldByCurrentThread) return work();
        lock (gate)
        {
            ObjectDisposedException.ThrowIf(closed, this);
            try
            {
                database.Run("BEGIN");
                var result = work();
                SaveChanges();
                database.Run("COMMIT");
                afterCommit.ForEach(action => action());
                return result;
            }
            finally
            {
                database.RollBack();
                open.Clear();
                afterCommit.Clear();
            }
        }
    }

    public void AfterCommit(Action action) => afterCommit.Add(action);

    public T? Find<T>(string id) where T : class
    {
        var key = (Kind: typeof(T).Name, id);
        if (open.TryGetValue(key, out var known)) return (T)known.Document;
        if (Database.Value("SELECT json FROM documents WHERE kind = ?1 AND id = ?2", key.Kind, id) is not string json) return null;
        var document = Json.Read<T>(json)!;
        open[key] = (document, json);
        return document;
    }

    /// <summary>Oldest first, each read only when it is reached.</summary>
    public IEnumerable<T> All<T>() where T : class =>
        Database.Texts("SELECT id FROM documents WHERE kind = ?1 ORDER BY rowid", typeof(T).Name).Select(Find<T>).OfType<T>();

    public T Add<T>(string id, T document) where T : class
    {
        string json = Json.Write(document);
        Database.Run("INSERT INTO documents VALUES (?1, ?2, ?3)", typeof(T).Name, id, json);
        open[(typeof(T).Name, id)] = (document, json);
        return document;
    }

    public void Remove<T>(string id)
    {
        Database.Run("DELETE FROM documents WHERE kind = ?1 AND id = ?2", typeof(T).Name, id);
        open.Remove((typeof(T).Name, id));
    }

    /// <summary>1, 2, 3 and so on for each name.</summary>
    public long Next(string counter) =>
        (long)Database.Value("INSERT INTO counters VALUES (?1, 1) ON CONFLICT DO UPDATE SET value = value + 1 RETURNING value", counter)!;

    public void Dispose()
    {
        lock (gate)
        {
            closed = true;
            database.Dispose();
        }
    }

    void SaveChanges()
    {
        foreach (var ((kind, id), (document, saved)) in open)
        {
            string json = Json.Write(document);
            if (json != saved) database.Run("UPDATE documents SET json = ?3 WHERE kind = ?1 AND id = ?2", kind, id, json);
        }
    }
}
