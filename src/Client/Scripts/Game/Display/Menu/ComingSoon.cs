using System.Reflection;
using System.Runtime.Serialization;

namespace Pembra;

/// <summary>Stand-in until every feature has its screens: the player stays where they are and reads a short tip.</summary>
public static class ComingSoon
{
    public static void Say() => TipsField.ShowTips(LocManager.DialogString("coming_soon_label"), 0, -120).ReadingTime = 1.4f;

    /// <summary>Says it when that screen has no template yet.</summary>
    public static bool Stops(Enum screen)
    {
        string? path = screen.GetType().GetField($"{screen}")?.GetCustomAttribute<EnumMemberAttribute>()?.Value;
        if (Assets.Exists($"UI/{path}")) return false;
        Say();
        return true;
    }
}
