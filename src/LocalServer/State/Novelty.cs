using System.Text.Json.Nodes;
using System.Text.Json.Serialization.Metadata;

namespace Pembra.Server;

/// <summary>A property that only the version knows which opened a saved game last.</summary>
sealed class Novelty(string word, Vocabulary latest)
{
    readonly string[] path = word.Split('.');

    public string Word => word;
    public string Kind => path[0];

    public bool IsIn(string json) => json.Contains($"\"{path[^1]}\":", StringComparison.Ordinal);

    /// <summary>False when it is in use there.</summary>
    public bool TryRemove(JsonNode document)
    {
        if (DocumentKind.All.FirstOrDefault(kind => kind.Name == Kind) is not { } known) return false;
        foreach (var owner in Owners(document, known.Class, path[1..]))
        {
            if (owner is null) return false;
            if (!owner.TryGetPropertyValue(path[^1], out var value)) continue;
            if (latest.Initial?.TryGetValue(word, out var initial) != true || !JsonNode.DeepEquals(value, initial)) return false;
            owner.Remove(path[^1]);
        }
        return true;
    }

    /// <summary>The objects that the property at the end of the path belongs to, and null for what this version couldn't read.</summary>
    static IEnumerable<JsonObject?> Owners(JsonNode? part, Type type, string[] path)
    {
        var shape = Vocabulary.ShapeOf(type);
        return (shape.Kind, part) switch
        {
            (_, null) => [],
            (JsonTypeInfoKind.Dictionary, JsonObject map) => map.SelectMany(entry => Owners(entry.Value, shape.ElementType!, path)),
            (JsonTypeInfoKind.Enumerable, JsonArray list) => list.SelectMany(entry => Owners(entry, shape.ElementType!, path)),
            (JsonTypeInfoKind.Object, JsonObject owner) when path is [_] => Within(owner, property => property.PropertyType == type, path)
                .Prepend(owner), // a rota holds the one before it
            (JsonTypeInfoKind.Object, JsonObject owner) => Within(owner, property => property.Name == path[0], path[1..]),
            _ => [null],
        };

        IEnumerable<JsonObject?> Within(JsonObject owner, Func<JsonPropertyInfo, bool> isWanted, string[] rest) =>
            shape.Properties.Where(isWanted).SelectMany(property => Owners(owner[property.Name], property.PropertyType, rest));
    }
}
