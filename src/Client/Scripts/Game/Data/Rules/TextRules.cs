using System.Globalization;

namespace Pembra;

/// <summary>How wide a typed text is, and which letters a name may hold. Client, server and hints all count by this.</summary>
public static class TextRules
{
    /// <summary>In Latin letters.</summary>
    public static int Width(string text) => text.Sum(WidthOf);

    /// <summary>A full-width letter counts twice, and so does any other that Latin-1 lacks.</summary>
    public static int WidthOf(char letter) => letter >= 0x100 ? 2 : 1;

    /// <summary>Whether somebody may be called so. Blanks around the name don't belong to it.</summary>
    public static bool IsName(string name, int mostWidth)
    {
        name = name.Trim();
        return name != "" && Width(name) <= mostWidth && !name.Any(IsUnfit);
    }

    /// <summary>Others read a name inside their own texts, so it holds nothing that is invisible or that a text would act on.</summary>
    public static bool IsUnfit(char letter) => letter is '<' or '>' or '{' or '}'
        || char.GetUnicodeCategory(letter) is UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.Surrogate
            or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator;
}
