/*
 * Subscribes to the static events of StatNotification and logs each as a named event with text
 * parameters. Most handlers go through Send, which turns the values into strings, to LogEvent,
 * which samples by name, adds the common parameters and writes to both AnalyticsManager and the
 * usage journal. Begun and ended events go to AnalyticsManager alone. Listen has to run once in
 * the life of this object and Silence at its end, because static events outlive it and leftover
 * handlers would log everything twice.
 */
using System.Globalization;
using static Pembra.StatsEventNames;

namespace Pembra;

/// <summary>Turns what <see cref="StatNotification"/> reports into usage events, if the analysis table samples them in.</summary>
public class StatManager : SceneSingleton<StatManager>
{
    /// <summary>
    /// Counted after the empty values are dropped.
    /// </summary>
    const int MostOwnParameters = 6; // an event with more gets no common ones

    protected override void AfterAwake() => Listen();

    protected override void BeforeDestroy() => StatNotification.Silence(); // nobody else listens there

    public void LogEvent(string name, Dictionary<string, string>? parameters = null)
    {
        if (!GameConfig.IsInSample(name)) return;
        var all = AddCommonParameters(parameters);
        AnalyticsManager.Instance.LogEvent(name, all);
        // AnalyticsManager does nothing when the run is outside its own sample, while this line is
        // written either way. When both write, the journal holds the event twice, under the types
        // product and custom.
        Journal.Usage.Write("custom", name, ChangeParam(all));
    }

    public void BeginLogEvent(string name, Dictionary<string, string>? parameters = null)
    {
        if (GameConfig.IsInSample(name)) AnalyticsManager.Instance.BeginLogEvent(name, AddCommonParameters(parameters));
    }

    public void EndLogEvent(string name, Dictionary<string, string>? parameters = null)
    {
        if (GameConfig.IsInSample(name)) AnalyticsManager.Instance.EndLogEvent(name, AddCommonParameters(parameters));
    }

    /// <summary>
    /// Builds a new dictionary, with the event's own values first. Five own ones gain userlevel,
    /// make six and get the StatTags as well, which may take the total past six. Six own ones
    /// without a userlevel gain it, make seven and get no tags. Without a Player only the own ones
    /// come back.
    /// </summary>
    public static Dictionary<string, string> AddCommonParameters(Dictionary<string, string>? own)
    {
        var all = new Dictionary<string, string>();
        CopyFilled(own, all);
        if (!Player.Exists || all.Count > MostOwnParameters) return all;
        all.TryAdd("userlevel", $"{Player.Instance.Level}");
        if (all.Count <= MostOwnParameters) CopyFilled(Player.Instance.StatTags, all);
        return all;
    }

    /// <summary>
    /// Widens the values to object, as Journal.Write takes them, and leaves out the empty ones for
    /// callers that haven't been through AddCommonParameters.
    /// </summary>
    public static Dictionary<string, object?> ChangeParam(Dictionary<string, string> map) =>
        map.Where(entry => !string.IsNullOrEmpty(entry.Value)).ToDictionary(entry => entry.Key, entry => (object?)entry.Value);

    /// <summary>
    /// A key that is already there keeps its value, so what is copied first wins. A null source
    /// copies nothing.
    /// </summary>
    static void CopyFilled(Dictionary<string, string>? from, Dictionary<string, string> to)
    {
        foreach (var (key, value) in from ?? [])
            if (!string.IsNullOrEmpty(value)) to.TryAdd(key, value);
    }

    /// <summary>
    /// The invariant culture writes 14.5 with a point in any locale. A null value becomes an empty
    /// string, which AddCommonParameters then leaves out, so the event goes out without that key.
    /// The keys of one event have to differ, since ToDictionary throws on a repeated one.
    /// </summary>
    void Send(string name, params (string Key, object? Value)[] parameters) =>
        LogEvent(name, parameters.ToDictionary(entry => entry.Key,
            entry => Convert.ToString(entry.Value, CultureInfo.InvariantCulture) ?? ""));

    void Listen()
    {
        StatNotification.TrackSingerEvent += name => Send(name);
        // The begin and the end have to bring the same name, because the start time is looked up
        // by it.
        StatNotification.TrackBeginLoginEvent += name => BeginLogEvent(name);
        StatNotification.TrackEndLoginEvent += name => EndLogEvent(name);
        StatNotification.TrackIapStat += (key, sku) => Send(key, ("sku", sku));
        // newlevel comes from the notification and the common userlevel from Player at the time of
        // sending, so the two needn't agree.
        StatNotification.TrackUserLevel += level => Send(LEVEL_UP, ("newlevel", level));
        StatNotification.TrackLoadTime += loadTime => Send(LOAD_TIME, ("load_time", loadTime));
        StatNotification.TrackFtueStep += step => Send(FTUE_STEP, ("step", step));
        StatNotification.TrackBannerTap += bannerId => Send(BANNER_TAP, ("banner_id", bannerId));
        StatNotification.TrackAndroidFPS += (device, graphic, fps, battery) =>
            Send(ANDROID_LOW_FPS, ("device", device), ("graphic", graphic), ("fps", fps), ("battery", battery));
        StatNotification.TrackEditLeader += (partyId, cardId) => Send(PARTYEDIT_LEADER, ("party_id", partyId), ("card_id", cardId));
        StatNotification.TrackEditMember += (partyId, cardId) => Send(PARTYEDIT_MEMBER, ("party_id", partyId), ("card_id", cardId));
        // Here card_id holds the material's id, while maincard_id holds the cardId of the
        // notification.
        StatNotification.TrackDoMerge += (cardId, materialId) => Send(MERGE_DO, ("maincard_id", cardId), ("card_id", materialId));
        StatNotification.TrackMergeLevelUp += level => Send(MERGE_LEVELUP, ("newlevel", level));
        StatNotification.TrackSortMonster += state => Send(CARD_LIST_RESORT, ("sort_type", state));
        StatNotification.TrackFilterMonster += filter => Send(CARD_LIST_FILTER, ("race", filter));
        StatNotification.TrackShowMonsterDetail += cardId => Send(ENTRY_CARD_DETAIL, ("card_id", cardId));
        StatNotification.TrackSellMonster += cardId => Send(CARD_SELL, ("card_id", cardId));
        StatNotification.TrackLockMonster += cardId => Send(CARD_LOCK, ("card_id", cardId));
        StatNotification.TrackFreeSummonResult += (cardId, rarity) => Send(FREE_SUMMON_RESULT, ("card_id", cardId), ("rarity", rarity));
        StatNotification.TrackRareSummonResult += (cardId, rarity, cost) =>
            Send(RARE_SUMMON_RESULT, ("card_id", cardId), ("rarity", rarity), ("cost_type", Lower(cost)));
        StatNotification.TrackTradeSummonResult += (cardId, rarity) => Send(TRADE_GACHA, ("card_id", cardId), ("rarity", rarity));
        // With a tracked id, two monsters make 1 + 1 + 1 + 4 = 7 parameters, so the event gets no
        // common ones; a single monster makes 5 and still gets them.
        StatNotification.TrackBattleStart += (type, whatId, userLevel, monsters) =>
            Send(BATTLE_START, [.. BattleKeys(type, whatId), ("user_level", userLevel), .. TeamKeys(monsters)]);
        // At most five own parameters, so the common userlevel comes in beside user_level, and the
        // tags follow.
        StatNotification.TrackBattleWin += (type, whatId, userLevel, battleTime, cardsDead) =>
            Send(BATTLE_WIN, [.. BattleKeys(type, whatId), ("user_level", userLevel),
                ("battle_time", battleTime), ("cards_dead", cardsDead)]);
        StatNotification.TrackBattleLose += (type, whatId, userLevel, loseWaveId) =>
            Send(BATTLE_LOST, [.. BattleKeys(type, whatId), ("user_level", userLevel), ("lost_wave_id", loseWaveId)]);
        // Each different reward name adds a parameter: next to battle_type and an id, five names
        // make seven and shut out the common ones.
        StatNotification.TrackBattleRewards += (type, whatId, model) =>
            Send(BATTLE_REWARDS, [.. BattleKeys(type, whatId), .. RewardSums(model)]);
        StatNotification.TrackBattleDrop += (type, whatId, model) =>
            Send(BATTLE_DROP, [.. BattleKeys(type, whatId), .. RewardSums(model)]);
        // The chapter and section events bring userlevel themselves. It is the key of the common
        // level too, so the value given here stands and Player's isn't used.
        StatNotification.TrackChapterEnter += (chapterId, userLevel) =>
            Send(CHAPTER_ENTER, ("chapterId", chapterId), ("userlevel", userLevel));
        StatNotification.TrackChapterNew += (chapterId, userLevel) =>
            Send(CHAPTER_NEW, ("chapterId", chapterId), ("userlevel", userLevel));
        StatNotification.TrackChapterFinish += (chapterId, userLevel) =>
            Send(CHAPTER_FINISH, ("chapterId", chapterId), ("userlevel", userLevel));
        StatNotification.TrackSectionNew += (sectionId, userLevel) =>
            Send(SECTION_NEW, ("sectionId", sectionId), ("userlevel", userLevel));
        StatNotification.TrackSectionFinish += (sectionId, userLevel) =>
            Send(SECTION_FINISH, ("sectionId", sectionId), ("userlevel", userLevel));
        // avg_time is text already, so Send passes it on unchanged.
        StatNotification.TrackDramaTime += (dramaId, type, avgTime) =>
            Send(DRAMA_AVG_LINE_TIME, ("drama_type", Lower(type)), ("drama_id", dramaId), ("avg_time", avgTime));
        StatNotification.TrackDramaSkip += (dramaId, type) => Send(DRAMA_SKIP, ("drama_type", Lower(type)), ("drama_id", dramaId));
        StatNotification.TrackEncounterBoss += (bossLevel, isSheep) =>
            Send(RAID_ENCOUNTER_BOSS, ("boss_level", bossLevel), ("isSheep", isSheep));
        // Five own parameters and the common userlevel make six, so the tags are still added; a
        // seventh in this list would cost the event both.
        StatNotification.TrackRaidBossBattle += (bossLevel, teamCost, bossHurtPerc, isKilled, isHelper) =>
            Send(RAID_BOSS_BATTLE, ("boss_level", bossLevel), ("team_cost", teamCost), ("boss_hurt_perc", bossHurtPerc),
                ("isKilled", isKilled), ("isHelper", isHelper));
        StatNotification.TrackRaidBossDrop += (bossLevel, cardId, isTrue) =>
            Send(RAID_BOSS_DROP, ("boss_level", bossLevel), ("card_id", cardId), ("isTrue", isTrue));
        StatNotification.TrackRaidLevelReward += bossLevel => Send(RAID_LEVEL_REWARD, ("boss_level", bossLevel));
        StatNotification.TrackRaidBossShare += bossLevel => Send(RAID_BOSS_SHARE, ("boss_level", bossLevel));
        // The type isn't lowered here, so its name goes out in the casing of the enum, unlike
        // battle_type and drama_type.
        StatNotification.TrackRaidRankReward += (type, tier) => Send(RAID_GET_RANKING_REWARD, ("ranktype", type), ("rank_tier", tier));
        StatNotification.TrackCoinsChange += (amount, reason) => Send(COINS_CHANGE, ("amount", amount), ("change_reason", reason));
        StatNotification.TrackGetItem += (itemId, num, isFree, from) =>
            Send(GET_ITEM, [("itemid", itemId), .. Gain(num, isFree), ("from", from)]);
        StatNotification.TrackGetCoin += (num, isFree, from) => Send(GET_COIN, [.. Gain(num, isFree), ("from", from)]);
        StatNotification.TrackGetGold += (num, isFree, from) => Send(GET_GOLD, [.. Gain(num, isFree), ("from", from)]);
        StatNotification.TrackGetGoldApple += (num, isFree, from) => Send(GET_GAPPLE, [.. Gain(num, isFree), ("from", from)]);
        StatNotification.TrackGetFreePt += (num, isFree, from) => Send(GET_FREEPT, [.. Gain(num, isFree), ("from", from)]);
        // Event points carry an eventid where the other gains carry from.
        StatNotification.TrackGetEventPt += (num, isFree, eventId) => Send(GET_EVENTPT, [.. Gain(num, isFree), ("eventid", eventId)]);
        StatNotification.TrackGetPvpPoint += num => Send("get_pvpPt", ("num", num));
        StatNotification.TrackConsumeItem += (itemId, num) => Send(CONSUME_ITEM, ("itemid", itemId), ("num", num));
        StatNotification.TrackConsumeCoin += num => Send(CONSUME_COIN, ("num", num));
        StatNotification.TrackDonateCoin += num => Send(DONATE_COIN, ("num", num));
        StatNotification.TrackConsumeGoldShop += (num, goodsId) => Send(CONSUME_GOLD_SHOP, ("num", num), ("goods_id", goodsId));
        StatNotification.TrackConsumeGoldGacha += num => Send(CONSUME_GOLD_GACHA, ("num", num));
        StatNotification.TrackConsumeGoldCardbag += (num, newSize) => Send(CONSUME_GOLD_CARDBAG, ("num", num), ("newsize", newSize));
        StatNotification.TrackConsumeGoldApple += (num, tradeFor) => Send(CONSUME_GAPPLE, ("num", num), ("for", tradeFor));
    }

    /// <summary>
    /// The id is sent under the name that BattleKind gives for the type. A type without such a name
    /// sends battle_type alone, and whatId is dropped.
    /// </summary>
    static IEnumerable<(string, object?)> BattleKeys(BattleType type, string? whatId)
    {
        yield return ("battle_type", Lower(type));
        if (BattleKind.Of(type).TrackedAs is { } name) yield return (name, whatId);
    }

    /// <summary>
    /// Numbers from 1 in the order of the list: the second monster becomes card2id and card2lv. An
    /// empty team adds nothing.
    /// </summary>
    static IEnumerable<(string, object?)> TeamKeys(List<MonsterModel> monsters) =>
        monsters.SelectMany((monster, i) =>
            new (string, object?)[] { ($"card{i + 1}id", monster.DescId), ($"card{i + 1}lv", monster.Level) });

    /// <summary>
    /// Joins the three lists, a null one counting as empty, and adds up the rewards of one name:
    /// 100 in one list and 50 in another give 150. Grouping also keeps the names distinct from each
    /// other, which Send needs for its dictionary. The sum runs in long, so that large counts don't
    /// overflow an int.
    /// </summary>
    static IEnumerable<(string, object?)> RewardSums(BattleResultModel model) =>
        new[] { model.PlayerRewards, model.ItemRewards, model.MonsterRewards }
            .SelectMany(rewards => rewards ?? [])
            .Where(reward => reward.RewardCount > 0)
            .GroupBy(reward => reward.FullName)
            .Select(same => (same.Key, (object?)same.Sum(reward => (long)reward.RewardCount)));

    /// <summary>
    /// isFree is sent as a word, where the other flags go out as True or False.
    /// </summary>
    static (string, object?)[] Gain(int num, bool isFree) => [("num", num), ("isFree", isFree ? "Free" : "Buy")];

    static string Lower(Enum value) => value.ToString().ToLowerInvariant();
}
