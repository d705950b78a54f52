namespace Pembra.Content;

/// <summary>How one colour takes the place of another, so that their light and dark tones keep their distance.</summary>
static class Pigment
{
    /// <summary>The names of a monster's first dyes. Further dyes never change.</summary>
    public static readonly string[] Roles = ["coat", "belly", "accent", "trim"];

    static readonly Matrix4x4 ToCones = Rows(new(0.4122f, 0.5363f, 0.0514f), new(0.2119f, 0.6807f, 0.1074f), new(0.0883f, 0.2817f, 0.63f));
    static readonly Matrix4x4 ToAxes = Rows(new(0.2105f, 0.7936f, -0.0041f), new(1.978f, -2.4286f, 0.4506f), new(0.0259f, 0.7828f, -0.8087f));

    /// <summary>The index of the dye that a colour is a tone of.</summary>
    public static int RoleOf(Vector3 color, Vector3[] dyes) =>
        Enumerable.Range(0, dyes.Length).MinBy(i => ((ToLab(dyes[i]) - ToLab(color)) * new Vector3(0.6f, 1, 1)).LengthSquared());

    /// <summary>A lighter (above 0) or darker tone.</summary>
    public static Vector3 Tone(Vector3 color, int steps) => steps == 0 ? color : FromLab(ToLab(color) + new Vector3(0.07f * steps, 0, 0));

    /// <summary>The new dye, as much lighter, duller or warmer as the colour was beside the old one.</summary>
    public static Vector3 Shift(Vector3 color, Vector3 from, Vector3 to)
    {
        if (from == to) return color;
        Vector3 tone = ToLab(color), old = ToLab(from), dye = ToLab(to);
        float turn = Chroma(tone) > 0.03f && Chroma(old) > 0.03f ? Hue(tone) - Hue(old) : 0;
        float chroma = MathF.Max(0, Chroma(dye) + (Chroma(tone) - Chroma(old)) * 0.6f);
        float hue = Hue(dye) + MathF.IEEERemainder(turn, MathF.Tau) * 0.5f;
        return FromLab(new(Math.Clamp(dye.X + (tone.X - old.X) * 0.9f, 0.2f, 1), chroma * MathF.Cos(hue), chroma * MathF.Sin(hue)));
    }

    static float Chroma(Vector3 lab) => new Vector2(lab.Y, lab.Z).Length();

    static float Hue(Vector3 lab) => MathF.Atan2(lab.Z, lab.Y);

    /// <summary>To lightness and two colour axes, in which equal steps look equal.</summary>
    static Vector3 ToLab(Vector3 color) => Vector3.Transform(Each(Vector3.Transform(Each(color, Linear), ToCones), MathF.Cbrt), ToAxes);

    static Vector3 FromLab(Vector3 lab)
    {
        var roots = Undo(lab, ToAxes);
        return Each(Undo(roots * roots * roots, ToCones), Shown);
    }

    static Vector3 Undo(Vector3 values, Matrix4x4 change) => Matrix4x4.Invert(change, out var back) ? Vector3.Transform(values, back) : values;

    static Vector3 Each(Vector3 values, Func<float, float> change) => new(change(values.X), change(values.Y), change(values.Z));

    static Matrix4x4 Rows(Vector3 a, Vector3 b, Vector3 c) => new(a.X, b.X, c.X, 0, a.Y, b.Y, c.Y, 0, a.Z, b.Z, c.Z, 0, 0, 0, 0, 1);

    static float Linear(float value) => value <= 0.04045f ? value / 12.92f : MathF.Pow((value + 0.055f) / 1.055f, 2.4f);

    static float Shown(float value) => Math.Clamp(value <= 0.0031f ? value * 12.92f : 1.055f * MathF.Pow(value, 1 / 2.4f) - 0.055f, 0, 1);
}
