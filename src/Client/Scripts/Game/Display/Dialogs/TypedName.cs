namespace Pembra;

public static class TypedName
{
    /// <summary>Whether a name may be sent. One that is too long is told so.</summary>
    public static bool Check(string name, int maxWidth)
    {
        int width = TextRules.Width(name.Trim());
        if (width > maxWidth)
            Notices.Insistent("title_notice", "player_name_over_length", "btn_ok").SetLocReplacements(new() { ["num"] = maxWidth });
        return width > 0 && width <= maxWidth;
    }
}
