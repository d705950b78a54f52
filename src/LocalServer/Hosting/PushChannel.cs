using System.Buffers;
using System.Net;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Threading.Channels;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Pembra.Whisper;

namespace Pembra.Server;

/// <summary>The lines on which players listen. Each player is a topic, so joining a guild needs no new connection.</summary>
public sealed class PushChannel(Store store, ServerClock clock)
{
    const int LongestBacklog = 256, LongestGreeting = 1024;

    sealed class Line(EndPoint? listener)
    {
        int framesSent;

        public EndPoint? Listener => listener;
        public int FramesSent => Volatile.Read(ref framesSent);

        public void Send(byte[] frame)
        {
            if (Outbox.Writer.TryWrite(frame)) Interlocked.Increment(ref framesSent);
        }

        public readonly Channel<byte[]> Outbox = Channel.CreateBounded<byte[]>(LongestBacklog);
        public string? PlayerId, Token;
    }

    readonly List<Line> lines = [];

    // Tokens are worked out from this key, so none is stored. Like the port, it lasts as long as the server runs.
    readonly byte[] tokenKey = RandomNumberGenerator.GetBytes(32);

    /// <summary>A line that has not signed in by then is closed.</summary>
    public TimeSpan SignInTime { get; set; } = TimeSpan.FromSeconds(10);

    internal ListenOptions Listener { private get; set; } = null!;

    public IPEndPoint Address => Listener.IPEndPoint!;

    /// <summary>The same each time until another device takes the account over; the old one then hears no more.</summary>
    public Rpc.WhisperConnect ConnectionFor(Account player) =>
        new() { Host = $"{Address.Address}", Port = Address.Port, Topic = player.Id, Token = TokenOf(player) };

    public bool IsListening(string playerId) => LinesOf(playerId) is not [];

    /// <summary>How many frames have gone out to the listener at this address; null when no line leads there.</summary>
    public int? FramesSentTo(EndPoint? listener)
    {
        lock (lines) return lines.Find(line => Equals(line.Listener, listener))?.FramesSent;
    }

    /// <summary>Goes out once the call is saved, and not at all if it is refused. A player who isn't listening misses it.</summary>
    public void Send(string playerId, string channel, object? payload) => Send(playerId, channel, () => payload);

    /// <summary>For a payload that takes some work: it is made only for somebody who listens.</summary>
    public void Send(string playerId, string channel, Func<object?> payload)
    {
        if (LinesOf(playerId) is not [_, ..] listeners) return;
        byte[] frame = FrameOf(channel, payload());
        store.AfterCommit(() => listeners.ForEach(line => line.Send(frame)));
    }

    /// <summary>
    /// Word of what somebody else may have done. It rides on the player's next answer too, as they may not be listening; when that is
    /// the answer to the call under way, nothing goes out here.
    /// </summary>
    public void Tell(Account player, ClientEventType entry, object value)
    {
        player.Tell(entry, value);
        var listeners = LinesOf(player.Id);
        store.AfterCommit(() =>
        {
            if (!player.SideData.TryGetValue(entry, out var latest)) return;
            byte[] frame = FrameOf(ChatManager.SideDataChannel, new Dictionary<string, JsonElement> { [$"{entry}"] = latest });
            listeners.ForEach(line => line.Send(frame));
        });
    }

    /// <summary>The same for somebody who may be a simulated player, and isn't told then.</summary>
    public void Tell(string playerId, ClientEventType entry, object value)
    {
        if (store.Find<Account>(playerId) is { IsSimulated: false } player) Tell(player, entry, value);
    }

    internal async Task Serve(ConnectionContext connection)
    {
        var line = new Line(connection.RemoteEndPoint);
        lock (lines) lines.Add(line);
        var writing = Write(connection, line);
        try
        {
            await Read(connection, line);
        }
        catch (Exception error) when (error is IOException or OperationCanceledException or InvalidDataException or JsonException)
        {
            // A broken line or a broken frame: either way the client will call again.
        }
        finally
        {
            lock (lines) lines.Remove(line);
            line.Outbox.Writer.Complete();
            connection.Abort();
            await writing;
        }
    }

    async Task Read(ConnectionContext connection, Line line)
    {
        var decoder = new Length4FrameDecoder();
        var input = connection.Transport.Input;
        using var signIn = new CancellationTokenSource(SignInTime);
        while (await input.ReadAsync(line.PlayerId is null ? signIn.Token : default) is { Buffer.IsEmpty: false } read)
        {
            byte[] received = read.Buffer.ToArray();
            input.AdvanceTo(read.Buffer.End);
            foreach (byte next in received)
            {
                if (line.PlayerId is null && decoder.CurrentFrameLength > LongestGreeting) return;
                if (!decoder.AddByte(next)) continue;
                if (!Accept(Message.Read(decoder.GetFrameData()), line)) return;
                decoder.Reset();
            }
        }
    }

    static byte[] FrameOf(string channel, object? payload) =>
        new Message { Command = Command.MESSAGE, Headers = { [HeadersConsts.CHANNEL] = channel }, Payload = payload }.ToFrame();

    static async Task Write(ConnectionContext connection, Line line)
    {
        await foreach (byte[] frame in line.Outbox.Reader.ReadAllAsync()) await connection.Transport.Output.WriteAsync(frame);
    }

    bool Accept(Message message, Line line)
    {
        if (message.Command == Command.AUTH && !store.Transact(() => Identify(message, line))) return false;
        if (line.PlayerId is null) return false;
        if (message.GetHeader(HeadersConsts.RECEIPT) is { Length: < 100 } receipt)
            line.Send(new Message { Command = Command.RECEIPT, Headers = { [HeadersConsts.RECEIPT_ID] = receipt } }.ToFrame());
        return true;
    }

    bool Identify(Message auth, Line line)
    {
        string? id = auth.GetHeader(HeadersConsts.ID);
        if (id is null || auth.GetHeader(HeadersConsts.DESTINATION) != id || ValidToken(id) is not { } token) return false;

        byte[] given = Encoding.UTF8.GetBytes(auth.GetHeader(HeadersConsts.TOKEN) ?? "");
        if (!CryptographicOperations.FixedTimeEquals(given, Encoding.UTF8.GetBytes(token))) return false;
        line.PlayerId = id;
        line.Token = token;
        return true;
    }

    // Hardly anybody listens, so it looks for a line before it reads the account.
    List<Line> LinesOf(string playerId)
    {
        List<Line> own;
        lock (lines) own = lines.FindAll(line => line.PlayerId == playerId);
        if (own is []) return own;
        string? token = ValidToken(playerId);
        return own.FindAll(line => line.Token == token);
    }

    string? ValidToken(string playerId) =>
        store.Peek<Account>(playerId) is { } player && player.BannedUntil <= clock.Seconds ? TokenOf(player) : null;

    string TokenOf(Account player) =>
        Convert.ToHexStringLower(HMACSHA256.HashData(tokenKey, Encoding.UTF8.GetBytes($"{player.Id} {player.DeviceId}")));
}
