using Pembra.Server;

namespace Pembra.Bench;

public sealed partial class Play
{
    static readonly TimeSpan LongestPushWait = TimeSpan.FromSeconds(30);

    /// <summary>The client's line has been greeted, so the next push reaches it.</summary>
    public static bool IsListening => ChatManager.Exists && ChatManager.Instance.Line is { IsConnected: true, FramesReceived: > 0 };

    /// <summary>The client opens its line some seconds after the start, and misses what is pushed before.</summary>
    public Play UntilListening() => Until(() => IsListening, seconds: 45);

    /// <summary>Some seconds after the start the client asks what is on sale, and that call would meet a mishap meant for another.</summary>
    public Play UntilStoreOpens() => Until(() => IapManager.IsOpen);

    /// <summary>Opens an account for somebody else, and shapes it as <paramref name="prepare"/> says.</summary>
    public OtherPlayer NewPlayer(string name, Action<ServerConsole>? prepare = null) => OtherPlayer.Create(() => Server, name, prepare);

    /// <summary>Anybody in the world, a simulated player too.</summary>
    public OtherPlayer Other(string playerId) => new(() => Server, playerId);

    void WaitForNetwork()
    {
        WaitForRequests();
        if (!IsPushUnderWay()) return;

        // The client reads its line on this thread, so it must have its turns while we wait.
        bool arrived = SpinWait.SpinUntil(() =>
        {
            MainThread.RunPosted();
            return !IsPushUnderWay();
        }, LongestPushWait);
        if (!arrived) throw Failure("The push channel neither delivered nor closed");
        WaitForRequests();
    }

    void WaitForRequests()
    {
        if (Http.Pending > 0) Http.WaitForPending(HeldDownloads);
    }

    int HeldDownloads() => Server.IsRunning ? Server.Get<Mishaps>().WaitingDownloads : 0;

    // A line that the server has closed counts too, until the client has noticed.
    bool IsPushUnderWay()
    {
        if (!ChatManager.Exists || ChatManager.Instance.Line is not { } line) return false;
        if (!line.IsConnected) return line.IsConnecting;
        return line.FramesReceived == 0 || line.FramesReceived != Server.Get<PushChannel>().FramesSentTo(line.Address);
    }
}
