/*
 * Plays a summon of ten granted monsters and times its frames by animation step. It swaps the
 * play's RunFrame for one that steps the world, paints, shows the window and notes the figures
 * while the animation view is alive. The loop then taps through the cards until the view is gone,
 * and the notes become readings. Warming up, preloading and rehearsing come first, so that their
 * cost stays out of the frames.
 */
using System.Diagnostics;
using Stage.Screen;
using static Pembra.GachaAnimationView;

namespace Pembra.Bench;

/// <summary>A ten summon from the first card to the last: no step of its animation may stutter.</summary>
static class SummonMeasures
{
    const double LongestFrame = 33; // milliseconds

    [Measure("summon", NeedsScreen = true, VisitsTwice = true)]
    static IEnumerable<Reading> Summon()
    {
        using var host = new Host("Pembra");
        var painter = host.Painter;
        using var play = Play.Start();
        GameClient.WarmUp(typeof(Painter).Assembly).Wait();
        painter.Preload(GameClient.CommonPictures);
        painter.Rehearse(Template.Load(GameClient.Rehearsal), host.Window);

        GachaAnimationView? view = null;
        List<(AnimState Step, double Milliseconds, double Drawn, double Bytes)> frames = [];
        Action draw = () => painter.Paint(host.Window);
        play.RunFrame = seconds =>
        {
            long start = Stopwatch.GetTimestamp(), bytes = GC.GetAllocatedBytesForCurrentThread();
            World.Step(seconds, draw);
            // Taken before Show and before the frame is noted, so the growth of the list is not
            // counted.
            bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
            double milliseconds = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            host.Window.Show();
            // The third value reads the same clock again after Show, so it includes the window's
            // part; the second ends with the painting.
            if (view.IsAlive()) frames.Add((view.State, milliseconds, Stopwatch.GetElapsedTime(start).TotalMilliseconds, bytes));
        };

        string ten = string.Join(';', new[] { 1, 6, 2, 10, 40, 13, 25, 85, 27, 17 }.Select(kind => $"monster_{kind}[1]"));
        play.OpenSummons().Wait(2).Find<GachaScreen>().LoadGachaDataResult(play.Console.Grant(ten), isRare: true);
        view = play.Find<GachaAnimationView>();
        while (view.IsAlive()) play.Until(() => view.State == AnimState.Idle).Wait(1).Tap("ClickBtn");

        foreach (var step in frames.GroupBy(frame => frame.Step))
            yield return new($"step {step.Key}: longest frame, ms", step.Max(frame => frame.Milliseconds), LongestFrame) { IsLongestFrame = true };
        yield return new("median frame until the driver has drawn it, ms", MeasureTool.Median(frames.Select(frame => frame.Drawn)), LongestFrame);
        yield return new("bytes allocated in the median frame", MeasureTool.Median(frames.Select(frame => frame.Bytes)), 0);
    }
}
