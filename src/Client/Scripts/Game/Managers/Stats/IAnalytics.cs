/*
 * The calls that AnalyticsManager makes on its service, StartSession being the first;
 * ProductAnalyticsClient implements them.
 */
namespace Pembra;

/// <summary>A service that takes usage events.</summary>
public interface IAnalytics
{
    void StartSession(string apiKey);
    void LogAppVersion(string version);
    void LogEvent(string eventName, Dictionary<string, string>? parameters = null);
    /// <summary>
    /// The event is closed by an EndLogEvent with the same name.
    /// </summary>
    void BeginLogEvent(string eventName, Dictionary<string, string>? parameters = null);
    void EndLogEvent(string eventName, Dictionary<string, string>? parameters = null);
    void LogError(string errorID, string message, object? target);
    void LogUserID(string userID);
    void LogUserAge(int age);
}
