using System.Text;

namespace Pembra;

/// <summary>One package file, and where it came from.</summary>
public record JsonLanguage(string id, byte[] data);

/// <summary>Keeps the texts of the player's language: the built-in ones, and the downloaded ones over them.</summary>
public partial class LocManager : SceneSingleton<LocManager>
{
    public delegate void LocaleChangedHandler();

    string _locale = "";
    StringPackage? currentAllCombinedPackage;

    public event LocaleChangedHandler? LocaleChanged;

    public string Locale
    {
        get => _locale;
        set
        {
            if (value == _locale) return;
            _locale = Fonts.Language = value;
            LoadConfigureLocalizer();
        }
    }

    public string UserPreferedLocale
    {
        get => Settings.GetString(LOCALE_KEY);
        set
        {
            Settings.SetString(LOCALE_KEY, value);
            Settings.Save();
        }
    }

    protected override void AfterAwake() => Locale = DefaultLocale;

    public void SelectUserPreferedLocale(LocaleCode newLocale)
    {
        Locale = UserPreferedLocale = _defaultLocale = _LangCodeToLocale[newLocale];
        RaiseLocaleChanged();
    }

    public LocaleChangedHandler AddLocalizeHandler(LocaleChangedHandler handler, bool localizeNow)
    {
        if (localizeNow && VLoc.instance != null) handler();
        LocaleChanged += handler;
        return handler;
    }

    public void RaiseLocaleChanged() => LocaleChanged?.Invoke();

    public void addBundle(string file) => addBundles([file]);

    public void addBundles(List<string> locFiles)
    {
        var files = new List<JsonLanguage>();
        foreach (string file in locFiles) AddLocFile(files, file, File.ReadAllBytes(file));
        addBundles(files);
    }

    public void addBundleString(string? jsonStr)
    {
        if (!string.IsNullOrEmpty(jsonStr)) addBundles([new JsonLanguage("BundleJson", Encoding.UTF8.GetBytes(jsonStr))]);
    }

    /// <summary>Merges the files over the present texts. If one can't be read, nothing changes.</summary>
    public void addBundles(List<JsonLanguage> jsonFiles)
    {
        currentAllCombinedPackage = MergeStringPackages(currentAllCombinedPackage, CombineAll(jsonFiles));
        refreshResources();
    }

    /// <summary>Writes the right package's texts into the left one.</summary>
    public static StringPackage? MergeStringPackages(StringPackage? lhs, StringPackage? rhs)
    {
        if (lhs is null || rhs is null) return lhs ?? rhs;
        foreach (var (name, bundle) in rhs.bundles)
        {
            if (lhs.bundles.TryAdd(name, bundle)) continue;
            var strings = lhs.bundles[name].strings;
            foreach (var (key, text) in bundle.strings) strings[key] = text;
        }
        return lhs;
    }

    void LoadConfigureLocalizer()
    {
        if (CombineAll(GetTopLevelMultiscopeEntries(Locale)) is not { } builtIn) return;
        builtIn.locale = new StringLocale(Locale);
        currentAllCombinedPackage = builtIn;
        refreshResources();
        RaiseLocaleChanged();
        VLoc.LocaleChanged?.Invoke();
    }

    /// <summary>The built-in packages of a locale. English lies beneath every other language and fills its gaps.</summary>
    static List<JsonLanguage> GetTopLevelMultiscopeEntries(string id)
    {
        var files = new List<JsonLanguage>();
        if (id != kDefaultLanguageLocale) LoadAsset(files, "Localization/" + kDefaultLanguageLocale);
        LoadAsset(files, "Localization/" + id);
        return files;
    }

    static void LoadAsset(List<JsonLanguage> ret, string assetName)
    {
        if (Assets.Load<TextAsset>(assetName) is { } asset) AddLocFile(ret, assetName, asset.Bytes);
    }

    static void AddLocFile(List<JsonLanguage> ret, string filename, byte[] fileBytes) => ret.Add(new(filename, fileBytes));

    static StringPackage? CombineAll(List<JsonLanguage> scopedLanguages) => scopedLanguages
        .Select(file => new StringJSONSerializer().Deserialize(Encoding.UTF8.GetString(file.data).TrimStart('\uFEFF')))
        .Aggregate((StringPackage?)null, MergeStringPackages);

    void refreshResources() => ConfigureLocalization.Execute(Locale, currentAllCombinedPackage);
}
