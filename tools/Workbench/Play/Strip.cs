/*
 * Lays screens out in a grid on one bitmap, or takes a drawn surface as it is, and passes the
 * result to Snapshot.Save.
 */
using SkiaSharp;
using Stage.Screen;

namespace Pembra.Bench;

public static class Strip
{
    const int InRow = 4;

    /// <summary>Writes pictures of one size side by side, four to a row, and disposes them.</summary>
    public static void Save(List<SKBitmap> pictures, string file)
    {
        // The first picture sets the cell size for the whole grid, so the list must not be empty.
        int width = pictures[0].Width, height = pictures[0].Height;
        // The row count rounds up: five pictures give (5 + 3) / 4 = 2 rows.
        using var strip = new SKBitmap(width * Math.Min(pictures.Count, InRow), height * ((pictures.Count + InRow - 1) / InRow));
        using var canvas = new SKCanvas(strip);
        foreach (var (i, picture) in pictures.Index())
        {
            using var image = SKImage.FromBitmap(picture);
            canvas.DrawImage(image, width * (i % InRow), height * (i / InRow), SKSamplingOptions.Default);
            picture.Dispose();
        }
        Snapshot.Save(strip, file);
    }

    public static void Save(SKSurface sheet, string file)
    {
        using var image = sheet.Snapshot();
        using var picture = SKBitmap.FromImage(image);
        Snapshot.Save(picture, file);
    }
}
