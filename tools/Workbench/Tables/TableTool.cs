/*
 * Turns configuration rows into text lines for the console: row counts of all tables, one whole
 * table, or one chapter as an indented tree. The command builds a book from the project's workshop
 * and lets Chapter or Rows supply the lines, with the chapter option winning over a table name.
 * Both describe a row through Line and its battles through Waves and Enemies, and all of them read
 * from the same book.
 */
using System.CommandLine;
using System.Globalization;
using Pembra.Content;

namespace Pembra.Bench;

/// <summary>Prints a table with its texts, a line a row; episodes come with their waves and enemies.</summary>
public sealed class TableTool(TableBook book)
{
    /// <summary>
    /// From an episode table to the table with its waves. Rows of a table without an entry here are
    /// listed without enemies.
    /// </summary>
    static readonly Dictionary<string, string> Battles = new()
    {
        ["mainEpisode"] = "mainBattles",
        ["subEpisode"] = "subBattles",
        ["towerEpisode"] = "towerBattles",
    };

    [Tool]
    static Command Table()
    {
        var name = new Argument<string?>("name") { Description = "The table; left out, all are counted.", Arity = ArgumentArity.ZeroOrOne };
        var chapter = new Option<string?>("--chapter") { Description = "Shows one chapter of the story as a tree instead." };
        var command = new Command("table", "Lists the rows of a configuration table with their texts.") { name, chapter };
        command.SetAction(given =>
        {
            var shop = BakeConsole.ProjectShop();
            var tool = new TableTool(new TableBook(shop));
            var listed = shop.Problems.Try(() =>
            {
                // The lines are made lazily, so printing belongs inside Try: an unknown chapter
                // throws only once the first line is asked for.
                var lines = given.GetValue(chapter) is { } id ? tool.Chapter(id) : tool.Rows(given.GetValue(name));
                foreach (var line in lines) Console.WriteLine(line);
            });
            // Problems go to the error stream, apart from the rows, and are printed even if the
            // listing succeeded. The exit code depends on the listing alone.
            foreach (var problem in shop.Problems.Lines) Console.Error.WriteLine(problem);
            return listed ? 0 : 1;
        });
        return command;
    }

    public IEnumerable<string> Rows(string? table)
    {
        if (table is null) return TableShape.All.Keys.Select(name => $"{name,-26} {book[name].Count(),5}");
        if (!TableShape.All.ContainsKey(table))
            throw new ContentException(new("content/tables"), $"no table \"{table}\"{Problems.Nearest(table, TableShape.All.Keys)}");
        return book[table].Select(row => string.Join("  |  ", Waves(row).Select(Enemies).Prepend(Line(row))));
    }

    public IEnumerable<string> Chapter(string id)
    {
        yield return Line(book.Find("mainChapter", id) ?? throw new ContentException(new("content/tables"), $"no chapter \"{id}\""));
        foreach (var section in book["mainSection"].Where(section => section["cid"] == id))
        {
            yield return "  " + Line(section);
            foreach (var episode in book["mainEpisode"].Where(episode => episode["secDescId"] == section.Id))
            {
                yield return "    " + Line(episode);
                foreach (var wave in Waves(episode)) yield return "      " + Enemies(wave);
            }
        }
    }

    string Line(TableRow row)
    {
        var cells = row.Cells.Where(cell => cell.Key != row.Table.IdColumn).Select(cell => $"{cell.Key}={cell.Value}");
        // Sources without a text give null, which is dropped, and a text that several sources
        // share is shown once.
        var texts = Texts(row).OfType<string>().Distinct();
        return string.Join(' ', [$"{row.Id,-5}", .. texts.Select(text => $"\"{text.Replace("<br/>", " / ")}\""), .. cells]);
    }

    IEnumerable<string?> Texts(TableRow row)
    {
        var table = row.Table.Name;
        foreach (var package in TableRules.Packages.GetValueOrDefault(table, [])) yield return book.Texts.Expand(package, row.Id);
        foreach (var family in DramaFamily.All.Where(family => family.Table == table)) yield return book.Texts.Find(family.Package, row.Id);
        if (table == "tutorialGuide2") yield return book.Texts.Find("tutorial_guide2", row.Id);
        // The description that "dk" refers to comes first; the one under the row's own id is only
        // the fallback.
        if (TableRules.Descriptions.TryGetValue(table, out var own))
            yield return book.Texts.Find("MonsterDescRef", row["dk"]) ?? book.Texts.Find(own, row.Id);
    }

    /// <summary>
    /// Episode and wave are matched by "bid", not by row id, so episodes with the same "bid" show
    /// the same waves.
    /// </summary>
    IEnumerable<TableRow> Waves(TableRow episode) =>
        Battles.TryGetValue(episode.Table.Name, out var waves) ? book[waves].Where(wave => wave["bid"] == episode["bid"]) : [];

    string Enemies(TableRow wave)
    {
        // The boss column starts with a seat counted from 1, and its third part, if present,
        // multiplies that enemy's HP. With boss "2,0,1.5" and msts "[101,10];[102,12]", seat 1 is
        // the boss: monster 102 at level 12, with 1.5 times its HP, cut to a whole number.
        var boss = wave["boss"].Split(',');
        string[] enemies = wave["msts"].Split(';', StringSplitOptions.RemoveEmptyEntries);
        return $"wave {wave.Id}: " + string.Join(", ", enemies.Select((entry, seat) =>
        {
            var numbers = entry.Trim('[', ']').Split(',');
            var kind = book.Tables.MonsterMap.findById(numbers[0])!;
            var isBoss = boss[0] == $"{seat + 1}";
            var factor = isBoss && boss.Length > 2 ? float.Parse(boss[2], CultureInfo.InvariantCulture) : 1;
            var hp = CardRules.AtLevel(kind.BaseHp, kind.MaxHp, ConfigNumber.Parse(numbers[1]), kind.MaxLevel) * factor;
            return $"{(isBoss ? "boss " : "")}{book.Texts.Find("MonsterName", kind.DescId)} Lv {numbers[1]} HP {(int)hp}";
        }));
    }
}
