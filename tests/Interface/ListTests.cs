/*
 * Exercises recycling lists, a grid, groups and nested pagers by swiping and tapping at screen
 * positions, then reads back cells, scroll offsets and the Diary. Positions have 0 at the middle
 * of the screen and grow upwards, so a Small list filled from the top has rows 0 to 4 centred at
 * 200, 100, 0, -100 and -200. Dragging up scrolls towards later rows. Listen attaches the notes
 * for taps and holds and lets a frame pass before cells are used.
 */
using Pembra.Bench;

namespace Pembra.Tests;

public class ListTests : InterfaceTest
{
    static BaseList Listen(BaseList list)
    {
        list.ItemClickedEvent += cell => Diary.Add($"tap{cell.idx}");
        list.ItemLongPressedEvent += cell => Diary.Add($"hold{cell.idx}");
        Pass(Frame);
        return list;
    }

    /// <summary>500 high around the middle of the screen, with rows of 100.</summary>
    static BaseList Small(int rows, string more = "", string children = "") => Listen(Show<BaseList>($"""
        <BaseList style="list" anchor="center" size="600,500" CellItemSize="0,100" ItemRenderPrefab="Workbench/Gallery/Row" {more}>
          <SampleRows Count="{rows}" />{children}
        </BaseList>
        """));

    static float Scrolled(BaseList list) => list.tableView!.ContentPosition.Y;

    [Fact]
    public void Ten_thousand_rows_are_flicked_both_ways_on_the_cells_in_sight()
    {
        var list = Listen(Shell.MixedList(10_000));
        var everSeen = new HashSet<ItemRender>();
        // Runs after each frame of a flick: at most one used cell may be out of sight, labels must
        // still match indices after reuse, and the bottom of a cell must meet the top of the next.
        void Check()
        {
            var cells = list.UsedItems();
            everSeen.UnionWith(cells);
            Assert.InRange(cells.Count(cell => !cell.Node.WorldRect.Overlaps(list.Node.WorldRect)), 0, 1);
            Assert.All(cells, cell => Assert.Equal($"No. {cell.idx}", ((SampleCell)cell).Label.text));
            Assert.All(cells.Zip(cells.Skip(1)), pair => Assert.Equal(pair.First.Node.OffsetMin.Y, pair.Second.Node.OffsetMax.Y));
        }
        // The drag is centred on the list and ends without a rest, so the list coasts on. The 150
        // frames are five seconds of that, checked one by one.
        void Flick(float by)
        {
            Swipe(new(0, -by / 2), new(0, by), frames: 4, eachFrame: Check);
            for (int frame = 0; frame < 150; frame++, Check()) Pass(Frame);
        }

        Flick(600);
        Assert.True(Scrolled(list) > 1500);
        Flick(-900);
        Assert.Equal(0, Scrolled(list), 0.1f);

        list.ScrollToItemWithEffect(9_999, false, () => Diary.Add("there"));
        Pass(1.5f);
        Flick(600);
        Assert.Equal(list.Node.WorldRect.Min.Y, list.CellAtIndex(9_999)!.Node.WorldRect.Min.Y, 1f);
        // Ten cells at most have served all the rows that went by, which proves the reuse.
        Assert.InRange(everSeen.Count, 8, 10);
        Saw("there");
    }

    [Fact]
    public void A_tap_selects_a_hold_long_presses_and_a_drag_or_a_button_does_neither()
    {
        var list = Small(20);
        Tap(new(0, 100), hold: 0.4f);
        Tap(new(0, -100), hold: 0.6f);
        Tap(list.CellAtIndex(0)!.Node.Find("TakeBtn")!.Get<Button>()!);
        Swipe(default, new(0, 200), rest: 1);
        Assert.Equal(200, Scrolled(list), 0.5f);
        // After 200 of scrolling, row 2 lies where row 0 was. The tap on the button and the drag
        // must leave no note.
        Tap(new Vector2(0, 200));
        Saw("tap1 hold3 tap2");

        // Swaps the data without moving the list: at 200, index 2 is still the first row and now
        // holds number 100 + 2. ReloadData goes back to the start instead.
        list.SetDataAndScrollToOriginIndex(SampleRows.Numbered(20, first: 100));
        Assert.Equal("No. 102", list.UsedItems()[0].data);
        list.ReloadData();
        Assert.Equal(0, Scrolled(list));
    }

    /// <summary>
    /// A positive trigger watches the upper edge, a negative one the lower. Over-drag is damped, so
    /// a pull of 165 stays below 80 and one of 180 passes it. Eight rows leave 300 to scroll, so of
    /// the pull of -500 only 200 goes past the end.
    /// </summary>
    [Theory]
    [InlineData(80, 165, 8)]        // shows 76.8 of over-drag
    [InlineData(80, 180, 11)]       // shows 82.6
    [InlineData(80, -500, 8)]       // the other edge
    [InlineData(-80, -500, 11)]
    public void A_pull_past_the_trigger_loads_more_rows(float trigger, float pull, int rowsAfter)
    {
        var list = Small(8, $"""LoadingMoreTriggerDelta="{trigger}" """, """<Object name="LoadingMoreTipRectT" style="pull" />""");
        Action<List<object>>? answer = null;
        list.LoadingMoreAction = done => answer = done;

        Swipe(new(0, Math.Sign(pull) * 200), new(0, -pull), rest: 0.5f);
        Assert.Equal(answer != null, list.LoadingMoreTipRectT!.ActiveSelf);
        Assert.Equal(answer == null, list.tableView!.IsEnabled);
        answer?.Invoke(SampleRows.Numbered(3, first: 8));
        Pass(2);

        Assert.Equal(rowsAfter * 100, list.tableView.m_Content!.Height);
        Assert.False(list.LoadingMoreTipRectT.ActiveSelf);
        Assert.InRange(Scrolled(list), -0.1f, rowsAfter * 100 - 499.9f);
    }

    [Theory]
    [InlineData("TopDown", 200)]
    [InlineData("BottomUp", -200)]
    public void A_second_insertion_keeps_the_callback_of_the_first(string order, float newestAt)
    {
        var list = Small(3, $"""VFillOrder="{order}" """);
        list.InsertToLast(0, "first", cell => Diary.Add($"{cell.data}"), true);
        Pass(Frame);
        // After one frame the row has a quarter of its height, so the second insertion comes while
        // the first is still growing.
        Assert.Equal(25, list.CellAtIndex(0)!.Node.Height, 0.1f);
        list.InsertToLast(0, "second", cell => Diary.Add($"{cell.data}"), true);
        Pass(0.2f);

        Saw("first second");
        Assert.Equal(["second", "first", "No. 0", "No. 1", "No. 2"], list.UsedItems().Select(cell => cell.data));
        // For TopDown, 200 * (1 - idx / 2) gives 200, 100, 0, -100 and -200; BottomUp mirrors
        // this, with the newest row lowest.
        Assert.All(list.UsedItems(), cell => Assert.Equal(newestAt * (1 - cell.idx / 2f), cell.Node.WorldRect.Center.Y, 0.1f));
    }

    [Fact]
    public void Rows_fold_away_and_overtaken_moves_still_call_back()
    {
        var list = Small(20);
        int folded = 0;
        list.CellSizeCallback = (_, size, idx) => idx < folded ? default : size;
        // The increment happens before ExpandCellValue runs, so CellSizeCallback already reports
        // no size for the row that is to fold.
        for (; folded < 2; Pass(0.1f)) list.ExpandCellValue(folded++, cell => Diary.Add($"folded{cell.idx}"));
        Pass(2);
        Assert.Equal(200, list.CellAtIndex(2)!.Node.WorldRect.Center.Y, 0.1f);

        list.ScrollToItemWithEffect(3, false, () => Diary.Add("already"));
        // This move is replaced before a frame passes, yet its callback must still run, and before
        // that of its successor.
        list.ScrollToItemWithEffect(9, true, () => Diary.Add("overtaken"));
        list.ScrollToItemWithEffect(5, true, () => Diary.Add("arrived"));
        Pass(1);
        Saw("folded0 folded1 already overtaken arrived");
        // Rows 0 and 1 have no height left, so only rows 2 to 4 lie above row 5: 3 * 100.
        Assert.Equal(300, Scrolled(list), 0.1f);
    }

    [Fact]
    public void A_grid_has_as_many_columns_as_fit_and_only_its_cells_take_taps()
    {
        var grid = Listen(Show<BaseList>("""
            <TileList style="grid" anchor="center" size="500,300" CellItemSize="160,160" ItemRenderPrefab="Workbench/Gallery/Tile">
              <SampleRows Count="7" />
            </TileList>
            """));
        // Three columns of 160 fit into 500, and two rows of 160 reach into the 300 in sight.
        Assert.Equal(6, grid.UsedItems().Count);
        Tap(new Vector2(150, -100));
        Swipe(default, new(0, 400));
        Pass(2);

        // Seven tiles need three rows, 480 in all, less the 300 in sight. The last row holds only
        // tile 6, so the later tap beside it leaves no note.
        Assert.Equal(180, Scrolled(grid), 0.1f);
        Assert.Equal([3, 4, 5, 6], grid.UsedItems().Select(cell => cell.idx));
        Tap(new Vector2(-150, -100));
        Tap(new Vector2(0, -100));
        Saw("tap5 tap6");
    }

    [Fact]
    public void An_open_group_pushes_the_later_ones_down()
    {
        var view = Template.Load("UI/Test/TestDynamicScroll").Instantiate<GroupView>(Layers.sceneLayer);
        Pass(0.1f);
        var groups = view.Node.GetAllInChildren<GroupItemRender>();
        float[] Tops() => [.. groups.Select(group => -group.Node.LocalY)];

        Tap(groups[1].ClickBtn);
        Assert.Equal([4, 68, 312], Tops());
        Assert.Equal(376, view.ContentHolder.Height);
        Tap(groups[1].ClickBtn);
        Assert.Equal([4, 68, 132], Tops());
    }

    [Fact]
    public void A_pager_inside_a_list_takes_sideways_swipes_and_hands_over_the_others()
    {
        var list = Small(20);
        var pager = Template.FromText("""
            <SnapScroll style="pager" anchor="fill" ItemRenderPrefab="Workbench/Gallery/Page"><SampleRows Count="3" /></SnapScroll>
            """).Instantiate<SnapScroll>(list.CellAtIndex(2)!.Node);
        pager.SnapParent = list.tableView;
        pager.OnSnapScrollClicked = () => Diary.Add("page");
        Pass(Frame);

        Swipe(default, new(-150, 0));
        Pass(2);
        Assert.Equal((1, 0f), (pager.CurrentScreen(), Scrolled(list)));
        Swipe(default, new(0, 40), rest: 1);
        Assert.Equal(40, Scrolled(list), 0.5f);
        // The list has scrolled by 40 and taken the pager along, so this swipe starts at 40.
        Swipe(new(0, 40), new(150, 0));
        Pass(2);
        Assert.Equal(0, pager.CurrentScreen());
        Saw("");
        Tap(new Vector2(0, 40));
        Saw("page");
    }

    [Fact]
    public void A_list_inside_a_pager_hands_over_sideways_swipes_and_selects_nothing()
    {
        var pager = Show<SnapScroll>("""
            <SnapScroll style="pager" size="600,500" ItemRenderPrefab="Workbench/Gallery/Page"><SampleRows Count="3" /></SnapScroll>
            """);
        // The list is no child of the pager. SnapParent alone links them, so the list stays in
        // place while the pages turn.
        var list = Small(20);
        list.tableView!.SnapParent = pager;

        Swipe(default, new(-150, 0), rest: 0.6f);
        Pass(2);
        Tap(new Vector2(0, 0));
        Assert.Equal((1, 0f), (pager.CurrentScreen(), Scrolled(list)));
        Saw("tap2");
    }
}
