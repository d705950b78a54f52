using System.Text.Json.Nodes;

namespace Pembra.Content;

/// <summary>One row as it was written, with the line it stands on.</summary>
public sealed class TableRow(TableShape table, Place place, Dictionary<string, string> cells)
{
    public TableShape Table => table;
    public Place Place => place;
    public string Id => this[table.IdColumn];

    /// <summary>The cells that are not empty.</summary>
    public IEnumerable<KeyValuePair<string, string>> Cells => cells.Where(cell => cell.Value != "");

    /// <summary>The row as the game's loader made it; none when it did not load.</summary>
    public object? Loaded { get; set; }

    public string this[string column] => table.Columns.ContainsKey(column)
        ? cells.GetValueOrDefault(column, "")
        : throw new ArgumentException($"{table.Name} has no column \"{column}\"");

    /// <summary>Stricter than the game's reader, which would take 1.5 for 1.</summary>
    public JsonObject ToJson()
    {
        var json = new JsonObject();
        foreach (var (column, cell) in Cells)
        {
            try
            {
                json[column] = Value(cell, table.Columns[column].PropertyType);
            }
            catch (FormatException error)
            {
                throw new ContentException(place, $"{Id}.{column}: {error.Message}");
            }
        }
        return json;
    }

    /// <summary>The member of an enumeration with this name or number.</summary>
    public static Enum Member(string word, Type type) => Enum.TryParse(type, word, out var member) && Enum.IsDefined(type, member)
        ? (Enum)member
        : throw new FormatException($"no {type.Name} \"{word}\"{Problems.Nearest(word, Enum.GetNames(type))}");

    static JsonNode Value(string cell, Type type)
    {
        if (type.IsEnum) return Convert.ToInt32(Member(cell, type));
        if (type.IsGenericType) return new JsonArray([.. cell.Split(';').Select(item => Value(item, type.GenericTypeArguments[0]))]);
        if (type == typeof(int)) return ConfigNumber.Parse(cell);
        if (type == typeof(long)) return ConfigNumber.Parse<long>(cell);
        if (type == typeof(double)) return ConfigNumber.Parse<double>(cell);
        if (type != typeof(bool)) return cell;
        return bool.TryParse(cell, out var flag) ? flag : throw new FormatException($"expected true or false, found \"{cell}\"");
    }
}
