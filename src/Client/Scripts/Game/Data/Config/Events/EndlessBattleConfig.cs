using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>How hard one wave of the endless run is; the id is its number.</summary>
public class EndlessBattleConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("refId")] public string RefId { get; set; } = ""; // the endless wave that gives the enemies
    [JsonPropertyName("hpParam")] public int HpParam { get; set; }
    [JsonPropertyName("atkParam")] public double AtkParam { get; set; }
    [JsonPropertyName("skillParam")] public double SkillParam { get; set; }
    [JsonPropertyName("shield")] public double Shield { get; set; }
}
