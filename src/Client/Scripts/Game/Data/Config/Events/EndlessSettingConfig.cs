using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A season of the endless run.</summary>
public class EndlessSettingConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("values")] public string Values { get; set; } = "";
    [JsonPropertyName("start")] public string Start { get; set; } = "";
    [JsonPropertyName("end")] public string End { get; set; } = "";
}
