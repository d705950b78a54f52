using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Stage;

/// <summary>
/// A behaviour on a <see cref="SceneObject"/>. Hooks, in order: <see cref="Created"/> (once, at the first activation),
/// <see cref="Enabled"/>, <see cref="Started"/> (once, later in the frame), the per-frame hooks, <see cref="Disabled"/>,
/// <see cref="Destroyed"/>. A hook that throws is logged and stops nobody else.
/// </summary>
public abstract class Component : IMortal
{
    static readonly ConcurrentDictionary<Type, int> HooksByType = new();

    internal HookPlaces Places;
    int frameHooks;
    bool isEnabled = true, isCreated, isCreating, isStarted, isListed, isDying, wantsLayout;

    public SceneObject Node { get; private set; } = null!;

    /// <summary>Switched off, it gets no per-frame hooks and no input; its routines and timed calls go on.</summary>
    public bool IsEnabled
    {
        get => isEnabled;
        set
        {
            isEnabled = value;
            if (Node != null) Reconcile();
        }
    }

    /// <summary>Enabled, on an active object.</summary>
    public bool IsLive { get; private set; }

    public bool IsDestroyed { get; private set; }

    internal int RoutineGeneration { get; private set; }

    protected virtual void Created() { }
    protected virtual void Enabled() { }
    protected virtual void Started() { }
    /// <summary>Every <see cref="Clock.FixedStep"/> seconds.</summary>
    protected virtual void FixedFrame() { }
    protected virtual void Frame() { }
    /// <summary>Where clips advance: after tweens, before <see cref="LateFrame"/>.</summary>
    protected virtual void Animate() { }
    protected virtual void LateFrame() { }
    protected virtual void Disabled() { }
    protected virtual void Destroyed() { }
    /// <summary>The object's rectangle has another size.</summary>
    protected virtual void Resized() { }
    /// <summary>A child came, went, was shown, hidden, reordered or resized.</summary>
    protected virtual void ChildrenChanged() { }
    /// <summary>Once before drawing, after <see cref="RequestLayout"/>.</summary>
    protected virtual void Layout() { }
    protected virtual void AppPaused(bool paused) { }
    /// <summary>Comes to everyone before the first is destroyed.</summary>
    protected virtual void AppQuitting() { }

    /// <summary>Runs at once up to its first wait. On a hidden object it does nothing.</summary>
    public Routine StartRoutine(IEnumerator body) => new(this, body);

    public void StopRoutines() => RoutineGeneration++;

    public TimedCall CallAfter(float seconds, Action action, string? name = null) => new(this, seconds, null, action, name);

    public TimedCall CallEvery(float firstAfter, float period, Action action, string? name = null) =>
        new(this, firstAfter, period, action, name);

    /// <summary>Cancels this component's timed calls of that name, or all of them.</summary>
    public void CancelCalls(string? name = null) => TimedCall.Cancel(this, name);

    /// <summary>Takes this component off its object at the end of the frame; the object stays.</summary>
    public void DestroyComponent() => World.Doomed.Enqueue(this);

    public void DestroyComponentNow()
    {
        if (IsDestroyed || isDying) return;
        Retire();
        Finish();
        Bury();
        Node.Detach(this);
    }

    void IMortal.DestroyNow() => DestroyComponentNow();

    public override string ToString() => $"{GetType().Name} on {Node?.Path}";

    protected void RequestLayout()
    {
        if (wantsLayout || !IsLive) return;
        wantsLayout = true;
        World.Unarranged.Enqueue(this);
    }

    internal void AttachTo(SceneObject node)
    {
        Node = node;
        frameHooks = HooksByType.GetOrAdd(GetType(), OverriddenHooks);
    }

    /// <summary>Runs the hooks that the object's present state calls for. Hooks may change that state again.</summary>
    internal void Reconcile()
    {
        if (!Node.IsActive) StopRoutines();
        else if (!isCreated && !isDying)
        {
            isCreated = isCreating = true;
            Run(Hook.Created);
            isCreating = false;
        }
        if (isCreating) return; // what the creation hook switches counts when it has ended

        bool live = Node.IsActive && isEnabled && !isDying;
        if (live == IsLive) return;

        IsLive = live;
        if (live && !isStarted) World.Starting.Enqueue(this);
        List(live && isStarted);
        Run(live ? Hook.Enabled : Hook.Disabled);
    }

    internal void Start()
    {
        if (isStarted || !IsLive) return;
        isStarted = true;
        List(true);
        Run(Hook.Started);
    }

    internal void Arrange()
    {
        if (IsLive) Run(Hook.Layout);
        wantsLayout = false; // only now, so that what the hook itself moves asks for no second pass
    }

    /// <summary>Tells of the application's state. The hidden hear it too, for it may be their last chance to save.</summary>
    internal void Notify(Hook hook)
    {
        if (isCreated) Run(hook);
    }

    internal void Retire()
    {
        isDying = true;
        Reconcile();
    }

    internal void Finish()
    {
        if (!isCreated) return;
        isCreated = false;
        Run(Hook.Destroyed);
    }

    internal void Bury()
    {
        IsDestroyed = true;
        StopRoutines();
    }

    internal void Run(Hook hook)
    {
        try
        {
            switch (hook)
            {
                case Hook.FixedFrame: FixedFrame(); break;
                case Hook.Frame: Frame(); break;
                case Hook.Animate: Animate(); break;
                case Hook.LateFrame: LateFrame(); break;
                case Hook.Created: Created(); break;
                case Hook.Enabled: Enabled(); break;
                case Hook.Started: Started(); break;
                case Hook.Disabled: Disabled(); break;
                case Hook.Destroyed: Destroyed(); break;
                case Hook.Resized: Resized(); break;
                case Hook.ChildrenChanged: ChildrenChanged(); break;
                case Hook.Layout: Layout(); break;
                case Hook.Pause or Hook.Resume: AppPaused(hook == Hook.Pause); break;
                case Hook.Quit: AppQuitting(); break;
            }
        }
        catch (Exception error)
        {
            Log.Error($"{hook} of {this} failed", error);
        }
    }

    void List(bool listed)
    {
        if (isListed == listed) return;
        isListed = listed;
        for (int hook = 0; frameHooks >> hook != 0; hook++)
        {
            if ((frameHooks >> hook & 1) == 0) continue;
            if (listed) HookList.All[hook].Add(this);
            else HookList.All[hook].Remove(this);
        }
    }

    static int OverriddenHooks(Type type)
    {
        int hooks = 0;
        string[] names = [nameof(FixedFrame), nameof(Frame), nameof(Animate), nameof(LateFrame)];
        for (int hook = 0; hook < names.Length; hook++)
            if (type.GetMethod(names[hook], BindingFlags.Instance | BindingFlags.NonPublic, [])?.DeclaringType != typeof(Component))
                hooks |= 1 << hook;
        return hooks;
    }

    [InlineArray(HookList.Count)]
    internal struct HookPlaces
    {
        int first;
    }
}
