/*
 * Turns a tape into its reverberation alone, as a new tape of the same length. Each side is
 * delayed, rid of its bass and blurred, then fed into eight delay lines that also receive each
 * other's output. Lines, filters and positions live in the object, so a second call to Answer
 * starts with the first one's tail still ringing.
 */
namespace Pembra.Content;

/// <summary>A bright wooden room: eight echoes that feed each other, duller at each turn.</summary>
sealed class Room
{
    static readonly int[] Lengths = [1433, 1601, 1867, 2053, 2251, 2399, 2617, 2797];

    readonly float[][] lines = [.. Lengths.Select(n => new float[n])];
    readonly float[][] spread = [new float[229], new float[379], new float[241], new float[397]];
    readonly int[] places = new int[8], spots = new int[4];
    readonly double[] keeps, soft = new double[8];
    readonly double dull;
    Sieve lowLeft, lowRight;

    public Room(double seconds, double dull = 0.35)
    {
        // A sound passes a line of n samples seconds * Rate / n times in the given time, so these
        // gains together leave 10^-3 of it, 60 dB less, whatever the line's length.
        keeps = [.. Lengths.Select(n => Math.Pow(10, -3.0 * n / Tape.Rate / seconds))];
        this.dull = dull;
        lowLeft.Tune(220);
        lowRight.Tune(220);
    }

    /// <summary>Only the room's answer, without the sound itself.</summary>
    public Tape Answer(Tape tape)
    {
        var answer = new Tape(tape.Length);
        Span<double> heard = stackalloc double[8];
        const int delay = 620;
        for (int i = 0; i < tape.Length; i++)
        {
            double left = i < delay ? 0 : tape.Left[i - delay], right = i < delay ? 0 : tape.Right[i - delay];
            left = Blur(1, Blur(0, lowLeft.Next(left).High));
            right = Blur(3, Blur(2, lowRight.Next(right).High));

            double sum = 0;
            for (int n = 0; n < 8; n++)
            {
                soft[n] += (1 - dull) * (lines[n][places[n]] * keeps[n] - soft[n]);
                heard[n] = soft[n];
                sum += soft[n];
            }
            answer.Left[i] = (float)((heard[0] - heard[2] + heard[4] - heard[6]) * 0.5);
            answer.Right[i] = (float)((heard[1] - heard[3] + heard[5] - heard[7]) * 0.5);
            for (int n = 0; n < 8; n++)
            {
                // Taking a quarter of the sum from each of eight values keeps their total energy,
                // so only keeps and dull make the echoes fade.
                lines[n][places[n]] = (float)(heard[n] - sum / 4 + (n % 2 == 0 ? left : right));
                if (++places[n] == lines[n].Length) places[n] = 0;
            }
        }
        return answer;
    }

    /// <summary>
    /// Spreads a click over time but passes all pitches equally loud: 1 comes out as 0.6, then
    /// 0.64, then -0.384, one line length apart. Both 0.6 must stay equal for that.
    /// </summary>
    double Blur(int n, double input)
    {
        var line = spread[n];
        double old = line[spots[n]], now = input - 0.6 * old;
        line[spots[n]] = (float)now;
        if (++spots[n] == line.Length) spots[n] = 0;
        return old + 0.6 * now;
    }
}
