namespace Stage;

/// <summary>What buttons and toggles share: they sink under the pointer, sound, and turn grey while they do nothing.</summary>
public abstract class Control : Component, IPressHandler, IClickHandler
{
    Tween? motion;
    Sprite? restingSprite;

    /// <summary>Plays the <see cref="Sound"/> of a control; the game's sound manager sets it.</summary>
    public static Action<string>? PlaySound { get; set; }

    [Names("sound")] public string? Sound { get; set; }

    /// <summary>Shown by the object's own image while it is held.</summary>
    public Sprite? PressedSprite { get; set; }

    /// <summary>Off for controls that should hold still, such as a whole screen that takes a tap.</summary>
    public bool Sinks { get; set; } = true;

    public bool GreysOut { get; set; } = true;

    public bool Interactable
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (IsLive) ShowGrey();
        }
    } = true;

    /// <summary>Interactable itself and in every group above it.</summary>
    public bool Responds => Interactable && IsLive && GroupsAllow(Node);

    bool ShowsGrey { get; set; }

    protected override void Enabled() => ShowGrey();

    protected override void Disabled() => Lift(animated: false);

    protected abstract void Activate();

    public virtual void PointerDown(PointerEvent pointer)
    {
        if (!Responds) return;
        if (Sinks) SinkTo(1, 0.05f, Ease.OutQuad);
        if (PressedSprite != null && Node.Graphic is Image image && image.Sprite != PressedSprite)
        {
            restingSprite = image.Sprite;
            image.Sprite = PressedSprite;
        }
    }

    public virtual void PointerUp(PointerEvent pointer) => Lift(animated: true);

    public virtual void PointerClick(PointerEvent pointer)
    {
        if (!Responds) return;
        if (Sound is { Length: > 0 }) PlaySound?.Invoke(Sound);
        Activate();
    }

    static bool GroupsAllow(SceneObject? node) =>
        node is null || (node.Group is not { IsLive: true, Interactable: false } && GroupsAllow(node.Parent));

    void ShowGrey()
    {
        if (!GreysOut || ShowsGrey == !Interactable) return;
        ShowsGrey = !Interactable;
        foreach (var graphic in Node.GetAllInChildren<Graphic>()) graphic.Grey = ShowsGrey;
    }

    void Lift(bool animated)
    {
        if (Node.Graphic is Image image && restingSprite != null && image.Sprite == PressedSprite) image.Sprite = restingSprite;
        restingSprite = null;
        if (motion is null) return;

        motion.Kill();
        motion = null;
        Node.Pressure = animated ? 1 : 0; // even the quickest tap springs back from the bottom
        if (animated) SinkTo(0, 0.16f, Ease.OutBack);
    }

    void SinkTo(float pressure, float seconds, Ease ease)
    {
        motion?.Kill();
        motion = Tween.To(this, () => Node.Pressure, value => Node.Pressure = value, pressure, seconds).Eased(ease).Unpausable();
    }
}

public class Button : Control
{
    public event Action? Click;

    /// <summary>Runs the listeners from code, even while the button is hidden or not interactable.</summary>
    public void Press() => Click?.Invoke();

    public void ClearListeners() => Click = null;

    protected override void Activate() => Press();
}
