using System.Text.Json;
using System.Text.Json.Serialization;

namespace Pembra.Server;

/// <summary>
/// The world as documents, filed by kind and id: accounts, and whatever players share, such as guilds or auctions.
/// Change what you find here as you like: it is saved when the call succeeds and forgotten when it is refused.
/// </summary>
public sealed class Store(Database database) : IDisposable
{
    // A stored property that its class doesn't know would be gone with the next save.
    static readonly JsonSerializerOptions Strict = new(Json.Options) { UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow };

    readonly Lock gate = new();
    readonly List<Action> afterCommit = [];
    Dictionary<(DocumentKind Kind, string Id), (object Document, string Saved)> open = [];
    long changesBefore;
    bool inTransaction, closed;

    /// <summary>Hears of each document that is new or has changed, so that what derives from it can follow.</summary>
    internal Action<object>? Saved { get; set; }

    /// <summary>Runs at the end of each transaction that has changed something, and may add to it.</summary>
    internal Action? Changed { get; set; }

    internal Database Database => gate.IsHeldByCurrentThread && inTransaction
        ? database : throw new InvalidOperationException("The store is open only within Transact");

    /// <summary>How many queries are kept ready. Each is known by its text, so this stops growing only if no text holds a value.</summary>
    public int KeptQueries => Transact(() => database.KeptQueries);

    /// <summary>
    /// Runs alone, and whole or not at all, also within another. Every call and every job already runs in one. One within another first
    /// writes out each document that is open, so it belongs around what may be refused, and never around a mere look.
    /// </summary>
    public T Transact<T>(Func<T> work)
    {
        lock (gate)
        {
            ObjectDisposedException.ThrowIf(closed, this);
            return inTransaction ? Within(work) : Commit(work);
        }
    }

    public void Transact(Action work) => Transact(() =>
    {
        work();
        return true;
    });

    /// <summary>False when the work was refused; nothing has changed then.</summary>
    public bool Try(Action work)
    {
        try
        {
            Transact(work);
            return true;
        }
        catch (GameError)
        {
            return false;
        }
    }

    /// <summary>For what may be missed when the server stops just then, such as a push. Anything else belongs on the agenda.</summary>
    public void AfterCommit(Action action)
    {
        _ = Database;
        afterCommit.Add(action);
    }

    public T? Find<T>(string id) where T : class => JsonOf<T>(id) is { } json ? Open<T>(id, json) : null;

    /// <summary>Only to look at: what is changed in it is not saved.</summary>
    public T? Peek<T>(string id) where T : class => JsonOf<T>(id) is { } json ? Read<T>(id, json) : null;

    /// <summary>
    /// The documents that a clause picks, such as "WHERE Level >= ?1 ORDER BY Level LIMIT 20". It can name the properties of the
    /// class's indexes, and Added for the order in which the documents came. Values never stand in the clause itself.
    /// </summary>
    public List<T> FindAll<T>(string clause, params ReadOnlySpan<object> values) where T : class =>
        Select<T>(clause, values).ConvertAll(row => Open<T>(row.Id, row.Json));

    /// <summary>As <see cref="FindAll"/>, only to look at.</summary>
    public List<T> PeekAll<T>(string clause, params ReadOnlySpan<object> values) where T : class =>
        Select<T>(clause, values).ConvertAll(row => Read<T>(row.Id, row.Json));

    public int Count<T>(string clause, params ReadOnlySpan<object> values) where T : class =>
        (int)(long)Database.Value($"SELECT count(*) FROM {RowsOf<T>()} {clause}", values)!;

    /// <summary>Columns instead of documents, such as "Kind, count(*)" with the clause "GROUP BY Kind".</summary>
    public List<TRow> Columns<T, TRow>(
        string columns, string clause, Func<System.Data.IDataRecord, TRow> read, params ReadOnlySpan<object> values) where T : class =>
        Database.Rows($"SELECT {columns} FROM {RowsOf<T>()} {clause}", read, values);

    public T Add<T>(string id, T document) where T : class
    {
        var kind = DocumentKind.Of<T>();
        string json = Json.Write(document);
        Database.Run("INSERT INTO documents VALUES (?1, ?2, ?3)", kind.Name, id, json);
        open[(kind, id)] = (document, json);
        Saved?.Invoke(document);
        return document;
    }

    /// <summary>Adds the document, or puts it in the place of the one with this id.</summary>
    public void Put<T>(string id, T document) where T : class
    {
        var kind = DocumentKind.Of<T>();
        Database.Run("INSERT INTO documents VALUES (?1, ?2, ?3) ON CONFLICT DO UPDATE SET json = ?3 WHERE json != ?3",
            kind.Name, id, Json.Write(document));
        open.Remove((kind, id));
        Saved?.Invoke(document);
    }

    public void Remove<T>(string id)
    {
        var kind = DocumentKind.Of<T>();
        Database.Run("DELETE FROM documents WHERE kind = ?1 AND id = ?2", kind.Name, id);
        open.Remove((kind, id));
    }

    /// <summary>1, 2, 3 and so on for each name.</summary>
    public long Next(string counter) =>
        (long)Database.Value("INSERT INTO counters VALUES (?1, 1) ON CONFLICT DO UPDATE SET value = value + 1 RETURNING value", counter)!;

    /// <summary>Reads every document, and throws at the first that doesn't fit its class.</summary>
    public void Verify() => Transact(() =>
    {
        foreach (var (name, json) in Database.Rows("SELECT kind, json FROM documents", row => (row.GetString(0), row.GetString(1))))
            JsonSerializer.Deserialize(json, DocumentKind.All.Single(kind => kind.Name == name).Class, Strict);
    });

    public void Dispose()
    {
        lock (gate)
        {
            closed = true;
            database.Dispose();
        }
    }

    internal bool HasChanged()
    {
        SaveChanges();
        return Database.Changes != changesBefore;
    }

    /// <summary>Writes the changes so far, of one kind or of all, where queries see them.</summary>
    internal void SaveChanges(DocumentKind? only = null)
    {
        foreach (var (key, (document, saved)) in open.Where(entry => only is null || entry.Key.Kind == only).ToList())
        {
            string json = Json.Write(document);
            if (json == saved) continue;
            Database.Run("UPDATE documents SET json = ?3 WHERE kind = ?1 AND id = ?2", key.Kind.Name, key.Id, json);
            open[key] = (document, json);
            Saved?.Invoke(document);
        }
    }

    /// <summary>Between two pieces of work that share no document, so that a long transaction stays quick.</summary>
    internal void SaveAndForget()
    {
        SaveChanges();
        open.Clear();
    }

    internal bool IsInTransaction => gate.IsHeldByCurrentThread && inTransaction;

    T Commit<T>(Func<T> work)
    {
        T result;
        Action[] due;
        try
        {
            inTransaction = true;
            changesBefore = database.Changes;
            database.Run("BEGIN");
            result = work();
            if (HasChanged()) Changed?.Invoke();
            database.Run("COMMIT");
            due = [.. afterCommit];
        }
        finally
        {
            inTransaction = false;
            database.RollBack();
            open.Clear();
            afterCommit.Clear();
        }
        Array.ForEach(due, RunAfterCommit);
        return result;
    }

    static void RunAfterCommit(Action action)
    {
        try
        {
            action();
        }
        catch (Exception error)
        {
            Log.Error("Server: a change was saved, but work that was to follow it failed", error);
        }
    }

    T Within<T>(Func<T> work)
    {
        SaveChanges();
        var before = new Dictionary<(DocumentKind, string), (object Document, string Saved)>(open);
        var promised = afterCommit.Count;
        database.Run("SAVEPOINT work");
        try
        {
            var result = work();
            database.Run("RELEASE work");
            return result;
        }
        catch
        {
            if (!database.IsInTransaction) throw;
            database.Run("ROLLBACK TO work; RELEASE work");
            afterCommit.RemoveRange(promised, afterCommit.Count - promised);
            open = before;
            foreach (var (document, saved) in open.Values) Restore(document, saved);
            throw;
        }
    }

    // In place, as the outer work still holds the document.
    static void Restore(object document, string saved)
    {
        if (Json.Write(document) == saved) return;
        object earlier = JsonSerializer.Deserialize(saved, document.GetType(), Strict)!;
        foreach (var property in Strict.GetTypeInfo(document.GetType()).Properties)
        {
            if (property is not { Get: { } get, Set: { } set }) continue;
            if (Json.Write(get(document)) != Json.Write(get(earlier))) set(document, get(earlier));
        }
    }

    string RowsOf<T>()
    {
        SaveChanges(DocumentKind.Of<T>());
        return DocumentKind.Of<T>().Rows;
    }

    List<(string Id, string Json)> Select<T>(string clause, ReadOnlySpan<object> values) where T : class =>
        Columns<T, (string, string)>("_id, _json", clause, row => (row.GetString(0), row.GetString(1)), values);

    string? JsonOf<T>(string id) => open.TryGetValue((DocumentKind.Of<T>(), id), out var known)
        ? known.Saved
        : Database.Value("SELECT json FROM documents WHERE kind = ?1 AND id = ?2", DocumentKind.Of<T>().Name, id) as string;

    T Read<T>(string id, string json)
    {
        if (open.TryGetValue((DocumentKind.Of<T>(), id), out var known)) return (T)known.Document;
        try
        {
            return JsonSerializer.Deserialize<T>(json, Strict)!;
        }
        catch (JsonException error)
        {
            throw new DamagedFileException(database.FilePath, error);
        }
    }

    T Open<T>(string id, string json) where T : class
    {
        var document = Read<T>(id, json);
        open.TryAdd((DocumentKind.Of<T>(), id), (document, json));
        return document;
    }
}
