/*
 * Holds one gold offer of the shop: its contents, price, limits and texts. Start and End stay
 * plain text here, and SellsOne is the one place that takes Contents apart.
 */
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>Something the shop sells for gold.</summary>
public class GoodsConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("ct")] public string Contents { get; set; } = ""; // one reward: item_1[1]
    [JsonPropertyName("price")] public int Price { get; set; }
    [JsonPropertyName("order")] public int Order { get; set; } // -1: not listed
    [JsonPropertyName("au")] public bool AskUse { get; set; } // offer to use it at once
    [JsonPropertyName("showPromotion")] public bool ShowPromotion { get; set; }
    [JsonPropertyName("dr")] public bool DailyReset { get; set; }
    [JsonPropertyName("dlc")] public int DailyLimitCount { get; set; }
    [JsonPropertyName("start")] public string Start { get; set; } = "";
    [JsonPropertyName("end")] public string End { get; set; } = "";
    [JsonPropertyName("promotion")] public string Promotion { get; set; } = "";
    [JsonPropertyName("descriptionJp")] public string DescriptionJp { get; set; } = "";
    [JsonPropertyName("nameJp")] public string NameJp { get; set; } = "";

    /// <summary>
    /// "item_1[1]" loses its last bracket and splits into "item_1" and "1", so it matches item "1".
    /// The underscore in the comparison keeps "item_11[1]" from matching too, and a pack of
    /// several, such as "item_1[5]", gives false.
    /// </summary>
    public bool SellsOne(string itemId) =>
        Contents.Trim(']').Split('[') is [var name, "1", ..] && name.EndsWith($"_{itemId}", StringComparison.Ordinal);
}
