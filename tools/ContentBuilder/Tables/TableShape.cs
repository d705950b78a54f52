using System.Reflection;
using System.Text.Json.Serialization;

namespace Pembra.Content;

/// <summary>What the game's row classes say about one table: its name, its columns and their types.</summary>
public sealed class TableShape
{
    readonly PropertyInfo list;

    TableShape(string name, PropertyInfo list)
    {
        this.list = list;
        Name = name;
        RowType = list.PropertyType.GenericTypeArguments[0];
        Columns = Keyed(RowType);
        IdColumn = Columns.First(column => column.Value.Name == nameof(Discriptive.DescId)).Key;
    }

    public static IReadOnlyDictionary<string, TableShape> All { get; } =
        Keyed(typeof(GameConfigData)).ToDictionary(table => table.Key, table => new TableShape(table.Key, table.Value));

    public string Name { get; }
    public bool IsServerOnly => list.IsDefined(typeof(ServerOnlyAttribute));
    public Type RowType { get; }
    public IReadOnlyDictionary<string, PropertyInfo> Columns { get; }
    public string IdColumn { get; }

    /// <summary>A configuration file that holds nothing but this row.</summary>
    public GameConfigData FileOf(object row)
    {
        var rows = (IList)Activator.CreateInstance(list.PropertyType)!;
        rows.Add(row);
        var file = new GameConfigData();
        list.SetValue(file, rows);
        return file;
    }

    static Dictionary<string, PropertyInfo> Keyed(Type type) => type.GetProperties()
        .Where(property => property.IsDefined(typeof(JsonPropertyNameAttribute)))
        .ToDictionary(property => property.GetCustomAttribute<JsonPropertyNameAttribute>()!.Name);
}
