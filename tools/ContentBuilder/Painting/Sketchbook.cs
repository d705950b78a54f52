/*
 * Reads the text files of a workshop into drawings and silhouettes, in two passes. ReadFile first
 * cuts each file into paragraphs, splits those with choices into variants and declares every
 * drawing with its strokes still as text. Only then does ReadStrokes parse the strokes, so a
 * drawing may use one that is declared further down or in a later file. A stroke that names
 * another drawing comes back through Find, which reads that one first and refuses circles.
 */
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace Pembra.Content;

/// <summary>All drawings of content/skin and content/scenery. content/skin/README.md tells how they are written.</summary>
public sealed partial class Sketchbook
{
    sealed record Line(Place Place, string Text);

    sealed record Entry(Drawing Drawing, List<Line> Lines);

    const string PartsHeading = "parts";

    /// <summary>
    /// The weak keys let a workshop and its book be collected together. GetValue may call its
    /// factory twice when threads race, but only one Lazy is kept, so the book is read once.
    /// </summary>
    static readonly ConditionalWeakTable<Workshop, Lazy<Sketchbook>> Books = [];

    readonly Workshop shop;
    readonly Dictionary<string, Entry> entries = [];
    /// <summary>
    /// A later silhouette of the same name replaces an earlier one, and both go before the icon
    /// package.
    /// </summary>
    readonly Dictionary<string, Silhouette> silhouettes = [];
    /// <summary>
    /// A drawing enters read as soon as its strokes are begun, and is in reading only until they
    /// are done.
    /// </summary>
    readonly HashSet<Drawing> reading = [], read = [];

    Sketchbook(Workshop shop)
    {
        this.shop = shop;
        foreach (var file in shop.Sources("skin", "*.txt").Concat(shop.Sources("scenery", "*.txt"))) ReadFile(file);
        // Needs all files read, as strokes look up drawings and silhouettes by name.
        foreach (var entry in entries.Values) ReadStrokes(entry);
    }

    /// <summary>
    /// Includes atlas pieces and parts, which have no Asset; PictureBaker leaves those out.
    /// </summary>
    public IEnumerable<Drawing> Drawings => entries.Values.Select(entry => entry.Drawing);

    /// <summary>The drawings of a workshop, read once for all its bakers.</summary>
    public static Sketchbook Of(Workshop shop) => Books.GetValue(shop, _ => new(() => new(shop))).Value;

    internal Drawing Find(string name, Place place)
    {
        if (!entries.TryGetValue(name, out var entry))
            throw new ContentException(place, $"no drawing \"{name}\"{Problems.Nearest(name, entries.Keys)}");
        // Has to come before ReadStrokes, which would return at once for a drawing in progress. If
        // A uses B and B uses A, reading A leads to B, and B's search for A ends here.
        if (reading.Contains(entry.Drawing)) throw new ContentException(place, $"\"{name}\" would be part of itself");
        ReadStrokes(entry);
        return entry.Drawing;
    }

    internal Silhouette Silhouette(string name, Place place) =>
        silhouettes.GetValueOrDefault(name) ?? Content.Silhouette.FromPackage(name)
        ?? throw new ContentException(place, $"no silhouette \"{name}\"{Problems.Nearest(name, silhouettes.Keys.Concat(Content.Silhouette.Names))}");

    /// <summary>
    /// Only builds the path and does not open the file, so a book can be read before the monsters
    /// are baked. Painters.Portrait throws if the picture cannot be loaded.
    /// </summary>
    internal Portrait Portrait(string monsterId, Place place) => int.TryParse(monsterId, out int id)
        ? new(Path.Join(shop.Baked, $"builtin/Cards/Drama/{MonsterConfig.AssetIdOf(id)}@2x.webp"))
        : throw new ContentException(place, $"expected a monster's id, found \"{monsterId}\"");

    void ReadFile(string file)
    {
        string[] heading = [];
        foreach (var lines in Paragraphs(file))
        {
            var words = Words(lines[0].Text);
            // A heading holds for all drawings below it until the next one, and not beyond the end
            // of its file.
            if (words is ["atlas", _] or ["folder" or "bundle", _] or [PartsHeading]) heading = words;
            else if (words is ["silhouette", var name, .. var rest])
                shop.Problems.Try(() => silhouettes[name] = Content.Silhouette.Read(rest, lines[0].Place));
            else shop.Problems.Try(() => Variants(lines).ForEach(variant => Declare(variant, heading)));
        }
    }

    /// <summary>Each line that starts at the margin, with the indented lines below it.</summary>
    static List<List<Line>> Paragraphs(string file)
    {
        var paragraphs = new List<List<Line>>();
        foreach (var (index, text) in File.ReadLines(file).Index())
        {
            if (text.Trim() is "" or ['#', ..]) continue;
            // The first line opens a paragraph even if it is indented, or there would be none to
            // add it to. Blank lines and comments are skipped above and do not end a paragraph.
            if (!char.IsWhiteSpace(text[0]) || paragraphs.Count == 0) paragraphs.Add([]);
            paragraphs[^1].Add(new(new(file, index + 1), text.Trim()));
        }
        return paragraphs;
    }

    /// <summary>A name with {a|b} stands for two drawings: each takes its own word of every such list, and $ repeats the name's.</summary>
    static List<List<Line>> Variants(List<Line> lines)
    {
        if (Choice().Match(lines[0].Text) is not { Success: true } first) return [lines];
        var choices = first.Groups[1].Value.Split('|');
        // "tab{On|Off} 40 : box {sun|stone}" becomes "tabOn 40 : box sun" and "tabOff 40 : box
        // stone", and a $ in any of the lines becomes On or Off. The whole list is built before
        // the first variant is declared, so a list of the wrong length stops them all.
        return [.. choices.Select((choice, index) => lines.ConvertAll(line => line with { Text = Choose(line, index).Replace("$", choice) }))];

        string Choose(Line line, int index) => Choice().Replace(line.Text, list =>
            list.Groups[1].Value.Split('|') is var words && words.Length == choices.Length
                ? words[index]
                : throw new ContentException(line.Place, $"expected {choices.Length} choices, found {words.Length} in {list.Value}"));
    }

    void Declare(List<Line> lines, string[] heading)
    {
        var place = lines[0].Place;
        // Only the first colon parts the halves; later ones belong to the strokes.
        var halves = lines[0].Text.Split(':', 2);
        if (Words(halves[0]) is not [var name, var sides, .. var options])
            throw new ContentException(place, "expected \"NAME WIDTHxHEIGHT : strokes\"");
        if (heading.Length == 0)
            throw new ContentException(place, $"no atlas holds \"{name}\"; put \"atlas NAME\", \"folder PATH\" or \"parts\" above it");

        string[] flags = ["tile", "coarse", "border="];
        if (options.FirstOrDefault(option => !flags.Any(option.StartsWith)) is { } odd)
            throw new ContentException(place, $"no option \"{odd}\" before the colon{Problems.Nearest(odd, flags)}");

        var size = StrokeReader.Numbers(sides, place, 1, 2);
        var edges = StrokeReader.Numbers(options.FirstOrDefault(option => option.StartsWith("border="))?[7..] ?? "0", place, 1, 2, 4);
        // One number serves all four edges, two repeat as 8, 4, 8, 4, and four are taken as they
        // stand. X and Z count against the width, Y and W against the height.
        var border = new Vector4(edges[0], edges[1 % edges.Length], edges[2 % edges.Length], edges[^1]);
        if (border.X + border.Z >= size[0] || border.Y + border.W >= size[^1])
            throw new ContentException(place, $"nothing of \"{name}\" is left between its borders");

        // The folder is part of the name, so equal names in different folders do not clash.
        var asset = heading is ["folder" or "bundle", var folder] ? $"{folder}/{name}" : null;
        var drawing = new Drawing(asset ?? name, place, new SKSize(size[0], size[^1]))
        {
            Atlas = heading is ["atlas", var atlas] ? atlas : null,
            Asset = asset,
            Bundle = heading is ["bundle", var bundle] ? bundle : null,
            Border = border,
            Density = asset != null && options.Contains("coarse") ? 1 : 2,
            Tiles = options.Contains("tile"),
        };
        // The first drawing of a name stays and the later one is reported. Without a colon the
        // first line of strokes is empty, which ReadStrokes skips.
        if (entries.TryAdd(drawing.Name, new(drawing, [new(place, halves.ElementAtOrDefault(1) ?? ""), .. lines.Skip(1)]))) return;
        var other = entries[drawing.Name].Drawing.Place;
        throw new ContentException(place, $"\"{drawing.Name}\" is drawn already in {Path.GetFileName(other.File)}({other.Line})");
    }

    void ReadStrokes(Entry entry)
    {
        var drawing = entry.Drawing;
        // Both the constructor and Find come here, so a drawing that others use is often read
        // already; without this its strokes would be added twice.
        if (!read.Add(drawing)) return;
        reading.Add(drawing);
        foreach (var line in entry.Lines)
        {
            // A plus parts strokes only with spaces round it.
            foreach (var words in line.Text.Split(" + ").Select(Words).Where(words => words.Length > 0))
                shop.Problems.Try(() => drawing.Strokes.Add(new StrokeReader(this, line.Place, drawing.Size).Read(words)));
        }
        reading.Remove(drawing);
    }

    static string[] Words(string text) => [.. Word().Matches(text).Select(match => match.Value)];

    /// <summary>
    /// Quoted text counts as one word, spaces and quotes included, if the quote opens the word.
    /// </summary>
    [GeneratedRegex("\"[^\"]*\"|\\S+")]
    private static partial Regex Word();

    [GeneratedRegex(@"\{([^}]*)\}")]
    private static partial Regex Choice();
}
