/*
 * Holds the four sound names of one monster under the monster's own DescId, by which
 * MonsterConfig.ParseSFXSetting finds the row and copies them.
 */
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>What a monster sounds like in battle.</summary>
public class MonsterSoundEffectConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("ca")] public string CommonAttackSFX { get; set; } = "";
    [JsonPropertyName("ch")] public string CommonHitSFX { get; set; } = "";
    [JsonPropertyName("sa")] public string SkillAttackSFX { get; set; } = "";
    [JsonPropertyName("sh")] public string SkillHitSFX { get; set; } = "";
}
