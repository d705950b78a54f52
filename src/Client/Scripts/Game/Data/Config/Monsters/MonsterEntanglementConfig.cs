using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>What a monster gives to the one in whose slot it sits.</summary>
public class MonsterEntanglementConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("de")] public string DelayEffect { get; set; } = "";
    [JsonPropertyName("ts")] public string Target { get; set; } = ""; // only for these owners, joined by ";"
    [JsonPropertyName("str")] public int Str { get; set; }
    [JsonPropertyName("strp")] public double StrPercentage { get; set; } // a fraction
    [JsonPropertyName("dk")] public string DescKey { get; set; } = ""; // a description shared through "MonsterDescRef"
    [JsonPropertyName("mid")] public string MonsterId { get; set; } = "";
}
