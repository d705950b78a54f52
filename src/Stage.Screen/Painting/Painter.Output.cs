using SkiaSharp;

namespace Stage.Screen;

// The window has no stencil, for drawing in software would lose its short cut. So a frame with a shaped mask is painted aside and
// then copied, as is one between bars. A picture that is to lose colour gets a grey copy laid over it.
public sealed partial class Painter
{
    Target? aside;
    bool hadShape;

    public void Paint(Window window)
    {
        var port = window.Port(Display.Size);
        bool hasBars = (port.Width, port.Height) != window.Size;
        Prepare(port.Size, live: true);
        if (!hasBars && !hadShape && Display.Greyness <= 0)
        {
            PaintWorld(window, null);
            if (!Batch.HasMetShape) return;
        }
        PaintAside();
        hadShape = Batch.HasMetShape;
        Batch.Begin(window, Display.Size.X, Display.Size.Y);
        if (hasBars) Clear(Ground);
        CopyAside();
    }

    public void Paint(Target target)
    {
        Prepare(new(target.Width, target.Height), live: false);
        if (Display.Greyness <= 0)
        {
            PaintWorld(null, target);
            return;
        }
        PaintAside();
        Batch.Begin(target, Display.Size.X, Display.Size.Y);
        CopyAside();
    }

    void PaintAside()
    {
        if (aside?.Width != pixels.Width || aside.Height != pixels.Height)
        {
            aside?.Dispose();
            aside = new(Batch.GL, pixels.Width, pixels.Height) { IsUpsideDown = true };
        }
        PaintWorld(null, aside);
    }

    void CopyAside()
    {
        Batch.Copy(aside!);
        if (Display.Greyness <= 0) return;
        Batch.Use(colorless ??= Batch.NewShader(Lightness + "color.rgb = vec3(light);"));
        Batch.Draw(aside!, new SKRect(0, Display.Size.Y, Display.Size.X, 0), Ink.Of(Color.White, Display.Greyness));
        Batch.Flush();
    }
}
