using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A group of monsters that a summon draws from.</summary>
public class GachaProbabilityConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("gid")] public string GachaId { get; set; } = "";
    [JsonPropertyName("sid")] public string SubGroupId { get; set; } = "";
}
