/*
 * Reads a piece of music line by line into settings, parts and sections, and makes variants of it
 * for the files it names. Read goes through the text twice: Take fills the score, then CheckForm
 * tests the section names that forms use. Take depends on the order of lines, since chords and
 * part lines go into the section opened last, and a part must be declared before its lines.
 * Arranged then gives a copy with one arrangement's changes, and Band plays from such a score.
 */
using static Pembra.Content.SoundScript;

namespace Pembra.Content;

/// <summary>One way of playing a score.</summary>
/// <param name="Ring">Seconds for the last chord to die away; 0 closes the piece to a loop.</param>
/// <param name="Lead">An instrument that takes over all the tunes.</param>
sealed record Arrangement(double Ring, double? Tempo, string? Lead, bool Drums, string? Form)
{
    public bool Loops => Ring == 0;
}

/// <summary>A piece of music read from its text file. content/sound/README.md tells how such a file is written.</summary>
sealed record Score
{
    /// <summary>
    /// Used only to tell Unknown which words were possible, so a new case in Take needs its word
    /// here too.
    /// </summary>
    static readonly string[] Settings = ["title", "file", "key", "tempo", "beats", "swing", "loud", "form", "part", "section", "chords"];

    ScoreSection? section;

    public int Key { get; private set; }
    public bool Minor { get; private set; }
    public int Beats { get; private set; } = 4;
    public double Tempo { get; private set; } = 110;
    public double Swing { get; private set; }
    public double Loud { get; private set; } = -17;
    public List<(string Name, Arrangement Arrangement)> Files { get; } = [];
    public List<ScorePart> Parts { get; private init; } = [];
    public Dictionary<string, ScoreSection> Sections { get; } = [];
    public string[] Form { get; private set; } = [];

    /// <summary>
    /// Worked out at each call, so an arrangement's own tempo changes it as well: 4 beats at 120
    /// last 2 seconds.
    /// </summary>
    public double BarSeconds => Beats * 60 / Tempo;

    /// <summary>None when the file has mistakes.</summary>
    public static Score? Read(string file, Problems problems)
    {
        var score = new Score();
        // The second reading happens only if the first succeeded, so forms are never checked
        // against half-read sections.
        return SoundScript.Read(file, problems, score.Take) && SoundScript.Read(file, problems, score.CheckForm) ? score : null;
    }

    /// <summary>
    /// What the arrangement leaves null stays as in the score. The copy shares Files and Sections
    /// with this score, so a change to those shows in both. A lead replaces the instrument of
    /// tunes, but not of shades.
    /// </summary>
    public Score Arranged(Arrangement way) => this with
    {
        Tempo = way.Tempo ?? Tempo,
        Form = way.Form?.Split(',') ?? Form,
        Parts = [.. Parts.Where(part => way.Drums || part.Role != PartRole.Beat)
            .Select(part => way.Lead != null && part.Role == PartRole.Tune ? part with { Instrument = way.Lead } : part)],
    };

    void Take(string[] words)
    {
        switch (words[0])
        {
            case "title": break;
            case "file": Files.Add((words[1], ReadArrangement(words[2..]))); break;
            case "key":
                Key = Harmony.Pitch(words[1]);
                Minor = OneOf("mode", words[2], "major", "minor") == "minor";
                break;
            case "tempo": Tempo = Number(words[1]); break;
            case "beats": Beats = (int)Number(words[1]); break;
            case "swing": Swing = Number(words[1]); break;
            case "loud": Loud = Number(words[1]); break;
            // Several form lines add up to one long form.
            case "form": Form = [.. Form, .. words[1..]]; break;
            case "part": Parts.Add(ScorePart.Read(words, Parts)); break;
            case "section":
                // "like" starts from a copy of an earlier section, and the lines that follow
                // replace or add to it. Using a name again replaces the section of that name.
                section = words[2] == "like" ? Find("section", words[3], Sections).Copy() : new() { Bars = (int)Number(words[2]) };
                Sections[words[1]] = section;
                break;
            case "chords":
                // The chords are built only to make a wrong name fail here, at its own line. The
                // section keeps the text, which Band reads later.
                foreach (var name in words[1..].Where(word => word is not ("|" or "-"))) Harmony.Chord(name);
                OpenSection().Chords = Bars(words);
                break;
            default:
                var part = Parts.Find(part => part.Name == words[0])
                    ?? throw Unknown("setting or part", words[0], Settings.Concat(Parts.Select(part => part.Name)));
                // All bars are checked before any is written, so a line with a mistake leaves the
                // section as it was.
                Bars(words).ForEach(part.Check);
                OpenSection().Write(part.Name, Bars(words));
                break;
        }
    }

    /// <summary>Forms come before the sections that they name, so they are looked at in a second reading.</summary>
    void CheckForm(string[] words)
    {
        // A form line separates names by spaces, the form option of a file line by commas. Other
        // lines name nothing to check.
        var named = words[0] == "form" ? words[1..] : words[0] == "file" ? ReadArrangement(words[2..]).Form?.Split(',') ?? [] : [];
        foreach (var name in named)
            if (Find("section", name, Sections).Chords.Count == 0) throw new FormatException($"section \"{name}\" has no chords");
    }

    ScoreSection OpenSection() => section ?? throw new FormatException("expected a \"section\" line above this one");

    static Arrangement ReadArrangement(string[] words)
    {
        var options = Options(words, "rings", "tempo", "lead", "drums", "form");
        // Looked up only so that an unknown instrument is noticed while the score is read.
        if (options.TryGetValue("lead", out var lead)) Instruments.Find(lead);
        var drums = OneOf("switch", options.GetValueOrDefault("drums", "on"), "on", "off") == "on";
        var tempo = options.TryGetValue("tempo", out var word) ? Number(word) : (double?)null;
        return new(options.Number("rings", 0), tempo, lead, drums, options.GetValueOrDefault("form"));
    }

    /// <summary>
    /// "chords | C G | Am |" gives "C G" and "Am". Empty bars vanish and later ones move up, so a
    /// silent bar needs a "." of its own.
    /// </summary>
    static List<string> Bars(string[] words) =>
        [.. string.Join(' ', words[1..]).Split('|', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)];
}
