/*
 * Keeps features apart from usage reporting: a feature calls a static Send method, which raises
 * the matching static event with the same arguments. Listeners run synchronously on the caller's
 * thread, in the order they subscribed, before Send returns. A report with no listener is dropped
 * and not replayed, so subscribe before the reports that matter. The subscriptions are the only
 * state held, and being static they keep a listener's object alive until it unsubscribes or
 * Silence clears them. Values are forwarded unchecked, so ranges and nulls are a matter for sender
 * and listener.
 */
using System.Reflection;

namespace Pembra;

/// <summary>Where features report what the player did. <see cref="StatManager"/> turns the reports into usage events.</summary>
public static class StatNotification
{
    public static event Action<string>? TrackSingerEvent;
    /// <summary>
    /// The ?. reads the delegate once, so a listener removed on another thread between the null
    /// test and the call cannot cause a null reference. An exception thrown by a listener reaches
    /// the feature that sent the report and skips the listeners after it. The other Send methods
    /// behave the same way.
    /// </summary>
    public static void SendSingerEvent(string name) => TrackSingerEvent?.Invoke(name);

    public static event Action<string>? TrackBeginLoginEvent;
    public static void SendBeginLoginEvent(string name) => TrackBeginLoginEvent?.Invoke(name);

    public static event Action<string>? TrackEndLoginEvent;
    public static void SendEndLoginEvent(string name) => TrackEndLoginEvent?.Invoke(name);

    public static event Action<string, string?>? TrackIapStat;
    /// <summary>
    /// sku may be null, so a listener that builds a name or a lookup from it has to handle that
    /// case.
    /// </summary>
    public static void SendIapStat(string key, string? sku) => TrackIapStat?.Invoke(key, sku);

    public static event Action<int>? TrackUserLevel;
    public static void SendUserLevel(int level) => TrackUserLevel?.Invoke(level);

    public static event Action<string>? TrackLoadTime;
    /// <summary>
    /// The time travels as text, so its unit and format are fixed by the caller and a listener
    /// cannot do sums with it unless it parses it first.
    /// </summary>
    public static void SendLoadTime(string loadTime) => TrackLoadTime?.Invoke(loadTime);

    public static event Action<string>? TrackFtueStep;
    public static void SendFtueStep(string step) => TrackFtueStep?.Invoke(step);

    public static event Action<string>? TrackBannerTap;
    public static void SendBannerTap(string bannerId) => TrackBannerTap?.Invoke(bannerId);

    /// <summary>
    /// A named delegate gives the parameters names, which Action&lt;string, string, float,
    /// float&gt; would not; two strings and two floats in a row are easy to mix up.
    /// </summary>
    public delegate void TrackAndroidBattleFPSHandler(string device, string graphic, float fps, float battery);
    public static event TrackAndroidBattleFPSHandler? TrackAndroidFPS;
    /// <summary>
    /// No limit is tested here: a call with fps 60 is raised just like one with fps 12. The caller
    /// decides what counts as low before calling.
    /// </summary>
    public static void SendAndroidLowFPSData(string device, string graphic, float fps, float battery) =>
        TrackAndroidFPS?.Invoke(device, graphic, fps, battery);

    public static event Action<int, string?>? TrackEditLeader;
    /// <summary>
    /// A null cardId is passed on as it is, here and in SendEditMember, so listeners to either
    /// event must accept it.
    /// </summary>
    public static void SendEditLeader(int partyId, string? cardId) => TrackEditLeader?.Invoke(partyId, cardId);

    public static event Action<int, string?>? TrackEditMember;
    public static void SendEditMember(int partyId, string? cardId) => TrackEditMember?.Invoke(partyId, cardId);

    public static event Action<string, string>? TrackDoMerge;
    /// <summary>
    /// Both ids are strings, so the compiler won't notice a swap: the card comes first, the
    /// material second.
    /// </summary>
    public static void SendDoMerge(string cardId, string materialId) => TrackDoMerge?.Invoke(cardId, materialId);

    public static event Action<int>? TrackMergeLevelUp;
    public static void SendMergeLevelUp(int level) => TrackMergeLevelUp?.Invoke(level);

    public static event Action<string>? TrackSortMonster;
    public static void SendSortMonster(string state) => TrackSortMonster?.Invoke(state);

    public static event Action<string>? TrackFilterMonster;
    public static void SendFilterMonster(string filter) => TrackFilterMonster?.Invoke(filter);

    public static event Action<string>? TrackShowMonsterDetail;
    public static void SendShowMonsterDetail(string cardId) => TrackShowMonsterDetail?.Invoke(cardId);

    public static event Action<string>? TrackSellMonster;
    public static void SendSellMonster(string cardId) => TrackSellMonster?.Invoke(cardId);

    public static event Action<string>? TrackLockMonster;
    public static void SendLockMonster(string cardId) => TrackLockMonster?.Invoke(cardId);

    public static event Action<string, int>? TrackFreeSummonResult;
    public static void SendFreeSummonResult(string cardId, int rarity) => TrackFreeSummonResult?.Invoke(cardId, rarity);

    public static event Action<string, int, RareGachaCostType>? TrackRareSummonResult;
    /// <summary>
    /// Only the rare summon carries a cost type. The free and trade summons have events of their
    /// own with just card and rarity, so a listener tells the three apart by the event it
    /// subscribed to.
    /// </summary>
    public static void SendRareSummonResult(string cardId, int rarity, RareGachaCostType cost) =>
        TrackRareSummonResult?.Invoke(cardId, rarity, cost);

    public static event Action<string, int>? TrackTradeSummonResult;

    public static event Action<BattleType, string?, int, List<MonsterModel>>? TrackBattleStart;

    /// <summary>
    /// battleTime is a plain int with no unit attached, so sender and listener must agree on one.
    /// </summary>
    public delegate void TrackBattleWinHandle(BattleType type, string? whatId, int userLevel, int battleTime, int cardsDead);
    public static event TrackBattleWinHandle? TrackBattleWin;

    public delegate void TrackBattleLoseHandle(BattleType type, string? whatId, int userLevel, int loseWaveId);
    public static event TrackBattleLoseHandle? TrackBattleLose;

    public delegate void TrackBattleRewardsHandle(BattleType type, string? whatId, BattleResultModel model);
    public static event TrackBattleRewardsHandle? TrackBattleRewards;

    /// <summary>
    /// Has the same parameters as TrackBattleRewardsHandle but is a separate type. One method can
    /// be subscribed to both events, yet a delegate already stored as one type cannot be added to
    /// the other without conversion.
    /// </summary>
    public delegate void TrackBattleDropHandle(BattleType type, string? whatId, BattleResultModel model);
    public static event TrackBattleDropHandle? TrackBattleDrop;

    /// <summary>
    /// The chapter and section events share one signature, so a single method could listen to them
    /// all, but it would not be told which event called it. Use a separate handler or lambda for
    /// each to keep them distinct.
    /// </summary>
    public static event Action<string?, int>? TrackChapterEnter;

    public static event Action<string?, int>? TrackChapterNew;

    public static event Action<string?, int>? TrackChapterFinish;

    public static event Action<string?, int>? TrackSectionNew;

    public static event Action<string?, int>? TrackSectionFinish;

    public static event Action<string?, DramaType, string>? TrackDramaTime;

    public static event Action<string?, DramaType>? TrackDramaSkip;

    public static event Action<int, bool>? TrackEncounterBoss;

    /// <summary>
    /// bossHurtPerc is forwarded without scaling or clamping, so 0.25 and 25 both pass. Changing
    /// the scale at the sender changes what listeners report.
    /// </summary>
    public delegate void TrackRaidBossBattleHandle(int bossLevel, int teamCost, float bossHurtPerc, bool isKilled, bool isHelper);
    public static event TrackRaidBossBattleHandle? TrackRaidBossBattle;

    public delegate void TrackRaidBossDropHandle(int bossLevel, string cardId, bool isTrue);
    public static event TrackRaidBossDropHandle? TrackRaidBossDrop;

    public static event Action<int>? TrackRaidLevelReward;

    public static event Action<int>? TrackRaidBossShare;

    public static event Action<EventRewardType, string?>? TrackRaidRankReward;

    public static event Action<int, string>? TrackCoinsChange;

    public static event Action<string?, int, bool, string?>? TrackGetItem;

    public static event Action<int, bool, string?>? TrackGetCoin;

    public static event Action<int, bool, string?>? TrackGetGold;

    public static event Action<int, bool, string?>? TrackGetGoldApple;

    public static event Action<int, bool, string?>? TrackGetFreePt;

    public static event Action<int, bool, string?>? TrackGetEventPt;

    public static event Action<int>? TrackGetPvpPoint;

    public static event Action<string, int>? TrackConsumeItem;

    public static event Action<int>? TrackConsumeCoin;

    public static event Action<int>? TrackDonateCoin;

    public static event Action<int, string>? TrackConsumeGoldShop;

    public static event Action<int>? TrackConsumeGoldGacha;

    public static event Action<int, int>? TrackConsumeGoldCardbag;

    public static event Action<int, string>? TrackConsumeGoldApple;
    public static void SendTradeSummonResult(string cardId, int rarity) => TrackTradeSummonResult?.Invoke(cardId, rarity);

    /// <summary>Drops every listener.</summary>
    internal static void Silence()
    {
        // An event declared without its own accessors is backed by a private static field of the
        // same name, which is what this loop finds. Setting that field to null removes its
        // listeners together, and a new event of this kind is covered with no change here. The
        // first null is the target object, unused for static fields; the second is the value. Any
        // other private static field added to this class would be reset too, while a const or
        // readonly one can make SetValue throw. A Send already under way still finishes with the
        // delegate it has read.
        foreach (var list in typeof(StatNotification).GetFields(BindingFlags.NonPublic | BindingFlags.Static)) list.SetValue(null, null);
    }

    /// <summary>
    /// Listeners receive the caller's own list, not a copy. One that sorts or edits it changes it
    /// for the caller and for later listeners, and one that keeps it will see later changes, so
    /// copy what must be kept.
    /// </summary>
    public static void SendBattleStart(BattleType type, string? whatId, int userLevel, List<MonsterModel> monsters) =>
        TrackBattleStart?.Invoke(type, whatId, userLevel, monsters);

    public static void SendBattleWin(BattleType type, string? whatId, int userLevel, int battleTime, int cardsDead) =>
        TrackBattleWin?.Invoke(type, whatId, userLevel, battleTime, cardsDead);

    public static void SendBattleLose(BattleType type, string? whatId, int userLevel, int loseWaveId) =>
        TrackBattleLose?.Invoke(type, whatId, userLevel, loseWaveId);

    public static void SendBattleRewards(BattleType type, string? whatId, BattleResultModel model) =>
        TrackBattleRewards?.Invoke(type, whatId, model);

    public static void SendBattleDrop(BattleType type, string? whatId, BattleResultModel model) =>
        TrackBattleDrop?.Invoke(type, whatId, model);

    public static void SendChapterEnter(string? chapterId, int userLevel) => TrackChapterEnter?.Invoke(chapterId, userLevel);

    public static void SendChapterNew(string? chapterId, int userLevel) => TrackChapterNew?.Invoke(chapterId, userLevel);

    public static void SendChapterFinish(string? chapterId, int userLevel) => TrackChapterFinish?.Invoke(chapterId, userLevel);

    public static void SendSectionNew(string? sectionId, int userLevel) => TrackSectionNew?.Invoke(sectionId, userLevel);

    public static void SendSectionFinish(string? sectionId, int userLevel) => TrackSectionFinish?.Invoke(sectionId, userLevel);

    /// <summary>
    /// avgTime is text like the load time above, so any averaging and rounding is done before this
    /// call.
    /// </summary>
    public static void SendDramaTime(string? dramaId, DramaType type, string avgTime) => TrackDramaTime?.Invoke(dramaId, type, avgTime);

    public static void SendDramaSkip(string? dramaId, DramaType type) => TrackDramaSkip?.Invoke(dramaId, type);

    public static void SendEncounterBoss(int bossLevel, bool isSheep) => TrackEncounterBoss?.Invoke(bossLevel, isSheep);

    public static void SendRaidBossBattle(int bossLevel, int teamCost, float bossHurtPerc, bool isKilled, bool isHelper) =>
        TrackRaidBossBattle?.Invoke(bossLevel, teamCost, bossHurtPerc, isKilled, isHelper);

    /// <summary>
    /// isTrue is forwarded without being acted on; a drop is reported whether it is true or false.
    /// </summary>
    public static void SendRaidBossDrop(int bossLevel, string cardId, bool isTrue) =>
        TrackRaidBossDrop?.Invoke(bossLevel, cardId, isTrue);

    public static void SendRaidLevelReward(int bossLevel) => TrackRaidLevelReward?.Invoke(bossLevel);

    public static void SendRaidBossShare(int bossLevel) => TrackRaidBossShare?.Invoke(bossLevel);

    public static void SendRaidRankReward(EventRewardType type, string? tier) => TrackRaidRankReward?.Invoke(type, tier);

    /// <summary>
    /// The sign is kept: (-50, "shop") reaches listeners as -50, so they must not assume a positive
    /// amount.
    /// </summary>
    public static void SendCoinsChange(int amount, string reason) => TrackCoinsChange?.Invoke(amount, reason);

    /// <summary>
    /// Leaving out from sends null, so listeners to this and the other gains with that default need
    /// a case for an unknown source.
    /// </summary>
    public static void SendGetItem(string? itemId, int num, bool isFree, string? from = null) =>
        TrackGetItem?.Invoke(itemId, num, isFree, from);

    public static void SendGetCoin(int num, bool isFree, string? from = null) => TrackGetCoin?.Invoke(num, isFree, from);

    public static void SendGetGold(int num, bool isFree, string? from = null) => TrackGetGold?.Invoke(num, isFree, from);

    public static void SendGetGoldApple(int num, bool isFree, string? from = null) => TrackGetGoldApple?.Invoke(num, isFree, from);

    public static void SendGetFreePt(int num, bool isFree, string? from = null) => TrackGetFreePt?.Invoke(num, isFree, from);

    /// <summary>
    /// The last argument is required here, so each caller has to state the event id, even when it
    /// is null.
    /// </summary>
    public static void SendGetEventPt(int num, bool isFree, string? eventId) => TrackGetEventPt?.Invoke(num, isFree, eventId);

    public static void SendGetPvpPoint(int num) => TrackGetPvpPoint?.Invoke(num);

    public static void SendConsumeItem(string itemId, int num) => TrackConsumeItem?.Invoke(itemId, num);

    public static void SendConsumeCoin(int num) => TrackConsumeCoin?.Invoke(num);

    public static void SendDonateCoin(int num) => TrackDonateCoin?.Invoke(num);

    public static void SendConsumeGoldShop(int num, string goodsId) => TrackConsumeGoldShop?.Invoke(num, goodsId);

    public static void SendConsumeGoldGacha(int num) => TrackConsumeGoldGacha?.Invoke(num);

    /// <summary>
    /// num comes first and newSize second; both are int, so a swap compiles and only shows up in
    /// the reported figures.
    /// </summary>
    public static void SendConsumeGoldCardbag(int num, int newSize) => TrackConsumeGoldCardbag?.Invoke(num, newSize);

    public static void SendConsumeGoldApple(int num, string tradeFor) => TrackConsumeGoldApple?.Invoke(num, tradeFor);
}
