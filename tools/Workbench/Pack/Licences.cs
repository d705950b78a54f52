using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using Pembra.Content;

namespace Pembra.Bench;

/// <summary>Gathers the licence texts of all that a pack holds, from the very packages it was built from.</summary>
static class Licences
{
    /// <param name="restored">The file in which the build lists its packages.</param>
    /// <param name="sources">Holds, in Licences/, the texts that packages name without bringing them.</param>
    public static void Gather(string restored, string sources, string folder)
    {
        Directory.CreateDirectory(folder);
        File.Copy(Path.Join(Folders.Project, "CREDITS.md"), Path.Join(folder, "Credits.txt"));
        File.Copy(Path.Join(sources, "Licences", "SDL.txt"), Path.Join(folder, "SDL.txt")); // inside a package that names only its own
        foreach (var (font, file) in FontBaker.Licences) File.Copy(file, Path.Join(folder, $"font {font}.txt"));
        foreach (string package in Packages(JsonNode.Parse(File.ReadAllText(restored))!))
            File.WriteAllText(Path.Join(folder, Directory.GetParent(package)!.Name + ".txt"), TextOf(package, sources));
    }

    /// <summary>The folders of the libraries and of the runtime.</summary>
    static IEnumerable<string> Packages(JsonNode restored)
    {
        var libraries = from library in restored["targets"]!.AsObject().Last().Value!.AsObject()
                        where $"{library.Value!["type"]}" == "package" && (library.Value["runtime"] ?? library.Value["native"]) != null
                        select library.Key;
        var runtimes = from download in restored["project"]!["frameworks"]!.AsObject().Single().Value!["downloadDependencies"]!.AsArray()
                       where $"{download!["name"]}".Contains(".App.Runtime.")
                       select $"{download["name"]}/{$"{download["version"]}".Trim('[').Split(',')[0]}";
        return libraries.Concat(runtimes).Select(package => restored["packageFolders"]!.AsObject()
            .Select(store => Path.Join(store.Key, package.ToLowerInvariant())).First(Directory.Exists));
    }

    static string TextOf(string package, string sources)
    {
        var files = Directory.GetFiles(package).Where(file => Regex.IsMatch(Path.GetFileName(file), "(?i)licen[cs]e|notices")).Order().ToList();
        if (files.Count > 0) return string.Join("\n\n", files.Select(File.ReadAllText));

        var about = XDocument.Load(Directory.GetFiles(package, "*.nuspec").Single())
            .Descendants().ToLookup(entry => entry.Name.LocalName, entry => entry.Value);
        string text = Path.Join(sources, "Licences", about["license"].FirstOrDefault() + ".txt");
        if (!File.Exists(text)) throw new IOException($"{about["id"].First()} brings no licence text; put it into {text}.");
        return $"{about["copyright"].FirstOrDefault() ?? $"Copyright (c) {about["authors"].First()}"}\n\n{File.ReadAllText(text)}";
    }
}
