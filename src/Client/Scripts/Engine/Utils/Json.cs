using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Pembra;

/// <summary>The game's one way to read and write JSON: lenient about numbers, bools and enumerations, fields included.</summary>
public static class Json
{
    public static readonly JsonSerializerOptions Options = new()
    {
        IncludeFields = true,
        AllowTrailingCommas = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping, // never embedded in a web page
        Converters =
        {
            new LooseNumber<int>(), new LooseNumber<long>(), new LooseNumber<float>(), new LooseNumber<double>(),
            new LooseBool(), new LooseText(), new LooseEnums(), new LooseObject(),
        },
    };

    public static T? Read<T>(string text) => JsonSerializer.Deserialize<T>(text, Options);

    public static T? Read<T>(ReadOnlySpan<byte> utf8) => JsonSerializer.Deserialize<T>(utf8, Options);

    public static string Write(object? value) => JsonSerializer.Serialize(value, Options);

    public static byte[] Bytes(object? value) => JsonSerializer.SerializeToUtf8Bytes(value, Options);

    /// <summary>
    /// Turns something already read (a map, a plain value, a piece of JSON) into a record, a list or another plain value.
    /// </summary>
    public static T? Convert<T>(object? value) => value switch
    {
        null => default,
        T same => same,
        JsonElement { ValueKind: JsonValueKind.Undefined } => default,
        JsonElement element => element.Deserialize<T>(Options),
        JsonNode node => node.Deserialize<T>(Options),
        _ => Read<T>(Bytes(value)),
    };
}
