/*
 * Compares the processor time of engine frames with that of plain black ones in the same window.
 * Frames measures an empty world first, then the parade of models, then the home screen, so each
 * scene has to be set up after the reading before it is taken. AgainstBlank runs both kinds
 * through Paced, which makes the pacing a cost of both sides.
 */
using Stage.Screen;

namespace Pembra.Bench;

/// <summary>The processor time of frames in a real window at 60 a second, against that of frames which only clear it.</summary>
static class FrameMeasures
{
    const int Rate = 60, Stretch = 10; // frames in a row

    [Measure("frames", NeedsScreen = true)]
    static IEnumerable<Reading> Frames()
    {
        Host.SaveMemory();
        using var window = new Window("", Display.Width, Display.Height);
        using var painter = new Painter(window.GL);
        Action draw = () => painter.Paint(window);

        yield return new("An empty frame of the engine, against a blank window's", AgainstBlank(rounds: 61), 1.1);

        Parade.OnTheField();
        yield return new("A frame of ten models, against a blank window's", AgainstBlank(), 43);

        using var play = Play.Start();
        yield return new("A frame of the idle home screen, against a blank window's", AgainstBlank(), 12);

        double AgainstBlank(int rounds = 15) => MeasureTool.ProcessorRatio(() => Paced(Frame), () => Paced(() => window.ShowPlain(Color.Black)), rounds);

        void Frame()
        {
            World.Step(1f / Rate, draw);
            window.Show();
        }

        void Paced(Action frame)
        {
            // Ten frames at 60 a second make a stretch of about a sixth of a second.
            for (int i = 0; i < Stretch; i++)
            {
                frame();
                window.Pace(Rate);
            }
        }
    }
}
