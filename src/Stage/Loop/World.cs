namespace Stage;

/// <summary>
/// All objects, and the frame that moves them. A window calls <see cref="Step"/> sixty times a second; a test as it likes.
/// </summary>
public static class World
{
    const int LastWordsMilliseconds = 2000;
    internal static readonly List<SceneObject> RootObjects = [];
    internal static readonly Queue<Component> Starting = new();
    internal static readonly Queue<Component> Unarranged = new();
    internal static readonly Queue<IMortal> Doomed = new();
    static readonly Queue<(Template Scene, bool Replaces)> NextScenes = new();
    static double fixedTimeOwed;

    public static IReadOnlyList<SceneObject> Roots => RootObjects;

    /// <summary>The game asked to end; the host closes the window.</summary>
    public static bool WantsToQuit { get; private set; }

    public static bool IsPaused { get; private set; }

    /// <summary>Raised a few times a second while the world is paused and has no frames.</summary>
    public static event Action? Dozing;

    /// <summary>The most frames a second that the game wants; the host never draws more than 60.</summary>
    public static int TargetFrameRate { get; set; } = 60;

    /// <summary>How many objects exist, for finding leaks.</summary>
    public static int ObjectCount => RootObjects.Sum(root => root.Tree().Count());

    /// <summary>One frame. <paramref name="draw"/> runs when everything stands in its place.</summary>
    public static void Step(float seconds, Action? draw = null)
    {
        Clock.Advance(seconds);
        Keys.Dispatch();
        Pointer.Dispatch();
        MainThread.Run(seconds);
        for (fixedTimeOwed += Clock.FrameTime; fixedTimeOwed >= Clock.FixedStep; fixedTimeOwed -= Clock.FixedStep)
            Run(Hook.FixedFrame);
        StartNewComponents();
        Run(Hook.Frame);
        Routine.RunAll(endOfFrame: false);
        TimedCall.RunAll();
        Tween.RunAll();
        StartNewComponents(); // so that a view opened in this frame is never drawn unfilled
        Run(Hook.Animate);
        Run(Hook.LateFrame);
        StartNewComponents(); // long presses open their views late
        Layout();
        draw?.Invoke();
        Routine.RunAll(endOfFrame: true);
        while (Doomed.TryDequeue(out var doomed)) doomed.DestroyNow();
        if (NextScenes.TryDequeue(out var next)) Open(next.Scene, next.Replaces);
    }

    /// <summary>Arranges now whatever waits for the layout pass.</summary>
    public static void Layout()
    {
        while (Unarranged.TryDequeue(out var component)) component.Arrange();
    }

    /// <summary>At the end of the frame: destroys all but the persistent objects, then instances this template.</summary>
    public static void LoadScene(string path) => LoadScene(Template.Load(path));

    public static void LoadScene(Template scene)
    {
        NextScenes.Clear();
        NextScenes.Enqueue((scene, true));
    }

    /// <summary>At the end of a frame: instances this template beside what is there.</summary>
    public static void AddScene(string path) => NextScenes.Enqueue((Template.Load(path), false));

    /// <summary>The first active object of this name.</summary>
    public static SceneObject? Find(string name) =>
        RootObjects.SelectMany(root => root.Tree()).FirstOrDefault(node => node.IsActive && node.Name == name);

    /// <summary>The first component of this kind on an active object.</summary>
    public static T? Find<T>() where T : class =>
        RootObjects.Select(root => root.GetInChildren<T>(hiddenToo: false)).FirstOrDefault(found => found != null);

    /// <summary>The window was minimised or restored.</summary>
    public static void SetPaused(bool paused)
    {
        if (IsPaused == paused) return;
        IsPaused = paused;
        TellAll(paused ? Hook.Pause : Hook.Resume);
    }

    /// <summary>A host calls this in place of <see cref="Step"/> while the world is paused.</summary>
    public static void Doze() => Dozing?.Invoke();

    public static void Quit() => WantsToQuit = true;

    /// <summary>
    /// Ends the run: everyone hears of it, what they send then gets a moment to arrive, and everything is destroyed.
    /// The world can be used again afterwards.
    /// </summary>
    public static void ShutDown()
    {
        TellAll(Hook.Quit);
        SpinWait.SpinUntil(static () => Http.Pending == 0, LastWordsMilliseconds);
        Clear();
    }

    /// <summary>Destroys everything without notice, persistent objects too.</summary>
    public static void Clear()
    {
        DestroyRoots(persistentToo: true);
        NextScenes.Clear();
        Starting.Clear();
        Doomed.Clear();
        Unarranged.Clear();
        MainThread.Clear();
        Keys.Clear();
        Clock.Rewind();
        WantsToQuit = false;
        IsPaused = false;
        fixedTimeOwed = 0;
    }

    static void Run(Hook hook) => HookList.All[(int)hook].Run();

    static void StartNewComponents()
    {
        while (Starting.TryDequeue(out var component)) component.Start();
    }

    static void TellAll(Hook hook)
    {
        foreach (var component in RootObjects.SelectMany(root => root.GetAllInChildren<Component>()).ToList())
            component.Notify(hook);
    }

    static void Open(Template scene, bool replaces)
    {
        if (replaces) DestroyRoots(persistentToo: false);
        scene.Instantiate();
    }

    static void DestroyRoots(bool persistentToo)
    {
        // A destruction hook may make new objects; they go too.
        while (RootObjects.FindLast(root => persistentToo || !root.IsPersistent) is { } root) root.DestroyNow();
        Pointer.Clear();
        Routine.Sweep();
        TimedCall.Sweep();
        Tween.Sweep();
    }
}
