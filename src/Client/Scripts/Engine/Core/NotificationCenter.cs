/*
 * Announces loading, scene, battle, shop, purchase and player changes to whatever has subscribed,
 * so that neither side needs a reference to the other. Code elsewhere can subscribe to an event
 * but not invoke it, which is why the raise methods exist; they pass their arguments on unchecked
 * and unchanged. Subscribers run one after another before the raise method returns, and an
 * exception in one skips the rest and reaches the raiser. Nothing is remembered, so a late
 * subscriber hears of no earlier event. GameDidLoad alone is emptied on GameClient.Restarted, and
 * player updates share a single method that picks the event by type.
 */
namespace Pembra;

public enum MenuShowType { MENU_SHOW_ALL, MENU_SHOW_TOP, MENU_SHOW_BOTTOM, MENU_HIDE_ALL }

/// <summary>
/// Sent along with a SceneObject by SendParticleSortToUi. Because Below is -1 and not 0, an unset
/// value of this type means SameLayer.
/// </summary>
public enum ParticleSortToUI { Below = -1, SameLayer = 0, Above = 1 }

/// <summary>
/// Each value stands for one event in RaiseUpdatePlayer, which matches by name, so the order here
/// is free to differ from the order of the events. A new value stays without effect until it has an
/// arm there.
/// </summary>
public enum PlayerUpdateType
{
    UPDATE_COIN,
    UPDATE_CASH,
    UPDATE_GOLDAPPLE,
    UPDATE_ENERGY,
    UPDATE_PVP_ENERGY,
    UPDATE_PLAYER,
    LEVEL_UP,
    UPDATE_EXP,
    UPDATE_NAME,
    UPDATE_FREEGACHA,
    UPDATE_EVENTGACHA,
    UPDATE_PVPPOINT,
}

/// <summary>Announces changes to whoever listens. The lists outlive a restart, so every subscriber unsubscribes itself.</summary>
public static class NotificationCenter
{
    /// <summary>
    /// Runs once, before the first use of any static member of this class, so the handler is
    /// attached a single time however often the game restarts.
    /// </summary>
    static NotificationCenter() => GameClient.Restarted += ClearGameDidLoad;

    /// <summary>
    /// The exception among the lists: it is emptied at a restart, so listeners that want the next
    /// load as well must subscribe again afterwards.
    /// </summary>
    public static event Action? GameDidLoad;
    public static void RaiseGameDidLoad() => GameDidLoad?.Invoke();
    /// <summary>
    /// Setting the field to null drops all subscribers at once, which is possible only inside the
    /// class. A raise already under way still finishes its round, because it works on the delegate
    /// it read before.
    /// </summary>
    public static void ClearGameDidLoad() => GameDidLoad = null;

    public delegate void InitProgressHandler(float percent, string? tips);
    public static event InitProgressHandler? InitProgress;
    /// <summary>
    /// The percentage is neither clamped nor checked for going backwards, and tips is null whenever
    /// the raiser has no text, so listeners must accept both.
    /// </summary>
    public static void RaiseInitProgress(float percent, string? tips = null) => InitProgress?.Invoke(percent, tips);

    public delegate void DownloadProgressHandler(float percent);
    public static event DownloadProgressHandler? DownloadProgress;
    public static void RaiseDownloadProgress(float percent) => DownloadProgress?.Invoke(percent);

    public delegate void ChangeFrameRateHandler(int frameRate);
    public static event ChangeFrameRateHandler? ChangeGameFrameRate;
    /// <summary>
    /// Only passes the wanted rate on; applying it is up to a subscriber, and with none the call
    /// has no effect.
    /// </summary>
    public static void RaiseChangeGameFrameRate(int frameRate) => ChangeGameFrameRate?.Invoke(frameRate);

    public static event Action? InitPhase1Finished;
    public static void RaiseInitPhase1Finished() => InitPhase1Finished?.Invoke();

    public static event Action? AlertManagerUpdate;
    public static void RaiseAlertManagerUpdate() => AlertManagerUpdate?.Invoke();

    public static event Action? UpdatePlayerCaptain;
    public static void RaiseUpdatePlayerCaptin() => UpdatePlayerCaptain?.Invoke();

    /// <summary>Somebody has let the player into a guild, put them out of theirs, or moved it elsewhere.</summary>
    public static event Action? UpdateGuild;
    /// <summary>
    /// Listeners are not told which of the three cases occurred or which guild it concerns, so they
    /// have to read the guild state afresh, and it must be up to date before this is called.
    /// </summary>
    public static void RaiseUpdateGuild() => UpdateGuild?.Invoke();

    /// <summary>
    /// Key and data are untyped and may be null, so raiser and listener must agree, for each
    /// GameState, on what they hold; the compiler cannot check a cast on the other side.
    /// </summary>
    public delegate void SceneChangeHandler(GameState state, object? key, object? data);
    public static event SceneChangeHandler? GameChangeScene;
    /// <summary>
    /// Changes no scene itself. RaiseChangeScene(state) sends null for key and data, and the switch
    /// happens only if a subscriber carries it out.
    /// </summary>
    public static void RaiseChangeScene(GameState state, object? key = null, object? data = null) =>
        GameChangeScene?.Invoke(state, key, data);

    /// <summary>
    /// Shared by the pre-init, init and post-init events. The four keys are plain strings told
    /// apart by position alone, so swapping two compiles without a warning.
    /// </summary>
    public delegate void GameChangeInitCompleteHandler(string key1, string key2, string key3, string key4);
    public static event GameChangeInitCompleteHandler? GamePreInitComplete;
    /// <summary>
    /// Takes no lock, despite its name: it invokes the GamePreInitComplete subscribers and returns
    /// when they are done.
    /// </summary>
    public static void RaiseGamePreInitLock(string key1, string key2, string key3, string key4) =>
        GamePreInitComplete?.Invoke(key1, key2, key3, key4);

    public static event GameChangeInitCompleteHandler? GameInitComplete;
    /// <summary>
    /// The same for the next stage: it invokes GameInitComplete only, so a listener to the pre-init
    /// event is not called again.
    /// </summary>
    public static void RaseGameInitLock(string key1, string key2, string key3, string key4) =>
        GameInitComplete?.Invoke(key1, key2, key3, key4);

#pragma warning disable CS0067 // kept as a hook: nothing raises it
    public static event GameChangeInitCompleteHandler? GamePostInitComplete;
#pragma warning restore CS0067

    public delegate void MenuHandler(MenuShowType type);
    public static event MenuHandler? GameMenuShow;
    public static void RaiseShowMenu(MenuShowType type) => GameMenuShow?.Invoke(type);

    /// <summary>
    /// From here down to UpdatePvpPoint the events stand together, and their raise methods follow
    /// in the same order, starting with RaiseShowMainBG. When adding an event, add its raise method
    /// in the second run, or nothing outside the class can trigger it.
    /// </summary>
    public static event Action<bool>? MainBGShow;

    public delegate void BattleResultHandler(bool isWin);
    public static event BattleResultHandler? BattleEnd;

    /// <summary>
    /// Independent of BattleEnd: RaiseBattleTimeOut does not report a result, so a listener that
    /// must react to either subscribes to both.
    /// </summary>
    public static event Action? BattleTimeOut;

    /// <summary>
    /// The monster comes first and the key second, the reverse of MonsterDeadHandler. The caster is
    /// named by its key, not handed over as a component.
    /// </summary>
    public delegate void BattleDropRewardHandler(MonsterComponent monster, string casterKey, bool isSkillAttack, Vector3 dropPoint);
    public static event BattleDropRewardHandler? BattleDropReward;

    public static event Action? MonsterMoveOut;

    public static event Action? MonsterInitMoveIn;

    public static event Action? MonsterMoveIn;

    public static event Action? MonsterStartAttack;

    public static event Action? BattleShowFixBonus;

    public static event Action? BattleShowRandomBonus;

    public static event Action? BattleHeroClick;

    /// <summary>
    /// The count comes with a flag for the side it belongs to, whereas
    /// UpdatePlayerSkillPointHandler carries one number and no side. Raising one of the two events
    /// does not raise the other.
    /// </summary>
    public delegate void AddSkillPointHandler(bool isPlayer, int count);
    public static event AddSkillPointHandler? SkillPointAdding;

    public delegate void UpdatePlayerSkillPointHandler(int point);
    public static event UpdatePlayerSkillPointHandler? UpdatePlayerSkillPoint;

    public delegate void UpdateAutoCastHandler(bool auto);
    public static event UpdateAutoCastHandler? UpdateAutoCast;

    /// <summary>
    /// One event serves both directions and the flag tells which. The current state is not kept
    /// here, so a listener that subscribes during a lock does not learn of it until the next
    /// change.
    /// </summary>
    public delegate void BattleLockedHandler(bool isLocked);
    public static event BattleLockedHandler? BattleLocked;

    public delegate void BattleRoadSwitchHandler(int wave, float xPos);
    public static event BattleRoadSwitchHandler? BattleRoadSwitch;

    /// <summary>
    /// Carries no result and does not lead to BattleEnd by itself; a subscriber has to look at the
    /// battle and call RaiseBattleEnd if it is over.
    /// </summary>
    public static event Action? CheckBattleEnd;

    public delegate void MonsterDeadHandler(string castKey, MonsterComponent deadMonster);
    public static event MonsterDeadHandler? MonsterDead;

    /// <summary>
    /// Caster first, then target: both have the same type, so the compiler does not notice when
    /// they are swapped.
    /// </summary>
    public delegate void AttackDamageHandler(MonsterComponent caster, MonsterComponent target, DamageData damage);
    public static event AttackDamageHandler? MonsterAttackDamage;

    public static event Action? ShowBattleMonsterReward;

    public static event Action? SkipBattleMonsterReward;

    public enum MonsterChangedFromDetailsType { Locked, Sold, Unlock, Refresh }

    public static event Action? UpdateTeamSTR;

    /// <summary>
    /// The handler types without parameters look alike but are distinct to the compiler, so a
    /// stored RefreshShopHandler cannot be added to RefreshInventory, while a plain method name
    /// fits either.
    /// </summary>
    public delegate void RefreshShopHandler();
    public static event RefreshShopHandler? RefreshShop;

    public delegate void RefreshInventoryHandler();
    public static event RefreshInventoryHandler? RefreshInventory;

    public delegate void RefreshMailBoxHandler();
    public static event RefreshMailBoxHandler? RefreshMailBox;

    public delegate void UpdateAchievementHandler();
    public static event UpdateAchievementHandler? UpdateAchievement;

    public delegate void RefreshHistoryHandler();
    public static event RefreshHistoryHandler? RefreshHistory;

    public static event Action? LockMonsterSkill;

    public static event Action? CastBossSkill;

    public static event Action? ShowMessageTip;

    public static event Action? HideMessageTip;

    public static event Action? StartTeamRepressGuide;

    public delegate void SelectFirstMonsterHandler(int slot);
    public static event SelectFirstMonsterHandler? SelectFirstMonster;

    public delegate void SetGuideModuleHandler(string key, BaseGuide guide);
    public static event SetGuideModuleHandler? SetGuideModule;

    public delegate void ParticleSortToUiHandler(SceneObject go, ParticleSortToUI psToUi);
    public static event ParticleSortToUiHandler? ParticleSortToUi;

    public static event Action? RefreshLoginReward;

    public static event Action? SharedBossTimeout;

    /// <summary>
    /// Passes on the height alone, so a listener that needs the change since last time has to
    /// remember the earlier value.
    /// </summary>
    public static event Action<float>? SharedBossViewChange;

    /// <summary>
    /// The second argument is null unless the raiser names a descId, so listeners need a path for a
    /// change without one.
    /// </summary>
    public static event Action<MonsterChangedFromDetailsType, string?>? MonsterChangedFromDetailsView;

    public static event Action? ResetBanner;

    public static event Action? RemoveStarterPackBanner;

    public static event Action<SnAccountSession>? FaceBookLogin;

    public static event Action<SnAccountSession>? EmailBind;

    public static event Action? StoreInitialized;

    /// <summary>
    /// Both objects are gone from here after the raise, so the subscriber must be in place before
    /// purchases can come in.
    /// </summary>
    public static event Action<Rpc.UserPropertiesChange, MarketPurchase>? UnhandledSuccessPurchase;

    /// <summary>
    /// Sent apart from PurchasePending and UnhandledSuccessPurchase: none of the three raise
    /// methods triggers another, so a raiser calls the one that applies.
    /// </summary>
    public static event Action<string>? SkuPurchaseSuccess;

    public static event Action? PurchasePending;

    public static event Action? OnStartRecording;

    public static event Action? OnStopRecording;

    /// <summary>
    /// A stop with an error comes through here and does not reach OnStopRecording, so clean-up
    /// needed after both kinds of stop belongs in both handlers.
    /// </summary>
    public static event Action<string>? OnStopRecordingWithError;

    public static event Action<string>? OnFinishPreview;

    public static event Action? RefreshGuildRaidScreen;

    /// <summary>
    /// One type for all twelve player events, which lets RaiseUpdatePlayer hold whichever it picks
    /// in a single variable.
    /// </summary>
    public delegate void PlayerUpdateHandler();

    public static event PlayerUpdateHandler? UpdateCoin;
    public static event PlayerUpdateHandler? UpdateCash;
    public static event PlayerUpdateHandler? UpdateGoldApple;
    public static event PlayerUpdateHandler? UpdateEnergy;
    public static event PlayerUpdateHandler? UpdatePvpEnergy;
    public static event PlayerUpdateHandler? UpdateExp;
    public static event PlayerUpdateHandler? UpdatePlayer;
    public static event PlayerUpdateHandler? LevelUp;
    public static event PlayerUpdateHandler? UpdateName;
    public static event PlayerUpdateHandler? UpdateFreeGacha;
    public static event PlayerUpdateHandler? UpdateEventGacha;
    public static event PlayerUpdateHandler? UpdatePvpPoint;
    public static void RaiseShowMainBG(bool show) => MainBGShow?.Invoke(show);

    public static void RaiseBattleEnd(bool isWin) => BattleEnd?.Invoke(isWin);

    public static void RaiseBattleTimeOut() => BattleTimeOut?.Invoke();

    public static void RaiseBattleDropReward(MonsterComponent monster, string casterKey, bool isSkillAttack, Vector3 dropPoint) =>
        BattleDropReward?.Invoke(monster, casterKey, isSkillAttack, dropPoint);

    public static void RaiseMonsterMoveOut() => MonsterMoveOut?.Invoke();

    public static void RaiseMonsterInitMoveIn() => MonsterInitMoveIn?.Invoke();

    public static void RaiseMonsterMoveIn() => MonsterMoveIn?.Invoke();

    public static void RaiseMonsterStartAttack() => MonsterStartAttack?.Invoke();

    public static void RaiseBattleShowFixBonus() => BattleShowFixBonus?.Invoke();

    public static void RaiseBattleShowRandomBonus() => BattleShowRandomBonus?.Invoke();

    public static void RaiseBattleHeroClick() => BattleHeroClick?.Invoke();

    public static void RaiseAddSkillPoint(bool isPlayer, int count) => SkillPointAdding?.Invoke(isPlayer, count);

    public static void RaiseUpdatePlayerSkillPoint(int point) => UpdatePlayerSkillPoint?.Invoke(point);

    public static void RaiseUpdateAutoCast(bool auto) => UpdateAutoCast?.Invoke(auto);

    public static void RaiseBattleLocked(bool isLocked) => BattleLocked?.Invoke(isLocked);

    public static void RaiseBattleRoadSwitch(int wave, float xPos) => BattleRoadSwitch?.Invoke(wave, xPos);

    public static void RaiseCheckBattleEnd() => CheckBattleEnd?.Invoke();

    public static void RaiseMonsterDead(string castKey, MonsterComponent deadMonster) => MonsterDead?.Invoke(castKey, deadMonster);

    public static void RaiseAttackDamage(MonsterComponent caster, MonsterComponent target, DamageData damage) =>
        MonsterAttackDamage?.Invoke(caster, target, damage);

    public static void RaiseShowBattleMonsterReward() => ShowBattleMonsterReward?.Invoke();

    public static void RaiseSkipBattleMonsterReward() => SkipBattleMonsterReward?.Invoke();

    public static void RaiseUpdateTeamSTR() => UpdateTeamSTR?.Invoke();

    public static void RaiseRefreshShop() => RefreshShop?.Invoke();

    public static void RaiseRefreshInventory() => RefreshInventory?.Invoke();

    public static void RaiseRefreshMailBox() => RefreshMailBox?.Invoke();

    public static void RaiseUpdateAchievement() => UpdateAchievement?.Invoke();

    public static void RaiseRefreshHistory() => RefreshHistory?.Invoke();

    public static void RaiseLockMonsterSkill() => LockMonsterSkill?.Invoke();

    public static void RaiseCastBossSkill() => CastBossSkill?.Invoke();

    public static void RaiseShowMessageTip() => ShowMessageTip?.Invoke();

    public static void RaiseHideMessageTip() => HideMessageTip?.Invoke();

    public static void RaiseStartTeamRepressGuide() => StartTeamRepressGuide?.Invoke();

    public static void SendSelectFirstMonster(int slot) => SelectFirstMonster?.Invoke(slot);

    public static void RaiseSetGuideModule(string key, BaseGuide guide) => SetGuideModule?.Invoke(key, guide);

    public static void SendParticleSortToUi(SceneObject go, ParticleSortToUI psToUi) => ParticleSortToUi?.Invoke(go, psToUi);

    public static void RaiseRefreshLoginReward() => RefreshLoginReward?.Invoke();

    public static void RaiseSharedBossTimeout() => SharedBossTimeout?.Invoke();

    public static void RaiseSharedBossViewChange(float height) => SharedBossViewChange?.Invoke(height);

    public static void RaiseMonsterChangedFromDetailsView(MonsterChangedFromDetailsType type, string? descId = null) =>
        MonsterChangedFromDetailsView?.Invoke(type, descId);

    public static void RaiseResetBanner() => ResetBanner?.Invoke();

    public static void RaiseRemoveStarterPackBanner() => RemoveStarterPackBanner?.Invoke();

    public static void RaiseFaceBookLogin(SnAccountSession session) => FaceBookLogin?.Invoke(session);

    public static void RaiseEmailBind(SnAccountSession session) => EmailBind?.Invoke(session);

    public static void RaiseStoreInitialized() => StoreInitialized?.Invoke();

    public static void RaiseUnhandledSuccessPurchase(Rpc.UserPropertiesChange change, MarketPurchase purchase) =>
        UnhandledSuccessPurchase?.Invoke(change, purchase);

    public static void RaiseSkuPurchaseSuccess(string sku) => SkuPurchaseSuccess?.Invoke(sku);

    public static void RaisePurchasePending() => PurchasePending?.Invoke();

    public static void RaiseStartRecording() => OnStartRecording?.Invoke();

    public static void RaiseStopRecording() => OnStopRecording?.Invoke();

    public static void RaiseStopRecordingWithError(string error) => OnStopRecordingWithError?.Invoke(error);

    public static void RaiseFinishPreview(string activityType) => OnFinishPreview?.Invoke(activityType);

    public static void RaiseRefreshGuildRaidScreen() => RefreshGuildRaidScreen?.Invoke();

    /// <summary>
    /// Turns a type into one event: UPDATE_COIN reads UpdateCoin and calls its subscribers, and the
    /// other eleven lists are left alone. UPDATE_PLAYER is no catch-all either, so it does not
    /// reach those who listen for coins or names.
    /// </summary>
    public static void RaiseUpdatePlayer(PlayerUpdateType type)
    {
        var listeners = type switch
        {
            PlayerUpdateType.UPDATE_COIN => UpdateCoin,
            PlayerUpdateType.UPDATE_CASH => UpdateCash,
            PlayerUpdateType.UPDATE_GOLDAPPLE => UpdateGoldApple,
            PlayerUpdateType.UPDATE_ENERGY => UpdateEnergy,
            PlayerUpdateType.UPDATE_PVP_ENERGY => UpdatePvpEnergy,
            PlayerUpdateType.UPDATE_EXP => UpdateExp,
            PlayerUpdateType.UPDATE_PLAYER => UpdatePlayer,
            PlayerUpdateType.LEVEL_UP => LevelUp,
            PlayerUpdateType.UPDATE_NAME => UpdateName,
            PlayerUpdateType.UPDATE_FREEGACHA => UpdateFreeGacha,
            PlayerUpdateType.UPDATE_EVENTGACHA => UpdateEventGacha,
            PlayerUpdateType.UPDATE_PVPPOINT => UpdatePvpPoint,
            _ => null,
        };
        // Null has two causes, an event without subscribers and a type without an arm, and both
        // end here quietly.
        listeners?.Invoke();
    }
}
