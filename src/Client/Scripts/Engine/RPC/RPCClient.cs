/*
 * Hands calls to loaders from NewLoader, which gives each the handler that raises
 * UnhandledRPCError. Single calls go to their loader directly, while batch calls gather in
 * batchList until SendBatch passes them on together. The token and the headers are kept here for
 * others to read; no call in this class adds them to a request.
 */
namespace Pembra;

/// <summary>One call with a callback, sent alone or waiting for a batch.</summary>
public record RPCRequestData(string method, Dictionary<string, object?>? param, RPCResponse? callback, bool isLock);

/// <summary>The session token and the calls that wait for the next batch.</summary>
public class RPCClient
{
    readonly Dictionary<string, string> headers = [];
    readonly List<RPCRequestData> batchList = [];
    string? mToken;

    public string? AuthToken => mToken;

    public event Action<RawResponse>? UnhandledRPCError;

    public Dictionary<string, string> GetHeaders() => headers;
    public void SetToken(string? token) => mToken = token;

    public void Call(string method, Dictionary<string, object?>? parameters, RPCResponse? callback, bool lockScreen) =>
        NewLoader().LoadRequest(new RPCRequestData(method, parameters, callback, lockScreen));

    public IObservable<T> CallPublic<T>(string method, Dictionary<string, object?>? parameters) =>
        NewLoader().LoadRequest<T>(method, parameters, reliable: true);

    public IObservable<T> CallUnReliable<T>(string method, Dictionary<string, object?>? parameters) =>
        NewLoader().LoadRequest<T>(method, parameters, reliable: false);

    public void AddBatchCall(string method, Dictionary<string, object?>? parameters, RPCResponse? callback, bool sendImmidate)
    {
        batchList.Add(new RPCRequestData(method, parameters, callback, isLock: true));
        if (sendImmidate) SendBatch();
    }

    public void SendBatch(Action? failed = null)
    {
        // With nothing waiting, no request is made and failed does not run either.
        if (batchList.Count == 0) return;
        // Copied before the list is cleared, so the loader keeps its requests, and calls added
        // from here on, even by a callback, join the next batch.
        List<RPCRequestData> requests = [.. batchList];
        batchList.Clear();
        NewLoader().LoadBatchRequest(requests, failed);
    }

    RPCLoader NewLoader() => RPCLoader.Create(unhandledRPCErrorProcessor);

    void unhandledRPCErrorProcessor(RawResponse response) => UnhandledRPCError?.Invoke(response);
}
