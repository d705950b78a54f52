namespace Pembra.Content;

/// <summary>
/// A string: brightness of the pluck from 0 to 1, ringing in seconds at 220 Hz, where along the string it is plucked,
/// dullness of the string, and how quickly it falls silent when let go.
/// </summary>
sealed record StringKind(double Bright, double Ring, double Place, double Dull, double Damp, double BodyPitch);

/// <summary>Harp, guitar, ukulele and pizzicato: a burst that runs round and round a string and wears off.</summary>
static class Plucked
{
    public static readonly StringKind Harp = new(0.45, 3.2, 0.35, 0.25, 1.2, 180);
    public static readonly StringKind Ukulele = new(0.6, 0.9, 0.22, 0.35, 0.12, 320);
    public static readonly StringKind Guitar = new(0.5, 2.0, 0.2, 0.3, 0.12, 200);
    public static readonly StringKind Pizzicato = new(0.4, 0.35, 0.15, 0.5, 0.15, 280);
    public static readonly StringKind Bass = new(0.32, 2.2, 0.18, 0.42, 0.07, 90);

    public static Tape Play(Tone tone, StringKind kind)
    {
        double ring = kind.Ring * Math.Clamp(Math.Pow(220 / tone.Pitch, 0.5), 0.4, 2);
        var tape = Tape.OfSeconds(Math.Min(ring * 1.1, tone.Length + kind.Damp) + 0.03);
        var chance = new Chance(tone.Seed);

        // The dull string is a filter in the loop; its delay belongs to the length of the string, or the note would be flat.
        double turn = 2 * Math.PI * tone.Pitch / Tape.Rate, dull = kind.Dull;
        double lag = Math.Atan2(dull * Math.Sin(turn), 1 - dull + dull * Math.Cos(turn)) / turn;
        double length = Tape.Rate / tone.Pitch - lag;
        int whole = (int)(length - 0.3);
        double rest = length - whole, glide = (1 - rest) / (1 + rest);
        double keep = Math.Pow(10, -3 / (tone.Pitch * ring));
        double letGo = Math.Pow(10, -3 / (tone.Pitch * kind.Damp));

        // The pluck bends the string at one place; a soft finger leaves out the high overtones. A little noise is the nail.
        var line = new double[whole];
        double softness = 2.6 - 1.5 * Math.Clamp(kind.Bright * (0.6 + 0.6 * tone.Force), 0, 1), power = 0;
        for (int n = 1; n < whole / 2 && n * tone.Pitch < 9000; n++)
        {
            double overtone = Math.Sin(Math.PI * n * kind.Place) / Math.Pow(n, softness) * (1 + 0.2 * chance.Sway());
            double step = 2 * Math.PI * n / whole;
            for (int i = 0; i < whole; i++) line[i] += overtone * Math.Sin(step * i);
        }
        foreach (double point in line) power += point * point;
        double level = 0.25 * tone.Force / Math.Sqrt(power / whole);
        for (int i = 0; i < whole; i++) line[i] = line[i] * level + 0.02 * tone.Force * kind.Bright * chance.Sway();

        double before = 0, inBefore = 0, outBefore = 0;
        var body = Tilt.Bell(kind.BodyPitch, 0.9, 5);
        var knock = new Sieve();
        knock.Tune(kind.BodyPitch * 1.5, 2);
        int held = (int)(tone.Length * Tape.Rate), fade = 600;
        for (int i = 0, at = 0; i < tape.Length; i++)
        {
            double sound = line[at];
            double dulled = (1 - dull) * sound + dull * before;
            before = sound;
            double shifted = glide * dulled + inBefore - glide * outBefore;
            inBefore = dulled;
            outBefore = shifted;
            line[at] = shifted * (i < held ? keep : letGo);
            at = at + 1 == whole ? 0 : at + 1;

            double thump = i < 900 ? knock.Next(chance.Sway()).Band * 0.25 * tone.Force * Math.Exp(-i / 200.0) : 0;
            double edge = Math.Min(1, i / 20.0) * Math.Min(1, (tape.Length - 1.0 - i) / fade);
            tape.Left[i] = tape.Right[i] = (float)((body.Next(sound) + thump) * edge);
        }
        return tape;
    }
}
