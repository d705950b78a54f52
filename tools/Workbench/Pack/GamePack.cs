using System.Diagnostics;
using System.Runtime.InteropServices;
using Pembra.Content;

namespace Pembra.Bench;

/// <summary>The game as players get it: one program, its content, a read-me and the licences.</summary>
/// <param name="system">As .NET names it, such as "win-x64".</param>
public sealed class GamePack(string folder, string system)
{
    public static readonly string[] Systems = ["linux-x64", "linux-arm64", "win-x64", "win-arm64", "osx-x64", "osx-arm64"];

    static readonly string Sources = Path.Join(Folders.Project, "tools", "Workbench", "Pack");

    // Each system builds in a folder of its own, or it would find another's program up to date.
    readonly string workshop = Path.Join(Folders.Project, "build", "pack", system);

    public static string ThisSystem =>
        $"{(OperatingSystem.IsWindows() ? "win" : OperatingSystem.IsMacOS() ? "osx" : "linux")}-{RuntimeInformation.OSArchitecture}".ToLowerInvariant();

    public string Folder => folder;

    public string Program => IsMac ? Path.Join(MacContents, "MacOS", "Pembra") : Path.Join(folder, "Pembra" + Ending);

    public double Megabytes => Workshop.FilesIn(folder).Sum(file => new FileInfo(file).Length) / 1e6;

    static string GameServer => Deployment.Current.GameServer;

    bool IsMac => system.StartsWith("osx");
    bool IsWindows => system.StartsWith("win");
    string Ending => IsWindows ? ".exe" : "";
    string MacContents => Path.Join(folder, "Pembra.app", "Contents");
    string Content => IsMac ? Path.Join(MacContents, "Resources", "content") : Path.Join(folder, "content");

    /// <exception cref="IOException">It could not be made, or is not what was asked for. Nothing is left of it then.</exception>
    public void Make()
    {
        if (Path.Exists(folder)) throw new IOException($"{folder} is there already; name a new folder.");
        if (Deployment.Current.Fault is { } fault) throw new IOException(fault);
        try
        {
            using (new SlowStep($"Compiling for {system}")) AddProgram("src", "Desktop", Program);
            CopyContent();
            Dress();
            Licences.Gather(Path.Join(workshop, "obj", "Desktop", "project.assets.json"), Sources, Path.Join(folder, "Licences"));
            Check();
        }
        catch
        {
            if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
            throw;
        }
    }

    /// <summary>Puts the workbench beside the game, packed in the same way, and gives its path.</summary>
    public string AddWorkbench()
    {
        string workbench = Path.Join(Path.GetDirectoryName(Program), "Workbench" + Ending);
        AddProgram("tools", "Workbench", workbench);
        return workbench;
    }

    static void Copy(string source, string target)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        File.Copy(source, target);
    }

    static string Run(string program, params string[] arguments)
    {
        using var process = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true })!;
        string said = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return process.ExitCode == 0 ? said : throw new IOException($"{said}{program} failed.");
    }

    /// <summary>Compiles a program into the pack, with the native libraries that it doesn't hold itself.</summary>
    void AddProgram(string area, string project, string target)
    {
        string program = Publish(area, project);
        Copy(program, target);
        foreach (string library in Directory.GetFiles(Path.GetDirectoryName(program)!, "*.so"))
            File.Copy(library, Path.Join(Path.GetDirectoryName(target), Path.GetFileName(library)), overwrite: true);
    }

    string Publish(string area, string project)
    {
        string icon = Path.Join(Directory.CreateDirectory(workshop).FullName, "Pembra.ico"), published = Path.Join(workshop, "published");
        File.WriteAllBytes(icon, IconFiles.ForWindows());
        Run("dotnet", "publish", Path.Join(Folders.Project, area, project), "-c", "Release", "-m:1", "-v", "q", "-tl:off", "--self-contained",
            "-r", system, "-p:Packed=true", "-p:Bake=false", $"-p:PackIcon={icon}", $"-p:ArtifactsPath={workshop}", "-o", published);
        return Path.Join(published, project + Ending);
    }

    void CopyContent()
    {
        string workbenchOnly = Path.Join(Folders.BuiltIn, "Workbench");
        // The players of another's server need no server of their own, and must not find that one's gift codes.
        string[] ofServer = GameServer == "" ? [Folders.Served, Folders.Server] : [];
        foreach (string file in ofServer.Prepend(Folders.BuiltIn).SelectMany(folder => Workshop.FilesIn(folder)))
            if (!file.StartsWith(workbenchOnly))
                Copy(file, Path.Join(Content, Path.GetRelativePath(Folders.Baked, file)));
        Copy(Path.Join(Folders.Content, "deployment.json"), Path.Join(Content, "deployment.json"));
    }

    /// <summary>The read-me, and name and icon where the program itself can't carry them.</summary>
    void Dress()
    {
        File.WriteAllText(Path.Join(folder, "ReadMe.txt"), ReadMe());
        if (!IsMac) return;
        File.WriteAllBytes(Path.Join(MacContents, "Resources", "Pembra.icns"), IconFiles.ForMac());
        File.WriteAllText(Path.Join(MacContents, "Info.plist"),
            File.ReadAllText(Path.Join(Sources, "Info.plist")).Replace("{version}", PluginFunctions.GetBundleVersion()));
    }

    static string ReadMe()
    {
        string server = GameServer == ""
            ? Text("OwnServer.txt")
            : Text("OthersServer.txt").Replace("{address}", GameServer).Replace("{folder}", ServerFolders.NameFor(new(GameServer)));
        return Text("ReadMe.txt").Replace("{server}", server.TrimEnd());

        static string Text(string file) => File.ReadAllText(Path.Join(Sources, file));
    }

    void Check()
    {
        string found = ProgramFile.SystemOf(Program);
        if (found != system) throw new IOException($"Expected a program for {system}, found one for {found}.");
        if (IsWindows && ProgramFile.OpensConsole(Program)) throw new IOException("The program would open a console.");

        // A native library that a package lacks for this system is left out without a word.
        string packed = File.ReadAllText(Workshop.FilesIn(Path.Join(workshop, "bin", "Desktop"), "Desktop.deps.json").Single());
        foreach (string library in new[] { "SDL3", "SkiaSharp", "e_sqlite3" })
            if (!packed.Contains($"/native/{library}.") && !packed.Contains($"/native/lib{library}."))
                throw new IOException($"There is no {library} for {system}.");

        if (system == ThisSystem) Run(Program, "--version");
    }
}
