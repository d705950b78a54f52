/*
 * Holds the palette and turns colour words into colours. A Ramp is four steps of one hue: Light,
 * Main and Deep shade a face from top to bottom, and Lip is the dark edge below it. Named ramps
 * are parsed from text once, when the type is first used; Around works out a ramp for any other
 * colour. ColourOf looks words up in Named and then picks a step, and gives null for a word it
 * does not know.
 */
using SkiaSharp;

namespace Pembra.Content;

/// <summary>A colour in the steps that a toy-like piece needs, and the named colours of the art.</summary>
readonly record struct Ramp(SKColor Light, SKColor Main, SKColor Deep, SKColor Lip)
{
    public static readonly SKColor Ink = SKColor.Parse("#3A2150");

    /// <summary>
    /// Each text lists Light, Main, Deep and Lip in this order. Names are found in any case, but
    /// the step after the dot must be in lower case: "SUN.deep" works, "sun.Deep" gives null.
    /// </summary>
    public static readonly Dictionary<string, Ramp> Named = new(StringComparer.OrdinalIgnoreCase)
    {
        ["sun"] = Of("#FFE98A #FFC22E #FF9E1C #C8620F"),
        ["sky"] = Of("#8FE6FF #3FB4F5 #2788E6 #1C55AE"),
        ["berry"] = Of("#FFA3B5 #FF5F81 #EC3C6C #A81E52"),
        ["leaf"] = Of("#BDF07A #6CCB46 #3FA544 #23703A"),
        ["stone"] = Of("#E3DDEB #B9AFC8 #978BAA #665A7B"),
        ["plum"] = Of("#B7A2EE #8C74D4 #6C57AE #41347C"),
        ["paper"] = Of("#FFFFFF #FFF8E8 #FBE6C2 #E9C48E"),
        ["night"] = Of("#7A63C7 #41347C #33285E #221A45"),
        ["wood"] = Of("#EDBB7E #CC8B52 #A8663F #74415A"),
        ["divina"] = Of("#FFF3B0 #FFD24A #F5A623 #A8630F"),
        ["phantom"] = Of("#D9B8FF #9A63F0 #6A37C8 #3D1C86"),
        ["anima"] = Of("#C6F28A #67C957 #2F9E5B #17643F"),
        ["rarity"] = Of("#FFE58A #FF9EC4 #A99BFF #6A37C8"),
        ["cloud"] = Of("#FFFFFF #E8F7FF #B9DDF5 #8FB8E0"),
        ["crown"] = Of("#8FE06A #4DB85A #2E8B57 #1E5A46"),
        ["bush"] = Of("#74CF62 #3FA35C #2A7A5C #1E5A46"),
        ["blossom"] = Of("#FFD0DC #FF94B4 #D9608F #A84070"),
    };

    /// <summary>
    /// Must stay in line with the names that Step knows, since ColourNames builds its list from
    /// these.
    /// </summary>
    static readonly string[] Steps = ["light", "main", "deep", "lip"];

    /// <summary>
    /// Each ramp gives five names, such as "sun", "sun.light" and so on to "sun.lip"; the bare name
    /// means the main step.
    /// </summary>
    public static IEnumerable<string> ColourNames =>
        Named.Keys.SelectMany(name => Steps.Select(step => $"{name}.{step}").Prepend(name)).Concat(["ink", "white", "clear"]);

    /// <summary>
    /// A new array at each call, so changing one does not touch the ramp.
    /// </summary>
    public SKColor[] Shades => [Light, Main, Deep];

    /// <summary>Steps for any colour. They keep its saturation, so that neither lights nor shadows turn grey.</summary>
    public static Ramp Around(SKColor main)
    {
        main.ToHsl(out var hue, out var saturation, out var lightness);
        // A lightness of 50 becomes 63 for Light, 43 for Deep and 36 for Lip before Ink is mixed
        // in. The cap of 99 matters for pale colours: 90 would give 107.
        return new(Lit(1.1f, 8), main, Lit(0.86f, 0), Lit(0.72f, 0).Mix(Ink, 0.3f));

        SKColor Lit(float factor, float more) => SKColor.FromHsl(hue, saturation, MathF.Min(99, lightness * factor + more));
    }

    /// <summary>Reads "#RRGGBB", "ink", "sun" or "sun.deep", each with an opacity such as "/0.5" if wanted.</summary>
    public static SKColor? ColourOf(string word) => word.Split('/') switch
    {
        [var colour, var part] => float.TryParse(part, System.Globalization.CultureInfo.InvariantCulture, out var alpha)
            ? ColourOf(colour)?.Fade(alpha)
            : null,
        ["ink"] => Ink,
        ["white"] => SKColors.White,
        ["clear"] => SKColors.Transparent,
        [['#', ..]] => word.Length == 7 && SKColor.TryParse(word, out var parsed) ? parsed : null,
        _ => Named.TryGetValue(word.Split('.')[0], out var ramp) ? ramp.Step(word.Split('.').ElementAtOrDefault(1) ?? "main") : null,
    };

    SKColor? Step(string name) => name switch { "light" => Light, "main" => Main, "deep" => Deep, "lip" => Lip, _ => null };

    static Ramp Of(string colours)
    {
        // Exactly one space may stand between colours, as an empty piece fails to parse. Fewer
        // than four throw, and this runs while Named is being filled, so one bad entry makes the
        // whole type unusable.
        var steps = Array.ConvertAll(colours.Split(' '), SKColor.Parse);
        return new(steps[0], steps[1], steps[2], steps[3]);
    }
}
