namespace Pembra;

/// <summary>Writes what goes wrong into the crash journal, under the player's id.</summary>
public class CrashReportManager : SceneSingleton<CrashReportManager>
{
    const int MostReports = 100; // an error in a frame hook would come sixty times a second

    int reports;

    protected override void AfterAwake()
    {
        SetUserId(LocalData.Get<string>(LocalDataType.Player_ID));
        Log.Written += OnLogged;
        AppDomain.CurrentDomain.UnhandledException += OnCrash;
    }

    protected override void BeforeDestroy()
    {
        Log.Written -= OnLogged;
        AppDomain.CurrentDomain.UnhandledException -= OnCrash;
    }

    public static void SetUserId(string? id) => Journal.Crashes.User = string.IsNullOrEmpty(id) ? null : id;

    /// <summary>For an exception that was caught and lived with.</summary>
    public static void LogException(Exception error) => Report("caught", error.Message, error);

    void OnLogged(LogLevel level, string text, Exception? cause)
    {
        if (level == LogLevel.Error && Interlocked.Increment(ref reports) <= MostReports) Report("error", text, cause);
    }

    void OnCrash(object sender, UnhandledExceptionEventArgs crash) => Report("fatal", "The game ended", crash.ExceptionObject);

    static void Report(string type, string text, object? cause) =>
        Journal.Crashes.Write(type, text, new() { ["version"] = PluginFunctions.GetBundleVersion(), ["cause"] = cause?.ToString() });
}
