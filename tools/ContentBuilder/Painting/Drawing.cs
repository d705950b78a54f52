using SkiaSharp;

namespace Pembra.Content;

/// <summary>A sprite, a picture of its own, or a part that others use: a size in canvas units and the strokes that fill it.</summary>
public sealed class Drawing(string name, Place place, SKSize size)
{
    public string Name => name;
    public Place Place => place;
    public SKSize Size => size;

    /// <summary>The atlas that holds it, if it is a sprite.</summary>
    public string? Atlas { get; init; }

    /// <summary>Its asset path, if it is a picture of its own.</summary>
    public string? Asset { get; init; }

    /// <summary>The key of the bundle that holds it, if it is a picture to download.</summary>
    public string? Bundle { get; init; }

    /// <summary>The edges that are not stretched: left, top, right, bottom.</summary>
    public Vector4 Border { get; init; }

    /// <summary>Pixels to a canvas unit.</summary>
    public int Density { get; init; } = 2;

    /// <summary>What hangs over one side comes in again at the other.</summary>
    public bool Tiles { get; init; }

    /// <summary>Once rendered: nothing of it lies in the outermost unit.</summary>
    public bool HasClearRim { get; private set; }

    internal List<Stroke> Strokes { get; } = [];

    internal IEnumerable<Portrait> Portraits => Strokes.SelectMany(stroke => stroke.Portraits);

    /// <summary>Everything that decides how it looks, the parts and silhouettes that it uses included.</summary>
    public string Recipe => FormattableString.Invariant($"{name} {size.Width} {size.Height} {Border} {Density} {Tiles}\n")
        + string.Join('\n', Strokes.Select(stroke => stroke.Recipe));

    public SKImage Render()
    {
        using var surface = SKSurface.Create(new SKImageInfo((int)size.Width * Density, (int)size.Height * Density, SKColorType.Rgba8888));
        surface.Canvas.Scale(Density);
        Paint(surface.Canvas);
        var image = surface.Snapshot();
        if (Strokes.All(stroke => stroke.IsLettering) && HasOnRim(image, alpha: 100))
            throw new ContentException(place, $"the letters of \"{name}\" are cut off");
        HasClearRim = !Enumerable.Range(0, Density).Any(depth => HasOnRim(image, alpha: 1, depth));
        return image;
    }

    /// <summary>Whether anything of at least this alpha lies so many pixels from an edge.</summary>
    static bool HasOnRim(SKImage image, byte alpha, int depth = 0)
    {
        using var pixels = image.PeekPixels();
        var right = image.Width - 1 - depth;
        var bottom = image.Height - 1 - depth;
        return Enumerable.Range(0, image.Width).Any(x => IsThere(x, depth) || IsThere(x, bottom))
            || Enumerable.Range(0, image.Height).Any(y => IsThere(depth, y) || IsThere(right, y));

        bool IsThere(int x, int y) => pixels.GetPixelColor(x, y).Alpha >= alpha;
    }

    internal void Paint(SKCanvas canvas)
    {
        float[] shifts = Tiles ? [0, -size.Width, size.Width] : [0];
        foreach (var stroke in Strokes) stroke.Paint(canvas, shifts);
    }
}
