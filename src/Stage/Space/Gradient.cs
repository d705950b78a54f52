namespace Stage;

/// <summary>Colours at even distances from 0 to 1, written "white #FFC22E #FF5F81".</summary>
public sealed class Gradient(Color[] colors)
{
    public Color At(float share)
    {
        float place = Math.Clamp(share, 0, 1) * (colors.Length - 1);
        return Color.Lerp(colors[(int)place], colors[Math.Min((int)place + 1, colors.Length - 1)], place % 1);
    }

    /// <summary>One of the colours, unblended.</summary>
    public Color Pick(float share) => colors[Math.Min((int)(share * colors.Length), colors.Length - 1)];

    public static Gradient Parse(string text) => new(Array.ConvertAll(text.Trim().Split(' '), Color.Parse));
}
