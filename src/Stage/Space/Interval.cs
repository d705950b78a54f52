namespace Stage;

/// <summary>A number that differs from particle to particle, written "0.3..0.6", or "0.5" when it doesn't.</summary>
public readonly record struct Interval(float Min, float Max)
{
    public static implicit operator Interval(float value) => new(value, value);

    public float At(float share) => float.Lerp(Min, Max, share);

    public static Interval Parse(string text)
    {
        float[] ends = [.. text.Split("..", 2).Select(end => Values.Number(end))];
        return new(ends[0], ends[^1]);
    }
}
