using SkiaSharp;

namespace Pembra.Content;

/// <summary>The baked picture of a monster as a speaker.</summary>
sealed record Portrait(string File);

static partial class Painters
{
    /// <summary>A monster, as large as fits; its picture is 4 wide and 5 high, and it stands on the lower edge.</summary>
    public static void Portrait(SKCanvas canvas, SKRect box, Portrait monster)
    {
        using var picture = SKImage.FromEncodedData(monster.File) ?? throw new FileNotFoundException("No such monster is baked", monster.File);
        canvas.DrawImage(picture, box.AspectFit(new(picture.Width, picture.Height)), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
    }
}
