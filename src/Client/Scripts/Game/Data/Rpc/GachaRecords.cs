/*
 * Holds the answers about summons and trades as plain JSON records. GachaState is the standing
 * picture, with FreeChance entries nested by string key, and GachaResult is the outcome of one
 * summon. Both carry the guarantee count and id under the same keys, "c" and "g", so a result has
 * the values needed to bring a held state up to date. What was won arrives as a
 * UserPropertiesChange, in GachaResult and TmpTradeResult alike.
 */
using System.Text.Json.Serialization;

namespace Pembra.Rpc;

/// <summary>Answers "gacha.state".</summary>
public class GachaState
{
    /// <summary>
    /// The key differs from "gtt" of GachaTradeTimes by one letter and both have the same type, so
    /// mixing them up would raise no error and only show as wrong counts.
    /// </summary>
    [JsonPropertyName("gtti")] public Dictionary<string, int>? GachaTradeItemTimes { get; set; }
    [JsonPropertyName("c")] public int GaranteeCount { get; set; }
    [JsonPropertyName("freeChance")] public Dictionary<string, FreeChance>? FreeChance { get; set; }
    [JsonPropertyName("giw")] public List<string>? GachaIntroWatched { get; set; }
    [JsonPropertyName("gtt")] public Dictionary<string, int>? GachaTradeTimes { get; set; }
    [JsonPropertyName("g")] public string? GaranteeId { get; set; }
    [JsonPropertyName("nff")] public int NoFreeFiveStarDays { get; set; }
}

/// <summary>Which free summons are used up, and when they return.</summary>
public class FreeChance
{
    [JsonPropertyName("timeStamp")] public long TimeStamp { get; set; } // unix seconds
    [JsonPropertyName("used")] public List<string>? Used { get; set; }
}

/// <summary>Answers "gacha.couponGachaV3" and "gacha.gachaV2".</summary>
public class GachaResult
{
    [JsonPropertyName("con")] public UserPropertiesChange? GachaContent { get; set; }
    [JsonPropertyName("c")] public int GaranteeCount { get; set; }
    [JsonPropertyName("g")] public string? GaranteeId { get; set; }
    [JsonPropertyName("t")] public bool GaranteeTrigger { get; set; }
}

public class TmpTradeResult
{
    [JsonPropertyName("reward")] public List<string>? Reward { get; set; }
    [JsonPropertyName("abilities")] public List<string>? Abilities { get; set; }
    /// <summary>
    /// JSON object keys are text, so the serializer parses each one into an int. A key such as "12"
    /// becomes 12, and one that isn't a whole number makes the whole read fail.
    /// </summary>
    [JsonPropertyName("walletChange")] public Dictionary<int, int>? WalletChange { get; set; }
    [JsonPropertyName("ex")] public ExtraAction ExtraAction { get; set; }
    [JsonPropertyName("con")] public UserPropertiesChange? GachaContent { get; set; }
    [JsonPropertyName("magas")] public Dictionary<string, int>? Magas { get; set; }
    [JsonPropertyName("wcd")] public bool WalletChangeDelta { get; set; }
    [JsonPropertyName("monsters")] public List<Monster>? Monsters { get; set; }
    [JsonPropertyName("items")] public Dictionary<string, int>? Items { get; set; }
    [JsonPropertyName("cb")] public int CardBagChange { get; set; }
    [JsonPropertyName("cr")] public ChangeReason Reason { get; set; }
}
