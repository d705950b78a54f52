using Pembra.Server;

namespace Pembra.Bench;

/// <summary>A server with a world and a clock of its own, which no client talks to: weeks can pass there between two frames.</summary>
public sealed class Sandbox : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("pembra-").FullName;

    public Sandbox(DateTimeOffset start, int seed)
    {
        Now = start;
        Server = LocalServer.Start(folder, 0, () => Now, seed);
        Server.Get<Agenda>().CatchUp();
    }

    public LocalServer Server { get; }
    public DateTimeOffset Now { get; set; }

    public void Dispose()
    {
        Server.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
