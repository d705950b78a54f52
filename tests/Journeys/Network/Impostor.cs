using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Pembra.Tests;

/// <summary>A socket in a server's place, for saying what no sound server would.</summary>
sealed class Impostor : IDisposable
{
    readonly TcpListener listener = new(IPAddress.Loopback, 0);

    public Impostor() => listener.Start();

    public int Port => ((IPEndPoint)listener.LocalEndpoint).Port;
    public Uri Address => new($"http://127.0.0.1:{Port}/");

    public NetworkStream Accept() => new(listener.AcceptSocket(), ownsSocket: true) { ReadTimeout = 30_000 };

    /// <summary>Takes one HTTP request, answers it so, and gives the request's head and body.</summary>
    /// <param name="accepted">The line that it comes on, where several wait.</param>
    public (List<string> Head, byte[] Body) Answer(
        byte[] body, string headers = "", int status = 200, long? announced = null, NetworkStream? accepted = null)
    {
        using var line = accepted ?? Accept();
        var head = new StringBuilder();
        while (!head.ToString().EndsWith("\r\n\r\n")) head.Append((char)checked((byte)line.ReadByte()));
        List<string> lines = [.. head.ToString().Split("\r\n", StringSplitOptions.RemoveEmptyEntries)];
        var received = new byte[int.Parse(Header(lines, "Content-Length"))];
        line.ReadExactly(received);
        line.Write([.. Encoding.ASCII.GetBytes(
            $"HTTP/1.1 {status} X\r\nConnection: close\r\nContent-Length: {announced ?? body.Length}\r\n{headers}\r\n"), .. body]);
        return (lines, received);
    }

    public static string Header(List<string> head, string name) => head.Single(line => line.StartsWith(name + ": "))[(name.Length + 2)..];

    public void Dispose() => listener.Dispose();
}
