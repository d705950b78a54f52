/*
 * Carries one row of the guide table, read from JSON by short keys. A row has the same "gid" key
 * as a tutorial step, which is how the two can be matched. Text left out of the JSON stays "", and
 * numbers and enums left out stay 0.
 */
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>
/// Numbered by position from 0, so GuideStory is 3 and PlaceHolder0 is 4.
/// </summary>
public enum GuideType
{
    None, Guide, Story, GuideStory,
    PlaceHolder0, PlaceHolder1, PlaceHolder2, PlaceHolder3, PlaceHolder4, PlaceHolder5, PlaceHolder6, PlaceHolder7, PlaceHolder8,
    PlaceHolder9,
}

/// <summary>One pointing hand or speech bubble of a guide.</summary>
public class TutorialGuideConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("gid")] public string GuideId { get; set; } = "";
    [JsonPropertyName("gt")] public GuideType GuideType { get; set; }
    [JsonPropertyName("gkey")] public string GuideKey { get; set; } = ""; // module key_touch key
    [JsonPropertyName("sid")] public string SpeakerId { get; set; } = "";
    [JsonPropertyName("se")] public SpeakerEmotion SpeakerEmotion { get; set; }
    [JsonPropertyName("ss")] public SpeakerShown SpeakerShown { get; set; }
    [JsonPropertyName("sposy")] public int StoryPosY { get; set; }
    [JsonPropertyName("voice")] public string Voice { get; set; } = "";
}
