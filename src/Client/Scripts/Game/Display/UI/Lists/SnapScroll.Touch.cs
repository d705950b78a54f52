/*
 * Routes pointer input between the pager and the scroll view around it. OnBeginDrag decides by
 * direction who gets the drag, and routeToParent holds that choice for OnDrag until OnEndDrag has
 * passed on the end and cleared it. A drag of the pager's own ends in a snap to a page.
 */
namespace Pembra;

public partial class SnapScroll
{
    public virtual void PointerDown(PointerEvent pointer)
    {
        if (CanDrag(pointer)) (SnapParent as IPressHandler)?.PointerDown(pointer);
    }

    public virtual void PointerUp(PointerEvent pointer) => (SnapParent as IPressHandler)?.PointerUp(pointer);

    public virtual void PointerClick(PointerEvent pointer)
    {
        if (!CanDrag(pointer) || DragMovedContent || routeToParent) return;

        if (EnableParentClick) Node.Parent?.GetInParents<IClickHandler>()?.PointerClick(pointer);
        OnSnapScrollClicked?.Invoke();
    }

    public override void OnScroll(PointerEvent pointer) => (SnapParent as IWheelHandler)?.Wheel(pointer);

    public override void OnInitializePotentialDrag(PointerEvent pointer)
    {
        (SnapParent as IDragHandler)?.DragPossible(pointer);
        base.OnInitializePotentialDrag(pointer);
    }

    public override void OnBeginDrag(PointerEvent pointer)
    {
        if (!CanDrag(pointer)) return;

        routeToParent = SnapParent != null && Math.Abs(pointer.Delta.X) < Math.Abs(pointer.Delta.Y);
        if (routeToParent) (SnapParent as IDragHandler)?.DragBegin(pointer);
        // With dragging disabled the base never sets m_Dragging, so OnDrag and OnEndDrag then move
        // nothing.
        if (routeToParent || DisableDrag) return;

        base.OnBeginDrag(pointer);
        dragStartPosition = ContentPosition.X;
        fastSwipeCounter = 0;
        currentScreen = CurrentScreen();
        lerp = canAuto = false;
    }

    public override void OnDrag(PointerEvent pointer)
    {
        if (routeToParent) (SnapParent as IDragHandler)?.Drag(pointer);
        else base.OnDrag(pointer);
    }

    public override void OnEndDrag(PointerEvent pointer)
    {
        if (routeToParent) (SnapParent as IDragHandler)?.DragEnd(pointer);
        routeToParent = false;
        if (!m_Dragging) return;

        base.OnEndDrag(pointer);
        float x = ContentPosition.X, moved = dragStartPosition - x;
        bool fastSwipe = UseFastSwipe && fastSwipeCounter <= FastSwipeTarget && Math.Abs(moved) > FastSwipeThreshold;
        // Rounds to the nearest page, with an exact half going to the lower one: at a width of
        // 400, x = -620 gives page 2 and x = -600 page 1.
        if (!fastSwipe) SnapTo((int)MathF.Ceiling(-x / PageWidth - 0.5f));
        else if (moved > 0) NextScreenCommand();
        else PrevScreenCommand();
    }
}
