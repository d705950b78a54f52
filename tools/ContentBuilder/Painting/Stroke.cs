using System.Reflection;
using SkiaSharp;

namespace Pembra.Content;

/// <summary>One call of a painter, with the places where it paints.</summary>
sealed class Stroke(string text, MethodInfo painter, object?[] arguments)
{
    /// <summary>The middle of the painter's box and its scale, once for each time that it paints.</summary>
    public required Vector3[] Spots { get; init; }

    public required SKSize Size { get; init; }
    public float Turn { get; init; }
    public float Alpha { get; init; } = 1;
    public bool Flip { get; init; }

    public string Recipe =>
        text + string.Concat(arguments.Select(given => given switch { Drawing part => part.Recipe, Silhouette shape => shape.Recipe, _ => "" }));

    /// <summary>Whether it paints nothing but words.</summary>
    public bool IsLettering => painter.Name is nameof(Painters.Words) or nameof(Painters.Letters);

    public IEnumerable<Portrait> Portraits => arguments.OfType<Portrait>().Concat(arguments.OfType<Drawing>().SelectMany(part => part.Portraits));

    /// <param name="shifts">How far to the side it is painted again. Each spot's copies follow one another, so that all edges overlap alike.</param>
    public void Paint(SKCanvas canvas, float[] shifts)
    {
        var box = SKRect.Create(-Size.Width / 2, -Size.Height / 2, Size.Width, Size.Height);
        using var veil = new SKPaint { Color = SKColors.White.Fade(Alpha) };
        foreach (var (spot, shift) in Spots.SelectMany(spot => shifts.Select(shift => (spot, shift))))
        {
            var before = Alpha < 1 ? canvas.SaveLayer(veil) : canvas.Save();
            canvas.Translate(spot.X + shift, spot.Y);
            canvas.RotateDegrees(Turn);
            canvas.Scale(Flip ? -spot.Z : spot.Z, spot.Z);
            painter.Invoke(null, BindingFlags.DoNotWrapExceptions, null, [canvas, box, .. arguments], null);
            canvas.RestoreToCount(before);
        }
    }
}
