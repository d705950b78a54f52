using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A monster that may be auctioned, and the limits of its price.</summary>
public class TradeMonsterConfig : ScheduledConfig, Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("c")] public string Currency { get; set; } = "";
    [JsonPropertyName("pMin")] public int PriceMin { get; set; }
    [JsonPropertyName("pMax")] public int PriceMax { get; set; } // a bid of this much buys at once
    [JsonPropertyName("ps")] public int PriceStep { get; set; }
    [JsonPropertyName("pi")] public int PriceInit { get; set; } // until there is an average
    [JsonPropertyName("tl")] public bool TimeLimit { get; set; }
    [JsonPropertyName("o")] public int Order { get; set; }
    [JsonPropertyName("ver")] public string Ver { get; set; } = "";
}
