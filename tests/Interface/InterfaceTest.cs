using Pembra.Bench;

namespace Pembra.Tests;

/// <summary>The game's layers without a server, and a hand that works the pointer frame by frame.</summary>
public abstract class InterfaceTest : EngineTest
{
    protected const float Frame = 1 / 30f;

    protected InterfaceTest()
    {
        GameConfig.Use(new GameTables()); // an earlier test may have loaded the game's
        Shell.Open();
    }

    protected static SceneManager Layers => SceneManager.Instance;

    protected static T Show<T>(string xml) where T : class => Template.FromText(xml).Instantiate<T>(Layers.sceneLayer);

    protected static void Pass(float seconds) => Step((int)MathF.Round(seconds / Frame), Frame);

    protected static void Tap(Vector2 at, float hold = Frame)
    {
        Pointer.QueuePress(at);
        Pass(hold);
        Pointer.QueueRelease(at);
        Pass(Frame);
    }

    protected static void Tap(Component target) => Tap(target.Node.WorldRect.Center);

    /// <summary>A nudge begins the drag, which then goes exactly so far. Without a rest at its end it is a flick.</summary>
    protected static void Swipe(Vector2 from, Vector2 by, int frames = 6, float rest = 0, Action? eachFrame = null)
    {
        Pointer.QueuePress(from);
        from += Vector2.Normalize(by) * (Pointer.DragThreshold + 1);
        Pointer.QueueMove(from);
        for (int frame = 1; frame <= frames; frame++)
        {
            Pointer.QueueMove(from + by * frame / frames);
            Pass(Frame);
            eachFrame?.Invoke();
        }
        Pass(rest);
        Pointer.QueueRelease(from + by);
        Pass(Frame);
    }

    protected static void PressBack()
    {
        Keys.QueueDown(Key.Escape);
        Keys.QueueUp(Key.Escape);
        Pass(Frame);
    }
}
