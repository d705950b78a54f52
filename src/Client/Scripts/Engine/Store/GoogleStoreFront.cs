/*
 * Passes the store operations on to the Google Play plug-in, reached through NativeBridge.
 * Initialize must succeed before the other operations have an effect; after Shutdown they do
 * nothing again until the next Initialize.
 */
namespace Pembra;

/// <summary>Each operation is one call of the store's plug-in, and does nothing while there is none.</summary>
public class GoogleStoreFront : AbstractStoreFront
{
    public const string PluginClass = "com.velkorasoft.pembra.AndroidStoreGoogleImplV2";
    const string PluginName = "com.velkorasoft.pembra.AndroidStoreGoogleImp";

    SimulatedStore? androidStoreInstance;

    /// <summary>
    /// Throws when the class is not found or its instance is not a SimulatedStore; in both cases
    /// the field keeps its former value.
    /// </summary>
    public override void Initialize()
    {
        var getInstance = NativeBridge.FindClass(PluginClass) ?? throw new InvalidOperationException($"Could not find java class: {PluginName}");
        androidStoreInstance = getInstance() as SimulatedStore
            ?? throw new InvalidOperationException($"Could not find instance of java class: {PluginName}");
        // The name passed here is the one that NativeStoreMessageReceiver compares with
        // STORE_FRONT_TYPE to read Google's fields.
        androidStoreInstance.initialize(StoreController.MessageReceiverGO, nameof(GoogleStoreFront));
    }

    public override bool HasSetUp() => androidStoreInstance?.hasSetUp() ?? false;

    public override void Startup(string playerId) => androidStoreInstance?.startup(playerId, NativeBridge.CurrentActivity);

    /// <summary>
    /// The plug-in is destroyed before the reference is dropped; a second call does nothing.
    /// </summary>
    public override void Shutdown()
    {
        androidStoreInstance?.destroy();
        androidStoreInstance = null;
    }

    public override void ClosePurchase(MarketPurchase purchase) => androidStoreInstance?.closePurchase(
        purchase.RequestId, purchase.TransactionId, purchase.NotificationId, purchase.ReceiptData, purchase.ReceiptSignature);

    /// <summary>
    /// The SKUs travel as one text, "a,b" for two of them, so a SKU must not contain a comma.
    /// </summary>
    public override void UpdateItemPrices(List<string> itemSkus) => androidStoreInstance?.fetchItemInfo(string.Join(',', itemSkus));

    public override void RestoreNonConsumablePurchases() => androidStoreInstance?.restorePurchases();

    public override void EnableLogging() => androidStoreInstance?.enableLogging();

    public override PlatformSku Platform() => PlatformSku.GooglePlay;

    /// <summary>
    /// The properties go to the plug-in as JSON text. Without a plug-in the arguments are not
    /// evaluated, so nothing is written.
    /// </summary>
    protected override void buyMarketItemAfterPlaceOrder(string itemSku, string variantCode, Dictionary<string, object?>? additionalProperties) =>
        androidStoreInstance?.purchase(itemSku, variantCode, NativeBridge.CurrentActivity, Json.Write(additionalProperties));
}
