namespace Pembra.Content;

/// <summary>One piece of baking. It runs on any thread, and only when its inputs or its baker's code are new.</summary>
public sealed class Job(string name, Action<Output> work)
{
    /// <summary>Unique among its baker's jobs.</summary>
    public string Name => name;

    public Action<Output> Work => work;

    /// <summary>Full paths of the files and folders that the work reads.</summary>
    public IEnumerable<string> Files { get; init; } = [];

    /// <summary>Code beyond its baker's that shapes only this result, as files or folders from the project's root.</summary>
    public IEnumerable<string> Code { get; init; } = [];

    /// <summary>Whatever else the result depends on, such as the job's own lines of a longer file.</summary>
    public string Recipe { get; init; } = "";

    /// <summary>Slow jobs start first, so that no core is left alone with one at the end.</summary>
    public bool Slow { get; init; }

    /// <summary>A job that hands a file on unchanged.</summary>
    public static Job Copy(string source, string target) =>
        new(target, output => File.Copy(source, output.PathOf(target))) { Files = [source] };
}
