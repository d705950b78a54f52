using System.Reactive.Concurrency;
using Pembra.Server;
using Stage.Screen;

namespace Pembra.Desktop;

/// <summary>Shows the logo as soon as it can be shown: the game begins while the window opens, and the local server behind the logo.</summary>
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
            var beginning = Task.Factory.StartNew(() => Begin(folder, remote, recover), TaskCreationOptions.LongRunning);
            using var host = new Host("Pembra");
            using var server = beginning.GetAwaiter().GetResult();
            host.ContentShown += () =>
            {
                server?.StartAside();
                WarmUp(host);
            };
            host.Run();
            server?.ThrowIfFailed();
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

    /// <summary>Takes the game up to its logo, all but the drawing. Gives no server when the game plays on another's.</summary>
    static OwnServer? Begin(string folder, Uri? remote, string? recover)
    {
        if (remote is null && Deployment.Current.Fault is { } fault) throw new ServerStartException(fault);
        var title = Task.Run(GameClient.PrepareTitle);
        string preset = Deployment.Current.GameServer;
        var others = remote ?? (preset == "" ? null : new Uri(preset));
        string playerFolder = ServerFolders.For(folder, others);
        var server = others is null ? new OwnServer(Path.Join(folder, "server")) : null;
        if (recover != null)
        {
            if (server is null) throw new ServerStartException("--recover needs the game's own server.");
            Recovery.LetIn(server.Start(), playerFolder, recover);
        }
        title.GetAwaiter().GetResult();
        GameClient.Start(playerFolder, server?.Address ?? remote);
        for (int frame = 0; frame < GameClient.FramesToTitle; frame++) World.Step(0);
        return server;
    }

    /// <summary>Uses the seconds of the logo, so that no screen keeps the player waiting later.</summary>
    static void WarmUp(Host host)
    {
        host.Painter.Preload(GameClient.CommonPictures);
        GameClient.WarmUp(typeof(Painter).Assembly, typeof(LocalServer).Assembly);
        MainThread.Scheduler.Schedule(LogoStandsStill, () => host.Painter.Rehearse(Template.Load(GameClient.Rehearsal), host.Window));
    }
}
