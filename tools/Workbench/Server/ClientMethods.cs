using System.Text.RegularExpressions;
using Pembra.Server;

namespace Pembra.Bench;

public enum MethodState
{
    Served,

    /// <summary>No screen sends it, and the server refuses it.</summary>
    Unused,

    /// <summary>A screen sends it, and the server refuses it: a mistake.</summary>
    Unserved,

    /// <summary>The server answers it, and no screen sends it: a door that nobody needs.</summary>
    Unsent,
}

/// <summary>Holds the client's method table against the client's code and the server's methods.</summary>
public static class ClientMethods
{
    sealed record Source(string Name, string Code, HashSet<string> Words);

    /// <summary>By wire name.</summary>
    public static SortedDictionary<string, MethodState> States()
    {
        var sources = Read("src/Client", "*.cs");
        var mentions = sources.Concat(Read("content/templates", "*.xml")).ToList();
        var states = new SortedDictionary<string, MethodState>(StringComparer.Ordinal);
        foreach (var area in typeof(Rpc.Methods).GetNestedTypes())
            foreach (var constant in area.GetFields().Where(field => field.Name.EndsWith("_MethodName")))
            {
                string name = (string)constant.GetRawConstantValue()!;
                bool isSent = sources.Exists(source => Names(source, area.Name, constant.Name) && IsInUse(source, mentions));
                if (ServerMethod.All.ContainsKey(name)) states[name] = isSent ? MethodState.Served : MethodState.Unsent;
                else states[name] = isSent ? MethodState.Unserved : MethodState.Unused;
            }
        return states;
    }

    // Several areas have constants of the same name.
    static bool Names(Source source, string area, string constant) => source.Words.Contains(constant)
        && (source.Code.Contains($"{area}.{constant}") || source.Code.Contains($"using static Pembra.Rpc.Methods.{area};"));

    // A class that only its own files and its own template name is on no screen.
    static bool IsInUse(Source source, List<Source> mentions) =>
        Regex.Matches(source.Code, @"\b(?:class|record) (\w+)").Select(match => match.Groups[1].Value)
            .Any(type => mentions.Exists(other => other != source && other.Name != type && other.Words.Contains(type)));

    static List<Source> Read(string folder, string pattern) =>
    [
        .. from file in Directory.EnumerateFiles(Path.Join(Folders.Project, folder), pattern, SearchOption.AllDirectories)
           let code = Regex.Replace(File.ReadAllText(file), "//.*", "")
           select new Source(Path.GetFileName(file).Split('.')[0], code, [.. Regex.Matches(code, @"\w+").Select(word => word.Value)]),
    ];
}
