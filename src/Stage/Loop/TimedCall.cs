/*
 * Runs actions once game time reaches their due moment. New calls join the shared Waiting list,
 * which RunAll walks once a frame; cancelling only clears the action, and Sweep later removes
 * calls that are spent, cancelled or without a living owner.
 */
namespace Stage;

/// <summary>A call that comes later, once or again and again. It lives on while its owner is hidden and dies with it.</summary>
public sealed class TimedCall
{
    static readonly List<TimedCall> Waiting = [];

    readonly Component owner;
    readonly string? name;
    readonly float? period;
    Action? action;
    double due;

    internal TimedCall(Component owner, float delay, float? period, Action action, string? name)
    {
        this.owner = owner;
        this.period = period;
        this.action = action;
        this.name = name;
        due = Clock.Time + delay;
        Waiting.Add(this);
    }

    public bool IsPending => action != null && owner.IsAlive();

    public void Cancel() => action = null;

    internal static void Cancel(Component owner, string? name)
    {
        foreach (var call in Waiting)
            if (call.owner == owner && (name is null || call.name == name)) call.Cancel();
    }

    internal static void RunAll()
    {
        // The count is fixed first, so a call added by a running one waits for the next frame.
        for (int i = 0, count = Waiting.Count; i < count; i++)
            if (Waiting[i].due <= Clock.Time && Waiting[i].IsPending) Waiting[i].Run();
        Sweep();
    }

    internal static void Sweep() => Waiting.RemoveAll(static call => !call.IsPending);

    void Run()
    {
        var call = action!;
        // Set before the call, which may cancel itself. Due at 1 with period 0.1, a run at 1.05
        // gives 1.1; a run at 1.3 gives 1.3, so missed turns shrink to one.
        if (period is { } seconds) due = Math.Max(due + seconds, Clock.Time);
        else action = null;

        try { call(); }
        catch (Exception error) { Log.Error($"A timed call of {owner} failed", error); }
    }
}
