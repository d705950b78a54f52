/*
 * Builds a call sample by sample. Call lays the syllables one after another on a tape and picks
 * the vowels each glides between; Sing makes one syllable by sending a buzzing source and some
 * breath through three filters tuned to the vowel. All chance comes from the seed that is passed
 * in, and Call draws a new seed from it for each syllable.
 */
namespace Pembra.Content;

/// <summary>One syllable of a call: start, peak and end against the middle pitch (-1 to 1), length and pause in seconds.</summary>
readonly record struct Syllable(double From, double Top, double To, double Length, double Pause);

/// <summary>
/// How a kind of monster sounds: middle pitch in hertz at size 1, how far it sings up and down, how fast, and the makings of its
/// throat: breath, growl, wobble, and how metallic or bubbly it is, each from 0 to 1.
/// </summary>
sealed record Throat(string Name, double Pitch, double Range, double Pace, string Vowels)
{
    public double Breath { get; init; }
    public double Growl { get; init; }
    public double Wobble { get; init; }
    public double Metal { get; init; }
    public double Bubble { get; init; }
}

/// <summary>Monsters speak without words: a small throat that sings vowels.</summary>
static class Singer
{
    /// <summary>
    /// The three resonances of each vowel in hertz, before size shifts them. A throat's vowels must
    /// all be keys here; Voices checks that when it reads them.
    /// </summary>
    static readonly Dictionary<char, double[]> Mouths = new()
    {
        ['a'] = [850, 1300, 2800],
        ['e'] = [500, 1900, 2700],
        ['i'] = [320, 2400, 3200],
        ['o'] = [480, 900, 2600],
        ['u'] = [340, 750, 2400],
    };

    public static Tape Call(Throat throat, IReadOnlyList<Syllable> call, double size, uint seed)
    {
        var chance = new Chance(seed);
        // Bigger monsters call more slowly: size 2 divides the pace by about 1.23.
        double pace = throat.Pace / Math.Pow(size, 0.3), lift = 1 + 0.06 * chance.Sway();
        double seconds = call.Sum(s => s.Length + s.Pause) / pace;
        var tape = Tape.OfSeconds(seconds + 0.05);
        int vowel = (int)(chance.Next() * throat.Vowels.Length), at = 0;
        foreach (var syllable in call)
        {
            // Each syllable ends on the vowel that the next one starts with: "ae" gives a to e,
            // then e to a.
            char open = throat.Vowels[vowel++ % throat.Vowels.Length], close = throat.Vowels[vowel % throat.Vowels.Length];
            tape.Add(Sing(throat, syllable, size, lift, syllable.Length / pace, Mouths[open], Mouths[close], (uint)(chance.Next() * 1e6)), at);
            at += (int)((syllable.Length + syllable.Pause) / pace * Tape.Rate);
        }
        return tape;
    }

    static Tape Sing(Throat throat, Syllable syllable, double size, double lift, double seconds, double[] open, double[] close, uint seed)
    {
        var tape = Tape.OfSeconds(seconds);
        var chance = new Chance(seed);
        var cords = new Oscillator(0);
        // A Sieve is a struct that remembers past samples, so it is tuned and advanced in place; a
        // copy would drift apart from it.
        var mouth = new Sieve[3];
        var air = new Sieve();
        // Pitch falls faster with size than the resonances do: size 2 divides it by about 1.74,
        // them by about 1.27.
        double middle = throat.Pitch * lift / Math.Pow(size, 0.8), body = 1.25 / Math.Pow(size, 0.35);
        double hertz = middle, jitter = 0, ring = 0, turn = 0;
        for (int i = 0; i < tape.Length; i++)
        {
            double part = (double)i / tape.Length, time = (double)i / Tape.Rate;
            // Pitch and filters are worked out only at each 16th sample, to save time. Sample 0 is
            // among them, so the filters are tuned before their first use.
            if (i % 16 == 0)
            {
                double curve = part < 0.4
                    ? syllable.From + (syllable.Top - syllable.From) * Smooth(part / 0.4)
                    : syllable.Top + (syllable.To - syllable.Top) * Smooth((part - 0.4) / 0.6);
                jitter += 0.1 * (chance.Sway() * (0.15 + throat.Growl) - jitter);
                double wobble = throat.Wobble * 0.9 * Math.Sin(2 * Math.PI * 9 * time)
                    + throat.Bubble * 3 * Math.Abs(Math.Sin(2 * Math.PI * 11 * time));
                // Everything in the bracket is in semitones: a curve of 1 with a range of 12
                // doubles the pitch.
                hertz = middle * Math.Pow(2, (curve * throat.Range + wobble + jitter) / 12);
                // No resonance sinks below 0.9, 1.9 or 2.9 times the pitch, so a high voice isn't
                // filtered away.
                for (int f = 0; f < 3; f++)
                    mouth[f].Tune(Math.Max(hertz * (f + 0.9), (open[f] + (close[f] - open[f]) * Smooth(part)) * body), 5 + 2 * f);
                air.Tune(Math.Max(2500, hertz * 3) * body, 0.9);
            }
            // Phase is summed up step by step, so a change of pitch makes no jump in the wave.
            turn += 2 * Math.PI * hertz / Tape.Rate;
            double voice = 0.6 * cords.Pulse(hertz, 0.3) + 0.4 * Math.Sin(turn);
            voice *= 1 + throat.Growl * 0.8 * Math.Sin(turn / 2 + 0.3 * chance.Sway());
            // 2.76 is no whole multiple of the pitch, which makes the partial ring like metal.
            ring += 2 * Math.PI * hertz * 2.76 / Tape.Rate;
            voice += throat.Metal * (Math.Sin(ring) * 0.9 - 0.3 * voice);
            // A puff of extra breath opens the syllable and has dropped to about a third after 12
            // ms.
            double breath = chance.Sway() * (throat.Breath + 0.25 * Math.Exp(-time / 0.012));
            double source = voice * (1 - 0.6 * throat.Breath) + breath * 0.5;
            double sound = 0.12 * Math.Sin(turn) * (1 - throat.Breath) + 0.1 * air.Next(breath).Band;
            for (int f = 0; f < 3; f++) sound += mouth[f].Next(source).Band * (f == 0 ? 1 : f == 1 ? 0.9 : 0.5);
            // Fades in over 18 ms and out over the last 45 percent, so that syllables start and
            // end without a click.
            double shape = Math.Min(1, time / 0.018) * Math.Pow(Math.Clamp((1 - part) / 0.45, 0, 1), 0.8);
            tape.Left[i] = tape.Right[i] = (float)(0.5 * Math.Tanh(sound) * shape);
        }
        return tape;
    }

    static double Smooth(double x) => x * x * (3 - 2 * x);
}
