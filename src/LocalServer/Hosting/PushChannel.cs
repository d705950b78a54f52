using System.Buffers;
using System.Net;
using System.Security.Cryptography;
using System.Text.Json;
using System.Threading.Channels;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Pembra.Whisper;

namespace Pembra.Server;

/// <summary>The lines on which players listen. Each player is a topic, so joining a guild needs no new connection.</summary>
public sealed class PushChannel(Store store, ServerClock clock)
{
    const int LongestBacklog = 256;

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
        public string? PlayerId, TokenDigest;
    }

    readonly List<Line> lines = [];

    internal ListenOptions Listener { private get; set; } = null!;

    public IPEndPoint Address => Listener.IPEndPoint!;

    /// <summary>With a new token each time: a device that had the account before hears no more.</summary>
    public Rpc.WhisperConnect ConnectionFor(Account player)
    {
        string token = RandomNumberGenerator.GetHexString(32, lowercase: true);
        player.PushTokenDigest = Sessions.Digest(token);
        return new() { Host = $"{Address.Address}", Port = Address.Port, Topic = player.Id, Token = token };
    }

    public bool IsListening(string playerId) => store.Transact(() => LinesOf(playerId)).Count > 0;

    /// <summary>How many frames have gone out to the listener at this address; null when no line leads there.</summary>
    public int? FramesSentTo(EndPoint? listener)
    {
        lock (lines) return lines.Find(line => Equals(line.Listener, listener))?.FramesSent;
    }

    /// <summary>Goes out once the call is saved, and not at all if it is refused. A player who isn't listening misses it.</summary>
    public void Send(string playerId, string channel, object? payload)
    {
        byte[] frame =
            new Message { Command = Command.MESSAGE, Headers = { [HeadersConsts.CHANNEL] = channel }, Payload = payload }.ToFrame();
        var listeners = LinesOf(playerId);
        store.AfterCommit(() => listeners.ForEach(line => line.Send(frame)));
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
        while (await input.ReadAsync() is { Buffer.IsEmpty: false } read)
        {
            byte[] received = read.Buffer.ToArray();
            input.AdvanceTo(read.Buffer.End);
            foreach (byte next in received)
            {
                if (!decoder.AddByte(next)) continue;
                if (!Accept(Message.Read(decoder.GetFrameData()), line)) return;
                decoder.Reset();
            }
        }
    }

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
        string digest = Sessions.Digest(auth.GetHeader(HeadersConsts.TOKEN) ?? "");
        if (id is null || auth.GetHeader(HeadersConsts.DESTINATION) != id || digest != ValidDigest(id)) return false;
        (line.PlayerId, line.TokenDigest) = (id, digest);
        return true;
    }

    List<Line> LinesOf(string playerId)
    {
        string? digest = ValidDigest(playerId);
        lock (lines) return lines.FindAll(line => line.PlayerId == playerId && line.TokenDigest == digest);
    }

    string? ValidDigest(string playerId) =>
        store.Find<Account>(playerId) is { } player && player.BannedUntil <= clock.Seconds ? player.PushTokenDigest : null;
}
