namespace Pembra.Content;

/// <summary>A chord: its root and bass as steps above C, and its tones above the root.</summary>
sealed record Chord(int Root, int Bass, int[] Tones);

/// <summary>Notes and chords by their names, and how a hand lays a chord.</summary>
static class Harmony
{
    static readonly Dictionary<string, int[]> Kinds = new()
    {
        [""] = [0, 4, 7],
        ["m"] = [0, 3, 7],
        ["7"] = [0, 4, 7, 10],
        ["maj7"] = [0, 4, 7, 11],
        ["m7"] = [0, 3, 7, 10],
        ["6"] = [0, 4, 7, 9],
        ["m6"] = [0, 3, 7, 9],
        ["sus4"] = [0, 5, 7],
        ["sus2"] = [0, 2, 7],
        ["7sus4"] = [0, 5, 7, 10],
        ["add9"] = [0, 2, 4, 7],
        ["madd9"] = [0, 2, 3, 7],
        ["9"] = [0, 4, 7, 10, 14],
        ["maj9"] = [0, 4, 7, 11, 14],
        ["m9"] = [0, 3, 7, 10, 14],
        ["dim"] = [0, 3, 6],
        ["dim7"] = [0, 3, 6, 9],
        ["m7b5"] = [0, 3, 6, 10],
        ["aug"] = [0, 4, 8],
        ["5"] = [0, 7, 12],
    };

    /// <summary>"F#" is 6.</summary>
    public static int Pitch(string name) => name is [>= 'A' and <= 'G', .. "" or "#" or "b"]
        ? ("C D EF G A B".IndexOf(name[0]) + name.Count('#') - name.Count('b') + 12) % 12
        : throw new FormatException($"expected a note from A to G, found \"{name}\"");

    public static double Hertz(int note) => 440 * Math.Pow(2, (note - 69) / 12.0);

    /// <summary>"G5" is 79; the octaves are those of the piano.</summary>
    public static int Note(string name) => Pitch(name[..^1]) + 12 * ((int)SoundScript.Number(name[^1..]) + 1);

    public static Chord Chord(string name)
    {
        string[] halves = name.Split('/');
        int root = halves[0].Length > 1 && halves[0][1] is '#' or 'b' ? 2 : 1;
        var tones = SoundScript.Find("kind of chord", halves[0][root..], Kinds);
        int low = Pitch(halves[0][..root]);
        return new Chord(low, halves.Length > 1 ? Pitch(halves[1]) : low, tones);
    }

    /// <summary>
    /// The chord's tones from below the middle upwards, starting where the hand moves least from the last chord.
    /// Parallel fifths and octaves against the bass are avoided when another position costs little.
    /// </summary>
    public static int[] Voice(Chord chord, int voices, int middle, int[]? last, int lastBass)
    {
        // The bass has the root: a small hand leaves it out of rich chords, then the fifth.
        var tones = chord.Tones.ToList();
        if (tones.Count > voices) tones.Remove(0);
        if (tones.Count > voices) tones.Remove(7);
        var ladder = Enumerable.Range(0, 9).SelectMany(octave => tones.Select(t => chord.Root + t % 12 + 12 * (octave + 1)))
            .Distinct().Order().ToArray();

        int[] best = [];
        double least = double.MaxValue;
        for (int from = 0; from + voices <= ladder.Length; from++)
        {
            var hand = ladder[from..(from + voices)];
            double cost = Math.Abs(hand.Average() - middle) * 0.5;
            if (last != null)
            {
                cost += hand.Zip(last, (a, b) => Math.Abs(a - b)).Sum();
                int moveBass = chord.Bass - lastBass, moveTop = hand[^1] - last[^1];
                int before = (last[^1] - lastBass + 120) % 12, after = (hand[^1] - chord.Bass + 120) % 12;
                if (before == after && after is 0 or 7 && moveBass != 0 && moveTop != 0) cost += 3;
            }
            if (cost < least)
            {
                least = cost;
                best = hand;
            }
        }
        int start = Array.IndexOf(ladder, best[0]);
        return ladder[start..Math.Min(ladder.Length, start + voices + 5)];
    }
}
