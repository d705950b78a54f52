using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>One wave of a routine battle.</summary>
public class RoutineBattleConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("battleId")] public string BattleId { get; set; } = "";
    [JsonPropertyName("monsters")] public string Monsters { get; set; } = ""; // [id,level,skill level];… five at most
    [JsonPropertyName("bossIndex")] public string BossIndex { get; set; } = ""; // position from 1,scale,HP factor
    [JsonPropertyName("durationLimitInSecond")] public int DurationLimitInSecond { get; set; }
    [JsonPropertyName("bgMusic")] public string BgMusic { get; set; } = "";
    [JsonPropertyName("bgImg")] public string BgImg { get; set; } = "";
    [JsonPropertyName("rewards")] public string Rewards { get; set; } = "";
}
