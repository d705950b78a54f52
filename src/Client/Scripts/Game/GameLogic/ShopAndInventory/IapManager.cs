/*
 * Answers with empty tables and no store item, so callers must cope with a missing pack, promotion
 * or price.
 */
namespace Pembra;

/// <summary>Stand-in until purchases are built: the store never opens.</summary>
public class IapManager : SceneSingleton<IapManager>
{
    public bool Initialized => false;
    public Dictionary<string, IapItemConfig> ActiveItemsConfig { get; } = [];
    public Dictionary<string, Rpc.IapPromotion> activePromitions { get; } = [];
    /// <summary>
    /// The same dictionary under a second name, so a change through either shows in both.
    /// </summary>
    public Dictionary<string, Rpc.IapPromotion> ActiveItemPromotions => activePromitions;

    public StoreItemInfo? StoreItem(string itemSku) => null;
}
