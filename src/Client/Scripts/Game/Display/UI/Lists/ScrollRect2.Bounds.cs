/*
 * Works out where the content lies against the view and converts between that and scrollbar values
 * from 0 to 1. UpdateBounds measures both rectangles, and the other calculations rely on its last
 * result, so it must run again after the content or view has changed. Scrollbars feed the
 * normalized setters, and UpdateScrollbars writes the position back to them.
 */
namespace Pembra;

public partial class ScrollRect2
{
    public float horizontalNormalizedPosition { get => GetNormalized(0); set => SetNormalized(0, value); }
    public float verticalNormalizedPosition { get => GetNormalized(1); set => SetNormalized(1, value); }

    /// <summary>The content's place as a share of its range: 0 has its left or bottom edge at the view's.</summary>
    public Vector2 normalizedPosition
    {
        get => new(horizontalNormalizedPosition, verticalNormalizedPosition);
        set => (horizontalNormalizedPosition, verticalNormalizedPosition) = (value.X, value.Y);
    }

    /// <summary>
    /// Lays out the whole world at most once while the flag stays set, so that sizes are current
    /// before a position is derived from them.
    /// </summary>
    public void EnsureLayoutHasRebuilt()
    {
        if (m_HasRebuiltLayout) return;
        m_HasRebuiltLayout = true;
        World.Layout();
    }

    public void UpdateBounds()
    {
        m_ViewBounds = m_ViewRect.Rect;
        if (m_Content == null) return;

        // Content that is smaller than the view counts as large as the view, grown around its pivot.
        var size = Vector2.Max(m_Content.Size * m_Content.LocalScale.XY(), m_ViewBounds.Size);
        m_ContentBounds = new(m_Content.LocalPosition.XY() - size * m_Content.Pivot, size);
    }

    /// <summary>The correction that keeps the view covered when the content moves by <paramref name="delta"/>.</summary>
    public Vector2 CalculateOffset(Vector2 delta)
    {
        if (m_MovementType == MovementType.Unrestricted) return default;

        // Low below 0 is a gap at the left or bottom, high above 0 one at the right or top. With a
        // view from 0 to 100 and content from 0 to 300, a delta of 20 gives -20, and a delta of
        // -250 gives 50.
        Vector2 low = m_ViewBounds.Min - m_ContentBounds.Min - delta, high = m_ViewBounds.Max - m_ContentBounds.Max - delta;
        return new(
            !m_Horizontal ? 0 : low.X < 0 ? low.X : Math.Max(high.X, 0),
            !m_Vertical ? 0 : high.Y > 0 ? high.Y : Math.Min(low.Y, 0));
    }

    protected void WireScrollbars()
    {
        m_HorizontalScrollbar?.onValueChanged = value => horizontalNormalizedPosition = value;
        m_VerticalScrollbar?.onValueChanged = value => verticalNormalizedPosition = value;
    }

    void UnwireScrollbars()
    {
        m_HorizontalScrollbar?.onValueChanged = null;
        m_VerticalScrollbar?.onValueChanged = null;
    }

    float Range(int axis) => m_ContentBounds.Size[axis] - m_ViewBounds.Size[axis];

    float GetNormalized(int axis)
    {
        UpdateBounds();
        float scrolled = m_ViewBounds.Min[axis] - m_ContentBounds.Min[axis];
        // With a view of 100 and content of 300 that starts 50 before it, this is 50 / 200 = 0.25.
        // Without a range there is nothing to divide by, so the result is 0 or 1.
        return Range(axis) > 0 ? scrolled / Range(axis) : scrolled > 0 ? 1 : 0;
    }

    void SetNormalized(int axis, float value)
    {
        EnsureLayoutHasRebuilt();
        UpdateBounds();
        // In that same case a value of 0.5 gives 0 - 100 + 50 = -50, so the content moves back by
        // 50. Values outside 0 to 1 are not clamped.
        float change = m_ViewBounds.Min[axis] - value * Range(axis) - m_ContentBounds.Min[axis];
        if (Math.Abs(change) <= 0.01f) return;

        var position = ContentPosition;
        position[axis] += change;
        // Stops the motion on this axis only, so that it does not carry the content on from the
        // new place.
        m_Velocity[axis] = 0;
        SetContentAnchoredPosition(position);
    }

    void UpdateScrollbars()
    {
        var offset = Vector2.Abs(CalculateOffset(default));
        // The handle shrinks while the content is pulled past its edge: 100 of 300 shows a third,
        // and 20 too far leaves 80 of 300. The lower limit of one avoids a division by zero.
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

        bool needed = Range(axis) > 0.01f;
        bar.Node.SetActive(needed);
        if (visibility != ScrollbarVisibility.AutoHideAndExpandViewport || m_Viewport == null) return;

        // The other axis gives the bar's thickness: a horizontal bar 10 high with spacing 2 lifts
        // the viewport's bottom by 12. A hidden bar gives the room back.
        float room = needed ? bar.Node.Size[1 - axis] + spacing : 0;
        if (axis == 0) m_Viewport.OffsetMin = m_Viewport.OffsetMin with { Y = room };
        else m_Viewport.OffsetMax = m_Viewport.OffsetMax with { X = -room };
    }
}
