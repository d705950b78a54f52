using Silk.NET.OpenGL;
using SkiaSharp;

namespace Stage.Screen;

/// <summary>A texture that can be drawn to, with depth and masks of its own.</summary>
public sealed unsafe class Target : GpuTexture
{
    readonly uint depth;
    public readonly uint Frame;

    public Target(GL gl, int width, int height) : base(gl, width, height)
    {
        const FramebufferTarget frame = FramebufferTarget.Framebuffer;
        const RenderbufferTarget buffer = RenderbufferTarget.Renderbuffer;
        uint open = (uint)gl.GetInteger(GetPName.DrawFramebufferBinding);
        Frame = gl.GenFramebuffer();
        depth = gl.GenRenderbuffer();
        gl.BindFramebuffer(frame, Frame);
        gl.FramebufferTexture2D(frame, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, Id, 0);
        gl.BindRenderbuffer(buffer, depth);
        gl.RenderbufferStorage(buffer, InternalFormat.Depth24Stencil8, (uint)width, (uint)height);
        gl.FramebufferRenderbuffer(frame, FramebufferAttachment.DepthStencilAttachment, buffer, depth);
        var status = gl.CheckFramebufferStatus(frame);
        gl.BindFramebuffer(frame, open);
        if (status != GLEnum.FramebufferComplete)
            throw new InvalidOperationException($"cannot draw to a picture of {width} x {height}: {status}");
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
        GL.DeleteRenderbuffer(depth);
        base.Dispose();
    }
}
