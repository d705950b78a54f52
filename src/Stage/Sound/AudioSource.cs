namespace Stage;

/// <summary>Plays one clip at a time. It keeps game time, so a sound ends in the same frame with speakers and without.</summary>
public class AudioSource : Component
{
    /// <summary>The sources that play or are paused.</summary>
    internal static readonly List<AudioSource> Sounding = [];

    /// <summary>Another clip stops the one that plays.</summary>
    public AudioClip? Clip
    {
        get;
        set
        {
            if (field != value) Stop();
            field = value;
        }
    }

    /// <summary>From 0 to 1.</summary>
    public float Volume { get; set; } = 1;

    /// <summary>2 is twice as fast and an octave higher.</summary>
    public float Pitch { get; set; } = 1;

    public bool Loop { get; set; }

    public bool PlayOnEnable { get; set; }

    /// <summary>False while it is paused.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>Seconds into the clip.</summary>
    public float Time { get; private set; }

    /// <summary>Changes whenever a playing begins or ends.</summary>
    internal int Take { get; private set; }

    protected override void Enabled()
    {
        if (PlayOnEnable) Play();
    }

    protected override void Frame()
    {
        if (!IsPlaying) return;
        Time += Clock.FrameTime * Pitch;
        if (Loop) Time %= Clip!.Length;
        else if (Time >= Clip!.Length) Stop();
    }

    protected override void Disabled() => Stop();

    /// <summary>From the start. Without a clip, or on a hidden object, nothing plays.</summary>
    public void Play()
    {
        Stop();
        // Not IsLive: a component before this one may play it from its own creation hook.
        if (Clip is null || IsDestroyed || !IsEnabled || !Node.IsActive) return;
        IsPlaying = true;
        Sounding.Add(this);
    }

    public void Stop()
    {
        if (Sounding.Remove(this)) Take++;
        IsPlaying = false;
        Time = 0;
    }

    public void Pause() => IsPlaying = false;

    /// <summary>Goes on after a pause.</summary>
    public void Resume() => IsPlaying = Sounding.Contains(this);
}
