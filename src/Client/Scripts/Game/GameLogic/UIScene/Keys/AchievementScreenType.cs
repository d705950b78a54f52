using System.Runtime.Serialization;

namespace Pembra;

/// <summary>The screens of the achievements, each with its template below "UI/".</summary>
public enum AchievementScreenType
{
    [EnumMember(Value = "Achievement/AchievementScreen")] ACHIEVEMENT_SCREEN = 1,
}
