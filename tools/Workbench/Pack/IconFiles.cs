/*
 * Scales one icon picture to the sizes needed, encodes each as PNG and packs them in memory for
 * Windows or macOS. The Windows form puts a table of lengths and offsets before the pictures; the
 * macOS form nests blocks that each state their own length.
 */
using System.Buffers.Binary;
using SkiaSharp;

namespace Pembra.Bench;

/// <summary>The game's icon in the containers of Windows and macOS. Both hold plain PNG pictures.</summary>
static class IconFiles
{
    public static byte[] ForWindows()
    {
        const int headBytes = 6, entryBytes = 16;
        int[] sizes = [16, 32, 48, 256];
        var pictures = sizes.Select(Picture).ToList();
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        writer.Write([0, 0, 1, 0, (byte)sizes.Length, 0]);
        // The first picture starts behind the head and four entries, at 6 + 16 * 4 = 70.
        int offset = headBytes + entryBytes * sizes.Length;
        foreach (var (size, picture) in sizes.Zip(pictures))
        {
            writer.Write([(byte)size, (byte)size, 0, 0, 1, 0, 32, 0]); // 256 is written as 0; one plane of 32 bits
            writer.Write(picture.Length);
            writer.Write(offset);
            offset += picture.Length;
        }
        // The order must match the entries above, whose offsets were summed in it.
        pictures.ForEach(writer.Write);
        return file.ToArray();
    }

    public static byte[] ForMac() => Block("icns"u8, [.. Block("ic07"u8, Picture(128)), .. Block("ic08"u8, Picture(256))]);

    static byte[] Block(ReadOnlySpan<byte> kind, byte[] body)
    {
        byte[] block = [.. kind, 0, 0, 0, 0, .. body];
        // The length counts the kind and itself: a body of 100 bytes gives 108.
        BinaryPrimitives.WriteInt32BigEndian(block.AsSpan(kind.Length), block.Length);
        return block;
    }

    static byte[] Picture(int size)
    {
        using var icon = SKBitmap.Decode(Folders.Icon);
        using var sized = icon.Resize(new SKSizeI(size, size), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        using var data = sized.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }
}
