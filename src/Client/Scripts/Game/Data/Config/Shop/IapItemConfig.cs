/*
 * Holds one pack sold through a store: its product id, reward, prices and the times it is offered.
 * It is data only, and an IapPromotionConfig row can put a better reward in place of Reward.
 */
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>
/// A row without "var" reads as None. Where the JSON gives numbers, a member's position is its
/// value, so one added in the middle would change the meaning of existing rows.
/// </summary>
public enum IapVariation
{
    None, DailyOnce, Once, WeeklyOnce,
    PlaceHolder1, PlaceHolder2, PlaceHolder3, PlaceHolder4, PlaceHolder5, PlaceHolder6, PlaceHolder7, PlaceHolder8, PlaceHolder9,
}

/// <summary>An offer for real money.</summary>
public class IapItemConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("sku")] public string Sku { get; set; } = ""; // the store's product id
    [JsonPropertyName("reward")] public string Reward { get; set; } = "";
    [JsonPropertyName("price")] public int Price { get; set; }
    [JsonPropertyName("twd")] public string Twd { get; set; } = "";
    [JsonPropertyName("rmb")] public string Rmb { get; set; } = "";
    [JsonPropertyName("var")] public IapVariation Variation { get; set; }
    [JsonPropertyName("showInList")] public bool ShowInList { get; set; }
    [JsonPropertyName("showPromo")] public bool ShowPromo { get; set; }
    /// <summary>
    /// A row that leaves the key out keeps the empty list, not null.
    /// </summary>
    [JsonPropertyName("daysOfWeek")] public List<int> DaysOfWeek { get; set; } = []; // Sunday is 0
    [JsonPropertyName("start")] public string Start { get; set; } = "";
    [JsonPropertyName("end")] public string End { get; set; } = "";
    [JsonPropertyName("picVersion")] public int PicVersion { get; set; }
}
