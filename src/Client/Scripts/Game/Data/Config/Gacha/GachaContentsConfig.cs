using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A monster in a summon group.</summary>
public class GachaContentsConfig : ScheduledConfig, Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("sgp")] public string SubGroupId { get; set; } = "";
    [JsonPropertyName("mid")] public string MonsterId { get; set; } = "";
    [JsonPropertyName("cpt")] public int ChapterFinish { get; set; } // listed once this chapter has been seen
    [JsonPropertyName("ver")] public string Ver { get; set; } = "";
}
