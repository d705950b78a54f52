using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>Who drew a monster.</summary>
public class ArtistConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("nameEn")] public string NameEn { get; set; } = "";
    [JsonPropertyName("nameJP")] public string NameJP { get; set; } = ""; // for every language but English
}
