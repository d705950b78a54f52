using SkiaSharp;

namespace Stage;

/// <summary>A picture. It keeps only its encoded form: the screen decodes it when it is drawn and may drop the pixels again.</summary>
public sealed class Texture : IAsset<Texture>
{
    /// <summary>The ending of a second file that holds a large picture at half its size.</summary>
    public const string HalfEnding = ".half";

    const int MostPixels = 4096 * 4096;

    readonly Func<int, SKBitmap?> decode;

    Texture(string name, int width, int height, float density, Func<int, SKBitmap?> decode)
    {
        Name = name;
        Width = width;
        Height = height;
        Density = density;
        this.decode = decode;
    }

    public static Texture White { get; } = new("white", 4, 4, 1, _ =>
    {
        var pixels = new SKBitmap(Format(4, 4));
        pixels.Erase(SKColors.White);
        return pixels;
    });

    internal static event Action<Texture, Component?>? Expected;

    public string Name { get; }
    public int Width { get; }
    public int Height { get; }

    /// <summary>Pixels to a canvas unit.</summary>
    public float Density { get; }

    /// <summary>It is so large that its half was baked beside it, which is read in a quarter of the time and memory.</summary>
    public bool HasHalf { get; private init; }

    /// <summary>It holds an atlas's small sprites, or one of its large ones.</summary>
    public bool IsOfAtlas { get; private init; }

    /// <summary>Whatever the screen made of it.</summary>
    internal object? Uploaded { get; set; }

    public static Texture? Read(AssetFile file)
    {
        if (file.Extension == AssetFile.OtherName) return file.Source.Load<Texture>(file.ReadText());
        if (file.Extension is not (".png" or ".webp" or ".jpg") || SizeOf(file.Open) is not { } size) return null;
        var half = file.Source.Find(file.Path, HalfEnding);
        return new(file.Name, size.Width, size.Height, file.Density, DecodeNearest)
        {
            HasHalf = half != null,
            IsOfAtlas = file.Path.StartsWith(Atlas.Folder, StringComparison.Ordinal),
        };

        SKBitmap? DecodeNearest(int halvings) => halvings > 0 && half != null ? Decode(half.Open, halvings - 1) : Decode(file.Open, halvings);
    }

    /// <summary>From PNG, JPEG or WebP bytes; none when they are no whole picture.</summary>
    public static Texture? FromBytes(byte[] bytes, string name = "", float density = 1)
    {
        Func<Stream> open = () => new MemoryStream(bytes, writable: false);
        using var pixels = Decode(open, 0);
        return pixels is null ? null : new(name, pixels.Width, pixels.Height, density, halvings => Decode(open, halvings));
    }

    /// <summary>It will be drawn soon: the screen decodes it in the background, so that no frame has to wait.</summary>
    /// <param name="holder">While it lives, the picture stays there even when it is not drawn.</param>
    public void Expect(Component? holder = null) => Expected?.Invoke(this, holder);

    /// <summary>Premultiplied BGRA, for the caller to dispose; none when the file is damaged. Any thread may ask.</summary>
    public SKBitmap? Decode(int halvings = 0) => decode(halvings);

    public static SKBitmap Half(SKBitmap pixels) =>
        pixels.Resize(pixels.Info.WithSize(pixels.Width / 2, pixels.Height / 2), new SKSamplingOptions(SKFilterMode.Linear));

    static SKImageInfo Format(int width, int height) => new(width, height, SKColorType.Bgra8888, SKAlphaType.Premul);

    static SKSizeI? SizeOf(Func<Stream> open)
    {
        using var stream = open();
        using var codec = CodecOf(stream);
        return codec?.Info.Size;
    }

    /// <summary>None for what is no picture, or would fill the memory: a few kilobytes can claim to be any size.</summary>
    static SKCodec? CodecOf(Stream stream)
    {
        var codec = SKCodec.Create(stream);
        if (codec is null || (long)codec.Info.Width * codec.Info.Height <= MostPixels) return codec;
        codec.Dispose();
        return null;
    }

    static SKBitmap? Decode(Func<Stream> open, int halvings)
    {
        using var stream = open();
        using var codec = CodecOf(stream);
        if (codec is null) return null;
        // Read smaller, a picture takes half the time and never the memory of the whole. WebP can be, though its codec doesn't say so; PNG can't.
        var size = codec.EncodedFormat == SKEncodedImageFormat.Webp
            ? new SKSizeI(codec.Info.Width >> halvings, codec.Info.Height >> halvings)
            : codec.GetScaledDimensions(1f / (1 << halvings));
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
