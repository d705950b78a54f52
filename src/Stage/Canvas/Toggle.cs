namespace Stage;

/// <summary>A switch, check box or tab. Its children "WhenOn" and "WhenOff" show its state.</summary>
public class Toggle : Control
{
    public SceneObject? WhenOn;
    public SceneObject? WhenOff;
    bool isOn;

    /// <summary>Raised by a tap and from code alike, but only when the value really changes.</summary>
    public event Action<bool>? Changed;

    /// <summary>The nearest group above the toggle, unless another is set.</summary>
    public ToggleGroup? Group { get => field ?? Node?.GetInParents<ToggleGroup>(); set; }

    public bool IsOn { get => isOn; set => Set(value, tell: true); }

    protected override void Created() => Show();

    public void SetSilently(bool on) => Set(on, tell: false);

    /// <summary>Switches it on, and raises <see cref="Changed"/> even when it was on already.</summary>
    public void Choose()
    {
        if (isOn) Changed?.Invoke(true);
        else IsOn = true;
    }

    protected override void Activate()
    {
        if (!isOn || Group is not { AllowsNone: false }) IsOn = !isOn;
    }

    void Set(bool on, bool tell)
    {
        if (isOn == on) return;
        isOn = on;
        if (on && Group is { } group)
            foreach (var other in group.Members)
                if (other != this && isOn) other.Set(false, tell);
        Show();
        if (tell && isOn == on) Changed?.Invoke(on); // the old one's listener may have undone the change
    }

    void Show()
    {
        WhenOn?.SetActive(isOn);
        WhenOff?.SetActive(!isOn);
    }
}

/// <summary>At most one of the toggles below it is on. The old one reports first, then the new one.</summary>
public class ToggleGroup : Component
{
    /// <summary>Whether a tap may switch off the one that is on. Code always may, and all may start off.</summary>
    public bool AllowsNone { get; set; }

    public List<Toggle> Members => Node.GetAllInChildren<Toggle>().FindAll(toggle => toggle.Group == this);
}
