using System.CommandLine;
using System.Diagnostics;
using System.Reflection;

namespace Pembra.Bench;

/// <summary>One measured number and the limit that it has to keep.</summary>
public readonly record struct Reading(string Name, double Value, double Limit, bool AtLeast = false)
{
    public bool IsOk => AtLeast ? Value >= Limit : Value <= Limit;

    /// <summary>The longest frame of a first visit. Whatever else the machine does may lengthen it, so the better of two visits counts.</summary>
    public bool IsLongestFrame { get; init; }
}

/// <summary>Marks a static method that gives the readings of one subject.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class MeasureAttribute(string subject) : Attribute
{
    public string Subject => subject;

    /// <summary>It opens a window, and gets a virtual screen for it.</summary>
    public bool NeedsScreen { get; init; }

    /// <summary>It takes longest frames, and is run in two new processes.</summary>
    public bool VisitsTwice { get; init; }
}

public static class MeasureTool
{
    public const string OneVisit = "one-visit";

    static ILookup<string, MethodInfo> Measures => ToolAttribute.Marked<MeasureAttribute>().ToLookup(method => Mark(method).Subject);

    /// <summary>Prints nothing but the values of a subject, for the process that makes the other visit.</summary>
    public static int Visit(string subject)
    {
        foreach (var reading in Measures[subject].SelectMany(Readings)) Console.WriteLine(reading.Value);
        return 0;
    }

    [Tool]
    static Command Measure()
    {
        var measures = Measures;
        string[] all = [.. measures.Select(group => group.Key).Order()];
        var subjects = new Argument<string[]>("subjects")
        {
            Description = $"Any of {string.Join(", ", all)}; all when left out.",
            HelpName = "subjects",
        };
        subjects.AcceptOnlyFromAmong(all);

        var command = new Command("measure", "Prints one line a figure: name, value, limit, ok or over.") { subjects };
        command.SetAction(given =>
        {
            var wanted = given.GetValue(subjects) is { Length: > 0 } named ? named : all;
            if (wanted.Length > 1) return wanted.Max(MeasureApart);
            if (!VirtualScreen.IsInUse && measures[wanted[0]].Any(method => Mark(method).NeedsScreen))
                return MeasureOnScreen(wanted[0]);
            var readings = measures[wanted[0]].SelectMany(method => Mark(method).VisitsTwice ? BetterOfTwo(method) : Readings(method));
            foreach (var reading in readings)
                Console.WriteLine(FormattableString.Invariant(
                    $"{reading.Name,-72} {reading.Value,10:0.##} {(reading.AtLeast ? ">=" : "<=")} {reading.Limit,-6:0.##} {(reading.IsOk ? "ok" : "over")}"));
            return 0;
        });
        return command;
    }

    /// <summary>The time of <paramref name="work"/> over that of <paramref name="baseline"/>, run in turns.</summary>
    public static double Ratio(Action work, Action baseline, int rounds = 31) =>
        MedianRatio(() => Seconds(work), () => Seconds(baseline), rounds, warmUp: rounds);

    /// <summary>The same by the processor time of all threads, which other programs disturb less. The driver's threads count too.</summary>
    public static double ProcessorRatio(Action work, Action baseline, int rounds) =>
        MedianRatio(() => ProcessorSeconds(work), () => ProcessorSeconds(baseline), rounds, warmUp: 4);

    /// <summary>For work that takes its own time. What slows the machine for a while slows both sides of a round, so each gives a ratio.</summary>
    public static double MedianRatio(Func<double> work, Func<double> baseline, int rounds, int warmUp) =>
        Median(Enumerable.Range(0, warmUp + rounds).Select(_ => work() / baseline()).ToList()[warmUp..]);

    public static double ProcessorSeconds(Action work)
    {
        var start = Environment.CpuUsage.TotalTime;
        work();
        return (Environment.CpuUsage.TotalTime - start).TotalSeconds;
    }

    public static double Seconds(Action work)
    {
        long start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    public static double Median(IEnumerable<double> values)
    {
        var sorted = values.Order().ToList();
        return sorted[sorted.Count / 2];
    }

    /// <summary>The bytes that one run of <paramref name="work"/> allocates on this thread, on average.</summary>
    public static double Bytes(Action work, int runs = 120)
    {
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < runs; i++) work();
        return (GC.GetAllocatedBytesForCurrentThread() - before) / (double)runs;
    }

    static MeasureAttribute Mark(MethodInfo method) => method.GetCustomAttribute<MeasureAttribute>()!;

    static IEnumerable<Reading> Readings(MethodInfo method) => (IEnumerable<Reading>)method.Invoke(null, null)!;

    static IEnumerable<Reading> BetterOfTwo(MethodInfo method)
    {
        using var other = Process.Start(
            new ProcessStartInfo(Environment.ProcessPath!, [OneVisit, Mark(method).Subject]) { RedirectStandardOutput = true })!;
        var values = other.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(double.Parse).ToList();
        return Readings(method).Select((reading, place) =>
            reading.IsLongestFrame ? reading with { Value = Math.Min(reading.Value, values[place]) } : reading);
    }

    // A process of its own for each subject: none inherits another's heap, window or statics.
    static int MeasureApart(string subject)
    {
        using var process = Process.Start(Environment.ProcessPath!, ["measure", subject]);
        process.WaitForExit();
        return process.ExitCode;
    }

    static int MeasureOnScreen(string subject)
    {
        using var screen = new VirtualScreen();
        return screen.Run(Environment.ProcessPath!, "measure", subject);
    }
}
