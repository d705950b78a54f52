using System.ComponentModel;
using System.Diagnostics;

namespace Pembra.Content;

/// <summary>The fonts and icon silhouettes, which come as npm packages.</summary>
public static class NpmPackages
{
    public static string PathOf(string file) => Path.Join(Folders.Content, "node_modules", file);

    /// <summary>Fetches them when the list has changed, and reports why when that fails.</summary>
    public static bool AreThere(Workshop shop)
    {
        string list = shop.Source("package-lock.json");
        if (File.GetLastWriteTimeUtc(PathOf(".package-lock.json")) >= File.GetLastWriteTimeUtc(list)) return true;

        using var step = new SlowStep("Fetching fonts and icons with npm");
        const string fetch = "ci --no-audit --no-fund --loglevel=error";
        var how = OperatingSystem.IsWindows() ? new ProcessStartInfo("cmd", $"/c npm {fetch}") : new("npm", fetch); // there it is a script
        (how.WorkingDirectory, how.RedirectStandardError) = (Folders.Content, true);
        try
        {
            using var npm = Process.Start(how)!;
            string said = npm.StandardError.ReadToEnd();
            npm.WaitForExit();
            if (npm.ExitCode == 0) return true;
            shop.Problems.Add(new(list), $"npm could not fetch the fonts and icons. Is it installed, and the network there? It said:\n{said.Trim()}");
        }
        catch (Win32Exception)
        {
            shop.Problems.Add(new(list), "the fonts and icons are fetched with npm, which is not installed; it comes with Node.js");
        }
        return false;
    }
}
