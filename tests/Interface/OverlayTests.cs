/*
 * Checks the covers that keep input from the game while something runs: busy overlay, screen lock,
 * blackout and loading screen. A button writes click to the Diary for a tap that gets through. The
 * overlay and the lock hand out tokens and stay until the last one is returned, and TouchHold ties
 * such a hold to the life of a node.
 */
namespace Pembra.Tests;

public class OverlayTests : InterfaceTest
{
    readonly Button button;

    public OverlayTests()
    {
        button = Show<Button>("""<Button style="sun" text="Go" />""");
        button.Click += () => Diary.Add("click");
    }

    [Fact]
    public void The_busy_overlay_blocks_at_once_shows_late_and_goes_with_its_last_token()
    {
        Assert.Equal((1, 2), (ShowLoadingManager.ShowLoading(), ShowLoadingManager.ShowLoading()));
        var spinner = ShowLoadingManager.Instance!.loading.Node;
        Tap(button);
        Pass(0.2f);
        Assert.False(spinner.IsActive || HardwareUtil.IsBackButtonEnabled);

        // While suspended, the overlay lets the one noted tap through. Afterwards token 2 still
        // holds it, and returning the unknown token 7 changes nothing.
        ShowLoadingManager.SuspendLoading();
        Tap(button);
        ShowLoadingManager.ResumeLoading();
        ShowLoadingManager.RemoveLoading(1);
        ShowLoadingManager.RemoveLoading(7);
        Tap(button);
        Assert.True(spinner.IsActive);
        Saw("click");

        ShowLoadingManager.RemoveLoading(2);
        Tap(button);
        Saw("click");
        // Numbering starts again at 1 once the tokens are back.
        Assert.Equal(1, ShowLoadingManager.ShowLoading());
    }

    [Fact]
    public void The_lock_holds_until_all_tokens_are_back()
    {
        // Both locks are taken before the loop starts, so the second turn taps with only the later
        // token out. The cover keeps the 0.5 of the first lock even then.
        foreach (int token in (int[])[LockScreenManager.Lock(false, 0.5f), LockScreenManager.Lock(false, 0)])
        {
            Tap(button);
            Assert.Equal(0.5f, LockScreenManager.Instance!.Node.Get<Image>()!.Alpha);
            LockScreenManager.UnLock(token);
            Pass(Frame);
        }
        Tap(button);
        Saw("click");
    }

    [Fact]
    public void What_waits_for_a_callback_that_never_comes_ends_with_its_owner()
    {
        var busy = Show<Button>("<Button />");
        var locked = Show<Button>("<Button />");
        var held = TouchHold.Busy(busy.Node);
        TouchHold.Lock(locked.Node);
        busy.Node.Destroy();
        Pass(Frame);
        // Destroying busy ends only its own hold, so this tap is still stopped by the lock.
        Tap(button);
        locked.Node.SetActive(false);
        Pass(Frame);
        Tap(button);
        Saw("click");

        TouchHold.Busy(button.Node);
        held.Release(); // its number is the new one's by now
        Tap(button);
        Saw("");
    }

    [Theory]
    [InlineData(0.1f)]  // told while it still darkens
    [InlineData(2)]
    public void A_deferred_blackout_stays_black_until_it_is_told(float toldAfter)
    {
        var blackout = BlackOutUI.Create();
        blackout.setData(0.5f, 0, 1, () => Diary.Add($"black{blackout.BlackImg.Alpha}"), () => Diary.Add("over"), true);
        Pass(toldAfter);
        Assert.DoesNotContain("over", Diary);
        // Told after 0.1 seconds, it must still finish darkening first: the note carries alpha 1
        // in both cases.
        blackout.BeginFadeOutUI();
        Pass(0.6f);
        Saw("black1 over");
        Assert.False(blackout.IsAlive());
    }

    [Fact]
    public void The_loading_screen_fades_in_and_out_and_holds_the_back_key_meanwhile()
    {
        GameConfig.Use(GameTables.LoadBaked());
        var screen = LoadingUI.Create(LoadingUIType.Battle);
        screen.StartAction = () => Diary.Add("shown");
        // Values above 100 are shown as 100%.
        screen.setPercentage(130);
        Pass(0.6f);
        Assert.Equal(("100%", false), (screen.PercentTxt.text, HardwareUtil.IsBackButtonEnabled));
        screen.EndLoading(() => Diary.Add("gone"));
        Pass(1.1f);
        Saw("shown gone");
        Assert.True(HardwareUtil.IsBackButtonEnabled);
    }
}
