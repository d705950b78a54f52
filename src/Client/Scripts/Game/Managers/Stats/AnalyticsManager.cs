/*
 * Passes usage events on to ProductAnalyticsClient, or drops them all if this run wasn't drawn
 * into the sample. The private constructor makes the draw once, when Instance is first read, and
 * the other methods go through the nullable service without asking again.
 */
namespace Pembra;

/// <summary>The way to the analytics service. At its first use it draws whether this run reports at all.</summary>
public class AnalyticsManager
{
    public const string EVENT_SERVER_ERROR = "ServerError";

    static AnalyticsManager? instance;
    readonly IAnalytics? service;

    public static AnalyticsManager Instance => instance ??= new(GameConst.PRODUCT_ANALYTICS_TOKEN);

    /// <summary>
    /// A restart of the game drops the instance, so the next use draws again.
    /// </summary>
    static AnalyticsManager() => GameClient.Restarted += () => instance = null;

    AnalyticsManager(string apiKey)
    {
        // Leaving early keeps service null, and the ?. in the methods below then turns each call
        // into nothing.
        if (!RandomUtil.SampleRate(GameConst.AnalyticsSampleRate)) return;
        service = ProductAnalyticsClient.Instance;
        service?.StartSession(apiKey);
        LogAppVersion(PluginFunctions.GetBundleVersion());
    }

    public void LogAppVersion(string version) => service?.LogAppVersion(version);
    public void LogUserID(string userID) => service?.LogUserID(userID);
    public void LogUserAge(int age) => service?.LogUserAge(age);
    public void LogEvent(string eventName, Dictionary<string, string>? parameters = null) => service?.LogEvent(eventName, parameters);
    public void BeginLogEvent(string eventName, Dictionary<string, string>? parameters = null) =>
        service?.BeginLogEvent(eventName, parameters);
    public void EndLogEvent(string eventName, Dictionary<string, string>? parameters = null) => service?.EndLogEvent(eventName, parameters);
    public void LogError(string errorID, string message, object? target) => service?.LogError(errorID, message, target);
}
