using System.Text.Json.Serialization;

namespace Pembra;

public enum TipsDisplayMode
{
    Default, Vertical, Monster,
    PlaceHolder1, PlaceHolder2, PlaceHolder3, PlaceHolder4, PlaceHolder5, PlaceHolder6, PlaceHolder7, PlaceHolder8, PlaceHolder9,
}

/// <summary>A hint on the loading screens, with a weight for each kind of them.</summary>
public class TipConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("mode")] public TipsDisplayMode DisplayMode { get; set; }
    [JsonPropertyName("mid")] public string MonsterId { get; set; } = "";
    [JsonPropertyName("l")] public int PlayerLevel { get; set; } // shown from this level on
    [JsonPropertyName("bsw")] public int BattleShowWeight { get; set; }
    [JsonPropertyName("rsw")] public int RaidShow { get; set; }
    [JsonPropertyName("dsw")] public int DramaShowWeight { get; set; }
    [JsonPropertyName("tsw")] public int TowerShow { get; set; }
    [JsonPropertyName("desw")] public int DailyEventShow { get; set; }
}
