/*
 * Splits one line of recipe text into a verb, plain values, colours and options, and converts them
 * on request. The constructor only sorts words and accepts anything; mistakes surface when a
 * reader asks for a value by index or an option by key. They are then thrown as a ContentException
 * that carries the line's Place. Values are counted without the verb, colours and options, so
 * those may stand between values without shifting an index.
 */
using System.Globalization;

namespace Pembra.Content;

/// <summary>One line of a recipe: a verb, plain values, "#" colours and "key=value" options.</summary>
public sealed class RecipeLine
{
    readonly List<string> values = [];
    readonly Dictionary<string, string> options = [];

    public Place Place { get; }

    /// <summary>The line without its comment and spare blanks.</summary>
    public string Source { get; }

    public string Verb { get; } = "";

    /// <summary>The shape colours the clay instead of adding to it.</summary>
    public bool Paints { get; }

    public List<string> Colors { get; } = [];

    public int Count => values.Count;

    public RecipeLine(Place place, string text)
    {
        // In "paint ball body 0 1 0 0.2 #coat+ blend=0.1 pair", Paints is set, Verb is "ball",
        // five values run from "body" to "0.2", Colors holds "coat+", and "blend" and "pair" are
        // options.
        string[] words = text.Split("//")[0].Split([' ', '\t'], StringSplitOptions.RemoveEmptyEntries);
        Place = place;
        Source = string.Join(' ', words);
        foreach (string word in words)
        {
            if (Verb == "" && word == "paint") Paints = true;
            else if (Verb == "") Verb = word;
            else if (word.Split('=') is [var key, var value]) options[key] = value;
            else if (word is "pair" or "carve" or "speaks") options[word] = "";
            else if (word[0] == '#') Colors.Add(word[1..]);
            else values.Add(word);
        }
    }

    /// <summary>
    /// Only builds the exception; the caller throws it, which lets it stand in a "??" or "?:"
    /// expression.
    /// </summary>
    public ContentException Mistake(string message) => new(Place, message);

    public ContentException Unknown(string kind, string word, IEnumerable<string> known) =>
        Mistake($"no {kind} \"{word}\"{Problems.Nearest(word, known)}");

    /// <summary>
    /// Flags such as "pair" are stored as options too, so they must be among the keys.
    /// </summary>
    public void AllowOnly(params string[] keys)
    {
        if (options.Keys.FirstOrDefault(key => !keys.Contains(key)) is { } stranger) throw Unknown("option", stranger, keys);
    }

    public bool Has(string option) => options.ContainsKey(option);

    public string Text(int index) => index < Count ? values[index] : throw Mistake($"\"{Verb}\" needs more than {Count} values");

    public float Number(int index) => Parse(Text(index));

    public Vector2 Pair(int index) => new(Number(index), Number(index + 1));

    public Vector3 Point(int index) => new(Number(index), Number(index + 1), Number(index + 2));

    public T Choice<T>(string word) where T : struct, Enum =>
        Enum.TryParse<T>(word, ignoreCase: true, out var choice) ? choice : throw Unknown("word", word, Enum.GetNames<T>());

    public string? Option(string key) => options.GetValueOrDefault(key);

    /// <summary>
    /// The fallback covers a missing option only; one that is present but no number is a mistake.
    /// </summary>
    public float Option(string key, float otherwise) => Option(key) is { } text ? Parse(text) : otherwise;

    /// <summary>
    /// Empty for a missing option, so callers can loop without a check.
    /// </summary>
    public string[] List(string key) => Option(key)?.Split(',') ?? [];

    /// <summary>An option of up to three numbers; those left out are 0.</summary>
    public Vector3 Numbers(string key) => new([.. List(key).Select(Parse), 0, 0, 0]);

    /// <summary>A colour: six hex digits, or the role of a dye with a + or - for each step lighter or darker.</summary>
    public Vector3 Color(int index, Vector3[] dyes)
    {
        string word = index < Colors.Count ? Colors[index] : throw Mistake($"\"{Verb}\" needs more than {Colors.Count} colours");
        // Hex is tried first: "ff8000" gives 255, 128, 0, each divided by 255. "accent" also has
        // six letters, but n and t are no hex digits, so it falls through to the roles.
        if (word.Length == 6 && uint.TryParse(word, NumberStyles.HexNumber, null, out uint hex))
            return new Vector3(hex >> 16, hex >> 8 & 255, hex & 255) / 255;
        int role = Array.IndexOf(Pigment.Roles, word.TrimEnd('+', '-'));
        // With no dyes passed in, no role is accepted, which limits such callers to hex colours.
        if (role < 0 || role >= dyes.Length) throw Unknown("dye", word, Pigment.Roles.Take(dyes.Length));
        // "coat--" is the coat dye two steps darker.
        return Pigment.Tone(dyes[role], word.Count('+') - word.Count('-'));
    }

    /// <summary>
    /// The invariant culture makes "0.5" read the same whatever the machine's language.
    /// </summary>
    float Parse(string text) =>
        float.TryParse(text, CultureInfo.InvariantCulture, out float number) ? number : throw Mistake($"expected a number, found \"{text}\"");
}
