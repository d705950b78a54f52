/*
 * Keeps a phase from 0 to 1 that each call moves on before reading the wave. As a struct it must
 * be called in place, since a copy would keep the step.
 */
namespace Pembra.Content;

/// <summary>A saw or pulse wave without the harsh mirror tones of a naive one.</summary>
struct Oscillator(double phase)
{
    double phase = phase;

    public double Saw(double hertz)
    {
        double step = Step(hertz);
        return 2 * phase - 1 - Corner(phase, step);
    }

    public double Pulse(double hertz, double width)
    {
        double step = Step(hertz), other = (phase + 1 - width) % 1;
        // The last term removes the wave's mean: a width of 0.4 would otherwise sit at -0.2.
        return (phase < width ? 1 : -1) + Corner(phase, step) - Corner(other, step) - (2 * width - 1);
    }

    double Step(double hertz)
    {
        double step = hertz / Tape.Rate;
        phase += step;
        phase -= Math.Floor(phase);
        return step;
    }

    /// <summary>
    /// Rounds a jump within one step on either side: at phase 0 it gives -1, which puts the saw at
    /// 0, halfway through its fall.
    /// </summary>
    static double Corner(double at, double step)
    {
        if (at < step) { at /= step; return at + at - at * at - 1; }
        if (at > 1 - step) { at = (at - 1) / step; return at * at + at + at + 1; }
        return 0;
    }
}
