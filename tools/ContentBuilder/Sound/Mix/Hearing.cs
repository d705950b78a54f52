using NVorbis;

namespace Pembra.Content;

/// <summary>What a baked sound measures: its loudness in LUFS, and the shares of its energy in the bass and in the treble.</summary>
public readonly record struct Hearing(double Whole, double Loudest, double Below200Hz, double Above4kHz)
{
    public static Hearing Of(string file)
    {
        using var reader = new VorbisReader(file);
        var samples = new float[reader.TotalSamples * reader.Channels];
        var tape = new Tape(reader.ReadSamples(samples, 0, samples.Length) / reader.Channels);
        for (int i = 0; i < tape.Length; i++)
        {
            tape.Left[i] = samples[i * reader.Channels];
            tape.Right[i] = samples[(i + 1) * reader.Channels - 1];
        }
        return new(Loudness.Whole(tape), Loudness.Loudest(tape), 1 - ShareAbove(tape, 200), ShareAbove(tape, 4000));
    }

    // The two stages make one steep, flat filter.
    static double ShareAbove(Tape tape, double hertz)
    {
        Sieve first = default, second = default;
        first.Tune(hertz, 0.541);
        second.Tune(hertz, 1.307);
        double above = 0, all = 0;
        for (int i = 0; i < tape.Length; i++)
        {
            double middle = tape.Left[i] + tape.Right[i], high = second.Next(first.Next(middle).High).High;
            above = above + high * high;
            all = all + middle * middle;
        }
        return above / all;
    }
}
