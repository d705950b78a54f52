namespace Stage;

/// <summary>
/// Values at times in seconds: "0: -640,0; 0.3: 0,0 OutBack; 0.9: 20,0". A value is one to three numbers or a colour. An
/// <see cref="Ease"/> behind it tells how it is reached; without one the way is straight.
/// </summary>
public sealed class Keyframes((float Time, Vector4 Value, Ease Ease)[] keys)
{
    public float End => keys[^1].Time;

    public Vector4 At(float time)
    {
        int next = Next(time);
        if (next == 0 || next == keys.Length) return Held(time);
        var from = keys[next - 1];
        var to = keys[next];
        return Vector4.Lerp(from.Value, to.Value, to.Ease.At((time - from.Time) / (to.Time - from.Time)));
    }

    /// <summary>The value of the last key passed, without any way between.</summary>
    public Vector4 Held(float time) => keys[Math.Max(0, Next(time) - 1)].Value;

    public static Keyframes Parse(string text)
    {
        var keys = Array.ConvertAll(text.Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries), ParseKey);
        bool inOrder = keys.Length > 0 && keys.Zip(keys.Skip(1)).All(pair => pair.First.Time <= pair.Second.Time);
        return inOrder ? new(keys) : throw new FormatException($"expected keys in the order of their times, found \"{text}\"");
    }

    int Next(float time)
    {
        int next = 0;
        while (next < keys.Length && keys[next].Time <= time) next++;
        return next;
    }

    static (float Time, Vector4 Value, Ease Ease) ParseKey(string key)
    {
        if (key.Split([':', ' '], StringSplitOptions.RemoveEmptyEntries) is not [var time, var value, .. { Length: < 2 } rest])
            throw new FormatException($"expected a key such as \"0.3: 10,20 OutBack\", found \"{key}\"");
        var parts = char.IsLetter(value[0]) || value[0] == '#' ? Color.Parse(value).Parts : new(Values.Triple(value), 1);
        return (Values.Number(time), parts, rest is [var ease] ? (Ease)Values.Parse(typeof(Ease), ease)! : Ease.Linear);
    }
}
