using SkiaSharp;

namespace Pembra.Content;

/// <summary>Paints the drawings that are files of their own: scenery, items, logos.</summary>
public class PictureBaker : Baker
{
    const string LooseFolder = "adhoc/";

    public override Phase Phase => Phase.Art;

    /// <summary>Where a picture is baked to, without the ending.</summary>
    public static string FileOf(Drawing picture) => IsLoose(picture)
        ? $"served/{picture.Asset}"
        : $"{(picture.Bundle is { } key ? Output.InBundle(key) : "builtin/")}{picture.Asset}{(picture.Density == 2 ? "@2x" : "")}";

    public override IEnumerable<Job> Jobs(Workshop shop) =>
        from picture in Sketchbook.Of(shop).Drawings
        where picture.Asset != null && picture.Portraits.Any() == (Phase != Phase.Art)
        select new Job(picture.Name, output => Bake(picture, output))
        {
            Recipe = picture.Recipe,
            Files = [shop.Source("package-lock.json"), .. picture.Portraits.Select(portrait => portrait.File).Distinct()],
            Slow = picture.Size.Height > 1000,
        };

    static bool IsLoose(Drawing picture) => picture.Asset!.StartsWith(LooseFolder);

    static void Bake(Drawing picture, Output output)
    {
        using var image = picture.Render();
        if (IsLoose(picture)) WriteAsPng(FileOf(picture), image, output);
        else output.WritePicture(FileOf(picture), image);
    }

    // Their addresses ask for PNG, which would spend half its bytes on the two finest bits of each colour.
    static void WriteAsPng(string path, SKImage image, Output output)
    {
        using var pixels = new SKBitmap(new SKImageInfo(image.Width, image.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        image.ReadPixels(pixels.Info, pixels.GetPixels());
        foreach (ref byte level in pixels.GetPixelSpan()) level = (byte)(level & ~3 | level >> 6);
        using var plainer = SKImage.FromBitmap(pixels);
        output.Write(path + ".png", plainer);
    }
}

/// <summary>Paints those that show a monster, once the monsters are baked.</summary>
public sealed class PosterBaker : PictureBaker
{
    public override Phase Phase => Phase.Data;
}
