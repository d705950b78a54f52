using System.Text.Json;

namespace Pembra.Server;

/// <summary>Tells of each call that a client makes, for who looks for a fault.</summary>
public sealed class CallTrace
{
    const int LongestRefusal = 200;

    /// <summary>Takes a line for each call; without it nothing is written.</summary>
    public Action<string>? Print { get; set; }

    internal void Tell(JsonElement body, string? playerId, byte[] answer, TimeSpan time)
    {
        if (Print is not { } print) return;
        var code = (GameErrorCodes)RPCLoader.Decode(answer).errCode;
        string result = code == 0 ? "ok" : $"{(int)code} {code.Name()}";
        string outcome = $"{result}, {time.TotalMilliseconds:0.0} ms";
        try
        {
            foreach (var (name, method, parameters) in new Request(body).Calls)
                print($"{playerId ?? "nobody"} {name} {Json.Write(Discretion.WithoutSecrets(method.Named(parameters)))} {outcome}");
        }
        catch (GameError error)
        {
            print($"{Discretion.OnOneLine(error.Message, LongestRefusal)}: {outcome}");
        }
    }
}
