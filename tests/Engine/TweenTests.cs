/*
 * Checks tweens and sequences: loops, callbacks, pausing, and ending early by Complete, Kill or
 * destruction. Tweens start by themselves when made and move on during Step, so a test makes them,
 * steps a chosen time and reads the node's position or the diary. The test class is constructed
 * anew for each case, which gives it a fresh node.
 */
namespace Pembra.Tests;

public class TweenTests : EngineTest
{
    readonly SceneObject node;

    public TweenTests() => node = new SceneObject("A");

    [Theory]
    [InlineData(LoopKind.Restart, 5, 10)]
    [InlineData(LoopKind.Yoyo, 15, 10)]
    [InlineData(LoopKind.Incremental, 25, 50)]
    public void Loops_go_on_in_their_way(LoopKind kind, float inSecondLoop, float inThird)
    {
        node.TweenLocalX(20, 1).Eased(Ease.Linear).Looped(3, kind);
        // Five steps make 1.25 seconds, a quarter into the second loop: 5 from the start, 20 - 5 =
        // 15 on the way back, or 20 + 5 = 25 on top. At 2.5 seconds the third loop is half done:
        // 10, 10 again, or 40 + 10 = 50.
        Step(5, 0.25f);
        Assert.Equal(inSecondLoop, node.LocalX);
        Step(5, 0.25f);
        Assert.Equal(inThird, node.LocalX);
    }

    [Fact]
    public void A_sequence_runs_its_calls_once_a_loop_even_when_one_frame_passes_several()
    {
        node.Sequence()
            .Append(node.TweenLocalX(10, 0.1f))
            .AppendCall(() => Diary.Add($"at{node.LocalX}"))
            .Append(node.TweenLocalX(5, 0.1f).Relative())
            .Looped(2)
            .OnComplete(() => Diary.Add($"end{node.LocalX}"));
        // A loop lasts 0.2, so the first step of 0.3 runs through one loop and into the next. A
        // call must still see the value of its own moment, 10, and the second loop starts over, so
        // the end is 10 + 5 = 15.
        Step(3, 0.3f);
        Saw("at10 at10 end15");
    }

    [Fact]
    public void Complete_jumps_to_the_end_while_kill_and_destruction_are_silent()
    {
        Tween Move(SceneObject target) => target.TweenLocalX(10, 1).OnComplete(() => Diary.Add($"{target.Name}{target.LocalX}"));
        var doomed = new SceneObject("Doomed");
        Tween completed = Move(node), killed = Move(new SceneObject("Killed"));
        Move(doomed);
        Step();
        completed.Complete();
        killed.Kill();
        doomed.Destroy();
        // Long enough for the killed and the doomed tween to have ended, had they gone on.
        Step(20);
        Saw("A10");
    }

    [Fact]
    public void Pausing_all_holds_only_the_tweens_that_exist()
    {
        node.TweenLocalX(1, 0.1f).OnComplete(() => Diary.Add("old"));
        Tween.PauseAll();
        node.TweenLocalY(1, 0.1f).OnComplete(() => Diary.Add("new"));
        Step(2);
        Tween.PlayAll();
        Step(2);
        Saw("new old");
    }

    [Fact]
    public void A_shake_stays_within_its_strength_and_ends_where_it_began()
    {
        node.LocalX = 7;
        var shake = node.ShakePosition(1, new Vector3(5, 3, 0));
        while (!shake.IsDone)
        {
            Step(1, 0.01f);
            Assert.True(Math.Abs(node.LocalX - 7) <= 5 && Math.Abs(node.LocalY) <= 3);
        }
        Assert.Equal(new Vector3(7, 0, 0), node.LocalPosition);
    }

    [Fact]
    public void A_sequence_may_hold_an_endless_member_and_still_be_completed()
    {
        var sequence = node.Sequence()
            .Append(node.TweenLocalY(4, 0.5f))
            .Append(node.TweenLocalX(20, 1).Eased(Ease.Linear).Looped())
            .OnComplete(() => Diary.Add($"end{node.LocalX}"));
        Step(8, 0.25f);
        // After 2 seconds the endless member has run for 1.5, half of its second loop. Complete
        // then takes it to the end of a loop, 20, without a further step.
        Assert.Equal(new Vector3(10, 4, 0), node.LocalPosition);
        sequence.Complete();
        Saw("end20");
    }

    [Fact]
    public void A_tween_may_complete_or_kill_itself_from_its_own_step()
    {
        // A tween of no length would complete in its first step, but the kill from its own update
        // comes before that.
        Tween hasty = node.TweenLocalX(10, 1), shy = node.TweenLocalY(10, 0);
        hasty.OnUpdate(hasty.Complete).OnComplete(() => Diary.Add($"hasty{node.LocalX}"));
        shy.OnUpdate(shy.Kill).OnComplete(() => Diary.Add("shy"));
        Step(20);
        Saw("hasty10");
    }
}
