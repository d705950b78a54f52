/*
 * Runs one bake for the command line and turns its outcome into an exit code, 0 or 1. Run checks
 * the packages and the source folder, then hands the bake to one of two runners, which subscribe
 * to Progressed before they start it, since Bake.Run returns only at the end. Progress and
 * mistakes go to the error stream, the closing summary to standard output.
 */
using System.Diagnostics;
using Spectre.Console;

namespace Pembra.Content;

/// <summary>Bakes this checkout's content with a progress bar and prints the outcome. An unchanged bake says nothing.</summary>
public static class BakeConsole
{
    static readonly TimeSpan LineInterval = TimeSpan.FromSeconds(10);

    public static Workshop ProjectShop(string? into = null) => new(Folders.Content, into ?? Folders.Baked);

    public static int Run(BakeMode mode, string? into = null)
    {
        var watch = Stopwatch.StartNew();
        var shop = ProjectShop(into);
        var bake = new Bake(shop, new Cache(Cache.FolderOfUser), mode);
        try
        {
            // A failed check skips the bake; the exit code then depends on the lines in
            // shop.Problems, where AreThere puts its reason.
            if (NpmPackages.AreThere(shop) && shop.HasNoStrayFiles())
            {
                if (Console.IsErrorRedirected) RunWithLines(bake);
                else RunWithBars(bake);
            }
        }
        catch (Exception error) when (DiskTrouble.Explain(error) is { } trouble)
        {
            Console.Error.WriteLine(trouble);
            return 1;
        }

        var problems = shop.Problems.Lines;
        foreach (var line in problems) Console.Error.WriteLine(line);
        if (problems.Count > 0)
        {
            Console.Error.WriteLine(problems.Count == 1 ? "1 mistake in the content." : $"{problems.Count} mistakes in the content.");
            return 1;
        }

        if (mode == BakeMode.Check) Console.WriteLine("The content is in order.");
        else if (bake.Baked + bake.Fetched > 0)
            Console.WriteLine($"Content: {bake.Baked} baked, {bake.Fetched} from the cache, in {watch.Elapsed.TotalSeconds:0.0} s.");
        // A fresh bake takes no result from the cache, so these times cover all its jobs. They can
        // exceed the elapsed time: four jobs of 5 s side by side count as 20 s.
        if (mode == BakeMode.Fresh)
            foreach (var (baker, time) in bake.Spent.OrderByDescending(pair => pair.Value))
                Console.WriteLine($"{time.TotalSeconds,8:0.0} s of one core  {baker}");
        return 0;
    }

    /// <summary>For a log or a pipe: a line every few seconds.</summary>
    static void RunWithLines(Bake bake)
    {
        var quiet = Stopwatch.StartNew();
        bake.Progressed += (phase, done, due) =>
        {
            // Jobs end on several threads; testing and restarting the watch must be one step, or
            // two could print at once.
            lock (quiet)
            {
                if (quiet.Elapsed < LineInterval) return;
                quiet.Restart();
                Console.Error.WriteLine($"Baking {Title(phase)}: {done} of {due}");
            }
        };
        bake.Run(Baker.All());
    }

    static string Title(Phase phase) => $"{phase} (phase {(int)phase + 1} of {Enum.GetValues<Phase>().Length})";

    static void RunWithBars(Bake bake)
    {
        var console = AnsiConsole.Create(new AnsiConsoleSettings { Out = new AnsiConsoleOutput(Console.Error) });
        var progress =
            console.Progress().AutoClear(true).Columns(new TaskDescriptionColumn(), new ProgressBarColumn(), new PercentageColumn());
        progress.Start(context =>
        {
            var bars = new Dictionary<Phase, ProgressTask>();
            bake.Progressed += (phase, done, due) =>
            {
                lock (bars)
                {
                    // The number of due jobs is first known here, so a phase with none gets no
                    // bar.
                    if (!bars.TryGetValue(phase, out var bar)) bars[phase] = bar = context.AddTask(Title(phase), maxValue: due);
                    // Events can arrive out of order, 7 before 6; the bar must not step back.
                    bar.Value = Math.Max(bar.Value, done);
                }
            };
            bake.Run(Baker.All());
        });
    }
}
