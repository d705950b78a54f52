/*
 * Interpolates linearly between keys, which must be in ascending order of place, and holds the
 * first and last values beyond them.
 */
namespace Stage;

/// <summary>
/// A number that changes from 0 to 1 in straight steps: "0 1 1 0" at even distances, or "0:0 0.2:1 1:0" with their places.
/// </summary>
public sealed class Curve((float At, float Value)[] keys)
{
    public static readonly Curve One = new([(0, 1)]), Falling = new([(0, 1), (1, 0)]), LateFalling = new([(0.6f, 1), (1, 0)]);

    public float At(float share)
    {
        // From here on the share lies past the first key, so the segment found below has a width
        // above zero: LateFalling at 0.8 gives 0.5.
        if (share <= keys[0].At) return keys[0].Value;
        for (int i = 1; i < keys.Length; i++)
            if (share < keys[i].At)
                return float.Lerp(keys[i - 1].Value, keys[i].Value, (share - keys[i - 1].At) / (keys[i].At - keys[i - 1].At));
        return keys[^1].Value;
    }

    public static Curve Parse(string text)
    {
        string[] words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words.Length == 0) throw new FormatException("expected a curve such as \"0 1 0\" or \"0:0 0.2:1 1:0\"");
        // Bare words go by index, so four land at 0, 1/3, 2/3 and 1; Max keeps a single word from
        // dividing 0 by 0.
        return new([.. words.Select((word, index) => word.Split(':') is [var at, var value]
            ? (Values.Number(at), Values.Number(value))
            : (index / MathF.Max(1, words.Length - 1), Values.Number(word)))]);
    }
}
