using System.Runtime.CompilerServices;

namespace Pembra.Content;

/// <summary>Low, band and high pass in one; its pitch may move at any time.</summary>
struct Sieve
{
    double a1, a2, a3, damp, first, second;

    public void Tune(double hertz, double peak = 0.707)
    {
        double g = Math.Tan(Math.PI * Math.Clamp(hertz, 10, Tape.Rate * 0.45) / Tape.Rate);
        damp = 1 / peak;
        a1 = 1 / (1 + g * (g + damp));
        a2 = g * a1;
        a3 = g * a2;
    }

    /// <summary>The band has level 1 at its middle.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public (double Low, double Band, double High) Next(double input)
    {
        double lift = input - second;
        double band = a1 * first + a2 * lift;
        double low = second + a2 * first + a3 * lift;
        first = 2 * band - first;
        second = 2 * low - second;
        return (low, band * damp, input - damp * band - low);
    }
}
