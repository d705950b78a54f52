/*
 * Compresses and expands byte arrays, files and strings in the GZip and zlib formats. The
 * conversions all end in the private Convert, which takes the direction and a factory for the
 * coder stream; the file and string helpers go through the zlib variant. Inputs and results are
 * held in memory whole.
 */
using System.IO.Compression;
using System.Text;

namespace Pembra;

public static class ZipUtils
{
    public const int BufferSize = 65536;

    public static byte[] ConvertBytesGZip(byte[] data, CompressionMode mode) => Convert(data, mode, stream => new GZipStream(stream, mode));

    public static byte[] ConvertBytesZlib(byte[] data, CompressionMode mode) => Convert(data, mode, stream => new ZLibStream(stream, mode));

    /// <summary>The two paths may be the same: the target is replaced only once it is whole.</summary>
    public static void ConvertFileZlib(string inputPath, string outputPath, CompressionMode mode) =>
        SafeFiles.Write(outputPath, ConvertBytesZlib(File.ReadAllBytes(inputPath), mode));

    public static void CopyStream(Stream src, Stream dest)
    {
        src.CopyTo(dest, BufferSize);
        dest.Flush();
    }

    public static string StringToZlibThenBase64(string text) =>
        System.Convert.ToBase64String(ConvertBytesZlib(Encoding.UTF8.GetBytes(text), CompressionMode.Compress));

    public static string StringFromBase64ThenZlib(string text) =>
        Encoding.UTF8.GetString(ConvertBytesZlib(System.Convert.FromBase64String(text), CompressionMode.Decompress));

    /// <summary>
    /// The unpacked copy lives only while the action runs: the finally deletes it even when
    /// unpacking or the action throws, so the action must not keep the path for later.
    /// </summary>
    public static void TemporarilyDecompressZlib(string path, Action<string> action)
    {
        string unpacked = Path.GetTempFileName();
        try
        {
            ConvertFileZlib(path, unpacked, CompressionMode.Decompress);
            action(unpacked);
        }
        finally
        {
            SafeFiles.TryDelete(unpacked);
        }
    }

    static byte[] Convert(byte[] data, CompressionMode mode, Func<Stream, Stream> coder)
    {
        var result = new MemoryStream();
        using (var stream = coder(mode == CompressionMode.Compress ? result : new MemoryStream(data)))
        {
            if (mode == CompressionMode.Compress) stream.Write(data);
            else CopyStream(stream, result);
        }
        // Read only after the using has closed the coder, because closing writes the last
        // compressed bytes and the trailer. ToArray still works on the MemoryStream that was
        // closed along with it.
        return result.ToArray();
    }
}
