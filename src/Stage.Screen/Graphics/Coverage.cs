using System.Runtime.InteropServices;
using SkiaSharp;

namespace Stage.Screen;

/// <summary>Where a picture has anything to show. Its clear margins need no drawing, and a solid picture no blending.</summary>
/// <param name="Box">In shares of its size.</param>
public readonly record struct Coverage(SKRect Box, bool IsSolid)
{
    const int Fringe = 6; // pixels that smoothing and the smaller copies spread into

    public static readonly Coverage Unknown = new(new(0, 0, 1, 1), IsSolid: false);

    /// <param name="picture">Premultiplied, four bytes a pixel. Any thread may ask.</param>
    public static Coverage Of(SKBitmap picture)
    {
        var pixels = MemoryMarshal.Cast<byte, uint>(picture.GetPixelSpan());
        if (!pixels.ContainsAnyInRange(0u, 0xFEFFFFFF)) return Unknown with { IsSolid = true };

        var box = SKRect.Empty;
        for (int y = 0; y < picture.Height; y++)
        {
            var row = pixels.Slice(y * picture.Width, picture.Width);
            int left = row.IndexOfAnyExcept(0u);
            if (left < 0) continue;
            var inked = new SKRect(left, y, row.LastIndexOfAnyExcept(0u) + 1, y + 1);
            box = box.IsEmpty ? inked : SKRect.Union(box, inked);
        }
        box.Inflate(Fringe, Fringe);
        return new(new(box.Left / picture.Width, box.Top / picture.Height, box.Right / picture.Width, box.Bottom / picture.Height), IsSolid: false);
    }
}
