using System.Reactive.Concurrency;
using Pembra.Server;
using Stage.Screen;

namespace Pembra.Desktop;

/// <summary>Opens the window, then starts the local server and the game side by side.</summary>
static class Launcher
{
    static readonly TimeSpan LogoStandsStill = TimeSpan.FromSeconds(1.25);

    /// <param name="recover">The player to let in without the old secrets; empty for the only one.</param>
    /// <returns>The program's exit code.</returns>
    public static int Run(string folder, Uri? remote, string? recover)
    {
        if (Machine.MissingContent() is { } missing) return Machine.Refuse(missing);
        try
        {
            using var host = new Host("Pembra");
            var starting = Task.Run(() => remote is null ? StartOwnServer(folder) : null);
            GameClient.PrepareTitle();
            host.ContentShown += () => WarmUp(host.Painter);

            using var server = starting.GetAwaiter().GetResult();
            string playerFolder = Path.Join(folder, PlayerFolder(remote));
            if (recover != null)
                Recovery.LetIn(server ?? throw new ServerStartException("--recover needs the game's own server."), playerFolder, recover);
            GameClient.Start(playerFolder, server?.Address ?? remote);
            host.Run();
            return 0;
        }
        catch (NoScreenException error)
        {
            return Machine.Refuse(Machine.MissingLibraries() ?? error.Message);
        }
        catch (Exception error) when (error is ServerStartException or IOException or UnauthorizedAccessException)
        {
            return Machine.Refuse(error.Message);
        }
    }

    /// <summary>Uses the seconds of the logo, so that no screen keeps the player waiting later.</summary>
    static void WarmUp(Painter painter)
    {
        painter.Preload(GameClient.CommonPictures);
        GameClient.WarmUp(typeof(Painter).Assembly, typeof(LocalServer).Assembly);
        MainThread.Scheduler.Schedule(LogoStandsStill, () => painter.Rehearse(Template.Load(GameClient.Rehearsal)));
    }

    /// <summary>Another server has an account of its own, and must never see the password of this one.</summary>
    static string PlayerFolder(Uri? remote) => remote is null ? "player" : $"player-{Uri.EscapeDataString(remote.IdnHost)}";

    /// <summary>None when this release names a server of its own.</summary>
    static LocalServer? StartOwnServer(string folder) =>
        Deployment.Current.GameServer == "" ? LocalServer.Start(Path.Join(folder, "server")) : null;
}
