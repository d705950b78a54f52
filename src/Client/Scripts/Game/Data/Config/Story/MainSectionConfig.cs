/*
 * Describes a story section and finds the chapter of a section id through the range index in
 * GameConfig.Tables. That lookup doesn't read ChapDescId, so its answer depends on how the index
 * was filled.
 */
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A section of a story chapter.</summary>
public class MainSectionConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("cid")] public string ChapDescId { get; set; } = "";
    [JsonPropertyName("bg")] public string Bg { get; set; } = "";
    [JsonPropertyName("nameJp")] public string NameJp { get; set; } = "";

    public static RangeIndex ChapterToSection => GameConfig.Tables.ChapterToSection;
    public static string FinalChapterId => ChapterToSection.FinalGroup;

    public static string GetChapterId(int sectionId) => ChapterToSection.GroupOf(sectionId);
}
