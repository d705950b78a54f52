/*
 * Takes a purchase from the tap to the reward. BuyMarketItem holds the screen, starts the purchase
 * in IapManager and hands it callbacks; each outcome ends the wait first, and then come the goods
 * or the notice, if any, and the statistics. When the wait grows long, OfferToLeave swaps the hold
 * for a dialog with the choice to wait on or go back. Purchases that arrive through
 * UnhandledSuccessPurchase have no wait to end, but share the reward and revenue steps.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>What the player sees of a purchase: the wait, the notice when it drags on, and the goods or the bad news.</summary>
public class IapHelper : SceneSingleton<IapHelper>
{
    public const string StarterPackId = "hollants.pembraprod.starterpack";
    const string WeekendPackId = "hollants.pembraprod.weekend_pack";
    const float Patience = 60;

    TouchHold? lockLoadingKey;
    GenericDialog? pendingDialog;
    double itemStartBuy;    // or when the player last chose to keep waiting

    static IapManager Store => IapManager.Instance;

    protected override void AfterAwake() => NotificationCenter.UnhandledSuccessPurchase += handleMissingPurchase;

    protected override void BeforeDestroy() => NotificationCenter.UnhandledSuccessPurchase -= handleMissingPurchase;

    public static IapItemConfig? StarterPackConfig() => GetIapBannerConfig(StarterPackId);

    /// <summary>None while the store is closed, or that product is not on sale.</summary>
    public static IapItemConfig? GetIapBannerConfig(string id) => IapManager.IsOpen ? Store.ActiveItemsConfig.GetValueOrDefault(id) : null;

    /// <param name="callback">Runs after the grant, before the goods are shown.</param>
    public void BuyMarketItem(IapItemConfig config, Action? callback)
    {
        // One purchase at a time: lockLoadingKey, pendingDialog and itemStartBuy have room for no
        // more.
        if (Store.IsPurchaseOnGoing) return;

        BeginWaiting();
        StatNotification.SendIapStat(StatsEventNames.IAP_OPEN, config.Sku);
        Store.BuyMarketItem(config.Sku, [], new PurchaseListenerAdapter(Succeeded, Cancelled, Failed, () => OfferToLeave(config.Sku), EndWaiting));

        void Succeeded(UserPropertiesChange change, string transactionId)
        {
            // The hold goes before the reward view opens, so that the player can touch it.
            EndWaiting();
            callback?.Invoke();
            handleSuccessPurchase(change);
            trackRevenueEvent(config.Sku, transactionId);
            trackRefreshBanner(config.Sku, config.DescId);
        }

        void Cancelled()
        {
            EndWaiting();
            StatNotification.SendIapStat(StatsEventNames.IAP_CANCEL, config.Sku);
        }

        void Failed(string? code, string? message)
        {
            EndWaiting();
            Notices.Insistent("error_label", "buy_cash_fail_message", "btn_ok");
            trackRefreshBanner(config.Sku, config.DescId);
            StatNotification.SendIapStat(StatsEventNames.IAP_ERROR, config.Sku);
        }
    }

    static void handleMissingPurchase(UserPropertiesChange change, MarketPurchase purchase)
    {
        handleSuccessPurchase(change);
        trackRevenueEvent(purchase.ItemSku, purchase.TransactionId);
        BannerManager.Instance.CheckLatePurchase(purchase.ItemSku);
    }

    // A purchase that had been granted before comes back without a reward.
    static void handleSuccessPurchase(UserPropertiesChange change)
    {
        // Leaves only this method: the callers still go on to track the purchase.
        if (change.Reward is not { Count: > 0 }) return;
        Player.Instance.HandlerRewards(change, null, nameof(ChangeReason.Iap), isFree: false);
        CustomRewardView.Show(change, "buy_success_title");
        if (change.ExtraAction == ExtraAction.ShowAsGacha)
            Game.WhenPlayerIsFree(() => CashGachaHelper.ShowCashGacha(change, isFromBanner: true));
    }

    static void trackRevenueEvent(string sku, string transactionId)
    {
        // For a sku that the store does not know, neither the event nor the charge goes out, but
        // the two statistics at the end still do. CashBuyScreen reloads its packs on that event.
        if (Store.StoreItem(sku) is { } item)
        {
            NotificationCenter.RaiseSkuPurchaseSuccess(sku);
            if (item.Price is { } price && Runtime.EnableAnalyticsAndroidIapLog)
            {
                ProductAnalyticsClient.TrackCharge((double)price.Value, new()
                {
                    ["platform"] = nameof(PlatformSku.GooglePlay),
                    ["sku"] = sku,
                    ["price"] = price.Value,
                    ["currency"] = price.CurrencyCode,
                    ["transaction"] = transactionId,
                });
            }
        }
        StatNotification.SendIapStat(StatsEventNames.IAP_SUCESS, sku);
        StatNotification.SendSingerEvent($"iap_{sku}");
    }

    static void trackRefreshBanner(string sku, string id)
    {
        if (sku is not (StarterPackId or WeekendPackId)) BannerManager.Instance.CheckRefresh(id, Navigation.Iap);
    }

    static bool existingSkuPurchaseInQueue(string sku)
    {
        bool found = false;
        // One unfinished job for the sku is enough; finished ones do not count.
        Store.Controller.JobQueue.JobsForeach(job => found |= job.purchase.ItemSku == sku && job.State != JobState.Finished);
        return found;
    }

    void BeginWaiting()
    {
        // Overwrites the last hold, so EndWaiting must have released that one before, as
        // OfferToLeave sees to.
        lockLoadingKey = TouchHold.Busy(Node);
        itemStartBuy = Clock.RealTime;
    }

    // The notice goes too: "keep waiting" for a purchase that has ended would never stop.
    void EndWaiting()
    {
        // Can run again on a hold that OfferToLeave has already released, once the purchase itself
        // ends.
        lockLoadingKey?.Release();
        if (pendingDialog.IsAlive()) pendingDialog.Close();
        pendingDialog = null;
    }

    void OfferToLeave(string sku)
    {
        // A wait begun at 100 brings no notice at 160 but does at 161, and choosing to wait on
        // starts the count anew. While a notice is open, no second one is made.
        if (pendingDialog.IsAlive() || Clock.RealTime - itemStartBuy <= Patience) return;

        // Has to precede the new dialog, since EndWaiting closes and clears pendingDialog.
        EndWaiting();
        pendingDialog = Notices
            .Insistent("title_notice", "purchase_pending_notice_title", "purchase_still_waiting_label", "purchase_back_to_game_label")
            .SetButtonCallbacks(() => Choose(BeginWaiting), () => Choose(Store.Controller.Listener.OnPurchasePending));

        void Choose(Action choice)
        {
            pendingDialog = null;
            // The purchase may have ended while the notice was open; a new hold would then have
            // nothing to release it.
            if (existingSkuPurchaseInQueue(sku)) choice();
        }
    }
}
