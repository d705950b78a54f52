/*
 * Reads which monsters call and how, then renders each call. Throats and moods are collected by
 * name while the script is read, and a "monster" line turns one throat and all moods so far into
 * calls. Each VoiceCall later makes its own tape: Singer sings it, a room answers, and
 * SoundRecipe.Finish sets the loudness.
 */
using static Pembra.Content.SoundScript;

namespace Pembra.Content;

/// <summary>One monster calling in one mood.</summary>
sealed record VoiceCall(string Name, Throat Throat, Syllable[] Syllables, double Size, uint Seed)
{
    /// <summary>
    /// A record prints its array only as a type name, so the syllables are added by hand; without
    /// them a changed mood would leave the text the same.
    /// </summary>
    public string Describe() => $"{this} {string.Join(' ', Syllables)}";

    public Tape Make()
    {
        var dry = Singer.Call(Throat, Syllables, Size, Seed);
        // Half a second more than the voice, for the echo.
        var tape = new Tape(dry.Length + Tape.Rate / 2);
        tape.Add(dry, 0);
        // Breathy throats get more echo: 0.12 at breath 0, 0.42 at breath 1.
        tape.Add(new Room(0.6).Answer(tape), 0, 0.12 + 0.3 * Throat.Breath);
        return SoundRecipe.Finish(tape, -17);
    }
}

/// <summary>The monsters' calls: throats, the moods they call in, and which monster has which throat and size.</summary>
static class Voices
{
    /// <summary>
    /// The same offset as in MonsterKind.AssetId; the names of the calls are built on it.
    /// </summary>
    const int AssetOffset = 100000;

    public static List<VoiceCall> Read(string file, Problems problems)
    {
        var throats = new Dictionary<string, Throat>();
        var moods = new Dictionary<string, Syllable[]>();
        var calls = new List<VoiceCall>();
        // Order counts in the script: a throat or mood must stand above the lines that use it, and
        // a monster gets no call for a mood that follows it.
        SoundScript.Read(file, problems, words =>
        {
            switch (OneOf("kind of line", words[0], "throat", "mood", "monster", "call"))
            {
                case "throat": throats[words[1]] = ReadThroat(words); break;
                case "mood": moods[words[1]] = Array.ConvertAll(words[2..], ReadSyllable); break;
                case "call": calls.Add(new(words[1], Find("throat", words[2], throats), Find("mood", words[4], moods), Number(words[3]), 1)); break;
                default:
                    var id = (uint)Number(words[1]) + AssetOffset;
                    var throat = Find("throat", words[2], throats);
                    // Monster 12 with a mood "hurt" becomes vo_hurt_100012. The id is also the
                    // seed, so monsters that share a throat still differ a little.
                    calls.AddRange(moods.Select(mood => new VoiceCall($"vo_{mood.Key}_{id}", throat, mood.Value, Number(words[3]), id)));
                    break;
            }
        });
        return calls;
    }

    static Throat ReadThroat(string[] words)
    {
        var options = Options(words[2..], "pitch", "range", "pace", "vowels", "breath", "growl", "wobble", "metal", "bubble");
        var vowels = options.GetValueOrDefault("vowels", "a");
        if (!vowels.All("aeiou".Contains)) throw new FormatException($"expected vowels from \"aeiou\", found \"{vowels}\"");
        return new(words[1], options.Number("pitch", 500), options.Number("range", 5), options.Number("pace", 1), vowels)
        {
            Breath = options.Number("breath", 0.05),
            Growl = options.Number("growl", 0),
            Wobble = options.Number("wobble", 0),
            Metal = options.Number("metal", 0),
            Bubble = options.Number("bubble", 0),
        };
    }

    /// <summary>
    /// "0,1,-0.5,0.3,0.1" starts at the middle pitch, climbs the full range, ends half the range
    /// below, and lasts 0.3 seconds with a pause of 0.1, both before the pace is applied.
    /// </summary>
    static Syllable ReadSyllable(string text) => Array.ConvertAll(text.Split(','), Number) is [var from, var top, var to, var length, var pause]
        ? new(from, top, to, length, pause)
        : throw new FormatException($"expected five numbers in a syllable, found \"{text}\"");
}
