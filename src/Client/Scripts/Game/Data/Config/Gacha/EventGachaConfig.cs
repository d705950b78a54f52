using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A group of an event's summon. Only servers read these.</summary>
public class EventGachaConfig : Discriptive
{
    [JsonPropertyName("gid")] public string DescId { get; set; } = "";
    [JsonPropertyName("gw")] public int GroupWeight { get; set; }
    [JsonPropertyName("eid")] public string EventId { get; set; } = "";
    [JsonPropertyName("mrp")] public double MultiRollParam { get; set; }
    [JsonPropertyName("gr")] public int GroupRate { get; set; }
}
