using System.Net;
using System.Net.Sockets;
using Socket = System.Net.Sockets.Socket;

namespace Pembra.Bench;

/// <summary>
/// Ports for servers that stop and come back. A second socket stays bound to each and never listens, so callers are refused meanwhile
/// and no other program is given the port.
/// </summary>
sealed class KeptPorts : IDisposable
{
    readonly List<Socket> keepers = [];

    /// <summary>0, for any free one, where a server can't share its port with a silent socket.</summary>
    public int Take()
    {
        if (!OperatingSystem.IsLinux()) return 0;
        var keeper = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        keepers.Add(keeper);
        keeper.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        return ((IPEndPoint)keeper.LocalEndPoint!).Port;
    }

    public void Dispose() => keepers.ForEach(keeper => keeper.Dispose());
}
