using System.Text.RegularExpressions;

namespace Pembra.Content;

/// <summary>Looks up the templates that the client's code names. A path that is put together at run time is beyond it.</summary>
public sealed class CodePathCheck : Baker
{
    static readonly Regex WholePath = new("""(?<!\$)"((?:UI|Scenes|VFX|BattleScenes|MonsterBuffs)/[\w/]*[A-Za-z0-9])"(?! \+)""");
    static readonly Regex ScreenKey = new("""EnumMember\(Value = "([\w/]+/(\w+))"\)""");

    public override Phase Phase => Phase.Checks;

    public override IEnumerable<Job> Jobs(Workshop shop)
    {
        string code = Path.GetFullPath(shop.Source("../src/Client/Scripts"));
        if (Directory.Exists(code)) yield return new Job("paths", _ => Check(shop, code)) { Files = [shop.BuiltIn, code] };
    }

    static void Check(Workshop shop, string code)
    {
        var assets = AssetSource.FromFolders(shop.BuiltIn);
        string[] files = Workshop.FilesIn(code, "*.cs");
        var classes = files.Select(Path.GetFileNameWithoutExtension).ToHashSet();
        foreach (string file in files)
            foreach (var (index, line) in File.ReadLines(file).Index())
                foreach (string path in PathsIn(line.Split("//")[0], classes).Where(path => !assets.Contains(path)))
                    shop.Problems.Add(new Place(file, index + 1),
                        $"no template \"{path}\"{Spelling.Hint(path, assets.Files.Select(asset => asset.Path))}");
    }

    // The enumerations of screens also keep the numbers of screens that the game doesn't have.
    static IEnumerable<string> PathsIn(string line, HashSet<string?> classes)
    {
        if (ScreenKey.Match(line) is not { Success: true } key) return WholePath.Matches(line).Select(match => match.Groups[1].Value);
        return classes.Contains(key.Groups[2].Value) ? ["UI/" + key.Groups[1].Value] : [];
    }
}
