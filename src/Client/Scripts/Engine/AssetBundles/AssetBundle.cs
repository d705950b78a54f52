using System.IO.Compression;

namespace Pembra;

/// <summary>A set of asset files in one file: an uncompressed zip of data, never code. It is read whole, so no file stays open.</summary>
public sealed class AssetBundle
{
    readonly AssetSource source;

    AssetBundle(AssetSource source) => this.source = source;

    /// <summary>None when the bytes are no bundle.</summary>
    public static AssetBundle? Open(byte[] bytes)
    {
        try
        {
            using var zip = new ZipArchive(new MemoryStream(bytes));
            if (zip.Entries.Sum(entry => entry.Length) > bytes.Length) return null;
            return new AssetBundle(
                AssetSource.FromMemory([.. zip.Entries.Select(entry => KeyValuePair.Create(entry.FullName, Read(entry)))]));
        }
        catch (Exception error) when (error is InvalidDataException or IOException or ArgumentException or OverflowException)
        {
            return null;
        }
    }

    /// <summary>The same files always give the same bytes.</summary>
    public static byte[] Pack(IEnumerable<KeyValuePair<string, byte[]>> files)
    {
        using var bytes = new MemoryStream();
        using (var zip = new ZipArchive(bytes, ZipArchiveMode.Create))
            foreach (var (name, content) in files)
            {
                var entry = zip.CreateEntry(name, CompressionLevel.NoCompression);
                entry.LastWriteTime = new DateTime(2000, 1, 1);
                using var stream = entry.Open();
                stream.Write(content);
            }
        return bytes.ToArray();
    }

    /// <summary>By its name without folders and without regard to case; of several, the one nearest the top.</summary>
    public T? LoadAsset<T>(string name) where T : class, IAsset<T> => source.Load<T>(name) ?? source.Files
        .Where(file => file.Name.Equals(name, StringComparison.OrdinalIgnoreCase))
        .OrderBy(file => file.Path.Length)
        .Select(file => source.Load<T>(file.Path))
        .FirstOrDefault(asset => asset != null);

    static byte[] Read(ZipArchiveEntry entry)
    {
        byte[] content = new byte[entry.Length];
        using var stream = entry.Open();
        stream.ReadExactly(content);
        return content;
    }
}
