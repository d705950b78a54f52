using System.Text.Json;
using Pembra.Bench;
using Pembra.Server;

namespace Pembra.Tests;

/// <summary>A server with one new player and no client, on a clock that stands still. Parameters are JSON with single quotes.</summary>
public abstract class ServerTest : IDisposable
{
    readonly TempFolder data = new();
    protected LocalServer server;
    protected DateTimeOffset now = Play.FirstDay;
    protected string? content; // for the next start; by default what was baked with the game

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
        server = LocalServer.Start(data.Folder, 0, () => now, seed: 1, content);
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

    /// <summary>
    /// For a clock that ran a year ahead and has just been set right: a forgotten moment would hold somebody up until then. Only dates of the
    /// calendar may lie so far ahead, and the store's purchases, whose time nobody asks for.
    /// </summary>
    protected void AssertNothingLiesAhead()
    {
        server.Get<Agenda>().CatchUp();
        long ahead = now.AddDays(100).ToUnixTimeSeconds(), farAhead = now.AddDays(500).ToUnixTimeSeconds();
        server.Dispose();
        using (var database = Database.Open(data.Folder, Upgrades.Steps))
        {
            var rows = database.Rows("SELECT kind, json FROM documents WHERE kind NOT IN ('appointment', 'purchase')",
                row => (Kind: row.GetString(0), Json: row.GetString(1)));
            var forgotten = rows.SelectMany(row => Ahead(row.Kind, JsonElement.Parse(row.Json))).Distinct().ToList();
            Assert.True(forgotten is [], $"ClockCorrection forgets {string.Join(", ", forgotten)}");
        }
        RestartServer();

        IEnumerable<string> Ahead(string path, JsonElement value) => value.ValueKind switch
        {
            JsonValueKind.Object => value.EnumerateObject().SelectMany(property => Ahead($"{path}.{property.Name}", property.Value)),
            JsonValueKind.Array => value.EnumerateArray().SelectMany(entry => Ahead(path, entry)),
            JsonValueKind.Number when value.TryGetInt64(out long number) && (IsMoment(number) || IsMoment(number / 1000)) => [path],
            _ => [],
        };

        bool IsMoment(long number) => ahead < number && number < farAhead;
    }
}
