using System.Collections.Concurrent;

namespace Pembra.Content;

public enum BakeMode { Changed, Fresh, Check }

/// <summary>
/// One run of the content builder: asks the bakers for their jobs, phase by phase, and does those whose results are missing.
/// </summary>
public sealed class Bake(Workshop shop, Cache cache, BakeMode mode = BakeMode.Changed)
{
    sealed record Order(string Name, Job Job, string Key);

    static readonly string Project = Folders.Project ?? throw new InvalidOperationException("Content is baked in a checkout");

    static bool saysThatItWaits;

    readonly Digests digests = new(Path.Join(shop.Baked, ".digests"));
    Shelf shelf = null!;
    Exception? obstacle; // why nothing can be written
    int baked, fetched;

    /// <summary>A job has ended: its phase, how many of the phase's jobs are done and how many were due. Raised on any thread.</summary>
    public event Action<Phase, int, int>? Progressed;

    /// <summary>The jobs that ran.</summary>
    public int Baked => baked;

    /// <summary>The jobs whose results came from the cache.</summary>
    public int Fetched => fetched;

    /// <summary>The time that each baker's jobs took, added up over all cores.</summary>
    public ConcurrentDictionary<string, TimeSpan> Spent { get; } = [];

    /// <summary>Whether the content is free of mistakes; the workshop lists those found.</summary>
    /// <exception cref="Exception">The disk can't take what is due; see <see cref="DiskTrouble"/>.</exception>
    public bool Run(IReadOnlyList<Baker> bakers)
    {
        using var turn = TryTakeTurn();
        shelf = new(shop.Baked);
        foreach (var phase in Enum.GetValues<Phase>())
        {
            var orders = bakers.Where(baker => baker.Phase == phase).AsParallel().AsOrdered().SelectMany(OrdersOf).ToList();
            if (mode == BakeMode.Check && phase != Phase.Checks) continue;

            Work(phase, [.. orders.Where(order => mode != BakeMode.Changed || !shelf.Holds(order.Name, order.Key))]);
            if (obstacle != null) continue;

            // A source that could not be read gave no jobs; what it made before stays until it is mended.
            if (shop.Problems.Lines.Count == 0) shelf.Tidy(phase, orders.Select(order => order.Name).ToHashSet());
            shelf.Save();
        }
        if (shop.Problems.Lines.Count == 0) shelf.ReportClashes(shop.Problems);
        if (obstacle is null) digests.Save();
        if (baked > 0) cache.Prune();
        foreach (var baker in bakers.OfType<IDisposable>()) baker.Dispose();
        return shop.Problems.Lines.Count == 0;
    }

    List<Order> OrdersOf(Baker baker)
    {
        var kind = baker.GetType().Name;
        var orders = new List<Order>();
        shop.Problems.Passes(kind, () =>
        {
            var first = baker.GetType();
            while (first.BaseType != typeof(Baker)) first = first.BaseType!; // a variant lies in the file of the baker that it varies
            var own = Workshop.FilesIn(Path.Join(Project, "tools", "ContentBuilder"), first.Name + ".cs").Select(file => Path.GetDirectoryName(file)!);
            var code = CodeDigest(kind, [.. own, .. baker.Code, "tools/ContentBuilder/Frame/Output.cs"]); // it sets how pictures are packed
            var names = new HashSet<string>();
            foreach (var job in baker.Jobs(shop))
            {
                var name = $"{kind} {job.Name}";
                var allCode = job.Code.Any() ? $"{code} {CodeDigest(name, job.Code)}" : code;
                var key = Digests.OfText(string.Join('\n', [name, allCode, job.Recipe, .. job.Files.Select(digests.Of)]));
                if (names.Add(name)) orders.Add(new(name, job, key));
                else shop.Problems.Add($"{kind}: the sources ask for \"{job.Name}\" twice");
            }
        });
        return orders;
    }

    string CodeDigest(string owner, IEnumerable<string> paths)
    {
        var places = paths.Select(path => Path.Combine(Project, path)).ToList();
        if (places.Find(place => !Path.Exists(place)) is { } missing)
            throw new ContentException(new(missing), $"{owner} names this as its code, but it is not there");

        // Sources newer than the running program are not what runs: its results must not pass for theirs in the shared cache.
        var compiled = Directory.GetFiles(AppContext.BaseDirectory, "*.dll").Max(File.GetLastWriteTimeUtc);
        var stale = places.SelectMany(place => Workshop.FilesIn(place, "*.cs").Append(place))
            .Any(file => file.EndsWith(".cs") && File.GetLastWriteTimeUtc(file) > compiled);
        return string.Join(' ', places.Select(digests.Of)) + (stale ? $" {compiled.Ticks}" : "");
    }

    void Work(Phase phase, List<Order> due)
    {
        if (due.Count > 0 && obstacle != null) throw obstacle;
        var done = 0;
        var queue = Partitioner.Create(due.OrderByDescending(order => order.Job.Slow), EnumerablePartitionerOptions.NoBuffering);
        Parallel.ForEach(queue, new() { MaxDegreeOfParallelism = Environment.ProcessorCount }, order =>
        {
            if (mode == BakeMode.Changed && cache.Find(order.Key) is { } result)
            {
                shelf.Install(order.Name, phase, order.Key, result);
                Interlocked.Increment(ref fetched);
            }
            else Make(phase, order);
            Progressed?.Invoke(phase, Interlocked.Increment(ref done), due.Count);
        });
    }

    void Make(Phase phase, Order order)
    {
        var draft = cache.Draft();
        var start = System.Diagnostics.Stopwatch.GetTimestamp();
        bool passed = false;
        try
        {
            passed = shop.Problems.Passes(order.Name, () => order.Job.Work(new Output(draft)));
        }
        finally
        {
            if (!passed) Directory.Delete(draft, recursive: true);
        }
        var took = System.Diagnostics.Stopwatch.GetElapsedTime(start);
        Spent.AddOrUpdate(order.Name.Split(' ')[0], took, (_, sum) => sum + took);
        Interlocked.Increment(ref baked);
        if (!passed) return;
        shelf.Install(order.Name, phase, order.Key, draft);
        if (mode == BakeMode.Fresh) cache.Drop(order.Key);
        cache.Keep(draft, order.Key);
    }

    /// <summary>Two builders in one checkout take turns.</summary>
    public static FileStream WaitForTurn(string baked)
    {
        string file = Path.Join(baked, ".lock");
        while (true)
        {
            if (SafeFiles.Claim(file) is { } turn) return turn;
            if (!saysThatItWaits) Console.Error.WriteLine("Waiting for another start that is baking here…");
            saysThatItWaits = true;
            Thread.Sleep(100);
        }
    }

    /// <summary>Where nothing can be written there are no turns, which is no harm as long as nothing is due.</summary>
    FileStream? TryTakeTurn()
    {
        try
        {
            return WaitForTurn(shop.Baked);
        }
        catch (Exception error) when (DiskTrouble.IsIn(error))
        {
            obstacle = error;
            return null;
        }
    }
}
