/*
 * Computes two melodic voices directly from sines, sample by sample. Ocarina sums overtones over a
 * moving pitch and adds filtered noise as breath, while Piano bends the phase of one sine with
 * another. Both write a tape as long as the note plus a short release, though Piano also limits
 * the held time by its ring.
 */
namespace Pembra.Content;

/// <summary>The melody's own voices: a round flute for the home shelf and an electric piano for quiet scenes.</summary>
static class Solo
{
    /// <summary>A small clay flute: nearly pure, with breath, a scoop into the note and a late vibrato.</summary>
    public static Tape Ocarina(Tone tone)
    {
        const double release = 0.13;
        var tape = Tape.OfSeconds(tone.Length + release);
        var chance = new Chance(tone.Seed);
        var air = new Sieve();
        double turn = 0, level = 0, hertz = tone.Pitch, shake = chance.Next();
        int held = (int)(tone.Length * Tape.Rate);
        for (int i = 0; i < tape.Length; i++)
        {
            double time = (double)i / Tape.Rate;
            if (i % 16 == 0)
            {
                double vibrato = 15 * Math.Clamp((time - 0.2) / 0.35, 0, 1) * Math.Sin(2 * Math.PI * (5.1 * time + shake));
                // The note starts 45 cents flat and is about 17 flat after 0.022 s. Vibrato begins
                // at 0.2 s and is full at 0.55 s.
                hertz = tone.Pitch * Math.Pow(2, (vibrato - 45 * Math.Exp(-time / 0.022)) / 1200);
                air.Tune(hertz * 2, 1.6);
            }
            // All overtones use this summed phase, so they stay in tune with each other while the
            // pitch moves.
            turn += 2 * Math.PI * hertz / Tape.Rate;
            double sound = Math.Sin(turn) + 0.16 * Math.Sin(2 * turn) + (0.07 + 0.08 * tone.Force) * Math.Sin(3 * turn) + 0.025 * Math.Sin(4 * turn);
            double breath = air.Next(chance.Sway()).Band * (0.05 + 0.35 * Math.Exp(-time / 0.02));
            // Rises towards 1 with a time constant of about 900 samples, and after the hold falls
            // from wherever it stands with one of about 770.
            level += i < held ? 0.0011 * (1 - level) : -level * 0.0013;
            double end = Math.Min(1, (tape.Length - 1.0 - i) / 400);
            tape.Left[i] = tape.Right[i] = (float)((sound + breath) * level * end * tone.Force * 0.35);
        }
        return tape;
    }

    /// <summary>A tine that a second one bends: a soft electric piano with a small bell in its attack.</summary>
    public static Tape Piano(Tone tone)
    {
        // Higher notes ring shorter: 262 Hz gives 2.6 s, 1048 Hz about 1.5 s.
        double ring = Math.Clamp(2.6 * Math.Pow(262 / tone.Pitch, 0.4), 0.8, 4);
        const double release = 0.18;
        // A note held beyond its ring is cut there, where exp(-3) has left about a twentieth of
        // its loudness.
        var tape = Tape.OfSeconds(Math.Min(tone.Length, ring) + release);
        int held = (int)(tone.Length * Tape.Rate);
        double turn = 2 * Math.PI * tone.Pitch / Tape.Rate, let = 1;
        for (int i = 0; i < tape.Length; i++)
        {
            double time = (double)i / Tape.Rate, at = turn * i;
            double bend = (0.35 + 1.1 * tone.Force) * Math.Exp(-time / 0.45) + 0.15;
            // The tine sounds at 14 times the pitch, already 16800 Hz for a note of 1200. Higher
            // notes leave it out, as it would soon pass half of a common sample rate and fold
            // back.
            double tine = tone.Pitch < 1200 ? 0.35 * tone.Force * Math.Exp(-time / 0.05) * Math.Sin(14 * at) : 0;
            double sound = Math.Sin(at + bend * Math.Sin(at) * 0.8 + tine) + 0.25 * Math.Sin(at * 1.0015 + 1);
            // Once let go, the sound halves about every 1386 samples.
            if (i >= held) let *= 0.9995;
            double end = Math.Min(1, (tape.Length - 1.0 - i) / 300) * Math.Min(1, i / 40.0);
            double loud = 0.3 * tone.Force * Math.Exp(-3 * time / ring) * let * end;
            // The sides sway against each other, so the sound moves from left to right while their
            // sum stays even.
            double sweep = 0.12 * Math.Sin(2 * Math.PI * 4.4 * time);
            tape.Left[i] = (float)(sound * loud * (1 + sweep));
            tape.Right[i] = (float)(sound * loud * (1 - sweep));
        }
        return tape;
    }
}
