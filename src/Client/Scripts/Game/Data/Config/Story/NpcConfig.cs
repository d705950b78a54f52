using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A speaker in dramas.</summary>
public class NpcConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("main_speaker")] public bool Main_speaker { get; set; } // has a portrait for each emotion
    [JsonPropertyName("pictureId")] public string PictureId { get; set; } = ""; // borrows this portrait
}
