using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A drama that greets the player on the summon screen; the id is its drama id.</summary>
public class GachaIntroConfig : ScheduledConfig, Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
}
