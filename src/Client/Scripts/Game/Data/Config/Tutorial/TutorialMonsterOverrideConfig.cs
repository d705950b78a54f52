using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>How strong a monster is in the dream battle.</summary>
public class TutorialMonsterOverrideConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("attack")] public int Attack { get; set; }
    [JsonPropertyName("hp")] public int Hp { get; set; }
    [JsonPropertyName("sl")] public int SkillLevel { get; set; }
}
