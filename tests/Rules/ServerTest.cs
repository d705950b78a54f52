using Pembra.Bench;
using Pembra.Server;

namespace Pembra.Tests;

/// <summary>A server with one new player and no client, on a clock that stands still. Parameters are JSON with single quotes.</summary>
public abstract class ServerTest : IDisposable
{
    readonly TempFolder data = new();
    protected LocalServer server;
    protected DateTimeOffset now = Play.FirstDay;

    protected ServerTest()
    {
        server = LocalServer.Start(data.Folder, 0, () => now, seed: 1);
        server.Get<Agenda>().CatchUp();
        server.Console.NewPlayer();
    }

    public void Dispose()
    {
        server.Dispose();
        data.Dispose();
    }

    /// <summary>Stops the server as a power cut would, and starts it again.</summary>
    protected void RestartServer()
    {
        server.Dispose();
        server = LocalServer.Start(data.Folder, 0, () => now, seed: 1);
    }

    protected RawResponse Call(string method, string parameters = "{}") =>
        server.Console.Call(method, Json.Read<Dictionary<string, object?>>(parameters.Replace('\'', '"')));

    /// <summary>Makes a call that must fail and leave the account as it was.</summary>
    protected RawResponse Refused(string method, string parameters = "{}") => Refused(() => Call(method, parameters));

    protected RawResponse Refused(Func<RawResponse> call)
    {
        string before = Json.Write(server.Console.Account);
        var answer = call();
        Assert.False(answer.Success, "The call was taken.");
        Assert.Equal(before, Json.Write(server.Console.Account));
        return answer;
    }
}
