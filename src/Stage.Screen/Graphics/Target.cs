using Silk.NET.OpenGL;
using SkiaSharp;

namespace Stage.Screen;

/// <summary>A texture that can be drawn to.</summary>
public sealed unsafe class Target : GpuTexture
{
    const FramebufferTarget Frame = FramebufferTarget.Framebuffer;

    uint depth, deepFrame;

    public Target(GL gl, int width, int height) : base(gl, width, height) => FlatFrame = NewFrame();

    /// <summary>Its bottom row comes first, as the window's does.</summary>
    public bool IsUpsideDown { get; init; }

    /// <summary>Draws to its colours alone. Only so does drawing in software take its short cut for upright quads, at twice the speed.</summary>
    public uint FlatFrame { get; }

    /// <summary>Draws to it with depth and masks.</summary>
    public uint DeepFrame => deepFrame != 0 ? deepFrame : deepFrame = NewDeepFrame();

    /// <summary>Copies the drawn picture back. Flush the batch first.</summary>
    public SKBitmap Read()
    {
        var picture = new SKBitmap(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        GL.BindFramebuffer(FramebufferTarget.ReadFramebuffer, FlatFrame);
        GL.ReadPixels(0, 0, (uint)Width, (uint)Height, PixelFormat.Rgba, PixelType.UnsignedByte, (void*)picture.GetPixels());
        return picture;
    }

    public override void Dispose()
    {
        GL.DeleteFramebuffers([FlatFrame, deepFrame]);
        GL.DeleteRenderbuffer(depth);
        base.Dispose();
    }

    uint NewFrame()
    {
        uint frame = GL.GenFramebuffer();
        GL.BindFramebuffer(Frame, frame);
        GL.FramebufferTexture2D(Frame, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, Id, 0);
        var status = GL.CheckFramebufferStatus(Frame);
        if (status == GLEnum.FramebufferComplete) return frame;
        throw new InvalidOperationException($"cannot draw to a picture of {Width} x {Height}: {status}");
    }

    uint NewDeepFrame()
    {
        const RenderbufferTarget buffer = RenderbufferTarget.Renderbuffer;
        uint frame = NewFrame();
        GL.BindRenderbuffer(buffer, depth = GL.GenRenderbuffer());
        GL.RenderbufferStorage(buffer, InternalFormat.Depth24Stencil8, (uint)Width, (uint)Height);
        GL.FramebufferRenderbuffer(Frame, FramebufferAttachment.DepthStencilAttachment, buffer, depth);
        return frame;
    }
}
