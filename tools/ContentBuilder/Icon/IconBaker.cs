/*
 * Turns one finished icon picture into builtin/Icon.png: Jobs offers the work only if that picture
 * already lies in the baked folder, and Bake clips it to a rounded square and draws a border
 * around it.
 */
using SkiaSharp;

namespace Pembra.Content;

/// <summary>Frames Cindertot's face as the icon of the window and the program.</summary>
public sealed class IconBaker : Baker
{
    /// <summary>
    /// The margin of 10 leaves room for the outer half, 9 pixels, of the widest border line.
    /// </summary>
    const int Size = 256, Margin = 10, Corner = 54;

    public override Phase Phase => Phase.Data;

    public override IEnumerable<Job> Jobs(Workshop shop)
    {
        string face = Path.Join(shop.BuiltIn, "Cards", "Icons", "100001@2x.webp");
        return File.Exists(face) ? [new("icon", output => Bake(face, output)) { Files = [face] }] : [];
    }

    static void Bake(string face, Output output)
    {
        using var picture = SKImage.FromEncodedData(face);
        using var surface = SKSurface.Create(new SKImageInfo(Size, Size));
        using var frame = new SKRoundRect(new(Margin, Margin, Size - Margin, Size - Margin), Corner);
        var canvas = surface.Canvas;
        canvas.Save();
        canvas.ClipRoundRect(frame, antialias: true);
        canvas.DrawImage(picture, frame.Rect, new SKSamplingOptions(SKCubicResampler.Mitchell));
        // Lifts the clip, which would cut off the border's outer half.
        canvas.Restore();
        // The broad dark line goes first; the narrower one then leaves 4.5 pixels of it on either
        // side.
        foreach (var (color, width) in new[] { (0xFF2A1B45, 18), (0xFFFFD45A, 9) })
        {
            using var line = new SKPaint { Color = color, StrokeWidth = width, IsStroke = true, IsAntialias = true };
            canvas.DrawRoundRect(frame, line);
        }
        using var icon = surface.Snapshot();
        output.Write("builtin/Icon.png", icon);
    }
}
