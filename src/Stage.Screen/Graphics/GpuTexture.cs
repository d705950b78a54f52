using Silk.NET.OpenGL;
using SkiaSharp;

namespace Stage.Screen;

/// <summary>A picture on the graphics card: first row at the top, colours premultiplied. Flush the batch before disposing of it.</summary>
public unsafe class GpuTexture : IDisposable
{
    protected readonly GL GL;
    public readonly uint Id;
    public readonly int Width, Height;
    bool readsCopies;

    /// <summary>One pixel as a share of the whole. A picture that was halved goes on counting in its own pixels.</summary>
    public Vector2 Texel { get; init; }

    public bool HasSmallerCopies { get; }

    /// <param name="grey">One byte a pixel, read as white of that opacity.</param>
    public GpuTexture(GL gl, int width, int height, bool grey = false)
        : this(gl, width, height, 0, grey ? PixelFormat.Red : PixelFormat.Bgra, 0) { }

    /// <param name="copies">A premultiplied picture, alone or <see cref="WithSmallerCopies"/>. Software draws fastest with blue first.</param>
    public GpuTexture(GL gl, params ReadOnlySpan<SKBitmap> copies)
        : this(gl, copies[0].Width, copies[0].Height, copies[0].GetPixels(), Order(copies[0]), copies.Length - 1)
    {
        for (int level = 1; level < copies.Length; level++)
            Fill(level, copies[level].Width, copies[level].Height, copies[level].GetPixels(), Order(copies[level]));
    }

    GpuTexture(GL gl, int width, int height, nint pixels, PixelFormat order, int smallerCopies)
    {
        (GL, Width, Height, Texel) = (gl, width, height, new(1f / width, 1f / height));
        Id = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, Id);
        HasSmallerCopies = readsCopies = smallerCopies > 0;
        Parameter(TextureParameterName.TextureMinFilter, readsCopies ? GLEnum.LinearMipmapNearest : GLEnum.Linear);
        Parameter(TextureParameterName.TextureMagFilter, GLEnum.Linear);
        Parameter(TextureParameterName.TextureWrapS, GLEnum.ClampToEdge);
        Parameter(TextureParameterName.TextureWrapT, GLEnum.ClampToEdge);

        // The copy that is read is one to two times as fine as the screen: as clean as blending two, sharper, and half the work.
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxLevel, smallerCopies);
        if (HasSmallerCopies) gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureLodBias, -0.75f);
        Fill(0, width, height, pixels, order);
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
        GL.BindTexture(TextureTarget.Texture2D, Id);
        GL.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        GL.TexSubImage2D(TextureTarget.Texture2D, 0, x, y, (uint)picture.Width, (uint)picture.Height,
            Order(picture), PixelType.UnsignedByte, (void*)picture.GetPixels());
    }

    /// <summary>Choosing among smaller copies takes time in software, so they are read only for what is shrunk.</summary>
    internal void Bind(bool shrunk)
    {
        GL.BindTexture(TextureTarget.Texture2D, Id);
        if (shrunk == readsCopies) return;
        readsCopies = shrunk;
        Parameter(TextureParameterName.TextureMinFilter, shrunk ? GLEnum.LinearMipmapNearest : GLEnum.Linear);
    }

    public virtual void Dispose() => GL.DeleteTexture(Id);

    // Without a size in its name, the stored format keeps the order of the pixels given.
    void Fill(int level, int width, int height, nint pixels, PixelFormat order)
    {
        var stored = order == PixelFormat.Red ? InternalFormat.R8 : InternalFormat.Rgba;
        GL.TexImage2D(TextureTarget.Texture2D, level, stored, (uint)width, (uint)height, 0, order, PixelType.UnsignedByte, (void*)pixels);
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
