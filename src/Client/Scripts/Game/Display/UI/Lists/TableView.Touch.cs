/*
 * Turns pointer events into taps, highlights, long presses and drags, and reports them to the
 * listeners with the cell concerned. PointerDown remembers the cell under the pointer; from then
 * on CheckLongPress, run from LateFrame, times the press until ReleaseTouchedCell forgets the
 * cell, on release or when the cell is recycled. OnBeginDrag decides once whether a drag runs
 * along or across the table, and doingDragOverOpposite carries that choice through OnDrag and
 * PointerClick until OnEndDrag clears it.
 */
namespace Pembra;

// Taps, long presses, and the drags across its direction that go to whatever lies around it.
public partial class TableView
{
    const float LongPressDurationThreshold = 0.5f;

    TableViewCell? touchedCell;
    protected bool longPressTriggered;
    double timePressStarted;
    bool doingDragOverOpposite;

    public Action<TableView, TableViewCell>? OnTableViewCellSelected { get; set; }
    public Action<TableView, TableViewCell>? OnTableViewCellHighlight { get; set; }
    public Action<TableView, TableViewCell>? OnTableViewCellDehighlight { get; set; }
    public Action<TableView, TableViewCell>? OnTableViewCellLongPressed { get; set; }
    public Action<TableView, TableViewCell>? OnTableViewCellDragOver { get; set; }
    public Action<TableView, TableViewCell>? OnTableViewCellDragEnd { get; set; }
    public Action<TableView, Vector2>? OnTableViewBeginElasticRubberValue { get; set; }
    public Action<TableView, Vector2>? OnTableViewElasticRubberValue { get; set; }
    public Action<TableView, Vector2, bool>? OnTableViewEndElasticRubberValue { get; set; }

    /// <summary>The scroll view around this one, which gets the drags across this table's direction.</summary>
    public object? SnapParent { get; set; }

    public virtual int GetCellIdxFromPointData(PointerEvent pointer)
    {
        // The content's y runs upwards, so in a top-down table a point 120 below the start has y
        // -120, which _indexFromOffset negates to 120. A bottom-up point is negated here first, so
        // that the two signs cancel.
        if (!initialized || !Content.TryToLocal(pointer.Position, out var point)) return INVALID_INDEX;
        return _indexFromOffset(IsBottomUp ? point with { Y = -point.Y } : point);
    }

    public virtual void PointerDown(PointerEvent pointer)
    {
        if (!CanDrag(pointer)) return;

        longPressTriggered = false;
        touchedCell = CellUnder(pointer);
        if (touchedCell == null) return;

        timePressStarted = Clock.Time;
        TableViewScrollBar?.Node.SetActive(true);
        OnTableViewCellHighlight?.Invoke(this, touchedCell);
    }

    public virtual void PointerUp(PointerEvent pointer)
    {
        ReleaseTouchedCell();
        TableViewScrollBar?.Node.SetActive(false);
    }

    /// <summary>The click comes before the end of its drag, so a swipe can still be told from a tap.</summary>
    public virtual void PointerClick(PointerEvent pointer)
    {
        bool swiped = DragMovedContent || SnapParent != null && doingDragOverOpposite;
        bool isTap = CanDrag(pointer) && !swiped && !longPressTriggered;
        if (isTap || FTUEManager.IsInGuide) Report(OnTableViewCellSelected, pointer);
    }

    public override void OnScroll(PointerEvent pointer)
    {
        if (CanScroll) base.OnScroll(pointer);
    }

    public override void OnInitializePotentialDrag(PointerEvent pointer)
    {
        (SnapParent as IDragHandler)?.DragPossible(pointer);
        base.OnInitializePotentialDrag(pointer);
    }

    public override void OnBeginDrag(PointerEvent pointer)
    {
        if (!CanScroll || !CanDrag(pointer)) return; // in a guide the release counts as a tap, so the way there must choose nothing

        var moved = Vector2.Abs(pointer.Delta);
        // A move of (8, 3) is across in a vertical table and along in a horizontal one; equal
        // parts count as along.
        doingDragOverOpposite = IsVertical ? moved.X > moved.Y : moved.X < moved.Y;
        if (doingDragOverOpposite && SnapParent != null) (SnapParent as IDragHandler)?.DragBegin(pointer);
        else base.OnBeginDrag(pointer);
    }

    public override void OnDrag(PointerEvent pointer)
    {
        if (!CanScroll) return;

        if (!doingDragOverOpposite) base.OnDrag(pointer);
        else if (SnapParent != null) (SnapParent as IDragHandler)?.Drag(pointer);
        else Report(OnTableViewCellDragOver, pointer);
    }

    public override void OnEndDrag(PointerEvent pointer)
    {
        // The flag is cleared before any handler runs, so its value is kept in a local first.
        bool across = doingDragOverOpposite;
        doingDragOverOpposite = false;
        if (across && SnapParent != null)
        {
            (SnapParent as IDragHandler)?.DragEnd(pointer);
            return;
        }
        // With no SnapParent the base class did get the begin of this drag, so it must get the end
        // too, though OnDrag kept the moves across from it.
        if (across && CanScroll) Report(OnTableViewCellDragEnd, pointer);
        base.OnEndDrag(pointer);
    }

    protected override void BeginRubberDelta(Vector2 delta) => OnTableViewBeginElasticRubberValue?.Invoke(this, delta);

    protected override void RubberDelta(Vector2 delta) => OnTableViewElasticRubberValue?.Invoke(this, delta);

    protected override void EndRubberDelta(Vector2 delta, bool endDrag) => OnTableViewEndElasticRubberValue?.Invoke(this, delta, endDrag);

    protected void Report(Action<TableView, TableViewCell>? listener, PointerEvent pointer)
    {
        if (listener != null && CellUnder(pointer) is { } cell) listener(this, cell);
    }

    /// <summary>
    /// INVALID_INDEX and rows without a cell both come out as null, since cellAtIndex looks only
    /// among the bound cells.
    /// </summary>
    TableViewCell? CellUnder(PointerEvent pointer) => cellAtIndex(GetCellIdxFromPointData(pointer));

    void ReleaseTouchedCell()
    {
        // MoveOutOfSight gets here before it resets the cell, so the listener still finds the
        // cell's index and data.
        if (touchedCell != null) OnTableViewCellDehighlight?.Invoke(this, touchedCell);
        touchedCell = null;
    }

    void CheckLongPress()
    {
        if (touchedCell == null || longPressTriggered || Clock.Time - timePressStarted <= LongPressDurationThreshold) return;
        if (DragMovedContent || FTUEManager.IsInGuide) return;

        // Set even during a drag across, which gets no long press report: the release then no
        // longer counts as a tap.
        longPressTriggered = true;
        if (!doingDragOverOpposite) OnTableViewCellLongPressed?.Invoke(this, touchedCell);
    }
}
