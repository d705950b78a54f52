/*
 * Turns the words of one stroke into a Stroke in two passes. Read first sorts the words behind the
 * painter's name into a dictionary of named values and a queue of plain ones; then it walks the
 * painter's parameters and lets Argument take each value from there, turned into the parameter's
 * type by Value. Where works out the spots and the size from what was named. Dictionary and queue
 * belong to the instance and are not emptied at the start of Read, so each stroke needs a reader
 * of its own.
 */
using System.Globalization;
using System.Reflection;
using SkiaSharp;

namespace Pembra.Content;

/// <summary>Reads the words of one stroke: the painter's name, then its parameters in order or by name, and where it paints.</summary>
sealed class StrokeReader(Sketchbook book, Place place, SKSize picture)
{
    /// <summary>
    /// Options that each painter takes besides its own parameters. A painter's parameter with one
    /// of these names would share its value with the placing.
    /// </summary>
    static readonly string[] Placing = ["at", "size", "in", "inset", "turn", "alpha", "flip"];

    readonly Dictionary<string, string> named = [];
    readonly Queue<string> plain = [];

    /// <summary>
    /// Painters are found by reflection, so a new public static method there is a new word here.
    /// Names must differ by more than case: two overloads would be the same key and ToDictionary
    /// would throw.
    /// </summary>
    public static Dictionary<string, MethodInfo> Known { get; } =
        typeof(Painters).GetMethods(BindingFlags.Public | BindingFlags.Static).ToDictionary(method => method.Name.ToLowerInvariant());

    /// <summary>
    /// Accepts only as many numbers as counts allows. With 2 and 3 allowed, "10,20" and "10,20,2"
    /// pass and "10" is reported.
    /// </summary>
    public static float[] Numbers(string text, Place place, params int[] counts)
    {
        // Comma and x part numbers alike, so "120x80" and "120,80" both give 120 and 80.
        var parts = text.Split(',', 'x');
        if (counts.Contains(parts.Length) && parts.All(part => float.TryParse(part, CultureInfo.InvariantCulture, out _)))
            return [.. parts.Select(part => float.Parse(part, CultureInfo.InvariantCulture))];
        throw new ContentException(place, $"expected {(counts is [1] ? "a number" : string.Join(" or ", counts) + " numbers")}, found \"{text}\"");
    }

    public Stroke Read(string[] words)
    {
        if (!Known.TryGetValue(words[0], out var painter)) throw Unknown("painter", words[0], Known.Keys);
        // The first two parameters are the canvas and the box, which Stroke.Paint hands over
        // itself.
        var parameters = painter.GetParameters()[2..];
        var options = parameters.Select(parameter => parameter.Name!).Concat(Placing).ToList();
        foreach (var word in words[1..])
        {
            // A quoted word stays plain even if it holds "=". Only the first "=" splits, so a
            // value may hold more of them, and an option given twice keeps its last value.
            if (word[0] != '"' && word.Split('=', 2) is [var option, var value])
                named[options.Contains(option) ? option : throw Unknown($"option of {words[0]}", option, options)] = value;
            else if (word == "flip" || parameters.Any(parameter => parameter.ParameterType == typeof(bool) && parameter.Name == word))
                named[word] = "";
            else plain.Enqueue(word.Trim('"'));
        }

        // ToArray makes the arguments here and now, in the order of the parameters. The check
        // below needs that: what is still queued afterwards belongs to no parameter.
        var arguments = parameters.Select(Argument).ToArray();
        if (plain.Count > 0) throw Unknown($"option of {words[0]}", plain.Peek(), options);
        var (spots, size) = Where(arguments is [Drawing part, ..] ? part.Size : picture);
        return new Stroke(string.Join(' ', words), painter, arguments)
        {
            Spots = spots,
            Size = size,
            Turn = Number("turn", 0),
            Alpha = Number("alpha", 1),
            Flip = named.ContainsKey("flip"),
        };
    }

    (Vector3[] Spots, SKSize Size) Where(SKSize natural)
    {
        // "in" settles everything, and "at", "size" and "inset" go unread. "10,20,100,50" is a box
        // of 100 by 50 with its middle at 60, 45.
        if (named.TryGetValue("in", out var area) && Numbers(area, place, 4) is [var x, var y, var width, var height])
            return ([new(x + width / 2, y + height / 2, 1)], new(width, height));

        var inset = 2 * Number("inset", 0);
        // Without "at" the stroke fills the picture less the inset on each side: inset 10 in 200
        // by 100 leaves 180 by 80.
        var size = named.ContainsKey("at") ? natural : new(picture.Width - inset, picture.Height - inset);
        // One number makes a square, because first and last side are then the same.
        if (named.TryGetValue("size", out var given) && Numbers(given, place, 1, 2) is var sides) size = new(sides[0], sides[^1]);
        if (!named.TryGetValue("at", out var at)) return ([new(picture.Width / 2, picture.Height / 2, 1)], size);
        var spots = at.Split(';').Select(spot => Numbers(spot, place, 2, 3));
        return ([.. spots.Select(spot => new Vector3(spot[0], spot[1], spot.Length > 2 ? spot[2] : 1))], size);
    }

    object? Argument(ParameterInfo parameter)
    {
        var type = Nullable.GetUnderlyingType(parameter.ParameterType) ?? parameter.ParameterType;
        if (type == typeof(bool)) return named.ContainsKey(parameter.Name!);
        // A name goes before the queue and leaves it untouched: for parameters a, b, c the words
        // "b=2 1 3" give a = 1, b = 2, c = 3.
        if (named.TryGetValue(parameter.Name!, out var word) || plain.TryDequeue(out word)) return Value(type, word);
        return parameter.HasDefaultValue ? parameter.DefaultValue : throw new ContentException(place, $"\"{parameter.Name}\" is missing");
    }

    object Value(Type type, string word)
    {
        if (type == typeof(float)) return Numbers(word, place, 1)[0];
        if (type == typeof(int)) return (int)Numbers(word, place, 1)[0];
        if (type == typeof(SKColor)) return Colour(word);
        // A ramp's name stands for all its shades here, so the array can be longer than the list
        // of words.
        if (type == typeof(SKColor[])) return word.Split(',').SelectMany(Shades).ToArray();
        if (type == typeof(Ramp)) return Tone(word);
        if (type == typeof(Ramp[])) return word.Split(',').Select(Tone).ToArray();
        if (type == typeof(Silhouette)) return book.Silhouette(word, place);
        if (type == typeof(Portrait)) return book.Portrait(word, place);
        if (type == typeof(Drawing)) return book.Find(word, place);
        if (type == typeof(SKPath)) return SKPath.ParseSvgPathData(word) ?? throw new ContentException(place, $"\"{word}\" is no SVG path");
        return word;
    }

    SKColor[] Shades(string word) => Ramp.Named.TryGetValue(word, out var ramp) ? ramp.Shades : [Colour(word)];

    SKColor Colour(string word) => Ramp.ColourOf(word) ?? throw Unknown("colour", word, Ramp.ColourNames);

    Ramp Tone(string word) => Ramp.Named.TryGetValue(word, out var ramp) ? ramp : Ramp.Around(Colour(word));

    float Number(string option, float normal) => named.TryGetValue(option, out var word) ? Numbers(word, place, 1)[0] : normal;

    ContentException Unknown(string kind, string word, IEnumerable<string> known) =>
        new(place, $"no {kind} \"{word}\"{Problems.Nearest(word, known)}");
}
