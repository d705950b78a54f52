using System.Buffers.Binary;
using System.Security.Cryptography;
using SharpCompress.Compressors.LZMA;

namespace Pembra;

/// <summary>The archives that bundles travel in: five bytes of coder properties, the unpacked length, the stream.</summary>
public static class Lzma
{
    public const string WrongDigest = "wrong checksum";

    const int HeadLength = 13;
    const int Largest = 256 << 20;

    public static byte[] Pack(byte[] plain)
    {
        using var archive = new MemoryStream();
        using (var packer = LzmaStream.Create(new LzmaEncoderProperties(false), false, archive))
        {
            archive.Write(packer.Properties);
            archive.Write(BitConverter.GetBytes((long)plain.Length));
            packer.Write(plain, 0, plain.Length);
        }
        return archive.ToArray();
    }

    /// <summary>
    /// Unpacks an archive and stores it under its name only when it is whole and has the given MD5, so a stop at any moment
    /// leaves no half file. Returns what was wrong, or none. Any thread may call it.
    /// </summary>
    public static string? UnpackTo(string path, byte[] archive, string? md5)
    {
        try
        {
            long length = BinaryPrimitives.ReadInt64LittleEndian(archive.AsSpan(5));
            if (length is < 0 or > Largest || BinaryPrimitives.ReadUInt32LittleEndian(archive.AsSpan(1)) > Largest) return "not an archive";

            byte[] plain = new byte[length];
            var packed = new MemoryStream(archive, HeadLength, archive.Length - HeadLength);
            using (var unpacker = LzmaStream.Create(archive[..5], packed, packed.Length, length, leaveOpen: false))
                unpacker.ReadExactly(plain);
            if (md5 != null && Digest(plain) != md5) return WrongDigest;
            SafeFiles.Write(path, plain);
            return null;
        }
        catch (Exception error) // the decoder has no one exception for damaged input
        {
            return error.Message;
        }
    }

    public static string Digest(byte[] plain) => Convert.ToHexStringLower(MD5.HashData(plain));
}
