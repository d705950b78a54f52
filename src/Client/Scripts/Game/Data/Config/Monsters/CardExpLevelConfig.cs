/*
 * Holds one row of the monster level table. The static members read limits and progress from
 * GameConfig.Tables.CardLevels, which LoadComplete builds from all the rows, so they mean nothing
 * until the shared tables are loaded.
 */
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A monster level.</summary>
public class CardExpLevelConfig : Discriptive
{
    [JsonPropertyName("cl")] public string DescId { get; set; } = "";
    [JsonPropertyName("etn")] public int Exp2Next { get; set; } // negative at the top level
    [JsonPropertyName("es")] public int ExtraSell { get; set; } // coins

    public static int MaxLevelLimit => GameConfig.Tables.CardLevels.MaxLevel;
    public static int MaxExperienceLimit => GameConfig.Tables.CardLevels.MaxExperience;
    public static Dictionary<int, (int First, int Last)> AbsoluteLevelToExp => GameConfig.Tables.CardLevels.Ranges;

    public static float GetExpPercentage(int level, long calExp) => GameConfig.Tables.CardLevels.Progress(level, calExp);
}
