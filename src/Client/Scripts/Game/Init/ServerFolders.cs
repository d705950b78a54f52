using System.Net;

namespace Pembra;

/// <summary>
/// The player's folders, one a server. Those for others' servers are named after the address where the server was met last, and hold its
/// mark: when another port leads there, the account follows. No server may hear the password for another.
/// </summary>
public static class ServerFolders
{
    const string Own = "player", OfOthers = Own + "-", MarkFile = "server-mark";

    /// <summary>Whether the game plays on another's server.</summary>
    public static bool IsAway => Path.GetFileName(Folders.Persistent).StartsWith(OfOthers, StringComparison.Ordinal);

    /// <summary>The mark of the server that the present folder is for; empty when an earlier version made it.</summary>
    public static string Mark
    {
        get => MarkOf(Folders.Persistent);
        set => SafeFiles.Write(Path.Join(Folders.Persistent, MarkFile), System.Text.Encoding.UTF8.GetBytes(value));
    }

    /// <param name="remote">None for the game's own server.</param>
    public static string For(string dataFolder, Uri? remote)
    {
        string own = Path.Join(dataFolder, Own);
        if (remote is null) return own;
        string folder = Path.Join(dataFolder, NameFor(remote));

        // In a pack made for another's server, earlier versions kept the account where the game's own has it, though no such server lies beside it.
        bool wasOwn = Deployment.Current.GameServer is { Length: > 0 } deployed && new Uri(deployed) == remote
            && Directory.Exists(own) && !Directory.Exists(Path.Join(dataFolder, "server"));
        if (wasOwn && !Directory.Exists(folder)) Directory.Move(own, folder);
        return folder;
    }

    public static string NameFor(Uri remote) => $"{OfOthers}{Uri.EscapeDataString(remote.IdnHost)}+{remote.Port}";

    /// <summary>
    /// The folders whose account may be one on the server with this mark, the present one first. They are of one host: a stranger elsewhere
    /// could put the question to the right server, and answer with its proof.
    /// </summary>
    public static List<string> MayBelongTo(string mark)
    {
        string present = Folders.Persistent, host = HostOf(present);
        return
        [
            .. Directory.GetDirectories(Path.GetDirectoryName(present)!, OfOthers + "*")
                .Where(folder => HostOf(folder) == host && (MarkOf(folder) == "" || MarkOf(folder) == mark))
                .OrderByDescending(folder => folder == present),
        ];
    }

    /// <summary>A name that no folder has, of the same host.</summary>
    public static string NewNameFor(string folder) => $"{folder}+{Guid.NewGuid():N}";

    static string MarkOf(string folder)
    {
        string file = Path.Join(folder, MarkFile);
        return File.Exists(file) ? File.ReadAllText(file) : "";
    }

    // The names of this machine are one host.
    static string HostOf(string folder)
    {
        string host = Uri.UnescapeDataString(Path.GetFileName(folder)[OfOthers.Length..].Split('+')[0]);
        return IPAddress.TryParse(host, out var address) && IPAddress.IsLoopback(address) ? "localhost" : host;
    }
}
