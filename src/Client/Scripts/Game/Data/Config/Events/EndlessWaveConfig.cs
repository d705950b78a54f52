using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A line-up that waves of the endless run share.</summary>
public class EndlessWaveConfig : IWaveConfig
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("monsters")] public string Monsters { get; set; } = "";
    [JsonPropertyName("boss")] public string BossIndex { get; set; } = "";
    [JsonPropertyName("r")] public string Rewards { get; set; } = "";
    [JsonPropertyName("bi")] public string Bgi { get; set; } = "";
    [JsonPropertyName("tl")] public int TimeLimit { get; set; }
    [JsonPropertyName("sdid")] public string StartDramaId { get; set; } = "";
    [JsonPropertyName("bid")] public string BattleId { get; set; } = "";
    [JsonPropertyName("ra")] public string RewardsAfter { get; set; } = "";
}
