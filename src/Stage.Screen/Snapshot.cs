using SkiaSharp;

namespace Stage.Screen;

/// <summary>Pictures of the world as it stands, without any display.</summary>
public static class Snapshot
{
    static Painter? painter;

    /// <summary>As large as the <see cref="Display"/>; for the caller to dispose.</summary>
    public static SKBitmap Take() => Window.Hidden.Borrow(() =>
    {
        World.Layout();
        using var target = new Target(Window.Hidden.GL, Display.Width, Display.Height);
        (painter ??= new(Window.Hidden.GL)).Paint(target);
        return target.Read();
    });

    /// <summary>Writes a PNG file.</summary>
    public static void Save(string file)
    {
        using var picture = Take();
        Save(picture, file);
    }

    public static void Save(SKBitmap picture, string file)
    {
        using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        File.WriteAllBytes(file, png.AsSpan());
    }
}
