using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>The reward for a range of ranks in a week's battles between players.</summary>
public class PvpWeeklyRankingRewardsConfig : Discriptive
{
    [JsonPropertyName("id")] public string DescId { get; set; } = "";
    [JsonPropertyName("r")] public string Reward { get; set; } = "";
    [JsonPropertyName("start")] public string Start { get; set; } = "";
    [JsonPropertyName("end")] public string End { get; set; } = "";
    [JsonPropertyName("from")] public int From { get; set; }
    [JsonPropertyName("to")] public int To { get; set; }
}
