using System.Globalization;

namespace Pembra.Content;

/// <summary>What the text files of content/sound have in common: words on lines, and "//" before a comment.</summary>
static class SoundScript
{
    /// <summary>Hands over the words of each line and reports what the taker refuses. False if it refused any.</summary>
    public static bool Read(string file, Problems problems, Action<string[]> take)
    {
        var sound = true;
        foreach (var (index, line) in File.ReadLines(file).Index())
        {
            var words = line.Split("//")[0].Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            try
            {
                if (words.Length > 0) take(words);
            }
            catch (Exception mistake) when (mistake is FormatException or IndexOutOfRangeException)
            {
                problems.Add(new Place(file, index + 1), mistake is FormatException ? mistake.Message : $"\"{words[0]}\" needs more words");
                sound = false;
            }
        }
        return sound;
    }

    public static double Number(string word) => double.TryParse(word, CultureInfo.InvariantCulture, out var number)
        ? number
        : throw new FormatException($"expected a number, found \"{word}\"");

    public static FormatException Unknown(string kind, string word, IEnumerable<string> known) =>
        new($"no {kind} \"{word}\"{Problems.Nearest(word, known)}");

    public static string OneOf(string kind, string word, params string[] known) => known.Contains(word) ? word : throw Unknown(kind, word, known);

    public static T Find<T>(string kind, string word, Dictionary<string, T> known) =>
        known.TryGetValue(word, out var found) ? found : throw Unknown(kind, word, known.Keys);

    /// <summary>Reads words that come in pairs of a name and its value.</summary>
    public static Dictionary<string, string> Options(string[] words, params string[] known) =>
        words.Chunk(2).GroupBy(pair => OneOf("option", pair[0], known)).ToDictionary(pairs => pairs.Key, pairs => pairs.Last()[1]);

    public static double Number(this Dictionary<string, string> options, string name, double normal) =>
        options.TryGetValue(name, out var word) ? Number(word) : normal;
}
