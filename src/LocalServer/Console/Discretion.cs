using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace Pembra.Server;

/// <summary>Keeps to itself what a client says but no terminal or log should show.</summary>
static partial class Discretion
{
    const string Hidden = "(hidden)";

    /// <summary>A client's own words on one line, without the characters that steer a terminal.</summary>
    public static string OnOneLine(string words, int longest) =>
        string.Concat(words.Take(longest).Select(letter => char.IsControl(letter) ? ' ' : letter));

    /// <summary>JSON for human eyes: without keys, codes, tokens, passwords and e-mail addresses.</summary>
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
