/*
 * Writes sprite descriptions into a bakery, bakes them to atlases or pictures, and checks either
 * the complaint or the baked result. Results are read in two ways: through AssetSource, as sprites
 * with their frames and textures, and straight from the sheet's pixels. Each test gets its own
 * bakery, so a second run within a test finds what the first one left and nothing else.
 */
using Pembra.Content;
using SkiaSharp;

namespace Pembra.Tests;

public sealed class SkinTests : IDisposable
{
    readonly Bakery bakery = new();

    public void Dispose() => bakery.Dispose();

    /// <summary>
    /// Each source has its mistake on its second line, because the test expects (2) for them all.
    /// The one complaint has to hold the given words, but its full wording is left open.
    /// </summary>
    [Theory]
    [InlineData("# no heading\nstray 20 : box sun", "no atlas holds \"stray\"")]
    [InlineData("atlas A\nhuge 3000x8 : box sun", "no atlas holds \"huge\"")]
    [InlineData("atlas A\nx 20 : buton sun", "no painter \"buton\"; nearest \"button\"")]
    [InlineData("atlas A\nx 20 : box bery", "no colour \"bery\"; nearest \"berry\"")]
    [InlineData("atlas A\nx 20 : box sun conrer=3", "nearest \"corner\"")]
    [InlineData("atlas A\nx 20 : icon crosed-swords", "nearest \"crossed-swords\"")]
    [InlineData("atlas A\nx 20 : use x", "part of itself")]
    [InlineData("atlas A\nx 20 border=10 : box sun", "between its borders")]
    [InlineData("atlas A\nx{1|2} 20 : box {sun|sky|leaf}", "expected 2 choices")]
    [InlineData("atlas A\nx{|} 20 : box sun", "drawn already")]
    [InlineData("atlas A\nx 80x20 : words Oops sun at=0,10", "letters of \"x\" are cut off")]
    public void A_wrong_sprite_is_refused_with_file_and_line(string source, string complaint)
    {
        bakery.Write("skin/new.txt", source);
        bakery.Run(new AtlasBaker());
        Assert.StartsWith("content/skin/new.txt(2): ", Assert.Single(bakery.Problems));
        Assert.Contains(complaint, bakery.Problems[0]);
    }

    [Fact]
    public void The_game_reads_a_baked_atlas_and_no_sprite_bleeds_into_another()
    {
        // The braces make two sprites, red and blue, and $ puts the sprite's own name into the
        // part it uses: red draws paint-red, which is #FF0000.
        bakery.Write("skin/new.txt", "atlas A\n{red|blue} 20x10 border=4,2 : use paint-$\nparts\npaint-{red|blue} 8 : box {#FF0000|#0000FF}");
        bakery.Run(new AtlasBaker());

        var red = AssetSource.FromFolders(bakery.PathOf("baked/builtin")).Load<Atlas>("Textures/Atlas/A")!.Sprites[0];
        Assert.Equal(("red", new Vector2(20, 10), new Vector4(8, 4, 8, 4)), (red.Name, red.Size, red.Border));
        using var sheet = SKBitmap.Decode(bakery.PathOf("baked/builtin/Textures/Atlas/A@2x.png"));
        // Looks two pixels outside the frame, past its right edge and above its top. The colour
        // must reach that far, or smooth scaling would mix in a neighbour.
        Assert.Equal(SKColors.Red, sheet.GetPixel((int)red.Frame.Max.X + 2, (int)red.Frame.Min.Y - 2));
    }

    [Fact]
    public void A_large_sprite_lies_apart_and_a_huge_one_is_read_from_its_half()
    {
        bakery.Write("skin/new.txt", "atlas A\ndot 20 : box sun\nbanner 400x100 : box sun\nwall 700 : box sun");
        bakery.Run(new AtlasBaker());

        var textures = AssetSource.FromFolders(bakery.PathOf("baked/builtin")).Load<Atlas>("Textures/Atlas/A")!.Sprites.Select(sprite => sprite.Texture);
        // The dot stays on sheet A, while the banner and the wall get textures of their own; the
        // wall alone also has a half.
        Assert.Equal([("A", false), ("banner", false), ("wall", true)], textures.Select(texture => (texture.Name, texture.HasHalf)));
        using SKBitmap half = textures.Last().Decode(halvings: 1)!, quarter = textures.Last().Decode(halvings: 2)!;
        // A wall of 700 is 1400 pixels wide at double size, so one halving gives 700 and two give
        // 350.
        Assert.Equal((700, 350), (half.Width, quarter.Width));
    }

    [Fact]
    public void A_picture_is_baked_again_when_a_part_of_it_changes()
    {
        bakery.Write("scenery/views.txt", "folder Views\nhill 20 : use grassy\nsea 20 : box sky");
        bakery.Write("skin/parts.txt", "parts\ngrassy 20 : box leaf");
        bakery.Run(new PictureBaker());
        bakery.Write("skin/parts.txt", "parts\ngrassy 20 : box anima");
        // The changed part lies in another file than the pictures. The hill uses it and is baked
        // again; the sea does not, so the count is 1.
        Assert.Equal(1, bakery.Run(new PictureBaker()).Baked);
    }
}
