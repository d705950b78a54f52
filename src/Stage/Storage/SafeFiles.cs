namespace Stage;

/// <summary>A file holds something that must not be replaced unasked, and can't be read.</summary>
public sealed class DamagedFileException(string path, Exception? cause = null) : IOException($"{path} is damaged or missing", cause)
{
    public string Path => path;
}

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

    /// <summary>Gives a file, if it is there, a new name with this ending that no other has.</summary>
    public static void PutAside(string path, string ending)
    {
        if (File.Exists(path)) File.Move(path, FreeName(path + ending));
    }

    /// <summary>The name itself, or else with "-2", "-3" and so on.</summary>
    public static string FreeName(string path) =>
        Enumerable.Range(1, int.MaxValue).Select(n => n == 1 ? path : $"{path}-{n}").First(name => !File.Exists(name));

    /// <summary>Makes a folder that other users can't look into. One that is there already stays as open as its owner has it.</summary>
    public static void MakePrivate(string folder)
    {
        if (Directory.Exists(folder)) return;
        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(folder); // it has the rights of the one around it
        else Directory.CreateDirectory(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
    }

    /// <summary>Holds a lock file until the result is disposed or the process ends, however it ends. None while another holds it.</summary>
    public static FileStream? Claim(string path)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            return new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException error) when ((error.HResult & 0xFFFF) is 11 or 32 or 35) // "in use" on Linux, Windows and macOS
        {
            return null;
        }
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
