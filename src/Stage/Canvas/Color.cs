/*
 * Holds a colour as four floats and converts it to and from text. Arithmetic goes through Vector4,
 * so opacity is treated like the other three channels. Parse relies on TryParse, which asks the
 * current theme for names, so the same name can give another colour after the theme changes.
 */
using System.Globalization;

namespace Stage;

/// <summary>Red, green, blue and opacity from 0 to 1, not premultiplied.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1), Black = new(0, 0, 0), Grey = new(0.5f, 0.5f, 0.5f), Clear = new(0, 0, 0, 0);

    public Color(Vector4 parts) : this(parts.X, parts.Y, parts.Z, parts.W) { }

    public Vector4 Parts => new(R, G, B, A);

    public static Color operator *(Color a, Color b) => new(a.Parts * b.Parts);

    public static Color Bytes(int red, int green, int blue, int alpha = 255) => new(new Vector4(red, green, blue, alpha) / 255);

    /// <summary>
    /// A share outside 0 to 1 gives the nearer end. Halfway from White to Clear is 0.5 in all four
    /// parts, since the colour darkens as it fades.
    /// </summary>
    public static Color Lerp(Color from, Color to, float share) => new(Vector4.Lerp(from.Parts, to.Parts, Math.Clamp(share, 0, 1)));

    /// <summary>"#RRGGBB", "#RRGGBBAA" or a colour of the theme; "ink/0.5" is that colour at half its opacity.</summary>
    public static Color Parse(string text) => TryParse(text, out var color) ? color
        : throw new FormatException(
            $"expected #RRGGBB or a colour of the theme, found \"{text}\"{Spelling.Hint(text, Theme.Current.Colors.Keys)}");

    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        color = default;
        int slash = text.IndexOf('/');
        // The part before the slash is parsed by this same method, so hex works too: "#FF0000/0.5"
        // has opacity 0.5.
        if (slash > 0)
        {
            if (!TryParse(text[..slash], out color) || !float.TryParse(text[(slash + 1)..], CultureInfo.InvariantCulture, out float share))
                return false;
            color = color with { A = color.A * share };
            return true;
        }
        if (text is not ['#', .. var digits])
            return Theme.Current.Colors.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(text, out color);
        if (digits.Length is not (6 or 8) || !uint.TryParse(digits, NumberStyles.AllowHexSpecifier, null, out uint bits)) return false;

        // Opacity is the lowest byte, so 336699 becomes 336699FF and both lengths unpack alike.
        if (digits.Length == 6) bits = bits << 8 | 255;
        color = Bytes((byte)(bits >> 24), (byte)(bits >> 16), (byte)(bits >> 8), (byte)bits);
        return true;
    }

    /// <summary>
    /// Halves round to even: 0.5 gives 127.5, then 128, so Grey prints as #808080FF.
    /// </summary>
    public override string ToString() =>
        $"#{(byte)MathF.Round(R * 255):X2}{(byte)MathF.Round(G * 255):X2}{(byte)MathF.Round(B * 255):X2}{(byte)MathF.Round(A * 255):X2}";
}
