/*
 * Turns the words of a part line into a player and refuses bars that its role cannot play. Read
 * resolves role, instrument and options through SoundScript, and both it and Check answer a wrong
 * word with a FormatException, which SoundScript.Read reports with its line number if its taker
 * lets it through. Studio later takes the instrument, level, place and effects from the finished
 * record.
 */
using System.Text.RegularExpressions;
using static Pembra.Content.SoundScript;

namespace Pembra.Content;

/// <summary>What a part plays: a tune of scale steps, another part's tune in harmony, chord tones, a bass, or drum strokes.</summary>
enum PartRole { Tune, Shade, Chords, Bass, Beat }

/// <summary>One player of a score, and its place in the mix.</summary>
sealed record ScorePart(string Name, PartRole Role, string Instrument)
{
    static readonly Dictionary<string, PartRole> Roles = Enum.GetValues<PartRole>().ToDictionary(role => $"{role}".ToLowerInvariant());

    public string Follows { get; init; } = "";
    public int Octave { get; init; }
    public int Voices { get; init; }
    /// <summary>
    /// Studio brings the part to a loudness of this less 20, so the normal -6 aims at -26.
    /// </summary>
    public double Level { get; init; }
    public double Pan { get; init; }
    public double Room { get; init; }
    public double Chorus { get; init; }
    public double Echo { get; init; }
    public double Cut { get; init; }
    public double Hold { get; init; }
    public double Loose { get; init; }

    /// <summary>
    /// Needs four words, the first of which is not looked at; fewer raise the
    /// IndexOutOfRangeException that SoundScript.Read reports as "needs more words".
    /// </summary>
    public static ScorePart Read(string[] words, List<ScorePart> earlier)
    {
        // The result is dropped: the call is here so that a wrong name fails on reading, not when
        // Studio plays the part.
        Instruments.Find(words[3]);
        var role = Find("role", words[2], Roles);
        var options = Options(words[4..], "of", "octave", "voices", "level", "pan", "room", "chorus", "echo", "cut", "hold", "loose");
        // Holds only tunes already read, so a shade must stand below its tune and cannot follow
        // another shade.
        var tunes = earlier.Where(part => part.Role == PartRole.Tune).Select(part => part.Name).ToArray();
        return new(words[1], role, words[3])
        {
            Follows = role == PartRole.Shade ? OneOf("tune to follow", options.GetValueOrDefault("of", ""), tunes) : "",
            Octave = (int)options.Number("octave", 4),
            Voices = (int)options.Number("voices", 3),
            Level = options.Number("level", -6),
            Pan = options.Number("pan", 0),
            Room = options.Number("room", 0.2),
            Chorus = options.Number("chorus", 0),
            Echo = options.Number("echo", 0),
            Cut = options.Number("cut", 90),
            Hold = options.Number("hold", 0.95),
            Loose = options.Number("loose", 1),
        };
    }

    /// <summary>Refuses a bar that this part cannot play.</summary>
    public void Check(string bar)
    {
        if (bar.Count('(') != bar.Count(')')) throw new FormatException($"a bracket is missing in \"{bar}\"");
        var (pattern, expected) = Role switch
        {
            PartRole.Tune => ("[#b]?[1-7][',!]*", "a step from 1 to 7"),
            PartRole.Chords => ("[x1-8]!?", "x or a chord tone from 1 to 8"),
            PartRole.Bass => ("[rtfoa][',!]*", "one of r t f o a"),
            PartRole.Beat => ("[Xxo.-]+", "strokes X x o"),
            _ => ("x", "x"),
        };
        // Brackets split like spaces, so "(1 3)5" is tested as 1, 3 and 5. A lone "-" or "."
        // passes for every role.
        foreach (var sign in bar.Split([' ', '(', ')'], StringSplitOptions.RemoveEmptyEntries))
            if (!Regex.IsMatch(sign, $"^([-.]|{pattern})$")) throw new FormatException($"expected {expected} for {Name}, found \"{sign}\"");
    }
}
