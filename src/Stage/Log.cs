namespace Stage;

public enum LogLevel { Info, Warning, Error }

/// <summary>Info for milestones, warnings for what healed itself, errors for what someone must fix. Any thread may write.</summary>
public static class Log
{
    public static event Action<LogLevel, string, Exception?>? Written;

    /// <summary>Lines from this level on also go to the standard error stream; none keeps it quiet.</summary>
    public static LogLevel? Echo { get; set; } = LogLevel.Warning;

    public static void Info(string text) => Write(LogLevel.Info, text, null);
    public static void Warning(string text) => Write(LogLevel.Warning, text, null);
    public static void Error(string text, Exception? cause = null) => Write(LogLevel.Error, text, cause);

    /// <summary>Passes on what a lookup of content found, and warns when a name led to nothing.</summary>
    public static T? IfMissing<T>(T? found, string kind, string? name) where T : class
    {
        if (found is null && !string.IsNullOrEmpty(name)) Warning($"{kind} \"{name}\" is missing");
        return found;
    }

    static void Write(LogLevel level, string text, Exception? cause)
    {
        if (level >= Echo) Console.Error.WriteLine(cause is null ? $"{level}: {text}" : $"{level}: {text}\n{cause}");
        Written?.Invoke(level, text, cause);
    }
}
