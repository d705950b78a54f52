/*
 * Plain row of reward data for a summon. Unlike the scheduled summon rows it does not derive from
 * ScheduledConfig, so Start and End are only text here and there is no OpenTime to ask.
 */
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>An extra that comes with a summon. Only servers read these.</summary>
public class GachaRewardsConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("reward")] public string Reward { get; set; } = "";
    [JsonPropertyName("rewardRatio")] public int RewardRatio { get; set; }
    [JsonPropertyName("groupId")] public string GroupId { get; set; } = "";
    [JsonPropertyName("start")] public string Start { get; set; } = "";
    [JsonPropertyName("end")] public string End { get; set; } = "";
    [JsonPropertyName("ver")] public string Ver { get; set; } = "";
}
