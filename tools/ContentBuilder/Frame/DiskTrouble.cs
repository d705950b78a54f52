namespace Pembra.Content;

/// <summary>A full disk, or files that the user may not write. Neither content nor code is to blame, and every job would fail alike.</summary>
public static class DiskTrouble
{
    // No space left, a read-only disk, and the user's share of it used up; Windows and macOS have numbers of their own.
    static readonly int[] Codes = OperatingSystem.IsWindows() ? [19, 39, 112] : [28, 30, 69, 122];

    public static bool IsIn(Exception error) => Find(error) != null;

    /// <summary>What went wrong where, and what to do about it; none when the error is another.</summary>
    public static string? Explain(Exception error)
    {
        if (Find(error) is not { } trouble) return null;
        string folder = trouble.Message.Contains(Cache.FolderOfUser) ? Cache.FolderOfUser : Folders.Project!;
        string advice = trouble is UnauthorizedAccessException
            ? $"Check its rights. If it belongs to root since a start with sudo: sudo chown -R {Environment.UserName} '{folder}'"
            : $"Make room, or use a disk that can be written. It takes 200 MB in {Folders.Baked}, and as much in {Cache.FolderOfUser}.";
        return $"The content can't be baked: {trouble.Message}\n{advice}";
    }

    static Exception? Find(Exception error) => error switch
    {
        AggregateException several => several.Flatten().InnerExceptions.Select(Find).FirstOrDefault(trouble => trouble != null),
        UnauthorizedAccessException => error,
        IOException when Codes.Contains(error.HResult & 0xFFFF) => error,
        _ => null,
    };
}
