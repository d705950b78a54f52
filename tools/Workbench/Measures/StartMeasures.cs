/*
 * Runs the packed game and a blank window as child processes on a virtual screen, and yields
 * ratios between them, so that the machine's own speed largely cancels out. Until starts a program
 * and reads its standard error up to a milestone line; Blank does so with this workbench's own
 * ShowBlankWindow. Memory instead lets a walker print its peaks to standard output, one after each
 * round.
 */
using System.Diagnostics;
using Stage.Screen;

namespace Pembra.Bench;

/// <summary>The packed game's size, start and memory, the last two against a program that only opens the window and clears it.</summary>
static class StartMeasures
{
    public const string BlankWindow = "blank-window";

    public static int ShowBlankWindow()
    {
        using var window = new Window("", Display.Width, Display.Height);
        window.ShowPlain(Color.Black);
        // Until waits for a line of standard error that ends with this text.
        Console.Error.WriteLine(Host.FirstPicture);
        // Stays alive until Until has read its peak memory and kills it.
        Thread.Sleep(Timeout.Infinite);
        return 0;
    }

    [Measure("start")]
    static IEnumerable<Reading> Start()
    {
        using var screen = new VirtualScreen();
        var pack = new GamePack(Path.Join(screen.Folder, "pack"), GamePack.ThisSystem);
        pack.Make();
        yield return new("Megabytes of a pack", pack.Megabytes, 200);

        // The first start also unpacks the native libraries, and has the driver compile its shaders.
        var rounds = Enumerable.Range(0, 16).Select(_ =>
            Until(Host.FirstContent, screen, pack.Program, "--verbose", "--data", screen.Folder).Seconds / Blank(screen).Seconds);
        // The first of the 16 ratios is dropped, which leaves 15 for the median.
        yield return new("Start of the packed game to its logo, against a blank window", MeasureTool.Median(rounds.ToList()[1..]), 2);
    }

    [Measure("memory")]
    static IEnumerable<Reading> Memory()
    {
        using var screen = new VirtualScreen();
        var pack = new GamePack(Path.Join(screen.Folder, "pack"), GamePack.ThisSystem);
        pack.Make();
        var walker = screen.Start(pack.AddWorkbench(), ScreenMeasures.TwoWalks);
        // Drained in the background, since a full error pipe would block the walker while NextPeak
        // waits for its output.
        var complaints = walker.StandardError.ReadToEndAsync();
        double first = NextPeak(), second = NextPeak();
        yield return new("Peak memory, packed, after all screens and a battle, against a blank window", first / Blank(screen).Bytes, 3.5);
        // A first peak of 200 MB and a second of 210 give 5.
        yield return new("Percent that a second round adds", 100 * (second / first - 1), 5);

        double NextPeak() => long.Parse(walker.StandardOutput.ReadLine() ?? throw new IOException($"The walk broke off: {complaints.Result}"));
    }

    static (double Seconds, double Bytes) Blank(VirtualScreen screen) => Until(Host.FirstPicture, screen, VirtualScreen.Program("Workbench"), BlankWindow);

    /// <summary>
    /// The clock starts before the process does, so launching counts. Peak memory has to be read
    /// before the kill, while the process still exists.
    /// </summary>
    static (double Seconds, double Bytes) Until(string milestone, VirtualScreen screen, string program, params string[] arguments)
    {
        var watch = Stopwatch.StartNew();
        var process = screen.Start(program, arguments);
        string line;
        do line = process.StandardError.ReadLine() ?? throw new InvalidOperationException($"{program} ended without showing a picture");
        while (!line.EndsWith(milestone));
        (double, double) reading = (watch.Elapsed.TotalSeconds, process.PeakWorkingSet64);
        process.Kill();
        process.WaitForExit();
        return reading;
    }
}
