using Pembra.Server;

namespace Pembra.Desktop;

/// <summary>The game's own server. Its address is known at once; the rest of its start can wait until the player has something to look at.</summary>
sealed class OwnServer(string folder) : IDisposable
{
    readonly Door door = new();
    Task<LocalServer>? starting;

    public Uri Address => door.Address;

    public LocalServer Start() => Starting().GetAwaiter().GetResult();

    /// <summary>The game ends when this fails.</summary>
    public void StartAside() => Starting().ContinueWith(_ => MainThread.Post(World.Quit), TaskContinuationOptions.OnlyOnFaulted);

    public void ThrowIfFailed() => starting?.GetAwaiter().GetResult();

    public void Dispose()
    {
        if (starting is { IsCompletedSuccessfully: true }) starting.Result.Dispose();
        door.Dispose();
    }

    Task<LocalServer> Starting() => starting ??= Task.Run(() => LocalServer.Start(folder, door));
}
