/*
 * Gives the engine tests a clean start and a way to compare the order of events. The constructor
 * empties the world and listens to the log; a test then builds objects from templates with Open,
 * moves time on with Step and checks the diary with Saw. World, display, log and diary are static,
 * so two such tests must not run at once. Witness components write into the diary, as tests may do
 * themselves.
 */
namespace Pembra.Tests;

/// <summary>An empty world for each test, and a diary of what happened in it.</summary>
public abstract class EngineTest : IDisposable
{
    protected EngineTest()
    {
        World.Clear();
        Display.SetSize(Display.DesignWidth, Display.DesignHeight);
        Diary.Clear();
        Log.Echo = null;
        Log.Written += Note;
    }

    public static List<string> Diary { get; } = [];

    protected List<string> Errors { get; } = [];

    public virtual void Dispose()
    {
        World.Clear();
        Display.SetSize(Display.DesignWidth, Display.DesignHeight);
        Log.Written -= Note;
        // Fails a test for any error it caused, even while the world was being cleared above. A
        // test that expects errors must empty the list itself.
        Assert.Empty(Errors);
    }

    protected static void Step(int frames = 1, float seconds = 0.1f)
    {
        for (int i = 0; i < frames; i++) World.Step(seconds);
    }

    protected static SceneObject Open(string xml) => Template.FromText(xml).Instantiate();

    /// <summary>Compares the diary since the last look.</summary>
    protected static void Saw(string expected)
    {
        Assert.Equal(expected, string.Join(' ', Diary));
        Diary.Clear();
    }

    void Note(LogLevel level, string text, Exception? cause)
    {
        if (level == LogLevel.Error) Errors.Add(text);
    }
}

/// <summary>Writes each of its hooks into the diary.</summary>
public class Witness : Component
{
    public bool HidesItself, Throws, Ticks;

    protected override void Created()
    {
        Say("created");
        // Hides the node from within its first hook, before Enabled could run.
        if (HidesItself) Node.SetActive(false);
    }

    protected override void Enabled() => Say("on");
    protected override void Started() => Say("start");
    protected override void Disabled() => Say("off");
    protected override void Destroyed() => Say("gone");
    protected override void AppQuitting() => Say("quit");

    protected override void Frame()
    {
        // Comes before the diary entry, so a throwing witness leaves no "frame" behind.
        if (Throws) throw new InvalidOperationException("on purpose");
        if (Ticks) Say("frame");
    }

    protected override void LateFrame()
    {
        if (Ticks) Say("late");
    }

    protected void Say(string what) => EngineTest.Diary.Add($"{Node.Name}.{what}");
}
