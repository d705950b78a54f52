/*
 * Holds a world boss's figures for one level, with both skill timetables kept as unparsed text. Hp
 * is a long, so it can exceed the int range.
 */
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A world boss at one level.</summary>
public class WbLvConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("bossId")] public string BossId { get; set; } = "";
    [JsonPropertyName("bossLv")] public int BossLv { get; set; }
    [JsonPropertyName("hp")] public long Hp { get; set; }
    [JsonPropertyName("defense")] public int Defense { get; set; }
    [JsonPropertyName("s")] public string SkillLevel { get; set; } = ""; // its timetable: second,skill;…
    [JsonPropertyName("ks")] public string KillSkill { get; set; } = ""; // its timetable once enraged
    [JsonPropertyName("rl")] public string LevelReward { get; set; } = "";

    /// <summary>
    /// Looked up through the current tables on each read, so it follows when GameConfig replaces
    /// them.
    /// </summary>
    public static Dictionary<string, int> BossMaxLevel => GameConfig.Tables.WorldBossMaxLevels;
}
