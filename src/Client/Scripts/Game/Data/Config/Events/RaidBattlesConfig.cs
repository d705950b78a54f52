/*
 * Carries one wave's settings from short JSON keys to typed properties. Rows that share a BattleId
 * are fetched together as one battle through GameConfig.GetRaidBattleConfigs. TowerBattlesConfig
 * inherits every column, so a key renamed here is renamed for the tower table too.
 */
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>One wave of a raid battle.</summary>
public class RaidBattlesConfig : IWaveConfig
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("bid")] public string BattleId { get; set; } = "";
    [JsonPropertyName("msts")] public string Monsters { get; set; } = "";
    [JsonPropertyName("boss")] public string BossIndex { get; set; } = "";
    [JsonPropertyName("tl")] public int TimeLimit { get; set; }
    [JsonPropertyName("paramHp")] public int ParamHp { get; set; }
    [JsonPropertyName("r")] public string Rewards { get; set; } = "";
    [JsonPropertyName("bi")] public string Bgi { get; set; } = "";
    [JsonPropertyName("paramAtk")] public int ParamAtk { get; set; }
    [JsonPropertyName("sdid")] public string StartDramaId { get; set; } = "";
    [JsonPropertyName("bm")] public string Bgm { get; set; } = "";
}
