using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A better reward for one pack at its usual price. Only the server reads it.</summary>
public class IapPromotionConfig : ScheduledConfig, Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("item")] public string ItemId { get; set; } = "";
    [JsonPropertyName("reward")] public string Reward { get; set; } = "";   // in place of the pack's own
    [JsonPropertyName("firstOnly")] public bool FirstOnly { get; set; }     // for a player who has never bought the pack
    [JsonPropertyName("daysOfWeek")] public List<int> DaysOfWeek { get; set; } = []; // Sunday is 0; none is every day
    [JsonPropertyName("notify")] public bool Notify { get; set; }           // lights the shop's badge
}
