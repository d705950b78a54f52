using System.Collections.Concurrent;
using SkiaSharp;

namespace Stage.Screen;

/// <summary>The textures on the graphics card. One is decoded when first drawn; those unused the longest go when room runs out.</summary>
sealed class TextureShelf(Batch batch) : IDisposable
{
    const long MostPixels = 32 << 20;
    const int LargePicture = 4_000_000; // pixels: backdrops, and the atlases of effects and card frames

    sealed class Entry(Texture texture, GpuTexture uploaded)
    {
        public readonly Texture Texture = texture;
        public readonly GpuTexture Uploaded = uploaded;
        public int UsedInFrame;
    }

    readonly List<Entry> entries = [];
    readonly ConcurrentQueue<(Texture Texture, SKBitmap Pixels)> decoded = new();
    GpuTexture? dot;
    int frame;
    bool isCoarse = true; // the screen has no more than a pixel to a unit

    /// <summary>A soft white dot, for particles and beams without a sprite.</summary>
    public GpuTexture Dot => dot ??= PaintDot();

    public GpuTexture this[Texture texture]
    {
        get
        {
            var entry = texture.Uploaded as Entry ?? Upload(texture, Decode(texture));
            entry.UsedInFrame = frame;
            return entry.Uploaded;
        }
    }

    public static SKRect PartOf(Sprite sprite) => SKRect.Create(sprite.Frame.Min.X, sprite.Frame.Min.Y, sprite.Frame.Width, sprite.Frame.Height);

    /// <summary>Decodes textures on a worker, so that the frame which first draws them doesn't stall.</summary>
    public void Preload(IEnumerable<Texture> textures) => Task.Run(() =>
    {
        foreach (var texture in textures)
            if (texture.Decode(IsHalved(texture)) is { } pixels) decoded.Enqueue((texture, pixels));
    });

    /// <param name="density">The screen's pixels to a canvas unit.</param>
    public void NextFrame(float density)
    {
        frame++;
        if (isCoarse != density < 1.1f)
        {
            isCoarse = !isCoarse;
            entries.FindAll(entry => !Suits(entry.Texture, entry.Uploaded.Width)).ForEach(Drop);
        }
        if (!decoded.TryDequeue(out var ready)) return;
        if (ready.Texture.Uploaded is null && Suits(ready.Texture, ready.Pixels.Width)) Upload(ready.Texture, ready.Pixels).Uploaded.MakeSmallerCopies();
        else ready.Pixels.Dispose();
    }

    public void Dispose()
    {
        while (entries.Count > 0) Drop(entries[^1]);
        dot?.Dispose();
    }

    static SKBitmap Blank(int side)
    {
        var pixels = new SKBitmap(new SKImageInfo(side, side, SKColorType.Bgra8888, SKAlphaType.Premul));
        pixels.Erase(SKColors.Transparent);
        return pixels;
    }

    // A large picture that is finer than the screen looks the same at half its size, and takes a quarter of the memory.
    bool IsHalved(Texture texture) => isCoarse && texture.Density > 1 && texture.Width * texture.Height > LargePicture;

    bool Suits(Texture texture, int width) => IsHalved(texture) == width < texture.Width;

    Entry Upload(Texture texture, SKBitmap pixels)
    {
        while (entries.Sum(entry => (long)entry.Uploaded.Width * entry.Uploaded.Height) > MostPixels
            && entries.MinBy(entry => entry.UsedInFrame) is { } oldest && oldest.UsedInFrame < frame - 1)
            Drop(oldest);

        var texel = new Vector2(1f / texture.Width, 1f / texture.Height);
        var uploaded = new Entry(texture, new(batch.GL, pixels) { MayShrink = true, Texel = texel }) { UsedInFrame = frame };
        pixels.Dispose();
        entries.Add(uploaded);
        texture.Uploaded = uploaded;
        return uploaded;
    }

    SKBitmap Decode(Texture texture)
    {
        try
        {
            return texture.Decode(IsHalved(texture)) ?? throw new IOException("it is damaged");
        }
        catch (IOException error)
        {
            Log.Warning($"Picture {texture.Name} stays invisible: {error.Message}");
            return Blank(1);
        }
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
