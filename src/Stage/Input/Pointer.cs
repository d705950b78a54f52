namespace Stage;

/// <summary>
/// The mouse as one finger. The host queues what happened; the next frame hands every event on in order, so a tap within
/// one frame is not lost. An event goes to the front-most graphic's object, or the first above it that has such a handler.
/// <list type="table">
/// <item><term>press</term><description>PointerDown, then DragPossible</description></item>
/// <item><term>moved 10 units</term><description>DragBegin; a pressed object other than the dragged one gets PointerUp, and
/// only the dragged one keeps its click; then Drag for each move</description></item>
/// <item><term>release</term><description>PointerUp, PointerClick if still over the pressed object, DragEnd</description></item>
/// <item><term>another window in front</term><description>PointerUp, DragEnd</description></item>
/// </list>
/// </summary>
public static class Pointer
{
    public const float DragThreshold = 10;

    const float DoubleClick = 0.4f; // seconds within which a second click belongs to the first

    enum Kind { Press, Move, Release, Cancel, Wheel }

    static readonly Queue<(Kind Kind, Vector2 Position, Vector2 Wheel)> Queued = new();
    static readonly PointerEvent Event = new();
    static SceneObject? pressed, clickable, dragged;
    static (SceneObject? Target, string Words, Vector2 Position, double Time) lastClick = (null, "", default, double.NegativeInfinity);

    public static Vector2 Position => Event.Position;
    public static bool IsDown { get; private set; }

    /// <summary>In this frame. It is true after a quick tap too.</summary>
    public static bool WentDown { get; private set; }

    /// <summary>The click that is being handed out is the second of a double click on this object.</summary>
    public static bool IsDoubleClick { get; private set; }

    /// <summary>A press is about to be handed out, with the object it landed on.</summary>
    public static event Action<SceneObject?>? Pressing;

    /// <summary>A click is about to be handed to this object.</summary>
    public static event Action<SceneObject>? Clicking;

    static bool IsSoon => Clock.RealTime - lastClick.Time <= DoubleClick;

    public static void QueuePress(Vector2 position) => Queued.Enqueue((Kind.Press, position, default));
    public static void QueueMove(Vector2 position) => Queued.Enqueue((Kind.Move, position, default));
    public static void QueueRelease(Vector2 position) => Queued.Enqueue((Kind.Release, position, default));

    /// <summary>Another window has taken the mouse: a press ends without a click.</summary>
    public static void QueueCancel() => Queued.Enqueue((Kind.Cancel, default, default));

    public static void QueueWheel(Vector2 position, Vector2 notches) => Queued.Enqueue((Kind.Wheel, position, notches));

    /// <summary>This object or the first above it with a live handler of that kind.</summary>
    public static SceneObject? FindHandler<T>(SceneObject? node)
    {
        for (; node != null; node = node.Parent)
            foreach (var component in node.ComponentList)
                if (Handles<T>(component)) return node;
        return null;
    }

    /// <summary>
    /// False for the second click of a double click when the first one has brought up something else in its place,
    /// or a button that says something else now: nobody has seen yet what it would do.
    /// </summary>
    public static bool MayPress(SceneObject? target, Vector2 position)
    {
        if (!IsSoon) return true;
        if (target == lastClick.Target) return WordsOn(target) == lastClick.Words;
        return Vector2.Distance(position, lastClick.Position) > DragThreshold;
    }

    /// <summary>Hands an event to every live handler of that kind on one object; also for passing an event on.</summary>
    public static void Send<T>(SceneObject? node, PointerEvent pointer, Action<T, PointerEvent> call) where T : class
    {
        for (int i = 0; i < node?.ComponentList.Count; i++)
        {
            var component = node.ComponentList[i];
            if (!Handles<T>(component)) continue;
            try { call((component as T)!, pointer); }
            catch (Exception error) { Log.Error($"{component} failed on the pointer", error); }
        }
    }

    internal static void Dispatch()
    {
        WentDown = false;
        while (Queued.TryDequeue(out var next))
        {
            try { HandOn(next.Kind, next.Position, next.Wheel); }
            catch (Exception error) { Log.Error($"The pointer failed at {next.Position}", error); }
        }
    }

    internal static void Clear()
    {
        Queued.Clear();
        pressed = clickable = dragged = Event.Over = null;
        lastClick.Time = double.NegativeInfinity;
        IsDown = WentDown = Event.IsDragging = false;
    }

    static void HandOn(Kind kind, Vector2 position, Vector2 notches)
    {
        if (kind == Kind.Cancel) clickable = null;
        else MoveTo(position);

        if (kind == Kind.Press && !IsDown) Press();
        else if (IsDown && kind is Kind.Release or Kind.Cancel) Release();
        else if (kind == Kind.Wheel) TurnWheel(notches);
    }

    static bool Handles<T>(Component component) =>
        component is T && component.IsLive && (typeof(T) != typeof(IDragHandler) || ((IDragHandler)component).TakesDrags);

    static void MoveTo(Vector2 position)
    {
        Event.Delta = position - Event.Position;
        Event.Position = position;
        Hover(ObjectAt(position));
        if (!IsDown || dragged is null || Event.Delta == default) return;

        if (!Event.IsDragging)
        {
            if (Vector2.Distance(position, Event.PressPosition) < DragThreshold) return;
            Event.IsDragging = true;
            Send<IDragHandler>(dragged, Event, static (handler, pointer) => handler.DragBegin(pointer));
            if (pressed != dragged) LetGo();
            if (clickable != dragged) clickable = null;
        }
        Send<IDragHandler>(dragged, Event, static (handler, pointer) => handler.Drag(pointer));
    }

    // A button that has sunk is tested where it stood, or a tap on its rim would miss it.
    static SceneObject? ObjectAt(Vector2 position)
    {
        if (pressed is not { Pressure: not 0 and var pressure }) return Canvas.HitTest(position)?.Node;
        pressed.Pressure = 0;
        var found = Canvas.HitTest(position)?.Node;
        pressed.Pressure = pressure;
        return found;
    }

    static void Hover(SceneObject? over)
    {
        var before = Event.Over;
        if (over == before) return;
        Event.Over = over;
        for (var node = before; node != null && over?.IsWithin(node) != true; node = node.Parent)
            Send<IHoverHandler>(node, Event, static (handler, pointer) => handler.PointerExit(pointer));
        for (var node = over; node != null && before?.IsWithin(node) != true; node = node.Parent)
            Send<IHoverHandler>(node, Event, static (handler, pointer) => handler.PointerEnter(pointer));
    }

    static void Press()
    {
        IsDown = WentDown = true;
        Event.PressPosition = Event.Position;
        Event.Delta = default;
        Pressing?.Invoke(Event.Over);
        clickable = FindHandler<IClickHandler>(Event.Over);
        pressed = FindHandler<IPressHandler>(Event.Over) ?? clickable;
        dragged = FindHandler<IDragHandler>(Event.Over);
        if (!MayPress(clickable, Event.Position)) pressed = clickable = null;
        Send<IPressHandler>(pressed, Event, static (handler, pointer) => handler.PointerDown(pointer));
        Send<IDragHandler>(dragged, Event, static (handler, pointer) => handler.DragPossible(pointer));
    }

    static void Release()
    {
        IsDown = false;
        var clicked = clickable == FindHandler<IClickHandler>(Event.Over) ? clickable : null;
        LetGo();
        if (clicked != null)
        {
            IsDoubleClick = clicked == lastClick.Target && IsSoon;
            lastClick = (clicked, WordsOn(clicked), Event.Position, Clock.RealTime);
            Clicking?.Invoke(clicked);
        }
        Send<IClickHandler>(clicked, Event, static (handler, pointer) => handler.PointerClick(pointer));
        if (Event.IsDragging) Send<IDragHandler>(dragged, Event, static (handler, pointer) => handler.DragEnd(pointer));
        dragged = null;
        Event.IsDragging = false;
    }

    // Numbers may count on: a price that rises with each click is still on the same button. A whole screen that takes taps has no label.
    static string WordsOn(SceneObject? target) => target?.Get<Button>() is { Sinks: true }
        ? string.Concat(target.GetAllInChildren<Text>(hiddenToo: false).SelectMany(text => text.text).Where(char.IsLetter))
        : "";

    static void LetGo()
    {
        Send<IPressHandler>(pressed, Event, static (handler, pointer) => handler.PointerUp(pointer));
        pressed = clickable = null;
    }

    static void TurnWheel(Vector2 notches)
    {
        Event.Wheel = notches;
        Send<IWheelHandler>(FindHandler<IWheelHandler>(Event.Over), Event, static (handler, pointer) => handler.Wheel(pointer));
        Event.Wheel = default;
    }
}
