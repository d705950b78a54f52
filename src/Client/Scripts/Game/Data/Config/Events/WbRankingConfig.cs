using System.Text.Json.Serialization;

namespace Pembra;

public enum RankingType { Invalid, Personal, Guild }

/// <summary>The reward for a range of ranks against a world boss.</summary>
public class WbRankingConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("eid")] public string EventId { get; set; } = "";
    [JsonPropertyName("tp")] public RankingType Type { get; set; }
    [JsonPropertyName("from")] public int From { get; set; }
    [JsonPropertyName("to")] public int To { get; set; }
    [JsonPropertyName("r")] public string Reward { get; set; } = "";
    [JsonPropertyName("r2")] public string Reward2 { get; set; } = ""; // the one shown: one or two rewards
}
