using Pembra.Server;
using Stage.Screen;

namespace Pembra.Desktop;

/// <summary>Opens the window while the local server starts, and begins the game as soon as that listens.</summary>
static class Launcher
{
    /// <returns>The program's exit code.</returns>
    public static int Run(string folder, Uri? remote)
    {
        bool NeedsOwnServer() => remote is null && Deployment.Current.GameServer == "";
        var starting = Task.Run(() => NeedsOwnServer() ? LocalServer.Start(Path.Join(folder, "server")) : null);
        try
        {
            using var host = new Host("Pembra");
            host.FrameShown += BeginWhenReady;
            host.Run();
            return 0;

            void BeginWhenReady()
            {
                if (!starting.IsCompleted || World.WantsToQuit) return;
                host.FrameShown -= BeginWhenReady;
                GameClient.Start(Path.Join(folder, "player"), starting.GetAwaiter().GetResult()?.Address ?? remote);
                host.PreloadAtlases();
            }
        }
        catch (Exception error) when (error is NoScreenException or ServerStartException or IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine(error.Message);
            return 1;
        }
        finally
        {
            Task.WaitAny(starting);
            if (starting.IsCompletedSuccessfully) starting.Result?.Dispose();
        }
    }
}
