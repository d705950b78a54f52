using System.Text.Json;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace Pembra.Content;

/// <summary>The bare shape of an icon in a square: one of our own, or one of the icon package.</summary>
sealed partial class Silhouette(float side, string filled, string lines = "", float width = 0)
{
    static readonly Lazy<JsonElement> Package = new(() =>
    {
        var file = NpmPackages.PathOf("@iconify-json/game-icons/icons.json");
        return JsonDocument.Parse(File.ReadAllBytes(file)).RootElement.GetProperty("icons");
    });

    public static IEnumerable<string> Names => Package.Value.EnumerateObject().Select(icon => icon.Name);

    public string Recipe => FormattableString.Invariant($"{filled} {lines} {width}");

    public static Silhouette? FromPackage(string name) => Package.Value.TryGetProperty(name, out var icon)
        ? new(512, string.Join(" M0 0 ", PathData().Matches(icon.GetProperty("body").GetString()!).Select(match => match.Groups[1].Value)))
        : null;

    /// <summary>Reads <c>fill "PATH"</c>, <c>line WIDTH "PATH"</c> or both, in a square of 100.</summary>
    public static Silhouette Read(string[] words, Place place)
    {
        return words switch
        {
            ["fill", var filled] => new(100, Checked(filled)),
            ["line", var width, var lines] => new(100, "", Checked(lines), StrokeReader.Numbers(width, place, 1)[0]),
            ["fill", var filled, "line", var width, var lines] => new(100, Checked(filled), Checked(lines), StrokeReader.Numbers(width, place, 1)[0]),
            _ => throw new ContentException(place, "expected fill \"PATH\", line WIDTH \"PATH\" or both"),
        };

        string Checked(string quoted)
        {
            using var path = SKPath.ParseSvgPathData(quoted.Trim('"'));
            return path != null ? quoted.Trim('"') : throw new ContentException(place, $"{quoted} is no SVG path");
        }
    }

    /// <summary>Paints the shape around the origin, grown on every side by some canvas units.</summary>
    public void Paint(SKCanvas canvas, float size, float grown, SKColor[] downwards)
    {
        var scale = size / side;
        using var shader = Paintbrush.Down(side * 0.1f, side * 0.9f, downwards);
        using var paint = new SKPaint { IsAntialias = true, Shader = shader, StrokeJoin = SKStrokeJoin.Round, StrokeCap = SKStrokeCap.Round };
        canvas.Save();
        canvas.Scale(scale);
        canvas.Translate(-side / 2, -side / 2);

        // Our own shapes get soft corners, and holes wherever their outlines cross.
        var own = side == 100;
        using var body = SKPath.ParseSvgPathData(filled) ?? new SKPath();
        if (own) body.FillType = SKPathFillType.EvenOdd;
        canvas.DrawPath(body, paint);
        paint.IsStroke = true;
        paint.StrokeWidth = 2 * grown / scale + (own ? 5 : 0);
        if (paint.StrokeWidth > 0) canvas.DrawPath(body, paint);

        using var strokes = SKPath.ParseSvgPathData(lines) ?? new SKPath();
        paint.StrokeWidth = width + 2 * grown / scale;
        canvas.DrawPath(strokes, paint);
        canvas.Restore();
    }

    [GeneratedRegex(" d=\"([^\"]+)\"")]
    private static partial Regex PathData();
}
