using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Stage.Screen;

/// <summary>Runs the world in a window, with pointer, keys and sound.</summary>
public sealed class Host : IDisposable
{
    /// <summary>What is logged when the window first shows its ground, and when it first shows anything on it.</summary>
    public const string FirstPicture = "First picture shown", FirstContent = "First content shown";

    const int MostFrames = 60, MinimisedFrames = 10;

    readonly WindowEvents events;
    readonly Speakers speakers = new();
    readonly Action draw;
    readonly Tempo tempo = new();
    bool hasShownContent;

    /// <summary>After each frame has been shown.</summary>
    public event Action? FrameShown;

    /// <summary>Once, after the first frame that shows anything.</summary>
    public event Action? ContentShown;

    public Window Window { get; }

    public Painter Painter { get; }

    /// <summary>The last frame's work, without its waiting.</summary>
    public TimeSpan FrameWork { get; private set; }

    public int DrawCalls => Painter.Batch.DrawCalls;

    /// <exception cref="NoScreenException">There is no display, or it lacks OpenGL 3.3.</exception>
    public Host(string title)
    {
        SaveMemory();
        Window = new(title, Display.Width, Display.Height);
        Window.ShowPlain(Painter.Ground); // at once: a new window would stay white or see-through until the first frame
        Log.Info(FirstPicture);
        events = new(Window);
        Painter = new(Window.GL);
        Platform.GraphicsDevice = Window.GL.GetStringS(Silk.NET.OpenGL.StringName.Renderer);
        draw = () => Painter.Paint(Window);
    }

    /// <summary>
    /// Left alone, the C library learns to keep blocks of up to 32 MB, and each picture ever decoded would stay in the process.
    /// What the driver takes for a frame and frees again, some 12 MB in a battle, has to stay, or each frame would fetch it anew.
    /// Whoever measures the game's frames without a host does the same first.
    /// </summary>
    public static void SaveMemory()
    {
        Allocator.KeepBlocksUpTo(256 << 10, inAll: 16 << 20);
        Allocator.SharePools();
    }

    /// <summary>Until the window is closed or the game quits. The world is shut down afterwards.</summary>
    public void Run()
    {
        SynchronizationContext.SetSynchronizationContext(MainThread.Context);
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, EndInOrder);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, EndInOrder);
        long lastFrame = Stopwatch.GetTimestamp();
        while (!World.WantsToQuit)
        {
            events.Poll();
            speakers.Pause(World.IsPaused);
            if (World.IsPaused) World.Doze();
            else RunFrame(ref lastFrame);
            Window.Pace(World.IsPaused ? MinimisedFrames : Math.Clamp(World.TargetFrameRate, MinimisedFrames, MostFrames));
        }
        World.ShutDown();
        SynchronizationContext.SetSynchronizationContext(null);
    }

    public void Dispose()
    {
        speakers.Dispose();
        Painter.Dispose();
        events.Dispose();
        Window.Dispose();
    }

    // A second request is not held back, in case the game hangs.
    static void EndInOrder(PosixSignalContext signal)
    {
        signal.Cancel = !World.WantsToQuit;
        World.Quit();
    }

    void RunFrame(ref long lastFrame)
    {
        long now = Stopwatch.GetTimestamp();
        World.Step((float)Stopwatch.GetElapsedTime(lastFrame, now).TotalSeconds, draw);
        lastFrame = now;
        Window.Show();
        if (!hasShownContent && DrawCalls > 0)
        {
            hasShownContent = true;
            Log.Info(FirstContent);
            Window.SetIcon(Folders.Icon);
            ContentShown?.Invoke();
        }
        speakers.Update();
        FrameWork = Stopwatch.GetElapsedTime(now);
        tempo.Heed(FrameWork.TotalSeconds);
        Painter.IsHurried = tempo.IsHurried;
        FrameShown?.Invoke();
    }
}
