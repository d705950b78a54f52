/*
 * Turns the text columns of a summon into prices, rates and free periods, then answers what a
 * number of summons costs and when one is free. postLoad does the parsing and has to run before
 * PriceOf or the free chance methods are used, since FreeChancePeriods is null until then.
 */
using System.Globalization;
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A kind of summon with its prices, rates and free hours.</summary>
public class GachaConfig : Discriptive, IExtensisbleConfig
{
    const int Bundle = 10;

    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("price")] public string Price { get; set; } = ""; // gold[50]
    [JsonPropertyName("priceMulti")] public string PriceMulti { get; set; } = ""; // for ten
    [JsonPropertyName("summonRates")] public string SummonRates { get; set; } = ""; // rarity,rate;…
    [JsonPropertyName("freeChances")] public string FreeChances { get; set; } = ""; // [1200,1400],[1800,2000]
    [JsonPropertyName("nameLocKey")] public string NameLocKey { get; set; } = "";
    [JsonPropertyName("ver")] public string Ver { get; set; } = "";

    [JsonIgnore] public PeriodsInAday FreeChancePeriods { get; private set; } = null!;
    [JsonIgnore] public Dictionary<int, string> MonsterSummonRates { get; } = [];
    [JsonIgnore] public WalletItem? PriceCurrency { get; private set; }
    [JsonIgnore] public WalletItem? PriceMultiCurrency { get; private set; }

    public void postLoad()
    {
        FreeChancePeriods = PeriodsInAday.Parse(FreeChances);
        parseSummonRates();
        if (Price != "") PriceCurrency = WalletItem.Parse(Price);
        if (PriceMulti != "") PriceMultiCurrency = WalletItem.Parse(PriceMulti);
    }

    /// <summary>Ten at once may have a price of their own. None when this summon is not for sale.</summary>
    public WalletItem? PriceOf(int summons)
    {
        // With a price of gold[50], 3 summons cost 150. Ten cost PriceMulti if that is set,
        // otherwise 500. A row with only PriceMulti sells ten but returns null for any other
        // number.
        if (summons == Bundle && PriceMultiCurrency != null) return PriceMultiCurrency;
        // A new item is built so that the shared PriceCurrency keeps its count for one summon.
        return PriceCurrency is { } one ? new() { Type = one.Type, Count = one.Count * summons } : null;
    }

    public PeriodInADay? findAnyFreeChance(ZonedDateTime time) => FreeChancePeriods.find(time);
    public PeriodInADay? findNextFreeChance(ZonedDateTime time) => FreeChancePeriods.findNextAvailablePeriod(time);

    public void parseSummonRates()
    {
        // Clearing first lets this run again without leaving old rarities behind.
        MonsterSummonRates.Clear();
        // A piece without a comma is skipped, a rarity that is not a number is filed under 0, and
        // a repeated rarity keeps its last rate.
        foreach (string piece in SummonRates.Split(';'))
            if (piece.Split(',') is [var rarity, var rate, ..])
                MonsterSummonRates[int.TryParse(rarity, CultureInfo.InvariantCulture, out int number) ? number : 0] = rate;
    }
}
