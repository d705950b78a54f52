using System.Diagnostics;
using SkiaSharp;

namespace Stage.Screen;

/// <summary>
/// The textures on the graphics card. Workers decode them side by side when they are first asked for, and no finer than they
/// are drawn; those out of sight the longest go when room runs out.
/// </summary>
sealed class TextureShelf : IDisposable
{
    const int RoomAside = 3;            // screens full of pixels that are out of sight, less those that are being decoded
    const int Ahead = 600;              // frames that a picture is kept for which has not been drawn yet
    const int Settled = 20;             // frames after an upload, by which a screen has all its pictures
    const int MostHalvings = 2, SmallPicture = 256; // pixels a side: not worth the chance of decoding it twice
    const int LargePicture = 1_000_000; // pixels: decoding takes so much memory that few do it at once, and what lies free is returned first

    /// <summary>How long a live frame waits for pictures. It goes without those that take longer: a tap must be answered.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromMilliseconds(40);

    static readonly SemaphoreSlim LargeOnes = new(2);

    sealed class Entry(Texture texture, GpuTexture uploaded, int halvings)
    {
        public readonly Texture Texture = texture;
        public readonly GpuTexture Uploaded = uploaded;
        public readonly int Halvings = halvings;
        public int UsedInFrame;
    }

    sealed record Decoded(SKBitmap[] Copies, Coverage Coverage, int Halvings);

    readonly Batch batch;
    readonly List<Entry> entries = [];
    readonly Dictionary<Texture, (Task<Decoded> Work, long Pixels)> decoding = [];
    readonly HashSet<Texture> missed = [], late = [], kept = [];
    readonly Dictionary<Texture, Component> holders = [];
    GpuTexture? dot, nothing;
    long frameStart;
    bool isLive;
    int frame, lastUpload;
    float screenDensity = 1;

    public TextureShelf(Batch batch)
    {
        this.batch = batch;
        Texture.Expected += Expect;
    }

    /// <summary>A soft white dot, for particles and beams without a sprite.</summary>
    public GpuTexture Dot => dot ??= PaintDot();

    /// <summary>The screen has no more than a pixel to a unit.</summary>
    bool IsCoarse => screenDensity < 1.1f;

    /// <summary>
    /// One that is not there yet spoils the frame: the batch draws no more until <see cref="FetchMissed"/>.
    /// In a live frame, one that has become too coarse serves until a finer one is ready.
    /// </summary>
    /// <param name="shrink">Its pixels to one of the screen, where that is known.</param>
    public GpuTexture Get(Texture texture, float shrink = 1)
    {
        int halvings = Halvings(texture, shrink);
        if (texture.Uploaded is Entry entry)
        {
            entry.UsedInFrame = frame;
            if (halvings < entry.Halvings) BeginDecoding(texture, halvings);
            if (halvings >= entry.Halvings || isLive) return entry.Uploaded;
        }
        if (isLive && late.Contains(texture)) return nothing ??= PaintNothing();
        if (missed.Add(texture)) BeginDecoding(texture, halvings);
        batch.IsMuted = true;
        return batch.White;
    }

    public static SKRect PartOf(Sprite sprite) => SKRect.Create(sprite.Frame.Min.X, sprite.Frame.Min.Y, sprite.Frame.Width, sprite.Frame.Height);

    /// <summary>Decodes a texture ahead and keeps it for good, so that no frame waits for it.</summary>
    public void Keep(Texture texture)
    {
        kept.Add(texture);
        Expect(texture, null);
    }

    /// <summary>Waits for the textures that the frame lacked. False when there were none.</summary>
    public bool FetchMissed()
    {
        if (missed.Count == 0) return false;
        MakeRoom(frame); // all that the frame shows has been asked for
        foreach (var texture in missed)
        {
            var left = Patience - Stopwatch.GetElapsedTime(frameStart);
            if (!isLive || (left > TimeSpan.Zero && decoding[texture].Work.Wait(left))) Upload(texture);
            else late.Add(texture);
        }
        missed.Clear();
        return true;
    }

    /// <param name="density">The screen's pixels to a canvas unit.</param>
    /// <param name="live">A player is watching, and the next frame follows at once. Any other frame waits for all that it shows.</param>
    public void NextFrame(float density, bool live)
    {
        frameStart = Stopwatch.GetTimestamp();
        isLive = live;
        screenDensity = density;
        bool hasSettled = ++frame == lastUpload + Settled;
        if (hasSettled || decoding.Count > 0) MakeRoom(frame - 1);
        if (hasSettled) Task.Run(TidyUp);
        foreach (var (texture, (work, _)) in decoding)
            if (work.IsCompleted && Stopwatch.GetElapsedTime(frameStart) < Patience / 8) Upload(texture);
    }

    public void Dispose()
    {
        Texture.Expected -= Expect;
        while (entries.Count > 0) Drop(entries[^1]);
        dot?.Dispose();
        nothing?.Dispose();
    }

    static SKBitmap Blank(int side)
    {
        var pixels = new SKBitmap(new SKImageInfo(side, side, SKColorType.Bgra8888, SKAlphaType.Premul));
        pixels.Erase(SKColors.Transparent);
        return pixels;
    }

    int Halvings(Texture texture, float shrink)
    {
        int halvings = 0;
        while (shrink > GpuTexture.MostShrink && halvings < MostHalvings && Math.Min(texture.Width, texture.Height) > SmallPicture)
        {
            shrink /= 2;
            halvings++;
        }

        // An atlas or a huge picture that is finer than the screen looks the same at half its size.
        return Math.Max(halvings, IsCoarse && (texture.HasHalf || texture.IsOfAtlas) ? 1 : 0);
    }

    static bool IsBackdrop(Texture texture) => texture is { HasHalf: true, IsOfAtlas: false };

    bool MayGo(Texture texture) => !kept.Contains(texture) && !holders.ContainsKey(texture);

    void Expect(Texture texture, Component? holder)
    {
        if (holder != null) holders[texture] = holder;
        if (texture.Uploaded is Entry entry) entry.UsedInFrame = frame + Ahead;
        else BeginDecoding(texture, Halvings(texture, 1));
    }

    void BeginDecoding(Texture texture, int halvings)
    {
        if (decoding.ContainsKey(texture)) return;
        decoding[texture] = (DecodeAside(texture, halvings), (long)(texture.Width >> halvings) * (texture.Height >> halvings));
    }

    static async Task<Decoded> DecodeAside(Texture texture, int halvings)
    {
        bool isLarge = texture.Width * texture.Height > LargePicture;
        if (isLarge) await LargeOnes.WaitAsync().ConfigureAwait(false);
        try
        {
            return await Task.Run(() => Decode(texture, halvings)).ConfigureAwait(false);
        }
        finally
        {
            if (isLarge) LargeOnes.Release();
        }
    }

    static Decoded Decode(Texture texture, int halvings)
    {
        try
        {
            if (texture.Width * texture.Height > LargePicture) Allocator.GiveBack();
            var pixels = texture.Decode(halvings) ?? throw new IOException("it is damaged");
            bool isSmallest = IsBackdrop(texture) && halvings > 0;
            return new(isSmallest ? [pixels] : GpuTexture.WithSmallerCopies(pixels), Coverage.Of(pixels), halvings);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Picture {texture.Name} stays invisible: {error.Message}");
            return new([Blank(1)], Coverage.Unknown, 0);
        }
    }

    // A new screen is there, and what served the last one is garbage. Neither step makes the game wait.
    static void TidyUp()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
        Allocator.GiveBack();
    }

    // Old pictures go while the new ones are still being decoded, which is when those take the most memory.
    void MakeRoom(int neededSince)
    {
        foreach (var (texture, holder) in holders)
            if (!holder.IsAlive()) holders.Remove(texture);
        float room = RoomAside * Display.Size.X * Display.Size.Y * MathF.Max(1, screenDensity * screenDensity);
        foreach (var (texture, (_, pixels)) in decoding)
            if (MayGo(texture)) room -= pixels;
        while (OldestAside(neededSince, out long taken) is { } oldest && taken > room) Drop(oldest);
    }

    /// <param name="taken">The pixels of all that are out of sight.</param>
    Entry? OldestAside(int neededSince, out long taken)
    {
        Entry? oldest = null;
        taken = 0;
        foreach (var entry in entries)
        {
            if (entry.UsedInFrame >= neededSince || !MayGo(entry.Texture)) continue;
            taken += (long)entry.Uploaded.Width * entry.Uploaded.Height;
            if (oldest is null || entry.UsedInFrame < oldest.UsedInFrame) oldest = entry;
        }
        return oldest;
    }

    void Upload(Texture texture)
    {
        if (texture.Uploaded is Entry coarser) Drop(coarser);
        late.Remove(texture);
        decoding.Remove(texture, out var coming);
        var (copies, coverage, halvings) = coming.Work.GetAwaiter().GetResult();
        var uploaded = new GpuTexture(batch.GL, copies) { Texel = new(1f / texture.Width, 1f / texture.Height), Coverage = coverage };
        foreach (var pixels in copies) pixels.Dispose();
        entries.Add(new(texture, uploaded, halvings) { UsedInFrame = frame + Ahead }); // until it is drawn
        texture.Uploaded = entries[^1];
        lastUpload = frame;
    }

    void Drop(Entry entry)
    {
        entry.Uploaded.Dispose();
        entry.Texture.Uploaded = null;
        entries.Remove(entry);
    }

    GpuTexture PaintNothing()
    {
        using var pixels = Blank(1);
        return new(batch.GL, pixels) { Coverage = default };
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
