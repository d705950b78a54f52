/*
 * Drives dialogs through PopupManager with simulated taps, back keys and passing frames. Ask opens
 * a dialog whose close and cancel delegates write to the shared Diary, and Saw compares what was
 * noted since the last Saw, so the order of callbacks counts. Plain builds a bare dialog from
 * markup, which a test adds to the manager itself.
 */
namespace Pembra.Tests;

public class DialogTests : InterfaceTest
{
    static List<BaseDialog> OpenDialogs => PopupManager.Instance.GetOpenDialogs();

    /// <summary>
    /// Lets twelve frames pass, because a dialog that has only just opened is not closed by taps. A
    /// test of the opening itself has to do without this helper.
    /// </summary>
    static GenericDialog Ask(string name, params string[] choices)
    {
        var dialog = GenericDialog.OpenDialog(name, "Well?", choices).SetCloseBtnAutoClose();
        dialog.CloseDelegate = () => Diary.Add($"{name}.closed");
        dialog.CancelDelegate = () => Diary.Add($"{name}.cancelled");
        Pass(0.4f);
        return dialog;
    }

    static BaseDialog Plain(string settings = "") =>
        Template.FromText($"""<Use template="UI/Parts/Dialog" {settings} />""").Instantiate<BaseDialog>();

    [Fact]
    public void Back_key_and_scrim_reach_only_the_top_dialog_and_only_with_a_close_button()
    {
        var lower = Ask("lower", "OK");
        Ask("upper", "OK");
        PressBack();
        Saw("upper.closed");

        // Without its close button the dialog must ignore both ways out, which the empty Saw
        // proves.
        lower.ShowCloseButton = false;
        PressBack();
        Tap(new Vector2(0, 500));
        Saw("");
        lower.ShowCloseButton = true;
        Tap(new Vector2(0, 500));
        Saw("lower.closed");
        Assert.Empty(Layers.popupLayer.Children);
    }

    [Fact]
    public void A_button_with_a_callback_leaves_the_dialog_open_and_removal_happens_once()
    {
        // There is one callback for two choices: Stay runs it and the dialog stays open, Go has
        // none and closes it. The later Close adds no second note.
        var dialog = Ask("it", "Stay", "Go").SetButtonCallbacks(() => Diary.Add("stay"));
        Assert.False(dialog.Buttons[2].Node.IsActive);
        Tap(dialog.Buttons[0]);
        Tap(dialog.Buttons[1]);
        dialog.Close();
        Ask("next").CancelDialog();
        Saw("stay it.closed next.closed next.cancelled");
    }

    [Fact]
    public void Queued_dialogs_wait_for_a_free_layer_and_go_with_the_rest()
    {
        var first = Ask("first");
        BaseDialog second = Plain(), third = Plain();
        // True makes the dialog wait while another is open. The clearing must also destroy third,
        // which is still waiting then.
        PopupManager.AddDialog(second, true);
        PopupManager.AddDialog(third, true);
        Assert.Equal([first], OpenDialogs);
        first.Close();
        Assert.Equal([second], OpenDialogs);

        PopupManager.ClearAllDialogs();
        Pass(Frame);
        Assert.Empty(OpenDialogs);
        Assert.False(third.IsAlive());
    }

    [Fact]
    public void A_dialog_slides_in_from_an_edge_and_a_touch_outside_sends_it_away()
    {
        var dialog = Plain("""
            isModal="false" DismissOnFocusOutside="true" OpenStartScreenAnchor="Top" OpenTransitionStyle="Slide" CloseEndScreenAnchor="Left"
            """);
        PopupManager.AddDialog(dialog);
        // The screen is 1136 high around 0, so a lower edge at 568 puts the whole dialog just
        // above it, with the scrim still clear.
        Assert.Equal((568, 0), (dialog.Node.WorldRect.Min.Y, dialog.dialogScrim!.Get<Image>()!.Alpha));
        Pass(0.4f);
        Tap(dialog);
        Assert.Equal(default, dialog.Node.LocalPosition);

        Tap(new Vector2(0, 500));
        // Tap takes two frames, which catches the dialog on its way left and already shrinking.
        Assert.True(dialog.Node.LocalX < 0 && dialog.Node.Scale < 1);
        Pass(0.3f);
        Assert.False(dialog.IsAlive());
    }

    [Fact]
    public void The_second_click_of_a_double_click_leaves_the_new_dialog_open()
    {
        var dialog = GenericDialog.OpenDialog("it", "Well?", ["OK"]).SetCloseBtnAutoClose();
        Pass(0.15f);
        Tap(dialog.Buttons[0]);
        Tap(new Vector2(0, 500));
        Assert.Equal([dialog], OpenDialogs);
    }

    [Fact]
    public void A_long_message_makes_the_dialog_grow()
    {
        var dialog = Ask("it", "OK");
        float height = dialog.Node.Height;
        dialog.SetMessageText("1\n2\n3\n4\n5\n6");
        Pass(Frame);
        Assert.Equal(height + dialog.Message.PreferredHeight - 97 + 20, dialog.Node.Height, 0.1f);
    }
}
