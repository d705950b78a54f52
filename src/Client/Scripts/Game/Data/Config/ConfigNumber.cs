using System.Globalization;

namespace Pembra;

/// <summary>Reads the numbers that tables hold as texts, alike in every language. Anything else is a format error.</summary>
public static class ConfigNumber
{
    public static int Parse(string text) => Parse<int>(text);

    public static T Parse<T>(string text) where T : INumber<T>
    {
        var style = typeof(T) == typeof(int) || typeof(T) == typeof(long) ? NumberStyles.Integer : NumberStyles.Float;
        return T.TryParse(text, style, CultureInfo.InvariantCulture, out var number)
            ? number
            : throw new FormatException($"expected a {(style == NumberStyles.Integer ? "whole " : "")}number, found \"{text}\"");
    }
}
