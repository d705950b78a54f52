/*
 * Cuts language, country and text direction out of a locale code by position, anew on each read,
 * so setting Code changes them all.
 */
using System.Globalization;

namespace Pembra;

public interface ILocale
{
    string? Language { get; }
    string? Country { get; }
    string? Code { get; set; }
    CultureInfo? CultureInfo { get; }
    bool IsRtl { get; }
}

/// <summary>A locale code such as "en_US" and what follows from it.</summary>
public class StringLocale(string? code) : ILocale
{
    public string? Code { get; set; } = code;
    public string? Language => Code is { Length: >= 2 } ? Code[..2] : null;
    /// <summary>
    /// The separator at index 2 is skipped unchecked: "en_US" gives "US", while "en" gives null.
    /// </summary>
    public string? Country => Code is { Length: >= 5 } ? Code[3..5] : null;
    public CultureInfo? CultureInfo => Code is null ? null : CultureInfo.GetCultureInfo(Code.Replace('_', '-'));
    public bool IsRtl => Language is "he" or "ar";
}
