/*
 * Feeds small recipe files to the monster baker inside a bakery of its own. Wrong recipes go no
 * further than the listing of jobs, whose complaint is compared with its place; a right one is
 * baked in full and read back as figure and textures. The constructor lays down the table row and
 * the names that the recipes lean on.
 */
using Pembra.Content;

namespace Pembra.Tests;

public sealed class MonsterBakeTests : IDisposable
{
    const string Blob = """
        monster blob 1
        dyes #ff0000 #ffffff #00ff00 #0000ff
        bone body 0 0 0
        shell .2
        ball body 0 .6 0 .6 #coat
        eyes body .2 .7 0 .1 .1

        """;

    readonly Bakery bakery = new();

    public MonsterBakeTests()
    {
        bakery.Write("tables/monster.csv", "descId,attr,rarity,p\n1,1,1,1\n");
        // Id 3 is left without a name on purpose: the "nobody" recipe needs that.
        bakery.Write("texts/en_US/MonsterName.txt", "1 = Blob\n2 = Big Blob\n");
    }

    public void Dispose() => bakery.Dispose();

    [Theory]
    [InlineData("ball bodi 0 1 0 .2", "(7): no bone \"bodi\"; nearest \"body\"")]
    [InlineData("bal body 0 1 0 .2", "(7): no word \"bal\"; nearest \"ball\"")]
    [InlineData("ball body 0 1 0", "(7): \"ball\" needs more than 4 values")]
    [InlineData("ball body 0 1 0 .2 #cote", "(7): no dye \"cote\"; nearest \"coat\"")]
    [InlineData("monster nobody 3 like=blob", "(7): nobody has no name")]
    [InlineData("monster twin 1 like=blob", "(7): id 1 belongs to blob already")]
    [InlineData("monster big 2 like=big", "(7): big is like itself")]
    [InlineData("monster big 2 like=blob wear=hat", "(7): no piece \"hat\"")]
    public void A_wrong_line_is_refused_with_its_place(string line, string expected)
    {
        bakery.Write("monsters/test.recipes", Blob + line);
        var shop = new Workshop(bakery.PathOf("content"), bakery.PathOf("baked"));
        // ToList walks the whole listing, which is where the complaints arise; no job is run.
        _ = new MonsterBaker().Jobs(shop).ToList();
        Assert.StartsWith("content/monsters/test.recipes" + expected, Assert.Single(shop.Problems.Lines));
    }

    [Fact]
    public void A_recipe_gives_a_figure_and_pictures_and_is_not_baked_again_for_a_newcomer()
    {
        bakery.Write("monsters/test.recipes", Blob);
        bakery.Run(new MonsterBaker());
        bakery.Write("monsters/test.recipes", Blob + "monster big 2 like=blob tall=1.5");
        // Blob was baked by the first run, so the 1 counted here is big, although adding it
        // changed the file that holds both.
        Assert.Equal(1, bakery.Run(new MonsterBaker()).Baked);
        Assert.Empty(bakery.Problems);

        var baked = AssetSource.FromFolders(bakery.PathOf("baked/builtin"));
        var skin = Surface.Unpack(baked.Load<Figure>("Monsters/Figures/M100001")!.CoarseSkin);
        // The ball has its centre at 0, 0.6, 0 and a radius of 0.6, so the skin's corners must lie
        // that far from it.
        Assert.All(skin.Corners, corner => Assert.Equal(0.6f, Vector3.Distance(corner.Position, new(0, 0.6f, 0)), 0.01f));
        foreach (string style in new[] { "Icons", "Android", "SD", "Team", "HD", "Drama" })
            Assert.NotNull(baked.Load<Texture>($"Cards/{style}/100001"));
    }
}
