namespace Pembra;

// Rows that grow or shrink, and scrolling that glides.
public partial class TableView
{
    const float GrowthRate = 7.5f, SmoothMoveRate = 20;     // per second
    const float Arrived = 0.005f;

    bool lerp4Expand, averageLerp, growsDownwards;
    int lerp4ExpandCell;
    float lerp4ExpandInitValue, lerp4ExpandValue, lerp4ExpandTargetValue;
    Action<TableViewCell>? cellExpandFinishedCallback;

    bool contentAnchorPosMove;
    float contentAnchorPosMoveTargetValue, contentAnchorPosMoveRest;
    Action? contentAnchorPosMoveCallback;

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
}
