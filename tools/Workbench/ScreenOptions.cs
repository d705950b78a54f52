/*
 * Declares the --size and --language options and, through Apply, hands their values to the
 * display, the locale and the fonts. ReadSize checks the size while the command line is parsed, so
 * a command never acts on one out of range.
 */
using System.CommandLine;
using System.CommandLine.Parsing;
using SkiaSharp;

namespace Pembra.Bench;

/// <summary>The screen's size and the language, for every command that draws the game.</summary>
sealed class ScreenOptions
{
    public Option<SKSizeI?> Size { get; } =
        new("--size") { Description = "The screen in pixels, such as 640x1386.", CustomParser = ReadSize };

    public Option<string> Language { get; } =
        new Option<string>("--language") { Description = "Of the texts and fonts.", DefaultValueFactory = _ => "en_US" }
            .AcceptOnlyFromAmong("en_US", "zh_CN", "zh_TW", "ja_JP", "ko_KR");

    public void Apply(ParseResult given)
    {
        // Without --size the value is null and the display keeps the size it has.
        if (given.GetValue(Size) is { } screen) Display.SetSize(screen.Width, screen.Height);
        Play.Locale = Platform.Locale = Fonts.Language = given.GetValue(Language)!;
    }

    static SKSizeI? ReadSize(ArgumentResult given)
    {
        // A side that is no whole number becomes 0, which the range check refuses: "640x" gives
        // 640 and 0.
        int[] sides = [.. given.Tokens[0].Value.Split('x').Select(side => int.TryParse(side, out int pixels) ? pixels : 0)];
        if (sides is [>= 64 and <= 4096, >= 64 and <= 4096]) return new(sides[0], sides[1]);
        given.AddError($"Expected a size such as 640x1136, each side from 64 to 4096; found \"{given.Tokens[0].Value}\".");
        return null;
    }
}
