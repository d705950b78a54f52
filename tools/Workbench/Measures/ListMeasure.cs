/*
 * Checks that scrolling costs the same however long the list is, and that it allocates nothing.
 * Lists puts a short and a long list into one shell, and Rock shows one while it hides the other.
 */
namespace Pembra.Bench;

static class ListMeasure
{
    const int Frames = 240;

    [Measure("lists")]
    static IEnumerable<Reading> Lists()
    {
        Shell.Open();
        BaseList few = Shell.MixedList(10), many = Shell.MixedList(10_000);
        World.Step(0.1f);

        // 1600 × 480 = 768,000 lies near the middle of the long list, whose 10,000 rows are
        // 1,599,960 high.
        double ratio = MeasureTool.Ratio(() => Rock(many, few, from: 1600 * Shell.ThreeRows), () => Rock(few, many, from: 0), rounds: 201);
        yield return new Reading("Frame time while scrolling 10,000 rows against 10", ratio, 1.1);

        few.Node.SetActive(false);
        many.Node.SetActive(true);
        float y = 0;
        void Scroll()
        {
            many.ScrollToEnd(new(0, y += 77));
            World.Step(1 / 60f);
        }
        // The first 240 frames warm the list up unmeasured. With the measured ones y reaches about
        // 37,000, far from the list's end.
        for (int frame = 0; frame < Frames; frame++) Scroll();
        yield return new Reading("Bytes a frame while a list scrolls", MeasureTool.Bytes(Scroll, Frames), 0);
        World.Clear();
    }

    /// <summary>Up and down over the stretch that ten rows allow, so that both lists bind equally many cells.</summary>
    static void Rock(BaseList list, BaseList hidden, float from)
    {
        hidden.Node.SetActive(false);
        list.Node.SetActive(true);
        for (int frame = 0; frame < Frames; frame++)
        {
            // The offset swings between 400 and 0: frame 0 gives 400, frame 20 gives 0, frame 39
            // gives 380. The 240 frames make six such swings.
            list.ScrollToEnd(new(0, from + Math.Abs(frame % 40 - 20) * 20));
            World.Step(1 / 60f);
        }
    }
}
