namespace Pembra;

public static class StringExtensions
{
    /// <summary>The whole text when it lacks the mark.</summary>
    public static string BeforeLast(this string text, char mark)
    {
        int at = text.LastIndexOf(mark);
        return at < 0 ? text : text[..at];
    }
}
