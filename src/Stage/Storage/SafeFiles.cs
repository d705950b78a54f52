namespace Stage;

/// <summary>Writes files whole or not at all, and keeps names that come from outside inside their folder.</summary>
public static class SafeFiles
{
    /// <summary>The ending of a file that is still being written.</summary>
    public const string Unfinished = ".part";

    /// <summary>Replaces a file so that a stop at any moment leaves the old one or the new one. Makes its folder.</summary>
    public static void Write(string path, ReadOnlySpan<byte> bytes, bool ownerOnly = false)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        string next = $"{path}.{Guid.NewGuid():N}{Unfinished}";
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (ownerOnly && !OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        try
        {
            using (var file = new FileStream(next, options))
            {
                file.Write(bytes);
                file.Flush(flushToDisk: true);
            }
            File.Move(next, path, overwrite: true);
        }
        finally
        {
            TryDelete(next);
        }
    }

    /// <summary>The path of a name inside a folder, or below it. Any other name is refused with an <see cref="IOException"/>.</summary>
    public static string Resolve(string folder, string? name) =>
        TryResolve(folder, name, out string path) ? path : throw new IOException($"The name \"{name}\" does not lie inside {folder}.");

    /// <summary>Like <see cref="Resolve"/>, for a name that may hold no folder at all.</summary>
    public static string ResolveFile(string folder, string? name) =>
        name.AsSpan().ContainsAny('/', '\\') ? throw new IOException($"\"{name}\" is not a plain file name.") : Resolve(folder, name);

    public static bool TryResolve(string folder, string? name, out string path)
    {
        path = "";
        // Drives and backslashes are refused on every system, so that content behaves alike everywhere.
        if (string.IsNullOrWhiteSpace(name) || name[0] == '/' || name.AsSpan().ContainsAny(':', '\\', '\0')) return false;

        string root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)) + Path.DirectorySeparatorChar;
        string full = Path.GetFullPath(Path.Join(root, name));
        if (full.Length <= root.Length || !full.StartsWith(root, StringComparison.Ordinal)) return false;
        path = full;
        return true;
    }

    /// <summary>Deletes a file if it can; says whether it is gone.</summary>
    public static bool TryDelete(string path)
    {
        try
        {
            File.Delete(path);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return !File.Exists(path);
        }
    }
}
