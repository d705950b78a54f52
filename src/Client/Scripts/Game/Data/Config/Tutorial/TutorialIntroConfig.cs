/*
 * Carries one row of the opening's pictures, read from JSON.
 */
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A picture of the opening.</summary>
public class TutorialIntroConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    /// <summary>
    /// The key is "gkey", which in a guide row fills GuideKey instead.
    /// </summary>
    [JsonPropertyName("gkey")] public string BgImg { get; set; } = "";
    [JsonPropertyName("bgm")] public string Bgm { get; set; } = "";
}
