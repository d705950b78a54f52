using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Pembra.Tests;

public class ArchitectureTests
{
    [Theory]
    [InlineData("Stage")]
    [InlineData("Stage.Screen", "Stage")]
    [InlineData("Client", "Stage")]
    [InlineData("LocalServer", "Client")]
    [InlineData("Desktop", "LocalServer", "Stage.Screen")]
    public void References_go_one_way(string project, params string[] expected)
    {
        var references = XDocument.Load(Path.Join(Folders.Project, "src", project, project + ".csproj"))
            .Descendants("ProjectReference").Where(reference => reference.Attribute("ReferenceOutputAssembly") is null)
            .Select(reference => Path.GetFileNameWithoutExtension(reference.Attribute("Include")!.Value));
        Assert.Equal(expected, references.Order());
    }

    [Fact]
    public void Calls_are_named_by_their_constants()
    {
        var names = typeof(Rpc.Methods).GetNestedTypes().SelectMany(area => area.GetFields())
            .Where(field => field.Name.EndsWith("_MethodName")).Select(field => Regex.Escape($"{field.GetRawConstantValue()}"));
        Assert.Empty(LinesOf("Client", $"\"({string.Join('|', names)})\"").Where(place => !place.StartsWith("Methods.")).ToList());
    }

    [Fact]
    public void Views_leave_calls_to_managers()
    {
        var views = typeof(Game).Assembly.GetTypes()
            .Where(type => type.IsAssignableTo(typeof(BaseView)) || type.IsAssignableTo(typeof(TableViewCell))
                || Regex.IsMatch(type.Name, "(Screen|View|Dialog|Popup|Render|Cell|UI)$"))
            .Select(type => type.Name).ToHashSet();
        Assert.Empty(LinesOf("Client", @"JRPC\.(Call|Request|AddBatchCall)").Where(place => views.Contains(place.Split('.')[0])).ToList());
    }

    [Fact]
    public void Whoever_keeps_taps_away_does_it_by_a_hold_that_ends_with_them()
    {
        var locks = LinesOf("Client", @"LockScreenManager\.Lock\(|ShowLoadingManager\.ShowLoading");
        Assert.Empty(locks.Where(place => !place.StartsWith("TouchHold.")).ToList());
    }

    /// <summary>"File.cs(12)" for each line of code that matches.</summary>
    static IEnumerable<string> LinesOf(string project, string pattern)
    {
        var sought = new Regex(pattern);
        return from file in Directory.EnumerateFiles(Path.Join(Folders.Project, "src", project), "*.cs", SearchOption.AllDirectories)
               from line in File.ReadLines(file).Index()
               where sought.IsMatch(line.Item.Split("//")[0])
               select $"{Path.GetFileName(file)}({line.Index + 1})";
    }
}
