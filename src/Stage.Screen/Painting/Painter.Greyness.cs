using SkiaSharp;

namespace Stage.Screen;

// A picture that is to lose colour is painted aside first, and then shown with a grey copy over it.
public sealed partial class Painter
{
    Target? aside;

    void PaintAside()
    {
        if (Display.Greyness <= 0) return;
        Batch.Begin(aside ??= new(Batch.GL, Display.Width, Display.Height), Display.Size.X, Display.Size.Y);
        Paint();
    }

    void PaintOrCopy()
    {
        if (Display.Greyness <= 0)
        {
            Paint();
            return;
        }
        var whole = SKRect.Create(Display.Size.X, Display.Size.Y);
        Clear(Ground);
        Batch.Use(null);
        Batch.Draw(aside!, whole);
        Batch.Use(Grey);
        Batch.Draw(aside!, whole, 0x01010101u * (uint)(255 * Math.Min(Display.Greyness, 1)));
        Batch.Flush();
    }
}
