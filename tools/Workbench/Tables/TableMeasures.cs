/*
 * Compares the time for loading all game tables with that for plainly parsing the same JSON. The
 * project's own rows are padded with copies up to a fixed count and serialized once. Both sides of
 * the ratio then read that one byte array, so building it stays out of the measured work.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Pembra.Content;

namespace Pembra.Bench;

public static class TableMeasures
{
    const int Rows = 20_000;

    /// <summary>The real tables, grown to 20,000 rows with copies of their monsters, skills, episodes, waves and drama lines.</summary>
    [Measure("tables")]
    static IEnumerable<Reading> Loading()
    {
        var book = new TableBook(new Workshop(Folders.Content, Folders.Baked));
        var rows = book.Main.Select(row => (row.Table.Name, Json: row.ToJson())).ToList();
        var patterns = new[] { "monster", "monsterSkill", "monsterAbility", "mainEpisode", "mainBattles", "pveDrama" }
            .SelectMany(table => book[table]).ToList();
        while (rows.Count < Rows)
        {
            var pattern = patterns[rows.Count % patterns.Count];
            JsonObject copy = pattern.ToJson();
            // The count grows with each copy, so no two copies share a descId: at 15,000 rows the
            // next gets 1015000. The other columns keep the pattern's values.
            copy["descId"] = $"{1_000_000 + rows.Count}";
            rows.Add((pattern.Table.Name, copy));
        }
        var json = Json.Bytes(rows.GroupBy(row => row.Name, row => row.Json).ToDictionary(table => table.Key, table => table.ToList()));

        var plain = new JsonSerializerOptions();
        yield return new("20,000 rows: loading all tables / plainly parsing the same bytes",
            MeasureTool.Ratio(Load, () => JsonSerializer.Deserialize<GameConfigData>(json, plain)), 1.5);

        void Load()
        {
            var tables = new GameTables();
            tables.LoadJson(json);
            tables.LoadComplete();
        }
    }
}
