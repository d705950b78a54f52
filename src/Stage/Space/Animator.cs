using System.Reflection;

namespace Stage;

/// <summary>Plays a clip of <see cref="Track"/>s and <see cref="Cue"/>s. Switching the component off freezes the pose.</summary>
/// <example><code>
/// &lt;Animator&gt;
///   &lt;Track Of="Portrait" Move="0: -640,0; 0.3: 0,0 OutBack; 0.9: 20,0; 1.1: 640,0 InQuad" Alpha="0.9: 1; 1.1: 0" /&gt;
///   &lt;Track Of="Sparks" Active="0: 0; 0.25: 1" /&gt;
///   &lt;Cue At="1.1" Call="MoveOutComplete" /&gt;
/// &lt;/Animator&gt;
/// </code></example>
public class Animator : Component
{
    public Track[] Tracks = [];
    public Cue[] Cues = [];

    /// <summary>In seconds; left out, the time of the last key or cue.</summary>
    public float Length;

    public bool Loop;

    /// <summary>Plays from its beginning whenever its object is switched on.</summary>
    public bool PlayOnEnable = true;

    Track.Rest[]? rests;
    float cuedUntil;
    bool wasHidden = true;

    /// <summary>1 is real time and 0 stands still.</summary>
    public float Speed { get; set; } = 1;

    public float Time { get; private set; }

    public bool IsPlaying { get; private set; }

    protected override void Created()
    {
        rests = Array.ConvertAll(Tracks, RestOf);
        if (Length == 0) Length = Tracks.Select(track => track.End).Concat(Cues.Select(cue => cue.At)).DefaultIfEmpty().Max();
    }

    // A cue that nobody hears would leave whoever waits for it hanging, so it is reported at once.
    protected override void Started() => Array.ForEach(Cues, cue => Listener(cue));

    protected override void Enabled()
    {
        if (PlayOnEnable && wasHidden) Play();
    }

    protected override void Animate()
    {
        if (!IsPlaying || Speed == 0) return;
        Time += Clock.FrameTime * Speed;
        if (Loop && Length > 0 && Time >= Length)
        {
            CallCues();
            Time %= Length;
            cuedUntil = -1;
        }
        IsPlaying = Loop || Time < Length;
        Show();
        CallCues();
    }

    protected override void Disabled() => wasHidden = !Node.IsActive;

    /// <summary>From the beginning.</summary>
    public void Play()
    {
        Time = 0;
        cuedUntil = -1;
        IsPlaying = true;
        Show();
    }

    public void Stop() => IsPlaying = false;

    void Show()
    {
        for (int i = 0; i < rests?.Length; i++)
            if (rests[i].Node.IsAlive()) Tracks[i].Show(rests[i], Math.Min(Time, Length));
    }

    void CallCues()
    {
        float from = cuedUntil;
        float to = Time;
        cuedUntil = Time;
        foreach (var cue in Cues)
            if (cue.At > from && cue.At <= to && this.IsAlive()) Listener(cue)();
    }

    Track.Rest RestOf(Track track)
    {
        var node = Node;
        if (track.Of != null) node = Node.Find(track.Of) ?? throw new TemplateException([$"no object \"{track.Of}\" for a track"]);
        return new(node, new(node.AnchoredPosition, node.LocalPosition.Z), node.LocalScale, node.LocalAngles);
    }

    Action Listener(Cue cue)
    {
        const BindingFlags any = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        for (var node = Node; node != null; node = node.Parent)
            foreach (var component in node.ComponentList)
                if (component.GetType().GetMethod(cue.Call, any, []) is { } method)
                    return method.CreateDelegate<Action>(component);
        throw new TemplateException([$"no component here or above has the method {cue.Call}() of a cue"]);
    }
}
