/*
 * Joins the store front, the server and the game's listener. Created prepares the queue, the
 * message receiver and the front; Initialize then supplies the player and the listener, and must
 * run before any purchase. Stored verify jobs resume only once product information has arrived or
 * isn't needed. A purchase is ordered from the server, paid in the store and queued by
 * VerifyMarketPurchase, and its job reports back through ClosePurchase, FailPurchase or
 * TryPendingPurchase.
 */
using static Pembra.Rpc.Methods.Iap;

namespace Pembra;

/// <summary>
/// Takes a purchase along its road: order, pay, verify, grant, close. Closing comes last, so whatever breaks off on the way,
/// the store and the stored queue both still know the purchase at the next start.
/// </summary>
public class StoreController : Component
{
    public const string MessageReceiverGO = "NativeMessageReceiver";
    public const string LogCategory = "store";
    const int SetUpChecks = 10, QuickChecks = 5, MostResends = 2;

    public StoreListener storeListener = null!;
    StoreFront storeFront = null!;
    VerifyJobQueue verifyJobQueue = null!;
    SceneObject? nativeMessageReceiveGo;
    string playerId = "";
    List<string> itemSkus = [];
    int storeInfoFetch;     // requests for the products that have failed

    public StoreListener Listener => storeListener;
    public VerifyJobQueue JobQueue => verifyJobQueue;
    public StoreFront StoreFront => storeFront;

    protected override void Created()
    {
        verifyJobQueue = Node.Add<VerifyJobQueue>();
        nativeMessageReceiveGo = SceneObjectHelper.GetOrCreateSceneObject(MessageReceiverGO);
        // The object may already exist with its receiver, and a second receiver on it is avoided.
        if (nativeMessageReceiveGo.Get<NativeStoreMessageReceiver>() is null)
            nativeMessageReceiveGo.Add<NativeStoreMessageReceiver>().Constroller = this;
        storeFront = StoreFrontFactory.Instance;
        storeFront.Initialize();
    }

    protected override void Destroyed()
    {
        storeFront.Shutdown();
        nativeMessageReceiveGo?.Destroy();
    }

    public void Initialize(string playerId, List<string> itemSkus, StoreListener storeListener)
    {
        this.playerId = playerId;
        this.itemSkus = itemSkus;
        // Set before Startup, because the front may begin to report purchases from then on.
        this.storeListener = storeListener;
        storeFront.Startup(this.playerId);
        storeFront.EnableLogging();
        if (storeFront.UpdateItemsInfoFromStore()) StartRoutine(FetchItemInfo());
        else InfoUpdatedFromStore(null);
    }

    public void InfoUpdatedFromStore(Dictionary<string, StoreItemInfo>? storeItems)
    {
        storeListener.OnStoreControllerInitiated(storeFront.UpdateItemsInfoFromStore(), storeItems);
        // A restored job comes without a controller and can't run until it is handed this one. The
        // listener is told first, so it knows the products before old purchases are settled.
        verifyJobQueue.RestoreJobs(job => job.SetStoreConstroller(this));
    }

    public void InfoUpdateFromStoreFailed()
    {
        // The first and second failures send the request again and the third gives up, which makes
        // three requests at most.
        if (++storeInfoFetch > MostResends)
        {
            RemoteLogManager.log(LogCategory, "action=ignore store fetch request failed after retry");
            return;
        }
        StartRoutine(FetchItemInfo());
        RemoteLogManager.log(LogCategory, "action=resend store fetch request");
    }

    public void BuyMarketItem(string sku, Dictionary<string, object?>? additionalProperties)
    {
        // The server's order is skipped only when the setting is on, and for AliPay not even then.
        if (storeFront.Platform() != PlatformSku.AliPay && Runtime.getOrDefaultBool("disable.iap.preplace", false))
        {
            storeFront.BuyMarketItem(sku, "", additionalProperties);
            return;
        }

        Dictionary<string, object?> call = new() { [PrePlaceOrder_Param_p] = (int)storeFront.Platform(), [PrePlaceOrder_Param_itemSku] = sku };
        if (IapManager.Instance.ActiveItemPromotions.TryGetValue(sku, out var promotion)) call[PrePlaceOrder_Param_promotionId] = promotion.DescId;
        JRPC.Call(PrePlaceOrder_MethodName, call, (success, answer) =>
        {
            if (!success)
            {
                storeListener.OnPrePlaceOrderError(sku);
                return;
            }
            var order = answer.DataAsObject<Dictionary<string, object?>?>();
            // TryAdd lets the server's values win: an order {a:1} with the caller's {a:2, b:3}
            // becomes {a:1, b:3}.
            foreach (var (key, value) in additionalProperties ?? []) order?.TryAdd(key, value);
            storeFront.BuyMarketItem(sku, "", order);
        });
    }

    public void VerifyMarketPurchase(MarketPurchase marketPurchase) =>
        verifyJobQueue.AddJob(new VerifyJob(this, marketPurchase, marketPurchase.TransactionId));

    /// <summary>Has a verified purchase granted, and closes it only when that has succeeded.</summary>
    public void ClosePurchase(MarketPurchase marketPurchase, Action closed) => storeListener.OnPurchaseSuccess(marketPurchase, granted: () =>
    {
        // Runs only when the listener calls granted. The store is closed before the job is marked
        // finished, so a break between the two leaves the job unfinished.
        storeFront.ClosePurchase(marketPurchase);
        closed();
    });

    /// <summary>For a purchase that the server has refused for good.</summary>
    public void FailPurchase(MarketPurchase marketPurchase, string code, string message)
    {
        // Closed although nothing was granted, or the store would report the refused purchase at
        // every start.
        storeFront.ClosePurchase(marketPurchase);
        storeListener.OnPurchaseError(marketPurchase.RequestId, marketPurchase.ItemSku, code, message);
    }

    public void TryPendingPurchase(MarketPurchase marketPurchase) =>
        storeListener.OnTryPurchasePending(marketPurchase.RequestId, marketPurchase.ItemSku);

    IEnumerator FetchItemInfo()
    {
        for (int check = 0; check < SetUpChecks; check++)
        {
            if (storeFront.HasSetUp())
            {
                storeFront.UpdateItemPrices(itemSkus);
                yield break;
            }
            // Checks 0 to 5 wait zero seconds, and checks 6 to 9 wait 1, 2, 3 and 4, ten in all.
            // If the store isn't set up at any check, no request is made.
            yield return Wait.Seconds(Math.Max(check - QuickChecks, 0));
        }
    }
}
