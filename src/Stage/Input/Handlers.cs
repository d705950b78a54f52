namespace Stage;

/// <summary>The state of the one pointer as a handler sees it, in canvas units. It is reused: copy what you keep.</summary>
public sealed class PointerEvent
{
    public Vector2 Position { get; internal set; }

    /// <summary>The movement since the last event.</summary>
    public Vector2 Delta { get; internal set; }

    public Vector2 PressPosition { get; internal set; }

    /// <summary>Notches of the wheel; y is positive away from the player.</summary>
    public Vector2 Wheel { get; internal set; }

    public bool IsDragging { get; internal set; }

    /// <summary>The object whose graphic is under the pointer now.</summary>
    public SceneObject? Over { get; internal set; }
}

public interface IPressHandler
{
    void PointerDown(PointerEvent pointer);

    /// <summary>Comes wherever the pointer is by then, and also when a drag or another window takes the press away.</summary>
    void PointerUp(PointerEvent pointer) { }
}

public interface IClickHandler
{
    void PointerClick(PointerEvent pointer);
}

public interface IDragHandler
{
    /// <summary>False leaves the drag to a handler further up.</summary>
    bool TakesDrags => true;

    /// <summary>At the press, whether or not a drag follows.</summary>
    void DragPossible(PointerEvent pointer) { }
    void DragBegin(PointerEvent pointer) { }
    void Drag(PointerEvent pointer);
    void DragEnd(PointerEvent pointer) { }
}

public interface IWheelHandler
{
    void Wheel(PointerEvent pointer);
}

/// <summary>The pointer came over the object or one below it, or left.</summary>
public interface IHoverHandler
{
    void PointerEnter(PointerEvent pointer) { }
    void PointerExit(PointerEvent pointer) { }
}
