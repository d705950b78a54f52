using System.Text.Json;

namespace Pembra.Content;

/// <summary>All tables, dramas and texts as written, and the same rows as the game's own loader takes them.</summary>
public sealed class TableBook
{
    readonly Problems problems;
    readonly Dictionary<string, Dictionary<string, TableRow>> rows =
        TableShape.All.Keys.ToDictionary(name => name, _ => new Dictionary<string, TableRow>());

    public TableBook(Workshop shop)
    {
        problems = shop.Problems;
        Texts = TextBook.Read(shop);
        foreach (var file in shop.Sources("tables", "*.csv").OrderBy(Path.GetFileNameWithoutExtension, StringComparer.Ordinal))
            IsWhole &= problems.Try(() => Main.AddRange(TableFile.Read(file, problems).Where(Load)));
        foreach (var file in shop.Sources("dramas", "*.txt"))
            problems.Try(() => Dramas.Add(DramaScript.Read(file, Texts, problems)));
        foreach (var script in Dramas) script.Rows.RemoveAll(row => !Load(row));
    }

    public TextBook Texts { get; }

    /// <summary>Every table could be read. Where one could not, the rules between them would only echo that.</summary>
    public bool IsWhole { get; } = true;

    /// <summary>The rows of the first configuration file.</summary>
    public List<TableRow> Main { get; } = [];

    public List<DramaScript> Dramas { get; } = [];

    /// <summary>Every row entered, but the load not completed: the constants are still there.</summary>
    public GameTables Tables { get; } = new();

    public IEnumerable<TableRow> this[string table] => rows[table].Values;

    /// <summary>The folders and files that a book is made from.</summary>
    public static string[] Sources(Workshop shop) => [.. new[] { "tables", "texts", "dramas", "deployment.json" }.Select(shop.Source)];

    public TableRow? Find(string table, string id) => rows[table].GetValueOrDefault(id);

    bool Load(TableRow row) => problems.Try(() =>
    {
        if (!rows[row.Table.Name].TryAdd(row.Id, row) && Find(row.Table.Name, row.Id)!.Place is var first)
            throw new ContentException(row.Place, $"the id {row.Id} is taken, by {Path.GetFileName(first.File)}({first.Line})");
        try
        {
            var loaded = row.ToJson().Deserialize(row.Table.RowType, Json.Options)!;
            Tables.Merge(row.Table.FileOf(loaded));
            row.Loaded = loaded;
        }
        catch (MissingMemberException error)
        {
            throw new ContentException(new(row.Place.File), error.Message); // told once, not for each row
        }
        catch (Exception error) when (error is not ContentException)
        {
            throw new ContentException(row.Place, $"{row.Id}: the game can't load this row: {error.Message}");
        }
    });
}
