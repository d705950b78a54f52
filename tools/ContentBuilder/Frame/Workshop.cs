namespace Pembra.Content;

/// <summary>What every baker is handed: where the sources lie, what earlier phases made, and the list of mistakes.</summary>
public sealed class Workshop(string content, string baked)
{
    static readonly Dictionary<string, string[]> Endings = new()
    {
        ["config"] = [".json"],
        ["dramas"] = [".txt"],
        ["monsters"] = [".recipes", ".txt"],
        ["scenery"] = [".txt"],
        ["skin"] = [".txt"],
        ["sound"] = [".txt"],
        ["tables"] = [".csv"],
        ["templates"] = [".xml"],
        ["texts"] = [".txt"],
    };

    public Problems Problems { get; } = new(Path.GetDirectoryName(content)!);

    /// <summary>The folder that holds builtin/, served/ and server/.</summary>
    public string Baked => baked;

    public string BuiltIn => Path.Join(baked, "builtin");

    /// <summary>The full path of a file or folder of content/.</summary>
    public string Source(string path) => Path.Join(content, path);

    /// <summary>The full paths of the files in and below a folder of content/.</summary>
    public string[] Sources(string folder, string pattern = "*") => FilesIn(Source(folder), pattern);

    /// <summary>Reports files that no baker would read. Baking on would only report all that they should have brought.</summary>
    public bool HasNoStrayFiles()
    {
        foreach (var (folder, endings) in Endings)
            foreach (string file in Sources(folder).Where(file => !endings.Contains(Path.GetExtension(file)) && !IsNoSource(file)))
                Problems.Add(new(file), $"expected the ending {string.Join(" or ", endings)}");
        return Problems.Lines.Count == 0;

        // Notes, and what editors and file managers leave behind.
        static bool IsNoSource(string file) => Path.GetFileName(file) is "README.md" or "Thumbs.db" or ['.' or '#' or '~', ..] or [.., '~'];
    }

    /// <summary>The files in and below a folder, in the same order on every machine.</summary>
    public static string[] FilesIn(string folder, string pattern = "*") =>
        Directory.Exists(folder)
            ? [.. Directory.EnumerateFiles(folder, pattern, SearchOption.AllDirectories).Order(StringComparer.Ordinal)]
            : [];

    /// <summary>A file's path from a folder, with forward slashes.</summary>
    public static string Relative(string folder, string file) => Path.GetRelativePath(folder, file).Replace('\\', '/');
}
