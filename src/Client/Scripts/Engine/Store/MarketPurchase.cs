namespace Pembra;

/// <summary>One purchase as the store reported it. The names and their order are also its stored form.</summary>
public class MarketPurchase(string itemSku, string transactionId)
{
    public string ItemSku { get; } = itemSku;
    public string TransactionId { get; } = transactionId;
    public string? ReceiptData { get; set; }
    public string? ReceiptSignature { get; set; }
    public string? DeveloperPayload { get; set; }
    public string? NotificationId { get; set; }
    public string? ReceiptUser { get; set; }
    public string? RequestId { get; set; }
    public long Timestamp { get; set; }     // in the store's own unit
    public Dictionary<string, object?>? XData { get; set; }
}
