namespace Pembra;

/// <summary>A switch whose owner decides: a tap only asks, and what it stands for changes when the knob has arrived.</summary>
public class SlidingSwitch : Component
{
    const float OnX = 32, OffX = -1, Seconds = 0.2f;

    public SceneObject Knob = null!;
    public CanvasGroup Lit = null!;
    Tween? slide;
    Action? arrival;

    public Button Button => field ??= Node.Get<Button>()!;
    public bool IsSliding => arrival != null;

    public void Show(bool isOn) => Place(isOn ? 1 : 0);

    public void Slide(bool toOn, Action arrived)
    {
        arrival = arrived;
        slide = Tween.Between(this, toOn ? 0 : 1, toOn ? 1 : 0, Seconds, Place).Unpausable().OnComplete(Arrive);
    }

    /// <summary>A knob that is on its way arrives at once, even on a screen that is being destroyed.</summary>
    public void Finish()
    {
        slide?.Complete();
        Arrive();
    }

    void Arrive() => Interlocked.Exchange(ref arrival, null)?.Invoke();

    void Place(float share)
    {
        Knob.AnchoredPosition = new(float.Lerp(OffX, OnX, share), 0);
        Lit.Alpha = share;
    }
}
