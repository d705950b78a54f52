using System.Text.Json.Serialization;

namespace Pembra;

public enum RaceOverBonusType
{
    RandomBonusCRI, RandomBonusShield, RandomBonusDMG, RandomBonusSPD, RandomBonusSkillBall, RandomBonusCoins, RandomBonusItemDrop,
    RandomBonusExp, RandomBonusCardLevel,
    PlaceHolder0, PlaceHolder1, PlaceHolder2, PlaceHolder3, PlaceHolder4, PlaceHolder5, PlaceHolder6, PlaceHolder7, PlaceHolder8,
    PlaceHolder9,
}

/// <summary>A bonus that the server may draw for a pure team of the winning attribute.</summary>
public class RandomRaceOverBonusConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("type")] public RaceOverBonusType Type { get; set; }
    [JsonPropertyName("v")] public double Value { get; set; } // a fraction; a count for skill points and levels
    [JsonPropertyName("w")] public int Weight { get; set; }
}
