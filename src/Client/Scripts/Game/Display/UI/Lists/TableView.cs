namespace Pembra;

public enum TableViewDirection { Horizontal, Vertical }

public enum TableViewVerticalFillOrder { TopDown, BottomUp }

/// <summary>A scroll view of any number of rows, of which only those in sight have a cell.</summary>
public class TableView : ScrollRect2, IPressHandler, IClickHandler
{
    public const int INVALID_INDEX = -1;
    public const string GridChildName = "Grid";
    const float ScrollThreshold = 0.001f;
    const float LongPressDurationThreshold = 0.5f;
    const float OffsetTolerance = 0.05f;
    const int NearRows = 12;
    const float GrowthRate = 7.5f, SmoothMoveRate = 20;     // per second
    const float Arrived = 0.005f;

    public TableViewDirection Direction = TableViewDirection.Vertical;
    public TableViewVerticalFillOrder VFillOrder;
    public SceneObject? TableViewDataSourceInterfaceGameobject;
    public Scrollbar? TableViewScrollBar;
    public bool CanScroll = true;

    protected readonly List<float> cellsPositions = [];     // where each row starts, and at last where all end
    protected readonly Dictionary<int, TableViewCell> cellsUsed = [];
    protected TableViewDataSourceInterface tableViewDataSource = null!;
    readonly Stack<TableViewCell> cellsFreed = [];
    bool initialized;
    int rowFoundLast;

    TableViewCell? touchedCell;
    protected bool longPressTriggered;
    double timePressStarted;
    bool doingDragOverOpposite;

    bool lerp4Expand, averageLerp, growsDownwards;
    int lerp4ExpandCell;
    float lerp4ExpandInitValue, lerp4ExpandValue, lerp4ExpandTargetValue;
    Action<TableViewCell>? cellExpandFinishedCallback;

    bool contentAnchorPosMove;
    float contentAnchorPosMoveTargetValue, contentAnchorPosMoveRest;
    Action? contentAnchorPosMoveCallback;

    public Action<TableView, TableViewCell>? OnTableViewCellSelected { get; set; }
    public Action<TableView, TableViewCell>? OnTableViewCellHighlight { get; set; }
    public Action<TableView, TableViewCell>? OnTableViewCellDehighlight { get; set; }
    public Action<TableView, TableViewCell>? OnTableViewCellWillRecycle { get; set; }
    public Action<TableView, TableViewCell>? OnTableViewCellLongPressed { get; set; }
    public Action<TableView, TableViewCell>? OnTableViewCellDragOver { get; set; }
    public Action<TableView, TableViewCell>? OnTableViewCellDragEnd { get; set; }
    public Action? TableViewInitedAction { get; set; }
    public Action? TableViewScrollAction { get; set; }
    public Action<TableView, Vector2>? OnTableViewBeginElasticRubberValue { get; set; }
    public Action<TableView, Vector2>? OnTableViewElasticRubberValue { get; set; }
    public Action<TableView, Vector2, bool>? OnTableViewEndElasticRubberValue { get; set; }

    /// <summary>The scroll view around this one, which gets the drags across this table's direction.</summary>
    public object? SnapParent { get; set; }

    protected SceneObject Content => m_Content!;
    protected int Count => tableViewDataSource.NumberOfCellsInTableView(this);
    protected bool IsVertical => Direction == TableViewDirection.Vertical;
    bool IsBottomUp => VFillOrder == TableViewVerticalFillOrder.BottomUp;
    float TotalLength => cellsPositions.Count > 0 ? cellsPositions[^1] : 0;

    protected override void Started()
    {
        EnsureContent(GridChildName, new(0, IsBottomUp ? 0 : 1));
        tableViewDataSource ??= (TableViewDataSourceInterfaceGameobject ?? Node).Get<TableViewDataSourceInterface>()
            ?? throw new InvalidOperationException($"The table {Node.Name} has no data source");
        (m_Vertical, m_Horizontal) = (IsVertical, !IsVertical);
        if (IsVertical) m_VerticalScrollbar = TableViewScrollBar;
        else m_HorizontalScrollbar = TableViewScrollBar;
        WireScrollbars();
        TableViewScrollBar?.Node.SetActive(false);
        initialized = true;
        reloadData();
    }

    protected override void LateFrame()
    {
        base.LateFrame();
        CheckLongPress();
        if (lerp4Expand) StepGrowth();
        else if (contentAnchorPosMove) StepSmoothMove();
    }

    protected override void Destroyed() => DestroyFreeCells();

    public TableViewDataSourceInterface getDataSource() => tableViewDataSource;

    public void setDataSource(TableViewDataSourceInterface source) => tableViewDataSource = source;

    public TableViewCell? cellAtIndex(int idx) => cellsUsed.GetValueOrDefault(idx);

    public Dictionary<int, TableViewCell> GetCellUsed() => cellsUsed;

    public TableViewCell? dequeueCell() => cellsFreed.TryPop(out var cell) ? cell : null;

    /// <summary>Binds all rows anew and goes back to the first.</summary>
    public void reloadData() => Reload(null);

    public void reloadDataAndSetPos(Vector2 pos) => Reload(pos);

    public void updateCellAtIndex(int idx)
    {
        if (idx < 0 || idx >= Count) return;

        if (cellAtIndex(idx) is { } old) MoveOutOfSight(old);
        var cell = tableViewDataSource.TableCellAtIndex(this, idx);
        if (cell.Node.Parent != Content) cell.Node.SetParent(Content);
        cellsUsed[cell.idx] = cell;
        _setIndexForCell(idx, cell);
    }

    public void removeCellAtIndex(int idx)
    {
        if (idx >= Count || cellAtIndex(idx) is not { } cell) return;
        MoveOutOfSight(cell);
        _updateCellPositions();
    }

    /// <summary>Throws all cells away, so that the next reload makes new ones.</summary>
    public virtual void ResetLayout()
    {
        foreach (var cell in cellsUsed.Values) cell.Node.Destroy();
        cellsUsed.Clear();
        touchedCell = null;
        DestroyFreeCells();
    }

    public virtual void SetContentOffset(Vector2 position) => SetContentAnchoredPosition(position);

    public override void SetContentAnchoredPosition(Vector2 position)
    {
        if (!initialized) return;

        var current = ContentPosition;
        position = IsVertical ? current with { Y = position.Y } : current with { X = position.X };
        if (Math.Abs(Along(position - current)) > ScrollThreshold)
        {
            Content.AnchoredPosition = position;
            scrollViewDidScroll(position, false);
        }
        UpdateBounds();
    }

    /// <summary>Lets the row that the data source has just inserted grow from nothing.</summary>
    public TableViewCell? DoNewItemInserted(int insertedIdx, Action<TableViewCell>? insertedCallback, bool avgLerp)
    {
        averageLerp = avgLerp;
        StartGrowth(insertedIdx, 0, insertedCallback);
        growsDownwards = IsVertical && IsBottomUp;
        _updateCellPositions();
        updateCellAtIndex(insertedIdx);
        var cell = cellAtIndex(insertedIdx);
        if (cell != null) PlaceGrowingCell(cell);
        return cell;
    }

    public void DoNewItemsInsertedAfter()
    {
        Remeasure(rebind: false);
        StopMovement();
    }

    public void DoNewItemsInsertedBefore() => Remeasure(rebind: true);

    /// <summary>For rows before the first: the content moves by their length, so nothing seems to.</summary>
    public void DoNewItemsInsertedOutOfSight()
    {
        float before = TotalLength;
        _updateCellPositions();
        float added = TotalLength - before;
        ShiftContent(WithExtent(default, IsVertical && !IsBottomUp ? added : -added));
        Remeasure(rebind: true);
    }

    /// <summary>Measures one row again and lets its cell grow or shrink to the new size.</summary>
    public void ExpandCellValue(int index, Action<TableViewCell>? afterExpandedCallback)
    {
        if (cellAtIndex(index) is not { } cell) return;

        float from = Along(cell.Node.Size), to = Along(tableViewDataSource.TableCellSizeForIndex(this, index));
        if (Math.Abs(to - from) <= 1e-6f * Math.Max(from, to)) return;

        bool overtakes = lerp4Expand;
        FinishGrowth();
        if (index >= Count) return;

        StartGrowth(index, from, afterExpandedCallback);
        if (overtakes) Remeasure(rebind: true);     // finishing the other growth gave this row its new size too early
    }

    /// <summary>Only one cell grows at a time: this brings it to its size at once and calls whoever waits for it.</summary>
    public void FinishGrowth()
    {
        while (lerp4Expand) GrowTo(lerp4ExpandTargetValue);
    }

    public void ScrollToEndWithEffect(Action? callback) => StartSmoothMove(0, callback);

    /// <summary>Brings a row to the top edge or, unless it is above it from the start, to the bottom edge.</summary>
    public void ScrollToItemWithEffect(int index, bool top, Action? callback)
    {
        bool exists = index >= 0 && index < Count;
        float start = exists ? __offsetFromIndex(index).Y : 0;
        float target = top || !exists ? start : start + CellSizeForIndex(index).Y - m_ViewRect.Height;
        if (exists && (top || target > 0)) StartSmoothMove(target, callback);
        else callback?.Invoke();
    }

    public virtual int GetCellIdxFromPointData(PointerEvent pointer)
    {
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
        if (FTUEManager.IsInGuide || CanDrag(pointer) && !swiped && !longPressTriggered) Report(OnTableViewCellSelected, pointer);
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
        bool across = doingDragOverOpposite;
        doingDragOverOpposite = false;
        if (across && SnapParent != null)
        {
            (SnapParent as IDragHandler)?.DragEnd(pointer);
            return;
        }
        if (across && CanScroll) Report(OnTableViewCellDragEnd, pointer);
        base.OnEndDrag(pointer);
    }

    /// <summary>Frees the cells that left the view and binds those that entered it.</summary>
    protected virtual void scrollViewDidScroll(Vector2 offset, bool force)
    {
        if (Count == 0) return;

        var (first, last) = RowsInSight(offset, Count - 1);
        FreeCellsOutside(first, last);
        for (int idx = first; idx <= last; idx++)
            if (force || !cellsUsed.ContainsKey(idx) || lerp4Expand && lerp4ExpandCell < idx) updateCellAtIndex(idx);
        TableViewScrollAction?.Invoke();
    }

    protected (int First, int Last) RowsInSight(Vector2 offset, int lastRow)
    {
        var view = m_ViewRect.Size;
        float y = IsBottomUp ? offset.Y : -offset.Y;
        int first = _indexFromOffset(new(-offset.X, y)), last = _indexFromOffset(new(view.X - offset.X, y - view.Y));
        return (first == INVALID_INDEX ? lastRow : first, last == INVALID_INDEX ? lastRow : last);
    }

    protected void FreeCellsOutside(int first, int last)
    {
        // A cell that shrinks to nothing covers no part of the view just before it is done; it still owes its callback.
        int vanishing = lerp4Expand && lerp4ExpandValue < 1 ? lerp4ExpandCell : INVALID_INDEX;
        foreach (var (idx, cell) in cellsUsed)
            if ((idx < first || idx > last) && idx != vanishing) MoveOutOfSight(cell);
    }

    protected float Along(Vector2 vector) => IsVertical ? vector.Y : vector.X;

    protected Vector2 CellSizeForIndex(int idx)
    {
        var size = tableViewDataSource.TableCellSizeForIndex(this, idx);
        return lerp4Expand && idx == lerp4ExpandCell ? WithExtent(size, lerp4ExpandValue) : size;
    }

    protected virtual int __indexFromOffset(Vector2 offset) => RowAt(Along(offset) + OffsetTolerance);

    /// <summary>The row at a point of the content, whose y runs upwards: the first before the start, -1 past the end.</summary>
    protected virtual int _indexFromOffset(Vector2 offset) => __indexFromOffset(offset with { Y = -offset.Y });

    protected int RowAt(float distance)
    {
        if (cellsPositions.Count == 0 || distance >= TotalLength) return INVALID_INDEX;

        // While scrolling, the row is close to the one found last; only a jump searches them all.
        int lastRow = cellsPositions.Count - 2;
        int low = Math.Clamp(rowFoundLast - NearRows, 0, lastRow), high = Math.Min(rowFoundLast + NearRows, lastRow);
        if (distance < cellsPositions[low]) low = 0;
        if (distance >= cellsPositions[high + 1]) high = lastRow;
        while (low < high)
        {
            int middle = (low + high + 1) / 2;
            if (cellsPositions[middle] <= distance) low = middle;
            else high = middle - 1;
        }
        return rowFoundLast = low;
    }

    protected virtual Vector2 __offsetFromIndex(int idx) => WithExtent(default, cellsPositions[idx]);

    protected virtual Vector2 _offsetFromIndex(int idx)
    {
        var centre = __offsetFromIndex(idx) + CellSizeForIndex(idx) / 2;
        return IsBottomUp ? centre : centre with { Y = -centre.Y };
    }

    protected virtual void _updateCellPositions()
    {
        cellsPositions.Clear();
        if (Count == 0) return;

        cellsPositions.Add(0);
        _updateCellPosition(0, CellSizeForIndex(0));
    }

    /// <summary>Gives one row a new size and moves all later rows.</summary>
    protected virtual void _updateCellPosition(int idx, Vector2 newSize)
    {
        cellsPositions.RemoveRange(idx + 1, cellsPositions.Count - idx - 1);
        cellsPositions.Add(TotalLength + Along(newSize));
        for (int later = idx + 1, count = Count; later < count; later++) cellsPositions.Add(TotalLength + Along(CellSizeForIndex(later)));
    }

    /// <summary>Makes the content as long as all rows and puts it at its start.</summary>
    protected virtual void _updateContentSize()
    {
        Content.AnchoredPosition = default;
        Content.SizeDelta = cellsPositions.Count > 0 ? WithExtent(default, TotalLength - Along(m_ViewRect.Size)) : default;
    }

    /// <summary>Makes the content as long as all rows and leaves it where it is: it grows away from its pivot.</summary>
    protected virtual void _updateLerpContentSize() => Content.SizeDelta = WithExtent(default, TotalLength - Along(m_ViewRect.Size));

    protected virtual void _setIndexForCell(int idx, TableViewCell cell)
    {
        var node = cell.Node;
        node.AnchorMin = node.AnchorMax = new(0, IsBottomUp ? 0 : 1);
        node.Pivot = new(0.5f);
        node.SizeDelta = CellSizeForIndex(idx);
        node.AnchoredPosition = _offsetFromIndex(idx);
        node.LocalScale = Vector3.One;
        node.LocalRotation = Quaternion.Identity;
    }

    protected override void BeginRubberDelta(Vector2 delta) => OnTableViewBeginElasticRubberValue?.Invoke(this, delta);

    protected override void RubberDelta(Vector2 delta) => OnTableViewElasticRubberValue?.Invoke(this, delta);

    protected override void EndRubberDelta(Vector2 delta, bool endDrag) => OnTableViewEndElasticRubberValue?.Invoke(this, delta, endDrag);

    protected void Report(Action<TableView, TableViewCell>? listener, PointerEvent pointer)
    {
        if (listener != null && CellUnder(pointer) is { } cell) listener(this, cell);
    }

    void Reload(Vector2? position)
    {
        if (!initialized) return;

        lerp4Expand = false;
        cellExpandFinishedCallback = null;
        foreach (var cell in cellsUsed.Values) MoveOutOfSight(cell);
        _updateCellPositions();
        _updateContentSize();
        scrollViewDidScroll(ContentPosition, false);
        if (position is { } kept) SetContentOffset(kept);
        TableViewInitedAction?.Invoke();
    }

    void MoveOutOfSight(TableViewCell cell)
    {
        OnTableViewCellWillRecycle?.Invoke(this, cell);
        if (cell == touchedCell) ReleaseTouchedCell();
        cellsFreed.Push(cell);
        cellsUsed.Remove(cell.idx);
        cell.reset();
        if (cell.Node.Parent != Content) return;

        cell.Node.SetActive(false);
        cell.Node.SetParent(null);
    }

    void DestroyFreeCells()
    {
        while (dequeueCell() is { } cell) cell.Node.Destroy();
    }

    Vector2 WithExtent(Vector2 size, float extent) => IsVertical ? size with { Y = extent } : size with { X = extent };

    void Remeasure(bool rebind)
    {
        _updateCellPositions();
        _updateLerpContentSize();
        UpdateBounds();
        scrollViewDidScroll(ContentPosition, rebind);
    }

    void StartGrowth(int idx, float from, Action<TableViewCell>? callback)
    {
        lerp4Expand = true;
        growsDownwards = false;
        lerp4ExpandCell = idx;
        lerp4ExpandInitValue = lerp4ExpandValue = from;
        lerp4ExpandTargetValue = Along(tableViewDataSource.TableCellSizeForIndex(this, idx));
        cellExpandFinishedCallback = callback;
    }

    void StepGrowth()
    {
        float share = Math.Min(1, Clock.FrameTime * GrowthRate), rest = lerp4ExpandTargetValue - lerp4ExpandValue;
        float step = share * (averageLerp ? lerp4ExpandTargetValue - lerp4ExpandInitValue : rest);
        bool arrives = Math.Abs(rest) - Math.Abs(step) <= Arrived || !cellsUsed.ContainsKey(lerp4ExpandCell);
        GrowTo(arrives ? lerp4ExpandTargetValue : lerp4ExpandValue + step);
    }

    void GrowTo(float extent)
    {
        var cell = cellAtIndex(lerp4ExpandCell);
        lerp4ExpandValue = extent;
        Remeasure(rebind: false);
        bool inSight = cell?.idx == lerp4ExpandCell;
        if (inSight) PlaceGrowingCell(cell!);
        if (extent != lerp4ExpandTargetValue) return;

        var callback = cellExpandFinishedCallback;
        cellExpandFinishedCallback = null;
        lerp4Expand = false;
        if (inSight) callback?.Invoke(cell!);
    }

    void PlaceGrowingCell(TableViewCell cell)
    {
        float raised = growsDownwards ? lerp4ExpandTargetValue - lerp4ExpandValue : 0;
        cell.Node.SizeDelta = CellSizeForIndex(cell.idx);
        cell.Node.AnchoredPosition = WithExtent(cell.Node.AnchoredPosition, Along(_offsetFromIndex(cell.idx)) + raised);
    }

    void StartSmoothMove(float target, Action? callback)
    {
        StopMovement();
        contentAnchorPosMove = true;
        contentAnchorPosMoveTargetValue = target;
        contentAnchorPosMoveRest = target - ContentPosition.Y;
        contentAnchorPosMoveCallback += callback;   // a move that takes over from another also answers its caller
    }

    void StepSmoothMove()
    {
        contentAnchorPosMoveRest *= 1 - Math.Min(1, Clock.FrameTime * SmoothMoveRate);
        contentAnchorPosMove = Math.Abs(contentAnchorPosMoveRest) > Arrived;
        if (!contentAnchorPosMove) contentAnchorPosMoveRest = 0;
        SetContentOffset(ContentPosition with { Y = contentAnchorPosMoveTargetValue - contentAnchorPosMoveRest });
        if (contentAnchorPosMove) return;

        var callback = contentAnchorPosMoveCallback;
        contentAnchorPosMoveCallback = null;
        callback?.Invoke();
    }

    TableViewCell? CellUnder(PointerEvent pointer) => cellAtIndex(GetCellIdxFromPointData(pointer));

    void ReleaseTouchedCell()
    {
        if (touchedCell != null) OnTableViewCellDehighlight?.Invoke(this, touchedCell);
        touchedCell = null;
    }

    void CheckLongPress()
    {
        if (touchedCell == null || longPressTriggered || Clock.Time - timePressStarted <= LongPressDurationThreshold) return;
        if (DragMovedContent || FTUEManager.IsInGuide) return;

        longPressTriggered = true;
        if (!doingDragOverOpposite) OnTableViewCellLongPressed?.Invoke(this, touchedCell);
    }
}
