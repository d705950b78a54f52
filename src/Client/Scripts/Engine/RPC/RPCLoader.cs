using System.Reactive.Linq;
using System.Text.Json;

namespace Pembra;

/// <summary>Takes one call or one batch to the server and sees it through to its end.</summary>
public partial class RPCLoader
{
    public const string METHOD_NODE = "m";
    public const string PAYLOAD_NODE = "p";
    public const string RPC_BATCH = "batch.call";
    public const string HEADER_SEQ_CONFUSING_NAME = "x-atp";
    const int NoLoadingKey = -1;

    static readonly Lock seqLock = new();
    static long seq;
    static CypherHelper? cypherHelper;

    readonly ErrorHandlers networkErrorHanders = new();
    readonly Action<RawResponse>? UnhandleRPCErrorAction;
    readonly JRPC? facade = JRPC.Exists ? JRPC.Instance : null;
    int loadingKey = NoLoadingKey;

    public static int ConnectTimeout { get; set; } = 3;
    public static int HttpTimeout { get; set; } = 12;
    public static int JrpcTimeout { get; set; } = 20;
    public static bool DebugConnect { get; set; }
    public static bool NoKeepAliveWhenProxyed { get; set; }
    public static int ConnectStats { get; set; }
    public static string? ServerVersion { get; set; }

    /// <summary>While set, an internal error of the server reaches the caller instead of restarting the game.</summary>
    public static bool FallthroughRpcExceptionHandler { get; set; }

    public static ServerUrl ServerEndpoint => ServerUrlManager.Instance.ServerEndPoint;

    // After a restart nobody is left who asked, and the new game must not hear the old one's answers.
    bool Orphaned => facade != null && !facade.IsAlive();

    static CypherHelper Cypher => cypherHelper ??= new(GameConst.EncyptSalt, GameConst.DefaultPassword, GameConst.PasswordSalt);

    RPCLoader(Action<RawResponse>? unhandledError) => UnhandleRPCErrorAction = unhandledError;

    public static RPCLoader Create(Action<RawResponse>? unhandledError) => new(unhandledError);

    /// <summary>The server knows a repeated call by this number.</summary>
    public static long GenRequestSeq()
    {
        lock (seqLock)
        {
            if (seq == 0) seq = DateTimeUtils.CurrentTimeSeconds() * 1000;
            return seq += 1 + Dice.Noise(2);
        }
    }

    public void LoadRequest(RPCRequestData request)
    {
        if (request.isLock) loadingKey = ShowLoadingManager.ShowLoading();
        LoadRequest<RawResponse>(request.method, request.param, reliable: true).Subscribe(
            answer =>
            {
                RemoveLoadingKey();
                request.callback?.Invoke(true, answer);
            },
            error => Fail(request, (RpcException)error));
    }

    public IObservable<T> LoadRequest<T>(string method, Dictionary<string, object?>? parameters, bool reliable) =>
        CreateRequest<T>(method, parameters, reliable);

    public void LoadBatchRequest(List<RPCRequestData> requests, Action? failed = null)
    {
        var calls = requests.ConvertAll(request =>
            new Dictionary<string, object?> { [METHOD_NODE] = request.method, [PAYLOAD_NODE] = request.param });
        CreateRequest<List<JsonElement>?>(RPC_BATCH, calls, reliable: true).Subscribe(
            results =>
            {
                foreach (var (request, result) in requests.Zip(results ?? []))
                    request.callback?.Invoke(true, new RawResponse { d = result, ServiceMethod = request.method });
                if ((results?.Count ?? 0) < requests.Count) failed?.Invoke();
            },
            error =>
            {
                foreach (var request in requests)
                    request.callback?.Invoke(false, ((RpcException)error).ToResponse(request.method));
                failed?.Invoke();
            });
    }

    /// <summary>Every subscription is one attempt at the same call.</summary>
    public IObservable<T> CreateRequest<T>(string method, object? parameters, bool reliable)
    {
        var attempt = new Call<T>(this, method, parameters);
        if (!reliable) return attempt;
        var tooLate = Observable.Defer(() => Observable.Throw<T>(new RpcException((int)GameErrorCodes.NoResponse, "time out", method)));
        return attempt.Timeout(TimeSpan.FromSeconds(JrpcTimeout), tooLate, MainThread.Scheduler)
            .OnErrorUserConfirmRetry<T, RpcException>(networkErrorHanders.HandleError, ShouldRetry);
    }

    public void RemoveLoadingKey()
    {
        if (loadingKey != NoLoadingKey) ShowLoadingManager.RemoveLoading(loadingKey);
        loadingKey = NoLoadingKey;
    }
}
