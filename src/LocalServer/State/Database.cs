/*
 * Opens, checks and upgrades the SQLite file of a saved game, and runs SQL on it for the rest of
 * the server. Open first claims the folder, then lets Inspect look at the file read-only, and only
 * then writes: upgrade steps, indexes and at last the vocabulary, which lists the properties that
 * the saving build knew. Each of these writes is a transaction of its own, so a kill in between
 * leaves a state from which the next Open can go on. Failures come out as a ServerStartException
 * with advice for the player, where their cause is known. Afterwards Run, Value, Texts and Rows
 * share one connection and its prepared commands.
 */
using System.Data;
using System.Text.Json.Nodes;
using Microsoft.Data.Sqlite;
using static SQLitePCL.raw;

namespace Pembra.Server;

/// <summary>The SQLite file that holds the world. One server owns it at a time; one that can't be trusted is left as it is.</summary>
public sealed class Database : IDisposable
{
    public const string FileName = "server.db", LogEnding = "-wal";

    /// <summary>
    /// Commands by their SQL text, kept until Dispose. Values belong in parameters: written into
    /// the text, each new value would add another entry.
    /// </summary>
    readonly Dictionary<string, SqliteCommand> prepared = [];
    readonly SqliteConnection connection;

    /// <summary>
    /// The open lock file. Only the database that Open returns has one; those that Inspect opens to
    /// look leave it null.
    /// </summary>
    FileStream? claim;

    Database(string path, SqliteOpenMode mode)
    {
        // Without pooling, Dispose really closes the file, so that it can be deleted or opened in
        // another mode.
        connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Mode = mode, Pooling = false }.ToString());
        connection.Open();
    }

    internal int KeptQueries => prepared.Count;

    internal string FilePath => connection.DataSource;

    /// <summary>Rows written since the file was opened.</summary>
    internal long Changes => sqlite3_total_changes(connection.Handle);

    /// <summary>
    /// False also when no vocabulary is stored, as in a new game. It reads the documents table, so
    /// the upgrade must have run.
    /// </summary>
    bool IsOfThisBuild => Value("SELECT json ->> 'Build' FROM documents WHERE kind = 'vocabulary'") as string == Vocabulary.OwnBuild;

    /// <summary>Some errors end the transaction by themselves.</summary>
    internal bool IsInTransaction => sqlite3_get_autocommit(connection.Handle) == 0;

    /// <summary>Opens the folder's saved game, or begins one, and takes it through the <paramref name="steps"/> that it lacks.</summary>
    public static Database Open(string folder, string[] steps)
    {
        folder = Path.GetFullPath(folder);
        string path = Path.Join(folder, FileName);
        // Claimed before the first look at the file, so that no other server can create or change
        // it between the check and the opening.
        var claim = Claim(folder);
        bool isNew = !File.Exists(path);
        Database? database = null;
        try
        {
            int version = Inspect(path, steps.Length);
            // Comes after Inspect, which takes an empty file for a damaged one.
            if (isNew) SafeFiles.Write(path, [], ownerOnly: true); // the folder may be open to others
            database = new Database(path, SqliteOpenMode.ReadWriteCreate) { claim = claim };
            // The journal mode can't be changed within a transaction, so this stands before the
            // upgrade. Full synchronisation makes each commit reach the disk before it returns.
            database.Run("PRAGMA journal_mode = wal; PRAGMA synchronous = full");
            if (version < steps.Length) database.Upgrade(path, version, steps);
            database.FitIndexes();
            if (!database.IsOfThisBuild) database.TakeOver();
            return database;
        }
        catch (Exception error)
        {
            database?.Dispose();
            if (isNew && new FileInfo(path) is { Exists: true, Length: 0 }) SafeFiles.TryDelete(path); // it would count as emptied
            // Frees the folder when the constructor failed and no database took over the claim.
            // After database.Dispose it is a second call without effect.
            claim.Dispose();
            if (error is not SqliteException failure) throw;
            throw IsDiskTrouble(failure) ? NotWritable(path, error) : Damaged(path, error);
        }
    }

    /// <summary>Values go in as ?1, ?2 and so on.</summary>
    public void Run(string sql, params ReadOnlySpan<object> values) => Command(sql, values).ExecuteNonQuery();

    /// <summary>
    /// The first column of the first row: null when there is no row, DBNull for an SQL null, and a
    /// long for an integer, hence the double casts at the callers.
    /// </summary>
    public object? Value(string sql, params ReadOnlySpan<object> values) => Command(sql, values).ExecuteScalar();

    public List<string> Texts(string sql, params ReadOnlySpan<object> values) => Rows(sql, row => row.GetString(0), values);

    public List<T> Rows<T>(string sql, Func<IDataRecord, T> read, params ReadOnlySpan<object> values)
    {
        // The list is filled and the reader closed before the caller goes on, so it may write
        // while it walks the rows. The read function must not run the same SQL, whose command is
        // still in use.
        using var reader = Command(sql, values).ExecuteReader();
        List<T> rows = [];
        while (reader.Read()) rows.Add(read(reader));
        return rows;
    }

    internal void RollBack()
    {
        // SQLite may have ended the transaction after an error, and a ROLLBACK without one would
        // itself fail.
        if (IsInTransaction) Run("ROLLBACK");
    }

    public void Dispose()
    {
        foreach (var command in prepared.Values) command.Dispose();
        connection.Dispose();
        // Last, so that nobody else can claim the folder while the file is still open here.
        claim?.Dispose();
    }

    /// <summary>
    /// A command is reused for the same text, so the values of its last run are cleared first. The
    /// first value is bound as ?1.
    /// </summary>
    SqliteCommand Command(string sql, ReadOnlySpan<object> values)
    {
        if (!prepared.TryGetValue(sql, out var command)) prepared[sql] = command = new SqliteCommand(sql, connection);
        command.Parameters.Clear();
        for (int i = 0; i < values.Length; i++) command.Parameters.AddWithValue($"?{i + 1}", values[i]);
        return command;
    }

    void Upgrade(string path, int version, string[] steps)
    {
        // A version of 0 has nothing to keep. The copy is made before BEGIN, since VACUUM can't
        // run within a transaction.
        if (version > 0) BackUp(SafeFiles.FreeName($"{path}.format-{version}.backup"));
        try
        {
            // From version 3 with 5 steps, steps[3] and steps[4] run and the version becomes 5. It
            // is set in the same transaction, so the number always fits the tables. If a step
            // fails, COMMIT isn't reached and closing the connection undoes it all.
            Run($"BEGIN; {string.Join('\n', steps[version..])} PRAGMA user_version = {steps.Length}; COMMIT");
        }
        catch (SqliteException error) when (error.SqliteErrorCode is SQLITE_ERROR or SQLITE_CONSTRAINT)
        {
            // Only errors of the steps themselves end here; a full disk, for one, goes on to Open
            // and gets its own message.
            throw new ServerStartException(
                $"The saved game {path} could not be brought from format {version} to {steps.Length} ({error.Message}). "
                + "It has been left as it is, and the version of the game that saved it still opens it.", error);
        }
    }

    // Written aside: when the disk is full, no half copy may pass for a backup.
    void BackUp(string path)
    {
        string next = path + SafeFiles.Unfinished;
        // VACUUM INTO accepts a file that exists if it is empty, so the copy keeps these narrow
        // rights.
        SafeFiles.Write(next, [], ownerOnly: true);
        try
        {
            // Reads through the connection, so changes that are still in the log are in the copy
            // too.
            Run("VACUUM INTO ?1", next);
            File.Move(next, path);
        }
        finally
        {
            SafeFiles.TryDelete(next);
        }
    }

    // Indexes hold nothing of their own, so they follow the classes without an upgrade.
    void FitIndexes()
    {
        var wanted = DocumentKind.All.SelectMany(kind => kind.Indexes).ToDictionary();
        // Indexes without SQL are those that SQLite made for keys and constraints; they can't be
        // dropped.
        var present = Texts("SELECT name FROM sqlite_schema WHERE type = 'index' AND tbl_name = 'documents' AND sql IS NOT NULL");
        var drops = present.Except(wanted.Keys).Select(name => $"DROP INDEX \"{name.Replace("\"", "\"\"")}\";");
        // Only names are compared. They consist of kind and properties, such as "appointment by
        // Due", so other properties give another name and the old index is dropped.
        var additions = wanted.Keys.Except(present).Select(name => $"CREATE INDEX \"{name}\" ON {wanted[name]};");
        Run($"BEGIN; {string.Concat(drops.Concat(additions))} COMMIT");
    }

    /// <summary>Leaves in the documents only what this version knows.</summary>
    void TakeOver()
    {
        // One transaction for both: once the own vocabulary is stored, leftover words could no
        // longer be recognised as novelties.
        Run("BEGIN");
        RemoveNovelties(saves: true);
        Run("INSERT OR REPLACE INTO documents VALUES ('vocabulary', 'latest', ?1); COMMIT", Json.Write(Vocabulary.Own));
    }

    /// <summary>Stops at one that is in use, and gives its name.</summary>
    string? RemoveNovelties(bool saves)
    {
        if (Value("SELECT json FROM documents WHERE kind = 'vocabulary'") is not string words) return null;
        var latest = Json.Read<Vocabulary>(words)!;
        // Words that the stored vocabulary has and this build lacks. The part before the first dot
        // is the kind, the last part the property.
        var novelties = latest.Words.Except(Vocabulary.Own.Words).Select(word => new Novelty(word, latest));
        foreach (var ofKind in novelties.GroupBy(novelty => novelty.Kind))
            foreach (string id in Texts("SELECT id FROM documents WHERE kind = ?1", ofKind.Key))
            {
                string json = (string)Value("SELECT json FROM documents WHERE kind = ?1 AND id = ?2", ofKind.Key, id)!;
                // A quick look at the text saves parsing most documents. It may hit a property of
                // the same name elsewhere; TryRemove then follows the whole path.
                if (!ofKind.Any(novelty => novelty.IsIn(json))) continue;
                var document = JsonNode.Parse(json)!;
                // The search itself does the work: each novelty is removed from the parsed
                // document in turn, until one is found in use.
                if (ofKind.FirstOrDefault(novelty => !novelty.TryRemove(document)) is { } used) return used.Word;
                if (!saves) continue;
                Run("UPDATE documents SET json = ?3 WHERE kind = ?1 AND id = ?2", ofKind.Key, id, document.ToJsonString(Json.Options));
            }
        return null;
    }

    static FileStream Claim(string folder)
    {
        try
        {
            SafeFiles.MakePrivate(folder);
            return SafeFiles.Claim(Path.Join(folder, "server.lock")) ?? throw new ServerStartException(
                $"Another game is already running on {folder}. Close it, or choose another folder with --data.");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw NotWritable(folder, error);
        }
    }

    /// <summary>Looks without writing. Gives the schema's version, 0 when there is no game yet.</summary>
    static int Inspect(string path, int newest)
    {
        // A kill leaves the latest changes in a log. SQLite deletes it beside an empty file, and lays it over any other.
        bool hasLog = new FileInfo(path + LogEnding) is { Exists: true, Length: > 0 };
        // A new game would begin with an empty file, beside which SQLite deletes the log, so a log
        // without its game stops the start.
        if (!File.Exists(path)) return hasLog ? throw StrayLog(path, "is missing, but its log is still there") : 0;
        if (new FileInfo(path).Length == 0) throw Damaged(path, null);

        if (SoundVersion(path, hasLog) is not { } version)
        {
            // With immutable=1 SQLite ignores the log and reads the file alone. If that is sound,
            // the log is to blame. The URI needs the absolute path that Open made.
            bool isSoundAlone = hasLog && SoundVersion($"{new Uri(path).AbsoluteUri}?immutable=1", thorough: true) > 0;
            throw isSoundAlone ? StrayLog(path, "is sound, but the log beside it belongs to another") : Damaged(path, null);
        }
        string? novelty = version > newest ? $"has format {version}; this one reads {newest}" : null;
        // Builds of the same format can still differ in their properties, so an equal number isn't
        // enough.
        if (version == newest && UnknownWord(path) is { } word) novelty = $"holds {word}, which this one doesn't know";
        if (novelty is null) return version;

        throw new ServerStartException(
            $"{path} was saved by a newer version of the game (it {novelty}). "
            + "It has been left as it is. Update the game, or choose another folder with --data.");
    }

    /// <summary>A property that is in use there, and that this version would lose.</summary>
    static string? UnknownWord(string path)
    {
        using var database = new Database(path, SqliteOpenMode.ReadOnly);
        return database.IsOfThisBuild ? null : database.RemoveNovelties(saves: false);
    }

    /// <summary>None for a damaged file.</summary>
    static int? SoundVersion(string source, bool thorough)
    {
        try
        {
            using var database = new Database(source, SqliteOpenMode.ReadOnly);
            int version = (int)(long)database.Value("PRAGMA user_version")!;
            var tables = database.Texts("SELECT name FROM sqlite_schema WHERE type = 'table'");
            // Version 0 passes only without tables, as when a first start was cut off before the
            // upgrade. Tables without a version aren't a saved game.
            if (version == 0) return tables is [] ? 0 : null;

            // After a log was left behind, the slower integrity_check also compares indexes with
            // their tables, which quick_check skips.
            bool isSound = version > 0 && tables.Contains("documents")
                && database.Texts(thorough ? "PRAGMA integrity_check" : "PRAGMA quick_check") is ["ok"]
                && database.Value("SELECT id FROM documents WHERE NOT json_valid(json)") is null;
            return isSound ? version : null;
        }
        catch (SqliteException error) when (!IsDiskTrouble(error))
        {
            return null;
        }
    }

    /// <summary>
    /// Tells a disk that fails from a file that is broken: SoundVersion lets these errors through,
    /// and Open then advises on rights and space, not on a backup.
    /// </summary>
    static bool IsDiskTrouble(SqliteException error) =>
        error.SqliteErrorCode is SQLITE_CANTOPEN or SQLITE_READONLY or SQLITE_FULL or SQLITE_IOERR;

    static ServerStartException Damaged(string path, Exception? cause) => new(
        $"The saved game {path} is damaged and has been left as it is. Move it away, together with {FileName}{LogEnding} if that lies "
        + "beside it. Then put a backup in its place, or start a new game without one.", cause);

    static ServerStartException StrayLog(string path, string finding) => new(
        $"The saved game {path} {finding}. Nothing has been changed. To go on without the log, move {path}{LogEnding} away.");

    static ServerStartException NotWritable(string path, Exception cause) =>
        new($"The game can't write to {path}. Check its rights and the free space, or choose another folder with --data.", cause);
}
