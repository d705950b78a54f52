/*
 * Checks where rectangles end up and which graphic a touch meets, using small templates opened on
 * a canvas. Positions are measured from the middle of the screen with y upwards. The expected
 * numbers follow from a design size of 640 by 1136, which puts the edges at 320 and 568 on either
 * side. Rows are laid out during a step, whereas anchored rectangles can be read straight after
 * opening or resizing.
 */
namespace Pembra.Tests;

public class LayoutTests : EngineTest
{
    /// <summary>
    /// An anchor serves as pivot too unless one is given: at top-left, 568 - 10 - 40 puts the lower
    /// edge at 518. Insets go left, top, right, bottom, so 10,20,30,40 leaves 640 - 40 by 1136 -
    /// 60.
    /// </summary>
    [Theory]
    [InlineData("""size="100,40" """, -50, -20, 100, 40)]
    [InlineData("""size="100,40" anchor="top-left" at="10,-10" """, -310, 518, 100, 40)]
    [InlineData("""size="100,40" anchor="bottom" pivot="center" """, -50, -588, 100, 40)]
    [InlineData("""anchor="fill" inset="10,20,30,40" """, -310, -528, 600, 1076)]
    [InlineData("""size="999,80" anchor="fill-top" inset="20,0" at="0,-8" """, -300, 480, 600, 80)]
    [InlineData("""anchor="0.5,0,1,0.25" """, 0, -568, 320, 284)]
    [InlineData("""size="100,40" anchor="right" scale="2" """, 120, -40, 200, 80)]
    [InlineData("""size="100,40" turn="90" """, -20, -50, 40, 100)]
    public void A_rectangle_stands_where_its_template_says(string placement, float x, float y, float width, float height)
    {
        var rect = Open($"""<Canvas><Object name="It" {placement}/></Canvas>""").Find("It")!.WorldRect;
        // Rounded because turning leaves tiny remainders in the numbers.
        Assert.Equal(new Rect(x, y, width, height), new Rect(Vector2.Round(rect.Min), Vector2.Round(rect.Size)));
    }

    [Fact]
    public void Children_follow_a_growing_parent_and_keep_their_place_under_a_new_one()
    {
        var root = Open("""
            <Canvas>
              <Object name="Panel" size="200,100" anchor="top-left"><Object name="Corner" size="10" anchor="bottom-right" /></Object>
              <Object name="Other" size="50" at="30,40" scale="2" turn="90" />
            </Canvas>
            """);
        var corner = root.Find("Corner")!;
        Assert.Equal(new Vector3(-120, 468, 0), corner.Position);
        // The panel hangs from its top edge at 568, so it grows downwards and its lower corner
        // moves from 468 to 268.
        root.Find("Panel")!.Height = 300;
        Assert.Equal(new Vector3(-120, 268, 0), corner.Position);

        // The new parent doubles and turns its children; place and size in the world must come out
        // unchanged all the same.
        corner.SetParent(root.Find("Other"), keepWorldPlace: true);
        Assert.Equal(new Vector3(-120, 268, 0), Vector3.Round(corner.Position));
        Assert.Equal(new Vector2(10), Vector2.Round(corner.WorldRect.Size));
    }

    [Fact]
    public void A_row_closes_up_when_a_child_is_hidden()
    {
        var row = Open("""<Row gap="10" grow="width"><Object name="A" size="20" /><Object name="B" size="40" /><Object name="C" size="20" /></Row>""");
        Step();
        // The row is 20 + 40 + 20 and two gaps of 10, so 100 wide and centred: it begins at -50,
        // and the middles lie at -40, 0 and 40.
        Assert.Equal([-40, 0, 40], row.Children.Select(child => child.LocalX));
        row.Find("B")!.SetActive(false);
        Step();
        // A hidden child gives up its gap as well: 20 + 10 + 20 = 50.
        Assert.Equal((50, -15, 15), (row.Width, row.Find("A")!.LocalX, row.Find("C")!.LocalX));
    }

    /// <summary>
    /// The turned diamond reaches about 71 from its middle at 0,200 along the axes. So 0,260 hits
    /// it, while 45,245 would lie within the unturned square but misses. Hidden comes last and
    /// fills the screen, yet is passed over as inactive.
    /// </summary>
    [Theory]
    [InlineData(0, 0, "Front")]          // the later sibling
    [InlineData(0, 70, "Invisible")]     // opacity has no say
    [InlineData(0, -70, "Back")]         // through a group that takes no hits
    [InlineData(200, 0, "Inside")]
    [InlineData(200, 60, "Back")]        // cut off by the mask
    [InlineData(-200, 0, "Raised")]      // a nested canvas above its later sibling
    [InlineData(0, 260, "Diamond")]
    [InlineData(45, 245, "Back")]        // the corner that turning took away
    public void The_front_most_graphic_takes_the_touch(float x, float y, string expected)
    {
        Open("""
            <Canvas>
              <Box name="Back" anchor="fill" />
              <Box name="Front" size="100" />
              <Box name="Invisible" size="20" at="0,70" alpha="0" />
              <CanvasGroup name="Ghost" takesHits="false"><Box name="Ignored" size="20" at="0,-70" /></CanvasGroup>
              <Mask name="Window" size="100" at="200,0"><Box name="Inside" size="200" /></Mask>
              <Box name="Raised" size="50" at="-200,0"><Canvas order="1" /></Box>
              <Box name="Later" size="50" at="-200,0" />
              <Box name="Diamond" size="100" at="0,200" turn="45" />
              <Box name="Hidden" anchor="fill" active="false" />
            </Canvas>
            """);
        Assert.Equal(expected, Canvas.HitTest(new Vector2(x, y))?.Node.Name);
    }
}
