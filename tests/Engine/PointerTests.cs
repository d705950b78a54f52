/*
 * Checks which objects hear a press, a drag or a click, and in what order. The small components at
 * the top write what they hear into the shared EngineTest.Diary as "name.event", and Saw compares
 * the diary with the expected words. Input is only queued by the Pointer calls; it reaches the
 * objects during the next Step, so several events queued before one Step arrive in the same frame.
 */
namespace Pembra.Tests;

public class Tappable : Component, IPressHandler, IClickHandler
{
    public void PointerDown(PointerEvent pointer) => Say("down");
    public void PointerUp(PointerEvent pointer) => Say("up");
    public void PointerClick(PointerEvent pointer) => Say("click");

    protected void Say(string what) => EngineTest.Diary.Add($"{Node.Name}.{what}");
}

public class Draggable : Tappable, IDragHandler
{
    public void DragPossible(PointerEvent pointer) => Say("ready");
    public void DragBegin(PointerEvent pointer) => Say("begin");
    public void Drag(PointerEvent pointer) => Say("drag");
    public void DragEnd(PointerEvent pointer) => Say("end");
}

/// <summary>
/// Hears clicks but neither presses nor drags, so a press on it goes on to the nearest object above
/// that takes presses.
/// </summary>
public class Clickable : Component, IClickHandler
{
    public void PointerClick(PointerEvent pointer) => EngineTest.Diary.Add($"{Node.Name}.click");
}

public class PointerTests : EngineTest
{
    /// <summary>
    /// Cell reaches from -50 to 50, Pager from -200 to -100 and Link from 150 to 190. A move of 9
    /// is still a click, one of 20 a drag. When List begins to drag, Cell, which held the press,
    /// gets its up at once and no click; an object that drags itself keeps its click, as List does
    /// from 100 to 130. From 48 to 55 the finger has not moved far enough to drag, but it has left
    /// Cell, so there is an up without a click.
    /// </summary>
    [Theory]
    [InlineData(0, 0, "Cell.down List.ready Cell.up Cell.click")]
    [InlineData(0, 9, "Cell.down List.ready Cell.up Cell.click")]                          // a trembling finger
    [InlineData(0, 20, "Cell.down List.ready List.begin Cell.up List.drag List.end")]       // the list takes the press away
    [InlineData(48, 55, "Cell.down List.ready Cell.up")]                                    // let go beside the cell
    [InlineData(100, 130, "List.down List.ready List.begin List.drag List.up List.click List.end")]
    [InlineData(-150, -130, "Pager.down Pager.ready Pager.begin Pager.drag Pager.up Pager.click Pager.end")] // the inner one scrolls
    [InlineData(160, 180, "List.down List.ready List.begin List.drag List.up List.end")]    // scrolling is no click on what rides along
    public void A_whole_gesture_within_one_frame_arrives_in_order(float from, float to, string expected)
    {
        Open("""
            <Canvas>
              <Box name="List" size="400"><Draggable />
                <Tappable name="Cell" size="100"><Box name="Picture" anchor="fill" /></Tappable>
                <Box name="Pager" size="100" at="-150,0"><Draggable /></Box>
                <Box name="Link" size="40" at="170,0"><Clickable /></Box>
              </Box>
            </Canvas>
            """);
        Pointer.QueuePress(new Vector2(from, 0));
        Pointer.QueueMove(new Vector2(to, 0));
        Pointer.QueueRelease(new Vector2(to, 0));
        Step();
        Saw(expected);
    }

    [Theory]
    [InlineData(0, "Cell.down List.ready Cell.up")]
    [InlineData(20, "Cell.down List.ready List.begin Cell.up List.drag List.end")]
    public void Another_window_in_front_ends_a_press_without_a_click(float moved, string expected)
    {
        Open("""
            <Canvas>
              <Box name="List" size="400"><Draggable /><Tappable name="Cell" size="100"><Box name="Picture" anchor="fill" /></Tappable></Box>
            </Canvas>
            """);
        Pointer.QueuePress(default);
        Pointer.QueueMove(new(0, moved));
        // The cancel closes what is open: an up for the press and, if a drag had begun, its end.
        // The move and the release queued after it belong to no press and must leave no trace.
        Pointer.QueueCancel();
        Pointer.QueueMove(new(0, 40));
        Pointer.QueueRelease(default);
        Step();
        Saw(expected);
    }

    [Fact]
    public void A_button_held_on_its_rim_still_clicks_after_it_has_sunk()
    {
        var button = Open("""<Canvas><Box name="Ok" size="200,60"><Button /></Box></Canvas>""").GetInChildren<Button>()!;
        button.Click += () => Diary.Add("click");
        // The button ends at (100, 30), so this point is one unit inside its corner. The steps in
        // between give it time to shrink away from under the pointer before the release.
        Pointer.QueuePress(new Vector2(99, 29));
        Step(3);
        Pointer.QueueRelease(new Vector2(99, 29));
        Step();
        Saw("click");
    }

    [Fact]
    public void A_double_click_presses_nothing_that_its_first_click_has_brought_up()
    {
        var buttons = Open("""
            <Canvas>
              <Box name="Menu" size="200"><Button /></Box>
              <Box name="Buy" size="200" active="false"><Button /></Box>
            </Canvas>
            """).GetAllInChildren<Button>();
        buttons[0].Click += () => buttons[1].Node.SetActive(true);
        buttons[1].Click += () => Diary.Add("bought");
        // Both buttons lie under the same point. The first click shows Buy, and the second, one
        // step later, lands on it but must not count. After five more steps Buy takes both clicks
        // of a pair.
        Click();
        Click();
        Saw("");
        Step(5);
        Click();
        Click();
        Saw("bought bought");

        static void Click()
        {
            Pointer.QueuePress(default);
            Pointer.QueueRelease(default);
            Step();
        }
    }

    [Theory]
    [InlineData("Sell", "Choose")]
    [InlineData("Choose 2", "Choose Choose")]   // only counts on
    public void The_second_click_of_a_double_click_does_nothing_on_a_button_that_has_come_to_say_something_else(string then, string clicks)
    {
        var button = Open("""<Canvas><Box size="200"><Button /><Text name="Label" text="Choose" /></Box></Canvas>""").GetInChildren<Button>()!;
        var label = button.Node.GetInChildren<Text>()!;
        // The handler notes the first word before it changes the label, so "Choose 2" is noted as
        // "Choose" again. A label that differs by its number still lets the second click through;
        // "Sell" does not.
        button.Click += () =>
        {
            Diary.Add(label.text.Split(' ')[0]);
            label.text = then;
        };
        for (int click = 0; click < 2; click++)
        {
            Pointer.QueuePress(default);
            Pointer.QueueRelease(default);
            Step();
        }
        Saw(clicks);
    }

    [Fact]
    public void In_a_group_the_old_toggle_reports_before_the_new_one()
    {
        var toggles = Open("""<ToggleGroup><Toggle name="A" isOn="true" /><Toggle name="B" /></ToggleGroup>""").GetAllInChildren<Toggle>();
        foreach (var toggle in toggles) toggle.Changed += on => Diary.Add($"{toggle.Node.Name}.{on}");
        toggles[1].IsOn = true;
        // Setting a toggle to the state it already has reports nothing.
        toggles[1].IsOn = true;
        Saw("A.False B.True");
    }

    [Fact]
    public void A_toggle_that_is_switched_back_by_the_old_one_never_reports_itself_on()
    {
        var toggles = Open("""<ToggleGroup><Toggle name="A" isOn="true" /><Toggle name="B" /></ToggleGroup>""").GetAllInChildren<Toggle>();
        // Switching B on makes A report off, and A's handler switches A on again before B has
        // reported. B is therefore off when its turn comes. The handler does not call itself
        // forever, because its second run sets a toggle that is already on.
        toggles[0].Changed += _ => toggles[0].IsOn = true;
        toggles[1].Changed += on => Diary.Add($"B.{on}");
        toggles[1].IsOn = true;
        Saw("B.False");
        Assert.True(toggles[0].IsOn);
    }
}
