using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A chapter of the story or of the tower.</summary>
public class MainChapterConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("music")] public string Music { get; set; } = "";
    [JsonPropertyName("ttb")] public int TotalBattles { get; set; } // 0: the sections count their own stars
    [JsonPropertyName("bg")] public string Background { get; set; } = "";
    [JsonPropertyName("cb")] public string ChapterBonus { get; set; } = ""; // prizes for its stars
    [JsonPropertyName("nameJp")] public string NameJp { get; set; } = "";

    /// <summary>The last one is for all of its stars, and the others lie evenly before it.</summary>
    [JsonIgnore] public string[] StarPrizes => ChapterBonus.Split(';', StringSplitOptions.RemoveEmptyEntries);
}
