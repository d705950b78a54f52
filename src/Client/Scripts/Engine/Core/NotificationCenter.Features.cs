/*
 * Lets game features such as shops, guides, purchases and screen recording tell listeners that
 * something happened without knowing who they are. Each event has a static method right below it
 * that invokes it, since C# lets an event be invoked only from inside its own class. That method
 * calls the subscribers at once, on the caller's thread and in the order they subscribed, and does
 * nothing when there are none. No call is stored or replayed, so a listener must subscribe before
 * the raise. The lists are static and keep their subscribers reachable until they unsubscribe.
 */
namespace Pembra;

/// <summary>
/// The explicit numbers order the three around zero and make SameLayer the default value of the
/// type; numbered automatically, Below would be 0 and so the default.
/// </summary>
public enum ParticleSortToUI { Below = -1, SameLayer = 0, Above = 1 }

public static partial class NotificationCenter
{
    public enum MonsterChangedFromDetailsType { Locked, Sold, Unlock, Refresh }

    public static event Action? UpdateTeamSTR;
    public static void RaiseUpdateTeamSTR() => UpdateTeamSTR?.Invoke();

    /// <summary>
    /// A delegate type of its own, not Action: method groups and lambdas without parameters fit it,
    /// but a variable already typed as Action does not convert to it.
    /// </summary>
    public delegate void RefreshShopHandler();
    public static event RefreshShopHandler? RefreshShop;
    public static void RaiseRefreshShop() => RefreshShop?.Invoke();

    public delegate void RefreshInventoryHandler();
    public static event RefreshInventoryHandler? RefreshInventory;
    public static void RaiseRefreshInventory() => RefreshInventory?.Invoke();

    public delegate void RefreshMailBoxHandler();
    public static event RefreshMailBoxHandler? RefreshMailBox;
    public static void RaiseRefreshMailBox() => RefreshMailBox?.Invoke();

    public delegate void UpdateAchievementHandler();
    public static event UpdateAchievementHandler? UpdateAchievement;
    public static void RaiseUpdateAchievement() => UpdateAchievement?.Invoke();

    public delegate void RefreshHistoryHandler();
    public static event RefreshHistoryHandler? RefreshHistory;
    public static void RaiseRefreshHistory() => RefreshHistory?.Invoke();

    public static event Action? LockMonsterSkill;
    public static void RaiseLockMonsterSkill() => LockMonsterSkill?.Invoke();

    public static event Action? CastBossSkill;
    public static void RaiseCastBossSkill() => CastBossSkill?.Invoke();

    /// <summary>
    /// Showing and hiding are two separate events and no visible state is kept here, so a listener
    /// needs both and must cope with a hide that no show came before.
    /// </summary>
    public static event Action? ShowMessageTip;
    public static void RaiseShowMessageTip() => ShowMessageTip?.Invoke();

    public static event Action? HideMessageTip;
    public static void RaiseHideMessageTip() => HideMessageTip?.Invoke();

    public static event Action? StartTeamRepressGuide;
    public static void RaiseStartTeamRepressGuide() => StartTeamRepressGuide?.Invoke();

    public delegate void SelectFirstMonsterHandler(int slot);
    public static event SelectFirstMonsterHandler? SelectFirstMonster;
    /// <summary>
    /// The slot goes out as given, without a range check, so listeners have to cope with any int.
    /// </summary>
    public static void SendSelectFirstMonster(int slot) => SelectFirstMonster?.Invoke(slot);

    public delegate void SetGuideModuleHandler(string key, BaseGuide guide);
    public static event SetGuideModuleHandler? SetGuideModule;
    public static void RaiseSetGuideModule(string key, BaseGuide guide) => SetGuideModule?.Invoke(key, guide);

    public delegate void ParticleSortToUiHandler(SceneObject go, ParticleSortToUI psToUi);
    public static event ParticleSortToUiHandler? ParticleSortToUi;
    public static void SendParticleSortToUi(SceneObject go, ParticleSortToUI psToUi) => ParticleSortToUi?.Invoke(go, psToUi);

    public static event Action? RefreshLoginReward;
    public static void RaiseRefreshLoginReward() => RefreshLoginReward?.Invoke();

    public static event Action? SharedBossTimeout;
    public static void RaiseSharedBossTimeout() => SharedBossTimeout?.Invoke();

    public static event Action<float>? SharedBossViewChange;
    public static void RaiseSharedBossViewChange(float height) => SharedBossViewChange?.Invoke(height);

    public static event Action<MonsterChangedFromDetailsType, string?>? MonsterChangedFromDetailsView;
    /// <summary>
    /// A raise with only Refresh sends null as descId, so listeners must test it before they use it
    /// as a key.
    /// </summary>
    public static void RaiseMonsterChangedFromDetailsView(MonsterChangedFromDetailsType type, string? descId = null) =>
        MonsterChangedFromDetailsView?.Invoke(type, descId);

    public static event Action? ResetBanner;
    public static void RaiseResetBanner() => ResetBanner?.Invoke();

    public static event Action? RemoveStarterPackBanner;
    public static void RaiseRemoveStarterPackBanner() => RemoveStarterPackBanner?.Invoke();

    public static event Action<SnAccountSession>? FaceBookLogin;
    public static void RaiseFaceBookLogin(SnAccountSession session) => FaceBookLogin?.Invoke(session);

    public static event Action<SnAccountSession>? EmailBind;
    public static void RaiseEmailBind(SnAccountSession session) => EmailBind?.Invoke(session);

    public static event Action? StoreInitialized;
    public static void RaiseStoreInitialized() => StoreInitialized?.Invoke();

    public static event Action<Rpc.UserPropertiesChange, MarketPurchase>? UnhandledSuccessPurchase;
    /// <summary>
    /// Change and purchase are handed over once and not kept, so whoever deals with them has to be
    /// subscribed before this is called.
    /// </summary>
    public static void RaiseUnhandledSuccessPurchase(Rpc.UserPropertiesChange change, MarketPurchase purchase) =>
        UnhandledSuccessPurchase?.Invoke(change, purchase);

    public static event Action<string>? SkuPurchaseSuccess;
    public static void RaiseSkuPurchaseSuccess(string sku) => SkuPurchaseSuccess?.Invoke(sku);

    public static event Action? PurchasePending;
    public static void RaisePurchasePending() => PurchasePending?.Invoke();

    public static event Action? OnStartRecording;
    public static void RaiseStartRecording() => OnStartRecording?.Invoke();

    public static event Action? OnStopRecording;
    public static void RaiseStopRecording() => OnStopRecording?.Invoke();

    /// <summary>
    /// Raised instead of OnStopRecording, not in addition to it: a listener that resets itself
    /// whenever recording stops needs both events.
    /// </summary>
    public static event Action<string>? OnStopRecordingWithError;
    public static void RaiseStopRecordingWithError(string error) => OnStopRecordingWithError?.Invoke(error);

    public static event Action<string>? OnFinishPreview;
    public static void RaiseFinishPreview(string activityType) => OnFinishPreview?.Invoke(activityType);

    public static event Action? RefreshGuildRaidScreen;
    public static void RaiseRefreshGuildRaidScreen() => RefreshGuildRaidScreen?.Invoke();
}
