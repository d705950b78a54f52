using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>One wave of a story battle. The rows that share a battle id are its waves, in table order.</summary>
public class MainBattlesConfig : IWaveConfig
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("bid")] public string BattleId { get; set; } = "";
    [JsonPropertyName("msts")] public string Monsters { get; set; } = "";
    [JsonPropertyName("boss")] public string BossIndex { get; set; } = "";
    [JsonPropertyName("tl")] public int TimeLimit { get; set; } // a battle lasts the sum over its waves
    [JsonPropertyName("bi")] public string Bgi { get; set; } = "";
    [JsonPropertyName("bm")] public string Bgm { get; set; } = ""; // empty: the usual battle music
    [JsonPropertyName("sdid")] public string StDramaId { get; set; } = ""; // plays when the wave walks in
    [JsonPropertyName("r")] public string Rewards { get; set; } = "";
    [JsonPropertyName("pa")] public string ParamAttack { get; set; } = "";
    [JsonPropertyName("php")] public string ParamHp { get; set; } = "";
}
