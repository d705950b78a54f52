using System.Net;
using System.Net.Sockets;
using System.Text.Json;

namespace Pembra.Whisper;

/// <summary>The line on which the server speaks first. It never reconnects by itself: its owner decides when.</summary>
public class WhisperClient(string hostname, int port, string uid, string gid, string? token)
{
    const int READ_BUFFER_SIZE = 1024;
    const int SocketBufferSize = 4096;
    const int SilenceBeforePing = 180;

    readonly Length4FrameDecoder readAccumulator = new();
    readonly Dictionary<string, Action<bool>> callbacks = [];
    readonly Lock mutex = new();
    Queue<Message>? queuedData;
    TcpClient? client;
    int messageIdSeed;
    long lastSocketActive;

    public bool IsConnecting { get; private set; }
    public bool IsConnected => !IsConnecting && client is { Connected: true };

    /// <summary>This end of the present connection, and how many frames have come in on it.</summary>
    public EndPoint? Address => client?.Client.LocalEndPoint;
    public int FramesReceived { get; private set; }

    public event Action? Connected;

    /// <summary>The server has let the player in. A connection alone says little: a tunnel gives one though nobody listens at its far end.</summary>
    public event Action? Accepted;

    public event Action? Disconnected;
    public event Action<Message>? MessageReceived;

    static long Now => DateTimeUtils.CurrentTimeSeconds();

    /// <summary>The events come on the synchronization context of the caller.</summary>
    public bool Connect()
    {
        IsConnecting = true;
        FramesReceived = 0;
        try
        {
            var addresses = Dns.GetHostAddresses(hostname);
            var address = addresses.ElementAtOrDefault(Dice.Noise(addresses.Length))
                ?? throw new SocketException((int)SocketError.HostNotFound);
            client?.Dispose();
            readAccumulator.Reset();
            client = new TcpClient(address.AddressFamily) { SendBufferSize = SocketBufferSize, ReceiveBufferSize = SocketBufferSize };
            _ = Run(client, client.ConnectAsync(address, port));
            return true;
        }
        catch (Exception error) when (error is SocketException or ArgumentException)
        {
            IsConnecting = false;
            return false;
        }
    }

    public void Disconnect()
    {
        IsConnecting = false;
        readAccumulator.Reset();
        client?.Dispose();
        client = null;
        try
        {
            Disconnected?.Invoke();
        }
        catch (Exception error)
        {
            Log.Warning($"Push channel: a listener failed on the disconnect: {error.Message}");
        }
    }

    public void PingIfNecessary()
    {
        if (Math.Abs(Now - lastSocketActive) > SilenceBeforePing) SendData(NewMessage(Command.PING), doNotQueue: true);
    }

    public Message NewMessage(Command command, object? payload = null)
    {
        lock (mutex)
        {
            var message = Message.Create(command, $"req-{uid}-{messageIdSeed++}");
            message.Payload = payload;
            return message;
        }
    }

    /// <summary>False when the message did not go out now; without a connection it waits for the next one, unless told not to.</summary>
    public bool SendData(Message message, bool doNotQueue = false, Action<bool>? onReceipt = null)
    {
        if (!IsConnected)
        {
            if (!doNotQueue) (queuedData ??= []).Enqueue(message);
            return false;
        }
        try
        {
            message.WriteTo(client!.GetStream());
            lastSocketActive = Now;
            return true;
        }
        catch (Exception error) when (error is IOException or InvalidOperationException)
        {
            return false; // the reading side notices a dead connection
        }
    }

    async Task Run(TcpClient line, Task connecting)
    {
        const ConfigureAwaitOptions Later = ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.ForceYielding;
        try
        {
            await connecting.ConfigureAwait(Later);
            if (client != line) return;
            IsConnecting = false;
            Greet();
            Connected?.Invoke();

            var readBuffer = new byte[READ_BUFFER_SIZE];
            while (client == line && await line.GetStream().ReadAsync(readBuffer).AsTask().ConfigureAwait(Later) is > 0 and var count)
            {
                lastSocketActive = Now;
                for (int i = 0; i < count && client == line; i++)
                    if (readAccumulator.AddByte(readBuffer[i])) TakeFrame();
            }
        }
        catch (Exception error)
            when (error is SocketException or IOException or InvalidOperationException or InvalidDataException or JsonException)
        {
            if (client == line) Log.Info($"Push channel: closed after {error.GetType().Name}");
        }
        catch (Exception error)
        {
            Log.Error("Push channel: a listener failed", error);
        }
        if (client == line) Disconnect();
    }

    void Greet()
    {
        var auth = NewMessage(Command.AUTH);
        auth.Headers[HeadersConsts.DESTINATION] = gid;
        auth.Headers[HeadersConsts.ID] = uid;
        if (!string.IsNullOrEmpty(token)) auth.Headers[HeadersConsts.TOKEN] = token;
        SendData(auth, doNotQueue: true);

        while (queuedData is { Count: > 0 } && SendData(queuedData.Peek(), doNotQueue: true)) queuedData.Dequeue();
        if (queuedData is { Count: 0 }) queuedData = null;
    }

    void TakeFrame()
    {
        var message = Message.Read(readAccumulator.GetFrameData());
        readAccumulator.Reset();
        if (++FramesReceived == 1) Accepted?.Invoke();
        if (message.Command == Command.MESSAGE) MessageReceived?.Invoke(message);
        if (message.Command != Command.RECEIPT || message.GetHeader(HeadersConsts.RECEIPT_ID) is not { } id) return;

        Action<bool>? acknowledged;
        lock (mutex) callbacks.Remove(id, out acknowledged);
        acknowledged?.Invoke(true);
    }
}
