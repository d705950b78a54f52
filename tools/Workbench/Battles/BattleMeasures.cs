using Stage.Screen;

namespace Pembra.Bench;

static class BattleMeasures
{
    const int Stretch = 40; // frames in a row

    [Measure("battle")]
    static IEnumerable<Reading> Battle()
    {
        Host.SaveMemory();
        using var play = Play.Start();
        var speeds = Enumerable.Range(0, 120).Select(seed => TimesRealTime(play, seed)).ToList()[60..];
        yield return new("Five against five without a window, against real time", MeasureTool.Median(speeds), 500, AtLeast: true);

        using var painter = new Painter(Window.Hidden.GL);
        using var target = new Target(Window.Hidden.GL, Display.Width, Display.Height);
        var rounds = Enumerable.Range(0, 4).Select(seed => FrameTimes(play, seed, Draw)).ToList()[1..];
        yield return new("A frame of five against five, against its background and models alone",
            MeasureTool.Median(rounds.Select(round => round.Whole / round.Bare)), 1.25);
        yield return new("Frames a second of five against five", 1 / MeasureTool.Median(rounds.Select(round => round.Whole)), 60,
            AtLeast: true);
        if (OperatingSystem.IsLinux())
        {
            // A driver in software whose memory goes back after each frame fetches some 900.
            yield return new("Pages of memory fetched a frame, more than with the C library left alone",
                FetchedPages.MoreThanAlone(Fight, Stretch), 60);
        }

        painter.IsHurried = true;
        yield return new("The same with plain edges, as a window that falls behind draws them",
            1 / MeasureTool.Median(Enumerable.Range(1, 3).Select(seed => FrameTimes(play, seed, Draw).Whole)), 60, AtLeast: true);

        void Fight()
        {
            for (int frame = 0; frame < Stretch; frame++) World.Step(1 / 60f, Draw);
        }

        void Draw()
        {
            painter.Paint(target);
            painter.Batch.GL.Finish();
        }
    }

    // From setting the battle up to its end.
    static double TimesRealTime(Play play, int seed)
    {
        double start = Clock.Time, seconds = MeasureTool.Seconds(() => play.Finish(play.Open(Arena.Heroes, Arena.Rivals, seed)));
        return (Clock.Time - start) / seconds;
    }

    // The first exchange of blows. Each frame is drawn again without canvas and effects, so that a busy machine slows both alike.
    static (double Whole, double Bare) FrameTimes(Play play, int seed, Action draw)
    {
        play.Open(Arena.Heroes, Arena.Rivals, seed);
        play.Wait(1.5f);
        List<SceneObject> extras = [SceneManager.Instance.mainCanvas.Node, BattleManager.Instance.VFXLayer];
        List<double> whole = [], bare = [];
        for (int frame = 0; frame < 120; frame++)
        {
            whole.Add(MeasureTool.Seconds(() => World.Step(1 / 60f, draw)));
            extras.ForEach(layer => layer.SetActive(false));
            bare.Add(MeasureTool.Seconds(draw));
            extras.ForEach(layer => layer.SetActive(true));
        }
        return (MeasureTool.Median(whole), MeasureTool.Median(bare));
    }
}
