using System.Text.Json.Nodes;

namespace Pembra.Server;

/// <summary>What the server and its simulated players say, in each reader's language: the text package "talk".</summary>
public sealed class Sayings(Catalog catalog)
{
    readonly Dictionary<LocaleCode, Dictionary<string, string>> known = [];

    /// <summary>The keys that begin like this, for one to be picked.</summary>
    public List<string> Keys(string prefix) => [.. In(LocaleCode.EN_US).Keys.Where(key => key.StartsWith(prefix, StringComparison.Ordinal))];

    /// <summary>Empty for a key that a later game no longer has.</summary>
    public string Text(LocaleCode language, string key, IReadOnlyDictionary<string, string>? values = null)
    {
        string text = In(language).GetValueOrDefault(key, "");
        if (values is null) return text;

        foreach (var (name, value) in values) text = text.Replace($"{{{name}}}", value);
        return text;
    }

    Dictionary<string, string> In(LocaleCode language)
    {
        if (known.TryGetValue(language, out var texts)) return texts;
        var files = catalog.Version().MainBundles!;
        var file = files.GetValueOrDefault(language) ?? files[LocaleCode.EN_US];
        var packages = JsonNode.Parse(File.ReadAllBytes(Path.Join(catalog.Served, "loc", file.FileName)))!["bundles"]!;
        return known[language] = Json.Convert<Dictionary<string, string>>(packages["talk"]?["strings"]) ?? [];
    }
}
