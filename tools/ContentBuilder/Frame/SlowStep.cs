using System.Diagnostics;

namespace Pembra.Content;

/// <summary>Names a step that says nothing itself, and tells every ten seconds that it goes on.</summary>
public sealed class SlowStep : IDisposable
{
    static readonly TimeSpan Interval = TimeSpan.FromSeconds(10);

    readonly Timer timer;

    public SlowStep(string what)
    {
        Console.Error.WriteLine($"{what}…");
        var watch = Stopwatch.StartNew();
        timer = new Timer(_ => Console.Error.WriteLine($"{what}: {watch.Elapsed.TotalSeconds:0} s"), null, Interval, Interval);
    }

    public void Dispose() => timer.Dispose();
}
