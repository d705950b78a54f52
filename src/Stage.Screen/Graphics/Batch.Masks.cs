using Silk.NET.OpenGL;
using SkiaSharp;

namespace Stage.Screen;

// Upright boxes clip by scissors, which cost nothing. Turned or shaped masks count in the stencil buffer how many of them cover a pixel.
// Only targets have one.
public sealed partial class Batch
{
    readonly Stack<SKRect> outerClips = new();
    Shader? cut;
    int masks;
    bool isCutting;

    /// <summary>The box outside which nothing shows.</summary>
    public SKRect Clip { get; private set; }

    /// <summary>Since the surface was begun. On the window that spoils the frame: the batch draws no more.</summary>
    internal bool HasMetShape { get; private set; }

    Shader Cut => cut ??= NewShader("color = ink; if (texture(picture, uv).a < 0.5) discard;");

    /// <summary>Keeps what follows inside an upright box, and inside the boxes already open.</summary>
    public void PushClip(SKRect box)
    {
        outerClips.Push(Clip);
        SetClip(SKRect.Intersect(Clip, box));
    }

    public void PopClip() => SetClip(outerClips.Pop());

    /// <summary>What is drawn until <see cref="EndShape"/> stays unseen: it opens a mask, or closes the mask of the same shape.</summary>
    public void BeginShape(bool opens)
    {
        Flush();
        HasMetShape = true;
        if (target is null)
        {
            IsMuted = true;
            return;
        }
        if (masks == 0)
        {
            DrawTo(target.DeepFrame);
            GL.Enable(EnableCap.StencilTest);
            GL.Clear(ClearBufferMask.StencilBufferBit);
        }
        GL.ColorMask(false, false, false, false);
        GL.StencilFunc(StencilFunction.Equal, masks, 0xFF);
        GL.StencilOp(StencilOp.Keep, StencilOp.Keep, opens ? StencilOp.Incr : StencilOp.Decr);
        masks += opens ? 1 : -1;
        isCutting = true;
    }

    public void EndShape()
    {
        Flush();
        isCutting = false;
        GL.ColorMask(true, true, true, true);
        GL.StencilFunc(StencilFunction.Equal, masks, 0xFF);
        GL.StencilOp(StencilOp.Keep, StencilOp.Keep, StencilOp.Keep);
        if (masks == 0) GL.Disable(EnableCap.StencilTest);
    }

    void ForgetMasks()
    {
        outerClips.Clear();
        (Clip, masks, HasMetShape) = (SKRect.Create(surface.X, surface.Y), 0, false);
        GL.Disable(EnableCap.ScissorTest);
        GL.Disable(EnableCap.StencilTest);
    }

    void SetClip(SKRect box)
    {
        Flush();
        Clip = box;
        if (outerClips.Count == 0)
        {
            GL.Disable(EnableCap.ScissorTest);
            return;
        }
        var pixels = SKRectI.Round(new(box.Left * Scale, box.Top * Scale, box.Right * Scale, box.Bottom * Scale));
        GL.Enable(EnableCap.ScissorTest);
        GL.Scissor(port.Left + pixels.Left, IsUpsideDown ? port.Bottom - pixels.Bottom : port.Top + pixels.Top, (uint)pixels.Width, (uint)pixels.Height);
    }
}
