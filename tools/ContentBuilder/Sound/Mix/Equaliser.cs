namespace Pembra.Content;

/// <summary>Brings the mix's colour, bass to treble, nearer to one that a laptop's small speakers can play.</summary>
static class Equaliser
{
    static readonly double[] Bands = [60, 120, 240, 480, 960, 1920, 3840, 7680];
    static readonly double[] Wanted = [-10, -5, -2.5, -2, -3, -5, -7.5, -11];   // decibels in each octave

    /// <summary>Corrects part of the difference, and never by more than 8 dB: the arrangement keeps its character.</summary>
    public static void Correct(Tape tape)
    {
        var now = Measure(tape);
        double middle = now.Zip(Wanted, (has, wanted) => has - wanted).Skip(1).Average();
        for (int band = 0; band < Bands.Length; band++)
        {
            double change = Math.Clamp((Wanted[band] + middle - now[band]) * 0.8, -8, 8);
            if (Math.Abs(change) < 0.4) continue;
            Tilt left = Tilt.Bell(Bands[band], 1.2, change), right = left;
            for (int i = 0; i < tape.Length; i++)
            {
                tape.Left[i] = (float)left.Next(tape.Left[i]);
                tape.Right[i] = (float)right.Next(tape.Right[i]);
            }
        }
    }

    static double[] Measure(Tape tape) =>
    [.. Bands.Select(hertz =>
    {
        Sieve left = default, right = default;
        left.Tune(hertz, 1.4);
        right.Tune(hertz, 1.4);
        double power = 0;
        for (int i = 0; i < tape.Length; i++)
        {
            double l = left.Next(tape.Left[i]).Band, r = right.Next(tape.Right[i]).Band;
            power += l * l + r * r;
        }
        return 10 * Math.Log10(power / tape.Length + 1e-12);
    })];
}
