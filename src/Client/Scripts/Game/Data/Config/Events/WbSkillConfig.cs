/*
 * Maps one JSON row of a boss skill to properties and parses nothing itself: the target and effect
 * columns stay raw text, and a column missing from the row leaves its text empty or its number 0.
 */
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A skill that a world boss's timetables name.</summary>
public class WbSkillConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("bid")] public string BossId { get; set; } = "";
    [JsonPropertyName("skillId")] public int SkillId { get; set; }
    [JsonPropertyName("ie")] public string ImmediateEffect { get; set; } = "";
    [JsonPropertyName("ts")] public string Target { get; set; } = "";
    [JsonPropertyName("de")] public string DelayEffect { get; set; } = "";
    [JsonPropertyName("sts")] public int TimeStart { get; set; }
    [JsonPropertyName("stc")] public int TimeCd { get; set; }
    [JsonPropertyName("ul")] public int UnlockLv { get; set; }
}
