/*
 * Plain row that links a monster to the summon named by GachaId, with its opening time taken from
 * ScheduledConfig.
 */
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A monster on a summon's poster.</summary>
public class GachaPromoConfig : ScheduledConfig, Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("gachaId")] public string GachaId { get; set; } = "";
    [JsonPropertyName("mid")] public string MonsterId { get; set; } = "";
}
