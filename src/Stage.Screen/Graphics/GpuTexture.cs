using Silk.NET.OpenGL;
using SkiaSharp;

namespace Stage.Screen;

/// <summary>A picture on the graphics card, its first row at the top, its colours premultiplied. Flush the batch before disposing of one it still has to draw.</summary>
public unsafe class GpuTexture : IDisposable
{
    protected readonly GL GL;
    public readonly uint Id;
    public readonly int Width, Height;

    public GpuTexture(GL gl, int width, int height) : this(gl, width, height, 0, false) { }

    /// <param name="shrinks">Keeps smaller copies, for pictures that are shown much smaller than they are.</param>
    public GpuTexture(GL gl, SKBitmap picture, bool shrinks = false) : this(gl, picture.Width, picture.Height, Pixels(picture), shrinks) { }

    private GpuTexture(GL gl, int width, int height, nint pixels, bool shrinks)
    {
        (GL, Width, Height) = (gl, width, height);
        Id = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, Id);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)width, (uint)height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, (void*)pixels);
        if (shrinks) gl.GenerateMipmap(TextureTarget.Texture2D);
        Parameter(TextureParameterName.TextureMinFilter, shrinks ? GLEnum.LinearMipmapLinear : GLEnum.Linear);
        Parameter(TextureParameterName.TextureMagFilter, GLEnum.Linear);
        Parameter(TextureParameterName.TextureWrapS, GLEnum.ClampToEdge);
        Parameter(TextureParameterName.TextureWrapT, GLEnum.ClampToEdge);
    }

    private void Parameter(TextureParameterName name, GLEnum value) => GL.TexParameter(TextureTarget.Texture2D, name, (int)value);

    private static nint Pixels(SKBitmap picture)
    {
        if (picture.ColorType != SKColorType.Rgba8888 || picture.AlphaType == SKAlphaType.Unpremul || picture.RowBytes != picture.Width * 4)
            throw new ArgumentException("a texture takes pictures of type Rgba8888 with premultiplied colours");
        return picture.GetPixels();
    }

    /// <summary>Replaces a part of the picture.</summary>
    public void Write(SKBitmap picture, int x, int y)
    {
        GL.BindTexture(TextureTarget.Texture2D, Id);
        GL.TexSubImage2D(TextureTarget.Texture2D, 0, x, y, (uint)picture.Width, (uint)picture.Height, PixelFormat.Rgba, PixelType.UnsignedByte, (void*)Pixels(picture));
    }

    public virtual void Dispose()
    {
        GL.DeleteTexture(Id);
        GC.SuppressFinalize(this);
    }
}

/// <summary>A texture that can be drawn to, with depth and masks of its own.</summary>
public sealed unsafe class Target : GpuTexture
{
    private readonly uint _depth;
    public readonly uint Frame;

    public Target(GL gl, int width, int height) : base(gl, width, height)
    {
        uint open = (uint)gl.GetInteger(GetPName.DrawFramebufferBinding);
        Frame = gl.GenFramebuffer();
        _depth = gl.GenRenderbuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, Frame);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, Id, 0);
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, _depth);
        gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, InternalFormat.Depth24Stencil8, (uint)width, (uint)height);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthStencilAttachment, RenderbufferTarget.Renderbuffer, _depth);
        var status = gl.CheckFramebufferStatus(FramebufferTarget.Framebuffer);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, open);
        if (status != GLEnum.FramebufferComplete) throw new InvalidOperationException($"cannot draw to a picture of {width} x {height}: {status}");
    }

    /// <summary>Copies the drawn picture back. Flush the batch first.</summary>
    public SKBitmap Read()
    {
        var picture = new SKBitmap(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        GL.BindFramebuffer(FramebufferTarget.ReadFramebuffer, Frame);
        GL.ReadPixels(0, 0, (uint)Width, (uint)Height, PixelFormat.Rgba, PixelType.UnsignedByte, (void*)picture.GetPixels());
        return picture;
    }

    public override void Dispose()
    {
        GL.DeleteFramebuffer(Frame);
        GL.DeleteRenderbuffer(_depth);
        base.Dispose();
    }
}
