/*
 * Prices a monster by how many the player has already bought. The counts live in the player's
 * GachaTradeStatus under DescId, not in this row, so the table itself stays unchanged by
 * purchases.
 */
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A monster on offer at a rising price.</summary>
public class GachaTradeConfig : ScheduledConfig, Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("monsterId")] public string MonsterId { get; set; } = "";
    [JsonPropertyName("currency")] public string Currency { get; set; } = "";
    [JsonPropertyName("price")] public int Price { get; set; }
    [JsonPropertyName("priceAdd")] public int PriceAdd { get; set; } // for each one already bought
    [JsonPropertyName("limit")] public int Limit { get; set; } // 0: none
    [JsonPropertyName("refreshableUnit")] public RefreshableUnit RefreshableUnit { get; set; }
    [JsonPropertyName("dailyRefresh")] public bool DailyRefresh { get; set; }
    [JsonPropertyName("order")] public int Order { get; set; }

    [JsonIgnore] public Currency CurrencyType { get; private set; }

    public override void postLoad()
    {
        base.postLoad();
        // A currency name missing from the map falls back to GoldApple. The enum needs its
        // namespace because the Currency property hides it here.
        CurrencyType = Wallet.CurrencyConvertMap.GetValueOrDefault(Currency, Pembra.Currency.GoldApple);
    }

    public int GetBuyCount() => Player.Instance.GachaTradeStatus.GetValueOrDefault(DescId);
    public void AddBuyCount(int num) => Player.Instance.GachaTradeStatus[DescId] = GetBuyCount() + num;
    /// <summary>
    /// Price 100 with PriceAdd 20 gives 160 after three purchases. Read it before AddBuyCount,
    /// which raises it.
    /// </summary>
    public int GetCurrentPrice() => Price + PriceAdd * GetBuyCount();
    public bool ReachBuyLimit() => Limit > 0 && GetBuyCount() >= Limit && RefreshableUnit != RefreshableUnit.Never;
}
