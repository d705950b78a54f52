/*
 * Provides the command "show", which opens one template in a named state. Its action applies the
 * screen options, finds the exhibit and hands it to the second Show, which reloads the templates,
 * opens it and then either runs a LiveView or has WritePictures save a strip.
 */
using System.CommandLine;
using SkiaSharp;
using Stage.Screen;

namespace Pembra.Bench;

static class ShowTool
{
    [Tool]
    static Command Show()
    {
        var path = new Argument<string>("path") { Description = "A template, such as Workbench/Widgets or Workbench/Battle." };
        var state = new Option<string>("--state") { Description = "One of the template's named states." };
        var png =
            new Option<string>("--png") { Description = "Writes a picture to this file instead of opening a window.", HelpName = "file" };
        var times = new Option<float[]>("--time")
        {
            Description = "The seconds after which the picture is taken; several give pictures side by side.",
            DefaultValueFactory = _ => [1],
            AllowMultipleArgumentsPerToken = true,
        }.Within(0, 600);
        var screen = new ScreenOptions();

        var command =
            new Command("show", "Opens a template alone, live or as a picture.") { path, state, png, times, screen.Size, screen.Language };
        command.SetAction(given =>
        {
            screen.Apply(given);
            using var exhibit = Exhibit.Of(given.GetValue(path)!, given.GetValue(state));
            return Show(exhibit, given.GetValue(png), given.GetValue(times)!);
        });
        return command;
    }

    static int Show(Exhibit exhibit, string? png, float[] times)
    {
        bool failed = false;
        // An error logged from here on makes the exit code 1, though the picture is still written
        // or the window still runs. Once raised, the flag stays up.
        Log.Written += (level, _, _) => failed |= level == LogLevel.Error;
        try
        {
            Assets.Reload(Exhibit.Sources);
            exhibit.Open();
            // Sorted because the world only runs forward: "--time 3 1" gives the pictures of 1 and
            // 3 seconds, in that order.
            if (png != null) WritePictures(exhibit, png, [.. times.Order()]);
            else
            {
                using var host = new Host("Pembra workbench");
                new LiveView(exhibit, host).Run();
            }
            return failed ? 1 : 0;
        }
        catch (NoScreenException error) when (png is null)
        {
            // Adds the hint only when a window was wanted; with --png the filter lets the
            // exception pass as it is.
            throw new NoScreenException($"{error.Message}\nWith --png no display is needed.");
        }
    }

    static void WritePictures(Exhibit exhibit, string file, float[] times)
    {
        var pictures = new List<SKBitmap>();
        for (int i = 0; i < times.Length; i++)
        {
            // The last moments are drawn as on a screen, for trails and particles remember only what has been seen.
            float wait = times[i] - (i > 0 ? times[i - 1] : 0);
            // With a trail in the world, up to half a second of the wait is stepped at 30 frames a
            // second. A wait of 2 s gives 15 steps after 1.5 s in Run; 0.25 s gives 7 steps and
            // leaves about 0.017 s to Run. Without a trail, Run takes it all.
            int watched = World.Find<TrailRenderer>() is null ? 0 : (int)(MathF.Min(wait, 0.5f) * 30);
            exhibit.Run(wait - watched / 30f);
            for (; watched > 0; watched--) World.Step(1 / 30f, () => Snapshot.Take().Dispose());
            pictures.Add(Snapshot.Take());
        }
        Strip.Save(pictures, file);
        World.ShutDown();
    }
}
