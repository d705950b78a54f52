/*
 * Chooses the player's language, loads its texts and serves them to the rest of the client.
 * AfterAwake assigns DefaultLocale to Locale, whose setter loads the built-in packages, merges
 * them into one, hands that to ConfigureLocalization and then tells the listeners. Downloaded
 * bundles are merged into the same package later, so they have to be added after the language is
 * set, and again after it changes. The static lookups go through VLoc, while the language checks
 * and the spacing of time texts follow the cached static DefaultLocale rather than the instance's
 * Locale.
 */
using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Pembra;

/// <summary>One package file, and where it came from.</summary>
public record JsonLanguage(string id, byte[] data);

/// <summary>
/// A code is usable as a language only if the static constructor registers it. The others have no
/// entry in the two maps, so an indexed lookup with them throws.
/// </summary>
public enum LocaleCode { ZH_CN, ZH_TW, EN_US, KO_KR, JA_JP, ES_ES, PlaceHolder1, PlaceHolder2, PlaceHolder3, PlaceHolder4 }

/// <summary>Keeps the texts of the player's language: the built-in ones, and the downloaded ones over them.</summary>
public partial class LocManager : SceneSingleton<LocManager>
{
    public delegate void LocaleChangedHandler();
    public const string kDefaultLanguageLocale = "en_US";
    /// <summary>
    /// The player's choice is stored under this key; with another key, choices already saved would
    /// no longer be found.
    /// </summary>
    public const string LOCALE_KEY = "_user_prefered_language";
    /// <summary>
    /// A list rather than a dictionary, because its order is the order of the menus.
    /// </summary>
    static readonly List<KeyValuePair<string, string>> _languageLocale = [];
    static readonly Dictionary<string, string> _languageLocaleTranslation = [];
    static readonly Dictionary<string, LocaleCode> _localeToLangCode = [];
    static readonly Dictionary<LocaleCode, string> _LangCodeToLocale = [];
    /// <summary>
    /// Matched from the top against the start of the system's language code, with underscores and
    /// without regard to case. Chinese needs a region or script to tell the two writings apart:
    /// "zh_Hant_TW" starts with "zh_hant" and gives zh_TW, while a bare "zh" matches nothing.
    /// </summary>
    static readonly (string Prefix, string Locale)[] _languageToLocale =
    [
        ("en", "en_US"), ("ja", "ja_JP"), ("ko", "ko_KR"),
        ("zh_cn", "zh_CN"), ("zh_sg", "zh_CN"), ("zh_hans", "zh_CN"), ("zh_chs", "zh_CN"),
        ("zh_tw", "zh_TW"), ("zh_hk", "zh_TW"), ("zh_mo", "zh_TW"), ("zh_hant", "zh_TW"),
    ];
    /// <summary>
    /// Null means not chosen yet. DefaultLocale fills it at first use, SelectUserPreferedLocale
    /// overwrites it, and ForgetDefaultLocale clears it on a restart.
    /// </summary>
    static string? _defaultLocale;

    /// <summary>
    /// Empty until the first assignment, so that the setter sees a change and loads the texts.
    /// </summary>
    string _locale = "";
    /// <summary>
    /// The one merged package that lookups are configured from. A language change replaces it
    /// whole; addBundles writes into it.
    /// </summary>
    StringPackage? currentAllCombinedPackage;

    public event LocaleChangedHandler? LocaleChanged;

    /// <summary>
    /// Setting the present value again does nothing, so it can't serve to reload texts. Setting a
    /// new one loads and notifies before the assignment returns, and doesn't save the choice.
    /// </summary>
    public string Locale
    {
        get => _locale;
        set
        {
            if (value == _locale) return;
            // The font language changes before the load, because the load ends by raising the
            // handlers, which should meet the new font along with the new texts.
            _locale = Fonts.Language = value;
            LoadConfigureLocalizer();
        }
    }

    /// <summary>
    /// Only the saved choice. Writing it leaves Locale and the cached DefaultLocale as they are;
    /// SelectUserPreferedLocale sets all three together.
    /// </summary>
    public string UserPreferedLocale
    {
        get => Settings.GetString(LOCALE_KEY);
        set
        {
            Settings.SetString(LOCALE_KEY, value);
            Settings.Save();
        }
    }

    /// <summary>English name and locale code of each language, in the order of the menus.</summary>
    public static IReadOnlyList<KeyValuePair<string, string>> languageLocale => _languageLocale;

    /// <summary>Each language's name in that language, by locale code.</summary>
    public static IReadOnlyDictionary<string, string> languageLocaleTranslation => _languageLocaleTranslation;

    /// <summary>
    /// This map and the next are inverses of each other, filled side by side by AddLanguageLocale.
    /// </summary>
    public static IReadOnlyDictionary<string, LocaleCode> localeToLangCode => _localeToLangCode;
    public static IReadOnlyDictionary<LocaleCode, string> LangCodeToLocale => _LangCodeToLocale;

    /// <summary>The player's choice, else the system's language, else English.</summary>
    public static string DefaultLocale => _defaultLocale ??= Settings.GetString(LOCALE_KEY) switch
    {
        "" => SystemLocale() ?? kDefaultLanguageLocale,
        var chosen => _localeToLangCode.ContainsKey(chosen) ? chosen : kDefaultLanguageLocale,
    };

    /// <summary>
    /// The lookup can't miss: a saved choice is checked against the map, and the system table, the
    /// fallback and SelectUserPreferedLocale yield registered locales only.
    /// </summary>
    public static LocaleCode DefaultLocaleCode => _localeToLangCode[DefaultLocale];
    public static bool IsJpLocalCode => DefaultLocaleCode == LocaleCode.JA_JP;
    public static bool IsEsEsLocalCode => DefaultLocaleCode == LocaleCode.ES_ES;
    public static bool IsEnUsLocalCode => DefaultLocaleCode == LocaleCode.EN_US;
    public static bool IsKrLocalCode => DefaultLocaleCode == LocaleCode.KO_KR;
    public static bool UseHackJPFont => IsJpLocalCode;
    /// <summary>
    /// Read anew at each use. A method that needs the moment twice keeps it in a local, so that
    /// both uses agree.
    /// </summary>
    static ZonedDateTime Now => GameTimeZoneInfo.Current.now();

    /// <summary>
    /// The assignment does the work: the setter loads the texts and raises the change events.
    /// </summary>
    protected override void AfterAwake() => Locale = DefaultLocale;

    public void SelectUserPreferedLocale(LocaleCode newLocale)
    {
        // Runs from right to left: first the cached default, then the saved choice, last Locale,
        // whose setter loads. By the time handlers run, IsEnUsLocalCode and its like already
        // answer for the new language. A code without a registered locale throws here, before
        // anything is changed.
        Locale = UserPreferedLocale = _defaultLocale = _LangCodeToLocale[newLocale];
        // Raised even when the language was already the present one. A successful load raises it
        // as well, so handlers must bear being called twice for one choice.
        RaiseLocaleChanged();
    }

    /// <summary>
    /// Gives the handler back so that a caller who passed a lambda can keep it and unsubscribe the
    /// same instance later.
    /// </summary>
    public LocaleChangedHandler AddLocalizeHandler(LocaleChangedHandler handler, bool localizeNow)
    {
        // The first call happens only once VLoc has an instance; before that there are no texts to
        // show, and the handler waits for the next change.
        if (localizeNow && VLoc.instance != null) handler();
        LocaleChanged += handler;
        return handler;
    }

    public void RaiseLocaleChanged() => LocaleChanged?.Invoke();

    public void addBundle(string file) => addBundles([file]);

    /// <summary>
    /// Reads all the files before the first merge, so a missing one throws while the present texts
    /// are still untouched. Later files win over earlier ones.
    /// </summary>
    public void addBundles(List<string> locFiles)
    {
        var files = new List<JsonLanguage>();
        foreach (string file in locFiles) AddLocFile(files, file, File.ReadAllBytes(file));
        addBundles(files);
    }

    /// <summary>
    /// Null or empty input is ignored. Other text goes the same way as a file, as UTF-8 bytes that
    /// CombineAll decodes again.
    /// </summary>
    public void addBundleString(string? jsonStr)
    {
        if (!string.IsNullOrEmpty(jsonStr)) addBundles([new JsonLanguage("BundleJson", Encoding.UTF8.GetBytes(jsonStr))]);
    }

    /// <summary>Merges the files over the present texts. If one can't be read, nothing changes.</summary>
    public void addBundles(List<JsonLanguage> jsonFiles)
    {
        // The argument CombineAll is evaluated before the merge starts, so a parse error leaves
        // the present package as it was. Merging file by file into the present package would lose
        // that.
        currentAllCombinedPackage = MergeStringPackages(currentAllCombinedPackage, CombineAll(jsonFiles));
        refreshResources();
    }

    /// <summary>Writes the right package's texts into the left one.</summary>
    public static StringPackage? MergeStringPackages(StringPackage? lhs, StringPackage? rhs)
    {
        // With one side missing, the other is returned itself, not a copy.
        if (lhs is null || rhs is null) return lhs ?? rhs;
        foreach (var (name, bundle) in rhs.bundles)
        {
            // A bundle new to the left side is taken over as the same object, so later merges
            // write into the right package's bundle too. The right package shouldn't be used on
            // its own afterwards.
            if (lhs.bundles.TryAdd(name, bundle)) continue;
            var strings = lhs.bundles[name].strings;
            // Merges key by key: {a: 1, b: 2} with {b: 3} over it gives {a: 1, b: 3}. Keys the
            // right side lacks keep their text, which is how English fills gaps.
            foreach (var (key, text) in bundle.strings) strings[key] = text;
        }
        // The left package keeps its own locale, whatever the right one says.
        return lhs;
    }

    /// <summary>
    /// Null when the device's language isn't among the known ones, which makes DefaultLocale fall
    /// back to English.
    /// </summary>
    public static string? SystemLocale()
    {
        string system = PluginFunctions.GetDefaultLocale().Replace('-', '_');
        // Without a match FirstOrDefault gives an empty tuple, whose Locale is null. "en-GB"
        // becomes "en_GB" and gives en_US; "fr-FR" gives null.
        return _languageToLocale.FirstOrDefault(known => system.StartsWith(known.Prefix, StringComparison.OrdinalIgnoreCase)).Locale;
    }

    /// <summary>
    /// The carrier's country comes first; the device's default country counts only if the carrier's
    /// is null or empty.
    /// </summary>
    public static string GetUserCountryCode() =>
        PluginFunctions.GetCarrierISOCountryCode() is { Length: > 0 } carrier ? carrier : PluginFunctions.GetDefaultCountryCode();

    /// <summary>
    /// Puts the language in front of a name: "banner" becomes "en_US_banner" for an English player.
    /// </summary>
    public static string LocNameFormat(string postfix) => $"{DefaultLocale}_{postfix}";

    /// <summary>Makes the next start choose its language anew, as a new process does.</summary>
    public static void ForgetDefaultLocale() => _defaultLocale = null;

    /// <summary>
    /// The lookups from here on differ in the bundle they name; the id is the key within it.
    /// Renaming a bundle in the packages means changing its name here.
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

    public static string DramaLineString(string? lineId) => VLoc.T("Drama", lineId);

    public static string DramaLineStringForEvent(string? lineId) => VLoc.T("EventDrama", lineId);

    public static string DramaLineForSub(string? lineId) => VLoc.T("SubDrama", lineId);

    public static string DramaLineForWorldBoss(string? lineId) => VLoc.T("WbDrama", lineId);

    public static string DramaLineForGacha(string? lineId) => VLoc.T("GachaIntroDrama", lineId);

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
    /// Looks up the text by the event's AssetsId. If the event has no row, or the row no AssetsId,
    /// the id itself is the key.
    /// </summary>
    public static string EventName(string? descId) =>
        VLoc.T("event_name", GameConfig.EventSettingsMap.findById(descId)?.AssetsId ?? descId); // an event comes round under ever new ids

    public static string EventRules(string? descId) => VLoc.T("event_rules", descId);

    /// <summary>
    /// The key is the enum's number, not its name: a currency with value 3 is looked up as "3".
    /// Renumbering the enum would shift the names.
    /// </summary>
    public static string CurrencyName(Currency currency) => VLoc.T("currency", currency.ToString("D"));

    /// <summary>
    /// The number goes into the text's "n" placeholder.
    /// </summary>
    public static string AchievementDescription(string id, object num) => VLoc.T2("achievement_desc", id, "n", num);

    /// <summary>
    /// The caller names the bundle here, since towers don't share a fixed one.
    /// </summary>
    public static string TowerChapterTitle(string chapterSecName, string chapter) => VLoc.T(chapterSecName, chapter);

    public static string TowerEpisodeTitle(string episodeSecName, string episode) => VLoc.T(episodeSecName, episode);

    public static ICollection<string> KeysOfPackage(string pkg) => VLoc.KeysOfPackage(pkg);

    /// <summary>
    /// The event's name is resolved first and then set into the "eventname" placeholder of the
    /// description.
    /// </summary>
    public static string EventHelperAbilityDesc(string descId, string eventId) =>
        VLoc.T2("event_helper_ability_desc", descId, "eventname", EventName(eventId));

    /// <summary>
    /// An id without a row gives an empty text. Otherwise a shared description named by DescKey
    /// goes before the skill's own.
    /// </summary>
    public static string MonsterSkillDesc(string id) =>
        GameConfig.MonsterSkillMap.findById(id) is { } row ? SharedOrOwn(row.DescKey, "MonsterSkillDesc", id) : "";

    public static string MonsterAbilityDesc(string id) =>
        GameConfig.MonsterAbilityMap.findById(id) is { } row ? SharedOrOwn(row.DescKey, "MonsterAbilityDesc", id) : "";

    public static string MonsterSlotDesc(string id) =>
        GameConfig.MonsterEntanglementMap.findById(id) is { } row ? SharedOrOwn(row.DescKey, "monster_entanglement", id) : "";

    /// <summary>Finds a description that several skills or abilities share.</summary>
    public static bool GetStrFromMonsterDescRef(string? descKey, out string desc)
    {
        // Existence is checked before the lookup, so a missing key gives false and an empty text,
        // and SharedOrOwn can turn to the monster's own bundle.
        bool found = !string.IsNullOrEmpty(descKey) && VLoc.Exists("MonsterDescRef", descKey);
        desc = found ? VLoc.T("MonsterDescRef", descKey) : "";
        return found;
    }

    /// <summary>"Role: Member", with the colon of the player's language.</summary>
    public static string Labelled(string label, object? value) => VLoc.T2("dialog", "label_with_value", "label", label, "value", value);

    /// <summary>
    /// The space is for English only: always before a longer unit ("3 days"), and before a
    /// one-letter unit only while Runtime.CombineEnTimeAndUnit is off.
    /// </summary>
    public static string TimePartFormat(int time, string unit) =>
        IsEnUsLocalCode && (unit.Length > 1 || !Runtime.CombineEnTimeAndUnit) ? $"{time} {unit}" : $"{time}{unit}";

    /// <summary>How far a moment lies from now, ahead or behind.</summary>
    public static string GetRalativeTimeText(ZonedDateTime zonedTime, bool playerLastLogin = false)
    {
        // Duration drops the sign, so two hours ago and two hours ahead give the same text; the
        // wording around it has to tell which is meant. For a last login, 30 days or more become
        // one fixed phrase.
        var span = (Now - zonedTime).Duration();
        return playerLastLogin && span.TotalDays >= 30 ? DialogString("friend_login_month_above") : Roughly(span);
    }

    /// <summary>A moment in the device's zone, with year, month and day in the order of the player's language.</summary>
    public static string DateAndTime(ZonedDateTime moment) =>
        moment.ConvertToDeviceTime().localDateTime.ToString(DialogString("date_time_pattern"), CultureInfo.InvariantCulture);

    /// <summary>"5m ago", or "just now" within the first minute, and for a moment to come, as after the clock was set back.</summary>
    public static string TimeAgo(ZonedDateTime moment) => (Now - moment).TotalMinutes < 1
        ? DialogString("time_just_now")
        : VLoc.T2("dialog", "time_before_info", "time", GetRalativeTimeText(moment));

    /// <summary>"Seen 5m ago".</summary>
    public static string LastLoginText(ZonedDateTime? moment) => moment is null
        ? ""
        : VLoc.T2("dialog", "friend_last_login_info", "time", GetRalativeTimeText(moment, playerLastLogin: true));

    public static string GetRelativeTimeText(long nextTime)
    {
        // Not made absolute, unlike the texts above: LargestUnit shows a moment already past as 1
        // minute. Number and unit are joined without a space in every language.
        var (count, unit) = LargestUnit(GameTimeZoneInfo.Current.fromUnixTime(nextTime) - Now);
        return $"{count}{unit}";
    }

    public static string GetFreeRareGachaTimeText(ZonedDateTime zonedTime)
    {
        var span = (Now - zonedTime).Duration();
        // The "time_after" text holds the place for the span, so each language can put its words
        // before or after it.
        return span.TotalMinutes < 1 ? DialogString("time_will_start") : VLoc.T2("dialog", "time_after", "time", Roughly(span));
    }

    /// <summary>
    /// Three stages: past, less than a minute left, and the remaining time. The format wraps the
    /// time alone, not the "raid_remain" words before it, and must contain {0} for the time to
    /// show.
    /// </summary>
    public static string GetEventTimeLeftText(ZonedDateTime zonedTime, string format = "{0}")
    {
        var now = Now;
        if (zonedTime <= now) return DialogString("raid_pass_kill_time");
        var left = zonedTime - now;
        return left.TotalMinutes < 1
            ? DialogString("raid_will_pass_kill_time")
            : DialogString("raid_remain") + string.Format(format, Roughly(left));
    }

    /// <summary>Hours and minutes until a moment, as on a clock.</summary>
    public static string FormatTimeLeft(ZonedDateTime zonedTime)
    {
        var now = Now;
        var left = zonedTime - now;
        // TotalHours rather than Hours, so days run on as hours: two days and five minutes show
        // 48:05.
        return zonedTime <= now ? DialogString("time_over") : $"{(int)left.TotalHours:D2}:{left.Minutes:D2}";
    }

    /// <summary>
    /// From one day on, only the whole days are shown. Below that all three parts appear, zeros
    /// included, and without padding.
    /// </summary>
    public static string FormatTimeInterval(TimeSpan interval) => interval.TotalDays >= 1
        ? TimePartFormat(interval.Days, DialogString("day"))
        : $"{interval.Hours}{DialogString("hour")}{interval.Minutes}{DialogString("minute")}{interval.Seconds}{DialogString("second")}";

    /// <summary>
    /// Shows one unit, cut down to a whole number. Exactly one hour isn't "&gt; 1" and reads as 60
    /// minutes, exactly one minute as 60 seconds. A countdown that has run out stays at 0 seconds.
    /// </summary>
    public static string FormatTimeCountdown(TimeSpan interval) => interval switch
    {
        { TotalDays: >= 1 } => TimePartFormat(interval.Days, DialogString("day")),
        { TotalHours: > 1 } => TimePartFormat((int)interval.TotalHours, DialogString("hour")),
        { TotalMinutes: > 1 } => TimePartFormat((int)interval.TotalMinutes, DialogString("minute")),
        _ => TimePartFormat(Math.Max(0, (int)interval.TotalSeconds), DialogString("second")),
    };

    public static string FormatSeconds(double seconds)
    {
        // Rounds to whole milliseconds before splitting, since Milliseconds would just cut:
        // 83.4567 becomes 83457 ms and shows 01:23.457.
        var span = TimeSpan.FromMilliseconds(Math.Round(seconds * 1000));
        return $"{span.Minutes:D2}:{span.Seconds:D2}.{span.Milliseconds:D3}";
    }

    /// <summary>Rewrites the server times between time tags in the device's zone. One that can't be read stays as it stands.</summary>
    public static string ReplaceTimeFormat(string txt) => TimeElement().Replace(txt, element =>
    {
        // Parsed by the invariant culture, month before day, whatever the device is set to.
        // Unreadable text returns the whole match, tags included.
        if (!DateTime.TryParse(element.Groups[1].Value, CultureInfo.InvariantCulture, out var written)) return element.Value;
        var time = new ZonedDateTime(written, ZonedDateTime.ServerZone).ConvertToDeviceTime().localDateTime;
        // Weekday keys count from Sunday as 0, so 5 March 2024, a Tuesday, at 9:05 becomes "3/5",
        // then day_of_week_2 in brackets, then "-09:05".
        return $"{time.Month}/{time.Day}({DialogString($"day_of_week_{(int)time.DayOfWeek}")})-{time.Hour:D2}:{time.Minute:D2}";
    });

    void LoadConfigureLocalizer()
    {
        // If no built-in package is found, the old texts stay and nobody is notified, although
        // Locale already holds the new value.
        if (CombineAll(GetTopLevelMultiscopeEntries(Locale)) is not { } builtIn) return;
        // The merge kept the locale of its first package, which is English for every other
        // language, so the right one is set here.
        builtIn.locale = new StringLocale(Locale);
        // Replaces rather than merges, or texts of the former language would linger. Downloaded
        // texts go with it and must be added again.
        currentAllCombinedPackage = builtIn;
        // Has to come before the events, so that handlers look up the new texts.
        refreshResources();
        RaiseLocaleChanged();
        VLoc.LocaleChanged?.Invoke();
    }

    /// <summary>The built-in packages of a locale. English lies beneath every other language and fills its gaps.</summary>
    static List<JsonLanguage> GetTopLevelMultiscopeEntries(string id)
    {
        var files = new List<JsonLanguage>();
        // English must be first in the list, because later packages write over earlier ones. For
        // English itself it is left out, to avoid loading it twice.
        if (id != kDefaultLanguageLocale) LoadAsset(files, "Localization/" + kDefaultLanguageLocale);
        LoadAsset(files, "Localization/" + id);
        return files;
    }

    static void LoadAsset(List<JsonLanguage> ret, string assetName)
    {
        // A missing asset is skipped without an error; the language then shows whatever the other
        // packages hold.
        if (Assets.Load<TextAsset>(assetName) is { } asset) AddLocFile(ret, assetName, asset.Bytes);
    }

    static void AddLocFile(List<JsonLanguage> ret, string filename, byte[] fileBytes) => ret.Add(new(filename, fileBytes));

    /// <summary>
    /// Folds the files from first to last into the first one's package. An empty list gives null. A
    /// leading byte order mark is cut off because decoding keeps it as a character, which isn't
    /// part of the JSON.
    /// </summary>
    static StringPackage? CombineAll(List<JsonLanguage> scopedLanguages) => scopedLanguages
        .Select(file => new StringJSONSerializer().Deserialize(Encoding.UTF8.GetString(file.data).TrimStart('\uFEFF')))
        .Aggregate((StringPackage?)null, MergeStringPackages);

    /// <summary>
    /// Called after each load or merge, to configure the lookups from the package as it now stands.
    /// </summary>
    void refreshResources() => ConfigureLocalization.Execute(Locale, currentAllCombinedPackage);

    /// <summary>
    /// Runs once, before the first use of the class, so the maps are full before any locale is
    /// looked up. The order of the calls is the order of the menus.
    /// </summary>
    static LocManager()
    {
        GameClient.Restarted += ForgetDefaultLocale;
        AddLanguageLocale("Simplified Chinese", "zh_CN", "简体中文", LocaleCode.ZH_CN);
        AddLanguageLocale("Traditional Chinese", "zh_TW", "繁體中文", LocaleCode.ZH_TW);
        AddLanguageLocale("Japanese", "ja_JP", "日本語", LocaleCode.JA_JP);
        AddLanguageLocale("English", "en_US", "English", LocaleCode.EN_US);
        AddLanguageLocale("Korean", "ko_KR", "한국어", LocaleCode.KO_KR);
    }

    /// <summary>
    /// Fills all four collections in one go to keep them in step. A new language also needs a
    /// prefix in _languageToLocale to be picked from the system's setting.
    /// </summary>
    static void AddLanguageLocale(string nameInEnglish, string localeCode, string nameInNativeLang, LocaleCode code)
    {
        _languageLocale.Add(new(nameInEnglish, localeCode));
        _languageLocaleTranslation[localeCode] = nameInNativeLang;
        _localeToLangCode[localeCode] = code;
        _LangCodeToLocale[code] = localeCode;
    }

    static string SharedOrOwn(string? descKey, string bundle, string id) =>
        GetStrFromMonsterDescRef(descKey, out string shared) ? shared : VLoc.T(bundle, id);

    /// <summary>
    /// "Roughly" drops the smaller units: 1 day and 23 hours is given as 1 day.
    /// </summary>
    static string Roughly(TimeSpan span)
    {
        var (count, unit) = LargestUnit(span);
        return TimePartFormat(count, unit);
    }

    /// <summary>
    /// The arms go from small to large and the first match wins. Anything under an hour counts at
    /// least 1 minute, so 20 seconds don't read as 0, and a negative span becomes 1 as well.
    /// </summary>
    static (int Count, string Unit) LargestUnit(TimeSpan span) => span switch
    {
        { TotalHours: < 1 } => (Math.Max(1, (int)span.TotalMinutes), DialogString("minute")),
        { TotalDays: < 1 } => ((int)span.TotalHours, DialogString("hour")),
        _ => (span.Days, DialogString("day")),
    };

    /// <summary>
    /// Lazy, so that it stops at the first closing tag and doesn't swallow the text between two
    /// times; Singleline allows line breaks inside.
    /// </summary>
    [GeneratedRegex("<time>(.*?)</time>", RegexOptions.Singleline)]
    private static partial Regex TimeElement();
}
