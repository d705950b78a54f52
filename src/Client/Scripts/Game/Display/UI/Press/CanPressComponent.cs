/*
 * Turns pointer events into either a press or a long press. PointerDown notes the time and
 * highlights the cell, LateFrame watches for the hold to last long enough, and PointerClick
 * reports a press unless the hold was reported already. Release ends the hold, whether the pointer
 * goes up or the object is disabled.
 */
namespace Pembra;

/// <summary>Makes its object pressable and long-pressable, and lets the cell in it sink meanwhile.</summary>
public class CanPressComponent : Component, IPressHandler, IClickHandler, IHitFilter
{
    const float LongPressDurationThreshold = 0.5f;

    public bool Clickable = true;
    public bool CanRaycast = true;
    public ItemRender? itemRender;

    bool longPressTriggered, isPointerDown;
    double timePressStarted;

    public event Action<CanPressComponent>? onPress;
    public event Action<CanPressComponent>? onLongPress;

    protected override void LateFrame()
    {
        // The hold must exceed the threshold: pressed at 10.0, it does not fire at 10.5 but does
        // at 10.52. The flag set below limits it to once per press.
        if (!isPointerDown || longPressTriggered || Clock.Time - timePressStarted <= LongPressDurationThreshold || FTUEManager.IsInGuide)
            return;
        longPressTriggered = true;
        onConponentLongPressed();
    }

    // A press that hides this object never hears of its release.
    protected override void Disabled() => Release();

    public void setData(object? d) => itemRender?.setData(d);

    public virtual void PointerDown(PointerEvent pointer)
    {
        if (!Clickable) return;
        timePressStarted = Clock.Time;
        longPressTriggered = false;
        isPointerDown = true;
        itemRender?.CellHighlight();
    }

    public virtual void PointerUp(PointerEvent pointer) => Release();

    public virtual void PointerClick(PointerEvent pointer)
    {
        // && binds tighter than ||, so during the guide a click counts even when Clickable is
        // false.
        if (FTUEManager.IsInGuide || Clickable && !longPressTriggered) onConponentPressed();
    }

    public virtual bool TakesHitAt(Vector2 point) => CanRaycast;

    protected virtual void onConponentPressed() => onPress?.Invoke(this);

    protected virtual void onConponentLongPressed() => onLongPress?.Invoke(this);

    void Release()
    {
        if (isPointerDown) itemRender?.CellDehighlight();
        isPointerDown = false;
    }
}
