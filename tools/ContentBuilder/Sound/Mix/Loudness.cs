namespace Pembra.Content;

/// <summary>Loudness as ears weigh it (ITU-R BS.1770), in LUFS.</summary>
static class Loudness
{
    const int Step = Tape.Rate / 10;

    /// <summary>Of the whole piece; pauses don't count.</summary>
    public static double Whole(Tape tape)
    {
        var blocks = Blocks(tape);
        double Mean(double above)
        {
            var loud = blocks.Where(b => Scale(b) > above).ToList();
            return loud.Count == 0 ? 0 : loud.Average();
        }
        return Scale(Mean(Scale(Mean(-70)) - 10));
    }

    /// <summary>Of the loudest 0.4 seconds; right for short sounds.</summary>
    public static double Loudest(Tape tape) => Scale(Blocks(tape).Max());

    static double Scale(double power) => -0.691 + 10 * Math.Log10(power + 1e-12);

    static List<double> Blocks(Tape tape)
    {
        var steps = new double[tape.Length / Step + 4];
        Weigh(tape, steps);
        var blocks = new List<double>();
        for (int i = 0; i + 4 <= steps.Length; i++)
            blocks.Add((steps[i] + steps[i + 1] + steps[i + 2] + steps[i + 3]) / (4 * Step));
        return blocks;
    }

    // Both sides in one loop: each filter waits for its last result, and meanwhile the other can work.
    static void Weigh(Tape tape, double[] steps)
    {
        Tilt headLeft = Tilt.Shelf(1500, 4), headRight = headLeft;
        Sieve deepLeft = default, deepRight = default;
        deepLeft.Tune(38, 0.5);
        deepRight.Tune(38, 0.5);
        for (int start = 0; start < tape.Length; start += Step)
        {
            double power = 0;
            for (int i = start; i < Math.Min(start + Step, tape.Length); i++)
            {
                double left = deepLeft.Next(headLeft.Next(tape.Left[i])).High, right = deepRight.Next(headRight.Next(tape.Right[i])).High;
                power += left * left + right * right;
            }
            steps[start / Step] = power;
        }
    }
}
