namespace Pembra;

/// <summary>Stand-in until purchases are built: of all that the store says about a product, only its price.</summary>
public record StoreItemInfo(string LocalizedPrice);
