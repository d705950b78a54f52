using System.Buffers.Binary;
using System.Text.Json.Serialization;

namespace Pembra.Whisper;

public enum Command { NONE, CONNECT, SEND, SUBSCRIBE, UNSUBSCRIBE, DISCONNECT, MESSAGE, RECEIPT, ERROR, PING, AUTH, UNKNOWN }

public static class HeadersConsts
{
    public const string CHANNEL = "chan";
    public const string DESTINATION = "dest";
    public const string ID = "id";
    public const string RECEIPT = "receipt";
    public const string RECEIPT_ID = "receipt-id";
    public const string MESSAGE = "message";
    public const string DEBUG_LEVEL = "debug";
    public const string TO_USER = "to-user";
    public const string TOKEN = "token";
}

/// <summary>One frame of the push channel.</summary>
public class Message
{
    [JsonPropertyName("c")] public Command Command { get; set; }
    [JsonPropertyName("h")] public Dictionary<string, string> Headers { get; set => field = value ?? []; } = [];
    [JsonPropertyName("p")] public object? Payload { get; set; }

    [JsonIgnore] public string? Channel => GetHeader(HeadersConsts.CHANNEL);

    public static Message Create(Command command, string receiptId) =>
        new() { Command = command, Headers = { [HeadersConsts.RECEIPT] = receiptId } };

    public static Message Read(byte[] frame) =>
        Json.Read<Message>(frame) ?? throw new System.Text.Json.JsonException("The frame holds no message");

    public string? GetHeader(string name) => Headers.GetValueOrDefault(name);

    public T? GetPayloadAs<T>() => Payload is null ? default : Json.Convert<T>(Payload);

    public void WriteTo(Stream stream) => stream.Write(ToFrame());

    public byte[] ToFrame()
    {
        byte[] frame = [0, 0, 0, 0, .. Json.Bytes(this)];
        BinaryPrimitives.WriteInt32BigEndian(frame, frame.Length - 4);
        return frame;
    }
}
