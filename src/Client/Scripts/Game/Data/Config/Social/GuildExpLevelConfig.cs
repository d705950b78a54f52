/*
 * Holds one guild level, and passes questions about the whole ladder on to the GuildLevels table,
 * which has to be loaded first.
 */
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A guild level.</summary>
public class GuildExpLevelConfig : Discriptive
{
    [JsonPropertyName("l")] public string DescId { get; set; } = "";
    [JsonPropertyName("e")] public int Exp2Next { get; set; } // negative at the top level
    [JsonPropertyName("m")] public int MaxNumber { get; set; } // members

    public static int MaxLevelLimit => GameConfig.Tables.GuildLevels.MaxLevel;
    public static int MaxExperienceLimit => GameConfig.Tables.GuildLevels.MaxExperience;
    public static Dictionary<int, (int First, int Last)> absoluteLevelToExp => GameConfig.Tables.GuildLevels.Ranges;

    public static int AbsoluteExpToLevel(long exp) => GameConfig.Tables.GuildLevels.LevelOf(exp);
    /// <summary>
    /// Looks the level up by its number as text; a level without a row allows 0 members.
    /// </summary>
    public static int GetMemberLimit(int level) => GameConfig.GuildExpLevelMap.findById($"{level}")?.MaxNumber ?? 0;
    /// <summary>
    /// The floor turns a negative Progress into 0; nothing here caps the upper end.
    /// </summary>
    public static float GetExpPercentage(int level, long calExp) => Math.Max(0, GameConfig.Tables.GuildLevels.Progress(level, calExp));
}
