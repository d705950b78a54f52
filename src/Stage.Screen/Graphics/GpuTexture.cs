using Silk.NET.OpenGL;
using SkiaSharp;

namespace Stage.Screen;

/// <summary>A picture on the graphics card: first row at the top, colours premultiplied. Flush the batch before disposing of it.</summary>
public unsafe class GpuTexture : IDisposable
{
    protected readonly GL GL;
    public readonly uint Id;
    public readonly int Width, Height;
    bool hasCopies, readsCopies;

    /// <summary>One pixel as a share of the whole. A picture that was halved goes on counting in its own pixels.</summary>
    public Vector2 Texel { get; init; }

    /// <summary>Whether the batch should read from smaller copies where it draws the picture at less than half its size.</summary>
    public bool MayShrink { get; init; }

    /// <param name="grey">One byte a pixel, read as white of that opacity.</param>
    public GpuTexture(GL gl, int width, int height, bool grey = false) : this(gl, width, height, 0, grey ? PixelFormat.Red : PixelFormat.Bgra) { }

    /// <param name="picture">Premultiplied. Blue first is the order that software draws fastest.</param>
    /// <param name="shrinks">Keeps smaller copies from the start, for pictures that are shown much smaller than they are.</param>
    public GpuTexture(GL gl, SKBitmap picture, bool shrinks = false) : this(gl, picture.Width, picture.Height, picture.GetPixels(), Order(picture))
    {
        if (!shrinks) return;
        gl.GenerateMipmap(TextureTarget.Texture2D);
        Parameter(TextureParameterName.TextureMinFilter, GLEnum.LinearMipmapNearest);
    }

    GpuTexture(GL gl, int width, int height, nint pixels, PixelFormat order)
    {
        (GL, Width, Height, Texel) = (gl, width, height, new(1f / width, 1f / height));
        Id = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, Id);
        Parameter(TextureParameterName.TextureMinFilter, GLEnum.Linear);
        Parameter(TextureParameterName.TextureMagFilter, GLEnum.Linear);
        Parameter(TextureParameterName.TextureWrapS, GLEnum.ClampToEdge);
        Parameter(TextureParameterName.TextureWrapT, GLEnum.ClampToEdge);

        // Without a size in its name, the format keeps the order of the pixels given.
        var stored = order == PixelFormat.Red ? InternalFormat.R8 : InternalFormat.Rgba;
        gl.TexImage2D(TextureTarget.Texture2D, 0, stored, (uint)width, (uint)height, 0, order, PixelType.UnsignedByte, (void*)pixels);
        if (order != PixelFormat.Red) return;
        Parameter(TextureParameterName.TextureSwizzleG, GLEnum.Red);
        Parameter(TextureParameterName.TextureSwizzleB, GLEnum.Red);
        Parameter(TextureParameterName.TextureSwizzleA, GLEnum.Red);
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
        MakeSmallerCopies();
        Parameter(TextureParameterName.TextureMinFilter, shrunk ? GLEnum.LinearMipmapNearest : GLEnum.Linear);
    }

    /// <summary>
    /// The copy that is read is one to two times as fine as the screen. That is as clean as blending two copies,
    /// sharper, and half the work for a machine that draws in software.
    /// </summary>
    internal void MakeSmallerCopies()
    {
        if (hasCopies) return;
        hasCopies = true;
        GL.BindTexture(TextureTarget.Texture2D, Id);
        GL.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxLevel, 2); // smaller ones would mix an atlas's sprites
        GL.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureLodBias, -0.75f);
        GL.GenerateMipmap(TextureTarget.Texture2D);
    }

    public virtual void Dispose() => GL.DeleteTexture(Id);

    void Parameter(TextureParameterName name, GLEnum value) => GL.TexParameter(TextureTarget.Texture2D, name, (int)value);

    static PixelFormat Order(SKBitmap picture) => picture.ColorType switch
    {
        SKColorType.Alpha8 => PixelFormat.Red,
        SKColorType.Bgra8888 => PixelFormat.Bgra,
        SKColorType.Rgba8888 => PixelFormat.Rgba,
        var other => throw new ArgumentException($"expected a picture with a byte to each colour, found {other}"),
    };
}
