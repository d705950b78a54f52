using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace Pembra.Server;

/// <summary>JSON for human eyes: without keys, codes, tokens, passwords and e-mail addresses.</summary>
static partial class Discretion
{
    const string Hidden = "(hidden)";

    public static JsonNode? WithoutSecrets(JsonNode? value) => value switch
    {
        JsonObject map => new JsonObject(map.Select(member =>
            KeyValuePair.Create(member.Key, SecretName().IsMatch(member.Key) ? Hidden : WithoutSecrets(member.Value)))),
        JsonArray list => new JsonArray([.. list.Select(WithoutSecrets)]),
        JsonValue text when text.TryGetValue(out string? words) => Address().Replace(words, Hidden),
        _ => value?.DeepClone(),
    };

    [GeneratedRegex("(key|token|password|secret|salt|hash|session|device(id)?|email|address|receipt|signature)s?$|^(code|sk|snuid|userid|loginid)$",
        RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex SecretName();

    [GeneratedRegex(@"[^\s<>""]+@[^\s<>""]+")]
    private static partial Regex Address();
}
