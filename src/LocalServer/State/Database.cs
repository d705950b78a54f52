using Microsoft.Data.Sqlite;
using static SQLitePCL.raw;

namespace Pembra.Server;

/// <summary>The SQLite file that holds the world. One server owns it at a time; one that can't be trusted is left as it is.</summary>
public sealed class Database : IDisposable
{
    public const string FileName = "server.db";
    public const int SchemaVersion = 1;

    const string Schema = """
        CREATE TABLE documents (kind TEXT NOT NULL, id TEXT NOT NULL, json TEXT NOT NULL, PRIMARY KEY (kind, id));
        CREATE TABLE counters (name TEXT PRIMARY KEY, value INTEGER NOT NULL);
        CREATE TABLE answers (id INTEGER PRIMARY KEY, owner TEXT NOT NULL, call TEXT NOT NULL, body BLOB NOT NULL, UNIQUE (owner, call));
        """;

    readonly Dictionary<string, SqliteCommand> prepared = [];
    readonly SqliteConnection connection;

    FileStream? claim;

    Database(string path, SqliteOpenMode mode)
    {
        connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Mode = mode, Pooling = false }.ToString());
        connection.Open();
    }

    internal static Database Open(string folder)
    {
        folder = Path.GetFullPath(folder);
        string path = Path.Join(folder, FileName);
        var claim = Claim(folder);
        Database? database = null;
        try
        {
            bool isNew = !File.Exists(path) || Inspect(path) == 0;
            database = new Database(path, SqliteOpenMode.ReadWriteCreate) { claim = claim };
            database.Run("PRAGMA journal_mode = wal; PRAGMA synchronous = full");
            if (isNew) database.Run($"BEGIN; {Schema} PRAGMA user_version = {SchemaVersion}; COMMIT");
            return database;
        }
        catch (Exception error)
        {
            database?.Dispose();
            claim.Dispose();
            if (error is not SqliteException { SqliteErrorCode: var code }) throw;
            throw code is SQLITE_CANTOPEN or SQLITE_READONLY or SQLITE_FULL or SQLITE_IOERR
                ? NotWritable(path, error)
                : Damaged(path, error);
        }
    }

    /// <summary>Values go in as ?1, ?2 and so on.</summary>
    public void Run(string sql, params ReadOnlySpan<object> values) => Command(sql, values).ExecuteNonQuery();

    public object? Value(string sql, params ReadOnlySpan<object> values) => Command(sql, values).ExecuteScalar();

    public List<string> Texts(string sql, params ReadOnlySpan<object> values)
    {
        using var rows = Command(sql, values).ExecuteReader();
        List<string> texts = [];
        while (rows.Read()) texts.Add(rows.GetString(0));
        return texts;
    }

    /// <summary>Some errors end the transaction by themselves.</summary>
    internal void RollBack()
    {
        if (sqlite3_get_autocommit(connection.Handle) == 0) Run("ROLLBACK");
    }

    public void Dispose()
    {
        foreach (var command in prepared.Values) command.Dispose();
        connection.Dispose();
        claim?.Dispose();
    }

    SqliteCommand Command(string sql, ReadOnlySpan<object> values)
    {
        if (!prepared.TryGetValue(sql, out var command)) prepared[sql] = command = new SqliteCommand(sql, connection);
        command.Parameters.Clear();
        for (int i = 0; i < values.Length; i++) command.Parameters.AddWithValue($"?{i + 1}", values[i]);
        return command;
    }

    // The system lets go of the lock when the process ends, however it ends.
    static FileStream Claim(string folder)
    {
        string path = Path.Join(folder, "server.lock");
        try
        {
            Directory.CreateDirectory(folder);
            return new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException error) when ((error.HResult & 0xFFFF) is 11 or 32 or 35) // "in use" on Linux, Windows and macOS
        {
            throw new ServerStartException(
                $"Another game is already running on {folder}. Close it, or choose another folder with --data.", error);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw NotWritable(folder, error);
        }
    }

    /// <summary>Looks without writing. Gives the schema's version, 0 for a file that holds nothing yet.</summary>
    static long Inspect(string path)
    {
        using var database = new Database(path, SqliteOpenMode.ReadOnly);
        long version = (long)database.Value("PRAGMA user_version")!;
        if (version > SchemaVersion)
        {
            throw new ServerStartException(
                $"{path} was saved by a newer version of the game (format {version}; this one reads {SchemaVersion}). "
                + "It has been left as it is. Update the game, or choose another folder with --data.");
        }
        var tables = database.Texts("SELECT name FROM sqlite_schema WHERE type = 'table' ORDER BY name");
        bool complete = version == 0 ? tables is [] : tables is ["answers", "counters", "documents"];
        return complete && database.Texts("PRAGMA quick_check") is ["ok"] ? version : throw Damaged(path, null);
    }

    static ServerStartException Damaged(string path, Exception? cause) => new(
        $"The saved game {path} is damaged and has been left as it is. Put a backup in its place, or move it away to start a new game.",
        cause);

    static ServerStartException NotWritable(string path, Exception cause) =>
        new($"The game can't write to {path}. Check its rights and the free space, or choose another folder with --data.", cause);
}
