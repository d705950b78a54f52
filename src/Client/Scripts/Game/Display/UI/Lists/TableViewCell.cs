namespace Pembra;

/// <summary>A cell of a table: the row it shows and that row's data.</summary>
public class TableViewCell : Component
{
    /// <summary>The row shown; -1 while the cell is free.</summary>
    public int idx { get; set; } = TableView.INVALID_INDEX;
    public object? data { get; set; }

    public virtual object? getData() => data;

    public virtual void setData(object? d) => data = d;

    public int getIdx() => idx;

    public void setIdx(int index) => idx = index;

    public void reset()
    {
        idx = TableView.INVALID_INDEX;
        data = null;
    }
}
