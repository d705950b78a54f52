/*
 * Connects a list of row objects with a TableView, which asks this class for the row count, the
 * sizes and the cells. Started builds the table and hands it the settings and handlers; until
 * then, members that go through Table throw, while those that use tableView directly do nothing or
 * return nothing. Changes to the data go into Rows first and are then reported to the table. Taps
 * and drags come back from the table and are passed to the cell's own hooks or to the listeners. A
 * pull past an edge runs through a begin, a repeated and an end handler, which may start a load.
 */
namespace Pembra;

public enum BaseListStretchType { NoneStretch, AntiDirectionStretch }

/// <summary>The list that screens place: rows of plain data, shown through a few reused cells of one template.</summary>
public class BaseList : Component, TableViewDataSourceInterface
{
    const float WheelStep = 60;
    /// <summary>
    /// Shared by all lists, and only ever grows, up to the largest row count that was shown.
    /// </summary>
    static readonly List<string> cellNames = [];    // made once, so that scrolling makes no strings

    public TableViewDirection Direction = TableViewDirection.Vertical;
    public TableViewVerticalFillOrder VFillOrder;
    public BaseListStretchType StretchType;
    public MovementType MoveType = MovementType.Elastic;
    public Vector2 CellItemSize;
    public Template? ItemRenderPrefab;
    public bool UsingScrollbar;
    public bool UseLScreenFit = true;
    [Names("sound")] public string ItemSelectedSoundId = "SE_UI_Button_Click";
    /// <summary>
    /// If true, the loaded rows become the whole data; if false, they are appended after the last
    /// row, whichever edge was pulled.
    /// </summary>
    public bool ReplaceAfterLoadingMoreOrPre;
    public float LoadingMoreTriggerDelta = 80;      // positive: the top edge is pulled down; negative: the bottom edge up
    public SceneObject? LoadingMoreTipRectT;
    public float LoadingPreTriggerDelta = 80;
    public SceneObject? LoadingPreTipRectT;

    /// <summary>
    /// Null until data is set or Rows is first read, which puts an empty list here.
    /// SetDataAndScrollToOriginIndex tells the two apart.
    /// </summary>
    List<object>? tableViewData;

    public event Action<ItemRender>? ItemClickedEvent;
    public event Action<ItemRender>? ItemLongPressedEvent;

    /// <summary>None until the list has started.</summary>
    public TableView? tableView { get; private set; }
    public SceneObject tableViewRectT => Node;
    public Action<ItemRender>? ItemDragOverCallback { get; set; }
    public Action<ItemRender>? ItemDragEndCallback { get; set; }
    public Action<ItemRender>? CellRenderBeforeSetDataCallback { get; set; }
    public Action<ItemRender>? CellRenderCallback { get; set; }

    /// <summary>A row's size from its data, the default size and its index.</summary>
    public Func<object, Vector2, int, Vector2>? CellSizeCallback { get; set; }

    /// <summary>Runs after every reload. Like <see cref="ListScrollAction"/> it is taken when the list starts.</summary>
    public Action? ListInitedAction { get; set; }
    public Action? ListScrollAction { get; set; }

    /// <summary>Fetches more rows. It must always answer, if need be with none: the list takes no input until then.</summary>
    public Action<Action<List<object>>>? LoadingMoreAction { get; set; }

    public Action? BeginLoadingMore { get; set; }
    public bool LoadingMoreWillTrigger { get; private set; }

    /// <summary>The same for a second edge.</summary>
    public Action<Action<List<object>>>? LoadingPreAction { get; set; }

    public Action? BeginLoadingPre { get; set; }
    public bool LoadingPreWillTrigger { get; private set; }

    TableView Table => tableView ?? throw new InvalidOperationException($"The list {Node.Name} has not started yet");
    List<object> Rows => tableViewData ??= [];

    // A side is armed when it has both a tip and a way to load.
    SceneObject? MoreTip => LoadingMoreAction != null ? LoadingMoreTipRectT : null;

    SceneObject? PreTip => LoadingPreAction != null ? LoadingPreTipRectT : null;

    protected override void Created()
    {
        // A list that is stretched between anchors grows with its screen by itself.
        if (Direction == TableViewDirection.Vertical && UseLScreenFit && Node.AnchorMin.Y == Node.AnchorMax.Y)
            FitLScreenSizeComponent.ResizeListRectForLongScreen(Node, LScreenFitType.CENTER_BOTTOM);
    }

    protected override void Started() => createChildren();

    public List<object> getDataProvider() => Rows;

    /// <summary>
    /// Keeps the given list itself, not a copy, so later inserts through this class change the
    /// caller's list too. Null shows as no rows. Before the start the data is only stored, as there
    /// is no table to reload.
    /// </summary>
    public virtual void setDataProvider(List<object>? data)
    {
        tableViewData = data;
        ReloadData();
    }

    /// <summary>
    /// Copies the rows into a new list, so the source is not touched by later inserts.
    /// </summary>
    public void SetListData<T>(IEnumerable<T> rows) => setDataProvider([.. rows.Cast<object>()]);

    public void ReloadData() => tableView?.reloadData();

    public void ReloadDataAndScrollToOriginIndex() => tableView?.reloadDataAndSetPos(tableView.ContentPosition);

    /// <summary>
    /// Keeps the scroll position only if there was data before and the count is unchanged, or the
    /// check is waived: 20 rows for 20 stay in place, 20 for 21 go through setDataProvider. The
    /// branch that stays in place does not call setDataProvider, so an override of that method does
    /// not see the new data.
    /// </summary>
    public void SetDataAndScrollToOriginIndex(List<object> newData, bool notCheckCount = false)
    {
        if (tableViewData != null && (notCheckCount || newData.Count == tableViewData.Count))
        {
            tableViewData = newData;
            ReloadDataAndScrollToOriginIndex();
        }
        else setDataProvider(newData);
    }

    /// <summary>Inserts a row, whose cell grows in; the callback gets the grown cell.</summary>
    public virtual ItemRender? InsertToLast(int idx, object itemData, Action<TableViewCell>? afterInsertedCallback, bool avgLerp)
    {
        // Growth that is still running is finished while the indexes still match the old rows. The
        // new row must then be in Rows before the table is told, because the table gets counts,
        // sizes and cells from there by index.
        Table.FinishGrowth();
        Rows.Insert(idx, itemData);
        return Table.DoNewItemInserted(idx, afterInsertedCallback, avgLerp) as ItemRender;
    }

    public virtual void InsertItemDatas(int idx, List<object> rows)
    {
        Table.FinishGrowth();
        // Must be compared before the insert changes the count. With 10 rows, index 10 is an
        // append and index 4 is not. In an empty list index 0 is an append too, even when it comes
        // from InsertItemDatasBefore.
        bool appended = idx == Rows.Count;
        Rows.InsertRange(idx, rows);
        if (appended) Table.DoNewItemsInsertedAfter();
        else Table.DoNewItemsInsertedBefore();
    }

    public virtual void InsertItemDatasBefore(List<object> rows) => InsertItemDatas(0, rows);

    /// <summary>Adds rows before the first, and keeps in sight what is in sight.</summary>
    public void InsertBeforeAndStay(List<object> rows)
    {
        Table.FinishGrowth();
        Rows.InsertRange(0, rows);
        Table.DoNewItemsInsertedOutOfSight();
    }

    public void StopMovement() => tableView?.StopMovement();

    public void SetScrollEnabled(bool enable) => Table.CanScroll = enable;

    public void ScrollToEnd(Vector2 position) => Table.SetContentOffset(position);

    public void ScrollToEndWithEffect(Action? callback) => Table.ScrollToEndWithEffect(callback);

    public void ScrollToItemWithEffect(int index, bool top, Action? callback) => Table.ScrollToItemWithEffect(index, top, callback);

    public void ExpandCellValue(int idx, Action<TableViewCell>? callback) => Table.ExpandCellValue(idx, callback);

    public void RemoveCellAtIndex(int idx) => Table.removeCellAtIndex(idx);

    public virtual void ResetLayout() => tableView?.ResetLayout();

    /// <summary>
    /// Null before the start, or if the table's cell is not an ItemRender.
    /// </summary>
    public ItemRender? CellAtIndex(int idx) => tableView?.cellAtIndex(idx) as ItemRender;

    /// <summary>The cell that shows this row, while it is in sight.</summary>
    public ItemRender? CellOf(object row) => CellAtIndex(Rows.IndexOf(row));

    /// <summary>
    /// Finds the row with IndexOf, so of several equal rows only the first is redrawn. A row
    /// without a cell needs nothing here, since TableCellAtIndex sets the data when it gets one.
    /// </summary>
    public void Redraw(object row) => CellOf(row)?.setData(row);

    /// <summary>The cells in sight, first row first.</summary>
    public List<ItemRender> UsedItems() => [.. (tableView?.GetCellUsed().Values.OfType<ItemRender>() ?? []).OrderBy(cell => cell.idx)];

    public void ForeachUsedItems(Action<ItemRender> action) => UsedItems().ForEach(action);

    public virtual int NumberOfCellsInTableView(TableView table) => Rows.Count;

    /// <summary>
    /// The callback's size replaces the default. With AntiDirectionStretch the side across the
    /// scroll direction is then overwritten: in a vertical list 600 wide, a size of 100 by 80
    /// becomes 600 by 80.
    /// </summary>
    public virtual Vector2 TableCellSizeForIndex(TableView table, int idx)
    {
        var size = CellSizeCallback?.Invoke(Rows[idx], CellItemSize, idx) ?? CellItemSize;
        if (StretchType == BaseListStretchType.NoneStretch) return size;
        return Direction == TableViewDirection.Vertical ? size with { X = Node.Width } : size with { Y = Node.Height };
    }

    /// <summary>
    /// Reuses a cell if the table has one to give, and creates one from the prefab otherwise. A
    /// reused cell may still show another row, so its setData must overwrite everything. The order
    /// matters to listeners: idx is set before either callback and before setData, the first
    /// callback still sees the old content, and the second one sees the finished, active cell.
    /// </summary>
    public virtual TableViewCell TableCellAtIndex(TableView table, int idx)
    {
        var cell = (ItemRender?)table.dequeueCell() ?? SceneObjectHelper.CreateUI<ItemRender>(ItemRenderPrefab, null, default)
            ?? throw new InvalidOperationException($"The list {Node.Name} needs an ItemRenderPrefab that holds an ItemRender");
        while (cellNames.Count < Rows.Count) cellNames.Add($"Cell{cellNames.Count}");
        // The loop above has filled the names up to the row count, so every valid row index has
        // one: 3 rows need Cell0 to Cell2.
        cell.Node.Name = cellNames[idx];
        cell.idx = idx;
        CellRenderBeforeSetDataCallback?.Invoke(cell);
        cell.setData(Rows[idx]);
        cell.Node.SetActive(true);
        CellRenderCallback?.Invoke(cell);
        return cell;
    }

    /// <summary>
    /// createList has to come first, because each later step reads Table. The two list actions are
    /// copied here, so assigning them afterwards has no effect on the table. The click, long press
    /// and drag listeners are looked up at each event instead and can be changed at any time.
    /// </summary>
    protected virtual void createChildren()
    {
        createList();
        if (UsingScrollbar) createScrollbar();
        Table.OnTableViewCellSelected = TableCellSelected;
        Table.OnTableViewCellHighlight = TableCellHighlight;
        Table.OnTableViewCellDehighlight = TableCellDehighlight;
        Table.OnTableViewCellWillRecycle = TableCellWillRecycle;
        Table.OnTableViewCellLongPressed = TableCellLongPressed;
        Table.OnTableViewCellDragOver = TableCellDragOver;
        Table.OnTableViewCellDragEnd = TableCellDragEnd;
        Table.TableViewInitedAction = ListInitedAction;
        Table.TableViewScrollAction = ListScrollAction;
        Table.OnTableViewBeginElasticRubberValue = TableViewBeginElasticRubberValue;
        Table.OnTableViewElasticRubberValue = TableViewElasticRubberValue;
        Table.OnTableViewEndElasticRubberValue = TableViewEndElasticRubberValue;
    }

    /// <summary>
    /// An override that uses another kind of table must still pass it to Adopt, or Table throws in
    /// createChildren.
    /// </summary>
    protected virtual void createList() => Adopt(Node.Add<TableView>());

    protected void Adopt(TableView table)
    {
        tableView = table;
        table.Direction = Direction;
        table.VFillOrder = VFillOrder;
        table.m_MovementType = MoveType;
        table.m_ScrollSensitivity = WheelStep;
        // The table gets the node that holds this component, not the component itself.
        table.TableViewDataSourceInterfaceGameobject = Node;
    }

    /// <summary>
    /// The cell reacts first, then the sound plays, and the listeners come last, so they see a cell
    /// that has already handled its selection.
    /// </summary>
    protected virtual void TableCellSelected(TableView table, TableViewCell cell)
    {
        if (cell is not ItemRender item) return;
        item.CellSelected();
        if (ItemSelectedSoundId != "") MusicManager.PlayUISound(ItemSelectedSoundId);
        ItemClickedEvent?.Invoke(item);
    }

    protected virtual void TableCellLongPressed(TableView table, TableViewCell cell) => Pass(cell, ItemLongPressedEvent);

    protected virtual void TableCellDragOver(TableView table, TableViewCell cell) => Pass(cell, ItemDragOverCallback);

    protected virtual void TableCellDragEnd(TableView table, TableViewCell cell) => Pass(cell, ItemDragEndCallback);

    protected virtual void TableCellHighlight(TableView table, TableViewCell cell) => (cell as ItemRender)?.CellHighlight();

    protected virtual void TableCellDehighlight(TableView table, TableViewCell cell) => (cell as ItemRender)?.CellDehighlight();

    protected virtual void TableCellWillRecycle(TableView table, TableViewCell cell) => (cell as ItemRender)?.CellWillRecycle();

    protected virtual void TableViewBeginElasticRubberValue(TableView table, Vector2 delta)
    {
        BeginPull(MoreTip, BeginLoadingMore);
        BeginPull(PreTip, BeginLoadingPre);
    }

    protected virtual void TableViewElasticRubberValue(TableView table, Vector2 delta)
    {
        // Worked out anew at each step of the pull, so moving back below the trigger distance
        // before the release cancels the load.
        LoadingMoreWillTrigger = Pull(MoreTip, LoadingMoreTriggerDelta, delta);
        LoadingPreWillTrigger = Pull(PreTip, LoadingPreTriggerDelta, delta);
    }

    protected virtual void TableViewEndElasticRubberValue(TableView table, Vector2 delta, bool endDragging)
    {
        // Only a release by the user loads; if the pull ends in another way, the tip is just
        // hidden. The flags are cleared after both sides have read them, so that the next pull
        // starts unarmed.
        EndPull(MoreTip, endDragging && LoadingMoreWillTrigger ? LoadingMoreAction : null);
        EndPull(PreTip, endDragging && LoadingPreWillTrigger ? LoadingPreAction : null);
        LoadingMoreWillTrigger = LoadingPreWillTrigger = false;
    }

    static void Pass(TableViewCell cell, Action<ItemRender>? listener)
    {
        if (cell is ItemRender item) listener?.Invoke(item);
    }

    void createScrollbar()
    {
        // The bar hangs on the middle of the right edge and takes the list's height once, at the
        // start; a later change of that height does not reach it.
        var bar = SceneObjectHelper.CreateUI<Scrollbar>("UI/Monster/NoClickScrollbar", Node)!;
        bar.Node.AnchorMin = bar.Node.AnchorMax = new(1, 0.5f);
        bar.Node.Height = Node.Height;
        bar.Node.AnchoredPosition = new(0, -5);
        Table.TableViewScrollBar = bar;
    }

    static void BeginPull(SceneObject? tip, Action? begin)
    {
        // Without a tip the side is not armed, so its begin action is not called either.
        if (tip == null) return;
        tip.SetActive(true);
        tip.SizeDelta = default;
        begin?.Invoke();
    }

    /// <summary>Lets the tip grow with the pull and tells whether a release would load.</summary>
    bool Pull(SceneObject? tip, float trigger, Vector2 delta)
    {
        // The signs of the trigger and the pull must agree, and zero counts as positive. With a
        // trigger of 80, a pull of 100 loads, while 80 or -100 does not; with -80, a pull of -100
        // does.
        if (tip == null || Direction != TableViewDirection.Vertical || trigger >= 0 != delta.Y >= 0) return false;
        tip.SizeDelta = new(delta.X, Math.Abs(delta.Y));
        return Math.Abs(delta.Y) > Math.Abs(trigger);
    }

    /// <summary>
    /// A load is passed only after Pull has returned true, which takes a tip; the null-forgiving
    /// mark relies on that.
    /// </summary>
    void EndPull(SceneObject? tip, Action<Action<List<object>>>? load)
    {
        if (load == null) tip?.SetActive(false);
        else Load(tip!, load);
    }

    /// <summary>
    /// Keeps the tip visible and the table disabled until the loader calls back. An answer with no
    /// rows is still needed, since only the callback enables the table and hides the tip.
    /// </summary>
    void Load(SceneObject tip, Action<Action<List<object>>> load)
    {
        Table.IsEnabled = false;
        load(rows =>
        {
            // The answer can arrive after the list has been destroyed, and there is nothing left
            // to update then.
            if (!this.IsAlive()) return;
            if (ReplaceAfterLoadingMoreOrPre) setDataProvider(rows);
            else InsertItemDatas(Rows.Count, rows);
            // Enabled only after the rows are in, so no input reaches the table halfway through
            // the change.
            Table.IsEnabled = true;
            tip.SetActive(false);
        });
    }
}
