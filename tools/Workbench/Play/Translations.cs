using System.Text;
using System.Text.RegularExpressions;
using Stage.Screen;

namespace Pembra.Bench;

/// <summary>
/// Tells an English screen in the other languages. It remembers what every text was made from, so that a journey which taps its way
/// by English words shows its sights in all of them. Painted words, and what the server wrote, stay English.
/// </summary>
public sealed partial class Translations(ILocalizer english) : ILocalizer
{
    static readonly string[] languages = ["zh_CN", "zh_TW", "ja_JP", "ko_KR"];
    static readonly bool isOn = Environment.GetEnvironmentVariable("PEMBRA_LANGUAGES") == "1";

    static readonly Dictionary<string, DefaultLocalizer> localizers = [];
    static readonly Dictionary<string, Source> sources = [];
    static readonly Dictionary<string, Regex> filledLater = []; // a skill's text, whose numbers the game puts in by itself
    static readonly Dictionary<char, SortedSet<string>> byFirstLetter = [];
    static readonly HashSet<string> newSentences = [];
    static readonly Comparer<string> longestFirst =
        Comparer<string>.Create((a, b) => a.Length == b.Length ? string.CompareOrdinal(a, b) : b.Length - a.Length);

    /// <param name="Line">Of a title, whose lines the game shows apart.</param>
    record Source(string Package, string Key, Dictionary<string, object?>? Values, int? Line = null);

    public ILocale? Locale => english.Locale;
    public string? LocaleCode => english.LocaleCode;
    public string? Language => english.Language;
    public bool LocaleIsRtl => english.LocaleIsRtl;

    /// <summary>Stands before the client's own localizer, which is a new one after every download of texts.</summary>
    public static void Remember()
    {
        if (isOn && VLoc.instance is DefaultLocalizer { Language: "en" } plain) VLoc.instance = new Translations(plain);
    }

    /// <summary>
    /// Writes the screen once in each other language. A text file beside the English picture lists the sentences that were put
    /// together since the last one, and what had to shrink below what can be read.
    /// </summary>
    public static void Look(string folder, string name)
    {
        if (!isOn || VLoc.instance is not Translations) return;

        var notes = newSentences.Order().Select(words => OneLine([words, .. languages.Select(language => Tell(words, language))])).ToList();
        newSentences.Clear();
        foreach (string language in languages)
        {
            Show(language, () =>
            {
                Snapshot.Save(Path.Join(folder, language, name + ".png"));
                notes.AddRange(Play.SmallPrint().Select(line => $"Too small in {language}: {line}"));
            });
        }
        if (notes.Count > 0) File.WriteAllLines(Path.Join(folder, name + ".txt"), notes);
    }

    public string Translate(string pkg, string? key, Dictionary<string, object?>? replacements = null)
    {
        string text = english.Translate(pkg, key, replacements), words = WithLineBreaks(text);
        if (key is null || words == "") return text;

        if (replacements is { Count: > 0 } && !sources.ContainsKey(words)) newSentences.Add(words);
        var source = new Source(pkg, key, replacements);
        if (words.Split('\n') is { Length: > 1 } lines)
            foreach (var (line, part) in lines.Index()) Note(part, source with { Line = line });
        Note(words, source);
        return text;
    }

    public LocalizerToken CreateToken(string pkg, string key, string? attributes, int count) =>
        english.CreateToken(pkg, key, attributes, count);
    public LocalizerToken CreateName(object name, string gender) => english.CreateName(name, gender);
    public LocalizerToken CreateSilent(string gender) => english.CreateSilent(gender);
    public bool Exists(string pkg, string? key) => english.Exists(pkg, key);
    public ILocalizerContext Context(string value) => new LocalizerContext(this, value);
    public ICollection<string> KeysOfPackage(string pkg) => english.KeysOfPackage(pkg);

    static void Note(string words, Source source)
    {
        if (source.Values?.ContainsValue(words) == true) return; // nothing but a value, which has a source of its own

        bool isKnown = sources.ContainsKey(words);
        if (!isKnown || source.Line is null) sources[words] = source;
        if (isKnown || words == "") return;

        string plain = Placeholder().Replace(words, "");
        if (plain != words && plain != "") // a gap alone would fit every text
            filledLater[words] = new($"^{Placeholder().Replace(Regex.Escape(words), "(?<_$1>.+?)")}$");
        if (!byFirstLetter.TryGetValue(words[0], out var alike)) byFirstLetter[words[0]] = alike = new(longestFirst);
        alike.Add(words);
    }

    static string WithLineBreaks(string text) => LocText.WithLineBreaks(text).Replace("\\n", "\n");

    static string OneLine(string[] texts) => string.Join("\t", texts).Replace("\n", " / ");

    static void Show(string language, Action whileShown)
    {
        var labels = Play.ShownTexts().Select(label => (Label: label, English: label.text)).ToList();
        foreach (var (label, words) in labels) label.text = label is LocText own ? Tell(own, language) : Tell(words, language);
        Fonts.Language = language;
        whileShown();
        foreach (var (label, words) in labels) label.text = words;
        Fonts.Language = "en_US";
    }

    // Several keys may read alike in English, so a label's own key goes first.
    static string Tell(LocText label, string language) =>
        label.LocKey != "" && WithLineBreaks(VLoc.T(label.LocPackage, label.LocKey)) == label.text
            ? WithLineBreaks(In(language).Translate(label.LocPackage, label.LocKey))
            : Tell(label.text, language);

    static string Tell(string words, string language)
    {
        if (sources.TryGetValue(words, out var source)) return Translated(source, value => Tell(value, language), language);

        foreach (var (text, pattern) in filledLater)
        {
            if (pattern.Match(words) is not { Success: true } match) continue;
            return Placeholder().Replace(Translated(sources[text], value => value, language),
                placeholder => Tell(match.Groups["_" + placeholder.Groups[1].Value].Value, language));
        }
        return InParts(words, language);
    }

    static string Translated(Source source, Func<string, string> tell, string language)
    {
        var values = source.Values?.ToDictionary(value => value.Key, value => value.Value is string text ? tell(text) : value.Value);
        string text = WithLineBreaks(In(language).Translate(source.Package, source.Key, values));
        return source.Line is { } line ? text.Split('\n').ElementAtOrDefault(line) ?? "" : text;
    }

    static string InParts(string words, string language)
    {
        var told = new StringBuilder();
        for (int at = 0; at < words.Length;)
        {
            string? part = byFirstLetter.GetValueOrDefault(words[at])?.FirstOrDefault(part => part != words && StandsAt(part, words, at));
            told.Append(part is null ? words[at] : Tell(part, language));
            at += part?.Length ?? 1;
        }
        return told.ToString();
    }

    static bool StandsAt(string part, string words, int at)
    {
        int end = at + part.Length;
        return string.CompareOrdinal(part, 0, words, at, part.Length) == 0
            && !(at > 0 && char.IsLetter(words[at - 1]) && char.IsLetter(part[0]))
            && !(end < words.Length && char.IsLetter(words[end]) && char.IsLetter(part[^1]));
    }

    static DefaultLocalizer In(string language)
    {
        if (localizers.TryGetValue(language, out var known)) return known;

        var files = new[] { "en_US", language }.SelectMany(locale => Directory
            .EnumerateFiles(Path.Join(Folders.Served, "loc"), locale + "*.json")
            .Prepend(Path.Join(Folders.BuiltIn, "Localization", locale + ".json")));
        var texts = files.Select(file => new StringJSONSerializer().Deserialize(File.ReadAllText(file))).Aggregate(LocManager.MergeStringPackages);
        return localizers[language] = new(texts!);
    }

    [GeneratedRegex(@"\\?\{(\w+)}")]
    private static partial Regex Placeholder();
}
