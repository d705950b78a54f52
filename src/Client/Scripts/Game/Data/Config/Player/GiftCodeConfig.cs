using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A gift code, which is its id. Only the server has this table.</summary>
public class GiftCodeConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("reward")] public string Reward { get; set; } = "";

    /// <summary>Of the codes that share a kind, a player may redeem one.</summary>
    [JsonPropertyName("kind")] public string Kind { get; set; } = "";
    [JsonPropertyName("until")] public string Until { get; set; } = "";

    [JsonIgnore] public ZonedDateTime End => Until == "" ? ZonedDateTime.Max : ZonedDateTime.ParseWithServerZone(Until);
}
