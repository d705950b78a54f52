using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>The colour of a win rate.</summary>
public class WinRateColorConfig : Discriptive
{
    [JsonPropertyName("id")] public string DescId { get; set; } = "";
    [JsonPropertyName("c")] public string Color { get; set; } = "";
    [JsonPropertyName("e")] public int End { get; set; } // for rates below this percentage
}
