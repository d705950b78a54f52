using Pembra.Server;

namespace Pembra.Tests;

/// <summary>A server with one new player and no client. Parameters are JSON with single quotes.</summary>
public abstract class ServerTest : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("pembra-").FullName;
    protected readonly LocalServer server;

    protected ServerTest()
    {
        server = LocalServer.Start(folder);
        server.Console.NewPlayer();
    }

    public void Dispose()
    {
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    protected RawResponse Call(string method, string parameters = "{}") =>
        server.Console.Call(method, Json.Read<Dictionary<string, object?>>(parameters.Replace('\'', '"')));

    /// <summary>Makes a call that must fail and leave the account as it was.</summary>
    protected RawResponse Refused(string method, string parameters = "{}")
    {
        string before = Json.Write(server.Console.Account);
        var answer = Call(method, parameters);
        Assert.False(answer.Success, $"{method} took {parameters}");
        Assert.Equal(before, Json.Write(server.Console.Account));
        return answer;
    }
}
