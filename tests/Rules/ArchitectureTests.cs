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
            .Descendants("ProjectReference").Select(reference => Path.GetFileNameWithoutExtension(reference.Attribute("Include")!.Value));
        Assert.Equal(expected, references.Order());
    }
}
