using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Text;

namespace Stage;

/// <summary>One file of an <see cref="AssetSource"/>. "Cards/Fox@2x.webp" is the asset "Cards/Fox" with two pixels to a unit.</summary>
public sealed class AssetFile
{
    /// <summary>The ending of a file that only holds the path of an equal sound or picture.</summary>
    public const string OtherName = ".same";

    const string Dense = "@2x";
    readonly byte[]? bytes;

    internal AssetFile(AssetSource source, string fileName, string? fullPath, byte[]? bytes)
    {
        Source = source;
        FullPath = fullPath;
        this.bytes = bytes;
        Extension = System.IO.Path.GetExtension(fileName);
        Path = fileName[..^Extension.Length].Replace('\\', '/');
        if (Path.EndsWith(Dense, StringComparison.Ordinal))
        {
            Path = Path[..^Dense.Length];
            Density = 2;
        }
    }

    public AssetSource Source { get; }
    public string Path { get; }
    public string Name => Path[(Path.LastIndexOf('/') + 1)..];

    /// <summary>With its dot.</summary>
    public string Extension { get; }

    public float Density { get; } = 1;

    /// <summary>Where it lies on disk; none for a file of a bundle.</summary>
    public string? FullPath { get; }

    public byte[] ReadBytes() => bytes ?? File.ReadAllBytes(FullPath!);
    public string ReadText() => Encoding.UTF8.GetString(ReadBytes());
    public Stream Open() => bytes is null ? File.OpenRead(FullPath!) : new MemoryStream(bytes, writable: false);
}

/// <summary>
/// A set of asset files, on disk or in memory, and what has been read from them. Names are only looked up, never joined to a folder.
/// </summary>
public sealed class AssetSource
{
    readonly Dictionary<string, List<AssetFile>> files = new(StringComparer.OrdinalIgnoreCase);
    readonly Dictionary<(AssetFile, Type), object?> read = [];
    readonly ConcurrentDictionary<string, string> hints = [];
    readonly Lock gate = new();

    public IEnumerable<AssetFile> Files => files.Values.SelectMany(list => list);

    /// <summary>Where two folders hold the same asset, the first counts.</summary>
    public static AssetSource FromFolders(params string[] folders)
    {
        var source = new AssetSource();
        foreach (string folder in folders.Where(Directory.Exists))
            foreach (string path in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
                source.Add(new AssetFile(source, path[folder.Length..].TrimStart('/', '\\'), path, null));
        return source;
    }

    public static AssetSource FromMemory(IEnumerable<KeyValuePair<string, byte[]>> contents)
    {
        var source = new AssetSource();
        foreach (var (name, bytes) in contents) source.Add(new AssetFile(source, name, null, bytes));
        return source;
    }

    public bool Contains(string path) => files.ContainsKey(path);

    /// <summary>As <see cref="Spelling.Hint"/>, looked up once a name: parts may repeat the same mistake thousands of times.</summary>
    public string Hint(string missing) => hints.GetOrAdd(missing, name => Spelling.Hint(name, Files.Select(file => file.Path)));

    public AssetFile? Find(string path, string extension) => files.GetValueOrDefault(path)?.Find(file => file.Extension == extension);

    public T? Load<T>(string? path) where T : class, IAsset<T>
    {
        if (path is null || !files.TryGetValue(path, out var candidates)) return null;
        RuntimeHelpers.EnsureSufficientExecutionStack(); // a download's file may lead back to itself
        lock (gate)
        {
            foreach (var file in candidates)
            {
                if (!read.TryGetValue((file, typeof(T)), out object? asset)) read[(file, typeof(T))] = asset = T.Read(file);
                if (asset != null) return (T)asset;
            }
        }
        return null;
    }

    void Add(AssetFile file)
    {
        if (!files.TryGetValue(file.Path, out var sameName)) files[file.Path] = sameName = [];
        sameName.Add(file);
    }
}
