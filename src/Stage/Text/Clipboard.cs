namespace Stage;

/// <summary>The desktop's clipboard while there is a window, else one of the game's own.</summary>
public static class Clipboard
{
    static string own = "";

    internal static (Func<string> Read, Action<string> Write)? Desktop { get; set; }

    public static string Text
    {
        get => Desktop?.Read() ?? own;
        set
        {
            own = value;
            Desktop?.Write(value);
        }
    }
}
