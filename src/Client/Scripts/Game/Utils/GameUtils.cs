using System.Diagnostics.CodeAnalysis;
using System.Text.RegularExpressions;

namespace Pembra;

/// <summary>Small helpers for names, ids and weighted draws, and the two ways out of the game.</summary>
public static partial class GameUtils
{
    const string Word = "[a-z0-9!#$%&'*+/=?^_`{|}~-]+";
    const string Label = "[a-z0-9](?:[a-z0-9-]*[a-z0-9])?";
    public const string MatchEmailPattern = $@"\A{Word}(?:\.{Word})*@(?:{Label}\.)+{Label}\z";

    public static int stringAsciiLength(string s) => TextRules.Width(s);

    public static string formatLimitString(int limit, string s)
    {
        int width = 0;
        for (int i = 0; i < s.Length - 1; i++)
        {
            width += TextRules.WidthOf(s[i]);
            if (width >= limit && !char.IsHighSurrogate(s[i])) return s[..(i + 1)] + "...";
        }
        return s;
    }

    public static float stringAsciiWordLength(string s) =>
        s.Sum(c => c is >= ' ' and <= '/' or >= ':' and <= '@' or >= '[' and <= '`' ? 0.5f : 1);

    public static string stringPadding(string middle, char padChar, int totalLen)
    {
        string side = new(padChar, Math.Max(0, totalLen - middle.Length) / 2);
        return side + middle + side;
    }

    /// <summary>Takes emoji and their like out of a text. Despite its name, it answers true when there were none.</summary>
    public static bool hasSpecialCharacters(string str, out string filtered)
    {
        filtered = string.Concat(str.Where(c => !char.IsSurrogate(c)));
        return filtered.Length == str.Length;
    }

    public static bool IsEmail([NotNullWhen(true)] string? email) => email != null && Email().IsMatch(email);

    public static int floorDiv(int x, int y) => (int)floorDiv((long)x, y);

    public static long floorDiv(long x, long y)
    {
        bool wasRoundedUp = x % y != 0 && x < 0 != y < 0;
        return wasRoundedUp ? x / y - 1 : x / y;
    }

    /// <summary>Orders two whole numbers written as text; ids may be too long for any integer.</summary>
    public static int stringIntCompare(string s1, string s2)
    {
        bool negative = s1.StartsWith('-');
        if (negative != s2.StartsWith('-')) return negative ? -1 : 1;
        int order = s1.Length != s2.Length ? s1.Length - s2.Length : string.CompareOrdinal(s1, s2);
        return negative ? -order : order;
    }

    public static T? randomByWeight<T>(IEnumerable<T> iter, Func<T, int> getWeight)
    {
        int sum = iter.Sum(getWeight);
        if (sum <= 0) return iter.FirstOrDefault();

        int draw = RandomUtil.Range(0, sum);
        foreach (var element in iter)
        {
            draw -= getWeight(element);
            if (draw < 0) return element;
        }
        return default;
    }

    public static void OpenNewSupportEmail()
    {
        string address = Runtime.NewSupportEmail;
        var dialog = Notices.Closable("title_notice", "need_send_cs_email_title", "copy_cs_email", "send_cs_email");
        dialog.SetLocReplacements(new() { ["email"] = address });
        dialog.SetButtonCallbacks(() => PluginFunctions.CopyTextToClipBoard(address), () =>
        {
            string body = $"User: {Settings.GetString("p_aid")}:{LocalData.Get<string>(LocalDataType.Player_ID)}";
            string to = Uri.EscapeDataString(address).Replace("%40", "@"); // it comes from the server, and could add a file or a copy
            PluginFunctions.OpenUrl($"mailto:{to}?subject={Uri.EscapeDataString("Please Help")}&body={Uri.EscapeDataString(body)}");
        });
    }

    /// <summary>A desktop has no background to step into, so the game ends whatever "disable.android.background.quit" says.</summary>
    public static void GameQuit() => World.Quit();

    [GeneratedRegex(MatchEmailPattern, RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex Email();
}
