/*
 * Receives the store's events and passes them to the listener of the purchase in progress. There
 * is one slot for a listener: SetPurchaseListener fills it, and an event that ends the purchase
 * empties it. A paid purchase first goes to the server, and ends only when the grant call has
 * answered. A granted purchase that nobody waits for is announced through NotificationCenter
 * instead.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Iap;

namespace Pembra;

/// <summary>Has verified purchases granted, and tells the one purchase in progress how it goes.</summary>
public class StoreListenerImpl(int platformCode) : StoreListener
{
    PurchaseListener? currentPurchaseListener;
    string? currentSku;

    public Dictionary<string, StoreItemInfo>? StoreItems { get; private set; }
    public bool Initialized { get; private set; }
    public bool OverrideFromStore { get; private set; }

    public bool IsPurchaseOnGoing() => currentPurchaseListener != null;

    public bool SetPurchaseListener(PurchaseListener listener, string sku)
    {
        if (IsPurchaseOnGoing()) return false;
        currentPurchaseListener = listener;
        currentSku = sku;
        return true;
    }

    public override void OnStoreControllerInitiated(bool needToUpdateStoreItem, Dictionary<string, StoreItemInfo>? storeItem)
    {
        StoreItems = storeItem;
        Initialized = true;
        OverrideFromStore = needToUpdateStoreItem;
        // Raised last, so that handlers already find Initialized true and the items in place.
        NotificationCenter.RaiseStoreInitialized();
    }

    public override void OnPurchaseSuccess(MarketPurchase purchase, Action granted) =>
        JRPC.Call(Grant_MethodName, new() { [Grant_Param_platform] = platformCode, [Grant_Param_transactionId] = purchase.TransactionId },
            (success, response) =>
            {
                // The store hears of the grant only when it succeeded, and before the listener
                // does.
                if (success) granted();
                GrantResult(success, response, purchase);
            });

    public void GrantResult(bool success, RawResponse response, MarketPurchase purchase)
    {
        var waiting = End(purchase.ItemSku);
        if (!success)
        {
            waiting?.OnError($"{response.errCode}", response.errMsg);
            return;
        }
        // An answer without data counts as an empty change, so the listener is not handed null.
        var change = response.DataAsObject<UserPropertiesChange?>() ?? new();
        if (waiting != null) waiting.OnSuccess(change, purchase.TransactionId);
        else NotificationCenter.RaiseUnhandledSuccessPurchase(change, purchase);
    }

    public override void OnPurchaseCancelled(string? requestId, string? productId) => End(productId)?.OnCancelled();

    public override void OnPurchaseError(string? requestId, string? productId, string? errorCode, string? errorMessage)
    {
        End(productId)?.OnError(errorCode, errorMessage);
        RemoteLogManager.log("iapError", $"errorCode: {errorCode}, errorMessage: {errorMessage}, productionId: {productId} ");
    }

    public override void OnTryPurchasePending(string? requestId, string? productId) => WaitingFor(productId)?.OnTryPending();

    public override void OnPurchasePending()
    {
        // This event names no product, so the slot is emptied whoever waits, and the listener
        // itself is not told.
        currentPurchaseListener = null;
        NotificationCenter.RaisePurchasePending();
    }

    public override void OnPrePlaceOrderError(string sku) => End(sku)?.OnPrePlaceOrderError();

    // An earlier purchase may come to its end while the player makes another, and is no news for that one.
    PurchaseListener? WaitingFor(string? sku) => sku is null || sku == currentSku ? currentPurchaseListener : null;

    PurchaseListener? End(string? sku)
    {
        var waiting = WaitingFor(sku);
        // Emptied before the caller tells the listener, whose callback can therefore start another
        // purchase at once. With currentSku "a", an event for "b" leaves the slot as it is.
        if (waiting != null) currentPurchaseListener = null;
        return waiting;
    }
}
