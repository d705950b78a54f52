/*
 * Holds the boss's strength, reward, drama ids and time limit for one level of the guild raid.
 * Looking up a level means looking up its number as the DescId.
 */
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>The guild raid boss at one level; the id is the level.</summary>
public class GuildRaidBossConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("hp")] public int Hp { get; set; }
    [JsonPropertyName("attack")] public int Attack { get; set; }
    [JsonPropertyName("defense")] public int Defense { get; set; }
    [JsonPropertyName("lr")] public string LevelReward { get; set; } = "";
    [JsonPropertyName("bdi")] public string BeforeDramaId { get; set; } = "";
    [JsonPropertyName("adi")] public string AfterDramaId { get; set; } = "";
    [JsonPropertyName("fwd")] public string FinalWaveDrama { get; set; } = "";
    [JsonPropertyName("durationInMinute")] public int DurationInMinute { get; set; }

    /// <summary>
    /// Asked of the loaded tables each time, so it is of use only after loading.
    /// </summary>
    public static int MaxLevel => GameConfig.Tables.GuildRaidMaxLevel;
}
