/*
 * Describes one sound, its file and how it is played.
 */
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>An entry of the sound list.</summary>
public class SoundConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("file")] public string SoundFile { get; set; } = "";
    [JsonPropertyName("v")] public double Volume { get; set; }
    [JsonPropertyName("g")] public string Group { get; set; } = "";
    [JsonPropertyName("l")] public bool Loop { get; set; }
    [JsonPropertyName("fs")] public bool Force_stinger { get; set; }

    /// <summary>
    /// The match is exact and case-sensitive: "music" gives 0, while "Music", an empty group or
    /// another name gives 1.
    /// </summary>
    public int GetSoundGroup() => Group == "music" ? 0 : 1;
}
