/*
 * Holds the names and limits used to build requests and read answers, with the GZip packing for
 * long bodies.
 */
using System.IO.Compression;

namespace Pembra;

/// <summary>What both ends of a call agree on: path, headers, control keys and packing.</summary>
public static class RpcWire
{
    public const string Path = "/game/sapi2";
    public const string CipherVersion = "c1";
    public const string ContentType = "application/octet-stream";

    public const string SignatureHeader = "x-request-signature";
    public const string AuthorizationHeader = "Authorization";
    public const string CipherVersionHeader = "x-pv";
    public const string ServerVersionHeader = "x-sv";
    public const string PackedRequestHeader = "x-rc1";
    public const string PackedAnswerHeader = "x-rc2";

    public const string Token = "x-token";
    public const string Retry = "x-r";
    public const string Proxied = "x-pr";
    public const string SentAt = "x-ts";
    public const string PreviousState = "x-rst";

    /// <summary>A longer body travels packed.</summary>
    public const int LongestPlainBody = 1200;

    /// <summary>
    /// The packer must be disposed before the bytes are taken, since closing it writes the last
    /// block and the trailer. ToArray still works on the closed memory stream.
    /// </summary>
    public static byte[] Pack(byte[] body)
    {
        var packed = new MemoryStream();
        using (var packer = new GZipStream(packed, CompressionLevel.Fastest)) packer.Write(body);
        return packed.ToArray();
    }

    /// <summary>
    /// The limit goes to the reader because the unpacked size isn't known beforehand. Data that
    /// isn't valid GZip throws InvalidDataException, which ReadAnswer turns into DataError.
    /// </summary>
    public static byte[] Unpack(byte[] packed, int limit)
    {
        using var source = new GZipStream(new MemoryStream(packed), CompressionMode.Decompress);
        return source.ReadUpTo(limit).ToArray();
    }
}
