/*
 * Takes a remote call over HTTP and brings its answer back as a typed value. Call keeps what stays
 * the same for one call, its sequence number and parameters, and each subscription to it builds a
 * fresh body, packs it when long, has prepareData encipher it and posts it. ReadAnswer then
 * deciphers the answer with that attempt's password, unpacks it and passes it to Decode, and
 * Deliver makes a value or an RpcException of it. Packing comes before enciphering on the way out,
 * so reading undoes them in the opposite order.
 */
using System.Reactive;
using System.Reactive.Disposables;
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

public partial class RPCLoader
{
    /// <summary>
    /// 16 &lt;&lt; 20 is 16,777,216 bytes. It is the limit for the download and again for the
    /// unpacked body, since a small packed answer can grow far beyond what came over the line.
    /// </summary>
    const int LongestAnswer = 16 << 20;
    const string BadData = "Http request return bad data";

    /// <summary>
    /// The body must already be packed when compressed is true, because the flag only adds a
    /// header. The signature that enciphers the body also travels in the header, so both must come
    /// from the same computeIV call.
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
            // The password is derived from the masked token, which is the value that travels, and
            // replaces the default one used before there is a token.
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
            return Json.Read<RawResponse>(bytes) ?? throw new JsonException();
        }
        catch (JsonException)
        {
            return Failure(GameErrorCodes.InternalError, "error data return , not json format");
        }
    }

    /// <summary>
    /// Turns transport trouble into an answer with an error code. The choice of code matters:
    /// ShouldRetry repeats NoResponse, HttpError and DataError, while text that isn't JSON becomes
    /// InternalError in Decode and takes another path there.
    /// </summary>
    static RawResponse ReadAnswer(WebRequest request, string password)
    {
        if (request.State != WebRequestState.Finished) return Failure(GameErrorCodes.NoResponse, "request not finished");
        if (!request.IsSuccess) return Failure(GameErrorCodes.HttpError, $"http error:{request.Status}");
        byte[] body = request.Data;
        try
        {
            // An answer without this header is read as it came, with no deciphering.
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

    /// <summary>What the attempts at one call have in common.</summary>
    sealed class Call<T>(RPCLoader loader, string method, object? parameters) : ObservableBase<T>
    {
        readonly long requestSeq = GenRequestSeq();

        // The caller may go on to use its map, and a retry must still be the same call.
        readonly object? parameters = parameters is Dictionary<string, object?> map ? new Dictionary<string, object?>(map) : parameters;
        /// <summary>
        /// Starts at -1 so that the first subscription makes it 0 and sends no retry key; the
        /// second sends 1.
        /// </summary>
        int retryCounter = -1;
        WebRequest? previous;

        protected override IDisposable SubscribeCore(IObserver<T> observer)
        {
            retryCounter++;
            string? token = JRPC.GetToken();
            var endpoint = ServerEndpoint;
            // Body reads the state of the previous request, so it must run before that field is
            // given the new one.
            byte[] body = Json.Bytes(Body(token, endpoint.Proxyed));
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
            Http.Send(request, _ => Deliver(ReadAnswer(request, data.password), observer));
            return Disposable.Create(request.Abort);
        }

        // A new map each time: the token has no business in the caller's. The order of the keys is part of the format.
        OrderedDictionary<string, object?> Body(string? token, bool proxied)
        {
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
                if (previous != null) body[RpcWire.PreviousState] = (int)previous.State;
            }
            return body;
        }

        void Deliver(RawResponse answer, IObserver<T> observer)
        {
            // The observer hears nothing at all here, neither a value nor an end.
            if (loader.Orphaned) return;
            answer.ServiceMethod = method;
            if (!answer.Success)
            {
                observer.OnError(new RpcException(answer.errCode, answer.errMsg, method, answer.eps) { DebugTrace = answer.debug ?? "" });
            }
            else if (!answer.TryDataAsObject(out T result))
            {
                observer.OnError(new RpcException((int)GameErrorCodes.DataError, BadData, method));
            }
            else
            {
                // The result reaches the caller before the side data is raised, and side data is
                // raised for successful answers only.
                observer.OnNext(result);
                observer.OnCompleted();
                if (answer.ext != null) loader.facade?.RaiseResponseExtra(answer.ext);
            }
        }
    }
}
