using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A background of the home screen; its id names the picture.</summary>
public class HomeBgConfig : ScheduledConfig, Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("bgImg")] public string BgImg { get; set; } = "";
    [JsonPropertyName("clouds")] public string Clouds { get; set; } = ""; // the colour of its light on them; none leaves them white
    [JsonPropertyName("order")] public int Order { get; set; } // of those in season, the lowest shows
    [JsonPropertyName("ver")] public string Ver { get; set; } = "";
}
