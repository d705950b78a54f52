using System.Text.RegularExpressions;

namespace Pembra.Content;

public readonly record struct SourceText(string Locale, string Package, string Key, string Text, Place Place);

/// <summary>Every text of content/texts/, by language, package and key.</summary>
public sealed partial class TextBook(Problems problems)
{
    public const string English = "en_US";

    public static readonly IReadOnlyDictionary<string, LocaleCode> Locales = new Dictionary<string, LocaleCode>
    {
        [English] = LocaleCode.EN_US,
        ["zh_CN"] = LocaleCode.ZH_CN,
        ["zh_TW"] = LocaleCode.ZH_TW,
        ["ja_JP"] = LocaleCode.JA_JP,
        ["ko_KR"] = LocaleCode.KO_KR,
    };

    // The game compares package names without case, so they are kept in lower case.
    readonly Dictionary<(string Locale, string Package, string Key), SourceText> texts = [];

    // Each language's spelling.txt: what is written in one way, with the way that lost as its key.
    readonly List<(string Locale, string Wrong, string Right)> spellings = [];

    public IEnumerable<SourceText> All => texts.Values;
    public IEnumerable<SourceText> InEnglish => All.Where(text => text.Locale == English);

    public static TextBook Read(Workshop shop)
    {
        var book = new TextBook(shop.Problems);
        foreach (var file in shop.Sources("texts", "*.txt"))
        {
            var locale = Path.GetFileName(Path.GetDirectoryName(file))!;
            if (Locales.ContainsKey(locale)) book.ReadFile(file, locale);
            else shop.Problems.Add(new(file), $"no language \"{locale}\"{Problems.Nearest(locale, Locales.Keys)}");
        }
        return book;
    }

    public void Add(string locale, string package, string key, string text, Place place)
    {
        package = package.ToLowerInvariant();
        if (texts.TryAdd((locale, package, key), new(locale, package, key, text, place))) return;
        var first = texts[(locale, package, key)].Place;
        problems.Add(place, $"\"{key}\" has a text already, in {Path.GetFileName(first.File)}({first.Line})");
    }

    public string? Find(string package, string key, string locale = English) =>
        texts.TryGetValue((locale, package.ToLowerInvariant(), key), out var found) ? found.Text
        : locale == English ? null
        : Find(package, key);

    /// <summary>An English text with the texts that it refers to written out.</summary>
    public string? Expand(string package, string key) =>
        Find(package, key) is { } text ? Reference().Replace(text, reference => Target(reference, key) ?? "") : null;

    /// <summary>A string package as the game reads it: these English texts, each in the language if it has been translated.</summary>
    public byte[] Package(string locale, IEnumerable<SourceText> english) => Json.Bytes(new
    {
        locale,
        bundles = english.GroupBy(text => text.Package).ToDictionary(
            package => package.Key,
            package => new { strings = package.ToDictionary(text => text.Key, text => Find(text.Package, text.Key, locale)) }),
    });

    /// <summary>
    /// Reports translations that are missing, of nothing or with other placeholders and tags than their English, references such as {#ItemName#4} that
    /// lead nowhere, words that the language writes otherwise, and characters that can't be drawn.
    /// </summary>
    public void Check()
    {
        foreach (var text in All)
        {
            if (Find(text.Package, text.Key) is not { } english)
                problems.Add(text.Place, $"\"{text.Key}\" has no English text{Problems.Nearest(text.Key, KeysOf(text.Package))}");
            else if (MarksOf(text.Text) != MarksOf(english)) BlameMarks(text);

            foreach (Match reference in Reference().Matches(text.Text))
                if (Target(reference, text.Key) is null)
                    problems.Add(text.Place, $"{reference} refers to no text");

            foreach (var (_, wrong, right) in spellings.Where(spelling => spelling.Locale == text.Locale && text.Text.Contains(spelling.Wrong)))
                problems.Add(text.Place, $"\"{wrong}\" is written \"{right}\" in this language");

            foreach (var character in text.Text.EnumerateRunes().Where(character => !FontBaker.Draws(character)))
                problems.Add(text.Place, $"no font draws \"{character}\" (U+{character.Value:X4})");
        }
        foreach (string locale in Locales.Keys) ReportUntranslated(locale);
    }

    public IEnumerable<string> KeysOf(string package) =>
        InEnglish.Where(text => text.Package.Equals(package, StringComparison.OrdinalIgnoreCase)).Select(text => text.Key);

    /// <summary>The lines of a source file that are neither empty nor comments.</summary>
    public static IEnumerable<(string Line, Place Place)> Lines(string file) => File.ReadLines(file)
        .Select((line, index) => (Line: line.TrimStart(), Place: new Place(file, index + 1)))
        .Where(entry => entry.Line != "" && entry.Line[0] != '#');

    /// <summary>One line a file. A text that only refers to others is the same in every language.</summary>
    void ReportUntranslated(string locale)
    {
        var lacking = InEnglish.Where(text => !texts.ContainsKey((locale, text.Package, text.Key)) && Reference().Replace(text.Text, "") != "");
        foreach (var file in lacking.GroupBy(text => text.Place.File))
        {
            string others = file.Count() > 1 ? $", nor have {file.Count() - 1} more of this file" : "";
            problems.Add(file.First().Place, $"\"{file.First().Key}\" has no text in texts/{locale}{others}");
        }
    }

    /// <summary>Where several translations agree against the English, it is the English that has been mistyped or changed.</summary>
    void BlameMarks(SourceText translation)
    {
        var english = texts[(English, translation.Package, translation.Key)];
        string own = MarksOf(translation.Text), original = MarksOf(english.Text);
        var translated = Locales.Keys.Where(locale => locale != English)
            .Select(locale => texts.GetValueOrDefault((locale, english.Package, english.Key)).Text).OfType<string>().ToList();
        if (translated.Count > 1 && translated.All(text => MarksOf(text) == own))
            problems.Add(english.Place, $"\"{english.Key}\" has {original} where its translations have {own}");
        else
            problems.Add(translation.Place, $"\"{english.Key}\" has {own} where English has {original}");
    }

    // Sorted, for each language has its own order of words.
    static string MarksOf(string text) => string.Join(' ', Mark().Matches(text)
        .Select(mark => mark.Value).Distinct().Order(StringComparer.Ordinal).DefaultIfEmpty("no placeholders or tags"));

    string? Target(Match reference, string ownKey) =>
        Find(reference.Groups[1].Value, reference.Groups[2].Value is not "id" and var key ? key : ownKey);

    void ReadFile(string file, string locale)
    {
        var package = Path.GetFileName(file).Split('.')[0];
        foreach (var (line, place) in Lines(file))
        {
            if (line.Split('=', 2) is not [{ Length: > 0 } key, var text])
                problems.Add(place, $"expected \"key = text\", found \"{line}\"");
            else if (package == "spelling")
                spellings.Add((locale, key.Trim(), text.Trim()));
            else
                Add(locale, package, Unescape(key.TrimEnd()), Unescape(text.TrimStart(' ')), place);
        }
    }

    // "\n" stays as it is: the screens that want it look for the two characters.
    static string Unescape(string text) =>
        Escape().Replace(text, escape => escape.Value == @"\s" ? " " : $"{(char)Convert.ToInt32(escape.Value[2..], 16)}");

    [GeneratedRegex(@"\\s|\\u[0-9A-Fa-f]{4}")]
    private static partial Regex Escape();

    [GeneratedRegex(@"\{#([^#{}]+)#([^#{}]+)\}")]
    private static partial Regex Reference();

    // Placeholders and tags. Line breaks, {zwsp} and references are each language's own affair.
    [GeneratedRegex(@"\{(?!#|nl\}|zwsp\})[^{}]*\}|</?(b|color|size)(=[^>]*)?>")]
    private static partial Regex Mark();
}
