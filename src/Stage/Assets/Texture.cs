using SkiaSharp;

namespace Stage;

/// <summary>A picture. It keeps only its encoded form: the screen decodes it when it is drawn and may drop the pixels again.</summary>
public sealed class Texture : IAsset<Texture>
{
    readonly Func<int, SKBitmap?> decode;

    Texture(string name, int width, int height, float density, Func<int, SKBitmap?> decode) =>
        (Name, Width, Height, Density, this.decode) = (name, width, height, density, decode);

    public static Texture White { get; } = new("white", 4, 4, 1, _ =>
    {
        var pixels = new SKBitmap(Format(4, 4));
        pixels.Erase(SKColors.White);
        return pixels;
    });

    internal static event Action<Texture>? Expected;

    public string Name { get; }
    public int Width { get; }
    public int Height { get; }

    /// <summary>Pixels to a canvas unit.</summary>
    public float Density { get; }

    /// <summary>Whatever the screen made of it.</summary>
    internal object? Uploaded { get; set; }

    public static Texture? Read(AssetFile file) =>
        file.Extension is ".png" or ".webp" or ".jpg" ? From(file.Open, file.Name, file.Density) : null;

    /// <summary>From PNG, JPEG or WebP bytes; none when they are no whole picture.</summary>
    public static Texture? FromBytes(byte[] bytes, string name = "", float density = 1)
    {
        var texture = From(() => new MemoryStream(bytes, writable: false), name, density);
        using var pixels = texture?.Decode();
        return pixels is null ? null : texture;
    }

    /// <summary>It will be drawn soon: the screen decodes it in the background, so that no frame has to wait.</summary>
    public void Expect() => Expected?.Invoke(this);

    /// <summary>Premultiplied BGRA, for the caller to dispose; none when the file is damaged. Any thread may ask.</summary>
    public SKBitmap? Decode(int halvings = 0) => decode(halvings);

    internal static SKBitmap Half(SKBitmap pixels) =>
        pixels.Resize(pixels.Info.WithSize(pixels.Width / 2, pixels.Height / 2), new SKSamplingOptions(SKFilterMode.Linear));

    static SKImageInfo Format(int width, int height) => new(width, height, SKColorType.Bgra8888, SKAlphaType.Premul);

    static Texture? From(Func<Stream> open, string name, float density)
    {
        using var stream = open();
        using var codec = SKCodec.Create(stream);
        return codec is null ? null : new Texture(name, codec.Info.Width, codec.Info.Height, density, halvings => Decode(open, halvings));
    }

    static SKBitmap? Decode(Func<Stream> open, int halvings)
    {
        using var stream = open();
        using var codec = SKCodec.Create(stream);
        if (codec is null) return null;
        var size = codec.GetScaledDimensions(1f / (1 << halvings)); // not every format can be read smaller
        var pixels = new SKBitmap(Format(size.Width, size.Height));
        if (codec.GetPixels(pixels.Info, pixels.GetPixels()) != SKCodecResult.Success)
        {
            pixels.Dispose();
            return null;
        }
        for (int i = 0; i < halvings && size.Width == codec.Info.Width; i++)
            using (var whole = pixels) pixels = Half(whole);
        return pixels;
    }
}
