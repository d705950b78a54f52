using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>The raid boss at one level; the id is the level.</summary>
public class RaidBossConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("bid")] public string BattleId { get; set; } = "";
    [JsonPropertyName("hp")] public int Hp { get; set; }
    [JsonPropertyName("attack")] public int Attack { get; set; } // goes through the attack formula
    [JsonPropertyName("sl")] public int SkillLevel { get; set; }
    [JsonPropertyName("scd")] public int SkillCoolDown { get; set; } // milliseconds
    [JsonPropertyName("hm")] public double HpMonster { get; set; } // factor for its companions
    [JsonPropertyName("am")] public double AttackMonsters { get; set; } // likewise
    [JsonPropertyName("bdi")] public string BeforeDrama { get; set; } = "";
    [JsonPropertyName("adi")] public string AfterDrama { get; set; } = "";
    [JsonPropertyName("fwd")] public string FinalWaveDrama { get; set; } = "";
    [JsonPropertyName("durationInMinute")] public int DurationInMinute { get; set; }
    [JsonPropertyName("rl")] public string LevelReward { get; set; } = "";
}
