/*
 * Turns a drama script into table rows and English texts, one row for each line spoken or
 * narrated. Read finds the family by the folder's name and hands the lines in order to Take, which
 * sorts them by how they open. Directions and cues fill the cells in next; Say joins them to the
 * line that follows, numbers it, and stores its words in the shared TextBook under the same id. So
 * a heading must come first, and directions before the line they belong to.
 */
using System.Text.RegularExpressions;

namespace Pembra.Content;

/// <summary>A family of dramas: its folder in content/dramas/ (also its key in the version record), its table and its text package.</summary>
public sealed record DramaFamily(string Folder, string Table, string Package)
{
    public static readonly DramaFamily[] All =
    [
        new("pve", "pveDrama", "Drama"),
        new("event", "eventDrama", "EventDrama"),
        new("sub", "subDrama", "SubDrama"),
        new("gachaIntro", "gachaIntroDrama", "GachaIntroDrama"),
        new("wb", "wbDrama", "WbDrama"),
    ];
}

/// <summary>One file of content/dramas/, read into drama rows and their English texts.</summary>
public sealed partial class DramaScript
{
    /// <summary>The track name that stops the music.</summary>
    public const string Silence = "BGM_Drama_Clear";

    readonly TextBook texts;
    /// <summary>
    /// "You" is entered before the monsters, so TryAdd leaves it at 0 even if a monster bears that
    /// name.
    /// </summary>
    readonly Dictionary<string, string> speakers = new() { ["You"] = "0" };
    /// <summary>
    /// Cells gathered for the coming line; they wait here across lines until Say takes them.
    /// </summary>
    Dictionary<string, string> next = [];
    string? drama;
    int count;

    static readonly string[] Filled = ["{Username}", "{monstername}", "{nl}", "{zwsp}"];

    /// <summary>
    /// The download id is the file name up to its first dot, so 12.txt and 12.b.txt both give 12.
    /// </summary>
    DramaScript(DramaFamily family, string file, TextBook texts)
    {
        this.texts = texts;
        Family = family;
        Download = Path.GetFileName(file).Split('.')[0];
        foreach (var id in texts.KeysOf("MonsterName"))
        {
            speakers.TryAdd(texts.Find("MonsterName", id)!, id);
            speakers[id] = id; // for the second of two who share a name
        }
    }

    public DramaFamily Family { get; }

    /// <summary>The id under which the game downloads these dramas: their chapter, event or side story.</summary>
    public string Download { get; }

    public List<TableRow> Rows { get; } = [];

    public static DramaScript Read(string file, TextBook texts, Problems problems)
    {
        var folder = Path.GetFileName(Path.GetDirectoryName(file))!;
        var family = DramaFamily.All.FirstOrDefault(family => family.Folder == folder) ?? throw new ContentException(
            new(file), $"no kind of drama \"{folder}\"{Problems.Nearest(folder, DramaFamily.All.Select(family => family.Folder))}");

        var script = new DramaScript(family, file, texts);
        foreach (var (line, place) in TextBook.Lines(file)) problems.Try(() => script.Take(line.TrimEnd(), place));
        if (script.next.Count > 0) problems.Add(new(file), "the last directions have no line after them");
        return script;
    }

    void Take(string line, Place place)
    {
        if (Heading().Match(line) is { Success: true } heading)
        {
            if (next.Count > 0) throw new ContentException(place, "the directions above have no line after them");
            drama = heading.Groups[1].Value;
            count = 0;
        }
        else if (line[0] == '@') Direct(line, place);
        else if (line[0] == '>')
        {
            next["hn"] = "true";
            Say(line[1..], place);
        }
        else if (Speech().Match(line) is { Success: true } speech)
        {
            var name = speech.Groups["who"].Value;
            next["sid"] = speakers.GetValueOrDefault(name)
                ?? throw new ContentException(place, $"nobody is called \"{name}\"{Problems.Nearest(name, speakers.Keys)}");
            foreach (var cue in speech.Groups["cues"].Value.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
                Cue(cue);
            Say(speech.Groups["text"].Value, place);
        }
        else throw new ContentException(place, $"expected \"== id\", \"@direction\", \"> narration\" or \"Name: words\", found \"{line}\"");
    }

    void Direct(string line, Place place)
    {
        var words = line.Split(' ', 2, StringSplitOptions.TrimEntries);
        var (column, value) = words switch
        {
            ["@background", var picture] => ("bgi", picture),
            ["@effect", var effect] => ("bge", effect),
            ["@music", var track] => ("bgm", track),
            ["@silence"] => ("bgm", Silence),
            _ => throw new ContentException(place, $"expected @background, @effect or @music with a name, or @silence, found \"{line}\""),
        };
        // This stops known effects that have no kind; a word that is no BgEffect passes here.
        if (column == "bge" && Enum.TryParse<BgEffect>(value, out var known) && DramaEffect.KindOf(known) == DramaEffect.EffectType.None)
            throw new ContentException(place, $"{known} shows nothing; a scene comes out of the dark with {BgEffect.FadeWhite}");
        // A second direction for the same column replaces the first.
        next[column] = value;
    }

    void Cue(string cue)
    {
        // What fits none of the cue words is taken whole as the value of se, spaces included; so
        // is "box" with nothing after it.
        var (column, value) = cue.Split(' ', 2) switch
        {
            ["enter", var how] => ("ss", how),
            ["box", var effect] => ("le", effect),
            ["voice", var clip] => ("voice", clip),
            ["unknown"] => ("hsn", "true"),
            ["nameless"] => ("hn", "true"),
            _ => ("se", cue),
        };
        next[column] = value;
    }

    void Say(string words, Place place)
    {
        // next is emptied before the checks, so a line that fails here takes its directions with
        // it and they don't slip onto the line after.
        var cells = next;
        next = [];
        foreach (Match mark in Placeholder().Matches(words))
            if (!Filled.Contains(mark.Value))
                throw new ContentException(place, $"the game fills in no {mark}{Problems.Nearest(mark.Value, Filled)}");

        cells["dramaId"] = drama ?? throw new ContentException(place, "expected \"== id\" before the first line");
        // The third line of drama 1201 gets the id 1201003; past 999 the number grows to four
        // digits. A heading sets the count back to 0.
        cells["descId"] = $"{drama}{++count:000}";
        Rows.Add(new(TableShape.All[Family.Table], place, cells));
        texts.Add(TextBook.English, Family.Package, cells["descId"], words.Trim(), place);
    }

    /// <summary>
    /// Braces around anything but word characters don't match, so {two words} stays as plain text.
    /// </summary>
    [GeneratedRegex(@"\{\w+\}")]
    private static partial Regex Placeholder();

    /// <summary>
    /// In "== 1201 The cave" the id is 1201, and what follows the space is ignored.
    /// </summary>
    [GeneratedRegex(@"^==\s*(\d+)(\s.*)?$")]
    private static partial Regex Heading();

    /// <summary>
    /// The name ends at the first colon or bracket, so later colons belong to the text. "Mira
    /// (enter left, nameless): Wait: look" gives the name Mira, two cues and the text " Wait:
    /// look"; the colon must follow the closing bracket directly.
    /// </summary>
    [GeneratedRegex(@"^(?<who>[^:(]+?)\s*(\((?<cues>[^)]*)\))?:(?<text>.+)$")]
    private static partial Regex Speech();
}
