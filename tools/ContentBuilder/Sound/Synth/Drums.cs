/*
 * Builds each drum from one of a few generators: Skin for a falling sine with a click, Hiss for
 * filtered noise, Metal for cymbals, and Struck for block and triangle. The named drums mostly
 * just choose numbers, while Snare and Clap layer several tapes. Noise and start phases come from
 * a Chance seeded by the tone, so equal tones give equal tapes. A tone's Length is not used by the
 * generators here: the ring time decides how long a stroke lasts.
 */
namespace Pembra.Content;

/// <summary>The drum shelf. Pitch is ignored but for toms; the toys are small, so nothing rumbles.</summary>
static class Drums
{
    public static Tape Kick(Tone tone) => Skin(tone, 52, 150, 0.028, 0.26, 0.25, 3500);
    public static Tape SoftKick(Tone tone) => Skin(tone, 58, 60, 0.03, 0.2, 0.06, 1500);
    /// <summary>
    /// Pitch is held between 70 and 260 Hz, so a tone of 440 Hz plays at 260.
    /// </summary>
    public static Tape Tom(Tone tone) => Skin(tone, Math.Clamp(tone.Pitch, 70, 260), 60, 0.05, 0.34, 0.14, 1800);
    public static Tape Taiko(Tone tone) => Skin(tone, 68, 70, 0.06, 0.7, 0.3, 900);

    public static Tape Snare(Tone tone)
    {
        var body = Skin(tone, 186, 90, 0.015, 0.13, 0.1, 3000);
        var wires = Hiss(tone, 3400, 0.7, 0.17, 0.001);
        // The tape takes the longer layer: the body lasts 0.13 * 1.6 = 0.208 s, the wires 0.17 *
        // 1.5 + 0.001 = 0.256 s.
        var tape = new Tape(Math.Max(body.Length, wires.Length));
        tape.Add(body, 0, 0.6);
        tape.Add(wires, 0, 0.75);
        return tape;
    }

    public static Tape Hat(Tone tone) => Metal(tone, 7500, 0.045);
    public static Tape OpenHat(Tone tone) => Metal(tone, 6800, 0.26);
    public static Tape Shaker(Tone tone) => Hiss(tone, 6500, 1.2, 0.07, 0.018);
    public static Tape Brush(Tone tone) => Hiss(tone, 3000, 0.6, 0.12, 0.012);
    public static Tape Crash(Tone tone) => Metal(tone, 4200, 1.5);

    public static Tape Clap(Tone tone)
    {
        var tape = Tape.OfSeconds(0.26);
        // Four hands start 430 samples apart, three short and softer, the last long and at full
        // level. Each has its own seed, or the same noise would repeat and colour the sound like
        // an echo.
        for (int hand = 0; hand < 4; hand++)
            tape.Add(Hiss(tone with { Seed = tone.Seed + (uint)hand }, 1500, 1.4, hand < 3 ? 0.02 : 0.16, 0.0008), hand * 430, hand < 3 ? 0.7 : 1);
        return tape;
    }

    /// <summary>
    /// The tone's pitch is replaced, so a score cannot tune the block; its force and seed still
    /// count.
    /// </summary>
    public static Tape Block(Tone tone) =>
        Struck.Play(tone with { Pitch = 880 }, [new(1, 1, 0.08), new(1.51, 0.6, 0.05), new(2.7, 0.2, 0.03)], 0.5);
    public static Tape Triangle(Tone tone) =>
        Struck.Play(tone with { Pitch = 2480 }, [new(1, 0.4, 2), new(1.73, 1, 2.4), new(2.51, 0.6, 1.6), new(3.63, 0.4, 1)], 0.2);

    static Tape Skin(Tone tone, double pitch, double drop, double dropTime, double ring, double click, double clickPitch)
    {
        // At 1.6 times the ring the skin has sunk to exp(-7.2), below a thousandth, so little is
        // lost where the tape ends.
        var tape = Tape.OfSeconds(ring * 1.6);
        var chance = new Chance(tone.Seed);
        var beater = new Sieve();
        beater.Tune(clickPitch, 0.8);
        double turn = 0;
        for (int i = 0; i < tape.Length; i++)
        {
            double time = (double)i / Tape.Rate;
            // The phase is summed step by step because the pitch moves. A kick starts at 52 + 150
            // = 202 Hz and is down to about 107 Hz after 0.028 s.
            turn += 2 * Math.PI * (pitch + drop * Math.Exp(-time / dropTime)) / Tape.Rate;
            double skin = Math.Sin(turn) * Math.Exp(-time * 4.5 / ring);
            double stick = beater.Next(chance.Sway()).Band * click * Math.Exp(-time / 0.006) * (0.4 + tone.Force);
            // Ramps over the first 15 and last 500 samples bring both ends to zero, which avoids a
            // click.
            double end = Math.Min(1, (tape.Length - 1.0 - i) / 500) * Math.Min(1, i / 15.0);
            tape.Left[i] = tape.Right[i] = (float)(Math.Tanh(1.4 * (skin + stick)) * 0.7 * end * tone.Force);
        }
        return tape;
    }

    static Tape Hiss(Tone tone, double pitch, double width, double ring, double attack)
    {
        var tape = Tape.OfSeconds(ring * 1.5 + attack);
        var chance = new Chance(tone.Seed);
        Sieve left = default, right = default;
        // Tune has to come before Next: an untuned Sieve has zero coefficients and its band stays
        // silent.
        left.Tune(pitch, width);
        right.Tune(pitch * 1.03, width);
        for (int i = 0; i < tape.Length; i++)
        {
            double time = (double)i / Tape.Rate;
            double shape = time < attack ? time / attack : Math.Exp(-(time - attack) * 4.6 / ring);
            // Both sides share this noise and add half as much of their own, which gives width
            // without two unrelated sounds.
            double both = chance.Sway(), loud = 0.6 * shape * tone.Force * Math.Min(1, (tape.Length - 1.0 - i) / 100);
            tape.Left[i] = (float)(left.Next(both + 0.5 * chance.Sway()).Band * loud);
            tape.Right[i] = (float)(right.Next(both + 0.5 * chance.Sway()).Band * loud);
        }
        return tape;
    }

    /// <summary>Six clashing squares above a high pass, with noise: cymbals.</summary>
    static Tape Metal(Tone tone, double from, double ring)
    {
        ReadOnlySpan<double> clash = [317, 421, 563, 731, 877, 1123];
        var tape = Tape.OfSeconds(ring * 1.5);
        var chance = new Chance(tone.Seed);
        var plates = new Oscillator[clash.Length];
        // Random start phases keep the six squares from all jumping at the same moment.
        for (int i = 0; i < plates.Length; i++) plates[i] = new Oscillator(chance.Next());
        Sieve left = default, right = default;
        left.Tune(from, 0.9);
        right.Tune(from * 1.04, 0.9);
        for (int i = 0; i < tape.Length; i++)
        {
            double time = (double)i / Tape.Rate, ringing = 0;
            for (int p = 0; p < plates.Length; p++) ringing += plates[p].Pulse(clash[p] * 1.7, 0.5);
            // A fifth of the level dies six times faster than the rest and makes the stroke's
            // bright start.
            double shape = 0.8 * Math.Exp(-time * 5 / ring) + 0.2 * Math.Exp(-time * 30 / ring);
            double loud = 0.5 * shape * tone.Force * Math.Min(1, i / 20.0) * Math.Min(1, (tape.Length - 1.0 - i) / 300);
            tape.Left[i] = (float)(left.Next(ringing * 0.12 + chance.Sway() * 0.6).High * loud);
            tape.Right[i] = (float)(right.Next(ringing * 0.12 + chance.Sway() * 0.6).High * loud);
        }
        return tape;
    }
}
