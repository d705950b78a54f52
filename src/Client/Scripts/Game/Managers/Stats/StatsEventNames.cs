/*
 * Holds the text identifiers of usage events as constants, grouped by area of the game, so that
 * senders share one spelling. Each value is a key: letter case, underscores and spelling all
 * count, and changing one yields a different event that no longer matches the analysis table or
 * figures collected under the old text. Each constant's name is its value in upper case, but the
 * values mix cases, so one cannot be rebuilt by lower-casing the name. Being const, the values are
 * copied into assemblies that use them, which need rebuilding after a change.
 */
namespace Pembra;

/// <summary>The names of usage events. The analysis table says by these which of them are sent.</summary>
public static class StatsEventNames
{
    // Monsters
    public const string ENTRY_CARD = "entry_card";
    /// <summary>
    /// Starts with a capital L, so a case-sensitive comparison with "list_cards" fails.
    /// </summary>
    public const string LIST_CARDS = "List_cards";
    /// <summary>
    /// Begins with the whole of "entry_card", as do several names below. Compare complete names: a
    /// prefix test for "entry_card" would also count the party edit, merge, list, detail and sell
    /// entries.
    /// </summary>
    public const string ENTRY_CARD_PARTYEDIT = "entry_card_PartyEdit";
    public const string PARTYEDIT_LEADER = "partyEdit_leader";
    public const string PARTYEDIT_MEMBER = "partyEdit_member";
    public const string ENTRY_CARD_MERGE = "entry_card_Merge";
    /// <summary>
    /// The three merge results are separate events, so a big success or a level-up is not visible
    /// in the count of Merge_Do alone.
    /// </summary>
    public const string MERGE_DO = "Merge_Do";
    public const string MERGE_BIGSUCCESS = "Merge_BigSuccess";
    public const string MERGE_LEVELUP = "Merge_LevelUp";
    public const string ENTRY_CARD_LIST = "entry_card_list";
    public const string CARD_LIST_RESORT = "card_list_resort";
    public const string CARD_LIST_FILTER = "card_list_filter";
    public const string ENTRY_CARD_DETAIL = "entry_card_detail";
    public const string CARD_SELL = "card_sell";
    public const string CARD_LOCK = "card_lock";
    public const string ENTRY_CARD_GALARY = "entry_card_Galary";
    public const string CARD_GALARY_TIME = "card_Galary_time";
    public const string ENTRY_CARD_SELL = "entry_card_sell";
    /// <summary>
    /// Not the same key as "home_stay_time" in the home group; a query for one does not return the
    /// other.
    /// </summary>
    public const string STAY_TIME = "stay_time";

    // Economy
    public const string GET_ITEM = "get_Item";
    public const string CONSUME_ITEM = "consume_Item";
    public const string GET_COIN = "get_coin";
    public const string CONSUME_COIN = "consume_coin";
    /// <summary>
    /// Donations have a name apart from "consume_coin", so a total of coins leaving the player has
    /// to look at both.
    /// </summary>
    public const string DONATE_COIN = "donate_coin";
    public const string GET_GOLD = "get_gold";
    /// <summary>
    /// Gold spending is split over three names by purpose: shop, gacha and card bag. There is no
    /// single key for all of it, so a total adds the three, and a new way to spend gold needs its
    /// own name here.
    /// </summary>
    public const string CONSUME_GOLD_SHOP = "consume_gold_shop";
    public const string CONSUME_GOLD_GACHA = "consume_gold_gacha";
    public const string CONSUME_GOLD_CARDBAG = "consume_gold_cardbag";
    /// <summary>
    /// The capital A sits inside the word, as in "consume_gApple"; "get_gapple" would be another
    /// key.
    /// </summary>
    public const string GET_GAPPLE = "get_gApple";
    public const string CONSUME_GAPPLE = "consume_gApple";
    public const string GET_FREEPT = "get_freePt";
    public const string GET_EVENTPT = "get_eventPt";

    // Guild
    public const string ENTRY_GUILD = "entry_Guild";
    public const string GUILD_SEARCH = "Guild_Search";
    public const string GUILD_APPLICATION = "Guild_Application";
    public const string GUILD_JOINED = "Guild_Joined";
    public const string GUILD_DONATION = "Guild_Donation";
    public const string GUILD_LEVELUP = "Guild_LevelUp";
    public const string GUILD_LEAVE = "Guild_Leave";
    public const string GUILD_VICELEADERSET = "Guild_ViceLeaderSet";
    public const string GUILD_VICELEADERKICK = "Guild_ViceLeaderKick";
    public const string GUILD_LEADERSET = "Guild_LeaderSet";
    public const string GUILD_MEMBERKICK = "Guild_MemberKick";
    public const string GUILD_NOTICECHANGE = "Guild_NoticeChange";
    public const string GUILD_CHAT = "Guild_Chat";
    public const string GUILD_SHARECARD = "Guild_ShareCard";
    public const string GUILD_SHARERAIDBOSS = "Guild_ShareRaidBoss";
    public const string GUILD_HELPRAIDBOSS = "Guild_HelpRaidBoss";

    // Home and navigation
    public const string ENTRY_HOME = "entry_home";
    public const string BANNER_TAP = "banner_tap";
    public const string BTN_TAP = "btn_tap";
    public const string HOME_STAY_TIME = "home_stay_time";
    public const string SUNA_TAP = "suna_tap";
    public const string SUNA_CHAT = "suna_chat";
    /// <summary>
    /// The six nav_tap names and the six have_notice names below end alike: home, pve, card,
    /// summon, guild, more. When a destination is added or renamed, change both sets so that taps
    /// and notices can still be compared.
    /// </summary>
    public const string NAV_TAP_HOME = "nav_tap_home";
    public const string NAV_TAP_PVE = "nav_tap_pve";
    public const string NAV_TAP_CARD = "nav_tap_card";
    public const string NAV_TAP_SUMMON = "nav_tap_summon";
    public const string NAV_TAP_GUILD = "nav_tap_guild";
    public const string NAV_TAP_MORE = "nav_tap_more";
    public const string BACK_TAP = "back_tap";
    public const string HUB_OPEN = "hub_open";
    public const string HAVE_NOTICE_HOME = "have_notice_home";
    public const string HAVE_NOTICE_PVE = "have_notice_pve";
    public const string HAVE_NOTICE_CARD = "have_notice_card";
    public const string HAVE_NOTICE_SUMMON = "have_notice_summon";
    public const string HAVE_NOTICE_GUILD = "have_notice_guild";
    public const string HAVE_NOTICE_MORE = "have_notice_more";

    // Purchases
    public const string IAP_OPEN = "iap_open";
    public const string IAP_CANCEL = "iap_cancel";
    public const string IAP_ERROR = "iap_error";
    public const string IAP_SUCESS = "iap_sucess";
    /// <summary>
    /// The packs appear in a long form and a short one, and these are different keys: the name
    /// ending in "pembraprod_gold400" and "iap_gold400" are counted apart. A new pack that should
    /// be reported both ways needs an entry in each set.
    /// </summary>
    public const string IAP_VELKORASOFT_PEMBRAPROD_STARTERPACK = "iap_velkorasoft_pembraprod_starterpack";
    public const string IAP_VELKORASOFT_PEMBRAPROD_DAILY_GOLD = "iap_velkorasoft_pembraprod_daily_gold";
    public const string IAP_VELKORASOFT_PEMBRAPROD_GOLD400 = "iap_velkorasoft_pembraprod_gold400";
    public const string IAP_VELKORASOFT_PEMBRAPROD_GOLD820 = "iap_velkorasoft_pembraprod_gold820";
    public const string IAP_VELKORASOFT_PEMBRAPROD_GOLD1700 = "iap_velkorasoft_pembraprod_gold1700";
    public const string IAP_VELKORASOFT_PEMBRAPROD_GOLD4300 = "iap_velkorasoft_pembraprod_gold4300";
    public const string IAP_VELKORASOFT_PEMBRAPROD_GOLD9001 = "iap_velkorasoft_pembraprod_gold9001";
    /// <summary>
    /// Has only this short form, unlike the starter pack, daily gold and gold packs.
    /// </summary>
    public const string IAP_NEWPAYER = "iap_newpayer";
    public const string IAP_STARTERPACK = "iap_starterpack";
    public const string IAP_DAILY_GOLD = "iap_daily_gold";
    public const string IAP_GOLD400 = "iap_gold400";
    public const string IAP_GOLD820 = "iap_gold820";
    public const string IAP_GOLD1700 = "iap_gold1700";
    public const string IAP_GOLD4300 = "iap_gold4300";
    public const string IAP_GOLD9001 = "iap_gold9001";

    // Start-up and performance
    public const string FTUE_STEP = "ftue_step";
    public const string LOAD_TIME = "load_time";
    public const string ANDROID_LOW_FPS = "android_low_fps";

    // Story and battle
    public const string ENTRY_PVE = "entry_pve";
    public const string CHAPTER_ENTER = "chapter_enter";
    public const string CHAPTER_NEW = "chapter_new";
    public const string CHAPTER_FINISH = "chapter_finish";
    public const string SECTION_NEW = "section_new";
    public const string SECTION_FINISH = "section_finish";
    public const string BATTLE_START = "battle_start";
    public const string BATTLE_WIN = "battle_win";
    /// <summary>
    /// The text says "lost", while the method that reports a defeat is SendBattleLose; search for
    /// both words when tracing a defeat.
    /// </summary>
    public const string BATTLE_LOST = "battle_lost";
    public const string BATTLE_DROP = "battle_drop";
    public const string BATTLE_REWARDS = "battle_rewards";
    /// <summary>
    /// The value reported under this name is an average per line, not the length of a whole drama.
    /// </summary>
    public const string DRAMA_AVG_LINE_TIME = "drama_avg_line_time";
    public const string DRAMA_SKIP = "drama_skip";

    // Raids
    public const string RAID_ENCOUNTER_BOSS = "raid_encounter_boss";
    public const string RAID_BOSS_BATTLE = "raid_boss_battle";
    public const string RAID_BOSS_DROP = "raid_boss_drop";
    public const string RAID_LEVEL_REWARD = "raid_level_reward";
    public const string RAID_BOSS_SHARE = "raid_boss_share";
    public const string RAID_GET_RANKING_REWARD = "raid_get_ranking_reward";

    // Summons
    public const string ENTRY_SUMMON = "entry_summon";
    public const string FREE_SUMMON = "free_summon";
    public const string FREE_SUMMON_DO = "free_summon_do";
    /// <summary>
    /// Single and multiple summons have separate keys, for free and rare alike, so a count of
    /// summon actions has to include both.
    /// </summary>
    public const string FREE_SUMMON_DO_MULTI = "free_summon_do_multi";
    public const string FREE_SUMMON_RESULT = "free_summon_result";
    public const string RARE_SUMMON = "rare_summon";
    public const string RARE_SUMMON_DO = "rare_summon_do";
    public const string RARE_SUMMON_DO_MULTI = "rare_summon_do_multi";
    public const string RARE_SUMMON_RESULT = "rare_summon_result";
    public const string SUMMON_VIEW_RATES = "summon_view_rates";
    /// <summary>
    /// Uses "gacha" where the free and rare names use "summon", so a search for "summon" will not
    /// find it.
    /// </summary>
    public const string TRADE_GACHA = "trade_gacha";
    public const string EVENT_SUMMON = "event_summon";

    // Other
    public const string LEVEL_UP = "level_up";
    public const string DLG_NO_GOLD = "dlg_no_gold";
    public const string DLG_NO_COINS = "dlg_no_coins";
    public const string DLG_NO_ENERGY = "dlg_no_energy";
    /// <summary>
    /// Kept in this last group, apart from "get_coin" and "consume_coin". It is a key of its own,
    /// so adding its figures to theirs could count the same coins twice.
    /// </summary>
    public const string COINS_CHANGE = "coins_change";
}
