namespace Stage;

/// <summary>Where the game's files lie on this machine.</summary>
public static class Folders
{
    /// <summary>The checkout that the program was built in; none for a packed game.</summary>
    public static string? Project { get; } = FindProject();

    /// <summary>What the content builder made: beside a packed game, else in the checkout's build folder.</summary>
    public static string Baked { get; } = Project is null
        ? Path.Join(AppContext.BaseDirectory, "content")
        : Path.Join(Project, "build", "content");

    /// <summary>The assets that ship with the client.</summary>
    public static string BuiltIn => Path.Join(Baked, "builtin");

    /// <summary>What the content server hands out.</summary>
    public static string Served => Path.Join(Baked, "served");

    /// <summary>The player's own folder. The host sets it before the game starts.</summary>
    public static string Persistent { get; set; } = Path.Join(Path.GetTempPath(), "pembra");

    public static string Temporary => Path.Join(Persistent, "temp");

    static string? FindProject()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
            if (File.Exists(Path.Join(folder.FullName, "Pembra.slnx"))) return folder.FullName;
        return null;
    }
}
