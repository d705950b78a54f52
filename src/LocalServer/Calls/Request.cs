using System.Text.Json;

namespace Pembra.Server;

/// <summary>One method to run, with its parameters as they arrived.</summary>
sealed record Call(string Name, ServerMethod Method, Dictionary<string, JsonElement> Parameters);

/// <summary>A deciphered body taken apart: one call, or a batch of them.</summary>
sealed class Request
{
    const int LongestBatch = 50;

    static readonly string[] ControlKeys =
    [
        RPCLoader.METHOD_NODE, RPCLoader.HEADER_SEQ_CONFUSING_NAME,
        RpcWire.Token, RpcWire.Retry, RpcWire.Proxied, RpcWire.SentAt, RpcWire.PreviousState,
    ];

    public string? Token { get; }

    /// <summary>The method; a batch has a name of its own.</summary>
    public string Name { get; }
    public bool IsBatch => Name == RPCLoader.RPC_BATCH;
    public List<Call> Calls { get; }

    /// <summary>Number, method and parameters: equal for all attempts at one call, whatever their token and order of keys.</summary>
    public string Content { get; }

    public Request(JsonElement body)
    {
        try
        {
            var members = Members(body);
            Name = members[RPCLoader.METHOD_NODE].GetString() ?? "";
            long number = members[RPCLoader.HEADER_SEQ_CONFUSING_NAME].GetInt64();
            Token = members.TryGetValue(RpcWire.Token, out var token) ? token.GetString() : null;
            foreach (string key in ControlKeys) members.Remove(key);

            Calls = IsBatch ? Batch(members[RPCLoader.PAYLOAD_NODE]) : [CallOf(Name, members)];
            Content = $"{number} {Name} {InOrder(members)}";
        }
        catch (Exception error)
            when (error is KeyNotFoundException or InvalidOperationException or FormatException or ArgumentException or JsonException)
        {
            throw new GameError(GameErrorCodes.BadRequest, "expected an object with a method, a number and parameters");
        }

        // A refused batch changes nothing, but chance has moved on: whoever let it fail unless a summon went well would get free second tries.
        if (IsBatch && Calls.Find(call => !call.Method.MayBeBatched) is { } change)
            throw new GameError(GameErrorCodes.BadRequest, $"{change.Name} needs a call of its own");
    }

    public bool Holds(string method) => Calls.Exists(call => call.Name == method);

    static List<Call> Batch(JsonElement calls)
    {
        if (calls.GetArrayLength() > LongestBatch)
            throw new GameError(GameErrorCodes.BadRequest, $"a batch holds at most {LongestBatch} calls");
        return [.. calls.EnumerateArray().Select(CallOf)];
    }

    static Call CallOf(JsonElement call)
    {
        string name = call.GetProperty(RPCLoader.METHOD_NODE).GetString() ?? "";
        bool hasParameters = call.TryGetProperty(RPCLoader.PAYLOAD_NODE, out var given) && given.ValueKind != JsonValueKind.Null;
        return CallOf(name, hasParameters ? Members(given) : []);
    }

    static Call CallOf(string name, Dictionary<string, JsonElement> parameters) => ServerMethod.All.TryGetValue(name, out var method)
        ? new Call(name, method, parameters)
        : throw new GameError(GameErrorCodes.MethodCurrentlyNotAllowed, $"unknown method {name[..Math.Min(name.Length, 80)]}");

    static string InOrder(Dictionary<string, JsonElement> members) => "{" + string.Join(',', members
        .OrderBy(member => member.Key, StringComparer.Ordinal).Select(member => $"{Json.Write(member.Key)}:{InOrder(member.Value)}")) + "}";

    static string InOrder(JsonElement value) => value.ValueKind switch
    {
        JsonValueKind.Object => InOrder(Members(value)),
        JsonValueKind.Array => $"[{string.Join(',', value.EnumerateArray().Select(InOrder))}]",
        _ => Json.Write(value),
    };

    static Dictionary<string, JsonElement> Members(JsonElement map) =>
        map.EnumerateObject().ToDictionary(member => member.Name, member => member.Value);
}
