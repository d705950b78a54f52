namespace Stage;

/// <summary>A value between two ends, as a bar from left to right. Only an interactable one follows the pointer.</summary>
public class Slider : Component, IPressHandler, IDragHandler
{
    /// <summary>A filled image shows its share; any other is stretched over that share of its parent.</summary>
    public Image? Fill;
    /// <summary>Rides along its parent.</summary>
    public SceneObject? Handle;
    float value;

    /// <summary>Raised whenever the value really changes, also by a new end.</summary>
    public event Action<float>? Changed;

    public bool Interactable { get; set; } = true;
    public bool WholeNumbers { get; set; }
    public float Min { get; set { field = value; Value = this.value; } }
    public float Max { get; set { field = value; Value = this.value; } } = 1;

    public float Value
    {
        get => value;
        set
        {
            float before = this.value;
            SetSilently(value);
            if (this.value != before) Changed?.Invoke(this.value);
        }
    }

    /// <summary>The value as a share of the way from <see cref="Min"/> to <see cref="Max"/>.</summary>
    public float Share { get => Max > Min ? (value - Min) / (Max - Min) : 0; set => Value = float.Lerp(Min, Max, value); }

    bool IDragHandler.TakesDrags => Interactable;

    protected override void Created() => Show();

    public void SetSilently(float wanted)
    {
        wanted = float.IsNaN(wanted) ? Min : Math.Max(Min, Math.Min(Max, wanted));
        value = WholeNumbers ? MathF.Round(wanted) : wanted;
        Show();
    }

    public void PointerDown(PointerEvent pointer) => Drag(pointer);

    public void Drag(PointerEvent pointer)
    {
        var track = Handle?.Parent ?? Node;
        if (Interactable && track.Width > 0 && track.TryToLocal(pointer.Position, out var local))
            Share = (local.X - track.Rect.Min.X) / track.Width;
    }

    void Show()
    {
        if (Fill?.Kind == ImageKind.Filled) Fill.FillAmount = Share;
        else if (Fill != null) Fill.Node.AnchorMax = Fill.Node.AnchorMax with { X = Share };
        if (Handle is null) return;
        Handle.AnchorMin = Handle.AnchorMin with { X = Share };
        Handle.AnchorMax = Handle.AnchorMax with { X = Share };
    }
}
