/*
 * Carries one wave of a routine battle under longer column names than a raid wave has. Code that
 * handles waves through IWaveConfig still works, because two explicit members translate the names
 * that differ.
 */
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>One wave of a routine battle.</summary>
public class RoutineBattleConfig : IWaveConfig
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("battleId")] public string BattleId { get; set; } = "";
    [JsonPropertyName("monsters")] public string Monsters { get; set; } = "";
    [JsonPropertyName("bossIndex")] public string BossIndex { get; set; } = "";
    [JsonPropertyName("durationLimitInSecond")] public int DurationLimitInSecond { get; set; }
    [JsonPropertyName("bgMusic")] public string BgMusic { get; set; } = "";
    [JsonPropertyName("bgImg")] public string BgImg { get; set; } = "";
    [JsonPropertyName("rewards")] public string Rewards { get; set; } = "";

    /// <summary>
    /// Explicit members are visible only through an IWaveConfig reference; on the class itself use
    /// BgImg and DurationLimitInSecond.
    /// </summary>
    string IWaveConfig.Bgi => BgImg;
    int IWaveConfig.TimeLimit => DurationLimitInSecond;
}
