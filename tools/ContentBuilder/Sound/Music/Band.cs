/*
 * Lays the sections of a score's form end to end as bars and chords, then works out each part's
 * notes from them. Play picks a method by the part's role. Pitched parts get their signs from
 * Signs, with places counted in bars, while drums read their strokes straight from the line. At
 * turns those places into seconds and adds the player's small liberties. A shade has no melody of
 * its own: it is built from the finished notes of the tune it follows.
 */
namespace Pembra.Content;

/// <summary>One note of one part; time and length in seconds.</summary>
readonly record struct Note(double Time, double Length, int Key, double Force);

/// <summary>Turns the lines of a score into notes.</summary>
sealed class Band
{
    static readonly int[] Major = [0, 2, 4, 5, 7, 9, 11], MinorScale = [0, 2, 3, 5, 7, 8, 10];

    readonly Score score;
    readonly List<(ScoreSection Section, int Bar)> bars = [];
    readonly List<(double Start, Chord Chord)> chords = [];   // start in bars

    public Band(Score score)
    {
        this.score = score;
        foreach (string name in score.Form)
        {
            var section = score.Sections[name];
            for (int bar = 0; bar < section.Bars; bar++)
            {
                string[] names = section.Chords[bar % section.Chords.Count].Split(' ', StringSplitOptions.RemoveEmptyEntries);
                // A bar's chord names share it evenly, and "-" takes a place without starting a
                // chord: "C - G -" starts C at 0 and G at 0.5. The bar itself is added afterwards,
                // so bars.Count is still its index here.
                for (int i = 0; i < names.Length; i++)
                    if (names[i] != "-") chords.Add((bars.Count + (double)i / names.Length, Harmony.Chord(names[i])));
                bars.Add((section, bar));
            }
        }
    }

    public double Seconds => bars.Count * score.BarSeconds;

    public List<Note> Play(ScorePart part) => part.Role switch
    {
        PartRole.Tune => Tune(part),
        PartRole.Shade => Shade(part, Tune(score.Parts.First(p => p.Name == part.Follows), part.Name)),
        PartRole.Chords => Comp(part),
        PartRole.Bass => Bass(part),
        _ => Beat(part),
    };

    /// <summary>
    /// With onlyWhere, only bars in which that other part also has a line, and not just ".", give
    /// notes.
    /// </summary>
    List<Note> Tune(ScorePart part, string? onlyWhere = null)
    {
        var notes = new List<Note>();
        foreach (var (sign, start, length) in Signs(part.Name, onlyWhere))
        {
            int at = sign.IndexOfAny(['1', '2', '3', '4', '5', '6', '7']);
            // Octave 4 in C puts "1" at 60, middle C. In C major "3b'" is then 60 + 4 - 1 + 12 =
            // 75.
            int key = 12 * (part.Octave + 1) + score.Key + (score.Minor ? MinorScale : Major)[sign[at] - '1']
                + sign.Count('#') - sign.Count('b') + Octaves(sign);
            notes.Add(At(part, start, length, key, sign.Contains('!') ? 0.95 : 0.75));
        }
        return notes;
    }

    static int Octaves(string sign) => 12 * (sign.Count('\'') - sign.Count(','));

    /// <summary>The nearest chord tone at least a third below each note of the tune.</summary>
    List<Note> Shade(ScorePart part, List<Note> tune) =>
    [.. tune.Select(note =>
    {
        // Notes may come a touch early, so the look-up goes slightly later, or a note on a change
        // would get the chord before.
        var chord = ChordAt(note.Time / score.BarSeconds + 0.01);
        // Over a C chord, 64 starts at 61 and goes down to 60. Time and length stay the tune's, so
        // both sound together, and the part's octave shifts the result only as far as it differs
        // from 4.
        int key = note.Key - 3;
        while (!chord.Tones.Any(t => (chord.Root + t - key) % 12 == 0)) key--;
        return note with { Key = key + 12 * (part.Octave - 4), Force = note.Force * 0.85 };
    })];

    List<Note> Comp(ScorePart part)
    {
        var notes = new List<Note>();
        int middle = 12 * (part.Octave + 1) + 7;
        int[]? hand = null;
        Chord? chord = null;
        foreach (var (sign, start, length) in Signs(part.Name))
        {
            var now = ChordAt(start);
            // The hand is laid anew only when the chord changes, and Voice gets the last hand's
            // played tones and bass to keep the movement small.
            if (now != chord)
            {
                hand = Harmony.Voice(now, part.Voices, middle, hand?[..part.Voices], chord?.Bass ?? 0);
                chord = now;
            }
            double force = sign.Contains('!') ? 0.9 : 0.7;
            // "x" strikes the whole hand, each tone 6 ms after the one below. A digit picks one
            // tone from the bottom, counted from 1, and may reach the extra tones that Voice adds
            // above; too high a digit gives the top one.
            if (sign[0] == 'x')
                for (int i = 0; i < part.Voices; i++) notes.Add(At(part, start, length, hand![i], force, i * 0.006));
            else
                notes.Add(At(part, start, length, hand![Math.Min(hand.Length, sign[0] - '0') - 1], force));
        }
        return notes;
    }

    List<Note> Bass(ScorePart part)
    {
        var notes = new List<Note>();
        foreach (var (sign, start, length) in Signs(part.Name))
        {
            var chord = ChordAt(start);
            // A to G#: low enough, and small loudspeakers still play it.
            int low = 12 * (part.Octave + 1), root = low + (chord.Bass + 3) % 12 - 3;
            // Counts up from the bass, not the root, and stays within an octave: for C/E the
            // fifth, G, lies 3 above E.
            int Above(int tone) => root + ((chord.Root + tone - chord.Bass) % 12 + 12) % 12;
            // Looks just past the note's end, where the next chord has begun. After the last bar
            // that is the first chord again.
            int next = low + (ChordAt(start + length + 0.001).Bass + 3) % 12 - 3;
            // "t" takes the chord's first tone from 2 to 5 steps, so a sus4 gives 5. "f" follows a
            // bent fifth, 6 in dim or 8 in aug, and is otherwise 7. Other signs lead to the next
            // bass note.
            int key = sign[0] switch
            {
                'r' => root,
                't' => Above(chord.Tones.First(t => t is > 1 and < 6)),
                'f' => Above(chord.Tones.FirstOrDefault(t => t is > 5 and < 9, 7)),
                'o' => root + 12,
                _ => Towards(next, root),
            };
            notes.Add(At(part, start, length, key + Octaves(sign), sign.Contains('!') ? 0.95 : 0.8));
        }
        return notes;
    }

    /// <summary>A scale note beside the next bass note, from the side the bass comes from.</summary>
    int Towards(int next, int from)
    {
        // From C up to G in C major it tries F#, which isn't in the scale, and lands on F. An
        // unchanged bass counts as coming from below.
        int step = from <= next ? -1 : 1;
        int key = next + step;
        var scale = score.Minor ? MinorScale : Major;
        while (!scale.Contains(((key - score.Key) % 12 + 12) % 12)) key += step;
        return key;
    }

    List<Note> Beat(ScorePart part)
    {
        var notes = new List<Note>();
        for (int bar = 0; bar < bars.Count; bar++)
        {
            if (Line(part.Name, bar) is not { } line) continue;
            string strokes = line.Replace(" ", "");
            // Spaces are only for the eye. Each remaining character takes an equal share of the
            // bar, rests too, so 16 of them make sixteenths of a bar.
            for (int i = 0; i < strokes.Length; i++)
            {
                if (strokes[i] is '.' or '-') continue;
                double force = strokes[i] switch { 'X' => 1, 'x' => 0.75, _ => 0.45 };
                notes.Add(At(part, bar + (double)i / strokes.Length, 0.1, 12 * (part.Octave + 1), force));
            }
        }
        return notes;
    }

    /// <summary>
    /// Chords are stored in order of start, so the last one begun is sounding. The small addition
    /// absorbs rounding in places such as thirds, and a piece that opens with "-" gets its first
    /// chord early.
    /// </summary>
    Chord ChordAt(double bar) => chords.LastOrDefault(c => c.Start <= bar % bars.Count + 1e-6, chords[0]).Chord;

    string? Line(string part, int bar)
    {
        var (section, at) = bars[bar];
        // A section with fewer lines than bars starts over: two lines in four bars play 1, 2, 1,
        // 2.
        return section.Lines.TryGetValue(part, out var lines) && lines.Count > 0 ? lines[at % lines.Count] : null;
    }

    /// <summary>The signs of a part with start and length in bars. A bar's signs share it evenly, those in brackets share one place.</summary>
    List<(string Sign, double Start, double Length)> Signs(string part, string? onlyWhere = null)
    {
        var found = new List<(string Sign, double Start, double Length)>();
        bool sounding = false;

        void Share(List<string> signs, double start, double length)
        {
            double each = length / signs.Count;
            for (int i = 0; i < signs.Count; i++)
            {
                string sign = signs[i];
                // Brackets may nest. "1 (2 3) -" puts 2 at 1/3 and 3 at 1/2, each 1/6 long, and
                // "-" then lengthens 3 to 1/2.
                if (sign[0] == '(') Share(Split(sign[1..^1]), start + i * each, each);
                else if (sign == "-") { if (sounding) found[^1] = found[^1] with { Length = found[^1].Length + each }; }
                else if (sign == ".") sounding = false;
                else
                {
                    found.Add((sign, start + i * each, each));
                    sounding = true;
                }
            }
        }

        // sounding lives on from bar to bar, so a "-" at the start of a bar holds the last note
        // over the bar line. A bar without a line ends it.
        for (int bar = 0; bar < bars.Count; bar++)
        {
            if (Line(part, bar) is { } line && (onlyWhere == null || Line(onlyWhere, bar) is { } also && also != "."))
                Share(Split(line), bar, 1);
            else sounding = false;
        }
        return found;
    }

    static List<string> Split(string text)
    {
        var signs = new List<string>();
        int depth = 0;
        string sign = "";
        // The added space closes the last sign. Spaces inside brackets don't split, so a group
        // stays one sign for Share to open.
        foreach (char c in text + " ")
        {
            depth += c == '(' ? 1 : c == ')' ? -1 : 0;
            if (c == ' ' && depth == 0)
            {
                if (sign != "") signs.Add(sign);
                sign = "";
            }
            else sign += c;
        }
        return signs;
    }

    /// <summary>Places a note as a player would: swung, a touch early or late, stronger on the beat.</summary>
    Note At(ScorePart part, double start, double length, int key, double force, double strum = 0)
    {
        // The tiny addition keeps a beat such as 2.9999999 from counting as the very end of beat
        // 2.
        double beat = start * score.Beats, inBeat = beat - Math.Floor(beat + 1e-6);
        // Only notes halfway through a beat swing: 0.3 moves them 0.15 beats later.
        if (Math.Abs(inBeat - 0.5) < 0.01) beat += score.Swing * 0.5;
        // The seed comes only from place, key and part name, so the same note gets the same seed
        // in each build. The order of the draws matters too: lateness first, then force.
        var chance = new Chance((uint)(start * 960) * 31 + (uint)key * 7 + (uint)part.Name.Sum(c => c));
        chance.Next();
        double late = chance.Sway() * 0.005 * part.Loose + strum;
        double stress = inBeat > 0.01 ? -0.06 : (int)(beat + 0.01) % score.Beats == 0 ? 0.07 : 0;
        double seconds = beat * 60 / score.Tempo + late;
        double played = Math.Clamp(force + stress + chance.Sway() * 0.05, 0.1, 1);
        // A first note played early would otherwise start before the piece.
        return new Note(Math.Max(0, seconds), length * score.BarSeconds * part.Hold, key, played);
    }
}
