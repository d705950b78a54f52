/*
 * Writes each event as a line of the usage journal, and times those begun with BeginLogEvent by
 * keeping their start until an event of the same name is logged.
 */
namespace Pembra;

/// <summary>The analytics service of the desktop game: it writes to the usage journal.</summary>
public class ProductAnalyticsClient : LazySingleton<ProductAnalyticsClient>, IAnalytics
{
    readonly Dictionary<string, double> begun = [];

    public void StartSession(string apiKey) { } // the journal needs no key, and a key is never written down

    public void LogAppVersion(string version) => LogEvent($"ver:{version}");

    public void LogEvent(string eventName, Dictionary<string, string>? parameters = null)
    {
        var properties = (parameters ?? []).ToDictionary(entry => entry.Key, entry => (object?)entry.Value);
        // Begun at 10.0 and ended at 12.34, an event gets a duration of 2.3. Removing the start
        // keeps the next event of that name from being timed by it.
        if (begun.Remove(eventName, out double start)) properties["duration"] = Math.Round(Clock.RealTime - start, 1);
        Journal.Usage.Write("product", eventName, properties);
    }

    /// <summary>
    /// Works on a copy, so the caller's dictionary stays as it was; amount replaces an entry with
    /// that key.
    /// </summary>
    public static void TrackCharge(double amount, Dictionary<string, object?> properties) =>
        Journal.Usage.Write("product", "charge", new Dictionary<string, object?>(properties) { ["amount"] = amount });

    /// <summary>
    /// Only the start is kept; the parameters written are those given at the end.
    /// </summary>
    public void BeginLogEvent(string eventName, Dictionary<string, string>? parameters = null) => begun[eventName] = Clock.RealTime;

    public void EndLogEvent(string eventName, Dictionary<string, string>? parameters = null) => LogEvent(eventName, parameters);

    public void LogError(string errorID, string message, object? target) =>
        LogEvent("error", new() { ["errorID"] = errorID, ["message"] = message });

    public void LogUserID(string userID) => Journal.Usage.User = userID;

    public void LogUserAge(int age) { }
}
