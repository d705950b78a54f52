/*
 * Times the canvas against direct batch calls, then counts the bytes that whole frames allocate.
 * The readings are yielded lazily and share one world, so their order matters: CanvasAgainstLoop
 * builds the "Sprites" canvas, and TurnedAgainstUpright finds it again by that name. The exhibits
 * opened afterwards serve BytesPerFrame. One painter and one off-screen target are used
 * throughout.
 */
using SkiaSharp;
using Stage.Screen;

namespace Pembra.Bench;

/// <summary>What the canvas adds to the cost of drawing, in time and in garbage.</summary>
static class DrawingMeasures
{
    const int Sprites = 3000, Side = 32;

    [Measure("drawing")]
    static IEnumerable<Reading> Drawing()
    {
        using var painter = new Painter(Window.Hidden.GL);
        using var target = new Target(Window.Hidden.GL, Display.Width, Display.Height);
        Action draw = () => painter.Paint(target);

        yield return new("3,000 sprites through the canvas, against a bare loop", CanvasAgainstLoop(painter, target), 1.25);
        yield return new("The same turned a little, against upright", TurnedAgainstUpright(painter, target), 1.3);

        var widgets = new Exhibit("Workbench/Widgets");
        widgets.Open();
        widgets.Run(2);
        // With the tweens paused and "Show" switched off, the two seconds already run are behind
        // the reading, and the limit of 0 bytes can apply to a screen at rest.
        Tween.PauseAll();
        World.Find("Show")!.SetActive(false);
        yield return new("Bytes allocated per frame on a still screen", BytesPerFrame(draw), 0);

        new Exhibit("Workbench/Battle").Open();
        yield return new("Bytes allocated per frame in the battle demonstration", BytesPerFrame(draw), 500);
    }

    static double BytesPerFrame(Action draw)
    {
        Action frame = () => World.Step(1 / 60f, draw);
        // This first result is dropped; the 300 frames after it are the ones that count.
        MeasureTool.Bytes(frame, runs: 300); // first pictures, glyphs and pools
        return MeasureTool.Bytes(frame, runs: 300);
    }

    static double TurnedAgainstUpright(Painter painter, Target target)
    {
        var canvas = World.Find("Sprites")!;
        // Both sides assign Turn to all the sprites, so the cost of walking the children falls on
        // both and the ratio shows what the angle adds.
        return MeasureTool.Ratio(() => DrawTurned(1), () => DrawTurned(0));

        void DrawTurned(float degrees)
        {
            foreach (var sprite in canvas.Children) sprite.Turn = degrees;
            World.Step(1 / 60f, () => painter.Paint(target));
            // Waits until the GL commands are done; otherwise work still queued could be charged
            // to the other side's turn.
            painter.Batch.GL.Finish();
        }
    }

    static double CanvasAgainstLoop(Painter painter, Target target)
    {
        var sprite = Sprite.Find("icon-coin")!;
        var canvas = new SceneObject("Sprites").Add<Canvas>().Node;
        var quads = new SKRect[Sprites];
        for (int i = 0; i < Sprites; i++)
        {
            // The remainders keep each quad wholly inside the display: quad 1 starts at (37, 53),
            // and a left edge stays below Display.Width - Side.
            quads[i] = SKRect.Create(i * 37 % (Display.Width - Side), i * 53 % (Display.Height - Side), Side, Side);
            // Quads count from the top left with y downwards, anchored positions from the centre
            // with y upwards. Quad 0 has its middle at (16, 16), which becomes (Width / 2 to the
            // left, 16 back; Height / 2 up, 16 back down).
            var middle = new Vector2(quads[i].MidX - Display.Width / 2, Display.Height / 2 - quads[i].MidY);
            new SceneObject("Sprite", canvas) { AnchoredPosition = middle, Size = new(Side) }.Add(new Image { Sprite = sprite });
        }

        var batch = painter.Batch;
        var texture = batch.White;
        batch.Listener = (_, drawn, _) => texture = drawn; // the loop reads the very texture that the canvas does
        // One frame is painted just so that the listener can note the texture. It is removed right
        // after, so that it adds nothing to the timed frames.
        World.Step(1 / 60f, () => painter.Paint(target));
        batch.Listener = null;
        var part = SKRect.Create(sprite.Frame.Min.X, sprite.Frame.Min.Y, sprite.Frame.Width, sprite.Frame.Height);
        return MeasureTool.Ratio(
            () =>
            {
                World.Step(1 / 60f, () => painter.Paint(target));
                batch.GL.Finish();
            },
            () =>
            {
                batch.Begin(target, Display.Width, Display.Height);
                batch.Clear(SKColors.Black);
                foreach (var quad in quads) batch.Draw(texture, part, quad);
                batch.Flush();
                batch.GL.Finish();
            },
            rounds: 101);
    }
}
