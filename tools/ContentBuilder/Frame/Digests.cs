using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;

namespace Pembra.Content;

/// <summary>Digests of files, remembered between bakes by size and date so that unchanged files are not read.</summary>
sealed class Digests
{
    readonly string memory;
    readonly Dictionary<string, (string Stamp, string Digest)> earlier = [];
    readonly ConcurrentDictionary<string, (string Stamp, string Digest)> seen = [];

    public Digests(string memory)
    {
        this.memory = memory;
        foreach (var row in Ledger.Read(memory))
            if (row is [var file, var stamp, var digest]) earlier[file] = (stamp, digest);
    }

    public static string OfText(string text) => Short(SHA256.HashData(Encoding.UTF8.GetBytes(text)));

    /// <summary>What changes whenever a file is written.</summary>
    public static string Stamp(string file) =>
        new FileInfo(file) is { Exists: true } info ? $"{info.Length}.{info.LastWriteTimeUtc.Ticks}" : "";

    /// <summary>The digest of a file or a whole folder. It holds names but no places, so that checkouts agree on it.</summary>
    public string Of(string path) => Directory.Exists(path)
        ? OfText(string.Join('\n', Workshop.FilesIn(path).Select(file => Workshop.Relative(path, file) + OfFile(file))))
        : Path.GetFileName(path) + OfFile(path);

    public void Save() => Ledger.Write(memory, seen.Select(pair => new[] { pair.Key, pair.Value.Stamp, pair.Value.Digest }));

    string OfFile(string file)
    {
        var stamp = Stamp(file);
        if (stamp == "") return "missing";
        if (seen.TryGetValue(file, out var known) && known.Stamp == stamp) return known.Digest;
        if (!earlier.TryGetValue(file, out known) || known.Stamp != stamp)
        {
            using var stream = File.OpenRead(file);
            known = (stamp, Short(SHA256.HashData(stream)));
        }
        seen[file] = known;
        return known.Digest;
    }

    static string Short(byte[] digest) => Convert.ToHexStringLower(digest, 0, 16);
}
