namespace Pembra;

/// <summary>Stand-in until purchases are built: what the store reports of one.</summary>
public class MarketPurchase;
