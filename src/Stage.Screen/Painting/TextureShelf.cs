using SkiaSharp;

namespace Stage.Screen;

/// <summary>
/// The textures on the graphics card. Workers decode them side by side when they are first asked for;
/// those unused the longest go when room runs out.
/// </summary>
sealed class TextureShelf : IDisposable
{
    const long MostPixels = 16 << 20;   // besides those that are kept
    const int LargePicture = 4_000_000; // pixels: backdrops, and the atlases of effects and card frames

    sealed class Entry(Texture texture, GpuTexture uploaded)
    {
        public readonly Texture Texture = texture;
        public readonly GpuTexture Uploaded = uploaded;
        public int UsedInFrame;
    }

    readonly Batch batch;
    readonly List<Entry> entries = [];
    readonly Dictionary<Texture, Task<SKBitmap[]>> decoding = [];
    readonly HashSet<Texture> missed = [], kept = [];
    GpuTexture? dot;
    int frame;
    bool isCoarse = true; // the screen has no more than a pixel to a unit

    public TextureShelf(Batch batch)
    {
        this.batch = batch;
        Texture.Expected += BeginDecoding;
    }

    /// <summary>A soft white dot, for particles and beams without a sprite.</summary>
    public GpuTexture Dot => dot ??= PaintDot();

    /// <summary>One that is not there yet spoils the frame: the batch draws no more until <see cref="FetchMissed"/>.</summary>
    public GpuTexture this[Texture texture]
    {
        get
        {
            if (texture.Uploaded is Entry entry)
            {
                entry.UsedInFrame = frame;
                return entry.Uploaded;
            }
            if (missed.Add(texture)) BeginDecoding(texture);
            batch.IsMuted = true;
            return batch.White;
        }
    }

    public static SKRect PartOf(Sprite sprite) => SKRect.Create(sprite.Frame.Min.X, sprite.Frame.Min.Y, sprite.Frame.Width, sprite.Frame.Height);

    /// <summary>Decodes a texture ahead and keeps it for good, so that no frame waits for it.</summary>
    public void Keep(Texture texture)
    {
        kept.Add(texture);
        BeginDecoding(texture);
    }

    /// <summary>Waits for the textures that the frame lacked. False when there were none.</summary>
    public bool FetchMissed()
    {
        if (missed.Count == 0) return false;
        foreach (var texture in missed) Upload(texture);
        missed.Clear();
        batch.IsMuted = false;
        return true;
    }

    /// <param name="density">The screen's pixels to a canvas unit.</param>
    public void NextFrame(float density)
    {
        frame++;
        if (isCoarse != density < 1.1f) ChangeGrade();
        foreach (var (texture, work) in decoding)
        {
            if (!work.IsCompleted) continue;
            Upload(texture);
            break; // one a frame
        }
    }

    public void Dispose()
    {
        Texture.Expected -= BeginDecoding;
        while (entries.Count > 0) Drop(entries[^1]);
        dot?.Dispose();
    }

    static SKBitmap Blank(int side)
    {
        var pixels = new SKBitmap(new SKImageInfo(side, side, SKColorType.Bgra8888, SKAlphaType.Premul));
        pixels.Erase(SKColors.Transparent);
        return pixels;
    }

    void BeginDecoding(Texture texture)
    {
        if (texture.Uploaded != null || decoding.ContainsKey(texture)) return;
        bool halved = isCoarse && IsLarge(texture);
        decoding[texture] = Task.Run(() => Decode(texture, halved));
    }

    static SKBitmap[] Decode(Texture texture, bool halved)
    {
        try
        {
            return GpuTexture.WithSmallerCopies(texture.Decode(halved) ?? throw new IOException("it is damaged"));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Picture {texture.Name} stays invisible: {error.Message}");
            return [Blank(1)];
        }
    }

    // A large picture that is finer than the screen looks the same at half its size, and takes a quarter of the memory.
    static bool IsLarge(Texture texture) => texture.Density > 1 && texture.Width * texture.Height > LargePicture;

    void ChangeGrade()
    {
        isCoarse = !isCoarse;
        foreach (var texture in decoding.Keys.Where(IsLarge).ToList()) Upload(texture);
        entries.FindAll(entry => IsLarge(entry.Texture)).ForEach(Drop);
        foreach (var texture in kept) BeginDecoding(texture);
    }

    void Upload(Texture texture)
    {
        var loose = entries.Where(entry => !kept.Contains(entry.Texture));
        while (loose.Sum(entry => (long)entry.Uploaded.Width * entry.Uploaded.Height) > MostPixels
            && loose.MinBy(entry => entry.UsedInFrame) is { } oldest && oldest.UsedInFrame < frame - 1)
            Drop(oldest);

        decoding.Remove(texture, out var work);
        var copies = work!.GetAwaiter().GetResult();
        var uploaded = new GpuTexture(batch.GL, copies) { Texel = new(1f / texture.Width, 1f / texture.Height) };
        foreach (var pixels in copies) pixels.Dispose();
        entries.Add(new(texture, uploaded) { UsedInFrame = frame });
        texture.Uploaded = entries[^1];
    }

    void Drop(Entry entry)
    {
        entry.Uploaded.Dispose();
        entry.Texture.Uploaded = null;
        entries.Remove(entry);
    }

    GpuTexture PaintDot()
    {
        const int radius = 32;
        using var pixels = Blank(2 * radius);
        using var canvas = new SKCanvas(pixels);
        SKColor[] rings = [SKColors.White, SKColors.White.WithAlpha(225), SKColors.White.WithAlpha(80), SKColors.White.WithAlpha(0)];
        using var fade = SKShader.CreateRadialGradient(new(radius, radius), radius - 1, rings, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = fade };
        canvas.DrawPaint(paint);
        return new(batch.GL, pixels);
    }
}
