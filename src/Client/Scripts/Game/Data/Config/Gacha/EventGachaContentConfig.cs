using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A monster in a group of an event's summon. Only servers read these.</summary>
public class EventGachaContentConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("eid")] public string EventId { get; set; } = "";
    [JsonPropertyName("g")] public string Group { get; set; } = "";
    [JsonPropertyName("mid")] public string MonsterId { get; set; } = "";
}
