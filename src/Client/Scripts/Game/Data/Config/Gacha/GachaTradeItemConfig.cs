/*
 * Prices a reward by the player's earlier purchases, counted in GachaTradeItemsStatus, apart from
 * the counts of GachaTradeConfig. Limit is only data here; no method of this class checks it.
 */
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A reward on offer at a rising price.</summary>
public class GachaTradeItemConfig : ScheduledConfig, Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("monsterId")] public string MonsterId { get; set; } = ""; // any reward text, despite the name
    [JsonPropertyName("currency")] public string Currency { get; set; } = "";
    [JsonPropertyName("price")] public int Price { get; set; }
    [JsonPropertyName("priceAdd")] public int PriceAdd { get; set; }
    [JsonPropertyName("limit")] public int Limit { get; set; } // a day; 0: none
    [JsonPropertyName("order")] public int Order { get; set; }

    public int GetBuyCount() => Player.Instance.GachaTradeItemsStatus.GetValueOrDefault(DescId);
    public void AddBuyCount(int num) => Player.Instance.GachaTradeItemsStatus[DescId] = GetBuyCount() + num;
    /// <summary>
    /// The first costs Price alone, as a missing count is 0. With 50 and 10, the third costs 70.
    /// </summary>
    public int GetCurrentPrice() => Price + PriceAdd * GetBuyCount();
}
