namespace Pembra;

/// <summary>Checks and messages for development builds. The game itself writes to <see cref="Stage.Log"/>.</summary>
public static class Debug
{
#if DEBUG
    public static readonly bool isDebugBuild = true;
#else
    public static readonly bool isDebugBuild = false;
#endif

    public static bool enabled { get; set; } = isDebugBuild;

    public static void Log(object message, object? context = null) => Stage.Log.Info(Line(message, context));
    public static void LogWarning(object message, object? context = null) => Stage.Log.Warning(Line(message, context));
    public static void LogError(object message, object? context = null) => Stage.Log.Error(Line(message, context));
    public static void LogException(Exception error) => Stage.Log.Error(error.Message, error);
    public static void QELog(object message) => Log(message);

    // The engine draws no helper lines, and there is no console to write to.
    public static void DrawLine(Vector3 start, Vector3 end) { }
    public static void DrawRay(Vector3 start, Vector3 direction) { }
    public static void WriteLine(object message) { }

    public static void Assert(bool condition, string? message = null)
    {
        if (!condition) throw new InvalidOperationException(message);
    }

    public static void LogInDialog(string message, string stackTrace, LogLevel type) =>
        GenericDialog.OpenDialog($"{type}", $"{message}|||{stackTrace}", "ok").Insist();

    static string Line(object message, object? context) => context is null ? $"{message}" : $"{message} ({context})";
}
