using SkiaSharp;

namespace Pembra.Content;

/// <summary>
/// Where a job writes. Paths start with "builtin/", "served/", "server/" or <see cref="InBundle"/>; nothing is installed unless
/// the whole job succeeds.
/// </summary>
public sealed class Output(string folder)
{
    const int LargePicture = 1_000_000, HugePicture = 1_500_000; // pixels

    public const string Bundled = "bundled";
    public static readonly string[] Roots = ["builtin", "served", "server", Bundled];

    /// <summary>What stands for "builtin/" when the assets go into the downloadable bundle of this key instead.</summary>
    public static string InBundle(string key) => $"{Bundled}/{key.ToLowerInvariant().Replace('/', '+')}/";

    /// <summary>The place on disk for a file that the job writes by itself.</summary>
    public string PathOf(string path)
    {
        if (!Roots.Contains(path.Split('/')[0]) || path.Split('/').Contains(".."))
            throw new ArgumentException($"Expected a path under {string.Join(" or ", Roots)}, found \"{path}\"");

        var file = Path.Join(folder, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        return file;
    }

    public void Write(string path, byte[] bytes) => File.WriteAllBytes(PathOf(path), bytes);

    public void Write(string path, string text) => File.WriteAllText(PathOf(path), text);

    /// <summary>Writes a picture as WebP or PNG, as its path ends.</summary>
    public void Write(string path, SKImage picture, int quality = 88)
    {
        using var data = picture.Encode(path.EndsWith(".webp") ? SKEncodedImageFormat.Webp : SKEncodedImageFormat.Png, quality);
        Write(path, data.ToArray());
    }

    /// <summary>
    /// Writes a picture under a path without its ending. Large ones are packed harder: they are most of the game's size,
    /// and are seen from further away than an icon or a lettered banner. A huge one gets its half beside it, for coarse screens.
    /// </summary>
    public void WritePicture(string path, SKImage picture, int? quality = null)
    {
        int pixels = picture.Width * picture.Height;
        bool hasHalf = pixels >= HugePicture && path.EndsWith("@2x");
        Write(path + ".webp", picture, quality ?? (hasHalf ? 70 : pixels >= LargePicture ? 72 : 84));
        if (!hasHalf) return;

        using var whole = SKBitmap.FromImage(picture);
        using var half = Texture.Half(whole);
        using var data = half.Encode(SKEncodedImageFormat.Webp, quality ?? 82);
        Write(path + Texture.HalfEnding, data.ToArray());
    }
}
