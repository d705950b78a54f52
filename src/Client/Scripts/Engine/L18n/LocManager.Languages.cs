/*
 * Holds the languages on offer and picks the one to use. The static constructor fills four tables
 * through AddLanguageLocale, and the properties read them. DefaultLocale chooses once and keeps
 * its answer in _defaultLocale until a restart of the game client clears it.
 */
namespace Pembra;

public enum LocaleCode { ZH_CN, ZH_TW, EN_US, KO_KR, JA_JP, ES_ES, PlaceHolder1, PlaceHolder2, PlaceHolder3, PlaceHolder4 }

public partial class LocManager
{
    public const string kDefaultLanguageLocale = "en_US";
    public const string LOCALE_KEY = "_user_prefered_language";

    static readonly List<KeyValuePair<string, string>> _languageLocale = [];
    static readonly Dictionary<string, string> _languageLocaleTranslation = [];
    static readonly Dictionary<string, LocaleCode> _localeToLangCode = [];
    static readonly Dictionary<LocaleCode, string> _LangCodeToLocale = [];
    /// <summary>
    /// The first prefix that fits wins, whatever its case. Chinese is split by region and script,
    /// so a bare "zh" fits none of the rows.
    /// </summary>
    static readonly (string Prefix, string Locale)[] _languageToLocale =
    [
        ("en", "en_US"), ("ja", "ja_JP"), ("ko", "ko_KR"),
        ("zh_cn", "zh_CN"), ("zh_sg", "zh_CN"), ("zh_hans", "zh_CN"), ("zh_chs", "zh_CN"),
        ("zh_tw", "zh_TW"), ("zh_hk", "zh_TW"), ("zh_mo", "zh_TW"), ("zh_hant", "zh_TW"),
    ];
    /// <summary>
    /// While this holds a value, a newly saved choice is not read.
    /// </summary>
    static string? _defaultLocale;

    /// <summary>
    /// Runs after the field initializers above and before the first use of a static member, so
    /// readers find the tables filled. The order of the calls is the order of languageLocale.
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

    /// <summary>English name and locale code of each language, in the order of the menus.</summary>
    public static IReadOnlyList<KeyValuePair<string, string>> languageLocale => _languageLocale;

    /// <summary>Each language's name in that language, by locale code.</summary>
    public static IReadOnlyDictionary<string, string> languageLocaleTranslation => _languageLocaleTranslation;
    public static IReadOnlyDictionary<string, LocaleCode> localeToLangCode => _localeToLangCode;
    public static IReadOnlyDictionary<LocaleCode, string> LangCodeToLocale => _LangCodeToLocale;

    /// <summary>The player's choice, else the system's language, else English.</summary>
    public static string DefaultLocale => _defaultLocale ??= Settings.GetString(LOCALE_KEY) switch
    {
        "" => SystemLocale() ?? kDefaultLanguageLocale,
        var chosen => _localeToLangCode.ContainsKey(chosen) ? chosen : kDefaultLanguageLocale,
    };

    /// <summary>
    /// The key is always present: DefaultLocale yields a saved choice found in this same table, a
    /// locale from _languageToLocale, or en_US, and the constructor registers each of these. A
    /// locale added to _languageToLocale must be registered too, or this throws.
    /// </summary>
    public static LocaleCode DefaultLocaleCode => _localeToLangCode[DefaultLocale];
    public static bool IsJpLocalCode => DefaultLocaleCode == LocaleCode.JA_JP;
    public static bool IsEsEsLocalCode => DefaultLocaleCode == LocaleCode.ES_ES;
    public static bool IsEnUsLocalCode => DefaultLocaleCode == LocaleCode.EN_US;
    public static bool IsKrLocalCode => DefaultLocaleCode == LocaleCode.KO_KR;
    public static bool UseHackJPFont => IsJpLocalCode;

    public static string? SystemLocale()
    {
        // Systems may write a hyphen where the prefixes have an underscore: "zh-Hant-HK" becomes
        // "zh_Hant_HK", fits "zh_hant" and gives zh_TW.
        string system = PluginFunctions.GetDefaultLocale().Replace('-', '_');
        // With no fit, the default tuple makes Locale null, and DefaultLocale falls back to
        // English.
        return _languageToLocale.FirstOrDefault(known => system.StartsWith(known.Prefix, StringComparison.OrdinalIgnoreCase)).Locale;
    }

    /// <summary>
    /// The carrier's country goes first; a null or empty answer leads to the default country code.
    /// </summary>
    public static string GetUserCountryCode() =>
        PluginFunctions.GetCarrierISOCountryCode() is { Length: > 0 } carrier ? carrier : PluginFunctions.GetDefaultCountryCode();

    /// <summary>
    /// In Japanese the postfix "title" gives "ja_JP_title".
    /// </summary>
    public static string LocNameFormat(string postfix) => $"{DefaultLocale}_{postfix}";

    /// <summary>Makes the next start choose its language anew, as a new process does.</summary>
    public static void ForgetDefaultLocale() => _defaultLocale = null;

    /// <summary>
    /// Keeps the four tables in step. A locale registered twice would overwrite its dictionary
    /// entries but appear twice in the list.
    /// </summary>
    static void AddLanguageLocale(string nameInEnglish, string localeCode, string nameInNativeLang, LocaleCode code)
    {
        _languageLocale.Add(new(nameInEnglish, localeCode));
        _languageLocaleTranslation[localeCode] = nameInNativeLang;
        _localeToLangCode[localeCode] = code;
        _LangCodeToLocale[code] = localeCode;
    }
}
