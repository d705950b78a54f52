using System.Globalization;
using System.Runtime.InteropServices;
using System.Text;

namespace Stage;

/// <summary>What the machine says about itself, and what it does for the game.</summary>
public static class Platform
{
    /// <summary>The user's language and country, such as "en_US". The host may know better and set it.</summary>
    public static string Locale { get; set; } = CultureInfo.InstalledUICulture.Name.Replace('-', '_');

    public static TimeZoneInfo Zone { get; set; } = TimeZoneInfo.Local;

    /// <summary>Hands an address to the browser or the mail program. Only a host with a window sets it.</summary>
    public static Action<Uri> OpenLink { get; set; } = _ => { };

    /// <summary>None on a desktop that shows no notices, and without a window.</summary>
    public static INotifier? Notifier { get; set; }

    /// <summary>Keeps the screen from going dark while the player only watches.</summary>
    public static Action<bool> KeepScreenAwake { get; set; } = _ => { };

    /// <summary>What the screen draws with; the host that opens one names it.</summary>
    public static string GraphicsDevice { get; set; } = "none";

    public static string DeviceModel => $"Desktop {RuntimeInformation.OSArchitecture}";

    public static string OperatingSystem => RuntimeInformation.OSDescription;

    /// <summary>A random name for this installation. It has a file of its own, so it outlasts an emptied store.</summary>
    public static string DeviceId
    {
        get
        {
            string path = Path.Join(Folders.Persistent, "device-id");
            if (File.Exists(path))
            {
                if (Guid.TryParseExact(File.ReadAllText(path), "N", out var known)) return known.ToString("N");
                Log.Warning($"{path} is damaged: the device takes a new name");
            }
            string id = Guid.NewGuid().ToString("N");
            SafeFiles.Write(path, Encoding.ASCII.GetBytes(id));
            return id;
        }
    }

    /// <summary>Bytes left on the disk of the player's folder.</summary>
    public static Func<long> FreeSpace { get; set; } = () => new DriveInfo(Folders.Persistent).AvailableFreeSpace;

    /// <summary>So little is left that this is the likely reason when something fails.</summary>
    public static bool IsDiskFull => Directory.Exists(Folders.Persistent) && FreeSpace() < 8 << 20;
}
