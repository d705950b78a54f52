using System.Collections.Concurrent;
using System.ComponentModel;
using System.Diagnostics;

namespace Stage.Screen;

/// <summary>Notices through notify-send, which stays alive while its notice shows and prints the action that was chosen.</summary>
public sealed class DesktopNotifier(string program, Action raiseWindow) : INotifier
{
    const string Click = "default";

    readonly ConcurrentQueue<Action> clicks = [];
    CancellationTokenSource showing = new();

    /// <summary>None on a desktop without that program.</summary>
    public static DesktopNotifier? Find(Action raiseWindow)
    {
        string[] folders = (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator);
        string? found = folders.Where(Path.IsPathRooted).Select(folder => Path.Join(folder, "notify-send")).FirstOrDefault(File.Exists);
        return found is null ? null : new(found, raiseWindow);
    }

    public void Show(string title, string message, Action opened)
    {
        var cleared = showing.Token;
        Task.Run(async () =>
        {
            string[] words = [$"--app-name={title}", "--", title, message];
            string? chosen = await Run([$"--action={Click}={title}", .. words], cleared);
            if (chosen is null) await Run(words, cleared); // older versions know no actions
            if (chosen == Click) clicks.Enqueue(opened);
        });
    }

    /// <summary>Acts on the clicks so far. The world is paused then, so its own queue would keep them waiting.</summary>
    public void Poll()
    {
        while (clicks.TryDequeue(out var opened))
        {
            opened();
            raiseWindow();
        }
    }

    public void Clear()
    {
        showing.Cancel();
        showing = new();
    }

    /// <summary>What it printed; null when it failed. A reminder that can't be shown is simply missed.</summary>
    async Task<string?> Run(string[] arguments, CancellationToken cleared)
    {
        if (cleared.IsCancellationRequested) return null;
        try
        {
            using var process = Process.Start(
                new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, RedirectStandardError = true })!;
            using var ending = cleared.Register(process.Kill);
            string printed = await process.StandardOutput.ReadToEndAsync(CancellationToken.None);
            await process.WaitForExitAsync(CancellationToken.None);
            return process.ExitCode == 0 ? printed.Trim() : null;
        }
        catch (Win32Exception)
        {
            return null;
        }
    }
}
