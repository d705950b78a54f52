/*
 * Carries the JSON of shop purchases and of the in-app purchase catalogue and its verification.
 */
using System.Text.Json.Serialization;

namespace Pembra.Rpc;

/// <summary>Answers "goods.buyV3".</summary>
public class GoodsBuy
{
    [JsonPropertyName("u")] public UserPropertiesChange? UserChange { get; set; }
    [JsonPropertyName("gu")] public Dictionary<string, int>? GoodsFilter { get; set; }
}

/// <summary>Answers "iap.getItemIdsV2".</summary>
public class IapInit
{
    /// <summary>
    /// Sent apart from ActiveItemIds; nothing here checks that the active ids also occur in this
    /// list.
    /// </summary>
    [JsonPropertyName("all")] public List<string>? AllItemIds { get; set; }
    [JsonPropertyName("active")] public List<string>? ActiveItemIds { get; set; }
    [JsonPropertyName("promot")] public Dictionary<string, IapPromotion>? Promotions { get; set; }
}

public class IapPromotion
{
    [JsonPropertyName("descId")] public string? DescId { get; set; }
    [JsonPropertyName("notify")] public bool Notify { get; set; }
}

/// <summary>
/// An absent "success" reads as false, so an incomplete answer counts as not verified.
/// </summary>
public class IapVerifyResult
{
    [JsonPropertyName("success")] public bool Success { get; set; }
    [JsonPropertyName("status")] public int Status { get; set; }
}
