using System.Net;
using System.Net.Sockets;
using Socket = System.Net.Sockets.Socket;

namespace Pembra.Server;

/// <summary>The port for calls and downloads. It can be opened before there is a server: whoever comes early waits.</summary>
public sealed class Door : IDisposable
{
    /// <param name="port">0 takes a free one.</param>
    /// <exception cref="ServerStartException">The port is taken.</exception>
    public Door(int port = 0)
    {
        try
        {
            Socket.Bind(new IPEndPoint(IPAddress.Loopback, port));
            Socket.Listen();
            EndPoint = (IPEndPoint)Socket.LocalEndPoint!;
        }
        catch (SocketException error)
        {
            Dispose();
            throw new ServerStartException($"The server can't listen on port {port}. End the program that uses it, or choose another.", error);
        }
    }

    public Uri Address => new($"http://{EndPoint}/");

    internal IPEndPoint EndPoint { get; }
    internal Socket Socket { get; } = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);

    public void Dispose() => Socket.Dispose();
}
