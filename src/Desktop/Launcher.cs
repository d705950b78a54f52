using Pembra.Server;
using Stage.Screen;

namespace Pembra.Desktop;

/// <summary>Opens the window, then starts the local server and the game side by side.</summary>
static class Launcher
{
    /// <returns>The program's exit code.</returns>
    public static int Run(string folder, Uri? remote)
    {
        try
        {
            using var host = new Host("Pembra");
            var starting = Task.Run(() => remote is null ? StartOwnServer(folder) : null);
            Template.Load(Bootstrap.MainScene).Prepare();
            host.PreloadAtlases();

            using var server = starting.GetAwaiter().GetResult();
            GameClient.Start(Path.Join(folder, PlayerFolder(remote)), server?.Address ?? remote);
            host.Run();
            return 0;
        }
        catch (Exception error) when (error is NoScreenException or ServerStartException or IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine(error.Message);
            return 1;
        }
    }

    /// <summary>Another server has an account of its own, and must never see the password of this one.</summary>
    static string PlayerFolder(Uri? remote) => remote is null ? "player" : $"player-{Uri.EscapeDataString(remote.IdnHost)}";

    /// <summary>None when this release names a server of its own.</summary>
    static LocalServer? StartOwnServer(string folder) =>
        Deployment.Current.GameServer == "" ? LocalServer.Start(Path.Join(folder, "server")) : null;
}
