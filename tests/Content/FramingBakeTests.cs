/*
 * Bakes two added battles along with the real content and expects the checker to refuse one of
 * them.
 */
using Pembra.Content;

namespace Pembra.Tests;

public sealed class FramingBakeTests
{
    [Fact]
    public void A_boss_that_could_never_stand_whole_is_refused()
    {
        using var bakery = new Bakery();
        foreach (string kind in new[] { "tables", "texts", "dramas" }) bakery.CopyFrom(Path.Join(Folders.Content, kind), $"content/{kind}");
        bakery.CopyFrom(Path.Join(Folders.BuiltIn, "Monsters/Figures"), "baked/figures");
        bakery.Write("tables/mainBattles.x.csv", "descId,msts,boss\n8,\"[13,1,1]\",\"1,3\"\n9,\"[13,1,1]\",\"1,9\"");
        bakery.Run(new FramingChecker());
        Assert.StartsWith("content/tables/mainBattles.x.csv(3): 9: monster 13 stands whole", Assert.Single(bakery.Problems));
    }
}
