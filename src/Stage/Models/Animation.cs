namespace Stage;

public enum WrapMode { Loop, ClampForever }

/// <summary>How one move plays on one model.</summary>
public sealed class ClipState(Move move)
{
    public string Name => move.Name;

    public float Length => move.Length;

    public float FrameRate => Move.FrameRate;

    public WrapMode Wrap { get; set; } = move.Wrap;

    /// <summary>Runs on past the length, also in a loop, so that a watcher can tell that the end has come.</summary>
    public float Time { get; set; }

    public float Speed { get; set; } = 1;

    internal Move Move => move;

    internal float Moment => Wrap == WrapMode.Loop ? Time - Length * MathF.Floor(Time / Length) : Math.Clamp(Time, 0, Length);
}

/// <summary>Plays the moves of the <see cref="Model"/> on its object. It only keeps time; the model poses itself when it has to.</summary>
public sealed class Animation : Component
{
    public const float FadeLength = 0.3f;

    readonly ClipState[] clips = [.. Move.All.Select(move => new ClipState(move))];
    ClipState? fading;
    float fadeLeft, fadeLength, breath;

    public IReadOnlyList<ClipState> Clips => clips;

    /// <summary>The clip that plays, or is being faded to. "Idle" at first.</summary>
    public ClipState Current { get => field ??= this["Idle"]!; private set; }

    public Mood Mood => Current.Move.Mood == Mood.Calm && breath % 3.7f > 3.58f ? Mood.Happy : Current.Move.Mood; // a blink

    public ClipState? this[string? name]
    {
        get
        {
            foreach (var clip in clips)
                if (clip.Name == name) return clip;
            return null;
        }
    }

    // Neighbours breathe out of step, without drawing on the game's dice.
    protected override void Started() => breath = MathF.Abs(Node.Position.X * 1.7f + Node.Position.Z * 2.3f) % 3;

    protected override void Animate()
    {
        float step = Clock.FrameTime * Current.Speed;
        Current.Time += step;
        if (Current.Name != "Death") breath += step;
        if (fading is null) return;

        fading.Time += Clock.FrameTime * fading.Speed;
        fadeLeft -= step;
        if (fadeLeft <= 0) EndFade();
    }

    /// <summary>Plays a clip from the time that it holds, and stops and rewinds the others. False when there is none of that name.</summary>
    public bool Play(string? name) => CrossFade(name, 0);

    public bool CrossFade(string? name, float seconds = FadeLength)
    {
        if (this[name] is not { } clip) return false;
        if (clip == Current && seconds > 0) return true;

        if (fading != clip) EndFade();
        fading = clip == Current ? null : Current;
        Current = clip;
        fadeLeft = fadeLength = seconds;
        if (seconds <= 0) EndFade();
        return true;
    }

    internal void Bend(Rig rig)
    {
        Move.Breathe(rig, breath);
        if (fading != null)
        {
            rig.Weight = Math.Min(fadeLeft / fadeLength, 1);
            fading.Move.Bend(rig, fading.Moment);
            rig.Weight = 1 - rig.Weight;
        }
        Current.Move.Bend(rig, Current.Moment);
    }

    void EndFade()
    {
        fading?.Time = 0;
        fading = null;
    }
}
