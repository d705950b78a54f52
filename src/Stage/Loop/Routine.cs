namespace Stage;

/// <summary>Something that a routine can wait for: asked once a frame.</summary>
public interface IWaitable
{
    bool IsDone { get; }
}

/// <summary>
/// What a routine yields. <c>null</c> waits one frame; an enumerator, a routine, a tween or an <see cref="IWaitable"/> until it ends.
/// </summary>
public sealed class Wait
{
    Wait(float seconds) => Length = seconds;

    internal float Length { get; }

    public static Wait EndOfFrame { get; } = new(0);

    /// <summary>Game time; always at least one frame.</summary>
    public static Wait Seconds(float seconds) => new(seconds);
}

/// <summary>An enumerator that runs a step a frame. It ends by its handle, or when its owner is hidden or destroyed.</summary>
public sealed class Routine : IWaitable
{
    static readonly List<Routine> Running = [];

    readonly Component owner;
    readonly int generation;
    readonly Stack<IEnumerator> steps = new();
    IWaitable? awaited;
    double due;
    int pausedInFrame;
    bool waitsForEnd, stopped;

    internal Routine(Component owner, IEnumerator body)
    {
        this.owner = owner;
        generation = owner.RoutineGeneration;
        if (!owner.IsAlive() || !owner.Node.IsActive)
        {
            Log.Info($"{owner} is hidden and starts no routine");
            stopped = true;
            return;
        }
        steps.Push(body);
        Resume();
        if (!IsDone) Running.Add(this);
    }

    public bool IsDone => stopped || generation != owner.RoutineGeneration;

    public void Stop() => stopped = true;

    internal static void RunAll(bool endOfFrame)
    {
        for (int i = 0, count = Running.Count; i < count; i++)
            if (Running[i].IsDue(endOfFrame)) Running[i].Resume();
        if (endOfFrame) Sweep();
    }

    internal static void Sweep() => Running.RemoveAll(static routine => routine.IsDone);

    bool IsDue(bool endOfFrame) => !IsDone && waitsForEnd == endOfFrame
        && (endOfFrame || (pausedInFrame != Clock.FrameCount && Clock.Time >= due));

    void Resume()
    {
        try
        {
            if (awaited is { IsDone: false }) return;
            while (!IsDone && steps.TryPeek(out var step))
            {
                if (!step.MoveNext()) steps.Pop();
                else if (step.Current is IEnumerator inner and not IWaitable) steps.Push(inner);
                else
                {
                    PauseFor(step.Current);
                    return;
                }
            }
        }
        catch (Exception error)
        {
            Log.Error($"A routine of {owner} failed", error);
        }
        stopped = true;
    }

    void PauseFor(object? wait)
    {
        pausedInFrame = Clock.FrameCount;
        waitsForEnd = wait == Wait.EndOfFrame;
        awaited = wait as IWaitable;
        due = Clock.Time + ((wait as Wait)?.Length ?? 0);
    }
}
