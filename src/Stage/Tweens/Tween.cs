namespace Stage;

public enum LoopKind
{
    Restart,
    /// <summary>There and back; each way counts as one loop.</summary>
    Yoyo,
    /// <summary>Each loop goes on from where the last one ended. For single tweens; a sequence restarts.</summary>
    Incremental,
}

/// <summary>
/// A change over time. It plays from the next tween pass on, reads its start value when it begins, goes on while its
/// target is hidden and ends silently when that is destroyed. The ease is out-quad unless another is named.
/// </summary>
public abstract class Tween : IWaitable
{
    public const int Endless = -1;
    static readonly List<Tween> Running = [];

    readonly IMortal target;
    Action? started, updated, completed;
    double elapsed;
    float delay;
    int loops = 1, cycle;
    bool hasBegun, hasEnded, isKilled, isPaused, isPausable = true, isNested;

    private protected Tween(IMortal target, float duration)
    {
        this.target = target;
        Duration = Math.Max(0, duration);
        Running.Add(this);
    }

    /// <summary>Of one loop.</summary>
    public float Duration { get; private protected set; }

    /// <summary>With the delay and all loops.</summary>
    public float TotalDuration => loops == Endless ? float.PositiveInfinity : delay + Duration * loops;

    public float TimeScale { get; set; } = 1;
    public bool IsDone => isKilled || (hasEnded && !isNested) || target.IsDestroyed;
    public bool IsPlaying => !IsDone && !isPaused;

    private protected IMortal Owner => target;
    private protected Ease Ease { get; private set; } = Ease.OutQuad;
    private protected LoopKind LoopKind { get; private set; }
    private protected bool IsRelative { get; private set; }
    private protected bool Snaps { get; private set; }
    private protected Vector4? Origin { get; private set; }

    /// <summary>Any number, by a getter and a setter.</summary>
    public static Tween To(IMortal target, Func<float> get, Action<float> set, float end, float seconds) =>
        new ValueTween(target, () => new Vector4(get()), value => set(value.X), new Vector4(end), seconds);

    public static Tween To(IMortal target, Func<Vector2> get, Action<Vector2> set, Vector2 end, float seconds) =>
        new ValueTween(target, () => get().AsVector4(), value => set(value.AsVector2()), end.AsVector4(), seconds);

    public static Tween To(IMortal target, Func<Vector3> get, Action<Vector3> set, Vector3 end, float seconds) =>
        new ValueTween(target, () => get().AsVector4(), value => set(value.AsVector3()), end.AsVector4(), seconds);

    public static Tween To(IMortal target, Func<Color> get, Action<Color> set, Color end, float seconds) =>
        new ValueTween(target, () => get().Parts, value => set(new Color(value)), end.Parts, seconds);

    /// <summary>Hands every value between two numbers to <paramref name="show"/>.</summary>
    public static Tween Between(IMortal target, float from, float to, float seconds, Action<float> show) =>
        To(target, () => from, show, to, seconds);

    /// <summary>Holds the tweens that run now; later ones play.</summary>
    public static void PauseAll() => Running.ForEach(static tween => tween.isPaused |= tween.isPausable);

    public static void PlayAll() => Running.ForEach(static tween => tween.Play());

    /// <summary>Stops the tweens of this object and its components where they stand.</summary>
    public static void KillAll(SceneObject node)
    {
        foreach (var tween in Running)
            if (tween.isPausable && (tween.target == node || (tween.target as Component)?.Node == node)) tween.Kill();
    }

    public Tween Eased(Ease ease) { Ease = ease; return this; }
    public Tween Delayed(float seconds) { delay = seconds; return this; }

    public Tween Looped(int count = Endless, LoopKind kind = LoopKind.Restart)
    {
        loops = count < 0 ? Endless : Math.Max(1, count);
        LoopKind = kind;
        return this;
    }

    /// <summary>The end value is added to the start value.</summary>
    public Tween Relative() { IsRelative = true; return this; }
    /// <summary>Only whole numbers are set.</summary>
    public Tween Snapped() { Snaps = true; return this; }
    /// <summary>Starts from this value on every axis, and shows it at once.</summary>
    public Tween From(float value) { Origin = new Vector4(value); ShowOrigin(); return this; }
    /// <summary>Left alone by <see cref="PauseAll"/> and <see cref="KillAll"/>.</summary>
    public Tween Unpausable() { isPausable = false; return this; }
    public Tween OnStart(Action action) { started += action; return this; }
    public Tween OnUpdate(Action action) { updated += action; return this; }
    public Tween OnComplete(Action action) { completed += action; return this; }

    public void Play() => isPaused = false;

    /// <summary>Stops at the present value, without the completion.</summary>
    public void Kill() => isKilled = true;

    /// <summary>Jumps to the end and runs the completion. An endless tween ends with its present loop.</summary>
    public void Complete()
    {
        if (IsDone) return;
        if (loops == Endless) loops = cycle + 1;
        Seek(TotalDuration);
    }

    internal static void RunAll()
    {
        for (int i = 0, count = Running.Count; i < count; i++)
        {
            var tween = Running[i];
            if (tween.isNested || !tween.IsPlaying) continue;
            try
            {
                tween.Seek(tween.elapsed += Clock.FrameTime * tween.TimeScale);
            }
            catch (Exception error)
            {
                tween.Kill();
                Log.Error($"A tween of {tween.target} failed", error);
            }
        }
        Sweep();
    }

    internal static void Sweep() => Running.RemoveAll(static tween => tween.isNested || tween.IsDone);

    internal void Nest() => isNested = true;

    /// <summary>Shows the state at this time since the start. A sequence may also go backwards.</summary>
    internal void Seek(double time)
    {
        if (IsDone) return;
        if (time < delay)
        {
            if (hasBegun) Rewind();
            return;
        }
        bool atEnd = time >= TotalDuration;
        if (atEnd && hasEnded) return;
        if (!hasBegun)
        {
            hasBegun = true;
            started?.Invoke();
        }

        int reached = atEnd || Duration == 0 ? Math.Max(loops - 1, 0) : (int)((time - delay) / Duration);
        if (loops != Endless) reached = Math.Min(reached, loops - 1);
        for (; cycle < reached && !IsDone; cycle++)
        {
            Show(IsBackwards ? 0 : Duration, cycle);
            if (LoopKind != LoopKind.Yoyo) Reset();
        }
        cycle = reached;
        double earlierLoops = cycle == 0 ? 0 : (double)cycle * Duration; // a sequence with an endless member lasts for ever
        float within = atEnd ? Duration : Math.Min(Duration, (float)(time - delay - earlierLoops));
        if (!IsDone) Show(IsBackwards ? Duration - within : within, cycle);
        if (IsDone) return;

        hasEnded = atEnd; // before the callbacks, which may complete or kill it
        updated?.Invoke();
        if (atEnd && !isKilled && !target.IsDestroyed) completed?.Invoke();
    }

    internal void Rewind()
    {
        if (!hasBegun || IsDone) return;
        hasBegun = false;
        hasEnded = false;
        cycle = 0;
        Reset();
    }

    /// <summary>Shows the state at this time within a loop.</summary>
    private protected abstract void Show(float time, int loop);

    /// <summary>Back to the start of a loop, without any callback.</summary>
    private protected virtual void Reset() => Show(-1, 0);

    private protected virtual void ShowOrigin() { }

    private protected float ShareAt(float time)
    {
        if (time < 0) return 0;
        return Duration == 0 ? 1 : time / Duration;
    }

    bool IsBackwards => LoopKind == LoopKind.Yoyo && cycle % 2 == 1;
}

sealed class ValueTween(IMortal target, Func<Vector4> get, Action<Vector4> set, Vector4 end, float seconds) : Tween(target, seconds)
{
    Vector4? start;

    private protected override void ShowOrigin() => set(Origin!.Value);

    private protected override void Show(float time, int loop)
    {
        var from = start ??= Origin ?? get();
        var to = IsRelative ? from + end : end;
        float share = Ease.At(ShareAt(time)) + (LoopKind == LoopKind.Incremental ? loop : 0);
        var value = share == 1 ? to : from + (to - from) * share;
        set(Snaps ? Vector4.Round(value) : value);
    }
}

/// <summary>Swings around the start value, ever less, and ends exactly on it.</summary>
sealed class ShakeTween : Tween
{
    readonly Func<Vector3> get;
    readonly Action<Vector3> set;
    readonly Vector3[] offsets;
    Vector3? start;

    public ShakeTween(IMortal target, Func<Vector3> get, Action<Vector3> set, float seconds, Vector3 strength, int swings, float randomness)
        : base(target, seconds)
    {
        this.get = get;
        this.set = set;
        swings = Math.Max(2, swings);
        offsets = new Vector3[swings + 2];
        float angle = MathF.Atan2(strength.Y, strength.X), reach = strength.Length();
        for (int i = 1; i <= swings; i++)
        {
            var offset = new Vector3(MathF.Cos(angle), MathF.Sin(angle), i % 2 * 2 - 1) * reach;
            offsets[i] = Vector3.Clamp(offset, -Vector3.Abs(strength), Vector3.Abs(strength)) * (1 - (i - 1f) / swings);
            angle += MathF.PI + (Dice.Looks.NextSingle() * 2 - 1) * randomness * Geometry.ToRadians;
        }
    }

    private protected override void Show(float time, int loop)
    {
        float place = ShareAt(time) * (offsets.Length - 1);
        int swing = Math.Min((int)place, offsets.Length - 2);
        start ??= get();
        set(start.Value + Vector3.Lerp(offsets[swing], offsets[swing + 1], Ease.InOutSine.At(place - swing)));
    }
}
