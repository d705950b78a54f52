namespace Pembra;

public enum TableViewDirection { Horizontal, Vertical }

public enum TableViewVerticalFillOrder { TopDown, BottomUp }

/// <summary>A scroll view of any number of rows, of which only those in sight have a cell.</summary>
public partial class TableView : ScrollRect2, IPressHandler, IClickHandler
{
    public const int INVALID_INDEX = -1;
    public const string GridChildName = "Grid";
    const float ScrollThreshold = 0.001f;
    const float LongPressDurationThreshold = 0.5f;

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
}
