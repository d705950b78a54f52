/*
 * Declares the events for battles, chapters, dramas and raids, each beside a Send method that
 * raises it. Only the declaring class can raise an event, so other code has to call Send;
 * StatManager subscribes in Listen and turns the arguments into a usage event. Handlers run on the
 * caller's thread before Send returns, and an exception that leaves one reaches the caller.
 * Without a subscriber Send does nothing.
 */
namespace Pembra;

public static partial class StatNotification
{
    /// <summary>
    /// The order of the monsters matters, as StatManager numbers their keys by it. A null whatId is
    /// left out of the usage event.
    /// </summary>
    public static event Action<BattleType, string?, int, List<MonsterModel>>? TrackBattleStart;
    public static void SendBattleStart(BattleType type, string? whatId, int userLevel, List<MonsterModel> monsters) =>
        TrackBattleStart?.Invoke(type, whatId, userLevel, monsters);

    /// <summary>
    /// A delegate type of its own names the arguments, where an Action would leave three ints in a
    /// row without names.
    /// </summary>
    public delegate void TrackBattleWinHandle(BattleType type, string? whatId, int userLevel, int battleTime, int cardsDead);
    public static event TrackBattleWinHandle? TrackBattleWin;
    public static void SendBattleWin(BattleType type, string? whatId, int userLevel, int battleTime, int cardsDead) =>
        TrackBattleWin?.Invoke(type, whatId, userLevel, battleTime, cardsDead);

    public delegate void TrackBattleLoseHandle(BattleType type, string? whatId, int userLevel, int loseWaveId);
    public static event TrackBattleLoseHandle? TrackBattleLose;
    public static void SendBattleLose(BattleType type, string? whatId, int userLevel, int loseWaveId) =>
        TrackBattleLose?.Invoke(type, whatId, userLevel, loseWaveId);

    public delegate void TrackBattleRewardsHandle(BattleType type, string? whatId, BattleResultModel model);
    public static event TrackBattleRewardsHandle? TrackBattleRewards;
    /// <summary>
    /// StatManager sums the reward lists before this returns, so the model has to be filled by now,
    /// and later changes to it don't count.
    /// </summary>
    public static void SendBattleRewards(BattleType type, string? whatId, BattleResultModel model) =>
        TrackBattleRewards?.Invoke(type, whatId, model);

    /// <summary>
    /// Takes the same arguments as the rewards, but is an event of its own, so that drops are
    /// logged apart from them.
    /// </summary>
    public delegate void TrackBattleDropHandle(BattleType type, string? whatId, BattleResultModel model);
    public static event TrackBattleDropHandle? TrackBattleDrop;
    public static void SendBattleDrop(BattleType type, string? whatId, BattleResultModel model) =>
        TrackBattleDrop?.Invoke(type, whatId, model);

    public static event Action<string?, int>? TrackChapterEnter;
    /// <summary>
    /// With a null chapterId the usage event still goes out, only without that key.
    /// </summary>
    public static void SendChapterEnter(string? chapterId, int userLevel) => TrackChapterEnter?.Invoke(chapterId, userLevel);

    public static event Action<string?, int>? TrackChapterNew;
    public static void SendChapterNew(string? chapterId, int userLevel) => TrackChapterNew?.Invoke(chapterId, userLevel);

    public static event Action<string?, int>? TrackChapterFinish;
    public static void SendChapterFinish(string? chapterId, int userLevel) => TrackChapterFinish?.Invoke(chapterId, userLevel);

    /// <summary>
    /// For sections as for chapters, userLevel is logged as given, in place of the level that
    /// Player has at that moment.
    /// </summary>
    public static event Action<string?, int>? TrackSectionNew;
    public static void SendSectionNew(string? sectionId, int userLevel) => TrackSectionNew?.Invoke(sectionId, userLevel);

    public static event Action<string?, int>? TrackSectionFinish;
    public static void SendSectionFinish(string? sectionId, int userLevel) => TrackSectionFinish?.Invoke(sectionId, userLevel);

    /// <summary>
    /// avgTime is logged as it comes, so the caller decides on its format and has to keep it the
    /// same in any locale.
    /// </summary>
    public static event Action<string?, DramaType, string>? TrackDramaTime;
    public static void SendDramaTime(string? dramaId, DramaType type, string avgTime) => TrackDramaTime?.Invoke(dramaId, type, avgTime);

    public static event Action<string?, DramaType>? TrackDramaSkip;
    public static void SendDramaSkip(string? dramaId, DramaType type) => TrackDramaSkip?.Invoke(dramaId, type);

    public static event Action<int, bool>? TrackEncounterBoss;
    public static void SendEncounterBoss(int bossLevel, bool isSheep) => TrackEncounterBoss?.Invoke(bossLevel, isSheep);

    /// <summary>
    /// bossHurtPerc stays a number until StatManager writes it out, so the caller needn't format
    /// it.
    /// </summary>
    public delegate void TrackRaidBossBattleHandle(int bossLevel, int teamCost, float bossHurtPerc, bool isKilled, bool isHelper);
    public static event TrackRaidBossBattleHandle? TrackRaidBossBattle;
    public static void SendRaidBossBattle(int bossLevel, int teamCost, float bossHurtPerc, bool isKilled, bool isHelper) =>
        TrackRaidBossBattle?.Invoke(bossLevel, teamCost, bossHurtPerc, isKilled, isHelper);

    /// <summary>
    /// cardId isn't nullable, unlike the chapter, section and drama ids above.
    /// </summary>
    public delegate void TrackRaidBossDropHandle(int bossLevel, string cardId, bool isTrue);
    public static event TrackRaidBossDropHandle? TrackRaidBossDrop;
    public static void SendRaidBossDrop(int bossLevel, string cardId, bool isTrue) =>
        TrackRaidBossDrop?.Invoke(bossLevel, cardId, isTrue);

    public static event Action<int>? TrackRaidLevelReward;
    public static void SendRaidLevelReward(int bossLevel) => TrackRaidLevelReward?.Invoke(bossLevel);

    public static event Action<int>? TrackRaidBossShare;
    public static void SendRaidBossShare(int bossLevel) => TrackRaidBossShare?.Invoke(bossLevel);

    /// <summary>
    /// A null tier leaves rank_tier out of the usage event, which then tells only the type.
    /// </summary>
    public static event Action<EventRewardType, string?>? TrackRaidRankReward;
    public static void SendRaidRankReward(EventRewardType type, string? tier) => TrackRaidRankReward?.Invoke(type, tier);
}
