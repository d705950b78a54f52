using System.Buffers;
using System.Net;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text.Json;
using System.Threading.Channels;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Pembra.Whisper;

namespace Pembra.Server;

/// <summary>The lines on which players listen. Each player is a topic, so joining a guild needs no new connection.</summary>
public sealed class PushChannel(Store store)
{
    const int LongestBacklog = 256;

    sealed class Line
    {
        public readonly Channel<byte[]> Outbox = Channel.CreateBounded<byte[]>(LongestBacklog);
        public string? PlayerId;
    }

    readonly List<Line> lines = [];

    internal ListenOptions Listener { private get; set; } = null!;

    public IPEndPoint Address => Listener.IPEndPoint!;

    public Rpc.WhisperConnect ConnectionFor(Account player) =>
        new() { Host = $"{Address.Address}", Port = Address.Port, Topic = player.Id, Token = player.PushToken };

    public bool IsListening(string playerId)
    {
        lock (lines) return lines.Exists(line => line.PlayerId == playerId);
    }

    /// <summary>Goes out once the call is saved, and not at all if it is refused. A player who isn't listening misses it.</summary>
    public void Send(string playerId, string channel, object? payload)
    {
        byte[] frame = new Message { Command = Command.MESSAGE, Headers = { [HeadersConsts.CHANNEL] = channel }, Payload = payload }.ToFrame();
        store.AfterCommit(() =>
        {
            lock (lines)
                foreach (var line in lines.Where(line => line.PlayerId == playerId)) line.Outbox.Writer.TryWrite(frame);
        });
    }

    internal async Task Serve(ConnectionContext connection)
    {
        var line = new Line();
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
        if (message.Command == Command.AUTH) line.PlayerId = Identify(message);
        if (line.PlayerId is null) return false;
        if (message.GetHeader(HeadersConsts.RECEIPT) is { Length: < 100 } receipt)
            line.Outbox.Writer.TryWrite(
                new Message { Command = Command.RECEIPT, Headers = { [HeadersConsts.RECEIPT_ID] = receipt } }.ToFrame());
        return true;
    }

    string? Identify(Message auth)
    {
        string? id = auth.GetHeader(HeadersConsts.ID);
        if (id is null || auth.GetHeader(HeadersConsts.DESTINATION) != id) return null;
        if (store.Transact(() => store.Find<Account>(id)?.PushToken) is not { } expected) return null;
        var given = MemoryMarshal.AsBytes(auth.GetHeader(HeadersConsts.TOKEN).AsSpan());
        return CryptographicOperations.FixedTimeEquals(given, MemoryMarshal.AsBytes(expected.AsSpan())) ? id : null;
    }
}
