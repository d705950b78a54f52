using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>An ability that a monster has during one event.</summary>
public class EventHelpersConfig : Discriptive
{
    /// <summary>The range of an ability that works from the album, and grows with the monster's best level there.</summary>
    public const string FromAlbum = "album";

    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("eid")] public string EventId { get; set; } = "";
    [JsonPropertyName("mid")] public string MonsterId { get; set; } = "";
    [JsonPropertyName("ar")] public string AbilityRange { get; set; } = "";
    [JsonPropertyName("as")] public string AbilityStrategy { get; set; } = "";
    [JsonPropertyName("ae")] public string AbilityEffect { get; set; } = "";
    [JsonPropertyName("shown")] public bool Shown { get; set; }
    [JsonPropertyName("picVersion")] public int PicVersion { get; set; }
    [JsonPropertyName("abilityDescription")] public string AbilityDescription { get; set; } = ""; // a text key in place of its id
}
