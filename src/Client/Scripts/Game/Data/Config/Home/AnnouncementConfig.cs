using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A piece of news, as only the server knows it. Its words stand in talk.news.txt.</summary>
public class AnnouncementConfig : ScheduledConfig, Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("r")] public string Reward { get; set; } = "";
    [JsonPropertyName("event")] public List<string> EventIds { get; set; } = []; // assetsIds: shown only in those events' turns
}
