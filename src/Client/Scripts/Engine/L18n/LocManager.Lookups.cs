/*
 * Gives each kind of game text its own lookup, so callers bring an id and need not know the
 * bundle. The plain ones hand a fixed bundle name and the id to VLoc.T; those using VLoc.T2 also
 * supply a value for a named placeholder. EventName and the descriptions of skills, abilities and
 * slots first consult a GameConfig table, and SharedOrOwn then picks between a shared text and the
 * monster's own.
 */
namespace Pembra;

public partial class LocManager
{
    /// <summary>
    /// The first argument names the bundle. The spelling follows no single style, as in "ItemName"
    /// and "sub_section_title", so it can't be derived from the method's name.
    /// </summary>
    public static string DialogString(string? key) => VLoc.T("Dialog", key);
    public static string ItemName(string? descId) => VLoc.T("ItemName", descId);
    public static string ItemDescription(string? descId) => VLoc.T("ItemDesc", descId);
    public static string GoodsName(string? descId) => VLoc.T("GoodsName", descId);
    public static string GoodsDescription(string? descId) => VLoc.T("GoodsDesc", descId);
    public static string ChapterTitle(string? chapter) => VLoc.T("MainChapter", chapter);
    public static string MainSectionTitle(string? section) => VLoc.T("MainSection", section);
    public static string MainEpisodeTitle(string? mainEpisode) => VLoc.T("MainEpisode", mainEpisode);
    public static string SubSectionTitle(string? descId) => VLoc.T("sub_section_title", descId);
    public static string SubEpisodeTitle(string? subEpsisode) => VLoc.T("sub_episode_title", subEpsisode);
    /// <summary>
    /// Drama lines are spread over several bundles by where they play. The id doesn't tell which,
    /// so the caller must pick the method that belongs to the scene.
    /// </summary>
    public static string DramaLineString(string? lineId) => VLoc.T("Drama", lineId);
    public static string DramaLineStringForEvent(string? lineId) => VLoc.T("EventDrama", lineId);
    public static string DramaLineForSub(string? lineId) => VLoc.T("SubDrama", lineId);
    public static string DramaLineForWorldBoss(string? lineId) => VLoc.T("WbDrama", lineId);
    public static string DramaLineForGacha(string? lineId) => VLoc.T("GachaIntroDrama", lineId);
    /// <summary>
    /// Reads the bundle MainEpisodeTitle, whereas the method called MainEpisodeTitle reads the
    /// bundle MainEpisode. The two are easily confused.
    /// </summary>
    public static string DramaTitleString(string? lineId) => VLoc.T("MainEpisodeTitle", lineId);
    public static string MonsterName(string? monsterId) => VLoc.T("MonsterName", monsterId);
    public static string MonsterAwakening(string? monsterId) => VLoc.T("MonsterAwakening", monsterId);
    public static string MonsterDesc(string? monsterId) => VLoc.T("MonsterDesc", monsterId);
    public static string MonsterFirstObtain(string? monsterId) => VLoc.T("MonsterFirstObtain", monsterId);
    public static string MonsterSkillName(string? monsterId) => VLoc.T("MonsterSkillName", monsterId);
    public static string MonsterSkillLine(string? monsterId) => VLoc.T("MonsterSkillLine", monsterId);
    public static string MonsterAbilityName(string? id) => VLoc.T("MonsterAbilityName", id);
    public static string AchievementName(string? id) => VLoc.T("achievement_name", id);
    public static string GuideTipWords(string? id) => VLoc.T("tutorial_guide2", id);
    public static string IntroMovie(string? id) => VLoc.T("tutorial_intromovie", id);
    public static string RaceOver(string? descId) => VLoc.T("race_over", descId);
    public static string RoutineNotification(string? descId) => VLoc.T("routines_notification", descId);
    public static string AnnouncementTitle(string? descId) => VLoc.T("announcement_title", descId);
    public static string AnnouncementContent(string? descId) => VLoc.T("announcement_content", descId);
    /// <summary>
    /// The event's AssetsId serves as the key; the id itself is used when the event has no row or
    /// its AssetsId is null.
    /// </summary>
    public static string EventName(string? descId) =>
        VLoc.T("event_name", GameConfig.EventSettingsMap.findById(descId)?.AssetsId ?? descId); // an event comes round under ever new ids

    /// <summary>
    /// Takes the id itself as the key, without the step through AssetsId that EventName makes.
    /// </summary>
    public static string EventRules(string? descId) => VLoc.T("event_rules", descId);
    /// <summary>
    /// The format "D" gives the enum's number, so a currency with the value 3 is looked up as "3".
    /// Renaming a member changes nothing, but renumbering one changes its text.
    /// </summary>
    public static string CurrencyName(Currency currency) => VLoc.T("currency", currency.ToString("D"));
    /// <summary>
    /// The value goes in under the name n: "Win {n} battles" with 5 reads "Win 5 battles".
    /// </summary>
    public static string AchievementDescription(string id, object num) => VLoc.T2("achievement_desc", id, "n", num);
    /// <summary>
    /// Here the caller names the bundle too, as in the next method.
    /// </summary>
    public static string TowerChapterTitle(string chapterSecName, string chapter) => VLoc.T(chapterSecName, chapter);
    public static string TowerEpisodeTitle(string episodeSecName, string episode) => VLoc.T(episodeSecName, episode);
    public static ICollection<string> KeysOfPackage(string pkg) => VLoc.KeysOfPackage(pkg);

    /// <summary>
    /// The event's name is looked up first, by way of its AssetsId, and then set into the
    /// description as eventname.
    /// </summary>
    public static string EventHelperAbilityDesc(string descId, string eventId) =>
        VLoc.T2("event_helper_ability_desc", descId, "eventname", EventName(eventId));

    /// <summary>
    /// An id without a row gives empty text and no lookup is made. Otherwise a row whose DescKey is
    /// found in MonsterDescRef shows that shared text, and any other row shows the text stored
    /// under its own id.
    /// </summary>
    public static string MonsterSkillDesc(string id) =>
        GameConfig.MonsterSkillMap.findById(id) is { } row ? SharedOrOwn(row.DescKey, "MonsterSkillDesc", id) : "";

    public static string MonsterAbilityDesc(string id) =>
        GameConfig.MonsterAbilityMap.findById(id) is { } row ? SharedOrOwn(row.DescKey, "MonsterAbilityDesc", id) : "";

    /// <summary>
    /// Slots take their rows from the entanglement table and their own texts from the bundle of
    /// that name.
    /// </summary>
    public static string MonsterSlotDesc(string id) =>
        GameConfig.MonsterEntanglementMap.findById(id) is { } row ? SharedOrOwn(row.DescKey, "monster_entanglement", id) : "";

    /// <summary>Finds a description that several skills or abilities share.</summary>
    public static bool GetStrFromMonsterDescRef(string? descKey, out string desc)
    {
        // Existence is asked first because translating a missing key logs a warning, and a row
        // without a shared text is a normal case here.
        bool found = !string.IsNullOrEmpty(descKey) && VLoc.Exists("MonsterDescRef", descKey);
        desc = found ? VLoc.T("MonsterDescRef", descKey) : "";
        return found;
    }

    /// <summary>
    /// The shared text wins even when the bundle also has one under the id.
    /// </summary>
    static string SharedOrOwn(string? descKey, string bundle, string id) =>
        GetStrFromMonsterDescRef(descKey, out string shared) ? shared : VLoc.T(bundle, id);
}
