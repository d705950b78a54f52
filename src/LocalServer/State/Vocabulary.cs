using System.Text.Json.Serialization.Metadata;

namespace Pembra.Server;

/// <summary>
/// What the version that opened a saved game last can write into it. There an older version finds what it doesn't know, and would lose with
/// its next save.
/// </summary>
/// <param name="Build">Its program.</param>
/// <param name="Words">All its properties, as in "account.Battle.Stage".</param>
[Document("vocabulary")]
public sealed record Vocabulary(string Build, List<string> Words)
{
    public static string OwnBuild { get; } = $"{typeof(Json).Module.ModuleVersionId} {typeof(Vocabulary).Module.ModuleVersionId}";

    /// <summary>This version's. It takes a while to collect, so ask for the build first.</summary>
    public static Vocabulary Own => field ??= Collect();

    static Vocabulary Collect()
    {
        Json.Options.MakeReadOnly(populateMissingResolver: true); // as its first use would
        return new(OwnBuild, [.. DocumentKind.All.SelectMany(kind => WordsIn(kind.Name, kind.Class, []))]);
    }

    static IEnumerable<string> WordsIn(string path, Type type, List<Type> around)
    {
        var shape = Json.Options.GetTypeInfo(Nullable.GetUnderlyingType(type) ?? type);
        if (shape.ElementType is { } element) return WordsIn(path, element, around);
        if (shape.Kind != JsonTypeInfoKind.Object || around.Contains(type)) return [];
        return shape.Properties.Where(property => property.Get != null).SelectMany(property =>
        {
            string word = $"{path}.{property.Name}";
            return WordsIn(word, property.PropertyType, [.. around, type]).Prepend(word);
        });
    }
}
