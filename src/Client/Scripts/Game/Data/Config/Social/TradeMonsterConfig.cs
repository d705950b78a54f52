using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A monster that may be auctioned, and the limits of its price.</summary>
public class TradeMonsterConfig : ScheduledConfig, Discriptive
{
    /// <summary>How many sales a player can have at a time.</summary>
    public const int SaleSlots = 3;

    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("c")] public string Currency { get; set; } = "";
    [JsonPropertyName("pMin")] public int PriceMin { get; set; }
    [JsonPropertyName("pMax")] public int PriceMax { get; set; } // a bid of this much buys at once
    [JsonPropertyName("ps")] public int PriceStep { get; set; }
    [JsonPropertyName("pi")] public int PriceInit { get; set; } // until there is an average
    [JsonPropertyName("tl")] public bool TimeLimit { get; set; }
    [JsonPropertyName("o")] public int Order { get; set; }
    [JsonPropertyName("ver")] public string Ver { get; set; } = "";

    [JsonIgnore] public Currency TradeCurrency => Wallet.CurrencyConvertMap[Currency];

    /// <summary>The nearest price that the steps reach, towards the least one.</summary>
    public static int OnGrid(int price, int least, int step) => step == 0 ? least : least + (price - least) / step * step;

    public int OnGrid(int price) => OnGrid(price, PriceMin, PriceStep);
}
