namespace Pembra.Content;

// Columns are named "table.column". Empty cells pass every rule but those that ask for them.
public sealed partial class TableRules
{
    const int SeatsASide = 5;

    static readonly char[] IdSeparators = [';', ',', '[', ']'];

    void Refuse(TableRow row, string column, string message) => problems.Add(row.Place, $"{row.Id}.{column}: {message}");

    /// <summary>Runs a reader over every cell of the columns, and reports what it throws as a format error.</summary>
    void Each(string[] columns, Func<string, object?> read)
    {
        foreach (var path in columns.Select(column => column.Split('.')))
            foreach (var row in book[path[0]].Where(row => row[path[1]] != ""))
            {
                try
                {
                    read(row[path[1]]);
                }
                catch (FormatException error)
                {
                    Refuse(row, path[1], error.Message);
                }
            }
    }

    void EachPiece(string[] columns, char[] separators, Func<string, object?> read) =>
        Each(columns, cell => cell.Split(separators, StringSplitOptions.RemoveEmptyEntries).Select(read).ToList());

    TableRow Row(string table, string id) => book.Find(table, id) ?? throw new FormatException($"no {table} \"{id}\"");

    /// <summary>Every id in the columns is the id of a row of the target table or, for "table.column", stands in that column.</summary>
    void Refer(string target, params string[] columns)
    {
        var path = target.Split('.');
        var known = book[path[0]].Select(row => path.Length == 1 ? row.Id : row[path[1]]).ToHashSet();
        var missing = path.Length == 1 ? $"no {target}" : $"no {path[0]} with {path[1]}";
        EachPiece(columns, IdSeparators, id => known.Contains(id) ? id : throw new FormatException($"{missing} \"{id}\""));
    }

    void HasText(IEnumerable<TableRow> rows, string package)
    {
        foreach (var row in rows.Where(row => string.IsNullOrEmpty(book.Texts.Find(package, row.Id))))
            problems.Add(row.Place, $"{row.Id}: no text in texts/{TextBook.English}/{package}.txt");
    }

    /// <summary>A row has a description of its own or names a shared one.</summary>
    void Described(string table, string package)
    {
        HasText(book[table].Where(row => row["dk"] == ""), package);
        Each([$"{table}.dk"], key => book.Texts.Find("MonsterDescRef", key)
            ?? throw new FormatException($"no text \"{key}\" in MonsterDescRef{Problems.Nearest(key, book.Texts.KeysOf("MonsterDescRef"))}"));
    }

    /// <summary>The ids count up by one, and the rows of a group stand together: the game finds both by counting.</summary>
    void Gapless(string table, string? group = null)
    {
        var groups = new HashSet<string>();
        TableRow? previous = null;
        foreach (var row in book[table])
        {
            if (!int.TryParse(row.Id, out var id)) problems.Add(row.Place, $"expected a number as the id, found \"{row.Id}\"");
            else if (int.TryParse(previous?.Id, out var before) && id != before + 1)
                problems.Add(row.Place, $"expected the id {before + 1}, found {id}: {table} allows no gaps");

            if (group != null && !groups.Add(row[group]) && row[group] != previous![group])
                Refuse(row, group, $"the other rows of {row[group]} stand further up");
            previous = row;
        }
    }

    /// <summary>Reward texts such as item_1[2]; a wave's may add a range and a chance, as in coin[20,40]{50}.</summary>
    void Rewards(params string[] columns) => EachPiece(columns, [';'], text =>
    {
        var head = text.Split('[', '{')[0];
        return BattleReward.Parse(text.Contains(',') || text.Contains('{') ? head : text) switch
        {
            null or { Type: RewardType.None } => throw new FormatException($"\"{text}\" is no reward"),
            { Type: RewardType.Monster } reward => given.Add(Row("monster", reward.RewardItem)),
            { Type: RewardType.Item } reward => Row("items", reward.RewardItem),
            { Type: RewardType.Ability } reward => given.Add(Row("monsterAbility", reward.RewardItem)),
            _ => null,
        };
    });

    void Bosses(string column) => Each([column], text =>
    {
        MainEpisodeConfig.ParseMonsterBoss(text, out var id, out var level);
        return id == "" || level < 1 ? throw new FormatException($"expected [monster,level], found \"{text}\"") : Row("monster", id);
    });

    void Waves(string table, string enemies, string boss)
    {
        EachPiece([$"{table}.{enemies}"], [';'], entry => entry.Trim('[', ']').Split(',') is [var id, var level, var skillLevel]
            ? (fought.Add(Row("monster", id)), ConfigNumber.Parse(level), ConfigNumber.Parse(skillLevel))
            : throw new FormatException($"expected [monster,level,skill level], found \"{entry}\""));
        EachPiece([$"{table}.{boss}"], [','], number => ConfigNumber.Parse<float>(number));

        foreach (var wave in book[table])
        {
            var count = wave[enemies].Split(';', StringSplitOptions.RemoveEmptyEntries).Length;
            if (count is 0 or > SeatsASide) Refuse(wave, enemies, $"expected 1 to {SeatsASide} enemies, found {count}");
            var seat = wave[boss].Split(',') is [var first, _, ..] && int.TryParse(first, out var number) ? number : 0;
            if (wave[boss] != "" && (seat < 1 || seat > count))
                Refuse(wave, boss, $"expected a position from 1 to {count} and a scale, found \"{wave[boss]}\"");
        }
    }

    /// <summary>Effect lists parse, and hold no word that the game would silently drop.</summary>
    void Effects<T>(Func<string, object?> parse, params string[] columns) where T : struct, Enum
    {
        Each(columns, parse);
        EachPiece(columns, [';'], item => TableRow.Member(item.Split('<')[0], typeof(T)));
    }
}
