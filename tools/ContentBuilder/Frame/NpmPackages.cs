using System.ComponentModel;
using System.Diagnostics;
using System.Text.Json.Nodes;

namespace Pembra.Content;

/// <summary>The fonts and icon silhouettes, which come as npm packages.</summary>
public static class NpmPackages
{
    const string FolderName = "node_modules";

    static readonly string Folder = Path.Join(Folders.Content, FolderName);

    public static string PathOf(string file) => Path.Join(Folder, file);

    /// <summary>Fetches them when the list names others than are there, and reports why when that fails. Those are kept until then.</summary>
    public static bool AreThere(Workshop shop)
    {
        string list = shop.Source("package-lock.json");
        if (HoldsAll(list)) return true;

        using var turn = Bake.WaitForTurn(shop.Baked);
        if (HoldsAll(list)) return true; // another start has fetched them

        using var step = new SlowStep("Fetching fonts and icons with npm");
        string next = Folder + ".next", arrived = Path.Join(next, FolderName);
        if (Directory.Exists(next)) Directory.Delete(next, recursive: true);
        Directory.CreateDirectory(next);
        foreach (string source in (string[])[list, shop.Source("package.json")]) File.Copy(source, Path.Join(next, Path.GetFileName(source)));
        if (Fetch(next) is { } mistake)
        {
            shop.Problems.Add(new(list), mistake);
            return false;
        }
        if (Directory.Exists(Folder)) Directory.Move(Folder, Path.Join(next, "before"));
        Directory.Move(arrived, Folder);
        Directory.Delete(next, recursive: true);
        return true;
    }

    /// <summary>Compares what is in the lists: a clone, a copy or another branch gives files new dates.</summary>
    static bool HoldsAll(string list)
    {
        string installed = PathOf(".package-lock.json");
        return File.Exists(installed) && Named(list).IsSubsetOf(Named(installed));
    }

    static HashSet<string> Named(string list) =>
    [
        .. JsonNode.Parse(File.ReadAllText(list))!["packages"]!.AsObject()
            .Where(package => package.Key != "") // the content itself
            .Select(package => $"{package.Key} {package.Value!["version"]} {package.Value["integrity"]}"),
    ];

    /// <summary>Runs npm in a folder, and tells what went wrong.</summary>
    static string? Fetch(string folder)
    {
        const string fetch = "ci --no-audit --no-fund --loglevel=error";
        var how = OperatingSystem.IsWindows() ? new ProcessStartInfo("cmd", $"/c npm {fetch}") : new("npm", fetch); // there it is a script
        how.WorkingDirectory = folder;
        how.RedirectStandardError = true;
        try
        {
            using var npm = Process.Start(how)!;
            string said = npm.StandardError.ReadToEnd();
            npm.WaitForExit();
            return npm.ExitCode == 0
                ? null : $"npm could not fetch the fonts and icons. Is it installed, and the network there? It said:\n{said.Trim()}";
        }
        catch (Win32Exception)
        {
            return "the fonts and icons are fetched with npm, which is not installed; it comes with Node.js";
        }
    }
}
