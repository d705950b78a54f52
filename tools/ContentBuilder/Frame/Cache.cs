namespace Pembra.Content;

/// <summary>The results of jobs, a folder to a key, shared by all checkouts of a user. A folder appears whole or not at all.</summary>
public sealed class Cache(string folder)
{
    static readonly TimeSpan KeptFor = TimeSpan.FromDays(7);

    public static string FolderOfUser => Path.Join(UserCacheFolder(), "pembra", "bake");

    /// <summary>The folder of a result, if it was ever made.</summary>
    public string? Find(string key)
    {
        var entry = Path.Join(folder, key);
        if (!Directory.Exists(entry)) return null;
        Directory.SetLastWriteTimeUtc(entry, DateTime.UtcNow);
        return entry;
    }

    /// <summary>An empty folder for a job to write in.</summary>
    public string Draft() => Directory.CreateDirectory(Path.Join(folder, $"draft-{Guid.NewGuid():N}")).FullName;

    /// <summary>Makes a draft the result of a key, unless there is one already.</summary>
    public void Keep(string draft, string key)
    {
        try
        {
            Directory.Move(draft, Path.Join(folder, key));
        }
        catch (IOException) when (Find(key) != null)
        {
            Directory.Delete(draft, recursive: true);
        }
    }

    /// <summary>Forgets a result, so that a fresh one can take its place.</summary>
    public void Drop(string key)
    {
        // Moved aside first: a half-deleted folder must never pass for a result.
        var doomed = Path.Join(folder, $"draft-{Guid.NewGuid():N}");
        try
        {
            Directory.Move(Path.Join(folder, key), doomed);
            Directory.Delete(doomed, recursive: true);
        }
        catch (DirectoryNotFoundException)
        {
            // Never made, or another builder was quicker.
        }
    }

    /// <summary>Drops what nobody has asked for lately, and the drafts of interrupted bakes with it.</summary>
    public void Prune()
    {
        foreach (var entry in Directory.CreateDirectory(folder).GetDirectories())
            if (DateTime.UtcNow - entry.LastWriteTimeUtc > KeptFor) Drop(entry.Name);
    }

    static string UserCacheFolder()
    {
        if (Environment.GetEnvironmentVariable("XDG_CACHE_HOME") is { Length: > 0 } chosen) return chosen;
        if (OperatingSystem.IsWindows()) return Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData);
        var home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        return home == "" ? Path.GetTempPath() : Path.Join(home, OperatingSystem.IsMacOS() ? "Library/Caches" : ".cache");
    }
}
