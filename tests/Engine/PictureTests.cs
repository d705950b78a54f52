/*
 * Renders small scenes and checks the finished picture by its pixels. A test opens a scene from
 * markup, steps the world so that it is laid out and moved on, and then takes a snapshot, which it
 * disposes of. Known spots go through AssertNear; smooth edges are proved by finding half-tones
 * between black and white.
 */
using SkiaSharp;
using Stage.Screen;

namespace Pembra.Tests;

public class PictureTests : EngineTest
{
    [Fact]
    public void The_picture_follows_order_masks_groups_and_the_camera()
    {
        // Near lies at z 1 and covers Far at z 2 although it is written first: 30 from their
        // middle Near (half 20) has ended and Far (half 40) shows. Red at half strength over
        // 000080 gives 800040. The diamond reaches 141 along the axes, so x 120 is inside and 150
        // outside; the band in it is turned back to level and ends 20 above the middle, which
        // leaves out y 30.
        Open("""
            <Object name="World">
              <Camera name="Camera" HalfHeight="568" ClearColor="#000080" />
              <SpriteRenderer name="Near" Sprite="white" at="0,400,1" Size="40,40" color="#00FF00" />
              <SpriteRenderer name="Far" Sprite="white" at="0,400,2" Size="80,80" color="#FF0000" />
              <Canvas name="Canvas">
                <Box name="Lifted" at="-200,200" size="50,50" color="#FFFF00"><Canvas Order="1" /></Box>
                <Box name="Cover" at="-200,200" size="100,100" color="#FF0000" Grey="true" />
                <Box name="Faded" at="200,200" size="100,100" color="#FF0000"><CanvasGroup Alpha="0.5" /></Box>
                <Mask name="Diamond" size="200,200" turn="45">
                  <Mask name="Band" size="400,40" turn="-45"><Box name="Paint" size="600,600" /></Mask>
                </Mask>
                <Box name="Pie" at="-200,-200" size="100,100" Kind="Filled" FillFrom="Clockwise" FillAmount="0.25" />
                <Text name="Bar" at="200,-200" text="■" FontSize="80" color="#00FFFF" />
                <ParticleEmitter name="Spark" Sprite="white" at="0,-400" Burst="1" Life="2" Size="20" Direction="1,0" Speed="100" Fade="1" />
              </Canvas>
            </Object>
            """);
        Step(10);
        (int X, int Y, string Color)[] expected =
        [
            (0, 400, "00ff00"), (30, 400, "ff0000"), (60, 400, "000080"),
            (-200, 200, "ffff00"), (-240, 200, "4f4663"), (200, 200, "800040"),
            (120, 0, "ffffff"), (150, 0, "000080"), (0, 30, "000080"),
            (-180, -180, "ffffff"), (-220, -180, "000080"), (200, -200, "00ffff"),
            (100, -400, "ffffff"), (0, -400, "000080"),
        ];
        using var picture = Snapshot.Take();
        // The scene counts from the middle with y upwards, the picture from its top left corner:
        // (-200, 200) is pixel (120, 368).
        Assert.All(expected, spot => AssertNear(SKColor.Parse(spot.Color), picture.GetPixel(320 + spot.X, 568 - spot.Y)));
    }

    [Fact]
    public void A_model_stands_in_its_place_with_smooth_edges_and_fades_as_one_piece()
    {
        Open("""
            <Canvas>
              <Box name="Wall" size="640,1136" />
              <Model name="Whole" Figure="Monsters/Figures/M100013" at="-160,0" scale="100" Brightness="0" Outline="false" />
              <Model name="Faded" Figure="Monsters/Figures/M100013" at="160,0" scale="100" Color="black/0.5" Outline="false" />
            </Canvas>
            """);
        Step(1);
        using var picture = Snapshot.Take();
        // Row 500 is 68 above the place of the figures, row 600 is 32 below it, where the bare
        // wall shows. Parts faded one by one would be darker than grey where they overlap.
        AssertNear(SKColors.Black, picture.GetPixel(160, 500));
        AssertNear(SKColors.Gray, picture.GetPixel(480, 500));
        AssertNear(SKColors.White, picture.GetPixel(160, 600));
        Assert.Contains(Enumerable.Range(300, 300).SelectMany(y => Enumerable.Range(0, 320).Select(x => picture.GetPixel(x, y))),
            pixel => pixel.Red is > 50 and < 200);
    }

    [Fact]
    public void A_turned_picture_has_smooth_edges()
    {
        Open("""<Canvas><Box name="Tilted" size="200,200" turn="10" /></Canvas>""");
        Step(1);
        using var picture = Snapshot.Take();
        // Turned by 10 degrees, the side crosses column 421 (x 101) slowly, over five or six rows,
        // so a smoothed edge leaves a half-tone there.
        Assert.Contains(Enumerable.Range(520, 100).Select(y => picture.GetPixel(421, y)), pixel => pixel.Red is > 50 and < 200);
    }

    [Fact]
    public void A_turned_picture_twice_as_fine_as_the_screen_shows_no_teeth()
    {
        // Black and white lines, two of them to a pixel of the screen, make grey.
        using var stripes = new SKBitmap(new SKImageInfo(400, 400));
        for (int y = 0; y < 400; y++)
            for (int x = 0; x < 400; x++) stripes.SetPixel(x, y, x % 2 == 0 ? SKColors.White : SKColors.Black);
        Open("""<Canvas><Image name="Tilted" size="200,200" turn="5" /></Canvas>""");
        World.Find("Tilted")!.Get<Image>()!.Sprite = new(Texture.FromBytes(stripes.Encode(SKEncodedImageFormat.Png, 100).ToArray())!);
        Step(1);
        using var picture = Snapshot.Take();
        // A pixel that blends both lines comes near 127; one that picks a single line would be
        // near 0 or 255.
        Assert.All(Enumerable.Range(280, 80), x => Assert.InRange(picture.GetPixel(x, 568).Red, 90, 165));
    }

    /// <summary>
    /// The differences are added up, so 6 is the limit for the three channels together; alpha is
    /// not compared.
    /// </summary>
    static void AssertNear(SKColor expected, SKColor found) => Assert.True(
        Math.Abs(expected.Red - found.Red) + Math.Abs(expected.Green - found.Green) + Math.Abs(expected.Blue - found.Blue) <= 6, $"found {found}");
}
