using System.Net;
using System.Net.Sockets;

namespace Stage;

/// <summary>Sends web requests in the background and completes them on the main thread.</summary>
public static class Http
{
    static readonly HttpRequestOptionsKey<float> ConnectTimeoutKey = new("ConnectTimeout");
    static HttpClient? client;
    static int pending;

    /// <summary>Requests whose completion has not yet been posted to the main thread.</summary>
    public static int Pending => Volatile.Read(ref pending);

    /// <summary>How many requests this process has sent.</summary>
    public static int Sent { get; private set; }

    /// <summary>Holds every answer back for so long by the frames' time: a slow line for hosts that wait for the real one.</summary>
    public static TimeSpan Lag { get; set; }

    public static bool KeepAlive { get; set; } = true;
    public static int IdleSeconds { get; set => Change(ref field, value); } = 60;
    public static int ConnectionsPerHost { get; set => Change(ref field, value); } = 6;

    /// <summary><paramref name="done"/> runs once, in a later frame, unless the request is aborted first.</summary>
    public static WebRequest Send(WebRequest request, Action<WebRequest>? done = null)
    {
        request.State = WebRequestState.UnderWay;
        Sent++;
        Interlocked.Increment(ref pending);
        _ = Run(client ??= NewClient(), request, done);
        return request;
    }

    /// <summary>Blocks until nothing is pending. For hosts that step frames faster than a network answers.</summary>
    /// <param name="held">How many requests the other end keeps waiting on purpose.</param>
    public static void WaitForPending(Func<int>? held = null)
    {
        var spin = new SpinWait();
        while (Pending > (held?.Invoke() ?? 0)) spin.SpinOnce(sleep1Threshold: 2000);
    }

    static async Task Run(HttpClient via, WebRequest request, Action<WebRequest>? done)
    {
        var outcome = WebRequestState.Finished;
        var lag = Lag;
        try
        {
            request.Cancellation.CancelAfter(TimeSpan.FromSeconds(request.Timeout));
            await Exchange(via, request, request.Cancellation.Token).ConfigureAwait(false);
        }
        catch (Exception error) // whatever went wrong, the requester hears of it through the state
        {
            if (request.Cancellation.IsCancellationRequested) outcome = WebRequestState.TimedOut;
            else if (error.InnerException is TimeoutException) outcome = WebRequestState.ConnectionTimedOut;
            else outcome = WebRequestState.Error;
        }
        request.Cancellation.CancelAfter(Timeout.Infinite);
        MainThread.Post(() =>
        {
            if (request.IsDone) return;
            request.State = outcome;
            done?.Invoke(request);
        }, lag);
        Interlocked.Decrement(ref pending);
    }

    static async Task Exchange(HttpClient via, WebRequest request, CancellationToken cancel)
    {
        using var message = new HttpRequestMessage(request.Body is null ? HttpMethod.Get : HttpMethod.Post, request.Url);
        message.Options.Set(ConnectTimeoutKey, request.ConnectTimeout);
        if (request.Body != null) message.Content = new ByteArrayContent(request.Body);
        if (!request.KeepAlive) message.Headers.ConnectionClose = true;
        foreach (var (name, value) in request.Headers)
            if (!message.Headers.TryAddWithoutValidation(name, value))
                message.Content?.Headers.TryAddWithoutValidation(name, value);

        using var answer = await via.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, cancel).ConfigureAwait(false);
        request.Status = (int)answer.StatusCode;
        request.Length = answer.Content.Headers.ContentLength ?? 0;
        foreach (var (name, values) in answer.Headers.NonValidated)
            request.AnswerHeaders[name] = values.ToString();
        request.Data = await ReadAll(answer.Content.ReadAsStream(cancel), request, cancel).ConfigureAwait(false);
    }

    static async Task<byte[]> ReadAll(Stream body, WebRequest request, CancellationToken cancel)
    {
        if (request.Length > request.MaxLength) throw new InvalidDataException("The announced answer is too long");
        var data = new byte[request.Length + 1]; // the spare byte lets the last read see the end
        int count = 0;
        while (await body.ReadAsync(data.AsMemory(count), cancel).ConfigureAwait(false) is > 0 and var read)
        {
            request.Downloaded = count += read;
            if (count > request.MaxLength) throw new InvalidDataException("The answer is too long");
            if (count == data.Length) Array.Resize(ref data, Math.Max(4096, count * 2));
        }
        return data[..count];
    }

    // A handler can't be changed once used: the next request makes a new one, and the old one drains.
    static void Change(ref int setting, int value)
    {
        if (setting != value) client = null;
        setting = value;
    }

    static HttpClient NewClient()
    {
        var handler = new SocketsHttpHandler
        {
            AllowAutoRedirect = false,
            UseCookies = false,
            Proxy = new ProxyBeyondLoopback(),
            PooledConnectionIdleTimeout = TimeSpan.FromSeconds(IdleSeconds),
            MaxConnectionsPerServer = ConnectionsPerHost,
            ConnectCallback = Connect,
        };
        return new HttpClient(handler) { Timeout = Timeout.InfiniteTimeSpan };
    }

    static async ValueTask<Stream> Connect(SocketsHttpConnectionContext context, CancellationToken cancel)
    {
        context.InitialRequestMessage.Options.TryGetValue(ConnectTimeoutKey, out float seconds);
        var socket = new System.Net.Sockets.Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        try
        {
            await socket.ConnectAsync(context.DnsEndPoint, cancel).AsTask().WaitAsync(TimeSpan.FromSeconds(seconds), cancel)
                .ConfigureAwait(false);
            return new NetworkStream(socket, ownsSocket: true);
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }

    sealed class ProxyBeyondLoopback : IWebProxy
    {
        public ICredentials? Credentials { get => HttpClient.DefaultProxy.Credentials; set { } }
        public Uri? GetProxy(Uri destination) => HttpClient.DefaultProxy.GetProxy(destination);
        public bool IsBypassed(Uri host) => host.IsLoopback || HttpClient.DefaultProxy.IsBypassed(host);
    }
}
