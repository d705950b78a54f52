using System.IO.Compression;

namespace Pembra;

/// <summary>The wrapping of the first configuration file: its JSON is compressed, then enciphered.</summary>
public static class ConfigCipher
{
    const int LongestJson = 64 << 20;

    static readonly AES aes = new("");

    public static byte[] Open(byte[] file, string iv)
    {
        var plain = aes.Decrypt(file, GameConst.MainConfigDecryptKey, iv);
        using var packed = new GZipStream(new MemoryStream(plain), CompressionMode.Decompress);
        return packed.ReadUpTo(LongestJson).ToArray();
    }

    public static byte[] Seal(byte[] json, string iv)
    {
        using var packed = new MemoryStream();
        using (var packer = new GZipStream(packed, CompressionLevel.Optimal)) packer.Write(json);
        return aes.Encrypt(packed.ToArray(), GameConst.MainConfigDecryptKey, iv);
    }
}
