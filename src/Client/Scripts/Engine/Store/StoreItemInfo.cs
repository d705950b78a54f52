namespace Pembra;

/// <param name="CurrencyCode">By ISO 4217, such as CNY.</param>
public record Price(decimal Value, string CurrencyCode);

/// <summary>What the store says about one product.</summary>
public class StoreItemInfo(string? itemName, string? itemDescription, string? itemPrice, Price? p)
{
    public readonly string? ItemName = itemName, ItemDescription = itemDescription;
    public readonly Price? Price = p;
    readonly string? ItemPrice = itemPrice;

    public StoreItemInfo(string? itemName, string? itemDescription, Price? itemPrice) : this(itemName, itemDescription, null, itemPrice) { }

    /// <summary>The store's own wording wins over ours.</summary>
    public string LocalizedPrice
    {
        get
        {
            if (!string.IsNullOrEmpty(ItemPrice)) return ItemPrice;
            return Price is null ? "" : IapManager.GetPriceInStoreLocale(Price.Value, Price.CurrencyCode);
        }
    }
}
