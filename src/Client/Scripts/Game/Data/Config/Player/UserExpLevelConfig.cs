/*
 * Holds one player level, and passes questions about the whole ladder on to the UserLevels table.
 * The static members keep no copy, so they need GameConfig.Tables to be loaded first.
 */
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A player level.</summary>
public class UserExpLevelConfig : Discriptive
{
    [JsonPropertyName("lv")] public string DescId { get; set; } = "";
    [JsonPropertyName("xp")] public int Exp2Next { get; set; } // negative at the top level
    [JsonPropertyName("hp")] public int MaxHealth { get; set; } // energy
    [JsonPropertyName("friend")] public int MaxFriends { get; set; }

    public static int MaxLevelLimit => GameConfig.Tables.UserLevels.MaxLevel;
    public static int MaxExperienceLimit => GameConfig.Tables.UserLevels.MaxExperience;
    public static Dictionary<int, (int First, int Last)> absoluteLevelToExp => GameConfig.Tables.UserLevels.Ranges;

    /// <summary>
    /// Hands on Progress as it comes, without the floor of 0 that the guild's version adds.
    /// </summary>
    public static float GetExpPercentage(int level, long calExp) => GameConfig.Tables.UserLevels.Progress(level, calExp);
}
