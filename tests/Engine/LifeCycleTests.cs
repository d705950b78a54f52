namespace Pembra.Tests;

public class LifeCycleTests : EngineTest
{
    const string Family = """<Witness name="A"><Witness name="B" /><Witness name="C" active="false" /></Witness>""";

    [Fact]
    public void Hooks_run_parents_first_and_wait_for_the_first_activation()
    {
        var root = Open(Family);
        Saw("A.created A.on B.created B.on");
        Step();
        Saw("A.start B.start");
        root.Find("C")!.SetActive(true);
        Saw("C.created C.on");
        root.SetActive(false);
        Step();
        Saw("A.off B.off C.off");
        root.SetActive(true);
        Step();
        Saw("A.on B.on C.on C.start");
    }

    [Fact]
    public void An_object_that_hides_itself_while_created_is_neither_enabled_nor_started()
    {
        var root = Open("""<Witness name="A" hidesItself="true"><Witness name="B" /></Witness>""");
        Step();
        Saw("A.created");
        root.SetActive(true);
        Saw("A.on B.created B.on");
    }

    [Fact]
    public void Destruction_waits_for_the_end_of_the_frame_and_spares_those_never_created()
    {
        var root = Open(Family);
        var child = root.Find("B")!.Get<Witness>()!;
        Step();
        Diary.Clear();
        child.Ticks = true;
        root.Destroy();
        root.Destroy();
        Assert.True(child.IsAlive());
        Step(2);
        Saw("B.frame B.late A.off B.off A.gone B.gone");
        Assert.False(child.IsAlive());
        Assert.Empty(World.Roots);
    }

    [Fact]
    public void A_component_that_throws_is_logged_with_its_path_and_stops_nobody()
    {
        Open("""<Object name="Screen"><Witness name="Bad" throws="true" /><Witness name="Good" ticks="true" /></Object>""");
        Diary.Clear();
        Step();
        Saw("Bad.start Good.start Good.frame Good.late");
        Assert.Equal(["Frame of Witness on Screen/Bad failed"], Errors);
        Errors.Clear();
    }

    [Fact]
    public void A_frame_runs_its_phases_in_order()
    {
        var witness = new SceneObject("A").Add(new Witness { Ticks = true });
        IEnumerator Body(object? wait, string word)
        {
            yield return wait;
            Diary.Add(word);
        }
        witness.StartRoutine(Body(Wait.EndOfFrame, "end"));
        witness.Sequence().OnComplete(() => Diary.Add("tween"));
        witness.CallAfter(0, () => Diary.Add("call"));
        witness.StartRoutine(Body(null, "routine"));
        MainThread.Post(() => Diary.Add("posted"));
        Diary.Clear();
        World.Step(0.1f, () => Diary.Add("draw"));
        Saw("posted A.start A.frame routine call tween A.late draw end");
    }

    [Fact]
    public void Hiding_ends_routines_but_not_timed_calls()
    {
        var owner = new SceneObject("A").Add<CanvasGroup>();
        IEnumerator Inner()
        {
            Diary.Add("first");
            yield return Wait.Seconds(0.25f);
        }
        IEnumerator Outer()
        {
            while (true) yield return Inner();
        }
        owner.StartRoutine(Outer());
        owner.CallAfter(0.55f, () => Diary.Add("call"));
        owner.CallAfter(0.55f, () => Diary.Add("cancelled"), "named");
        Saw("first");
        Step(2);
        Saw("");
        Step();
        Saw("first");
        owner.CancelCalls("named");
        owner.Node.SetActive(false);
        Step(5);
        owner.Node.SetActive(true);
        Step(5);
        Saw("call");
    }

    [Fact]
    public void A_new_scene_comes_between_frames_and_leaves_only_what_is_persistent()
    {
        var old = new SceneObject("Old").Add<Witness>();
        var kept = new SceneObject("Kept") { IsPersistent = true }.Add<Witness>();
        old.CallAfter(0.15f, () => Diary.Add("late call"));
        old.Node.TweenScale(2, 0.15f).OnComplete(() => Diary.Add("late tween"));
        World.LoadScene(Template.FromText("""<Witness name="New" />"""));
        Diary.Clear();
        Step(3);
        Saw("Old.start Kept.start Old.off Old.gone New.created New.on New.start");
        Assert.Equal([kept.Node.Name, "New"], World.Roots.Select(root => root.Name));
    }
}
