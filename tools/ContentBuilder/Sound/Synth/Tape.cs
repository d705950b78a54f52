namespace Pembra.Content;

/// <summary>A stretch of stereo sound, 44,100 samples a second.</summary>
sealed class Tape(int length)
{
    public const int Rate = 44100;

    public readonly float[] Left = new float[length];
    public readonly float[] Right = new float[length];

    public int Length => Left.Length;

    public static Tape OfSeconds(double seconds) => new((int)Math.Ceiling(seconds * Rate));
    public static double Gain(double decibels) => Math.Pow(10, decibels / 20);

    /// <summary>Adds another tape from a sample on; what lies before the start or beyond the end is lost.</summary>
    public void Add(Tape other, int at, double gain = 1, double pan = 0)
    {
        // Equaliser keeps the middle at full level; a stereo source is never folded to one side.
        float left = (float)(gain * Math.Min(1, 1 - pan)), right = (float)(gain * Math.Min(1, 1 + pan));
        int from = Math.Max(0, -at), to = Math.Max(0, at), count = Math.Min(other.Length - from, Length - to);
        if (count <= 0) return;
        Add(Left.AsSpan(to, count), other.Left.AsSpan(from, count), left);
        Add(Right.AsSpan(to, count), other.Right.AsSpan(from, count), right);
    }

    public void Clear()
    {
        Array.Clear(Left);
        Array.Clear(Right);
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
        for (int at = runUp; at > -Length; at -= Length) longer.Add(this, at);
        return longer;
    }

    static void Add(Span<float> sum, ReadOnlySpan<float> more, float gain)
    {
        int i = 0;
        for (; i + Vector<float>.Count <= sum.Length; i += Vector<float>.Count)
            (new Vector<float>(sum[i..]) + new Vector<float>(more[i..]) * gain).CopyTo(sum[i..]);
        for (; i < sum.Length; i++) sum[i] += more[i] * gain;
    }
}
