using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A monster that some stores show as another.</summary>
public class MonsterReplacementConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("replacedBy")] public string ReplacedBy { get; set; } = "";
    [JsonPropertyName("platforms")] public List<PlatformSku> Platforms { get; set; } = [];
}
