namespace Pembra.Content;

/// <summary>A stretch of stereo sound, 44,100 samples a second.</summary>
sealed class Tape(int length)
{
    public const int Rate = 44100;

    public readonly float[] Left = new float[length];
    public readonly float[] Right = new float[length];

    public int Length => Left.Length;
    public double Seconds => (double)Length / Rate;

    public static Tape OfSeconds(double seconds) => new((int)Math.Ceiling(seconds * Rate));
    public static double Gain(double decibels) => Math.Pow(10, decibels / 20);
    public static double Decibels(double gain) => 20 * Math.Log10(Math.Max(gain, 1e-9));

    /// <summary>Adds another tape from a sample on. In a loop, what passes the end goes on at the start.</summary>
    public void Add(Tape other, int at, double gain = 1, double pan = 0, bool loop = false)
    {
        // Equaliser keeps the middle at full level; a stereo source is never folded to one side.
        float left = (float)(gain * Math.Min(1, 1 - pan)), right = (float)(gain * Math.Min(1, 1 + pan));
        for (int i = 0, to = at; i < other.Length; i++, to++)
        {
            if (to >= Length)
            {
                if (!loop) return;
                to %= Length;
            }
            if (to < 0) continue;
            Left[to] += other.Left[i] * left;
            Right[to] += other.Right[i] * right;
        }
    }

    public void Scale(double gain)
    {
        for (int i = 0; i < Length; i++)
        {
            Left[i] *= (float)gain;
            Right[i] *= (float)gain;
        }
    }

    public double Peak()
    {
        float peak = 0;
        for (int i = 0; i < Length; i++)
            peak = Math.Max(peak, Math.Max(Math.Abs(Left[i]), Math.Abs(Right[i])));
        return peak;
    }

    public Tape Part(int from, int length)
    {
        var part = new Tape(length);
        Array.Copy(Left, from, part.Left, 0, length);
        Array.Copy(Right, from, part.Right, 0, length);
        return part;
    }

    /// <summary>The loop with its own last seconds before it, so that an effect starts as it will go on.</summary>
    public Tape WithRunUp(int runUp)
    {
        var longer = new Tape(Length + runUp);
        for (int i = 0; i < longer.Length; i++)
        {
            int from = ((i - runUp) % Length + Length) % Length;
            longer.Left[i] = Left[from];
            longer.Right[i] = Right[from];
        }
        return longer;
    }
}
