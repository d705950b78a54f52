using SkiaSharp;

namespace Stage.Screen;

// The window's picture is painted aside and then copied, so that it takes the same quick road as any target.
// A picture that is to lose colour gets a grey copy laid over it.
public sealed partial class Painter
{
    Target? aside;

    public void Paint(Window window)
    {
        var port = window.Port(Display.Size);
        PaintAside(port.Width, port.Height);
        Batch.Begin(window, Display.Size.X, Display.Size.Y);
        if ((port.Width, port.Height) != window.Size) Clear(Ground);
        CopyAside();
    }

    public void Paint(Target target)
    {
        if (Display.Greyness <= 0)
        {
            PaintWorld(target);
            return;
        }
        PaintAside(target.Width, target.Height);
        Batch.Begin(target, Display.Size.X, Display.Size.Y);
        CopyAside();
    }

    void PaintAside(int width, int height)
    {
        if (aside?.Width != width || aside.Height != height)
        {
            aside?.Dispose();
            aside = new(Batch.GL, width, height);
        }
        PaintWorld(aside);
    }

    void CopyAside()
    {
        var whole = SKRect.Create(Display.Size.X, Display.Size.Y);
        Batch.Use(null);
        Batch.Cover(aside!, whole);
        if (Display.Greyness <= 0) return;
        Batch.Use(colorless ??= Batch.NewShader(Lightness + "color.rgb = vec3(light);"));
        Batch.Draw(aside!, whole, Ink.Of(Color.White, Display.Greyness));
        Batch.Flush();
    }
}
