/*
 * Shows a long list with few cells: cellsPositions holds where the rows start, cellsUsed the cells
 * bound to rows, and cellsFreed those waiting for reuse. Started finds the data source and makes
 * the first reload; before it, reloads and moves do nothing. When the content moves,
 * scrollViewDidScroll finds the rows in sight, frees the cells outside them and asks the data
 * source for the missing ones. Row starts must be computed before the content length and the rows
 * in sight, which are both read from them; Reload and Remeasure keep that order.
 */
namespace Pembra;

public enum TableViewDirection { Horizontal, Vertical }

public enum TableViewVerticalFillOrder { TopDown, BottomUp }

/// <summary>A scroll view of any number of rows, of which only those in sight have a cell.</summary>
public partial class TableView : ScrollRect2, IPressHandler, IClickHandler
{
    public const int INVALID_INDEX = -1;
    public const string GridChildName = "Grid";
    const float ScrollThreshold = 0.001f;
    const float OffsetTolerance = 0.05f;
    const int NearRows = 12;

    public TableViewDirection Direction = TableViewDirection.Vertical;
    public TableViewVerticalFillOrder VFillOrder;
    public SceneObject? TableViewDataSourceInterfaceGameobject;
    public Scrollbar? TableViewScrollBar;
    public bool CanScroll = true;

    /// <summary>
    /// Three rows of 100 give 0, 100, 200, 300; without rows the list is empty.
    /// </summary>
    protected readonly List<float> cellsPositions = [];     // where each row starts, and at last where all end
    protected readonly Dictionary<int, TableViewCell> cellsUsed = [];
    protected TableViewDataSourceInterface tableViewDataSource = null!;
    readonly Stack<TableViewCell> cellsFreed = [];
    bool initialized;
    int rowFoundLast;

    public Action<TableView, TableViewCell>? OnTableViewCellWillRecycle { get; set; }
    public Action? TableViewInitedAction { get; set; }
    public Action? TableViewScrollAction { get; set; }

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
        m_Vertical = IsVertical;
        m_Horizontal = !IsVertical;
        if (IsVertical) m_VerticalScrollbar = TableViewScrollBar;
        else m_HorizontalScrollbar = TableViewScrollBar;
        WireScrollbars();
        TableViewScrollBar?.Node.SetActive(false);
        // Must be set before reloadData, which returns at once while it is false.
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

        // The old cell is freed first, so the data source can get the same one back from
        // dequeueCell.
        if (cellAtIndex(idx) is { } old) MoveOutOfSight(old);
        var cell = tableViewDataSource.TableCellAtIndex(this, idx);
        if (cell.Node.Parent != Content) cell.Node.SetParent(Content);
        // The key is the cell's own idx, which the data source must have set, because reset left a
        // reused cell at -1.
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
        // Two new rows of 50 give 100, so a top-down content is shifted by +100; bottom-up and
        // horizontal contents scroll towards negative values and get -100.
        float added = TotalLength - before;
        ShiftContent(WithExtent(default, IsVertical && !IsBottomUp ? added : -added));
        Remeasure(rebind: true);
    }

    /// <summary>Frees the cells that left the view and binds those that entered it.</summary>
    protected virtual void scrollViewDidScroll(Vector2 offset, bool force)
    {
        if (Count == 0) return;

        var (first, last) = RowsInSight(offset, Count - 1);
        FreeCellsOutside(first, last);
        // Rows after the growing one are bound again at each step because their places change with
        // it; GrowTo places the growing cell itself.
        for (int idx = first; idx <= last; idx++)
            if (force || !cellsUsed.ContainsKey(idx) || lerp4Expand && lerp4ExpandCell < idx) updateCellAtIndex(idx);
        TableViewScrollAction?.Invoke();
    }

    protected (int First, int Last) RowsInSight(Vector2 offset, int lastRow)
    {
        var view = m_ViewRect.Size;
        float y = IsBottomUp ? offset.Y : -offset.Y;
        // With rows of 100, a view 200 high and a top-down content at y 130, the edges lie at 130
        // and 330, so rows 1 to 3 are in sight. An edge past the end stands for the last row.
        int first = _indexFromOffset(new(-offset.X, y)), last = _indexFromOffset(new(view.X - offset.X, y - view.Y));
        return (first == INVALID_INDEX ? lastRow : first, last == INVALID_INDEX ? lastRow : last);
    }

    protected void FreeCellsOutside(int first, int last)
    {
        // A cell that shrinks to nothing covers no part of the view just before it is done; it still owes its callback.
        int vanishing = lerp4Expand && lerp4ExpandValue < 1 ? lerp4ExpandCell : INVALID_INDEX;
        // Modern .NET lets a Dictionary lose keys during its own enumeration but not gain them, so
        // a recycle listener must not bind cells.
        foreach (var (idx, cell) in cellsUsed)
            if ((idx < first || idx > last) && idx != vanishing) MoveOutOfSight(cell);
    }

    protected float Along(Vector2 vector) => IsVertical ? vector.Y : vector.X;

    protected Vector2 CellSizeForIndex(int idx)
    {
        var size = tableViewDataSource.TableCellSizeForIndex(this, idx);
        // The growing row reports its present extent, not its final one, so row starts and content
        // length follow the growth.
        return lerp4Expand && idx == lerp4ExpandCell ? WithExtent(size, lerp4ExpandValue) : size;
    }

    /// <summary>
    /// A point less than 0.05 before a row's start already counts as that row, so a sliver of the
    /// row before gets no cell.
    /// </summary>
    protected virtual int __indexFromOffset(Vector2 offset) => RowAt(Along(offset) + OffsetTolerance);

    /// <summary>The row at a point of the content, whose y runs upwards: the first before the start, -1 past the end.</summary>
    protected virtual int _indexFromOffset(Vector2 offset) => __indexFromOffset(offset with { Y = -offset.Y });

    protected int RowAt(float distance)
    {
        if (cellsPositions.Count == 0 || distance >= TotalLength) return INVALID_INDEX;

        // While scrolling, the row is close to the one found last; only a jump searches them all.
        int lastRow = cellsPositions.Count - 2;
        // With row 40 found last, the search begins with rows 28 to 52. If the list has become
        // shorter since, both ends are held to its last row.
        int low = Math.Clamp(rowFoundLast - NearRows, 0, lastRow), high = Math.Min(rowFoundLast + NearRows, lastRow);
        if (distance < cellsPositions[low]) low = 0;
        if (distance >= cellsPositions[high + 1]) high = lastRow;
        while (low < high)
        {
            // Rounded up, because low = middle must make progress: with low 3 and high 4, rounding
            // down would give 3 for ever.
            int middle = (low + high + 1) / 2;
            if (cellsPositions[middle] <= distance) low = middle;
            else high = middle - 1;
        }
        // This is the last row that starts at or before the distance: with starts 0, 100, 100 and
        // the end at 200, a distance of 100 gives row 2, not the empty row 1.
        return rowFoundLast = low;
    }

    protected virtual Vector2 __offsetFromIndex(int idx) => WithExtent(default, cellsPositions[idx]);

    protected virtual Vector2 _offsetFromIndex(int idx)
    {
        // Cells have their pivot in the middle. A cell of 400 by 100 whose row starts at 200 gets
        // (200, 250), or (200, -250) in a top-down table.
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
        // With 0, 100, 200, 300 and a new size of 150 for row 1, the list is cut to 0, 100 and
        // refilled with 250 and 350. TotalLength reads the last entry, so each Add builds on the
        // one before.
        cellsPositions.RemoveRange(idx + 1, cellsPositions.Count - idx - 1);
        cellsPositions.Add(TotalLength + Along(newSize));
        for (int later = idx + 1, count = Count; later < count; later++) cellsPositions.Add(TotalLength + Along(CellSizeForIndex(later)));
    }

    /// <summary>Makes the content as long as all rows and puts it at its start.</summary>
    protected virtual void _updateContentSize()
    {
        Content.AnchoredPosition = default;
        // SizeDelta takes the difference to the view: rows of 300 in a view of 200 give 100.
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

    void Reload(Vector2? position)
    {
        if (!initialized) return;

        // Ended before the rows are measured, or CellSizeForIndex would still give the growing row
        // its partial size; its callback is dropped uncalled.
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
        // Must come before reset, which sets idx to -1 and so would lose the key.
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
        // The content keeps its position, unlike in Reload. Without rebind, only rows that lack a
        // cell and those after a growing one are bound.
        _updateCellPositions();
        _updateLerpContentSize();
        UpdateBounds();
        scrollViewDidScroll(ContentPosition, rebind);
    }
}
