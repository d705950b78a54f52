using Silk.NET.OpenGL;
using SkiaSharp;

namespace Stage.Screen;

/// <summary>A picture on the graphics card: first row at the top, colours premultiplied. Flush the batch before disposing of it.</summary>
public unsafe class GpuTexture : IDisposable
{
    protected readonly GL GL;
    public readonly uint Id;
    public readonly int Width, Height;

    /// <summary>One pixel as a share of the whole.</summary>
    public readonly Vector2 Texel;

    /// <summary>Whether the batch should make smaller copies once it draws the picture at less than half its size.</summary>
    public bool MayShrink { get; set; }

    /// <param name="grey">One byte a pixel, read as white of that opacity.</param>
    public GpuTexture(GL gl, int width, int height, bool grey = false) : this(gl, width, height, 0, grey) { }

    /// <param name="shrinks">Keeps smaller copies from the start, for pictures that are shown much smaller than they are.</param>
    public GpuTexture(GL gl, SKBitmap picture, bool shrinks = false) : this(gl, picture.Width, picture.Height, Pixels(picture), false)
    {
        if (!shrinks) return;
        gl.GenerateMipmap(TextureTarget.Texture2D);
        Parameter(TextureParameterName.TextureMinFilter, GLEnum.LinearMipmapLinear);
    }

    GpuTexture(GL gl, int width, int height, nint pixels, bool grey)
    {
        (GL, Width, Height, Texel) = (gl, width, height, new(1f / width, 1f / height));
        Id = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, Id);
        var (stored, given) = grey ? (InternalFormat.R8, PixelFormat.Red) : (InternalFormat.Rgba8, PixelFormat.Rgba);
        gl.TexImage2D(TextureTarget.Texture2D, 0, stored, (uint)width, (uint)height, 0, given, PixelType.UnsignedByte, (void*)pixels);
        Parameter(TextureParameterName.TextureMinFilter, GLEnum.Linear);
        Parameter(TextureParameterName.TextureMagFilter, GLEnum.Linear);
        Parameter(TextureParameterName.TextureWrapS, GLEnum.ClampToEdge);
        Parameter(TextureParameterName.TextureWrapT, GLEnum.ClampToEdge);
        if (!grey) return;
        Parameter(TextureParameterName.TextureSwizzleG, GLEnum.Red);
        Parameter(TextureParameterName.TextureSwizzleB, GLEnum.Red);
        Parameter(TextureParameterName.TextureSwizzleA, GLEnum.Red);
    }

    /// <summary>Replaces a part of the picture.</summary>
    public void Write(SKBitmap picture, int x, int y)
    {
        bool grey = picture.ColorType == SKColorType.Alpha8;
        GL.BindTexture(TextureTarget.Texture2D, Id);
        GL.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        GL.TexSubImage2D(TextureTarget.Texture2D, 0, x, y, (uint)picture.Width, (uint)picture.Height,
            grey ? PixelFormat.Red : PixelFormat.Rgba, PixelType.UnsignedByte, (void*)(grey ? picture.GetPixels() : Pixels(picture)));
    }

    /// <summary>
    /// Reads from the copy that is one to two times as fine as the screen. That is as clean as blending two copies,
    /// sharper, and half the work for a machine that draws in software.
    /// </summary>
    internal void MakeSmallerCopies()
    {
        MayShrink = false;
        GL.BindTexture(TextureTarget.Texture2D, Id);
        GL.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxLevel, 2); // smaller ones would mix an atlas's sprites
        GL.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureLodBias, -0.75f);
        GL.GenerateMipmap(TextureTarget.Texture2D);
        Parameter(TextureParameterName.TextureMinFilter, GLEnum.LinearMipmapNearest);
    }

    public virtual void Dispose() => GL.DeleteTexture(Id);

    void Parameter(TextureParameterName name, GLEnum value) => GL.TexParameter(TextureTarget.Texture2D, name, (int)value);

    static nint Pixels(SKBitmap picture)
    {
        if (picture.ColorType != SKColorType.Rgba8888 || picture.AlphaType == SKAlphaType.Unpremul || picture.RowBytes != picture.Width * 4)
            throw new ArgumentException("a texture takes pictures of type Rgba8888 with premultiplied colours");
        return picture.GetPixels();
    }
}
