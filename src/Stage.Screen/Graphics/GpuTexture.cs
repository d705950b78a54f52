using Silk.NET.OpenGL;
using SkiaSharp;

namespace Stage.Screen;

/// <summary>A picture on the graphics card: first row at the top, colours premultiplied. Flush the batch before disposing of it.</summary>
public unsafe class GpuTexture : IDisposable
{
    /// <summary>With more of its pixels than this to one of the screen, its half is drawn instead.</summary>
    internal const float MostShrink = 2.37f;

    protected readonly GL GL;
    public readonly uint Id;
    public readonly int Width, Height;

    /// <summary>One pixel as a share of the whole. A picture that was halved goes on counting in its own pixels.</summary>
    public Vector2 Texel { get; init; }

    /// <summary>The same picture at half the size, for what is drawn much smaller. Software is slow to choose among the levels of one texture.</summary>
    public GpuTexture? Smaller { get; }

    /// <summary>Where it has anything to show.</summary>
    public Coverage Coverage { get; init; } = Coverage.Unknown;

    /// <param name="grey">One byte a pixel, read as white of that opacity.</param>
    public GpuTexture(GL gl, int width, int height, bool grey = false)
        : this(gl, width, height, 0, grey ? PixelFormat.Red : PixelFormat.Bgra) { }

    /// <param name="copies">A premultiplied picture, alone or <see cref="WithSmallerCopies"/>. Software draws fastest with blue first.</param>
    public GpuTexture(GL gl, params ReadOnlySpan<SKBitmap> copies)
        : this(gl, copies[0].Width, copies[0].Height, copies[0].GetPixels(), Order(copies[0]))
    {
        if (copies.Length > 1) Smaller = new(gl, copies[1..]);
    }

    GpuTexture(GL gl, int width, int height, nint pixels, PixelFormat order)
    {
        GL = gl;
        Width = width;
        Height = height;
        Texel = new(1f / width, 1f / height);
        Id = gl.GenTexture();
        Bind();
        Parameter(TextureParameterName.TextureMinFilter, GLEnum.Linear);
        Parameter(TextureParameterName.TextureMagFilter, GLEnum.Linear);
        Parameter(TextureParameterName.TextureWrapS, GLEnum.ClampToEdge);
        Parameter(TextureParameterName.TextureWrapT, GLEnum.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxLevel, 0);

        // Without a size in its name, the stored format keeps the order of the pixels given.
        var stored = order == PixelFormat.Red ? InternalFormat.R8 : InternalFormat.Rgba;
        gl.TexImage2D(TextureTarget.Texture2D, 0, stored, (uint)width, (uint)height, 0, order, PixelType.UnsignedByte, (void*)pixels);
        if (order != PixelFormat.Red) return;
        Parameter(TextureParameterName.TextureSwizzleG, GLEnum.Red);
        Parameter(TextureParameterName.TextureSwizzleB, GLEnum.Red);
        Parameter(TextureParameterName.TextureSwizzleA, GLEnum.Red);
    }

    /// <summary>The picture, its half and its quarter; smaller ones would mix an atlas's sprites. Any thread may ask.</summary>
    public static SKBitmap[] WithSmallerCopies(SKBitmap picture)
    {
        if (picture.Width < 8 || picture.Height < 8) return [picture];
        var half = Texture.Half(picture);
        return [picture, half, Texture.Half(half)];
    }

    /// <summary>Replaces a part of the picture.</summary>
    public void Write(SKBitmap picture, int x, int y)
    {
        Bind();
        GL.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        GL.TexSubImage2D(TextureTarget.Texture2D, 0, x, y, (uint)picture.Width, (uint)picture.Height,
            Order(picture), PixelType.UnsignedByte, (void*)picture.GetPixels());
    }

    /// <summary>The copy that is one to two times as fine as the screen: as clean as blending two, sharper, and half the work.</summary>
    /// <param name="shrink">Its own pixels to one of the screen.</param>
    internal GpuTexture CopyFor(float shrink) => shrink > MostShrink && Smaller != null ? Smaller.CopyFor(shrink / 2) : this;

    internal void Bind() => GL.BindTexture(TextureTarget.Texture2D, Id);

    public virtual void Dispose()
    {
        GL.DeleteTexture(Id);
        Smaller?.Dispose();
    }

    void Parameter(TextureParameterName name, GLEnum value) => GL.TexParameter(TextureTarget.Texture2D, name, (int)value);

    static PixelFormat Order(SKBitmap picture) => picture.ColorType switch
    {
        SKColorType.Alpha8 => PixelFormat.Red,
        SKColorType.Bgra8888 => PixelFormat.Bgra,
        SKColorType.Rgba8888 => PixelFormat.Rgba,
        var other => throw new ArgumentException($"expected a picture with a byte to each colour, found {other}"),
    };
}
