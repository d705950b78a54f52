using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A time in which a world boss can be fought.</summary>
public class WbSettingsConfig : ScheduledConfig, Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("bid")] public string BossId { get; set; } = "";
    [JsonPropertyName("dramaId")] public string DramaId { get; set; } = "";
    [JsonPropertyName("bgIme")] public string BgIme { get; set; } = "";
}
