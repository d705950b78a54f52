namespace Stage;

/// <summary>Where the game's files lie on this machine.</summary>
public static class Folders
{
    static readonly string Packed = Path.GetFullPath(OperatingSystem.IsMacOS() ? "../Resources/content" : "content", AppContext.BaseDirectory);

    /// <summary>The checkout that the program was built in; none for a packed game, wherever that lies.</summary>
    public static string? Project { get; } = Directory.Exists(Packed) ? null : FindProject();

    /// <summary>The sources of a checkout, or all that a packed game has besides its program.</summary>
    public static string Content { get; } = Project is null ? Packed : Path.Join(Project, "content");

    /// <summary>What the content builder made.</summary>
    public static string Baked { get; } = Project is null ? Packed : Path.Join(Project, "build", "content");

    /// <summary>The assets that ship with the client.</summary>
    public static string BuiltIn => Path.Join(Baked, "builtin");

    /// <summary>The picture that stands for the program on a desktop.</summary>
    public static string Icon => Path.Join(BuiltIn, "Icon.png");

    /// <summary>What the content server hands out.</summary>
    public static string Served => Path.Join(Baked, "served");

    /// <summary>What only the server reads.</summary>
    public static string Server => Path.Join(Baked, "server");

    /// <summary>The player's own folder. The host sets it before the game starts.</summary>
    public static string Persistent { get; set; } = Path.Join(Path.GetTempPath(), "pembra");

    static string? FindProject()
    {
        string root = Path.GetFullPath("../../../..", AppContext.BaseDirectory); // from build/bin/PROJECT/CONFIGURATION
        return File.Exists(Path.Join(root, "Pembra.slnx")) ? root : null;
    }
}
