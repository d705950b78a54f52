namespace Pembra;

/// <summary>Starts and ends the client, for the desktop program and for tests alike. In between, the host steps the world.</summary>
public static class GameClient
{
    /// <summary>A template with one of each kind of thing that is slow to draw for the first time.</summary>
    public const string Rehearsal = "Scenes/Rehearsal";

    /// <summary>The first scene, the main one, and the start of its managers.</summary>
    public const int FramesToTitle = 3;

    static readonly string[] CommonFolders = ["UI/", "Scenes/", "BattleScenes/", "VFX/", "MonsterBuffs/"];
    static readonly string[] CommonAtlases = ["Share", "Share2", "Menu", "Effects"];
    static FileStream? claim;

    /// <summary>
    /// The client begins as a new process would. A class whose static fields outlive the world subscribes in its static constructor
    /// and puts them back. The way back to the title, <see cref="Game.Reload"/>, is no new process and doesn't raise it.
    /// </summary>
    public static event Action? Restarted;

    /// <summary>What nearly every screen and curtain draws from. They are decoded ahead and kept; the others come and go.</summary>
    public static List<Texture> CommonPictures =>
        [Texture.White, .. CommonAtlases.Select(name => Assets.Load<Texture>(Atlas.Folder + name)!)];

    /// <summary>Reads what the first frames need. A host may do so on another thread.</summary>
    public static void PrepareTitle()
    {
        foreach (string path in new[] { Bootstrap.MainScene, GameInitManager.TitlePath, CompanyLogoEffect.Path }) Template.Load(path).Prepare();
    }

    /// <summary>Gets the screens and the code ready in the background, for a host that has a player waiting on each frame.</summary>
    public static Task WarmUp(params System.Reflection.Assembly[] hosts) => Warmup.Start(
        Assets.BuiltIn.Files.Select(file => file.Path).Where(path => CommonFolders.Any(path.StartsWith)), [.. hosts, typeof(GameClient).Assembly]);

    /// <summary>Where a player keeps their account on this server. Each has its own, and must never see the password for another.</summary>
    /// <param name="remote">None for the game's own server.</param>
    public static string FolderFor(string dataFolder, Uri? remote)
    {
        string own = Path.Join(dataFolder, "player");
        if (remote is null) return own;
        string ofHost = Path.Join(dataFolder, $"player-{Uri.EscapeDataString(remote.IdnHost)}"), folder = $"{ofHost}+{remote.Port}";

        // Earlier versions left the port out; whichever of the host's servers is visited first gets that folder. In a pack made for another's
        // server they kept the account where the game's own has it, though no such server lies beside it.
        bool wasOwn = Deployment.Current.GameServer is { Length: > 0 } deployed && new Uri(deployed) == remote
            && Directory.Exists(own) && !Directory.Exists(Path.Join(dataFolder, "server"));
        string earlier = wasOwn ? own : ofHost;
        if (Directory.Exists(earlier) && !Directory.Exists(folder)) Directory.Move(earlier, folder);
        return folder;
    }

    /// <summary>Begins as a new process does. The title is up two frames later, behind the logo unless that is left out.</summary>
    /// <param name="dataFolder">The player's own folder.</param>
    /// <param name="server">Takes calls and downloads in place of the deployment's addresses.</param>
    /// <exception cref="IOException">Another copy of the game uses the folder.</exception>
    public static void Start(string dataFolder, Uri? server = null, bool showLogo = true)
    {
        claim?.Dispose();
        claim = SafeFiles.Claim(Path.Join(dataFolder, "player.lock"))
            ?? throw new IOException($"Another game is already running on {dataFolder}. Close it, or choose another folder with --data.");
        World.Clear();
        Folders.Persistent = Directory.CreateDirectory(dataFolder).FullName;
        Settings.Reload();
        if (server != null) Deployment.Current.UseServer(server);
        SynchronizationContext.SetSynchronizationContext(MainThread.Context);

        GameInitManager.isAppFirstStartUp = showLogo;
        ForgetLastRun();

        World.LoadScene(Bootstrap.FirstScene);
    }

    public static void ForgetLastRun() => Restarted?.Invoke();

    /// <summary>Saves what the device remembers and destroys everything.</summary>
    public static void Stop()
    {
        World.ShutDown();
        claim?.Dispose();
        if (SynchronizationContext.Current == MainThread.Context) SynchronizationContext.SetSynchronizationContext(null);
    }
}
