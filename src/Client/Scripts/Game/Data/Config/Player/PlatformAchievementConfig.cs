/*
 * Ties the achievement named by AchievementDescId to its ids in Game Center and Google Play, so
 * that one row serves both; DescId is the row's own key.
 */
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>The twin of an achievement in the device's own service.</summary>
public class PlatformAchievementConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("achievementDescId")] public string AchievementDescId { get; set; } = "";
    [JsonPropertyName("criteria")] public int Criteria { get; set; }
    [JsonPropertyName("gameCenterId")] public string GameCenterId { get; set; } = "";
    [JsonPropertyName("googlePlayId")] public string GooglePlayId { get; set; } = "";
}
