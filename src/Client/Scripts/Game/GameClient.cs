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

    /// <summary>Begins as a new process does. The title is up two frames later, behind the logo unless that is left out.</summary>
    /// <param name="dataFolder">The player's own folder.</param>
    /// <param name="server">Takes calls and downloads in place of the deployment's addresses.</param>
    /// <exception cref="IOException">Another copy of the game uses the folder.</exception>
    public static void Start(string dataFolder, Uri? server = null, bool showLogo = true)
    {
        claim?.Dispose();
        claim = Claim(dataFolder);
        World.Clear();
        Folders.Persistent = Directory.CreateDirectory(dataFolder).FullName;
        Settings.Reload();
        if (server != null) Deployment.Current.UseServer(server);
        SynchronizationContext.SetSynchronizationContext(MainThread.Context);

        GameInitManager.isAppFirstStartUp = showLogo;
        ForgetLastRun();

        World.LoadScene(Bootstrap.FirstScene);
    }

    /// <summary>The other folder takes the name and the place of the player's own, and the game goes back to the title with what is in it.</summary>
    /// <exception cref="IOException">Another copy of the game uses that folder, or it can't be moved.</exception>
    public static void TradeFolders(string other)
    {
        string own = Folders.Persistent, aside = ServerFolders.NewNameFor(own);
        Claim(other).Dispose();
        Settings.Save();
        claim?.Dispose(); // a folder with an open file can't be moved everywhere
        try
        {
            Directory.Move(own, aside);
            Directory.Move(other, own);
            Directory.Move(aside, other);
        }
        finally
        {
            claim = Claim(own);
        }
        Settings.Reload();
        ForgetLastRun();
        Game.Reload();
    }

    public static void ForgetLastRun() => Restarted?.Invoke();

    /// <summary>Saves what the device remembers and destroys everything.</summary>
    public static void Stop()
    {
        World.ShutDown();
        claim?.Dispose();
        if (SynchronizationContext.Current == MainThread.Context) SynchronizationContext.SetSynchronizationContext(null);
    }

    static FileStream Claim(string folder)
    {
        try
        {
            return SafeFiles.Claim(Path.Join(folder, "player.lock"))
                ?? throw new IOException($"Another game is already running on {folder}. Close it, or choose another folder with --data.");
        }
        catch (UnauthorizedAccessException error)
        {
            throw new IOException($"The game can't write to {folder}. Check its rights, or choose another folder with --data.", error);
        }
    }
}
