namespace Pembra.Content;

/// <summary>Small effects on one instrument's own sound.</summary>
static class Timbre
{
    /// <summary>Two copies that drift in pitch, one to each side. The drift comes round with the loop.</summary>
    public static void Chorus(Tape tape, double amount, int runUp)
    {
        double loop = (double)(tape.Length - runUp) / Tape.Rate, turns = Math.Max(1, Math.Round(0.55 * loop)) / loop;
        double turn = 2 * Math.PI * turns / Tape.Rate;
        Complex drift = Complex.FromPolarCoordinates(170, turn * (tape.Length - 1 - runUp)), step = Complex.FromPolarCoordinates(1, -turn);
        double share = 1 / (1 + amount * 0.5);

        // From the end, so that the earlier samples are still dry when they are read.
        for (int i = tape.Length - 1; i >= 1200; i--, drift *= step)
        {
            tape.Left[i] = (float)((tape.Left[i] + amount * Read(tape.Left, i - 560 - drift.Imaginary)) * share);
            tape.Right[i] = (float)((tape.Right[i] + amount * Read(tape.Right, i - 610 - drift.Real)) * share);
        }
    }

    /// <summary>Repeats that jump from side to side, in time with the music.</summary>
    public static void Echo(Tape tape, double amount, double seconds)
    {
        int step = (int)(seconds * Tape.Rate);
        double softLeft = 0, softRight = 0;
        var line = new (float Dry, float Left, float Right)[step];
        for (int i = 0, at = 0; i < tape.Length; i++, at = at + 1 == step ? 0 : at + 1)
        {
            softLeft += 0.3 * (line[at].Dry + line[at].Right * 0.45 - softLeft);
            softRight += 0.3 * (line[at].Left * 0.7 - softRight);
            line[at] = ((tape.Left[i] + tape.Right[i]) * 0.5f, (float)softLeft, (float)softRight);
            tape.Left[i] += (float)(softLeft * amount);
            tape.Right[i] += (float)(softRight * amount);
        }
    }

    /// <summary>Rounds the peaks off by about so many decibels, which gives a short blow the body to be loud.</summary>
    public static void Drive(Tape tape, double decibels)
    {
        float gain = (float)Tape.Gain(decibels) / tape.Left.Concat(tape.Right).Max(MathF.Abs);
        for (int i = 0; i < tape.Length; i++)
        {
            tape.Left[i] = MathF.Tanh(tape.Left[i] * gain);
            tape.Right[i] = MathF.Tanh(tape.Right[i] * gain);
        }
    }

    /// <summary>Takes away what lies below a pitch, so that parts leave the bass its place.</summary>
    public static void CutBelow(Tape tape, double hertz)
    {
        Sieve left = default, right = default;
        left.Tune(hertz);
        right.Tune(hertz);
        for (int i = 0; i < tape.Length; i++)
        {
            tape.Left[i] = (float)left.Next(tape.Left[i]).High;
            tape.Right[i] = (float)right.Next(tape.Right[i]).High;
        }
    }

    static double Read(float[] line, double at)
    {
        int whole = (int)at;
        double rest = at - whole;
        return line[whole] * (1 - rest) + line[whole + 1] * rest;
    }
}
