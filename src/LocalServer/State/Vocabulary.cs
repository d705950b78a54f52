using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization.Metadata;

namespace Pembra.Server;

/// <summary>
/// What the version that opened a saved game last can write into it. There an older version finds what it doesn't know, and would lose with
/// its next save. It refuses such a game, unless all of that still holds its initial value, be it 0 or not: then nothing is lost, since the
/// newer version begins with the same again.
/// </summary>
/// <param name="Build">Its program.</param>
/// <param name="Words">All its properties, as in "account.Battle.Stage".</param>
/// <param name="Initial">What each of them holds at first.</param>
[Document("vocabulary")]
public sealed record Vocabulary(string Build, List<string> Words, Dictionary<string, JsonNode?>? Initial = null)
{
    public static string OwnBuild { get; } = $"{typeof(Json).Module.ModuleVersionId} {typeof(Vocabulary).Module.ModuleVersionId}";

    /// <summary>This version's. It takes a while to collect, so ask for the build first.</summary>
    public static Vocabulary Own => field ??= Collect();

    static Vocabulary Collect()
    {
        Json.Options.MakeReadOnly(populateMissingResolver: true); // as its first use would
        var initial = DocumentKind.All.SelectMany(kind => WordsIn(kind.Name, kind.Class, [])).ToDictionary();
        return new(OwnBuild, [.. initial.Keys.Except(["vocabulary.Initial"])], initial); // an older version may well lose that one
    }

    static IEnumerable<KeyValuePair<string, JsonNode?>> WordsIn(string path, Type type, List<Type> around)
    {
        var shape = ShapeOf(type);
        if (shape.ElementType is { } element) return WordsIn(path, element, around);
        if (shape.Kind != JsonTypeInfoKind.Object || around.Contains(type)) return [];
        var unused = JsonSerializer.SerializeToNode(JsonSerializer.Deserialize("{}", shape), shape)!;
        return shape.Properties.Where(property => property.Get != null).SelectMany(property =>
        {
            string word = $"{path}.{property.Name}";
            return WordsIn(word, property.PropertyType, [.. around, type]).Prepend(new(word, unused[property.Name]));
        });
    }

    internal static JsonTypeInfo ShapeOf(Type type) => Json.Options.GetTypeInfo(Nullable.GetUnderlyingType(type) ?? type);
}
