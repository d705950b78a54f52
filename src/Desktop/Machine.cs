using System.Runtime.InteropServices;
using Stage.Screen;

namespace Pembra.Desktop;

/// <summary>What the game needs of the machine it is started on, and how it says that something is missing.</summary>
static class Machine
{
    /// <summary>A library of a Linux system, the package that Debian and Ubuntu have it in, and the files it may be.</summary>
    sealed record Library(string Name, string Package, params string[] Files)
    {
        public bool IsThere => Array.Exists(Files, file => NativeLibrary.TryLoad(file, out _));
    }

    static readonly Library Unicode = new("ICU", "libicu-dev", [.. Enumerable.Range(60, 40).Select(version => $"libicuuc.so.{version}")]);
    static readonly Library Ciphers = new("OpenSSL", "openssl", "libssl.so.3", "libssl.so.1.1");

    static readonly Library[] X11 =
        [new("X11", "libx11-6", "libX11.so.6"), new("Xext", "libxext6", "libXext.so.6"), new("OpenGL", "libgl1", "libGL.so.1")];
    static readonly Library[] Wayland = [new("Wayland", "libwayland-egl1", "libwayland-egl.so.1"), new("EGL", "libegl1", "libEGL.so.1")];

    /// <summary>Without ICU or OpenSSL the runtime itself gives up, with a trace and at the first use. Ask before all else.</summary>
    public static bool CanRunAtAll()
    {
        if (!OperatingSystem.IsLinux() || (Unicode.IsThere && Ciphers.IsThere)) return true;
        AppContext.SetSwitch("System.Globalization.Invariant", true); // enough to say so
        return false;
    }

    public static string? MissingLibraries()
    {
        if (!OperatingSystem.IsLinux()) return null;
        Library[] needed = [Unicode, Ciphers, .. Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") is null or "" ? X11 : Wayland];
        var missing = needed.Where(library => !library.IsThere).ToList();
        if (missing.Count == 0) return null;
        return $"This system lacks libraries that Pembra needs: {string.Join(", ", missing.Select(library => library.Name))}.\n"
            + $"On Debian or Ubuntu: sudo apt-get update && sudo apt-get install {string.Join(' ', missing.Select(library => library.Package))}";
    }

    public static string? MissingContent()
    {
        if (File.Exists(Folders.Icon) && (Deployment.Current.GameServer != "" || File.Exists(Path.Join(Folders.Baked, GameTables.VersionFile))))
            return null;
        string advice = Folders.Project is null ? "unpack the whole game, not the program alone" : "\"dotnet build\" bakes it";
        return $"The game's content is missing from {Folders.Baked}: {advice}.";
    }

    /// <returns>The program's exit code.</returns>
    public static int Refuse(string why)
    {
        Console.Error.WriteLine(why);
        if (Folders.Project is null) Window.Alert("Pembra can't start", why); // whoever clicked on an icon sees no terminal
        return 1;
    }

    /// <summary>A packed game has no console on Windows; started from one, it writes there.</summary>
    public static void JoinTerminal()
    {
        const int ofParent = -1;
        if (OperatingSystem.IsWindows() && Folders.Project is null) AttachConsole(ofParent);
    }

    [DllImport("kernel32")]
    static extern int AttachConsole(int process);
}
