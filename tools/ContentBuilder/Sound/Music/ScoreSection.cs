namespace Pembra.Content;

/// <summary>Some bars of a score: their chords and each part's line.</summary>
sealed class ScoreSection
{
    readonly HashSet<string> written = [];

    public int Bars { get; init; }
    public List<string> Chords { get; set; } = [];
    public Dictionary<string, List<string>> Lines { get; private init; } = [];

    public ScoreSection Copy() => new() { Bars = Bars, Chords = Chords, Lines = new(Lines) };

    /// <summary>The first line of a part replaces what the section took from its model, further lines go on.</summary>
    public void Write(string part, List<string> bars) => Lines[part] = written.Add(part) ? bars : [.. Lines[part], .. bars];
}
