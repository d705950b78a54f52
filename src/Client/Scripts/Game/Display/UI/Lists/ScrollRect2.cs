/*
 * Moves a content node inside a view. Drags, the wheel, the normalized setters and coasting work
 * out a target position and hand it to SetContentAnchoredPosition. LateFrame then compares bounds
 * and position with those it last reported, and on a difference refreshes the scrollbars and
 * raises m_OnValueChanged. CalculateOffset and Range read the cached m_ViewBounds and
 * m_ContentBounds, so UpdateBounds has to run before them whenever the view or the content may
 * have changed. Subclasses hook in through the virtual drag and rubber methods.
 */
namespace Pembra;

public enum MovementType { Unrestricted, Elastic, Clamped }

public enum ScrollbarVisibility { Permanent, AutoHide, AutoHideAndExpandViewport }

public delegate void ScrollRectEvent(Vector2 normalizedPosition);

/// <summary>The scroll view under every list and pager: content is dragged, flicked or wheeled, and springs back at its ends.</summary>
public class ScrollRect2 : Component, IDragHandler, IWheelHandler
{
    /// <summary>
    /// Slope of the stretch at its start: the first units past an end move the content by about
    /// 0.55 each, later ones by less.
    /// </summary>
    const float RubberStiffness = 0.55f;

    public SceneObject? m_Content;              // a child of the viewport
    public bool m_Horizontal = true;
    public bool m_Vertical = true;
    public MovementType m_MovementType = MovementType.Elastic;
    /// <summary>
    /// Roughly the time in seconds that the spring takes; Spring turns 0.1 into a rate of 20 per
    /// second, and a smaller value pulls back faster.
    /// </summary>
    public float m_Elasticity = 0.1f;
    public bool m_Inertia = true;
    public float m_DecelerationRate = 0.135f;   // share of the speed that is left after a second
    public float m_ScrollSensitivity = 1;
    public SceneObject? m_Viewport;
    public Scrollbar? m_HorizontalScrollbar;
    public Scrollbar? m_VerticalScrollbar;
    public ScrollbarVisibility m_HorizontalScrollbarVisibility;
    public ScrollbarVisibility m_VerticalScrollbarVisibility;
    public float m_HorizontalScrollbarSpacing;
    public float m_VerticalScrollbarSpacing;

    /// <summary>
    /// The two start values are taken together when a drag begins and are the base for its whole
    /// length. m_PrevPosition is the position last reported, from which LateFrame measures the
    /// speed of a drag.
    /// </summary>
    Vector2 m_PointerStartLocalCursor, m_ContentStartPosition, m_Velocity, m_SavedRubberDelta, m_PrevPosition;
    Rect m_ContentBounds, m_ViewBounds, m_PrevContentBounds, m_PrevViewBounds;
    bool m_RubberDelta, m_HasRebuiltLayout;
    protected bool m_Dragging;

    public event ScrollRectEvent? m_OnValueChanged;

    public Vector2 velocity { get => m_Velocity; set => m_Velocity = value; }

    /// <summary>Where the content stands: its anchored position.</summary>
    public Vector2 ContentPosition => m_Content?.AnchoredPosition ?? default;

    /// <summary>
    /// Without a viewport the component's own node is the view.
    /// </summary>
    protected SceneObject m_ViewRect => m_Viewport ?? Node;

    /// <summary>A press that has moved the content is a drag, and neither a tap nor a long press.</summary>
    protected bool DragMovedContent => m_Dragging && Vector2.Distance(ContentPosition, m_ContentStartPosition) > 1;

    public float horizontalNormalizedPosition { get => GetNormalized(0); set => SetNormalized(0, value); }
    public float verticalNormalizedPosition { get => GetNormalized(1); set => SetNormalized(1, value); }

    /// <summary>The content's place as a share of its range: 0 has its left or bottom edge at the view's.</summary>
    public Vector2 normalizedPosition
    {
        get => new(horizontalNormalizedPosition, verticalNormalizedPosition);
        set
        {
            horizontalNormalizedPosition = value.X;
            verticalNormalizedPosition = value.Y;
        }
    }

    protected override void Enabled() => WireScrollbars();

    /// <summary>
    /// Speed and drag are dropped so that the view does not move on by itself when it is enabled
    /// again, and the cleared flag makes the next use lay it out anew.
    /// </summary>
    protected override void Disabled()
    {
        UnwireScrollbars();
        m_HasRebuiltLayout = false;
        m_Dragging = false;
        m_Velocity = default;
    }

    protected override void LateFrame()
    {
        if (m_Content == null) return;

        EnsureLayoutHasRebuilt();
        UpdateBounds();
        UpdateScrollbarVisibility();
        // A frame time of zero skips both branches, since the drag speed is divided by it. While
        // dragging, the speed closes in on the measured one by ten times the frame time, so 0.02 s
        // takes 20% of the gap; Coast starts from that speed after release.
        float deltaTime = Clock.FrameTime;
        if (deltaTime > 0 && !m_Dragging) Coast(deltaTime);
        else if (deltaTime > 0 && m_Inertia)
            m_Velocity = Vector2.Lerp(m_Velocity, (ContentPosition - m_PrevPosition) / deltaTime, Math.Min(1, deltaTime * 10));

        if (m_ViewBounds == m_PrevViewBounds && m_ContentBounds == m_PrevContentBounds && ContentPosition == m_PrevPosition) return;
        UpdateScrollbars();
        m_OnValueChanged?.Invoke(normalizedPosition);
        // Stored after the handlers have run, so a move made by a handler counts as reported and
        // does not raise the event again in the next frame.
        m_PrevViewBounds = m_ViewBounds;
        m_PrevContentBounds = m_ContentBounds;
        m_PrevPosition = ContentPosition;
    }

    /// <summary>Nothing scrolls while the tutorial points at something.</summary>
    public virtual bool IsActive() => IsLive && m_Content != null && FTUEManager.Exists && !FTUEManager.IsInGuide;

    public bool CanDrag(PointerEvent pointer) => IsActive();

    public virtual void StopMovement() => m_Velocity = default;

    public virtual void OnScroll(PointerEvent pointer)
    {
        if (!IsActive()) return;

        EnsureLayoutHasRebuilt();
        UpdateBounds();
        var delta = pointer.Wheel with { Y = -pointer.Wheel.Y };
        float stronger = Math.Abs(delta.X) > Math.Abs(delta.Y) ? delta.X : delta.Y;
        // A view with a single axis takes the stronger of both wheel directions, so a plain wheel
        // also moves a horizontal list: wheel (0, 1) becomes (0, -1) and then (-1, 0).
        if (m_Vertical != m_Horizontal) delta = m_Vertical ? new(0, stronger) : new(stronger, 0);

        delta *= m_ScrollSensitivity;
        // Clamped content is stopped at its end at once; elastic content may pass it and is
        // brought back by Coast.
        if (m_MovementType == MovementType.Clamped) delta += CalculateOffset(delta);
        SetContentAnchoredPosition(ContentPosition + delta);
        UpdateBounds();
    }

    /// <summary>
    /// A press stops a coasting content even if no drag follows.
    /// </summary>
    public virtual void OnInitializePotentialDrag(PointerEvent pointer) => m_Velocity = default;

    public virtual void OnBeginDrag(PointerEvent pointer)
    {
        if (!CanDrag(pointer)) return;

        UpdateBounds();
        m_ViewRect.TryToLocal(pointer.Position, out m_PointerStartLocalCursor);
        m_ContentStartPosition = ContentPosition;
        m_Dragging = true;
    }

    public virtual void OnDrag(PointerEvent pointer)
    {
        if (!m_Dragging || !CanDrag(pointer) || !m_ViewRect.TryToLocal(pointer.Position, out var cursor)) return;

        UpdateBounds();
        // Reckoned from the start of the drag and not from the last event, so errors don't add up:
        // content at 50, cursor from 10 to 30, gives 70.
        var position = m_ContentStartPosition + cursor - m_PointerStartLocalCursor;
        // The offset takes back the whole way past an end, then the rubber returns a part of it.
        // Dragged 100 past the left end of a view 400 wide, offset.X is -100 and the rubber about
        // -48, so the content stands 48 past its end.
        var offset = CalculateOffset(position - ContentPosition);
        position += offset;
        if (m_MovementType == MovementType.Elastic)
        {
            var rubber = new Vector2(Rubber(offset.X, m_ViewBounds.Size.X), Rubber(offset.Y, m_ViewBounds.Size.Y));
            position -= rubber;
            OnElasticRubberDelta(rubber);
        }
        SetContentAnchoredPosition(position);
    }

    public virtual void OnEndDrag(PointerEvent pointer)
    {
        m_Dragging = false;
        // A stretch that is still open at release ends here with its last saved size; Coast pulls
        // the content back once m_Dragging is false.
        if (!m_RubberDelta) return;
        m_RubberDelta = false;
        EndRubberDelta(m_SavedRubberDelta, true);
    }

    /// <summary>Moves the content without a drag or a coast noticing.</summary>
    protected void ShiftContent(Vector2 way)
    {
        // The start position has to move along or the next OnDrag would undo the shift, and
        // m_PrevPosition or the shift would be measured as drag speed. Needs a content.
        m_Content!.AnchoredPosition += way;
        m_ContentStartPosition += way;
        m_PrevPosition += way;
    }

    public virtual void SetContentAnchoredPosition(Vector2 position)
    {
        // An axis that does not scroll keeps its present value, whatever the caller asks for.
        position = new(m_Horizontal ? position.X : ContentPosition.X, m_Vertical ? position.Y : ContentPosition.Y);
        if (m_Content == null || position == ContentPosition) return;

        m_Content.AnchoredPosition = position;
        UpdateBounds();
    }

    void IDragHandler.DragPossible(PointerEvent pointer) => OnInitializePotentialDrag(pointer);
    void IDragHandler.DragBegin(PointerEvent pointer) => OnBeginDrag(pointer);
    void IDragHandler.Drag(PointerEvent pointer) => OnDrag(pointer);
    void IDragHandler.DragEnd(PointerEvent pointer) => OnEndDrag(pointer);
    void IWheelHandler.Wheel(PointerEvent pointer) => OnScroll(pointer);

    /// <summary>
    /// Turns the stretch of each drag event into a begin, a continuation and an end, where more
    /// than 1 unit on either axis counts as stretched. Stretches of 0.5, 3, 5 and 0.4 call nothing,
    /// BeginRubberDelta, RubberDelta and EndRubberDelta.
    /// </summary>
    protected virtual void OnElasticRubberDelta(Vector2 delta)
    {
        bool wasOpen = m_RubberDelta;
        m_RubberDelta = Math.Abs(delta.X) > 1 || Math.Abs(delta.Y) > 1;
        if (m_RubberDelta) m_SavedRubberDelta = delta;

        if (m_RubberDelta && wasOpen) RubberDelta(delta);
        else if (m_RubberDelta) BeginRubberDelta(delta);
        else if (wasOpen) EndRubberDelta(delta, false);
    }

    protected virtual void BeginRubberDelta(Vector2 delta) { }

    protected virtual void RubberDelta(Vector2 delta) { }

    /// <summary>
    /// endDrag is true when the pointer was released during the stretch, and false when the content
    /// was dragged back within its range.
    /// </summary>
    protected virtual void EndRubberDelta(Vector2 delta, bool endDrag) { }

    /// <summary>Gives the view a content that fills it, unless its template brings one.</summary>
    protected SceneObject EnsureContent(string name, Vector2 pivot)
    {
        // With a child of that name present, an m_Content that is already set still wins over it;
        // without one, a new node replaces m_Content.
        if (Node.Child(name) is { } given) return m_Content ??= given;

        var content = new SceneObject(name, Node) { Pivot = pivot };
        content.FillParent();
        content.MoveToBack();
        return m_Content = content;
    }

    public void EnsureLayoutHasRebuilt()
    {
        if (m_HasRebuiltLayout) return;
        // Set before the layout runs, so that a call coming back here from within it returns at
        // once.
        m_HasRebuiltLayout = true;
        World.Layout();
    }

    public void UpdateBounds()
    {
        m_ViewBounds = m_ViewRect.Rect;
        if (m_Content == null) return;

        // Content that is smaller than the view counts as large as the view, grown around its pivot.
        var size = Vector2.Max(m_Content.Size * m_Content.LocalScale.XY(), m_ViewBounds.Size);
        // The lower left corner lies the pivot's share of the size below the position: a height of
        // 300 with pivot Y 1 at position 0 spans -300 to 0.
        m_ContentBounds = new(m_Content.LocalPosition.XY() - size * m_Content.Pivot, size);
    }

    /// <summary>The correction that keeps the view covered when the content moves by <paramref name="delta"/>.</summary>
    public Vector2 CalculateOffset(Vector2 delta)
    {
        if (m_MovementType == MovementType.Unrestricted) return default;

        // A negative low means a gap would open at the left or bottom, a positive high one at the
        // right or top. With the view at 0 to 100 and the content at -50 to 100, a move of 80
        // gives low.X -30, which leaves a move of 50.
        Vector2 low = m_ViewBounds.Min - m_ContentBounds.Min - delta, high = m_ViewBounds.Max - m_ContentBounds.Max - delta;
        // Content too short for both edges keeps to the left and to the top.
        float x = low.X < 0 ? low.X : Math.Max(high.X, 0);
        float y = high.Y > 0 ? high.Y : Math.Min(low.Y, 0);
        return new(m_Horizontal ? x : 0, m_Vertical ? y : 0);
    }

    protected void WireScrollbars()
    {
        // Replaces the bar's handler. LateFrame updates the bar through Show, which does not call
        // it, so view and bar don't drive each other in a circle. A bar assigned later needs this
        // to run again.
        m_HorizontalScrollbar?.onValueChanged = value => horizontalNormalizedPosition = value;
        m_VerticalScrollbar?.onValueChanged = value => verticalNormalizedPosition = value;
    }

    /// <summary>
    /// The stretch nears the view's size but does not reach it: in a view of 400, 100 past the end
    /// shows as 48 and 400 as 142. Zero is answered first, which also avoids dividing zero by zero
    /// in a view without size.
    /// </summary>
    static float Rubber(float overDrag, float viewSize) =>
        overDrag == 0 ? 0 : (1 - 1 / (Math.Abs(overDrag) * RubberStiffness / viewSize + 1)) * viewSize * Math.Sign(overDrag);

    void Coast(float deltaTime)
    {
        var offset = CalculateOffset(default);
        if (offset == default && m_Velocity == default) return;

        var position = ContentPosition;
        position.X += CoastAxis(offset.X, ref m_Velocity.X, deltaTime);
        position.Y += CoastAxis(offset.Y, ref m_Velocity.Y, deltaTime);
        if (m_Velocity == default) return;

        // Cuts the step off at the end of the range, as clamped content has no spring to bring it
        // back.
        if (m_MovementType == MovementType.Clamped) position += CalculateOffset(position - ContentPosition);
        SetContentAnchoredPosition(position);
    }

    /// <summary>How far one axis moves in this frame: by the spring when it is past an end, else by inertia.</summary>
    float CoastAxis(float offset, ref float speed, float deltaTime)
    {
        if (m_MovementType == MovementType.Elastic && offset != 0) return Spring(offset, ref speed, deltaTime);

        // The power makes the slowing independent of the frame rate: at 0.135, a speed of 1000 is
        // 367 after half a second and 135 after a whole one.
        speed = m_Inertia ? speed * MathF.Pow(m_DecelerationRate, deltaTime) : 0;
        // A decaying speed would stay above zero for a very long time, so below 1 unit per second
        // it counts as rest.
        if (Math.Abs(speed) < 1) speed = 0;
        return speed * deltaTime;
    }

    /// <summary>A step of a critically damped spring towards a target that lies <paramref name="distance"/> away.</summary>
    float Spring(float distance, ref float speed, float deltaTime)
    {
        // The lower bound keeps an elasticity of zero from dividing by zero.
        float omega = 2 / Math.Max(0.0001f, m_Elasticity);
        float x = omega * deltaTime;
        float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
        // From rest, 100 away, with omega 20 and a frame of 0.02 s, push is -40, the speed becomes
        // 536 and the step 6.2.
        float push = (speed - omega * distance) * deltaTime;
        speed = (speed - omega * push) * decay;
        float step = distance + (push - distance) * decay;
        // True while the step falls short of the target, from either side. Otherwise the step is
        // cut to the distance and the speed dropped, so that the content does not swing past.
        if (distance > 0 != step > distance) return step;

        speed = 0;
        return distance;
    }

    void UnwireScrollbars()
    {
        m_HorizontalScrollbar?.onValueChanged = null;
        m_VerticalScrollbar?.onValueChanged = null;
    }

    /// <summary>
    /// How far the content can travel: 1000 in a view of 400 gives 600. UpdateBounds counts content
    /// as at least the view's size, so it does not go below zero.
    /// </summary>
    float Range(int axis) => m_ContentBounds.Size[axis] - m_ViewBounds.Size[axis];

    float GetNormalized(int axis)
    {
        UpdateBounds();
        float scrolled = m_ViewBounds.Min[axis] - m_ContentBounds.Min[axis];
        // Not clamped, so a stretched content reads below 0 or above 1. Content whose left edge is
        // 150 left of the view's, with a range of 600, reads 0.25.
        if (Range(axis) > 0) return scrolled / Range(axis);
        return scrolled > 0 ? 1 : 0;
    }

    void SetNormalized(int axis, float value)
    {
        EnsureLayoutHasRebuilt();
        UpdateBounds();
        // At a range of 600, 0.5 wants the left edge 300 left of the view's; if it is 150 left
        // now, the change is -150. Changes up to 0.01 are ignored and leave the speed alone.
        float change = m_ViewBounds.Min[axis] - value * Range(axis) - m_ContentBounds.Min[axis];
        if (Math.Abs(change) <= 0.01f) return;

        var position = ContentPosition;
        position[axis] += change;
        // Otherwise the content would coast on from the place that was just set.
        m_Velocity[axis] = 0;
        SetContentAnchoredPosition(position);
    }

    void UpdateScrollbars()
    {
        var offset = Vector2.Abs(CalculateOffset(default));
        // The handle shrinks while the content is past an end: 400 of 1000 shows 0.4, and 0.3 when
        // stretched by 100. The lower bound of one avoids dividing by zero.
        var shown = (m_ViewBounds.Size - offset) / Vector2.Max(m_ContentBounds.Size, Vector2.One);
        m_HorizontalScrollbar?.Show(horizontalNormalizedPosition, shown.X);
        m_VerticalScrollbar?.Show(verticalNormalizedPosition, shown.Y);
    }

    void UpdateScrollbarVisibility()
    {
        if (m_HorizontalScrollbar != null)
            HideIfIdle(m_HorizontalScrollbar, 0, m_HorizontalScrollbarVisibility, m_HorizontalScrollbarSpacing);
        if (m_VerticalScrollbar != null) HideIfIdle(m_VerticalScrollbar, 1, m_VerticalScrollbarVisibility, m_VerticalScrollbarSpacing);
    }

    void HideIfIdle(Scrollbar bar, int axis, ScrollbarVisibility visibility, float spacing)
    {
        if (visibility == ScrollbarVisibility.Permanent) return;

        // The small margin keeps rounding from showing a bar for content that just fits.
        bool needed = Range(axis) > 0.01f;
        bar.Node.SetActive(needed);
        if (visibility != ScrollbarVisibility.AutoHideAndExpandViewport || m_Viewport == null) return;

        // The bar's thickness lies on the other axis, so a horizontal bar 20 high with spacing 5
        // lifts the viewport's lower edge by 25. A hidden bar gives the room back.
        float room = needed ? bar.Node.Size[1 - axis] + spacing : 0;
        if (axis == 0) m_Viewport.OffsetMin = m_Viewport.OffsetMin with { Y = room };
        else m_Viewport.OffsetMax = m_Viewport.OffsetMax with { X = -room };
    }
}
