/*
 * Separates the purchase flow from the platform's store, with a base class whose methods do
 * nothing or give defaults, so that a front overrides only what it needs. The controller calls
 * Initialize, Startup and EnableLogging in that order, and asks HasSetUp before it requests
 * prices.
 */
namespace Pembra;

/// <summary>The way to one platform's store. Its answers come as messages to the <see cref="NativeStoreMessageReceiver"/>.</summary>
public interface StoreFront
{
    void Initialize();
    bool HasSetUp();

    /// <summary>Whether names and prices come from the store instead of the game's own rows.</summary>
    bool UpdateItemsInfoFromStore();
    /// <summary>
    /// May return before the store is ready; HasSetUp tells when it is.
    /// </summary>
    void Startup(string playerId);
    void Shutdown();
    void BuyMarketItem(string itemSku, string variantCode, Dictionary<string, object?>? additionalProperties);

    /// <summary>After this the store never speaks of the purchase again.</summary>
    void ClosePurchase(MarketPurchase purchase);
    void UpdateItemPrices(List<string> itemSkus);
    void FinishPurchase(MarketPurchase purchase);
    void RestoreNonConsumablePurchases();
    void CreatePurchase(MarketPurchase purchase);
    void CreateFailedPurchase(string transactionIdentifier, string itemSku, string variantCode, string errorMessage);
    void EnableLogging();
    PlatformSku Platform();
}

public static class StoreFrontFactory
{
    /// <summary>
    /// Made at first use and then kept, so a later controller gets the same front and calls
    /// Initialize on it after an earlier Shutdown.
    /// </summary>
    public static StoreFront Instance => field ??= new GoogleStoreFront();
}

/// <summary>
/// A front that leaves UpdateItemsInfoFromStore true must override UpdateItemPrices so that an
/// answer comes, because the controller resumes stored verify jobs only after it.
/// </summary>
public abstract class AbstractStoreFront : StoreFront
{
    public virtual void Initialize() { }
    public virtual bool HasSetUp() => true;
    public virtual bool UpdateItemsInfoFromStore() => true;
    public virtual void Startup(string playerId) { }
    public virtual void Shutdown() { }

    /// <summary>
    /// Passes straight on; a front can override this step and keep its store call in the other.
    /// </summary>
    public virtual void BuyMarketItem(string itemSku, string variantCode, Dictionary<string, object?>? additionalProperties) =>
        buyMarketItemAfterPlaceOrder(itemSku, variantCode, additionalProperties);

    public virtual void ClosePurchase(MarketPurchase purchase) { }
    public virtual void UpdateItemPrices(List<string> itemSkus) { }
    public virtual void FinishPurchase(MarketPurchase purchase) { }
    public virtual void RestoreNonConsumablePurchases() { }
    public virtual void CreatePurchase(MarketPurchase purchase) { }
    public virtual void CreateFailedPurchase(string transactionIdentifier, string itemSku, string variantCode, string errorMessage) { }
    public virtual void EnableLogging() { }
    public virtual PlatformSku Platform() => PlatformSku.TestPlatform;

    protected virtual void buyMarketItemAfterPlaceOrder(
        string itemSku, string variantCode, Dictionary<string, object?>? additionalProperties)
    { }
}

// A release for one of these stores fills in its front.

public class AppleStoreFront : AbstractStoreFront
{
    public override PlatformSku Platform() => PlatformSku.Apple;
}

public class AliStoreFront : AbstractStoreFront
{
    /// <summary>
    /// This value makes the controller place a server order for every purchase.
    /// </summary>
    public override PlatformSku Platform() => PlatformSku.AliPay;
}

public class P99StoreFront : AbstractStoreFront
{
    public override PlatformSku Platform() => PlatformSku.P99;
}

public class DummyStoreFront : AbstractStoreFront
{
    /// <summary>
    /// Makes the controller skip the fetch and go on at once with no store items.
    /// </summary>
    public override bool UpdateItemsInfoFromStore() => false;
}
