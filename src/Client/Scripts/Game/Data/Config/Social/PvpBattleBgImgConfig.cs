/*
 * Holds one background: its image and its chance as a whole percent, so 25 means one in four.
 */
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A background for battles between players.</summary>
public class PvpBattleBgImgConfig : Discriptive
{
    [JsonPropertyName("id")] public string DescId { get; set; } = "";
    [JsonPropertyName("image")] public string Image { get; set; } = "";
    [JsonPropertyName("probability")] public int Probability { get; set; } // percent
}
