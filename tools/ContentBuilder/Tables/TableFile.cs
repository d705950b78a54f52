/*
 * Turns a CSV file into TableRows that keep the place they were written. Read finds the table by
 * the file's name, Lines splits the text into cells, CheckHeader tests the first line, and Expand
 * makes one row or a whole range from each later line, with Formula filling the cells of a range.
 */
using System.Text.RegularExpressions;
using nietras.SeparatedValues;

namespace Pembra.Content;

/// <summary>Reads one CSV file of content/tables/. A row whose id is a range, such as 1..99, stands for all of those rows.</summary>
public static partial class TableFile
{
    /// <exception cref="ContentException">The file as a whole can't be read; a mistake in a row costs only that row.</exception>
    public static List<TableRow> Read(string file, Problems problems)
    {
        var rows = new List<TableRow>();
        // The name counts up to its first dot, so stage.csv and stage.extra.csv would both belong
        // to a table "stage".
        var name = Path.GetFileName(file).Split('.')[0];
        var table = TableShape.All.GetValueOrDefault(name)
            ?? throw new ContentException(new(file), $"no table \"{name}\"{Problems.Nearest(name, TableShape.All.Keys)}");

        string[]? header = null;
        foreach (var (cells, place) in Lines(file))
        {
            // The header is checked outside Try, so a mistake there ends the file, while one in a
            // row is caught here.
            if (header is null) CheckHeader(table, header = cells, place);
            else problems.Try(() => rows.AddRange(Expand(table, header, cells, place)));
        }
        return rows;
    }

    static IEnumerable<(string[] Cells, Place Place)> Lines(string file)
    {
        var lines = TextBook.Lines(file).ToList();
        // Quotes are counted line by line, so a quoted cell can't run over a line break. Find
        // gives a null Line when all are closed.
        if (lines.Find(entry => entry.Line.Count('"') % 2 == 1) is { Line: not null } open)
            throw new ContentException(open.Place, "a quotation mark is not closed");

        // Joined again line for line, so that RowIndex below leads back to the right Place. The
        // column count is left to Expand, which allows short rows.
        using var reader = Sep.New(',')
            .Reader(options => options with { HasHeader = false, Unescape = true, Trim = SepTrim.Outer, DisableColCountCheck = true })
            .FromText(string.Join('\n', lines.Select(entry => entry.Line)));
        var read = new List<(string[], Place)>();
        foreach (var row in reader) read.Add((row[..].ToStringsArray(), lines[row.RowIndex].Place));
        return read;
    }

    static void CheckHeader(TableShape table, string[] header, Place place)
    {
        // Must come before the search for unknown columns, which would otherwise report the whole
        // header as one odd name.
        if (header is [var only] && only.IndexOfAny([';', '\t']) >= 0)
            throw new ContentException(place, "expected commas between the columns; save the table with commas as separators");
        if (header.FirstOrDefault(column => !table.Columns.ContainsKey(column)) is { } unknown)
            throw new ContentException(place, $"{table.Name} has no column \"{unknown}\"{Problems.Nearest(unknown, table.Columns.Keys)}");
        // Expand builds a dictionary from the header, and a repeated column would make that throw.
        if (header.CountBy(column => column).FirstOrDefault(column => column.Value > 1).Key is { } twice)
            throw new ContentException(place, $"the column \"{twice}\" stands twice");
        if (!header.Contains(table.IdColumn))
            throw new ContentException(place, $"{table.Name} needs its id column \"{table.IdColumn}\"");
    }

    static List<TableRow> Expand(TableShape table, string[] header, string[] line, Place place)
    {
        if (line.Length > header.Length)
            throw new ContentException(place, $"expected {header.Length} cells, found {line.Length}; a cell with commas needs quotation marks");

        var cells = header.Zip(line).ToDictionary();
        var id = cells.GetValueOrDefault(table.IdColumn, "");
        if (id == "") throw new ContentException(place, "the row has no id");
        // A row with a plain id keeps its cells as written, so a $(…) in it is not worked out.
        if (IdRange().Match(id) is not { Success: true } range) return [new(table, place, cells)];

        // Nine digits at most, as IdRange demands, always fit an int.
        int first = int.Parse(range.Groups[1].Value), last = int.Parse(range.Groups[2].Value);
        if (last < first) throw new ContentException(place, $"the range {id} runs backwards");
        // The id 3..5 with a cell $(n*10) gives the rows 3, 4 and 5 with 30, 40 and 50. Leading
        // zeros are lost, and a formula that fails for one n costs the whole range.
        return
        [
            .. Enumerable.Range(first, last - first + 1).Select(n => new TableRow(table, place,
                cells.ToDictionary(cell => cell.Key, cell => cell.Key == table.IdColumn ? $"{n}" : Formula.Fill(cell.Value, n, place)))),
        ];
    }

    [GeneratedRegex(@"^(\d{1,9})\.\.(\d{1,9})$")]
    private static partial Regex IdRange();
}
