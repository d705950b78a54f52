using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A monster on offer for tower points.</summary>
public class TowerTradeConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("monsterId")] public string MonsterId { get; set; } = "";
    [JsonPropertyName("price")] public int Price { get; set; }
    [JsonPropertyName("priceAdd")] public int PriceAdd { get; set; } // for each trade already made
    [JsonPropertyName("limit")] public int Limit { get; set; } // 0: none
    [JsonPropertyName("finishChapter")] public string FinishChapter { get; set; } = "";
    [JsonPropertyName("bg_img")] public string Bg_img { get; set; } = "";
    [JsonPropertyName("ten")] public bool Ten { get; set; }
    [JsonPropertyName("order")] public int Order { get; set; }

    public static int Count(bool isTen) => isTen ? 10 : 1;

    /// <summary>Ten cost what the next ten would one by one.</summary>
    public int PriceOf(int made, bool isTen) => Enumerable.Range(made, Count(isTen)).Sum(before => Price + before * PriceAdd);

    public bool Allows(int made, bool isTen) => (Ten || !isTen) && (Limit <= 0 || made + Count(isTen) <= Limit);
}
