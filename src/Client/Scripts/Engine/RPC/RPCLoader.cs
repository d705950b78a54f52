/*
 * Sends calls to the server, repeats them when that may help, and reports each result or failure
 * to the callbacks of the request. LoadRequest and LoadBatchRequest both go through CreateRequest,
 * which wraps a Call in a time limit and a retry operator that asks ShouldRetry about each
 * failure. Each subscription to the Call posts one enciphered attempt, and ReadAnswer and Deliver
 * turn what comes back into a value or an RpcException. A single call that fails for good ends in
 * Fail, which tells the caller first and then decides about an error window. The sequence counter,
 * the cipher helper and the settings are static and shared by all loaders.
 */
using System.Reactive;
using System.Reactive.Disposables;
using System.Reactive.Linq;
using System.Security.Cryptography;
using System.Text.Json;

namespace Pembra;

/// <summary>One attempt, ready to be posted. The answer is enciphered with the same password.</summary>
public sealed class RequestData(string password, OrderedDictionary<string, string> header, byte[] rawData)
{
    public string password { get; } = password;
    public OrderedDictionary<string, string> Header => header;
    public byte[] rawData { get; } = rawData;
}

/// <summary>Takes one call or one batch to the server and sees it through to its end.</summary>
public class RPCLoader
{
    public const string METHOD_NODE = "m";
    public const string PAYLOAD_NODE = "p";
    public const string RPC_BATCH = "batch.call";
    public const string HEADER_SEQ_CONFUSING_NAME = "x-atp";
    const int LongestAnswer = 16 << 20;
    const string BadData = "Http request return bad data";

    static readonly Lock seqLock = new();
    static long seq;
    static CypherHelper? cypherHelper;

    readonly ErrorHandlers networkErrorHanders = new();
    readonly Action<RawResponse>? UnhandleRPCErrorAction;
    readonly JRPC? facade = JRPC.Exists ? JRPC.Instance : null;
    /// <summary>
    /// Held while a locking request is under way, and null for a loader that never locked.
    /// </summary>
    TouchHold? loadingKey;

    public static int ConnectTimeout { get; set; } = 3;
    public static int HttpTimeout { get; set; } = 12;
    /// <summary>
    /// Seconds allowed for one attempt of a reliable call. A retry starts a new count, so the call
    /// as a whole may take longer.
    /// </summary>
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

    /// <summary>
    /// Without a callback the failure stays silent: no window opens and the unhandled-error action
    /// isn't run. The loading hold is released before that check, so that it goes in either case.
    /// </summary>
    void Fail(RPCRequestData request, RpcException failure)
    {
        RemoveLoadingKey();
        if (request.callback is null) return;

        // The caller comes first: it may say what becomes of the window.
        var response = failure.ToResponse(request.method);
        // The callback gets the same object that is read below, so setting IgnoreErrorWindow,
        // UseDefaultErrorTitle or ErrorWindowCloseCallback on it takes effect only during this
        // call.
        request.callback(false, response);
        // When GoHome returns true the handling ends here, and neither a window nor the close
        // callback follows.
        if (failure.ErrCode == (int)GameErrorCodes.PleaseReturnToMainPage && JRPC.GoHome()) return;

        string message = $"RPCError_{failure.ErrCode}";
        // Codes under 1000 never open a window here: 999 just runs the close callback. For 1500 a
        // window opens if the text RPCError_1500 exists and the caller didn't decline it;
        // otherwise the close callback runs, or, if there is none, the unhandled-error action.
        if (!response.isGameLogicError) response.ErrorWindowCloseCallback?.Invoke();
        else if (response.HasErrorWindow) ShowErrorWindow(message, response, failure);
        else if (response.ErrorWindowCloseCallback is { } closed) closed();
        else UnhandleRPCErrorAction?.Invoke(response);
    }

    static void ShowErrorWindow(string message, RawResponse response, RpcException failure)
    {
        // HasErrorWindow has checked only the message text, so a caller that turns the default
        // title off relies on a title text for that code, such as RPCErrorTitle_1500.
        string title = response.UseDefaultErrorTitle ? "error_label" : $"RPCErrorTitle_{failure.ErrCode}";
        ErrorHandlers.OpenOnTop(title, message, failure.ErrParams, "confirm_label").CloseDelegate = response.ErrorWindowCloseCallback;
    }

    /// <summary>
    /// The password must be the one of the attempt that sent this request, since each attempt may
    /// have used another token.
    /// </summary>
    static RawResponse ReadAnswer(WebRequest request, string password)
    {
        if (request.State != WebRequestState.Finished) return Failure(GameErrorCodes.NoResponse, "request not finished");
        if (!request.IsSuccess) return Failure(GameErrorCodes.HttpError, $"http error:{request.Status}");
        byte[] body = request.Data;
        try
        {
            // Deciphering has to come before unpacking, because the sender packs first. A wrong
            // password or a damaged body that throws one of the types caught below becomes
            // DataError, which ShouldRetry repeats.
            if (request.AnswerHeader(RpcWire.SignatureHeader) is { Length: > 0 } signature)
                body = Cypher.aes.Decrypt(body, password, signature);
            if (request.AnswerHeader(RpcWire.PackedAnswerHeader) != null) body = RpcWire.Unpack(body, LongestAnswer);
        }
        catch (Exception error) when (error is CryptographicException or ArgumentException or InvalidDataException)
        {
            return Failure(GameErrorCodes.DataError, BadData);
        }
        return Decode(body);
    }

    static RawResponse Failure(GameErrorCodes code, string message) => new() { errCode = (int)code, errMsg = message };

    public static RPCLoader Create(Action<RawResponse>? unhandledError) => new(unhandledError);

    /// <summary>The server knows a repeated call by this number.</summary>
    public static long GenRequestSeq()
    {
        // The lock keeps seeding and adding together, so two threads can't start from the same
        // value.
        lock (seqLock)
        {
            // Seeded from the clock on first use, so that a new run starts from a later base:
            // 1,000 seconds gives 1,000,000, and at least the fixed 1 plus the noise is added to
            // that.
            if (seq == 0) seq = DateTimeUtils.CurrentTimeSeconds() * 1000;
            return seq += 1 + Dice.Noise(2);
        }
    }

    /// <summary>
    /// Ends in one of three ways: a value, a failure through Fail, or an empty completion after
    /// ShouldRetry said Terminate, in which case the callback never runs. On success the hold is
    /// released twice, with the value and at completion.
    /// </summary>
    public void LoadRequest(RPCRequestData request)
    {
        if (request.isLock) loadingKey = TouchHold.Busy(JRPC.Instance.Node);
        LoadRequest<RawResponse>(request.method, request.param, reliable: true).Subscribe(
            answer =>
            {
                RemoveLoadingKey();
                request.callback?.Invoke(true, answer);
            },
            error => Fail(request, (RpcException)error),
            RemoveLoadingKey); // also the end of a call that was given up without a word to the caller
    }

    public IObservable<T> LoadRequest<T>(string method, Dictionary<string, object?>? parameters, bool reliable) =>
        CreateRequest<T>(method, parameters, reliable);

    /// <summary>
    /// Sends the requests as one list and matches results to them by position. It doesn't go
    /// through Fail, so a failed batch opens no error window here and each callback gets its own
    /// failed response.
    /// </summary>
    public void LoadBatchRequest(List<RPCRequestData> requests, Action? failed = null)
    {
        var calls = requests.ConvertAll(request =>
            new Dictionary<string, object?> { [METHOD_NODE] = request.method, [PAYLOAD_NODE] = request.param });
        CreateRequest<List<JsonElement>?>(RPC_BATCH, calls, reliable: true).Subscribe(
            results =>
            {
                foreach (var (request, result) in requests.Zip(results ?? []))
                    request.callback?.Invoke(true, new RawResponse { d = result, ServiceMethod = request.method });
                // Zip stops at the shorter list. With three requests and two results the third
                // callback isn't called, and this one signal tells of the gap; a null result
                // counts as zero.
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
        // An unreliable call is a bare attempt: no time limit from here, no retry, and its failure
        // goes straight to the subscriber without passing ShouldRetry.
        if (!reliable) return attempt;
        var tooLate = Observable.Defer(() => Observable.Throw<T>(new RpcException((int)GameErrorCodes.NoResponse, "time out", method)));
        // The time limit sits inside the retry operator, so each attempt gets its own. When it
        // runs out, the subscription to the attempt is dropped, which aborts the request, and
        // NoResponse takes its place, which leads to a retry.
        return attempt.Timeout(TimeSpan.FromSeconds(JrpcTimeout), tooLate, MainThread.Scheduler)
            .OnErrorUserConfirmRetry<T, RpcException>(networkErrorHanders.HandleError, ShouldRetry);
    }

    public void RemoveLoadingKey() => loadingKey?.Release();

    /// <summary>Whether a failure goes to the caller, is worth another attempt, or is the end of the call.</summary>
    public ErrorHandleState ShouldRetry(RpcException failure)
    {
        // Terminate ends the stream without a value. This also closes a reliable call whose answer
        // Deliver dropped: its time limit runs out later and arrives here.
        if (Orphaned) return ErrorHandleState.Terminate;
        var code = (GameErrorCodes)failure.ErrCode;
        // Told before the retry, because the next attempt reads ServerEndpoint again and so picks
        // up a changed address.
        if (code == GameErrorCodes.NoResponse) ServerUrlManager.Instance.OnNetworkError();
        if (code is GameErrorCodes.NoResponse or GameErrorCodes.HttpError or GameErrorCodes.DataError
            or GameErrorCodes.RequestThrottled or GameErrorCodes.ConcurrentDataUpdate)
            return ErrorHandleState.Retry;
        if (code == GameErrorCodes.InternalError && Platform.IsDiskFull) return ErrorHandleState.Retry; // our own server can't save

        var verdict = new ErrorHandleArgument();
        facade?.TryResponseErrorFix(code, failure.ServiceMethod, verdict, failure.ErrParams);
        if (verdict.State == ErrorHandleState.Terminate) ShowLoadingManager.SuspendLoading();
        // Just an unhandled InternalError with the fallthrough off goes on to DataOutOfSync.
        // Another unhandled code, say 1500, returns UnHandled, and the retry operator throws it on
        // to the subscriber.
        if (verdict.State != ErrorHandleState.UnHandled || code != GameErrorCodes.InternalError || FallthroughRpcExceptionHandler)
            return verdict.State;

        ShowLoadingManager.SuspendLoading();
        Game.DataOutOfSync();
        return ErrorHandleState.Terminate;
    }

    /// <summary>
    /// Makes a new signature for each attempt and enciphers with it. The body arrives packed if
    /// compressed is true; here that only sets the header that tells the server to unpack.
    /// </summary>
    public static RequestData prepareData(string? token, byte[] body, bool compressed)
    {
        string signature = CypherHelper.computeIV();
        string password = Cypher.computeDefaultPassword();
        var header = new OrderedDictionary<string, string>
        {
            [RpcWire.SignatureHeader] = signature,
            ["Content-Type"] = RpcWire.ContentType,
            ["Host"] = ServerUrlManager.SERVER_HOST,
        };
        if (!string.IsNullOrEmpty(token))
        {
            string masked = header[RpcWire.AuthorizationHeader] = CypherHelper.makeToken(token);
            password = Cypher.computePasswordFromToken(masked);
        }
        header[RpcWire.CipherVersionHeader] = GameConst.EncyptVersion;
        if (!string.IsNullOrEmpty(ServerVersion)) header[RpcWire.ServerVersionHeader] = ServerVersion;
        if (compressed) header[RpcWire.PackedRequestHeader] = "t";
        return new RequestData(password, header, Cypher.aes.Encrypt(body, password, signature));
    }

    public static RawResponse Decode(byte[] bytes)
    {
        try
        {
            // The JSON text null parses without an error but yields no object, so it is made to
            // fail like malformed text.
            return Json.Read<RawResponse>(bytes) ?? throw new JsonException();
        }
        catch (JsonException)
        {
            return Failure(GameErrorCodes.InternalError, "error data return , not json format");
        }
    }

    /// <summary>What the attempts at one call have in common.</summary>
    sealed class Call<T>(RPCLoader loader, string method, object? parameters) : ObservableBase<T>
    {
        /// <summary>
        /// Drawn once for the Call, not per subscription, so that all attempts carry the same
        /// number.
        /// </summary>
        readonly long requestSeq = GenRequestSeq();
        /// <summary>
        /// Also taken once, so a retry hands HandOver the count from when the call was made, not
        /// from when it was repeated.
        /// </summary>
        readonly int answersBefore = JRPC.AnswerCount;

        // The caller may go on to use its map, and a retry must still be the same call.
        readonly object? parameters = parameters is Dictionary<string, object?> map ? new Dictionary<string, object?>(map) : parameters;
        int retryCounter = -1;
        WebRequest? previous;

        protected override IDisposable SubscribeCore(IObserver<T> observer)
        {
            retryCounter++;
            // Read for each attempt, like the endpoint, so a retry uses the token and address that
            // hold by then.
            string? token = JRPC.GetToken();
            var endpoint = ServerEndpoint;
            byte[] body = Json.Bytes(Body(token, endpoint.Proxyed));
            // Measured before packing: 1200 bytes go plain, 1201 go packed.
            bool compressed = body.Length > RpcWire.LongestPlainBody;
            var data = prepareData(token, compressed ? RpcWire.Pack(body) : body, compressed);
            var request = previous = new WebRequest(endpoint.Server)
            {
                Body = data.rawData,
                Headers = data.Header,
                ConnectTimeout = ConnectTimeout,
                Timeout = HttpTimeout,
                KeepAlive = Http.KeepAlive && !(endpoint.Proxyed && NoKeepAliveWhenProxyed),
                MaxLength = LongestAnswer,
            };
            // Captures this attempt's request and password in locals, because the field may point
            // to a later attempt when the answer comes.
            Http.Send(request, _ => Deliver(ReadAnswer(request, data.password), observer));
            // Dropping the subscription aborts the request. Rx also disposes it after a normal
            // end, so Abort is called on finished requests too.
            return Disposable.Create(request.Abort);
        }

        // A new map each time: the token has no business in the caller's. The order of the keys is part of the format.
        OrderedDictionary<string, object?> Body(string? token, bool proxied)
        {
            // Null when the parameters are a batch list or are missing. Those travel whole under
            // the payload key, while a map's entries lie beside the control keys, where a control
            // key replaces a parameter of the same name.
            var named = parameters as Dictionary<string, object?>;
            var body = new OrderedDictionary<string, object?>(named ?? []);
            if (!string.IsNullOrEmpty(token)) body[RpcWire.Token] = token;
            if (named is null)
            {
                body[HEADER_SEQ_CONFUSING_NAME] = requestSeq;
                body[PAYLOAD_NODE] = parameters;
                body[METHOD_NODE] = method;
            }
            else
            {
                body[METHOD_NODE] = method;
                body[HEADER_SEQ_CONFUSING_NAME] = requestSeq;
            }
            if (retryCounter > 0) body[RpcWire.Retry] = retryCounter;
            if (proxied) body[RpcWire.Proxied] = "1";
            if (named != null && DebugConnect)
            {
                body[RpcWire.SentAt] = DateTimeUtils.CurrentTimeMilliseconds();
                // Still the request of the attempt before, since SubscribeCore assigns the new one
                // only after the body is built.
                if (previous != null) body[RpcWire.PreviousState] = (int)previous.State;
            }
            return body;
        }

        void Deliver(RawResponse answer, IObserver<T> observer)
        {
            if (loader.Orphaned) return;
            // Set before the result is read, because a caller that asks for RawResponse receives
            // this very object.
            answer.ServiceMethod = method;
            if (!answer.Success)
            {
                observer.OnError(new RpcException(answer.errCode, answer.errMsg, method, answer.eps) { DebugTrace = answer.debug ?? "" });
            }
            else if (!answer.TryDataAsObject(out T result))
            {
                // The server reported success but its data doesn't fit the wanted type. As
                // DataError this is retried in a reliable call.
                observer.OnError(new RpcException((int)GameErrorCodes.DataError, BadData, method));
            }
            else
            {
                JRPC.HandOver(answersBefore, () =>
                {
                    observer.OnNext(result);
                    observer.OnCompleted();
                });
                if (answer.ext != null) loader.facade?.RaiseResponseExtra(answer.ext);
            }
        }
    }
}
