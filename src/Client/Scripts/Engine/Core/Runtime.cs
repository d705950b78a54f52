/*
 * Keeps the table of keys and values that the server sends at start-up and turns its entries into
 * typed settings. InitRuntimeData queues the request; a good answer sets Success and goes to Take,
 * which stores it. The static properties look up their key at each read through TextOf, so they
 * give defaults before the answer and the server's values after it. Texts needed earlier come from
 * a copy saved by a previous run, which Take renews.
 */
using System.Globalization;

namespace Pembra;

/// <summary>Switches and tunings that the server hands out at start-up. Every reader brings its own default.</summary>
public class Runtime : SceneSingleton<Runtime>
{
    const string CachePrefix = "Runtime.";
    static readonly List<Action> postDataLoadActions = [];
    Dictionary<string, object?> data = [];

    public bool Success { get; private set; }
    public Dictionary<string, object?> Current => Success ? data : [];

    public static int X4LimitLevel => getOrDefaultInteger("x4.limit.level", 40);
    /// <summary>
    /// Keys that start with "disable." are negated, so the feature is on while the key is missing,
    /// unreadable or not yet loaded.
    /// </summary>
    public static bool CombineEnTimeAndUnit => !getOrDefaultBool("disable.en.time.combine", false);
    public static bool WorldBossCDLn => !getOrDefaultBool("disable.wb.cd.ln", false);
    public static bool TurnOnAndroidMonsterDetailViewAdapt => !getOrDefaultBool("disable.android.monster.details.view.adapt", false);
    public static bool TurnOnAuctionFeature => getOrDefaultBool("enable.auction.feature", false);
    public static bool TurnOnMergeAutoMagaFilter => !getOrDefaultBool("disable.merge.auto.maga.filter", false);
    public static bool FacebookLoginEnable => getOrDefaultBool("enable.facebook.login", false);
    public static bool RoutineIn3xEnable => !getOrDefaultBool("disable.routine.in3x", false);
    public static bool PveIn3xEnable => !getOrDefaultBool("disable.pve.in3x", false);
    public static bool PvpIn3xEnable => !getOrDefaultBool("disable.pvp.in3x", false);
    public static bool EnableAnalyticsAndroidIapLog => !getOrDefaultBool("disable.statsandroidiaplog", false);

    /// <summary>The same for as long as the server keeps its saved game, whatever address leads to it.</summary>
    public static string ServerMark => getOrDefaultString("server.mark", "");

    public static string NewSupportEmail => GetOrCachedOrElseDefaultString("support.by.email", Deployment.Current.SupportEmail);
    public static bool TurnOffSupportService => NewSupportEmail is { Length: > 0 } address && GameUtils.IsEmail(address);

    /// <summary>Only queues the call: start-up sends it in one batch with the version request.</summary>
    public void InitRuntimeData(Action? completionCallback, Action<int>? errorCallback) =>
        JRPC.AddBatchCall(Rpc.Methods.Runtime.GetClientData_MethodName, null, (success, answer) =>
        {
            var table = success && answer.TryDataAsObject(out Dictionary<string, object?>? read) ? read : null;
            // Must come before Take: the waiting actions there read through TextOf, which returns
            // null while Success is false, and nothing would be cached.
            Success = table != null;
            if (table != null) Take(table);
            else errorCallback?.Invoke(success ? (int)GameErrorCodes.DataError : answer.errCode);
            completionCallback?.Invoke();
        });

    /// <summary>
    /// A true becomes "True" and parses, whatever its case; a 1 becomes "1", does not parse and
    /// gives the default.
    /// </summary>
    public static bool getOrDefaultBool(string key, bool defaultValue) => bool.TryParse(TextOf(key), out bool value) ? value : defaultValue;

    public static int getOrDefaultInteger(string key, int defaultValue) =>
        int.TryParse(TextOf(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out int value) ? value : defaultValue;

    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(defaultValue))]
    public static string? getOrDefaultString(string key, string? defaultValue) => TextOf(key) ?? defaultValue;

    /// <summary>For texts that are needed before the server has answered: the last run's value stands in.</summary>
    public static string GetOrCachedOrElseDefaultString(string key, string defaultValue)
    {
        if (Exists && Instance.Success) return getOrDefaultString(key, defaultValue);
        // Runs once the table has arrived and saves the text for the next run. A key the server
        // left out keeps its older cached text.
        postDataLoadActions.Add(() =>
        {
            if (TextOf(key) is { } text) Settings.SetString(CachePrefix + key, text);
        });
        return Settings.GetString(CachePrefix + key) is { Length: > 0 } cached ? cached : defaultValue;
    }

    void Take(Dictionary<string, object?> table)
    {
        data = table;
        if (postDataLoadActions.Count == 0) return;
        // Success is already true, so a lookup made by an action takes the direct path and cannot
        // add to the list during this loop.
        postDataLoadActions.ForEach(action => action());
        postDataLoadActions.Clear();
        Settings.Save();
    }

    /// <summary>
    /// Null covers a missing key, a null value and a table not yet loaded. The invariant culture
    /// keeps 1.5 as "1.5" in any language, as the number parsing expects.
    /// </summary>
    static string? TextOf(string key) => (Exists && Instance.Success ? Instance.data.GetValueOrDefault(key) : null) switch
    {
        null => null,
        Dictionary<string, object?> nested => Json.Write(nested),
        var value => Convert.ToString(value, CultureInfo.InvariantCulture),
    };
}
