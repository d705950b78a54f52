namespace Pembra;

/// <summary>All that the game hears of the store.</summary>
public abstract class StoreListener
{
    public virtual void OnStoreControllerInitiated(bool needToUpdateStoreItem, Dictionary<string, StoreItemInfo>? storeItem) { }
    public virtual void OnPurchaseInitiated(string? requestId, string? productId) { }
    public virtual void OnPurchaseCancelled(string? requestId, string? productId) { }

    /// <summary>A verification has ended without a final answer, and will be tried again.</summary>
    public virtual void OnTryPurchasePending(string? requestId, string? productId) { }

    /// <summary>The player has stopped waiting for it.</summary>
    public virtual void OnPurchasePending() { }
    public virtual void OnPurchaseError(string? requestId, string? productId, string? errorCode, string? errorMessage) { }
    public virtual void OnPrePlaceOrderError(string sku) { }

    /// <summary>The server has verified the purchase.</summary>
    /// <param name="granted">To be called once the goods are safely the player's. Until then the purchase stays open.</param>
    public abstract void OnPurchaseSuccess(MarketPurchase purchase, Action granted);
}
