/*
 * Pins down when the engine calls a component's hooks and in what order, by comparing the diary
 * with an expected line. The tests cover activation, destruction, the phases of a frame, routines
 * and timed calls, scene changes and shutdown. Created and Enabled run as soon as an object
 * becomes active, and Started waits for the next step. The last test drops the fixed scripts and
 * lets Meddler components change the tree at random from within their own hooks, then checks the
 * record that each of them kept.
 */
namespace Pembra.Tests;

public class LifeCycleTests : EngineTest
{
    /// <summary>
    /// B is active from the start and C is not, so C shows what happens to an object that was never
    /// created.
    /// </summary>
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
        // C was hidden again before a frame reached it, so its start comes now. A and B have had
        // theirs and get no second one.
        Saw("A.on B.on C.on C.start");
    }

    [Fact]
    public void An_object_that_hides_itself_while_created_is_neither_enabled_nor_started()
    {
        var root = Open("""<Witness name="A" hidesItself="true"><Witness name="B" /></Witness>""");
        Step();
        Saw("A.created");
        root.SetActive(true);
        // B had to wait for its parent, which hid itself before B's turn came. A was created
        // already and is now just switched on.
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
        // A second call must change nothing: each hook appears once below.
        root.Destroy();
        Assert.True(child.IsAlive());
        Step(2);
        // B still gets its full last frame. Everyone is switched off before anyone is gone, and C,
        // never created, hears nothing.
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
        // These errors were expected; left in the list, they would fail the test in Dispose.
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
        // The calls are made in another order than they are expected in, so the diary shows the
        // order of the phases and not that of the calls. Even a delay of 0 waits for the frame.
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
        // After two steps 0.2 seconds have passed and the wait of 0.25 is not over. The third step
        // ends it, and Outer begins the next Inner within that same step.
        Saw("");
        Step();
        Saw("first");
        owner.CancelCalls("named");
        // Hidden from 0.3 to 0.8 seconds, so the call falls due in between and still comes. The
        // routine is not taken up again afterwards, or "first" would show once more.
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
        // The call and the tween would both end in the second step. The old scene is gone after
        // the first, and they must go with it silently.
        old.CallAfter(0.15f, () => Diary.Add("late call"));
        old.Node.TweenScale(2, 0.15f).OnComplete(() => Diary.Add("late tween"));
        World.LoadScene(Template.FromText("""<Witness name="New" />"""));
        Diary.Clear();
        Step(3);
        Saw("Old.start Kept.start Old.off Old.gone New.created New.on New.start");
        Assert.Equal([kept.Node.Name, "New"], World.Roots.Select(root => root.Name));
    }

    [Fact]
    public void What_comes_to_a_destroyed_object_goes_with_it()
    {
        var gone = new SceneObject("Gone");
        gone.DestroyNow();
        // Created under a dead parent, this family runs no hooks at all. Moved was alive before it
        // came there, so it is switched off and destroyed in due order.
        var late = Template.FromText(Family).Instantiate(gone);
        var moved = new SceneObject("Moved").Add<Witness>();
        moved.Node.SetParent(gone);
        Saw("Moved.created Moved.on Moved.off Moved.gone");
        Assert.All<IMortal>([late, moved, gone.Add<Witness>()], mortal => Assert.False(mortal.IsAlive()));
    }

    [Fact]
    public void A_view_opened_late_in_the_frame_starts_before_it_is_drawn()
    {
        new SceneObject("Opener").Add(new Meddler { Hook = "late", Deed = () => new SceneObject("View").Add<Witness>() });
        Diary.Clear();
        World.Step(0.1f, () => Diary.Add("draw"));
        // The view is opened after the frame's usual starts, yet must have started before the
        // drawing of that same frame.
        Saw("View.created View.on View.start draw");
    }

    [Fact]
    public void The_hidden_hear_of_the_end_before_anyone_is_destroyed()
    {
        var root = Open(Family);
        root.Find("B")!.SetActive(false);
        Diary.Clear();
        World.ShutDown();
        // B is hidden but was created, so it hears of the quitting, though it has no "off" left to
        // give. C was never created and stays silent.
        Saw("A.quit B.quit A.off A.gone B.gone");
    }

    [Fact]
    public void Hooks_keep_their_order_whatever_they_do_to_the_tree()
    {
        for (int seed = 0; seed < Runs.Count(300, 30_000); seed++)
        {
            // The seed decides all that follows, so the one named in a failure can be run again.
            var random = new Random(seed);
            List<SceneObject> nodes = [];
            List<Meddler> meddlers = [];
            // A deed sets off hooks, and those do further deeds. This allowance, shared by the
            // whole run, keeps that from going on without end.
            int deeds = 60;
            for (int i = 0; i < 6; i++) Grow(Pick());
            for (int frame = 0; frame < 8; frame++)
            {
                Meddle();
                Step();
                // Between frames, a component must be live exactly when it is alive, enabled and
                // on an active node.
                Assert.All(meddlers, one => Assert.Equal(one.IsAlive() && one.IsEnabled && one.Node.IsActive, one.IsLive));
            }
            World.Clear();
            Assert.All(meddlers, one => Assert.True(!one.IsAlive() && one.LivedInOrder, $"seed {seed}: {one.Life}"));

            // May give null, one step past the end of the list: Grow then makes a root, and Meddle
            // does nothing. Destroyed nodes stay in the list, so deeds reach them too.
            SceneObject? Pick() => nodes.ElementAtOrDefault(random.Next(nodes.Count + 1));

            void Grow(SceneObject? parent)
            {
                nodes.Add(new SceneObject("Node", parent));
                meddlers.Add(new Meddler { Deed = Meddle });
                // Must come last: Add can run hooks at once, and their deeds draw from both lists,
                // which may not be empty by then.
                nodes[^1].Add(meddlers[^1]);
            }

            void Meddle()
            {
                if (random.Next(2) == 0 || deeds-- <= 0 || Pick() is not { } node) return;
                var component = meddlers[random.Next(meddlers.Count)];
                switch (random.Next(10))
                {
                    case 0: node.Destroy(); break;
                    case 1: node.DestroyNow(); break;
                    case 2: node.Replay(); break;
                    case 3: component.IsEnabled = !component.IsEnabled; break;
                    case 4: component.DestroyComponentNow(); break;
                    case 5 or 6: node.SetActive(!node.ActiveSelf); break;
                    // Null makes the node a root. A parent from within the node would close a
                    // circle, so that case falls through to Grow.
                    case 7 when Pick() is var parent && parent?.IsWithin(node) != true: node.SetParent(parent); break;
                    default: Grow(node); break;
                }
            }
        }
    }
}
