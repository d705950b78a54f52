using System.Diagnostics;

namespace Pembra.Bench;

/// <summary>An X server in memory on which the real programs run, and a folder that goes with it.</summary>
public sealed class VirtualScreen : IDisposable
{
    const string Mark = "PEMBRA_VIRTUAL_SCREEN";

    readonly List<Process> started = [];

    /// <summary>Whether this very program was started on one.</summary>
    public static bool IsInUse => Environment.GetEnvironmentVariable(Mark) != null;

    public string Folder { get; } = Directory.CreateTempSubdirectory("pembra-screen").FullName;

    /// <summary>As the variable DISPLAY names it.</summary>
    public string Name { get; } = "";

    /// <summary>The screen's pixels in the X window dump format, always up to date.</summary>
    public string PixelFile => Path.Join(Folder, "Xvfb_screen0");

    public VirtualScreen() =>
        Name = ":" + Start(
            "Xvfb", "-displayfd", "1", "-screen", "0", "720x1280x24", "-nolisten", "tcp", "-noreset", "-nocursor", "-fbdir", Folder)
            .StandardOutput.ReadLine();

    /// <summary>One of the project's own programs, such as "Desktop", in the configuration of the one that asks.</summary>
    public static string Program(string name) =>
        Path.Join(Folders.Project, "build", "bin", name, new DirectoryInfo(AppContext.BaseDirectory).Name, name);

    /// <summary>Starts a program on this screen. Both of its outputs are kept for the caller to read.</summary>
    public Process Start(string program, params string[] arguments) =>
        Start(new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, RedirectStandardError = true });

    /// <summary>Runs a program on this screen to its end, and gives its exit code.</summary>
    public int Run(string program, params string[] arguments)
    {
        var process = Start(new ProcessStartInfo(program, arguments));
        process.WaitForExit();
        return process.ExitCode;
    }

    public void Dispose()
    {
        foreach (var process in Enumerable.Reverse(started))
        {
            process.Kill();
            process.WaitForExit();
            process.Dispose();
        }
        Directory.Delete(Folder, recursive: true);
    }

    Process Start(ProcessStartInfo how)
    {
        how.Environment["DISPLAY"] = Name;
        how.Environment["WAYLAND_DISPLAY"] = null;
        how.Environment["SDL_VIDEO_DRIVER"] = null;
        how.Environment[Mark] = Name;
        started.Add(Process.Start(how)!);
        return started[^1];
    }
}
