namespace Pembra.Content;

/// <summary>One overtone of a struck body: its pitch and level against the first, and its ringing in seconds at 440 Hz.</summary>
readonly record struct Overtone(double Ratio, double Level, double Ring);

/// <summary>Bars, tines and bells: a few pure tones that die away, and the knock of the mallet.</summary>
static class Struck
{
    public static readonly Overtone[] Marimba = [new(1, 1, 0.75), new(3.98, 0.22, 0.18), new(9.6, 0.06, 0.07)];
    public static readonly Overtone[] Kalimba = [new(1, 1, 1.3), new(2.01, 0.1, 0.6), new(5.42, 0.13, 0.16), new(8.1, 0.04, 0.08)];
    public static readonly Overtone[] Glockenspiel = [new(1, 1, 1.5), new(1.002, 0.3, 1.7), new(2.76, 0.28, 0.5), new(5.4, 0.12, 0.2)];
    public static readonly Overtone[] MusicBox = [new(1, 1, 1.6), new(2.003, 0.24, 0.9), new(3.01, 0.1, 0.5), new(6.2, 0.09, 0.14)];
    public static readonly Overtone[] Bell =
    [
        new(0.5, 0.25, 4), new(1, 1, 3), new(1.003, 0.5, 3.2), new(1.19, 0.3, 2), new(1.5, 0.2, 1.8),
        new(2, 0.5, 1.6), new(2.52, 0.2, 0.9), new(3.01, 0.2, 0.7), new(4.1, 0.12, 0.4),
    ];

    public static Tape Play(Tone tone, Overtone[] partials, double knock)
    {
        double slower = Math.Clamp(Math.Pow(440 / tone.Pitch, 0.6), 0.35, 2.2);
        double longest = partials.Max(p => p.Ring) * slower;
        var tape = Tape.OfSeconds(Math.Min(longest, 5) + 0.02);
        var chance = new Chance(tone.Seed);

        foreach (var partial in partials)
        {
            double pitch = tone.Pitch * partial.Ratio;
            if (pitch > Tape.Rate * 0.4) continue;
            // A harder stroke brings out the overtones; each stroke lands a little elsewhere on the bar.
            double level = partial.Level * (partial.Ratio > 1.5 ? (0.4 + 0.9 * tone.Force) * (1 + 0.25 * chance.Sway()) : 1);
            double fall = Math.Pow(10, -3 / (partial.Ring * slower * Tape.Rate));
            double turn = 2 * Math.PI * pitch / Tape.Rate;
            double keep = 2 * fall * Math.Cos(turn), drop = fall * fall;
            double now = 0, before = -level * Math.Sin(turn) / fall;
            for (int i = 0; i < tape.Length; i++)
            {
                tape.Left[i] += (float)now;
                (now, before) = (keep * now - drop * before, now);
            }
        }

        var mallet = new Sieve();
        mallet.Tune(Math.Min(tone.Pitch * 2.5 + 500, 5000), 0.9);
        int touch = Math.Min(tape.Length, Tape.Rate / 40), fadeFrom = tape.Length - 400;
        for (int i = 0; i < tape.Length; i++)
        {
            double sound = tape.Left[i];
            if (i < touch) sound += mallet.Next(chance.Sway()).Band * knock * tone.Force * Math.Exp(-i / 180.0) * Math.Min(1, i / 12.0);
            if (i > fadeFrom) sound *= (tape.Length - 1 - i) / 400.0;
            tape.Left[i] = tape.Right[i] = (float)(sound * tone.Force);
        }
        return tape;
    }
}
