/*
 * Moves a pager by swipe, button and autoplay, and gives it time to settle before Shows compares
 * the result. Pager builds it from markup with numbered sample rows, so the data of the front cell
 * names the page.
 */
namespace Pembra.Tests;

public class PagerTests : InterfaceTest
{
    static SnapScroll Pager(int pages, string more = "")
    {
        var pager = Show<SnapScroll>($"""
            <SnapScroll style="pager" arrows="true" size="600,300" ItemRenderPrefab="Workbench/Gallery/Page" {more}>
              <SampleRows Count="{pages}" />
            </SnapScroll>
            """);
        Pass(Frame);
        return pager;
    }

    /// <summary>
    /// A page counts as shown only if its cell is active and centred and the bullet of the same
    /// index is lit.
    /// </summary>
    static void Shows(int page, SnapScroll pager)
    {
        var front = pager.GetFrontItemRender();
        Assert.Equal($"No. {page}", front.data);
        Assert.True(front.Node.IsActive);
        Assert.Equal(0, front.Node.WorldRect.Center.X, 0.2f);
        Assert.Equal(page, pager.Pagination!.Members.FindIndex(bullet => bullet.IsOn));
    }

    /// <summary>
    /// The pager is 600 wide, so a swipe of 320 passes the middle, while 120 turns the page by
    /// speed alone: in 20 frames it does, in 40 it does not.
    /// </summary>
    [Theory]
    [InlineData(2, -120, 20, 3)]    // fast, though short of the middle
    [InlineData(2, 120, 20, 1)]
    [InlineData(2, -120, 40, 2)]    // slow: the nearer page
    [InlineData(2, -320, 40, 3)]
    [InlineData(2, -80, 2, 2)]      // too short, however fast
    [InlineData(4, -400, 4, 4)]     // nothing lies beyond the ends
    [InlineData(0, 400, 4, 0)]
    public void A_swipe_ends_on_a_page(int start, float by, int frames, int end)
    {
        var pager = Pager(5, $"""moveToScreenAfterStartup="{start}" """);
        Shows(start, pager);
        Swipe(default, new(by, 0), frames);
        Pass(2);
        Shows(end, pager);
    }

    [Fact]
    public void Buttons_turn_pages_as_far_as_there_are_any()
    {
        var pager = Pager(3);
        Assert.False(pager.PrevButton!.Interactable);
        // The third tap falls on the last page and must change nothing.
        for (int taps = 0; taps < 3; taps++, Pass(2)) Tap(pager.NextButton!);
        Shows(2, pager);
        Assert.False(pager.NextButton!.Interactable);
        Tap(pager.PrevButton);
        Pass(2);
        Shows(1, pager);
    }

    [Fact]
    public void Autoplay_goes_round_on_the_same_front_cell()
    {
        var pager = Pager(3, """AutoPlay="true" """);
        var front = pager.GetFrontItemRender();
        // After the last page comes 0 again, and one cell carries the data of the pages in turn.
        foreach (int page in (int[])[1, 2, 0])
        {
            Pass(3.1f);
            Shows(page, pager);
            Assert.Same(front, pager.GetFrontItemRender());
        }
    }
}
