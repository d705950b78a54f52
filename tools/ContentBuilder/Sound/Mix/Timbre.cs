namespace Pembra.Content;

/// <summary>Small effects on one instrument's own sound.</summary>
static class Timbre
{
    /// <summary>Two copies that drift in pitch, one to each side. The drift comes round with the loop.</summary>
    public static void Chorus(Tape tape, double amount, int runUp)
    {
        var dry = tape.Part(0, tape.Length);
        double loop = (double)(tape.Length - runUp) / Tape.Rate, turns = Math.Max(1, Math.Round(0.55 * loop)) / loop;
        for (int i = 1200; i < tape.Length; i++)
        {
            double drift = 2 * Math.PI * turns * (i - runUp) / Tape.Rate;
            tape.Left[i] = (float)((dry.Left[i] + amount * Read(dry.Left, i - 560 - 170 * Math.Sin(drift))) / (1 + amount * 0.5));
            tape.Right[i] = (float)((dry.Right[i] + amount * Read(dry.Right, i - 610 - 170 * Math.Cos(drift))) / (1 + amount * 0.5));
        }
    }

    /// <summary>Repeats that jump from side to side, in time with the music.</summary>
    public static void Echo(Tape tape, double amount, double seconds)
    {
        int step = (int)(seconds * Tape.Rate);
        double softLeft = 0, softRight = 0;
        var left = new float[tape.Length];
        var right = new float[tape.Length];
        for (int i = step; i < tape.Length; i++)
        {
            softLeft += 0.3 * ((tape.Left[i - step] + tape.Right[i - step]) * 0.5 + right[i - step] * 0.45 - softLeft);
            softRight += 0.3 * (left[i - step] * 0.7 - softRight);
            left[i] = (float)softLeft;
            right[i] = (float)softRight;
        }
        for (int i = 0; i < tape.Length; i++)
        {
            tape.Left[i] += (float)(left[i] * amount);
            tape.Right[i] += (float)(right[i] * amount);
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
