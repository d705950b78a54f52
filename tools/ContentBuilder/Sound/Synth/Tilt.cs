/*
 * Runs sound through a second-order recursive filter. Bell and Shelf work out the coefficients,
 * already divided by a0, and Next puts one sample through them. The struct itself holds the last
 * two inputs and outputs, so each channel needs its own Tilt, and Next must be called on the
 * stored variable, since a copy would keep the memory to itself.
 */
using System.Runtime.CompilerServices;

namespace Pembra.Content;

/// <summary>Lifts or lowers one region of the spectrum, or everything above a pitch.</summary>
struct Tilt
{
    double b0, b1, b2, a1, a2, x1, x2, y1, y2;

    public static Tilt Bell(double hertz, double width, double decibels)
    {
        // The square root of the wanted gain, because it counts once above and once below the
        // fraction: 6 dB gives about 1.41 here and 2.0 at the centre.
        double amount = Math.Pow(10, decibels / 40), w = 2 * Math.PI * hertz / Tape.Rate, alpha = Math.Sin(w) / (2 * width);
        double a0 = 1 + alpha / amount;
        return new Tilt
        {
            b0 = (1 + alpha * amount) / a0,
            b1 = -2 * Math.Cos(w) / a0,
            b2 = (1 - alpha * amount) / a0,
            a1 = -2 * Math.Cos(w) / a0,
            a2 = (1 - alpha / amount) / a0,
        };
    }

    public static Tilt Shelf(double hertz, double decibels)
    {
        double a = Math.Pow(10, decibels / 40), w = 2 * Math.PI * hertz / Tape.Rate, cos = Math.Cos(w);
        double root = 2 * Math.Sqrt(a) * Math.Sin(w) * 0.7071;
        double a0 = a + 1 - (a - 1) * cos + root;
        return new Tilt
        {
            b0 = a * (a + 1 + (a - 1) * cos + root) / a0,
            b1 = -2 * a * (a - 1 + (a + 1) * cos) / a0,
            b2 = a * (a + 1 + (a - 1) * cos - root) / a0,
            a1 = 2 * (a - 1 - (a + 1) * cos) / a0,
            a2 = (a + 1 - (a - 1) * cos - root) / a0,
        };
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public double Next(double x)
    {
        double y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
        x2 = x1;
        x1 = x;
        y2 = y1;
        y1 = y;
        return y;
    }
}
