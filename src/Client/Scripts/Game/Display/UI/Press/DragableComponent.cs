/*
 * Relays pointer events to delegates that the owner assigns, and keeps a flag that tells whether a
 * drag is under way. Each delegate is optional, and an unassigned one is skipped.
 */
namespace Pembra;

/// <summary>Passes the presses and drags on its object to a screen.</summary>
public class DragableComponent : Component, IPressHandler, IDragHandler
{
    bool m_Dragging;

    public Action<PointerEvent>? OnBeginDragAction { get; set; }
    public Action<PointerEvent>? OnEndDragAction { get; set; }
    public Action<PointerEvent>? OnDragAction { get; set; }
    public Action<PointerEvent>? OnPointerDownAction { get; set; }
    public Action<PointerEvent>? OnPointerUpAction { get; set; }

    /// <summary>
    /// Only the flag is reset here; OnEndDragAction is not called when the object is disabled in
    /// mid-drag.
    /// </summary>
    protected override void Disabled() => m_Dragging = false;

    public bool IsDragging() => m_Dragging;

    public void PointerDown(PointerEvent pointer) => OnPointerDownAction?.Invoke(pointer);

    public void PointerUp(PointerEvent pointer) => OnPointerUpAction?.Invoke(pointer);

    public void DragBegin(PointerEvent pointer)
    {
        // Set before the callback, so IsDragging is already true inside it.
        m_Dragging = true;
        OnBeginDragAction?.Invoke(pointer);
    }

    public void Drag(PointerEvent pointer) => OnDragAction?.Invoke(pointer);

    public void DragEnd(PointerEvent pointer)
    {
        m_Dragging = false;
        OnEndDragAction?.Invoke(pointer);
    }
}
