using System.Reflection;

namespace Pembra.Server;

/// <summary>Lets the store keep this class. The name stands in saved games and never changes, whatever the class is called.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class DocumentAttribute(string kind) : Attribute
{
    public string Kind => kind;
}

/// <summary>Properties that queries of this document can name, indexed in this order. Enumerations and flags are numbers there.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class IndexAttribute(params string[] properties) : Attribute
{
    public string[] Properties => properties;
}

/// <summary>How one class of documents lies in the database.</summary>
sealed class DocumentKind
{
    static readonly Dictionary<Type, DocumentKind> ByClass = typeof(DocumentKind).Assembly.GetTypes()
        .Where(type => type.IsDefined(typeof(DocumentAttribute)))
        .ToDictionary(type => type, type => new DocumentKind(type));

    DocumentKind(Type type)
    {
        Class = type;
        Name = type.GetCustomAttribute<DocumentAttribute>()!.Kind;
        var indexes = type.GetCustomAttributes<IndexAttribute>().Select(index => index.Properties).ToList();
        Indexes = indexes.ToDictionary(
            properties => $"{Name} by {string.Join(' ', properties)}",
            properties => $"documents ({string.Join(", ", properties.Select(ValueOf))}) WHERE kind = '{Name}'");
        var columns = indexes.SelectMany(properties => properties).Distinct().Select(property => $", {ValueOf(property)} AS {property}");
        Rows = $"(SELECT id AS _id, json AS _json, rowid AS Added{string.Concat(columns)} FROM documents WHERE kind = '{Name}')";
    }

    public static IEnumerable<DocumentKind> All => ByClass.Values;

    public Type Class { get; }
    public string Name { get; }

    /// <summary>What each index is on, by its name.</summary>
    public Dictionary<string, string> Indexes { get; }

    /// <summary>The documents as a table to select from, with a column for every indexed property.</summary>
    public string Rows { get; }

    public static DocumentKind Of<T>() =>
        ByClass.GetValueOrDefault(typeof(T)) ?? throw new InvalidOperationException($"{typeof(T).Name} needs a [Document] to be stored");

    static string ValueOf(string property) => $"json ->> '$.{property}'";
}
