namespace Pembra.Content;

/// <summary>A line of a source file; line 0 is the file as a whole.</summary>
public readonly record struct Place(string File, int Line = 0);

/// <summary>A mistake in the content that ends the reading of a line or the work of a job.</summary>
public sealed class ContentException(Place place, string message) : Exception(message)
{
    public Place Place => place;
}

/// <summary>The mistakes found in one bake. Any thread may add to them; a job that does has failed.</summary>
public sealed class Problems(string root)
{
    readonly List<string> lines = [];
    readonly AsyncLocal<List<string>?> ofThisJob = new();

    public IReadOnlyList<string> Lines
    {
        get
        {
            lock (lines) return [.. lines.Distinct()];
        }
    }

    /// <summary>The end of a message about an unknown word: <c>; nearest "rose"</c>.</summary>
    public static string Nearest(string word, IEnumerable<string> known) => Spelling.Hint(word, known);

    public void Add(Place place, string message)
    {
        var file = Path.IsPathRooted(place.File) ? Workshop.Relative(root, place.File) : place.File;
        Add(place.Line > 0 ? $"{file}({place.Line}): {message}" : $"{file}: {message}");
    }

    /// <summary>Adds a line that names its place already.</summary>
    public void Add(string line)
    {
        lock (lines)
        {
            lines.Add(line);
            ofThisJob.Value?.Add(line);
        }
    }

    /// <summary>Notes the content mistake that a step throws, so that the steps after it are still looked at.</summary>
    public bool Try(Action step)
    {
        try
        {
            step();
            return true;
        }
        catch (ContentException mistake)
        {
            Add(mistake.Place, mistake.Message);
            return false;
        }
    }

    /// <summary>Whether some work ran without throwing and without reporting a mistake.</summary>
    internal bool Passes(string name, Action work)
    {
        var own = ofThisJob.Value = [];
        try
        {
            Try(work);
        }
        catch (Exception error) when (!DiskTrouble.IsIn(error))
        {
            Add($"{name}: {error}");
        }
        ofThisJob.Value = null;
        return own.Count == 0;
    }
}
