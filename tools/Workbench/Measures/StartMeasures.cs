using System.Diagnostics;
using Stage.Screen;

namespace Pembra.Bench;

/// <summary>The game's way to its first picture, against a program that only opens the window and clears it.</summary>
static class StartMeasures
{
    public const string BlankWindow = "blank-window";

    public static int ShowBlankWindow()
    {
        using var window = new Window("", Display.Width, Display.Height);
        window.ShowPlain(Color.Black);
        Console.Error.WriteLine(Host.FirstPicture);
        Thread.Sleep(Timeout.Infinite);
        return 0;
    }

    [Measure("start")]
    static IEnumerable<Reading> Start()
    {
        using var screen = new VirtualScreen();
        var rounds = Enumerable.Range(0, 5).Select(_ => (
            Game: Until(Host.FirstPicture, screen, "Desktop", "--verbose", "--data", screen.Folder),
            Logo: Until(Host.FirstContent, screen, "Desktop", "--verbose", "--data", screen.Folder),
            Blank: Until(Host.FirstPicture, screen, "Workbench", BlankWindow))).ToList();
        yield return new("Start to first picture (the empty ground), against a blank window",
            MeasureTool.Median(rounds.Select(round => round.Game.Seconds / round.Blank.Seconds)), 1.5);
        yield return new("Peak memory until then, against a blank window",
            MeasureTool.Median(rounds.Select(round => round.Game.Bytes / round.Blank.Bytes)), 1.3);
        yield return new("Seconds from start to the logo, with the server running",
            MeasureTool.Median(rounds.Select(round => round.Logo.Seconds)), 2);
    }

    static (double Seconds, double Bytes) Until(string milestone, VirtualScreen screen, string program, params string[] arguments)
    {
        var watch = Stopwatch.StartNew();
        var process = screen.Start(VirtualScreen.Program(program), arguments);
        while (process.StandardError.ReadLine() is var line && line?.EndsWith(milestone) != true)
            if (line is null) throw new InvalidOperationException($"{program} ended without showing a picture");
        (double, double) reading = (watch.Elapsed.TotalSeconds, process.PeakWorkingSet64);
        process.Kill();
        process.WaitForExit();
        return reading;
    }
}
