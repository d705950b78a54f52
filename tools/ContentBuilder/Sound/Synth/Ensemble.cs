/*
 * Renders held notes by summing detuned oscillators, filtering the sum per side and shaping it
 * with an envelope. Play does all the work, and the EnsembleKind presets only give it numbers. For
 * each sample the sound runs through the oscillators, the low pass, the optional throat and the
 * optional deep sine, then takes its loudness. Pitch and filter move only on every sixteenth
 * sample. All random values come from the tone's seed, so the order in which they are drawn is
 * part of the sound.
 */
namespace Pembra.Content;

/// <summary>
/// A held sound made of several slightly different saws. Cut is how far the filter stands open, as a multiple of the pitch;
/// Open is what the attack adds to it, for Close seconds. Throat, if given, are the vowel's resonances in hertz.
/// </summary>
sealed record EnsembleKind(int Saws, double Detune, double Attack, double Release, double Cut, double Open, double Close)
{
    public double Fade { get; init; }          // seconds to fall to silence while held; 0 stays
    public double Vibrato { get; init; } = 8;  // cents
    public double Square { get; init; }        // 0 saw, 1 square
    public double Below { get; init; }         // an octave below, pure
    public double[]? Throat { get; init; }
}

/// <summary>Strings, brass, pads, choir and synthesiser leads.</summary>
static class Ensemble
{
    public static readonly EnsembleKind Strings = new(6, 11, 0.09, 0.28, 5, 2, 0.2) { Vibrato = 9 };
    public static readonly EnsembleKind Spiccato = new(5, 9, 0.012, 0.12, 3.5, 5, 0.08) { Fade = 0.32, Vibrato = 0 };
    public static readonly EnsembleKind Pad = new(6, 14, 0.35, 0.8, 2.2, 1.2, 0.8) { Vibrato = 4, Below = 0.25 };
    public static readonly EnsembleKind Brass = new(3, 7, 0.035, 0.12, 3, 5, 0.16) { Vibrato = 10 };
    public static readonly EnsembleKind Lead = new(3, 8, 0.012, 0.1, 5, 4, 0.15) { Vibrato = 13, Square = 0.6 };
    public static readonly EnsembleKind RoundBass = new(1, 0, 0.006, 0.06, 2.2, 6, 0.09) { Fade = 1.6, Vibrato = 0, Square = 0.5, Below = 0.9 };
    public static readonly EnsembleKind GrowlBass = new(3, 9, 0.005, 0.05, 4, 10, 0.07) { Fade = 1.2, Vibrato = 0, Below = 0.8 };
    public static readonly EnsembleKind Choir = new(6, 16, 0.16, 0.45, 12, 0, 0.1) { Vibrato = 16, Throat = [620, 1050, 2700] };

    public static Tape Play(Tone tone, EnsembleKind kind)
    {
        var tape = Tape.OfSeconds(tone.Length + kind.Release + 0.01);
        var chance = new Chance(tone.Seed);
        var saws = new Oscillator[kind.Saws];
        var bend = new double[kind.Saws];
        for (int i = 0; i < saws.Length; i++)
        {
            saws[i] = new Oscillator(chance.Next());
            // Spreads the saws evenly from -1 to 1, so three stand at -1, 0 and 1. A single saw
            // stays in the middle, as the formula would divide by zero.
            double place = saws.Length == 1 ? 0 : 2.0 * i / (saws.Length - 1) - 1;
            // Detune is in cents, 1200 to the octave, and each saw strays by up to one cent more.
            bend[i] = Math.Pow(2, (place * kind.Detune + chance.Sway()) / 1200);
        }

        Sieve left = default, right = default;
        // Two filters for each resonance: even places serve the left side, odd ones the right.
        // Without a throat the array is empty and the stage is skipped.
        var throat = new Sieve[(kind.Throat?.Length ?? 0) * 2];
        for (int i = 0; i < throat.Length; i++) throat[i].Tune(kind.Throat![i / 2], 5 + i);

        // Saws with unrelated phases add up by power, so dividing by the root of their number
        // keeps the level about even: six saws get 0.41 each.
        double pitch = tone.Pitch, shake = chance.Next() * 6, below = 0, share = 1 / Math.Sqrt(saws.Length);
        int held = (int)(tone.Length * Tape.Rate);
        // The level nears 1 along a curve and has reached about 0.89 after Attack seconds.
        double level = 0, up = 1 - Math.Exp(-1 / (kind.Attack * 0.45 * Tape.Rate));
        // After Release seconds exp(-5), under one hundredth, is left of the level.
        double down = Math.Exp(-5 / (kind.Release * Tape.Rate));
        // Strength falls to a tenth after Fade seconds and to a thousandth after three times as
        // long. It goes on falling during the release.
        double wane = kind.Fade > 0 ? Math.Pow(10, -3 / (kind.Fade * 3 * Tape.Rate)) : 1, strength = 1;

        for (int i = 0; i < tape.Length; i++)
        {
            // Powers and tangents are costly, so they are renewed every 16 samples. The first
            // pass, at i = 0, also tunes both filters before they are used.
            if (i % 16 == 0)
            {
                double time = (double)i / Tape.Rate;
                // Vibrato sets in after 0.18 s and is full at 0.58 s, so short notes stay
                // straight.
                double depth = kind.Vibrato * Math.Clamp((time - 0.18) / 0.4, 0, 1);
                pitch = tone.Pitch * Math.Pow(2, depth * Math.Sin(2 * Math.PI * 5.3 * time + shake) / 1200);
                // Strings at 440 Hz and force 0.5 open at 440 * 7 * 0.85 = 2618 Hz and settle
                // towards 1870 Hz; louder notes are brighter.
                double cut = tone.Pitch * (kind.Cut + kind.Open * Math.Exp(-time / kind.Close)) * (0.55 + 0.6 * tone.Force);
                cut = Math.Clamp(cut, 250, 9000);
                left.Tune(cut, 0.8);
                right.Tune(cut, 0.8);
            }
            double l = 0, r = 0;
            for (int s = 0; s < saws.Length; s++)
            {
                double hertz = pitch * bend[s];
                double sound = kind.Square > 0 ? saws[s].Pulse(hertz, 0.5 - 0.12 * (1 - kind.Square)) * 0.7 : saws[s].Saw(hertz);
                bool alone = saws.Length == 1;
                // Even saws lean left and odd ones right, each with 0.35 on the other side; a lone
                // saw is equal on both.
                l += sound * (alone || s % 2 == 0 ? 1 : 0.35);
                r += sound * (alone || s % 2 == 1 ? 1 : 0.35);
            }
            l = left.Next(l * share).Low;
            r = right.Next(r * share).Low;
            if (throat.Length > 0)
            {
                double mouthL = l * 0.12, mouthR = r * 0.12;
                for (int f = 0; f < throat.Length; f += 2)
                {
                    double loud = 1.0 / (1 + f);
                    mouthL += throat[f].Next(l).Band * loud;
                    mouthR += throat[f + 1].Next(r).Band * loud;
                }
                l = mouthL * 1.6;
                r = mouthR * 1.6;
            }
            if (kind.Below > 0)
            {
                // Basses get their weight at the pitch itself, pads an octave below it.
                below += 2 * Math.PI * pitch * (saws.Length > 4 ? 0.5 : 1) / Tape.Rate;
                double deep = Math.Sin(below) * kind.Below;
                l += deep;
                r += deep;
            }
            // The release starts from the level reached so far, so a note shorter than its attack
            // ends without a jump.
            level = i < held ? level + up * (1 - level) : level * down;
            strength *= wane;
            double end = Math.Min(1, (tape.Length - 1.0 - i) / 200);
            double loudness = 0.3 * level * strength * tone.Force * end;
            tape.Left[i] = (float)(l * loudness);
            tape.Right[i] = (float)(r * loudness);
        }
        return tape;
    }
}
