/*
 * Runs the template baker and the code path check over one written C# source, and expects a
 * complaint for a path that has no template.
 */
using Pembra.Content;

namespace Pembra.Tests;

public class CodePathTests
{
    [Fact]
    public void A_misspelt_template_in_the_code_is_named_with_its_line()
    {
        using var bakery = new Bakery();
        bakery.Write("templates/UI/Garden/Pot.xml", "<Object />");
        // The first line must stay silent: a path with a variable in it, one that is added to and
        // one in a comment are passed over.
        bakery.Write("../src/Client/Scripts/GardenScreen.cs", """
            Create("UI/Garden/Pot"); Create($"UI/Garden/{name}"); Create("UI/Garden/Pot" + size); // "UI/Garden/Old"
            Create("UI/Garden/Pto");
            [EnumMember(Value = "Garden/GardenScreen")] Garden = 1,
            [EnumMember(Value = "Garden/ShedScreen")] Shed = 2,
            """);
        bakery.Run([new TemplateBaker(), new CodePathCheck()]);
        Assert.Collection(bakery.Problems,
            problem => Assert.EndsWith("GardenScreen.cs(2): no template \"UI/Garden/Pto\"; nearest \"UI/Garden/Pot\"", problem),
            problem => Assert.Contains("GardenScreen.cs(3): no template \"UI/Garden/GardenScreen\"", problem));
    }
}
