using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A picture behind the start-up bar, and its season.</summary>
public class CardInitConfig : Discriptive
{
    [JsonPropertyName("id")] public string DescId { get; set; } = "";
    [JsonPropertyName("start")] public string Start { get; set; } = ""; // empty: never shown
    [JsonPropertyName("end")] public string End { get; set; } = "";
}
