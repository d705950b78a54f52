using SkiaSharp;
using Stage.Screen;

namespace Pembra.Bench;

/// <summary>What it costs to stand on the home screen and do nothing.</summary>
static class HomeMeasures
{
    const float FrameTime = 1 / 60f;

    [Measure("home")]
    static IEnumerable<Reading> Home()
    {
        Host.SaveMemory();
        using var play = Play.Start();
        using var painter = new Painter(Window.Hidden.GL);
        using var target = new Target(Window.Hidden.GL, Display.Width, Display.Height);
        Action draw = () => painter.Paint(target);
        void Frame()
        {
            World.Step(FrameTime, draw);
            painter.Batch.GL.Finish();
        }
        for (int frame = 0; frame < 400; frame++) World.Step(Clock.LongestFrame, draw); // until all her faces and letters have been drawn

        // The guide keeps talking, and each new line is an event that allocates; between them a frame must not.
        double[] bytes = [.. Enumerable.Range(0, 900).Select(_ => MeasureTool.Bytes(Frame, runs: 1))];
        yield return new("Bytes allocated in the median frame of the home screen", MeasureTool.Median(bytes), 0);
        yield return new("Percent of its frames that allocate at all", 100.0 * bytes.Count(count => count > 0) / bytes.Length, 3);
        yield return new("A frame of the home screen, against a bare loop of the same quads",
            MeasureTool.Ratio(Frame, BareLoop(painter.Batch, target, draw)), 1.25);

        play.FrameTime = 0.1f;
        long settled = Held(play.Wait(300));
        yield return new("Kilobytes more in memory after an hour on the home screen", (Held(play.Wait(3600)) - settled) / 1024.0, 256);
    }

    static long Held(Play play)
    {
        play.Lines.Clear();
        return GC.GetTotalMemory(forceFullCollection: true);
    }

    /// <summary>Notes the quads of one frame, and gives a loop that only sends them again.</summary>
    static Action BareLoop(Batch batch, Target target, Action draw)
    {
        var steps = new List<(Shader Shader, GpuTexture Texture, SKRect Clip, Corner[] Corners)>();
        batch.Listener = (shader, texture, corners) => steps.Add((shader, texture, batch.Clip, corners.ToArray()));
        draw();
        batch.Listener = null;
        return () =>
        {
            batch.Begin(target, Display.Size.X, Display.Size.Y);
            batch.Clear(SKColors.Black);
            foreach (var (shader, texture, clip, corners) in steps)
            {
                batch.PushClip(clip);
                batch.Use(shader);
                for (int i = 0; i < corners.Length; i += 4) corners.AsSpan(i, 4).CopyTo(batch.Quad(texture));
                batch.PopClip();
            }
            batch.GL.Finish();
        };
    }
}
